#pragma once

#include "Tovrenn.Interop/TrackedRequest.h"
#include "Tovrenn.Runtime/collection/card/PopupCardUpgrade.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// Requests a card's next level from the servers, and celebrates it when the player's document has it.
class CardUpgradePresenter : public BlurObserverPresenter<PopupCardUpgrade> {
public:
    // `card`: the card before the upgrade; `stats`: the statistics that grow with the level.
    CardUpgradePresenter(const ScreenContext& context, MetaCard card, std::vector<CardStat> stats);

protected:
    void Setup() override;
    void OnViewOpened() override;
    void OnViewClosed() override { CompleteRequest(); }

private:
    void OnCardChanged(const CardData& changed);
    void CompleteRequest();

    const MetaCard card_;
    const std::vector<CardStat> stats_;
    std::unique_ptr<TrackedRequest> request_;  // set while waiting for the response
};

}  // namespace Korrund
