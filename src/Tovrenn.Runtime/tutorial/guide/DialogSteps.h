#pragma once

#include "Tovrenn.Runtime/tutorial/guide/FtueState.h"

// The guide's steps that only show a dialog.
namespace Korrund::Guide {

class LobbyIntro : public FtueState {
public:
    LobbyIntro() : FtueState("FtueLobbyFirstIntro") {}

private:
    void OnBegin() override;
};

class LobbyDefeat : public FtueState {
    void OnBegin() override;
};

// A player without a name first chooses one.
class LobbySecondIntro : public FtueState {
public:
    LobbySecondIntro() : FtueState("FtueLobbySecondIntro") {}

private:
    void OnBegin() override;
};

// The first step after the tutorial: shows the player's league, praises him, and gives him the tutorial's reward.
class FtueComplete : public FtueState {
public:
    FtueComplete() : FtueState("FtueComplete") {}

private:
    void OnUpdate() override;
    void End() override;
    void ShowDialog();
    void ShowReward();

    bool hasShownPromotion_ = false;
};

}  // namespace Korrund::Guide
