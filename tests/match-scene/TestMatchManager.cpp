/*
 * Puts a small native library of its own under the front end and checks what MatchManager makes of
 * the library's reports. FindNative hands out functions that note what was sent and return values
 * from `library`; a name it doesn't know is taken for a registration, whose callback is stored.
 * The fixture resets this state, sets up static data and shows a match with two players; the tests
 * then play the native side by calling the stored callbacks through REPORT, and read MatchManager,
 * the match or `library.sent`. The last test decodes bytes without any of this.
 */
#include <gtest/gtest.h>

#include <map>

#include "Corvane.Recorder/RecorderManager.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Match/model/InputSynchronizationMessage.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "tests/Tovrenn.StaticData/Fixture.h"

namespace Korrund {
namespace {

// Replaces the native client library in this program. It stores the callbacks that the front end registers, and returns
// prepared values.
struct Library {
    std::map<std::string_view, void*> callbacks;
    std::string sent;
    DllRpcCallback receive = nullptr;
    DllMatchResultData result{};
    DllMatchTitanAttributes titan{};
    bool knowsTitan = true;
} library;

template <class Function>
void* Address(Function* function) {
    return reinterpret_cast<void*>(function);
}

// Calls the callback that the front end registered under that name.
template <class Callback>
Callback Reported(void (*)(Callback), std::string_view name) {
    return reinterpret_cast<Callback>(library.callbacks.at(name));
}
// The null pointer serves for its type alone: from it the compiler takes the callback's signature,
// so a report with wrong arguments doesn't compile. The function's name is also the key, and `at`
// throws if it wasn't registered.
#define REPORT(function) Reported(static_cast<decltype(&::function)>(nullptr), #function)

const char* registering = nullptr;

}  // namespace

void* FindNative(const char* name) {
    static const std::map<std::string_view, void*> functions = {
        {"SendJsonRPC", Address<DllFlag(const char*, const char*)>([](const char* rpc, const char* json) -> DllFlag {
             library.sent += rpc + (" " + std::string(json)) + "\n";
             return true;
         })},
        {"SetReciveJsonRPCFunction",
         Address<void(DllRpcCallback)>([](DllRpcCallback callback) { library.receive = callback; })},
        {"GetMatchResultData", Address<DllFlag(DllMatchResultData*)>([](DllMatchResultData* result) -> DllFlag {
             *result = library.result;
             return true;
         })},
        {"GetMatchEntityAttr", Address<DllFlag(std::uint64_t, DllMatchEntityAttributes*)>(
                                   [](std::uint64_t, DllMatchEntityAttributes* attributes) -> DllFlag {
                                       attributes->health = attributes->maxhealth = 100;
                                       return true;
                                   })},
        {"GetMatchTitanAttr", Address<DllFlag(std::uint64_t, DllMatchTitanAttributes*)>(
                                  [](std::uint64_t, DllMatchTitanAttributes* titan) -> DllFlag {
                                      if (library.knowsTitan) *titan = library.titan;
                                      return library.knowsTitan;
                                  })},
    };
    if (const auto found = functions.find(name); found != functions.end()) return found->second;
    registering = name;  // each function is called right after it was looked up
    // The lambda can't capture the name, as it has to become a plain pointer, so the name travels
    // in `registering`. A second lookup before the call would file the callback under the wrong
    // name.
    return Address<void(void*)>([](void* callback) { library.callbacks[registering] = callback; });
}

namespace {

class Bridge : public StaticDataTest {
protected:
    Bridge() {
        // Clears `receive` and the callbacks too. RPCManager::Init therefore has to come later, to
        // hand over its receiver again.
        library = {};
        MatchManager::Reset();
        RPCManager::Reset();
        RPCManager::Init();
        if (callbacks.empty()) MatchManager::SetupDll();
        // In the first test this takes over the new callbacks; later it finds none to add, and the
        // copy below gives the library the stored ones back.
        callbacks.merge(library.callbacks);
        library.callbacks = callbacks;
        // The records point at each other: 2 names 599, which names 600, which names 528, the
        // tower that a test puts on the field. 9 is the kind of the units.
        Add(2, "GITR", R"("player":599)");
        Add(599, "GMpl", R"("Levels":[{"Level":600}])");
        Add(600, "GMPl", R"("secondTower":528)");
        Add(4, "GMSS", "");
        Add(528, "GMTO", R"("health":100)");
        Add(9, "GMMO", R"("health":100,"speed":1000)");
        Read();
        Show();
    }
    ~Bridge() override { MatchManager::Reset(); }

