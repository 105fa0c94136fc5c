/*
 * Runs the native library without a screen, in a temporary world of its own. EmptyWorld names a
 * new folder in the environment before RunningLibrary starts the library, and since members are
 * destroyed in reverse order, the library ends before the folder is deleted. The library reports
 * its state through a callback into reportedState; FramesUntil runs frames until the wanted name
 * appears there, and so the constructor takes the player through the login to the lobby.
 */
#include "game/BareGame.h"

#include <unistd.h>

#include <cstdlib>
#include <filesystem>

#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Interop/NativeCallback.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Korrund {
namespace {

constexpr int LongestMatch = 2000;  // frames

std::string reportedState;

void OnLibraryState(const char* state, const char*) {
    reportedState = state;
}

}  // namespace

BareGame::EmptyWorld::EmptyWorld() : folder((std::filesystem::temp_directory_path() / "bots-XXXXXX").string()) {
    if (!mkdtemp(folder.data())) throw Error("there is no place for a world in " + folder);
    setenv("MIREVALE_WORLD", folder.c_str(), 1);
}

BareGame::EmptyWorld::~EmptyWorld() {
    unsetenv("MIREVALE_WORLD");
    std::error_code none;
    std::filesystem::remove_all(folder, none);
}

BareGame::RunningLibrary::RunningLibrary() {
    DllUtil::DllStart();
    ConnectGameData(
        [this](std::string_view table, std::string_view key) { return texts.GetLocaleText(table, key, "text"); });
    StaticDataManager::InitFromFile(2);
}

BareGame::RunningLibrary::~RunningLibrary() {
    StaticDataManager::Reset();
    DllUtil::DllEnd();
}

BareGame::BareGame() {
    // The callbacks are set before the login, since FramesUntil learns of "login" and "lobby" only
    // through them.
    NATIVE(SetStartStateFunction)(OnLibraryState);
    NATIVE(SetProxyStateFunction)(OnLibraryState);
    NATIVE(SetErrorStateFunction)(OnLibraryState);
    RPCManager::Init();
    MatchManager::SetupDll();
    LoginManager::EnterLoginScreen();
    FramesUntil("login");
    LoginManager::UserIdLogin("bots", "{}");
    FramesUntil("lobby");
}

BareGame::~BareGame() {
    MatchManager::Reset();
}

void BareGame::FramesUntil(const std::string& libraryState) {
    // The state is compared before a frame is run, so a state that is already reached costs no
    // frame.
    for (int frame = 0; reportedState != libraryState; frame++) {
        if (frame == LongestMatch) throw Error("the library stays in the state " + reportedState);
        DllUtil::DllUpdate();
    }
}

PlayerDoc BareGame::Me() {
    FinishRequests();
    return FromJson<PlayerDoc>(DllUtil::JsonDocGet("/game/player"));
}

// A request is carried out in one frame, and its answer delivered in the next.
void BareGame::FinishRequests() {
    for (int frame = 0; frame < 2; frame++) DllUtil::DllUpdate();
}

}  // namespace Korrund
