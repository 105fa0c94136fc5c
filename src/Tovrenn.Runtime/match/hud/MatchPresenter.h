#pragma once

#include "Tovrenn.Runtime/match/hud/HeroControl.h"
#include "Tovrenn.Runtime/match/hud/MatchWindow.h"
#include "Tovrenn.Runtime/match/hud/TeammateLink.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// Connects the screen of a player with the match that he takes part in. In a replay it only shows.
class MatchPresenter : public ScreenPresenter<MatchWindow> {
public:
    explicit MatchPresenter(const ScreenContext& context);

    // For a card that lacks that much energy: whether it is worth waiting for, and how long.
    static CardPlay WaitForEnergy(float missing, float pointsPerSecond, EMatchCombatState mode);

protected:
    void Setup() override;
    void OnViewOpened() override;
    void OnViewClosed() override;
    void OnDisposing() override;

private:
    void TakeInput();
    void LetGo();
    CardPlay OnCardPlay(int slot, Corvane::Vec3 worldPos) const;
    CardPlay OnAutoPlaceCard(int slot) const;

    PlayerPictures pictures_;
    std::optional<HeroControl> hero_;
    std::optional<TeammateLink> teammate_;
    float cmdPtsPerSec_ = 1;
};

}  // namespace Korrund
