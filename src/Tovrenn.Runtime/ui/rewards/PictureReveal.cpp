/*
 * Lets a press during a reveal's opening state move on to the next state, and loads the picture
 * and name of the revealed item.
 */
#include "Tovrenn.Runtime/ui/rewards/PictureReveal.h"

#include "Engine/Input/Input.h"

namespace Korrund {

class SkippableReveal::Opening : public OpeningState {
    void Begin() override {
        OpeningState::Begin();
        View<SkippableReveal>().SetInteractable(true);
    }
    void Reason() override { Input::WasPressed() ? Machine().Next() : OpeningState::Reason(); }
};

SkippableReveal::StatePtr SkippableReveal::GetOpeningState() {
    return std::make_unique<Opening>();
}

void PictureReveal::SetItem(const std::string& assetId) {
    picture->LoadSkin(assetId);
    // An empty `assetId` stays an empty text id instead of turning into "_name".
    itemName->SetId("item", assetId.empty() ? "" : assetId + "_name");
}

}  // namespace Korrund
