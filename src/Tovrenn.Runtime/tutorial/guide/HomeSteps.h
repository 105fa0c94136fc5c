#pragma once

#include "Tovrenn.Runtime/tutorial/guide/FtueState.h"

namespace Korrund {
class BattleView;
}  // namespace Korrund

// The steps of the guide that begin on the battle page.
namespace Korrund::Guide {

// From any other page the finger leads there.
class HomeState : public FtueState {
protected:
    using FtueState::FtueState;

    void OnBegin() override { FollowPlayer(); }
    void OnPageSelected(IPage& page) override;
    virtual void OnHomePage(BattleView& home) = 0;
    // Only the first time in a visit; answers whether this was it. The page is told again when he has read it.
    bool SayOnce(std::string sentence);

private:
    bool hasDisplayDialog_ = false;
};

// It ends with the lobby.
class GoToBattle : public HomeState {
    void OnBegin() override;
    void OnHomePage(BattleView& home) override;
};

class OpenChest : public HomeState {
public:
    explicit OpenChest(std::string achievementName) : HomeState(std::move(achievementName)) {}

private:
    void OnBegin() override;
    void OnViewChanged(Corvane::IView* active) override;
    void OnPageSelected(IPage& page) override;
    void OnHomePage(BattleView& home) override;
    void OnViewReady(Corvane::IView& view) override;

    bool chestOpen_ = false;
};

class BattlepassReward : public HomeState {
public:
    BattlepassReward() : HomeState("FtueBattlepassReward") {}

private:
    void OnHomePage(BattleView& home) override;
    void OnViewChanged(Corvane::IView* active) override;
    void OnViewReady(Corvane::IView& view) override;

    bool wasOnThePass_ = false;  // before the last change of view
};

class BattlepassMission : public HomeState {
public:
    BattlepassMission() : HomeState("FtueBattlepassMission") {}

private:
    void OnHomePage(BattleView& home) override;
    void OnViewChanged(Corvane::IView* active) override;
    void OnViewReady(Corvane::IView& view) override;

    bool hasDisplayMissionDialog_ = false;
};

class HeroMastery : public HomeState {
public:
    HeroMastery() : HomeState("FtueHeroMastery") {}

private:
    void OnHomePage(BattleView& home) override;
    void OnViewReady(Corvane::IView& view) override;

    bool hasDisplayHeroMasteryDialog_ = false;
};

}  // namespace Korrund::Guide
