/*
 * Follows a match from the choice of its assets, through loading and the countdown, to the change
 * from one match to the next. The first tests step single operations by hand and feed them static
 * data or match callbacks. Those on the Matches fixture run the whole program by console commands
 * and read the states it went through. StaticDataManager and MatchManager are global, so the tests
 * that fill them also reset them.
 */
#include <gmock/gmock.h>

#include "Corvane.Runtime/foundation/debugging/Profiler.h"
#include "Engine/Drawing/Texture.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/core/LoadingOperations.h"
#include "Tovrenn.Runtime/match/LoadMatchDataOperation.h"
#include "Tovrenn.Runtime/match/MatchLoadingPresenter.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "tests/Places.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

TEST(MatchLoading, SkinsTakeThePlaceOfWhatTheyReplace) {
    // The source has to be known before InitFromFile reads from it.
    StaticDataManager::SetSource(StaticDataManager::FolderSource(Places::GameData()));
    StaticDataManager::InitFromFile(2);
    const auto id = [](const char* name) { return StaticDataManager::GetEntityIdFromName(name); };
    MatchPlayer player;
    player.data.level = 1;
    player.data.cardPool = {id("card_volt"), id("card_heron")};
    const auto needed = [&] {
        std::string paths;
        // std::size of the literal counts its closing null as well, 13 + 1 = 14, and so the slash
        // after "match" is cut off too: "prefabs/match/units/volt" becomes "units/volt".
        for (const AssetDependency& one : LoadMatchDataOperation::GetPlayerAssetDependencies(player))
            paths += one.GetBundlePath().substr(std::size("prefabs/match")) + " ";
        return paths;
    };
    EXPECT_EQ(needed(), "skills/spark units/volt skills/blow units/heron skills/lamplight units/sidetower01 ");
    player.data.skinId = id("skin_volt_storm");
    player.data.towerId = id("tower_moss");
    // The skin replaces volt's unit and its spark skill but leaves blow alone, and the chosen
    // tower replaces sidetower01. Order counts in this comparison: the replacements come first,
    // whereas the default tower came last.
    EXPECT_EQ(needed(),
              "units/tower_moss units/volt_storm skills/volt_storm skills/blow units/heron skills/lamplight ");
    StaticDataManager::Reset();
}

TEST(LoadSceneOperation, FailsWithoutItsScene) {
    const auto loading = std::make_shared<LoadSceneOperation>("nowhere", LoadMode::Add);
    // False means that there is nothing more to do, which holds for success and failure alike;
    // IsFaulted tells them apart.
    EXPECT_FALSE(loading->Step());
    EXPECT_TRUE(loading->IsFaulted());
    EXPECT_EQ(loading->ErrorText(), "Scene not loaded");
}

TEST(MatchLoading, WaitsForATickAndForTheEndOfTheCountdown) {
    // An empty timeLeft means that no tick has arrived. The countdown is over at 5 but not at 5.1,
    // combat needs a tick of any time, and a result ends the wait without one.
    const struct {
        const char* state;
        std::optional<double> timeLeft;  // remaining time at the last tick
        bool isDone;
    } cases[] = {{"Lobby", 1, false},   {"Counter", {}, false}, {"Counter", 5.1, false}, {"Counter", 5, true},
                 {"Combat", {}, false}, {"Combat", 100, true},  {"Result", {}, true}};
    for (const auto& one : cases) {
        // Clears the state and the last tick of the case before, which could otherwise end the
        // wait too early.
        MatchManager::Reset();
        MatchManager::SetIsReplaying(true);  // then the result isn't requested from the library
        MatchManager::OnMatchCallback("MatchState", one.state);
        MatchTickData tick;
        tick.matchTime = one.timeLeft.value_or(0);
        if (one.timeLeft) MatchManager::OnMatchLogicTick(tick);
        EXPECT_EQ(!std::make_shared<WaitMatchStartOperation>()->Step(), one.isDone) << one.state << tick.matchTime;
    }
    MatchManager::Reset();
}

class Matches : public Journey {
protected:
    [[nodiscard]] bool Seen() {
        return FramesUntil([] { return MatchGame::Instance() && MatchGame::Instance()->SceneIsVisible(); });
    }
    // Counts down inside the condition, which holds once the counter has reached 0: Pass(2) is
    // asked with 2, 1 and then 0. The number must not be negative, as it would move away from 0.
    void Pass(int frames) {
        EXPECT_TRUE(FramesUntil([&] { return frames-- == 0; }));
    }
    // The object itself counts, so the result is at least 1.
    static std::size_t CountBelow(const SceneObject& object) {
        std::size_t count = 1;
        for (std::size_t i = 0; i < object.ChildCount(); i++) count += CountBelow(object.Child(i));
        return count;
    }
    // Textures are counted beside the scene objects because they can outlive the objects that used
    // them.
    static std::pair<std::size_t, std::size_t> ObjectsAndTextures() {
        std::size_t objects = 0;
        for (const auto& scene : Scenes::Open())
            for (const auto& root : scene->Roots()) objects += CountBelow(*root);
        return {objects, Profiler::GetObjectAllocated<Texture>().size()};
    }
};

TEST_F(Matches, OneThatFollowsAnotherStartsFromAClearScene) {
    ASSERT_TRUE(Reach("lobby"));
    DllUtil::ExecDevConsoleCmd("step 0.02");
    DllUtil::ExecDevConsoleCmd("match start Watch heather");
    ASSERT_TRUE(Seen());
    // Forgets the way to the first match, so that the comparison below sees just the steps of the
    // second.
    states.clear();
    DllUtil::ExecDevConsoleCmd("match start Watch moonpool");
    ASSERT_TRUE(Reach("ReloadMatch"));
    ASSERT_TRUE(Seen());
    EXPECT_EQ(states, "ReloadMatch match ");
    EXPECT_TRUE(Scenes::Find("moonpool"));
    EXPECT_FALSE(Scenes::Find("heather"));
}

TEST_F(Matches, TwentyMatchesInARowLeaveNoObjectsBehind) {
    ASSERT_TRUE(Reach("lobby"));
    DllUtil::ExecDevConsoleCmd("step 0.02");
    DllUtil::ExecDevConsoleCmd("match start Watch heather");
    std::vector<std::pair<std::size_t, std::size_t>> left;
    for (int match = 0; match < 20; match++) {
        ASSERT_TRUE(Reach("match"));
        DllUtil::ExecDevConsoleCmd("match skip 20");
        ASSERT_TRUE(Seen());
        // Even rounds play heather and odd ones moonpool; each round ends by starting the other,
        // so every start is a change of scene.
        EXPECT_TRUE(Scenes::Find(match % 2 ? "moonpool" : "heather"));
        Pass(30);
        states.clear();
        DllUtil::ExecDevConsoleCmd(match % 2 ? "match start Watch heather" : "match start Watch moonpool");
        // Waits for the complete change before counting, so that each round is measured at the
        // same point.
        ASSERT_TRUE(FramesUntil([&] { return states == "ReloadMatch match "; })) << states;
        left.push_back(ObjectsAndTextures());
    }
    // Rounds 1 and 19 are both odd and have just gone back to heather, so equal counts can be
    // asked for. Round 0 ended in moonpool, whose scene may hold a different number of objects.
    EXPECT_EQ(left.back(), left[1]);
}

}  // namespace
}  // namespace Korrund
