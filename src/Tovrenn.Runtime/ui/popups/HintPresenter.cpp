#include "Tovrenn.Runtime/ui/popups/HintPresenter.h"

namespace Korrund {

void PopupHint::SetImage(TexturePtr picture) {
    if (picture) {
        const float width = image->Area().width;
        image->Object().Place().SetSize({width, width * picture->Size().y / picture->Size().x});
    }
    image->Object().SetActive(picture != nullptr);
    image->SetTexture(std::move(picture));
}

}  // namespace Korrund
