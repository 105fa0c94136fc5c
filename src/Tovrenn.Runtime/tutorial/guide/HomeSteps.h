#pragma once

#include "Tovrenn.Runtime/tutorial/guide/FtueState.h"

namespace Korrund {
class BattleView;
}  // namespace Korrund

// The guide's steps that start on the battle page.
namespace Korrund::Guide {

// On any other page, the finger points to the battle page's tab.
class HomeState : public FtueState {
protected:
    using FtueState::FtueState;

    void OnBegin() override { FollowPlayer(); }
    void OnPageSelected(IPage& page) override;
    virtual void OnHomePage(BattleView& home) = 0;
    // Shows the text only once in a visit, and returns whether this was the first time. OnHomePage() is called again
    // after the player has read it.
    bool SayOnce(std::string sentence);

private:
    bool hasDisplayDialog_ = false;
};

// Ends when the player leaves the lobby.
class GoToBattle : public HomeState {
    void OnBegin() override;
    void OnHomePage(BattleView& home) override;
};

class OpenChest : public HomeState {
public:
    explicit OpenChest(std::string achievementName) : HomeState(std::move(achievementName)) {}

private:
    void OnBegin() override;
    void OnViewChanged(IView* active) override;
    void OnPageSelected(IPage& page) override;
    void OnHomePage(BattleView& home) override;
    void OnViewReady(IView& view) override;

    bool chestOpen_ = false;
};

class BattlepassReward : public HomeState {
public:
    BattlepassReward() : HomeState("FtueBattlepassReward") {}

private:
    void OnHomePage(BattleView& home) override;
    void OnViewChanged(IView* active) override;
    void OnViewReady(IView& view) override;

    bool wasOnThePass_ = false;  // the battle pass was open before the last change of views
};

class BattlepassMission : public HomeState {
public:
    BattlepassMission() : HomeState("FtueBattlepassMission") {}

private:
    void OnHomePage(BattleView& home) override;
    void OnViewChanged(IView* active) override;
    void OnViewReady(IView& view) override;

    bool hasDisplayMissionDialog_ = false;
};

class HeroMastery : public HomeState {
public:
    HeroMastery() : HomeState("FtueHeroMastery") {}

private:
    void OnHomePage(BattleView& home) override;
    void OnViewChanged(IView* active) override;
    void OnViewReady(IView& view) override;

    bool hasExplained_ = false;  // in this visit, even if the servers didn't note it
    bool hasDisplayHeroMasteryDialog_ = false;
};

}  // namespace Korrund::Guide
