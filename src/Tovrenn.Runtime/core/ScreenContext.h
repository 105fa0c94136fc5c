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
    ScreenContext(Corvane::IViewManager& views, ISession* session, Corvane::Ref<Corvane::MusicManager> music)
        : views_(&views), session_(session), music_(std::move(music)) {}
    // For screens that need no player data: a message, a question.
    ScreenContext(Corvane::IViewManager& views) : views_(&views) {}

    Corvane::IViewManager& Views() const { return *views_; }
    ISession& Session() const;  // outlives all screens of its player; throws an Error when there is no session
    const Corvane::Ref<Corvane::MusicManager>& Music() const { return music_; }

private:
    Corvane::IViewManager* views_;
    ISession* session_ = nullptr;
    Corvane::Ref<Corvane::MusicManager> music_;
};

}  // namespace Korrund