    // Makes player 1, the human of team 0 with owner 10 and titanId 1, and player 2, of team 1
    // with owner 11 and titanId 2. An entity of owner 10 with objectId 1 is thus the human's hero.
    void Show() {
        DllMatchInstanceData instance{};
        instance.type = "Ranking";
        REPORT(SetMatchShowInstanceFunction)(1, instance);
        for (const std::uint32_t team : {0, 1}) {
            DllMatchPlayerData player{};
            player.owner = 10 + team;
            player.teamId = team;
            player.isHuman = team == 0;
            player.titanId = 1 + team;
            REPORT(SetMatchAddPlayerFunction)(1 + team, player);
        }
    }
    MatchEntity& Put(std::uint64_t id, EntityId kind, std::uint64_t owner, std::uint64_t objectId) {
        DllMatchEntityData entity{};
        entity.assetId = "thing";
        entity.staticId = kind;
        entity.playerId = owner;
        entity.objectId = objectId;
        REPORT(SetMatchShowEntityFunction)(id, entity, 1.001f, 2, 0, 1);
        return *MatchGame::Instance()->FindEntity(id);
    }
    void Tick(double time) {
        DllMatchTickData tick{};
        tick.mainTime = time;
        REPORT(SetMatchLogicTickFunction)(tick);
    }
    void Notice(const char* type, const char* param) { REPORT(SetMatchCallbackFunction)(type, param); }

