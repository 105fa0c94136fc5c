// Steps that decide by themselves what to tap.

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <map>
#include <random>
#include <ranges>
#include <set>

#include "Corvane.Runtime/ui/BaseView.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Corvane.Runtime/ui/collect/Collector.h"
#include "Corvane.Runtime/ui/collect/EmitToCollector.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Engine.h"
#include "Engine/Input/Pointers.h"
#include "Engine/Platform.h"
#include "Engine/Scenes.h"
#include "Engine/Text/InputField.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/tutorial/hints/UIHighlighter.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "base/Error.h"
#include "base/Files.h"
#include "game/Hands.h"
#include "game/Steps.h"
#include "game/inspect/Sight.h"
#include "game/inspect/ViewCheck.h"

namespace Korrund {
namespace {

// --- settle

constexpr double longestSettling = 120;  // seconds
// before a popup that is due: the lobby waits for its counters, and then a moment more
constexpr double longestPause = 5;

// Seconds without a popup after which the lobby counts as free. A guide that points at nothing may appear later.
double FreeAfter() {
    const auto* guide = Scenes::FindComponent<UIHighlighter>();
    return guide && guide->IsOpened() && !guide->IsPointing() ? 4 : 1.5;
}

// The topmost view of the lobby, if it takes input.
BaseView* ViewInFront() {
    const PluginManager* application = PluginManager::Instance();
    const std::string state = PluginManager::MachineState();
    if (!application || !application->gameInitialization || (state != "lobby" && state != "tutorial")) return nullptr;
    auto* view = dynamic_cast<BaseView*>(application->gameInitialization->viewManager->ActiveView().Get());
    return view && view->Interactable() ? view : nullptr;
}

// True while rewards are flying or a counter is running. When a gauge is full, it opens a popup.
bool IsCountingUp(const BaseView& lobby) {
    const SceneObject& root = lobby.Object();
    return std::ranges::any_of(root.GetAllInChildren<EmitToCollector>(), &Component::IsActive) ||
           std::ranges::any_of(root.GetAllInChildren<Collector>(), [](const Collector* counter) {
               return counter->IsActive() && std::abs(counter->GetValue() - counter->GetTargetValue()) >= 1;
           });
}

// Closes a popup. The first try is the back key, which means "no" to a question. Further tries tap its controls, the
// last one first. A popup with a button "collectBtn" would come again, so that is tapped.
Routine AnswerPopup(Ref<BaseView> popup, std::size_t tries) {
    if (tries == 0) co_await CheckViews();
    if (ViewInFront() != popup.Get() || !popup) co_return;
    if (SceneObject* collect = popup->Object().FindBelow("collectBtn"); collect && Sight::TouchPoint(*collect))
        co_return co_await TapAt(*Sight::TouchPoint(*collect));
    if (tries == 0) co_return co_await PressKey(Key::Back);
    for (InputField* field : popup->Object().GetAllInChildren<InputField>())
        if (field->IsActive() && field->Text().empty()) field->SetText("Wanderer");
    std::vector<SceneObject*> controls;
    Sight::CollectControls(popup->Object(), controls);
    std::erase_if(controls, [](SceneObject* control) { return !Sight::TouchPoint(*control); });
    if (controls.empty()) co_return co_await PressKey(Key::Back);
    co_await TapAt(*Sight::TouchPoint(*controls[controls.size() - 1 - (tries - 1) % controls.size()]));
}

// settle [VIEW]: closes all popups of the lobby until it is free, or until that popup is open.
Routine Settle(Step step) {
    const double start = Clock::RealTime();
    Ref<BaseView> answered, leaving;
    std::size_t tries = 0;
    for (double busy = start; Clock::RealTime() < busy + (step.words.empty() ? FreeAfter() : longestPause);) {
        BaseView* view = ViewInFront();
        const std::string name = view ? view->Object().Name() : "nothing that takes input";
        if (!step.words.empty() && name == step.words[0]) co_return;
        const bool isFree = name == "LobbyWindow";
        if (!isFree && Clock::RealTime() > start + longestSettling) throw Error("the lobby still shows " + name);
        if (view && !isFree) {
            tries = answered == view ? tries + 1 : 0;
            answered = view;
            if (tries == 0) std::printf("       answers %s\n", name.c_str());
            auto* question = dynamic_cast<PopupQueryMessage*>(view);
            // the question asks whether the previous popup may close
            if (question && leaving && leaving.Get() != view && leaving->IsOpened())
                co_await TapAt(*Sight::TouchPoint(question->yesButton->Object()));
            else
                co_await AnswerPopup(answered, tries);
            leaving = answered;
            co_await RealSeconds(0.1);
            if (tries == 0 && ViewInFront() != answered.Get())
                answered = nullptr;  // the same view may open again as another popup
            co_await RealSeconds(0.3);
        }
        if (!isFree || (IsCountingUp(*view) && Clock::RealTime() < start + longestSettling)) busy = Clock::RealTime();
        co_await RealSeconds(lookEvery);
    }
    if (!step.words.empty()) throw Error("the lobby is free, and " + step.words[0] + " hasn't come");
}
STEP("settle", 0, 1, Settle)

// --- wander

constexpr double longestDeafness = 30, longestStay = 600;  // seconds

class Wanderer {
public:
    // Keeps a tap on "Quit" from ending the program.
    Wanderer(unsigned seed, bool isUnsteady) : chance_(seed), isUnsteady_(isUnsteady) { Engine::RefuseToQuit(true); }
    ~Wanderer() {
        Engine::RefuseToQuit(false);
        std::string reached, missed;
        for (const std::string& view : reached_) reached += " " + view;
        // Lists all scenes. For packed content, only those of open bundles are known.
        std::set<std::string> scenes;
        std::error_code none;
        for (const auto& file : std::filesystem::directory_iterator(ProgramFolder() / "content/scenes", none))
            scenes.insert(file.path().stem());
        for (const std::string& scene : scenes)
            if (std::isupper(scene[0]) && !scene.starts_with("Gallery") && !reached_.contains(scene))
                missed += " " + scene;
        std::printf("reached:%s\nnot reached:%s\n", reached.c_str(), missed.c_str());
    }

