/*
 * Records real matches, then plays them back, whole or damaged, and checks that the game gets back
 * to a usable state. Record and LeaveResult end a match, return to the lobby and give the path of
 * its replay, which a test passes to EnterReplay. Further tests cover the paths made from match
 * ids and the league ranges offered for watching. Because a replay can change the time scale and
 * the state of the lobby, tests also look at what is left after it.
 */
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/scene/Replay.h"
#include "Tovrenn.Runtime/core/IBattlelogManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/match/results/MatchResultWindow.h"
#include "Tovrenn.Runtime/match/watch/LeagueRanges.h"
#include "Tovrenn.Runtime/match/widgets/CommandsPanel.h"
#include "tests/ReplayFiles.h"
#include "tests/runtime/Playing.h"

namespace Korrund {
namespace {

class ReplayOnScreen : public Playing {
protected:
    // Plays a short match, returns to the lobby, and returns the path of the replay.
    std::string Record() {
        Enter("Ranking", {"put heron 0 0 2", "put frog 1 0 -2", "put cloudburst 0 0 -2"});
        Pass(2);
        // With one point of health left the hero falls soon, so the match comes to its result
        // quickly.
        Arrange("health 1 hero 0");
        return LeaveResult();
    }
    // Needs the result window to be open. The last entry of the battle log is taken as the match
    // just played.
    std::string LeaveResult() {
        Tap(&MatchResultWindow::closeBtn);
        EXPECT_TRUE(Reach("lobby"));
        IBattlelogManager& log = *Session().battlelogManager();
        return log.GetReplayPathForMatchId(log.GetBattlelogs().back().id);
    }
};

TEST_F(ReplayOnScreen, ADamagedOrMissingReplayHasNoOtherEffect) {
    const std::string records = ReplayFiles::Unpacked(Record());
    const char* many = std::getenv("SPOILT_REPLAYS");
    // The environment variable can ask for more rounds than the usual 8. Seed 0 writes no file, so
    // the first round asks for a replay that is missing; the later ones overwrite the file with
    // records spoilt by their seed.
    for (unsigned seed = 0; seed < (many ? std::stoul(many) : 8); seed++) {
        if (seed > 0) ReplayFiles::WriteSpoilt("spoilt.gz", records, seed);
        PluginManager::EnterReplay("spoilt.gz");
        // Either outcome is accepted: the replay is refused and the lobby returns, or it starts
        // and the loading screen goes.
        ASSERT_TRUE(FramesUntil([] { return PluginManager::MachineState() == "lobby" || !IsOpen<LoadingScreen>(); }))
            << seed;
        Clock::SetTimeScale(Replay::IsReplaying() ? 8 : 1);
        // The result is ignored because a damaged replay need not reach an end in time. The next
        // step leaves it in any case.
        std::ignore = FramesUntil([] { return !Replay::IsReplaying(); });
        PluginManager::GoToLobbyClean();
        ASSERT_TRUE(Reach("lobby")) << seed;
        // The scale may have been raised to 8 above. Leaving has to restore it, or the lobby and
        // later rounds would run too fast.
        EXPECT_EQ(Clock::TimeScale(), 1);
    }
    Enter("Ranking");
}

TEST_F(ReplayOnScreen, GivesWayToAMatchThatBegins) {
    PluginManager::EnterReplay(Record());
    ASSERT_TRUE(Opens<MatchWindow>());
    // Time stands still, as in a paused replay, and the new match must begin all the same.
    Clock::SetTimeScale(0);
    Enter("Training");
    EXPECT_FALSE(MatchManager::IsReplaying());
    EXPECT_EQ(MatchGame::Instance()->Data.type, "Training");
}

TEST_F(ReplayOnScreen, OfAPhoneThatSleptGoesFromItsWakingToTheResult) {
    Enter("Ranking");
    ASSERT_TRUE(DllUtil::ExecDevConsoleCmd("skip 40"));
    // The old window has to go first, since Opens could otherwise be satisfied by it before the
    // match is loaded again.
    ASSERT_TRUE(FramesUntil([this] { return !window; }) && Opens<MatchWindow>());
    Pass(2);
    Arrange("health 1 hero 0");

    PluginManager::EnterReplay(LeaveResult());
    ASSERT_TRUE(Opens<MatchWindow>());
    // The recording holds nothing from before the skip, so playback begins beyond 40 instead of at
    // the start.
    EXPECT_GT(MatchManager::FrameTime(), 40);
    EXPECT_TRUE(Opens<MatchResultWindow>());
}

TEST_F(ReplayOnScreen, AReplayWithoutItsEndShowsTheExitButton) {
    Enter("Ranking");
    Pass(3);
    // The match ends during this skip, so its end is not in the recording. Playback starts near
    // the beginning, runs out of records, and the panel must then slide open by itself.
    ASSERT_TRUE(DllUtil::ExecDevConsoleCmd("skip 400"));

    PluginManager::EnterReplay(LeaveResult());
    ASSERT_TRUE(Opens<MatchWindow>());
    EXPECT_LT(MatchManager::FrameTime(), 40);
    ASSERT_TRUE(FramesUntil([] { return !Replay::IsReplaying(); }));
    Pass(6);
    const CommandsPanel& bar = *Scenes::FindComponent<CommandsPanel>();
    EXPECT_EQ(bar.commands->Place().AnchoredPosition(), bar.openPos);
}

TEST_F(ReplayOnScreen, AMatchIsRecordedAfterACancelledRequestToWatch) {
    IPlayerManager& me = *Session().playerManager();
    me.SpectatePlayer(me.GetPlayerData()->playerId);  // he is in no match, so there is nothing to watch
    ASSERT_TRUE(FramesUntil([] { return PluginManager::DllState() == "requestmatch"; }));
    // Quits while the request is still pending. The match recorded afterwards shows that the
    // cancelled request leaves nothing behind that stops recording.
    MatchManager::RequestQuitMatch();
    ASSERT_TRUE(FramesUntil([] { return PluginManager::DllState() == "lobby"; }));
    EXPECT_TRUE(std::filesystem::exists(Record()));
}

TEST_F(ReplayOnScreen, NoIdLeadsOutOfItsFolder) {
    // An empty id and ids with dots, slashes or spaces give an empty path.
    for (const char* id : {"", "../../preferences", "a.b", "a b"})
        EXPECT_EQ(Session().battlelogManager()->GetReplayPathForMatchId(id), "");
}

TEST(LeagueRanges, JoinDivisionsAndBeginAtThePlayersOwn) {
    LeagueRanges ranges;
    // Both leagues labelled A become one range from 0, which ends at 600 where B begins. The last
    // range has no upper end, written as -1.
    for (const auto& [label, medals] : {std::pair("A", 0), {"A", 300}, {"B", 600}, {"C", 1000}})
        ranges.AddLeague(label, "", medals);
    ASSERT_EQ(ranges.All().size(), 3u);
    EXPECT_EQ(std::tuple(ranges.All()[0].maxMedals, ranges.All()[2].maxMedals), std::tuple(600, -1));
    // A last value of -1 means that nothing was chosen before, and the player's own range is used.
    // With 600 medals he is in range 1, so the choice is 1 to 2; with 1200 he is in range 2 and
    // the upper index stops there. Earlier choices of 600 and 1000 both lead to range 1 whatever
    // his medals are, and a value that matches no range gives 0.
    const struct {
        int lastMin, lastMax, own, min, max;
    } cases[] = {{-1, -1, 0, 0, 1},    {-1, -1, 600, 1, 2}, {-1, -1, 1200, 2, 2},
                 {600, 1000, 0, 1, 1}, {1000, -1, 0, 2, 1}, {5000, 5000, 600, 0, 0}};
    for (const auto& one : cases) {
        EXPECT_EQ(ranges.GetMinRankIndex(one.lastMin, one.own), one.min);
        EXPECT_EQ(ranges.GetMaxRankIndex(one.lastMax, one.own), one.max);
    }
}

}  // namespace
}  // namespace Korrund
