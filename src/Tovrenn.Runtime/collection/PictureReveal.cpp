/*
 * Shows a new item's picture and name, and lets a press cut the opening short. GetOpeningState
 * supplies the state that does so.
 */
#include "Tovrenn.Runtime/collection/PictureReveal.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Input/Input.h"
#include "Tovrenn.Runtime/collection/Screens.h"

namespace Korrund {

class SkippableReveal::Opening : public OpeningState {
    void Begin() override {
        OpeningState::Begin();
        // The view has to take input while it is still opening.
        View<SkippableReveal>().SetInteractable(true);
    }
    // A press moves on to the next state; otherwise the base class decides when the opening ends.
    void Reason() override { Input::WasPressed() ? Machine().Next() : OpeningState::Reason(); }
};

SkippableReveal::StatePtr SkippableReveal::GetOpeningState() {
    return std::make_unique<Opening>();
}

void PictureReveal::SetItem(const std::string& assetId) {
    picture->LoadSkin(assetId);
    // An empty id stays empty instead of becoming "_name".
    itemName->SetId("item", assetId.empty() ? "" : assetId + "_name");
}

class PopupNewTowerSkin : public PictureReveal {};
VIEW(PopupNewTowerSkin);
FAKE_PRESENTER(PopupNewTowerSkin, [](PopupNewTowerSkin& view) { view.SetItem("SideTower01"); })

void ShowNewTowerSkin(PopupSlot& slot, const ScreenContext& context, std::string assetId) {
    slot.Show(std::make_shared<PictureRevealPresenter<PopupNewTowerSkin>>(context, std::move(assetId)));
}

}  // namespace Korrund