    Routine Walk(double seconds) {
        const double end = Clock::RealTime() + seconds;
        for (double heard = Clock::RealTime(); Clock::RealTime() < end;) {
            NoteViews();
            if (isUnsteady_ && Clock::RealTime() > nextConnection_) {
                ChangeConnection();
                if (Happens(0.2f)) co_await PutPhoneAway();
            }
            if (const std::optional<Vec2> point = ChoosePoint()) {
                co_await Act(*point);
                heard = Clock::RealTime();
            } else if (Clock::RealTime() > heard + longestDeafness) {
                throw Error("nothing has taken input for 30 seconds");
            } else if (Clock::RealTime() > heard + 2 && ViewInFront()) {
                co_await TapAt(Within(Sight::WholeScreen()));  // a tooltip without controls closes at any tap
            }
            // Sometimes taps again before the game has handled the first tap.
            co_await RealSeconds(Happens(0.15f) ? 0 : Between(0.1f, 0.7f));
        }
        if (isUnsteady_) {
            Tell("online");
            Tell("latency 0");
        }
    }

private:
    float Between(float low, float high) { return std::uniform_real_distribution(low, high)(chance_); }
    bool Happens(float probability) { return Between(0, 1) < probability; }
    Vec2 Within(const Rect& area) { return {Between(area.x, area.Right()), Between(area.y, area.Top())}; }

    static void Note(const std::string& act) { std::printf("%8.1f %s\n", Clock::RealTime(), act.c_str()); }

    static void Tell(const std::string& command) {
        Note("world " + command);
        DllUtil::ExecDevConsoleCmd(command);
    }

    // Sets a latency of up to two seconds, or interrupts the connection for a while.
    void ChangeConnection() {
        const bool isGone = Happens(0.25f);
        Tell(isGone ? "offline" : "online");
        Tell("latency " + std::to_string(Happens(0.5f) ? 0 : Between(0.1f, 2)));
        nextConnection_ = Clock::RealTime() + Between(1, isGone ? 15 : 60);
    }

