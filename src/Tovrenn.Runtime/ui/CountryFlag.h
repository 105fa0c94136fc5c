#pragma once

#include <string>

#include "Engine/Component.h"
#include "Tovrenn.Runtime/ui/MapPictures.h"

namespace Korrund {

// Stands beside an Image and shows the flag of a country, by the country's name. Without a known flag nothing is drawn.
//
//     <Image id="flag" add="CountryFlag"/>        view->flag->SetCountry(clan.country);
class CountryFlag : public Component {
public:
    void SetCountry(const std::string& country);

private:
    void Show();

    std::string country_;
    MapPictures flags_{"flags"};
};

}  // namespace Korrund
