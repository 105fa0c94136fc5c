#pragma once

#include "Corvane.Runtime/ui/Rows.h"
#include "Tovrenn.Runtime/progression/chests/reveals/ChestCardWidget.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RevealView.h"

namespace Korrund {

// A chest jumps in, opens, and deals what it holds as cards, which the player turns one by one or all at once.
class PopupChestOpen : public RewardsView {
public:
    Corvane::Rows<ChestCardWidget> cards;
    Corvane::Ref<Corvane::SceneObject> cardList, hint, closeHint;
    Corvane::Ref<Corvane::Button> flipAllButton;
    PARTS_FROM(RewardsView, cards, cardList, hint, closeHint, flipAllButton)

    Corvane::Signal<EntityId> onCardFlip;  // as a card starts to turn
    bool paused = false;                   // turns no further card, and doesn't close

    // It opens when the reward items are known. Without an asset id there are only the cards; a chest that can't be
    // loaded closes the view.
    void Begin(std::string chestAssetId);
    Corvane::Vec2 GetWidgetScreenPos(EntityId cardId);  // (0, 0) when no such card was dealt

private:
    Corvane::Routine Course(std::string chestAssetId);
    Corvane::Routine Deal();
    Corvane::Routine Flip();
    Corvane::Routine FlipAll();
    bool AllFlipped();
};

}  // namespace Korrund
