#pragma once

#include "Corvane.Runtime/ui/Rows.h"
#include "Tovrenn.Runtime/progression/chests/reveals/ChestCardWidget.h"
#include "Tovrenn.Runtime/progression/chests/reveals/RevealView.h"

namespace Korrund {

// A chest jumps in, opens, and deals its contents as cards. The player turns them one by one or all at once.
class PopupChestOpen : public RewardsView {
public:
    Rows<ChestCardWidget> cards;
    Ref<SceneObject> cardList, hint, closeHint;
    Ref<Button> flipAllButton;
    PARTS_FROM(RewardsView, cards, cardList, hint, closeHint, flipAllButton)

    Signal<EntityId> onCardFlip;  // sent when a card starts to turn
    bool paused = false;          // stops turning cards and prevents closing

    // Opens the chest when the reward items are set. Without an asset id, only the cards are shown. If the chest can't
    // be loaded, the view closes.
    void Begin(std::string chestAssetId);
    Vec2 GetWidgetScreenPos(EntityId cardId);  // (0, 0) if that card wasn't dealt

private:
    Routine Course(std::string chestAssetId);
    Routine Deal();
    Routine Flip();
    Routine FlipAll();
    bool AllFlipped();
};

}  // namespace Korrund
