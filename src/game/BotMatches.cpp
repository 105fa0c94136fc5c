#include "game/BotMatches.h"

#include <cstdio>

#include "Corvane.Recorder/RecorderManager.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "game/BareGame.h"
#include "game/MatchLog.h"
#include "game/MatchSums.h"

namespace Korrund {
namespace {

// The bots of the ladder's leagues in turn.
void Watch(const std::string& type, int number) {
    const auto& ladder = StaticDataManager::GetSrvSetup()->Leagues;
    const int medals = ladder[static_cast<std::size_t>(number) % ladder.size()].Progress;
    if (!DllUtil::ExecDevConsoleCmd("match watch " + type + " " + std::to_string(medals)))
        throw Corvane::Error("bots can't play " + type + ": it must be a type of match or the name of an event");
    BareGame::FramesUntil("match");
}

}  // namespace

int PlayBotMatches(const std::string& type, std::uint32_t seed, int count) {
    const BareGame game;
    Corvane::RecorderManager::SetReplayEnabled(false);
    DllUtil::ExecDevConsoleCmd("seed " + std::to_string(seed));
    DllUtil::ExecDevConsoleCmd("step 1");

    int status = 0;
    MatchSums sums;
    for (int i = 0; i < count; i++) {
        const bool isMixed = i % 2 == 1;
        DllUtil::ExecDevConsoleCmd(isMixed ? "mixdecks 1" : "mixdecks 0");
        Watch(type, count > 1 ? i / 2 : static_cast<int>(seed));
        MatchLog log(*MatchGame::Instance(), count == 1);
        BareGame::FramesUntil("matchresult");
        if (!MatchManager::MatchResult()) throw Corvane::Error("a match ended without a result");
        log.End(*MatchManager::MatchResult());
        for (const std::string& name : log.Stuck()) {
            std::fprintf(stderr, "match %d: %s stood still\n", i + 1, name.c_str());
            status = 1;
        }
        sums.Add(*MatchManager::MatchResult(), isMixed);
        MatchManager::FinishMatchResult(1);
        BareGame::FramesUntil("lobby");
    }
    if (count > 1) std::fputs(sums.Text().c_str(), stdout);
    return status;
}

}  // namespace Korrund
