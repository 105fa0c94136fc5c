/*
 * Plays a series of matches between bots, one after another in a single BareGame. Watch starts a
 * match at the medals of a league and waits until it runs; MatchLog then follows it up to its
 * result, and MatchSums adds up the results. A match has to be finished and the lobby reached
 * before the next one starts.
 */
#include "game/BotMatches.h"

#include <cstdio>
#include <string>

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
#include "game/Options.h"

namespace Korrund {
namespace {

// Watches bots whose medals lie in the middle of that league, which counts from 0.
void Watch(const Options& options, std::size_t league) {
    const auto& ladder = StaticDataManager::GetSrvSetup()->Leagues;
    // The number wraps round, so a long series or a large seed begins again at the first league.
    league %= ladder.size();
    const int least = ladder[league].Progress;
    // Bounds of 400 and 700 give 550. The last league has no upper bound, so its own least medals
    // are taken.
    const int medals = league + 1 < ladder.size() ? (least + ladder[league + 1].Progress) / 2 : least;
    const std::string manner = std::to_string(options.pace.value_or(0)) + (options.bold ? " 1" : " 0");
    if (!DllUtil::ExecDevConsoleCmd("match watch " + options.botMatch + " " + std::to_string(medals) + " " + manner))
        throw Error("bots can't play " + options.botMatch + ": it must be a type of match or the name of an event");
    BareGame::FramesUntil("match");
}

}  // namespace

int PlayBotMatches(const Options& options) {
    const BareGame game;
    RecorderManager::SetReplayEnabled(false);
    DllUtil::ExecDevConsoleCmd("seed " + std::to_string(options.seed));
    DllUtil::ExecDevConsoleCmd("step 1");

    int status = 0;
    MatchSums sums;
    for (int i = 0; i < options.count; i++) {
        const bool isMixed = options.league == 0 && i % 2 == 1;
        DllUtil::ExecDevConsoleCmd(isMixed ? "mixdecks 1" : "mixdecks 0");
        // Without a chosen league, two matches in a row share one: matches 0 and 1 get league 0,
        // matches 2 and 3 league 1. A single match takes its league from the seed. A chosen league
        // counts from 1, hence the subtraction below.
        const std::size_t next = options.count > 1 ? static_cast<std::size_t>(i / 2) : options.seed;
        Watch(options, options.league ? static_cast<std::size_t>(options.league - 1) : next);
        MatchLog log(*MatchGame::Instance(), options.count == 1);
        BareGame::FramesUntil("matchresult");
        if (!MatchManager::MatchResult()) throw Error("a match ended without a result");
        log.End(*MatchManager::MatchResult());
        for (const std::string& name : log.Stuck()) {
            std::fprintf(stderr, "match %d: %s stood still\n", i + 1, name.c_str());
            status = 1;
        }
        sums.Add(*MatchManager::MatchResult(), log.Turns(), isMixed || options.league);
        MatchManager::FinishMatchResult(1);
        BareGame::FramesUntil("lobby");
    }
    if (options.count > 1) std::fputs(sums.Text().c_str(), stdout);
    return status;
}

}  // namespace Korrund
