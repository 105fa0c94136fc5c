/*
 * Shows the flag from what is loaded so far and looks again when the list arrives; country_ holds
 * the newest name, so a late answer can't bring back an older one.
 */
#include "Tovrenn.Runtime/ui/CountryFlag.h"

#include <utility>

#include "Engine/Drawing/Image.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {

void CountryFlag::SetCountry(const std::string& country) {
    country_ = country;
    Show();
    if (flags_.IsLoaded()) return;
    flags_.Load([self = Ref<CountryFlag>(this)] {
        if (self) self->Show();
    });
}

void CountryFlag::Show() {
    SpritePtr flag = flags_.Find(country_);
    auto& image = *Object().Get<Image>();
    image.SetEnabled(flag != nullptr);
    if (flag) image.SetSprite(std::move(flag));
}

ELEMENT(CountryFlag);

}  // namespace Korrund
