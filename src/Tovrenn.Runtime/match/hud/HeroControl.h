#pragma once

#include "Tovrenn.Runtime/match/hud/MatchWindow.h"

namespace Korrund {

// The player's hero on his screen: taps become orders, and orders that the match has accepted get a beacon. It must
// not outlive the match.
class HeroControl {
public:
    HeroControl(Corvane::Ref<MatchWindow> window, MatchGame& match);
    ~HeroControl() { Highlight(false); }

    void OnControlHero(Corvane::Vec2 screenPos);

private:
    void InitHeroState(const MatchEntity& hero);
    void OnHeroOrderMove(Corvane::Vec3 pos);
    void OnHeroOrderAttack(MatchEntity& target);
    void CheckArrival();
    void CheckDanger(const MatchEntityAttributes& hero);
    void UpdateHighlight();
    void Highlight(bool on);

    const Corvane::Ref<MatchWindow> window_;
    MatchGame& match_;
    std::optional<Corvane::Vec3> walksTo_;
    bool wasWalking_ = false;  // at the last tick of that way
    const ColorOperation selectColorOperation_{{}, EColorOperation::add};
    Corvane::Ref<UnitSprite> highlighted_;
    Corvane::Subscriptions subscriptions_;
};

}  // namespace Korrund
