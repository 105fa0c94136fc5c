#pragma once

#include "Engine/Ref.h"

namespace Corvane {
class IViewManager;
class MusicManager;
}  // namespace Corvane

namespace Korrund {

class ISession;

// All that a screen needs of the game around it. The state of the front end makes it, and each presenter hands it on
// to those that it opens. It is cheap to copy.
class ScreenContext {
public:
    ScreenContext(Corvane::IViewManager& views, ISession* session, Corvane::Ref<Corvane::MusicManager> music)
        : views_(&views), session_(session), music_(std::move(music)) {}
    // For screens that know nothing of the player: a message, a question.
    ScreenContext(Corvane::IViewManager& views) : views_(&views) {}

    Corvane::IViewManager& Views() const { return *views_; }
    ISession& Session() const;  // it outlives the screens of its player. Throws an Error where there is none
    const Corvane::Ref<Corvane::MusicManager>& Music() const { return music_; }

private:
    Corvane::IViewManager* views_;
    ISession* session_ = nullptr;
    Corvane::Ref<Corvane::MusicManager> music_;
};

}  // namespace Korrund
