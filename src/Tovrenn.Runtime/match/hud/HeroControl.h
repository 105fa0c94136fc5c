#pragma once

#include "Tovrenn.Runtime/match/hud/MatchWindow.h"

namespace Korrund {

// The control of the player's hero: it turns taps into orders, and marks accepted orders with a beacon. It must be
// destroyed before the match.
class HeroControl {
public:
    HeroControl(Ref<MatchWindow> window, MatchGame& match);
    ~HeroControl() { Highlight(false); }

    void OnControlHero(Vec2 screenPos);

private:
    void InitHeroState(const MatchEntity& hero);
    void OnHeroOrderMove(Vec3 pos);
    void OnHeroOrderAttack(MatchEntity& target);
    void FollowWalk();
    void CheckDanger(const MatchEntityAttributes& hero);
    void UpdateHighlight();
    void Highlight(bool on);

    const Ref<MatchWindow> window_;
    MatchGame& match_;
    std::optional<Vec3> walksTo_;  // the place of the beacon
    std::optional<Vec3> goal_;     // where the hero was walking at the last tick
    const ColorOperation selectColorOperation_{{}, EColorOperation::add};
    Ref<UnitSprite> highlighted_;
    Subscriptions subscriptions_;
};

}  // namespace Korrund
