#pragma once

#include <string>

#include "Engine/Component.h"
#include "Tovrenn.Runtime/ui/MapPictures.h"

namespace Korrund {

// Beside an Image: the flag of a country, by its name. For one without a flag nothing is drawn.
//
//     <Image id="flag" add="CountryFlag"/>        view->flag->SetCountry(clan.country);
class CountryFlag : public Corvane::Component {
public:
    void SetCountry(const std::string& country);

private:
    void Show();

    std::string country_;
    MapPictures flags_{"flags"};
};

}  // namespace Korrund
