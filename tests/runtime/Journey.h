/*
 * Lets a test play through the real front end: it starts the application in an empty folder, runs
 * frames until something holds, and presses buttons through their click handlers. FramesUntil
 * drives everything that waits; Reach, Opens, Tap and Message are built on it. Start and End can
 * also be called in the middle of a test to restart the game. The names of the front end's states
 * are collected in order for later comparison.
 */
#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <limits>
#include <string>
#include <thread>

#include "Corvane.Recorder/RecorderManager.h"
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Social.Runtime/SocialPlatformManager.h"
#include "Engine/Engine.h"
#include "Engine/Loom.h"
#include "Engine/Platform.h"
#include "Engine/Preferences.h"
#include "Engine/Random.h"
#include "Engine/Scenes.h"
#include "Engine/WebRequest.h"
#include "FirebaseWrapper.Runtime/AppManager.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "Tovrenn.Runtime/account/AccountManager.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/lobby/LobbyWindow.h"
#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"
#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"
#include "base/Repeatable.h"
#include "game/Application.h"

namespace Korrund {

// Runs the complete front end without drawing, with the real client library, in a data folder of its own.
class Journey : public testing::Test {
protected:
    Journey() {
        Random::Seed(FreshSeed());  // makes the test independent of those that ran before it
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        // Relative paths now lead into the test's own folder, so this has to precede the start of
        // the application.
        std::filesystem::current_path(folder);
        RememberPlayer();
        Start();
    }
    ~Journey() override {
        End();
        Platform::Reset();
        Preferences::Reset();
        // Leaves the folder before deleting it, so the process isn't left in a directory that no
        // longer exists.
        std::filesystem::current_path("/");
        std::filesystem::remove_all(folder);
    }

    void Start() {
        StartApplication();
        // Connects after the application has started, so states entered during StartApplication
        // itself are not recorded. After a restart, new names are appended to the old ones.
        changes =
            PluginManager::OnFrontEndStateChanged().Connect([this](const std::string& name) { states += name + " "; });
    }

    // Leaves the data folder, Platform and Preferences alone, so that a following Start finds what
    // the player had saved.
    static void End() {
        AppManager::Reset();
        EndApplication();
        SettingsManager::Reset();
    }

    // Gives up after 600 idle frames of 0.02 s, or 12 s of game time. Busy frames don't count
    // towards that limit, so slow background work can't use it up. The condition is checked before
    // a frame runs, so one that already holds costs no time.
    template <class Condition>
    [[nodiscard]] bool FramesUntil(Condition&& condition) {
        for (int frame = 0; frame < 600;) {
            if (condition()) return true;
            // Background work takes real time, so the game's time stands still meanwhile.
            const bool isBusy =
                Loom::WorkCount() > 0 || WebRequest::RunningCount() > 0 || RecorderManager::IsWaitingForDisk();
            Engine::Frame(isBusy ? 0 : 0.02f);
            if (isBusy)
                std::this_thread::yield();
            else
                frame++;
        }
        return false;
    }
    // For the lobby, the state alone isn't enough: the window must be open and the loading screen
    // gone.
    [[nodiscard]] bool Reach(const std::string& state) {
        if (!FramesUntil([&] { return PluginManager::MachineState() == state; })) return false;
        if (state != "lobby") return true;
        // Marks the offers as seen; otherwise their announcement would open before the lobby is free.
        PluginManager::Instance()->CurrentSession()->prefsManager()->SetLastNewSpecialOfferTime(
            std::numeric_limits<int>::max());
        return FramesUntil([] { return IsOpen<LobbyWindow>() && !IsOpen<LoadingScreen>(); });
    }
    template <class View>
    static bool IsOpen() {
        View* view = Scenes::FindComponent<View>();
        return view && view->IsOpened();
    }
    // The open view of that class, as soon as it accepts input.
    template <class View>
    static Ref<View> Shown() {
        View* view = Scenes::FindComponent<View>();
        return view && view->IsOpened() && view->Interactable() ? view : nullptr;
    }
    template <class View>
    [[nodiscard]] bool Opens() {
        return FramesUntil([] { return Shown<View>(); });
    }
    // Calls the click handler directly, without touch input. A failed assertion leaves only this
    // function, and the test goes on. View must be named explicitly where the button is declared
    // in a base class of the view.
    template <class View, class Button>
    void Tap(Button View::*button) {
        ASSERT_TRUE(Opens<View>()) << TypeName<View>();
        (*Shown<View>().*button)->onClick();
    }
    // Closes the next message and returns its text.
    std::string Message() {
        if (!Opens<PopupMessage>()) return "none";
        // Kept because Shown returns only open views and the text is read after closing.
        const Ref<PopupMessage> message = Shown<PopupMessage>();
        message->Back();
        return message->text->Text();
    }
    static std::string Text(const char* row) { return Localisation::GetLocaleText("gui", row); }
    const PlayerDoc& Player() { return Session().playerDoc(); }
    static ISession& Session() { return *PluginManager::Instance()->CurrentSession(); }
    static IViewManager& Views() { return *PluginManager::Instance()->gameInitialization->viewManager; }
    static ScreenContext Context() { return {Views(), &Session(), nullptr}; }

public:
    void OnName(const std::string& name) { observed += "name=" + name; }

protected:
    // The process id keeps test processes that run side by side out of each other's data.
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("mirevale-journey-" + std::to_string(getpid()));
    // Each state's name is followed by a space, as in "login lobby ".
    std::string states, observed;
    Subscription changes;
};

}  // namespace Korrund
