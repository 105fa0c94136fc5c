#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Engine/Drawing/Image.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Contract/Country.h"

namespace Korrund {

// The name of a country, with its flag if it has one.
class CountryRow : public Component {
public:
    Ref<Image> flag;
    Ref<LocalizeText> countryName;
    PARTS(flag, countryName)

    void Show(Country country, const AssetMap* flagMap);
    void Show(Country country, const SpritePtr& picture);
};

}  // namespace Korrund