    static inline std::map<std::string_view, void*> callbacks;  // looked up once for the whole run
};

TEST_F(Bridge, TheResultIsStoredBeforeListenersAreCalled) {
    library.result.winnerTeamId = 1;
    library.result.numPlayers = 2;
    std::string heard;
    // The exclamation mark shows that the result was there when the listener was called. The
    // second Combat and the unknown state aren't passed on.
    const auto listening = MatchManager::onStateChanged().Connect(
        [&](EMatchState state) { heard += std::string(EnumName(state)) + (MatchManager::MatchResult() ? "! " : " "); });
    for (const char* state : {"Counter", "Combat", "Combat", "Nonsense", "Result"}) Notice("MatchState", state);
    EXPECT_EQ(heard, "Counter Combat Result! ");
    EXPECT_EQ(MatchManager::MatchResult()->winnerTeamId, 1u);
}

// Whoever comes back after the end of a match has nothing to replay.
TEST_F(Bridge, OnlyAMatchWithAFightIsRecorded) {
    for (const std::string phase : {"Counter", "Combat"}) {
        Show();
        Tick(1);
        Notice("MatchState", phase.c_str());
        Notice("MatchState", "Result");
        EXPECT_EQ(RecorderManager::IsRecording(), phase == "Combat");
    }
}

TEST_F(Bridge, TheClockOfAnEarlierMatchDoesNotStartThisOne) {
    Tick(100);
    Tick(100.5);
    EXPECT_EQ(MatchGame::Instance()->LastTick().deltaTime, 0.5f);
    REPORT(SetMatchHideInstanceFunction)(1);
    EXPECT_EQ(MatchManager::CommandPoints(), 5);
    Show();
    EXPECT_FALSE(MatchManager::HasTicked());
    Tick(3);
    // From 100.5 to 3 would be a step of -97.5, so the first tick of a match counts as 0.
    EXPECT_EQ(MatchGame::Instance()->LastTick().deltaTime, 0);
}

TEST_F(Bridge, ShowsTheClockOfAnOfflineMatch) {
    Tick(100);
    MatchGame& offline = MatchGame::CreateMatchInstance({});
    MatchManager::Follow(offline);
    EXPECT_FALSE(MatchManager::HasTicked());
    double heard = 0;
    const auto listening = MatchManager::onTick().Connect([&] { heard = MatchManager::FrameTime(); });
    MatchTickData tick;
    tick.mainTime = 3;
    offline.Tick(tick);
    EXPECT_EQ(heard, 3);
    EXPECT_TRUE(MatchManager::HasTicked());
}

TEST_F(Bridge, OnlyVisibleMovesAreReported) {
    MatchEntity& entity = Put(16, 9, 10, 5);
    EXPECT_EQ(entity.pos.x, 1.001f);  // stored without rounding
    REPORT(SetMatchTransformEntityFunction)(16, 3, 4, 0, 1);
    const std::uint32_t packed = entity.PackedTransform();
    REPORT(SetMatchTransformEntityFunction)(16, 3.0001f, 4, 0, 1);
    // A step of 0.0001 is too small for the packed form, which keeps its value. The tolerance of
    // 0.04 below allows for its rounding.
    EXPECT_EQ(entity.PackedTransform(), packed);
    EXPECT_NEAR(entity.pos.x, 3, 0.04);
    REPORT(SetMatchTransformEntityFunction)(99, 3, 4, 0, 1);  // an unknown entity
}

TEST_F(Bridge, AHeroWhoseAttributesAreUnknownHasNone) {
    library.titan.state = 2;
    EXPECT_EQ(Put(16, 9, 10, 1).titanAttr->state, 2u);
    EXPECT_FALSE(Put(17, 9, 11, 2).titanAttr);  // belongs to the other team
    library.knowsTitan = false;
    EXPECT_FALSE(Put(18, 9, 10, 1).titanAttr);
}

TEST_F(Bridge, TowersGoOutWithTheLastHero) {
    MatchEntity& hero = Put(16, 9, 10, 1);
    MatchEntity& tower = Put(17, 528, 10, 3);
    MatchEntity& other = Put(18, 528, 11, 4);
    // Reports the death of the hero alone. The tower of the same owner takes over the time 7, and
    // the other side's tower stands.
    REPORT(SetMatchDeathEntityFunction)(16, 7);
    EXPECT_TRUE(hero.IsDead());
    EXPECT_EQ(tower.DeathTime(), 7);
    EXPECT_FALSE(other.IsDead());
}

TEST_F(Bridge, OrdersForTheHeroEndWithTheFight) {
    std::string accepted;
    const auto moves = MatchManager::onHeroOrderMove().Connect(
        [&](Vec3 place) { accepted += "move " + std::to_string(static_cast<int>(place.z)) + " "; });
    const auto attacks = MatchManager::onHeroOrderAttack().Connect([&](MatchEntity&) { accepted += "attack "; });
    MatchEntity& foe = Put(16, 9, 11, 2);
    MatchManager::HeroMove(Vec3{1.5f, 0, -2});
    EXPECT_EQ(library.sent, "");  // nothing is sent before the fight has started
    Notice("MatchState", "Combat");
    MatchManager::HeroMove(Vec3{1.5f, 0, -2});
    // The attack names the foe by its objectId 2, not by its entity id 16; the move to a foe sends
    // the place where Put has set it.
    MatchManager::HeroAttack(foe);
    MatchManager::HeroMove(foe);
    EXPECT_EQ(library.sent,
              "MatchRPC {\"rpc\":1, \"posx\":1.5, \"posy\":-2}\nMatchRPC {\"rpc\":2, \"id\":2}\n"
              "MatchRPC {\"rpc\":1, \"posx\":1.001, \"posy\":2}\n");
    // The answers go to the orders in the order of sending: the move is accepted, the attack
    // refused. The second move is still open when the fight ends, so its late yes isn't reported.
    library.receive("MatchRPCResult", R"({"result":1})");
    library.receive("MatchRPCResult", R"({"result":0})");
    EXPECT_EQ(accepted, "move -2 ");
    Notice("MatchState", "Result");
    library.receive("MatchRPCResult", R"({"result":1})");
    EXPECT_EQ(accepted, "move -2 ");
}

TEST_F(Bridge, InvalidTeamMessagesAreIgnored) {
    std::vector<std::uint8_t> heard;
    const auto listening =
        MatchManager::onTeamMessage().Connect([&](const std::vector<std::uint8_t>& bytes) { heard = bytes; });
    const std::vector<std::uint8_t> message = {0x92, 1, 0xff, 0};
    MatchManager::ForwardToTeam(message);
    EXPECT_EQ(library.sent, "TeamRPC {\"rpc\":3, \"msg\":\"kgH/AA==\"}\n");
    library.receive("TeamMsg", "no base64!");
    EXPECT_TRUE(heard.empty());
    library.receive("TeamMsg", "kgH/AA==");
    EXPECT_EQ(heard, message);
}

TEST(InputSynchronizationMessage, IsReadWithCare) {
    InputSynchronizationMessage message;
    message.selectedSlot = 2;
    message.placers[1] = {1, 5, 300};
    const std::vector<std::uint8_t> bytes = message.Encode();
    // In MessagePack 0x92 opens a list of two, here the slot and a list of four cards with three
    // numbers each. 300 needs two bytes after 0xcd: 1 * 256 + 44.
    EXPECT_EQ(bytes, (std::vector<std::uint8_t>{0x92, 2,  0x94, 0x93, 0, 0, 0,    0x93, 1, 5, 0xcd,
                                                1,    44, 0x93, 0,    0, 0, 0x93, 0,    0, 0}));
    // The field is 18 by 32, so y may be 0 to 31: 300 is held at 31, while x 5 stays.
    const auto read = InputSynchronizationMessage::Decode(bytes, 18, 32);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->selectedSlot, 2);
    EXPECT_EQ(read->placers[1].x, 5);
    EXPECT_EQ(read->placers[1].y, 31);
    EXPECT_EQ(read->placers[3].enabled, 0);

    // Nothing at all, nil, a list that breaks off, a text in place of a number, and a list that
    // claims 4294967295 entries but has none.
    const std::vector<std::uint8_t> nonsense[] = {
        {}, {0xc0}, {0x92, 1}, {0x92, 1, 0x91, 0x93, 1, 0xa1, 'x', 1}, {0x92, 1, 0xdd, 0xff, 0xff, 0xff, 0xff}};
    for (const auto& wrong : nonsense) EXPECT_FALSE(InputSynchronizationMessage::Decode(wrong, 18, 32));
    // An invalid slot, five cards instead of four, and the first card outside the field.
    const auto odd = InputSynchronizationMessage::Decode(
        std::vector<std::uint8_t>{0x92, 9, 0x95, 0x93, 1, 0xff, 2, 0x90, 0x90, 0x90, 0x93, 1, 1, 1}, 18, 32);
    ASSERT_TRUE(odd);
    EXPECT_EQ(odd->selectedSlot, -1);
    // The byte 0xff is -1, which is moved to the nearest column, 0.
    EXPECT_EQ(odd->placers[0].x, 0);
}

}  // namespace
}  // namespace Korrund
