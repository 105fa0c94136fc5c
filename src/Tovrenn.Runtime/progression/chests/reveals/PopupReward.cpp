/*
 * Puts a reward's picture into a message, and switches the image object off without one so that no
 * blank image remains.
 */
#include "Tovrenn.Runtime/progression/chests/reveals/PopupReward.h"

#include "Corvane.Runtime/ui/FakePresenter.h"

namespace Korrund {

void PopupReward::SetImage(const SpritePtr& picture) {
    image->SetSprite(picture);
    image->Object().SetActive(picture != nullptr);
}

VIEW(PopupReward);
FAKE_PRESENTER(PopupReward, [](PopupReward& view) { view.SetMessage("<sprite=5> 250\n<sprite=6> 120\n"); })

}  // namespace Korrund
