/*
 * Shows a country's localised name and its flag, found in the map under the country's enum name; a
 * missing map or entry comes down to a null picture, which hides the flag.
 */
#include "Tovrenn.Runtime/account/profile/CountryRow.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

void CountryRow::Show(Country country, const AssetMap* flagMap) {
    const AssetMap::ItemConfig* item = flagMap ? flagMap->GetItemConfig(EnumName(country)) : nullptr;
    Show(country, item ? item->Picture() : nullptr);
}

void CountryRow::Show(Country country, const SpritePtr& picture) {
    countryName->SetId("enum", Localisation::GetLocaleEnumId(country));
    flag->SetSprite(picture);
    flag->Object().SetActive(picture != nullptr);
}

ELEMENT(CountryRow);

}  // namespace Korrund
