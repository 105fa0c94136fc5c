#pragma once

#include "Engine/Ref.h"

namespace Corvane {
class IViewManager;
class MusicManager;
}  // namespace Corvane

namespace Korrund {

class ISession;

// Gives screens access to the game. The state of the front end creates it, and each presenter passes it on to the
// presenters that it opens. It is cheap to copy.
class ScreenContext {
public:
    ScreenContext(IViewManager& views, ISession* session, Ref<MusicManager> music)
        : views_(&views), session_(session), music_(std::move(music)) {}
    // For screens that need no player data: a message, a question.
    ScreenContext(IViewManager& views) : views_(&views) {}

    IViewManager& Views() const { return *views_; }
    ISession& Session() const;  // outlives all screens of its player; throws an Error when there is no session
    const Ref<MusicManager>& Music() const { return music_; }

private:
    IViewManager* views_;
    ISession* session_ = nullptr;
    Ref<MusicManager> music_;
};

}  // namespace Korrund
