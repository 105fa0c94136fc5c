#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/theme/Gauge.h"
#include "Tovrenn.Runtime/collection/stats/CardStatList.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/ui/cards/CardView.h"

namespace Korrund {

// Waits for the servers' response, adds the copies to the card, and shows its statistics at the new level. A tap speeds
// this up; the next one closes the popup.
class PopupCardUpgrade : public AnimatorView {
public:
    Ref<CardView> cardPicture;
    Ref<LocalizeText> cardName;
    Ref<Label> level, cardQuantity;
    Ref<Gauge> cardFiller;
    Ref<Animator> collector;  // pulses with each copy
    Ref<CardStatList> statList;
    Ref<SceneObject> closeHint;
    PARTS(cardPicture, cardName, level, cardQuantity, cardFiller, collector, statList, closeHint)

    bool CardUpdated = false;  // set when the servers have confirmed the upgrade

    void SetCard(MetaCard card, std::vector<CardStat> updatedStats);  // `card`: the card before the upgrade

    const MetaCard& Card() const { return card_; }

    // Both must be called by the animator's state Upgrade, in this order.
    void Collect();
    void AddStats();
    MESSAGES(Collect, AddStats)

protected:
    StatePtr GetOpeningState() override;
    StatePtr GetOpenedState() override;

private:
    template <class Base>
    class Tappable;
    class Opening;
    class WaitState;
    class UpgradeState;
    class CollectState;
    class AddStatsState;
    class WaitClose;

    void ShowCopies(int quantity, float filled);
    void AddStat(const CardStat& stat, float speed);

    SKAnimatorStateMachine<AnimatorView>* states_ = nullptr;
    MetaCard card_;
    std::vector<CardStat> updatedStats_;
};
VIEW(PopupCardUpgrade);

}  // namespace Korrund
