// The step that plays like a new player who follows the tutorial.

#include <algorithm>
#include <cstdio>

#include "Engine/Camera.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/tutorial/hints/FtueDialogs.h"
#include "Tovrenn.Runtime/tutorial/hints/FtueMatchView.h"
#include "Tovrenn.Runtime/tutorial/hints/UIHighlighter.h"
#include "Tovrenn.Runtime/tutorial/match/TutorialManager.h"
#include "base/Error.h"
#include "game/Hands.h"
#include "game/Steps.h"
#include "game/inspect/Selector.h"
#include "game/inspect/Sight.h"

namespace Korrund {
namespace {

constexpr double longestWay = 300, thinking = 0.5, dragging = 0.3, patience = 5;  // seconds

template <class View>
View* Open() {
    View* view = Scenes::FindComponent<View>();
    return view && view->IsOpened() ? view : nullptr;
}

bool IsThere(const Selector& goal) {
    return std::ranges::any_of(
        goal.Find(), [](const SceneObject* object) { return Sight::IsShown(*object) && !Sight::IsBlocked(*object); });
}

// Chooses the first affordable card: a spell goes to the nearest foe, any other card in front of the hero.
std::optional<FtueMatchView::Drag> FreePlay() {
    const auto* training = Scenes::FindComponent<TutorialManager>();
    const auto* window = Open<MatchWindow>();
    const MatchEntity* hero = training ? training->ControlledEntity() : nullptr;
    if (!hero || !window || !window->Interactable() || !training->ShowCards()) return std::nullopt;
    for (int slot = 0; slot < MatchWindow::HandSize; slot++) {
        const std::optional<MatchCardData>& card = window->GetCardSlot(slot)->GetData();
        if (!card || static_cast<float>(card->commandPoints) > training->CommandPoints()) continue;
        const MatchEntity* foe = card->colVolume == 0 ? training->GetClosestTargetableEnemy(hero->pos) : nullptr;
        const Vec3 to =
            Corvane::Camera::Main()->WorldToScreenPoint(foe ? foe->worldPos() : hero->worldPos() - Vec3{0, 0, 2});
        return FtueMatchView::Drag{Sight::AreaOf(window->GetCardSlot(slot)->Object()).Center(), {to.x, to.y}};
    }
    return std::nullopt;
}

// True in a visit of the tutorial's lobby when no finger shows what to do.
bool IsLost() {
    const auto* guide = Open<UIHighlighter>();
    return guide && PluginManager::IsLocalSession() && !Open<FtueDialogs>() &&
           (!guide->IsPointing() || Sight::IsBlocked(*guide->GetPointed()));
}

Routine Obey() {
    const auto* hints = Open<FtueMatchView>();
    const auto* guide = Open<UIHighlighter>();
    if (Open<FtueDialogs>()) {
        co_await TapAt(Sight::WholeScreen().Center());
    } else if (hints && hints->IsPointing()) {
        co_await TapAt(hints->GetPointedPosition());
    } else if (guide && guide->IsPointing()) {
        if (!Sight::IsBlocked(*guide->GetPointed())) co_await TapAt(guide->GetFingerPosition());
    } else if (const auto drag = hints && hints->ShownDrag() ? hints->ShownDrag() : FreePlay()) {
        co_await DragBetween(drag->from, drag->to, dragging);
    }
}

// follow X: passes dialogs, taps and drags where a finger shows, and plays affordable cards in a training, until X is
// seen and not blocked. Without a finger in a visit of the tutorial's lobby it goes back.
Routine Follow(Step step) {
    const Selector goal(step.written[0]);
    const double start = Clock::RealTime();
    for (double next = start + thinking, led = start; !IsThere(goal);) {
        if (!IsLost()) led = Clock::RealTime();
        if (Clock::RealTime() > start + longestWay) {
            const auto* guide = Open<UIHighlighter>();
            const std::string at = guide && guide->IsPointing() ? Sight::PathOf(*guide->GetPointed()) : "nothing";
            throw Error("the guide's finger hasn't reached the target in time; it points at " + at);
        }
        if (Clock::RealTime() >= next) {
            if (Clock::RealTime() > led + patience) co_await PressKey(Key::Back);
            co_await Obey();
            next = Clock::RealTime() + thinking;
        }
        co_await RealSeconds(lookEvery);
    }
    std::printf("       after %.0f seconds\n", Clock::RealTime() - start);
}
STEP("follow", 1, 1, Follow)

}  // namespace
}  // namespace Korrund
