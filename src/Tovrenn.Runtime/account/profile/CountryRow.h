#pragma once

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Engine/Drawing/Image.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Contract/Country.h"

namespace Korrund {

// The name of a country, with its flag if it has one.
class CountryRow : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Image> flag;
    Corvane::Ref<Corvane::LocalizeText> countryName;
    PARTS(flag, countryName)

    void Show(Country country, const AssetMap* flagMap);
    void Show(Country country, const Corvane::SpritePtr& picture);
};

}  // namespace Korrund
