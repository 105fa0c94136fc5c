// Records real matches and plays them back, without screens.

#include <gtest/gtest.h>

#include <filesystem>
#include <thread>

#include "Corvane.Runtime/foundation/ResourcesLoader.h"
#include "Engine/Camera.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Content/ContentPools.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Match/arena/units/PooledEntityViews.h"
#include "Tovrenn.Match/model/MatchDeployment.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Match/scene/MatchRecording.h"
#include "Tovrenn.Match/scene/Replay.h"
#include "base/Json.h"
#include "game/BareGame.h"
#include "tests/Places.h"
#include "tests/ReplayFiles.h"

namespace Korrund {
namespace {

// A hash for each tick: the state of the match, and the reports since the last tick, in the precision of the file
// format.
class ModelHashes {
public:
    // Each handler appends to bytes_ in the order in which the reports arrive, so a replay that
    // reports the same things in another order gets other hashes. The handlers hold `this`, so the
    // object must stay in place while listening_ is connected.
    ModelHashes() {
        listening_ += MatchManager::onTick().Connect([this] { OnTick(*MatchGame::Instance()); });
        listening_ += MatchManager::onCardDeckUpdate().Connect([this] { Add(MatchManager::CardsData()); });
        listening_ += MatchManager::onMessage().Connect(
            [this](MatchPlayer& from, const std::string& text) { Add(from.ctrlId, text); });
        listening_ += MatchManager::onTeamMessage().Connect([this](const auto& bytes) { Add(bytes); });
        listening_ += MatchManager::onAreaDamage().Connect([this](Vec3 at, float radius) { Add(at.x, at.z, radius); });
    }
    std::vector<std::size_t> all;

private:
    void Add(const auto&... values) { (Pack(bytes_, values), ...); }
    // Copies the memory of the values, unlike Add, which goes through Pack, so a float that
    // differs in its last bit already changes the hash.
    void AddPlain(const auto&... values) {
        (bytes_.append(reinterpret_cast<const char*>(&values), sizeof values), ...);
    }

    void OnTick(MatchGame& game) {
        // The list is empty in the first tick only, so the match's own signal is connected once,
        // as soon as there is a match to ask.
        if (all.empty())
            listening_ += game.onEntityAdded.Connect([this](MatchEntity& entity) { Add(entity.data, entity.attr); });
        Add(game.LastTick(), game.state, game.combatMode, game.GetSpectatorCount());
        for (const MatchPlayer* player : game.GetPlayers()) {
            // True in the second tick alone: these data go into one hash instead of being packed
            // again for each tick.
            if (all.size() == 1) Add(game.Data, player->data);
            for (const MatchDeployment* deployment : player->deployments) Add(*deployment->data);
        }
        for (const MatchEntity* entity : game.Entities()) {
            const MatchEntityAttributes& attr = entity->attr;
            AddPlain(entity->ctrlId, entity->pos, entity->dir, entity->DeathTime(), attr.health, attr.maxhealth,
                     attr.cooldown, attr.speed, attr.targetable,
                     entity->MainTarget() ? entity->MainTarget()->ctrlId : 0);
            Add(attr.buffs, entity->titanAttr, entity->GetSkillData(0), entity->GetSkillData(1));
        }
        // Each hash covers just the bytes since the one before, so the index of the first
        // difference is the tick in which two runs part.
        all.push_back(std::hash<std::string>()(bytes_));
        bytes_.clear();
    }

    std::string bytes_;
    Subscriptions listening_;
};

class Replays : public testing::Test {
protected:
    Replays() {
        RecorderManager::SetReplayPath(file);
        World({"seed 3", "step 1"});
    }
    ~Replays() override {
        Replay::Abandon();
        Engine::Reset();
        std::filesystem::remove(file);
    }

    // A failed ASSERT leaves just this function and not its caller, so the test goes on after a
    // refused command.
    static void World(std::initializer_list<std::string> commands) {
        for (const std::string& command : commands) ASSERT_TRUE(DllUtil::ExecDevConsoleCmd(command)) << command;
    }

    // Runs the match to its end, with one frame for each tick, like a phone.
    static void Finish() {
        const auto frames = MatchManager::onTick().Connect([] { Engine::Frame(1.0f / 24); });
        BareGame::FramesUntil("matchresult");
        MatchManager::FinishMatchResult(1);
        BareGame::FramesUntil("lobby");
        // The callers read the file next, so its last bytes must have been written.
        RecorderManager::WaitForDisk();
    }

    static void ForgetPhase() {
        MatchManager::SetIsReplaying(true);
        Replay::Abandon();
    }

    // Returns the number of frames, or 0 if the replay didn't start.
    int PlayBack(float speed, const std::function<float()>& frameSeconds) {
        ForgetPhase();
        if (!Replay::PlayReplay(file)) return 0;
        if (HasContentLoader()) MatchGame::Instance()->ShowScene();
        Clock::SetTimeScale(speed);
        int frames = 0;
        // The limit stops a replay that doesn't end, and the check below then fails. With frames
        // of 0.1 seconds at speed 0.5 it leaves room for 20,000 x 0.1 x 0.5 = 1000 seconds of
        // match.
        for (; Replay::IsReplaying() && frames < 20'000; frames++) {
            RecorderManager::WaitForDisk();
            Engine::Frame(frameSeconds());
        }
        EXPECT_FALSE(Replay::IsReplaying());
        EXPECT_EQ(Clock::TimeScale(), 1);
        return frames;
    }

