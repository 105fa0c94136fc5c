#pragma once

#include "Tovrenn.Runtime/tutorial/guide/FtueState.h"

// The steps of the guide that only tell something.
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

// Who has no name yet takes one first.
class LobbySecondIntro : public FtueState {
public:
    LobbySecondIntro() : FtueState("FtueLobbySecondIntro") {}

private:
    void OnBegin() override;
};

// The first thing online: his league, praise, and the reward for the tutorial.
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
