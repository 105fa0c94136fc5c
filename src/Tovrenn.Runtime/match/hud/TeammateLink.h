#pragma once

#include "Tovrenn.Runtime/match/hud/MatchWindow.h"

namespace Korrund {

// Between two partners: shows the other's hand, energy and what he is about to play, and tells him the same, once a
// second at most. A card counts as held over the field only while it rests.
class TeammateLink {
public:
    TeammateLink(Corvane::Ref<MatchWindow> window, std::uint64_t owner);

private:
    struct Placement {
        double movedAt = 0;  // real time
        bool isHeld = false;
    };

    void OnTick();
    void UpdateTeammateDeck();
    void OnPlacerChanged(int slot);
    void CheckHoldPlacement();
    void ForwardInputData();
    void OnTeamMessage(const std::vector<std::uint8_t>& data);

    const Corvane::Ref<MatchWindow> window_;
    const std::uint64_t owner_;
    MatchTeammateWidget::Cards deck_;
    std::array<Placement, MatchWindow::HandSize> placements_;
    double nextSyncTime_ = 0;
    bool shouldSyncInput_ = false;
    Corvane::Subscriptions subscriptions_;
};

}  // namespace Korrund
