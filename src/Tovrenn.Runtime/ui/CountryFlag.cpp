#include "Tovrenn.Runtime/ui/CountryFlag.h"

#include <utility>

#include "Engine/Drawing/Image.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"

namespace Korrund {

void CountryFlag::SetCountry(const std::string& country) {
    if (std::exchange(country_, country) == country) return;
    Object().Get<Corvane::Image>()->SetEnabled(false);
    const auto show = [self = Corvane::Ref<CountryFlag>(this)](const std::shared_ptr<const AssetMap>& flags) {
        const AssetMap::ItemConfig* flag = self && flags ? flags->GetItemConfig(*self->country_) : nullptr;
        if (!flag) return;
        auto& image = *self->Object().Get<Corvane::Image>();
        image.SetSprite(flag->Picture());
        image.SetEnabled(true);
    };
    ContentInstancier::GetAssetMap<AssetMap>("flags", show)->Run();
}

ELEMENT(CountryFlag);

}  // namespace Korrund
