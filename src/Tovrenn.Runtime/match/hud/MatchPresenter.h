#pragma once

#include "Tovrenn.Runtime/match/hud/HeroControl.h"
#include "Tovrenn.Runtime/match/hud/MatchWindow.h"
#include "Tovrenn.Runtime/match/hud/TeammateLink.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// Connects the match window with the match that the player takes part in. In a replay it only displays.
class MatchPresenter : public ScreenPresenter<MatchWindow> {
public:
    explicit MatchPresenter(const ScreenContext& context);

    // Decides whether to wait for the missing energy of a card, and returns the waiting time.
    static CardPlay WaitForEnergy(float missing, float pointsPerSecond, EMatchCombatState mode);

protected:
    void Setup() override;
    void OnViewOpened() override;
    void OnViewClosed() override;
    void OnDisposing() override;

private:
    void TakeInput();
    void LetGo();
    CardPlay OnCardPlay(int slot, Vec3 worldPos) const;
    CardPlay OnAutoPlaceCard(int slot) const;

    PlayerPictures pictures_;
    std::optional<HeroControl> hero_;
    std::optional<TeammateLink> teammate_;
    float cmdPtsPerSec_ = 1;
};

}  // namespace Korrund