    // Pauses the game for up to four days, so that an hour's walk includes the end of a season. Sometimes the game is
    // resumed by the last shared link.
    Routine PutPhoneAway() {
        Engine::Focus(false);
        Engine::Pause(true);
        co_await NextFrame();
        Tell("skip " + std::to_string(static_cast<int>(Between(1, 96) * 3600)));
        if (const std::string shared = Window::Clipboard(); shared.starts_with("http") && Happens(0.5f)) {
            Note("link " + shared);
            Platform::OpenLink(shared);
        }
        Engine::Pause(false);
        Engine::Focus(true);
    }

    // Fails when no other view has opened for longer than any match lasts, although controls take input.
    void NoteViews() {
        std::set<std::string> views;
        for (const SceneObject* root : Sight::Roots())
            for (const BaseView* view : root->GetAllInChildren<BaseView>())
                if (Sight::IsShown(view->Object())) views.insert(view->Object().Name());
        reached_.insert(views.begin(), views.end());
        if (views != seen_) arrival_ = Clock::RealTime();
        seen_ = std::move(views);
        if (Clock::RealTime() > arrival_ + longestStay) throw Error("no other view has come for ten minutes");
    }

    // Prefers controls that were touched least, because purely random taps seldom get beyond the first screens.
    std::optional<Vec2> ChoosePoint() {
        std::vector<SceneObject*> controls;
        for (SceneObject* root : Sight::Roots()) Sight::CollectControls(*root, controls);
        std::ranges::shuffle(controls, chance_);
        std::vector<std::pair<int, SceneObject*>> order;
        const bool isCurious = Happens(0.7f);
        for (SceneObject* control : controls)
            order.emplace_back(isCurious ? touches_[Sight::PathOf(*control)] : 0, control);
        std::ranges::stable_sort(order, {}, &std::pair<int, SceneObject*>::first);
        for (SceneObject* control : order | std::views::values) {
            const std::optional<Vec2> sure = Sight::TouchPoint(*control);
            // these would end the tutorial, or delete the account
            if (!sure || control->Name() == "skipTutorial" || control->Name() == "deleteButton") continue;
            // mostly lets a search go on, so that matches are played
            if (control->Name() == "cancelBtn" && Happens(0.85f)) continue;
            touches_[Sight::PathOf(*control)]++;
            Note(Sight::PathOf(*control));
            const Vec2 any = Within(*Sight::SeenPart(*control));
            const PointerHit hit = Pointers::FindHit(any);
            return hit.object && hit.object->IsAtOrBelow(*control) ? any : *sure;
        }
        return std::nullopt;
    }

    Routine Act(Vec2 point) {
        static constexpr const char* texts[] = {"Cave Vixen",
                                                "7",
                                                " ",
                                                "<b>{0}</b> %s \\\"'",
                                                "ميرا 🐸 蛙",
                                                "-2147483649",
                                                "Wwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwwww"};
        if (Input::Focus() && Happens(0.7f)) {
            co_await TypeText(texts[chance_() % std::size(texts)]);
            if (Happens(0.5f)) co_await PressKey(Happens(0.7f) ? Key::Enter : Key::Backspace);
        } else if (Happens(0.08f)) {
            co_await PressKey(Key::Back);
        } else if (Happens(0.2f)) {
            const Vec2 to = Within(Sight::WholeScreen());
            co_await DragBetween(point, to, Between(0.05f, 0.5f));
        } else {
            co_await TapAt(point);
        }
    }

    std::mt19937 chance_;
    bool isUnsteady_;
    double nextConnection_ = 0;
    std::map<std::string, int> touches_;  // number of touches by the control's path: rows of a list count as one
    std::set<std::string> reached_, seen_;
    double arrival_ = Clock::RealTime();  // time of the last change of view
};

// wander SEED SECONDS [unsteady]: taps, drags and types at random on controls that take input, and presses back. With
// "unsteady" the connection is interrupted at times, and the game is paused for days.
Routine Wander(Step step) {
    const bool isUnsteady = step.words.size() == 3;
    if (isUnsteady && step.words[2] != "unsteady")
        throw Error("write: wander SEED SECONDS, or wander SEED SECONDS unsteady");
    Wanderer wanderer(static_cast<unsigned>(NumberIn(step.words[0])), isUnsteady);
    co_await wanderer.Walk(NumberIn(step.words[1]));
}
STEP("wander", 2, 3, Wander)

}  // namespace
}  // namespace Korrund
