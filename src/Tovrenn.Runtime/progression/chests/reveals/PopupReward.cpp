#include "Tovrenn.Runtime/progression/chests/reveals/PopupReward.h"

#include "Corvane.Runtime/ui/FakePresenter.h"

namespace Korrund {

void PopupReward::SetImage(const SpritePtr& picture) {
    image->SetSprite(picture);
    image->Object().SetActive(picture != nullptr);
}

VIEW(PopupReward);
FAKE_PRESENTER(PopupReward, [](PopupReward& view) { view.SetMessage("The village thanks you."); })

}  // namespace Korrund
