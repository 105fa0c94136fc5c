#pragma once

#include "Corvane.Runtime/ui/Rows.h"
#include "Tovrenn.Runtime/progression/chests/reveals/ChestCardWidget.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RevealView.h"

namespace Korrund {

// A chest jumps in, opens, and deals its contents as cards. The player turns them one by one or all at once.
class PopupChestOpen : public RewardsView {
public:
    Corvane::Rows<ChestCardWidget> cards;
    Corvane::Ref<Corvane::SceneObject> cardList, hint, closeHint;
    Corvane::Ref<Corvane::Button> flipAllButton;
    PARTS_FROM(RewardsView, cards, cardList, hint, closeHint, flipAllButton)

    Corvane::Signal<EntityId> onCardFlip;  // sent when a card starts to turn
    bool paused = false;                   // stops turning cards and prevents closing

    // Opens the chest when the reward items are set. Without an asset id, only the cards are shown. If the chest can't
    // be loaded, the view closes.
    void Begin(std::string chestAssetId);
    Corvane::Vec2 GetWidgetScreenPos(EntityId cardId);  // (0, 0) if that card wasn't dealt

private:
    Corvane::Routine Course(std::string chestAssetId);
    Corvane::Routine Deal();
    Corvane::Routine Flip();
    Corvane::Routine FlipAll();
    bool AllFlipped();
};

}  // namespace Korrund
