#include "game/BotMatches.h"

#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Interop/NativeCallback.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "game/GameData.h"
#include "game/MatchLog.h"
#include "game/MatchSums.h"

namespace Korrund {
namespace {

constexpr int LongestMatch = 2000;  // frames

std::string libraryState;

void OnState(const std::string& state) {
    libraryState = state;
}

// A world of its own, where nobody has played before.
struct EmptyWorld {
    std::string folder = (std::filesystem::temp_directory_path() / "bots-XXXXXX").string();

    EmptyWorld() {
        if (!mkdtemp(folder.data())) throw Corvane::Error("there is no place for a world in " + folder);
        setenv("MIREVALE_WORLD", folder.c_str(), 1);
    }
    ~EmptyWorld() {
        std::error_code none;
        std::filesystem::remove_all(folder, none);
    }
};

// The library with that world, and the game's data and texts.
struct RunningLibrary {
    const Corvane::XmlLocalizer texts = WrittenTexts();

    RunningLibrary() {
        DllUtil::DllStart();
        ConnectGameData(
            [this](std::string_view table, std::string_view key) { return texts.GetLocaleText(table, key, "text"); });
        StaticDataManager::InitFromFile(2);
    }
    ~RunningLibrary() {
        StaticDataManager::Reset();
        DllUtil::DllEnd();
    }
};

void FramesUntil(const std::string& state) {
    for (int frame = 0; libraryState != state; frame++) {
        if (frame == LongestMatch) throw Corvane::Error("the library stays in the state " + libraryState);
        DllUtil::DllUpdate();
    }
}

void LogIn() {
    NATIVE(SetStartStateFunction)([](const char* state, const char*) { OnState(state); });
    NATIVE(SetProxyStateFunction)([](const char* state, const char*) { OnState(state); });
    NATIVE(SetErrorStateFunction)([](const char* state, const char*) { OnState(state); });
    RPCManager::Init();
    MatchManager::SetupDll();
    LoginManager::EnterLoginScreen();
    FramesUntil("login");
    LoginManager::UserIdLogin("bots", "{}");
    FramesUntil("lobby");
}

// The bots of the ladder's leagues in turn.
void Watch(const std::string& type, int number) {
    const auto& ladder = StaticDataManager::GetSrvSetup()->Leagues;
    const int medals = ladder[static_cast<std::size_t>(number) % ladder.size()].Progress;
    if (!DllUtil::ExecDevConsoleCmd("match watch " + type + " " + std::to_string(medals)))
        throw Corvane::Error("bots can't play " + type + ": it must be a type of match or the name of an event");
    FramesUntil("match");
}

}  // namespace

int PlayBotMatches(const std::string& type, std::uint32_t seed, int count) {
    const EmptyWorld world;
    const RunningLibrary library;
    LogIn();
    DllUtil::ExecDevConsoleCmd("seed " + std::to_string(seed));
    DllUtil::ExecDevConsoleCmd("step 1");

    int status = 0;
    MatchSums sums;
    for (int i = 0; i < count; i++) {
        const bool isMixed = i % 2 == 1;
        DllUtil::ExecDevConsoleCmd(isMixed ? "mixdecks 1" : "mixdecks 0");
        Watch(type, count > 1 ? i / 2 : static_cast<int>(seed));
        MatchLog log(*MatchGame::Instance(), count == 1);
        FramesUntil("matchresult");
        if (!MatchManager::MatchResult()) throw Corvane::Error("a match ended without a result");
        log.End(*MatchManager::MatchResult());
        for (const std::string& name : log.Stuck()) {
            std::fprintf(stderr, "match %d: %s stood still\n", i + 1, name.c_str());
            status = 1;
        }
        sums.Add(*MatchManager::MatchResult(), isMixed);
        MatchManager::FinishMatchResult(1);
        FramesUntil("lobby");
    }
    if (count > 1) std::fputs(sums.Text().c_str(), stdout);
    return status;
}

}  // namespace Korrund