    const BareGame game;
    // The process id keeps test programs that run at the same time from writing to one file.
    const std::string file = testing::TempDir() + "replay-" + std::to_string(getpid()) + ".gz";
};

TEST_F(Replays, AreExactAtAnySpeedAndSmall) {
    const std::string kinds[] = {"Ranking",  "Ranked2vs2", "Training",      "FriendDuel", "ClanDuel2vs2",
                                 "FrogRain", "HoneyMoon",  "BorrowedDecks", "TwoBoats",   "SmallOnes"};
#ifdef __SANITIZE_ADDRESS__
    constexpr std::size_t matches = 4;
#else
    // Twenty matches go through the ten kinds twice: indices 0 to 9 start a match of their own, 10
    // to 19 watch one.
    constexpr std::size_t matches = 20;
#endif
    std::mt19937 random(1);
    double kilobytes = 0, minutes = 0;
    for (std::size_t i = 0; i < matches; i++) {
        const std::string& kind = kinds[i % std::size(kinds)];
        SCOPED_TRACE(kind);
        ForgetPhase();
        std::vector<std::size_t> live;
        {
            // Listens before the match starts, so that the first tick is in the list, and stops
            // with the block, before the replays tick.
            const ModelHashes hashes;
            i < std::size(kinds) ? World({"match start " + kind, "match auto"})
                                 : World({"mixdecks 1", "match watch " + kind + " 2500"});
            BareGame::FramesUntil("match");
            Finish();
            live = hashes.all;
        }
        const std::string result = ToJson(MatchManager::MatchResult());
        // One hash for each tick and 24 ticks a second: 4320 hashes make 180 seconds.
        const double seconds = static_cast<double>(live.size()) / 24;
        minutes += seconds / 60;
        kilobytes += static_cast<double>(std::filesystem::file_size(file)) / 1000;

        for (const float speed : {0.5f, 1.0f, 4.0f, 2.0f}) {
            const ModelHashes hashes;
            const int frames =
                PlayBack(speed, [&] { return speed == 2 ? static_cast<float>(random() % 200) / 1000 : 0.1f; });
            // The difference is the number of ticks that agree from the start, so a failure prints
            // the tick where the replay parts from the match. A replay that ends early fails as
            // well.
            ASSERT_EQ(std::ranges::mismatch(live, hashes.all).in1 - live.begin(), std::ssize(live)) << "at " << speed;
            EXPECT_EQ(ToJson(MatchManager::MatchResult()), result);
            // For 180 seconds at speed 4, 450 frames of 0.1 are expected, with 2.8 seconds to
            // spare. At speed 2 the frames are random, from 0 to 0.199, and average just under
            // 0.1, hence the margin of 15 percent.
            EXPECT_NEAR(frames * 0.1 * speed, seconds, 1 + seconds * (speed == 2 ? 0.15 : 0.01));
            EXPECT_FALSE(MatchGame::Instance());
        }
    }
    RecordProperty("KB a minute", std::to_string(kilobytes / minutes));
    EXPECT_LE(kilobytes / minutes, 150);  // some 110, and more when matches have more units
}

// Shows the figures of a match.
struct Arena {
    Arena() {
        SceneFiles::SetFolder(Places::Content());
        Scenes::SetBuilder([](Scene&) {});
        Scenes::Load("arena", LoadMode::Replace).AddObject("camera").Add<Corvane::Camera>();
        ContentInstancier::SetLoader(std::make_shared<ResourcesLoader>(Places::Content()));
        MatchGame::SetViewsOnScreen(&PooledEntityViews());
    }
    ~Arena() {
        Replay::Abandon();
        MatchGame::SetViewsOnScreen(nullptr);
        ContentInstancier::Reset();
    }
    static void AwaitContent() {
        while (ContentPools::IsLoading()) {
            Engine::Frame(0);
            std::this_thread::yield();
        }
    }
};

// Spoils one good recording in many ways, by seed, and plays each result with scenes. A replay may
// be refused or may end early, but it mustn't show an entity without a player or leave half a
// match behind.
TEST_F(Replays, ThatAreSpoiltPlayUpToTheDamage) {
#ifdef __SANITIZE_ADDRESS__
    constexpr unsigned replays = 200;
#else
    constexpr unsigned replays = 2000;
#endif
    World({"match start Ranked2vs2", "match auto", "match watchers 2"});
    for (int second = 0; second < 14; second++) DllUtil::DllUpdate();
    for (int hero = 0; hero < 2; hero++) DllUtil::ExecDevConsoleCmd("match health 0 hero 0");
    Finish();
    const std::string records = ReplayFiles::Unpacked(file);
    const Arena arena;
    unsigned begun = 0;
    for (unsigned seed = 0; seed < replays; seed++) {
        ReplayFiles::WriteSpoilt(file, records, seed);
        bool isSound = true;
        const auto frame = [&] {
            Arena::AwaitContent();
            if (const MatchGame* match = MatchGame::Instance())
                for (const MatchEntity* entity : match->Entities()) isSound &= entity->player != nullptr;
            return 2.0f;
        };
        const bool hasBegun = PlayBack(1, frame) > 0;
        ASSERT_TRUE(isSound) << seed << ": the screens ask each object whose it is";
        begun += hasBegun;
        ASSERT_TRUE(hasBegun || (!MatchGame::Instance() && !MatchManager::IsReplaying())) << seed;
    }
    // Both outcomes have to occur for the test to mean something: of 2000 replays, 1001 to 1999
    // must start.
    EXPECT_GT(begun, replays / 2);
    EXPECT_LT(begun, replays);
}

}  // namespace
}  // namespace Korrund
