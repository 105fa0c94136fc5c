#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <set>
#include <thread>

#include "Tovrenn.StaticData/Items.h"
#include "base/Json.h"
#include "clientdll/Refusal.h"
#include "clientdll/economy/Chests.h"
#include "clientdll/economy/Counting.h"
#include "clientdll/economy/Giving.h"
#include "tests/clientdll/OpenWorld.h"
#include "tests/clientdll/Phone.h"

using namespace Korrund;
using testing::ElementsAre;

namespace {

constexpr EntityId Gold = StaticDataManager::GoldId, Gems = StaticDataManager::GemsId;

// An item that a feature stores in a record of its own.
constexpr EntityId Button = 999'001;
struct Buttons {
    std::int32_t count = 0;
    FIELDS(Buttons, count)
};
RECORD(Buttons)

bool ChangeButtons(World& world, Player& player, EntityId item, std::int64_t by) {
    if (item != Button) return false;
    std::int32_t& count = world.All<Buttons>().Add(player.document.dbid).count;
    count = Balance(count, by);
    return true;
}
ITEM_KIND(ChangeButtons)

}  // namespace

TEST(Economy, AGiftArrivesInOneFrameAndInOrder) {
    Phone phone;
    phone.LogIn("mira");
    phone.Command("step 0.02");
    phone.Command("latency 0.1");
    phone.Command(
        R"(mail {"type": "PlayerUpdate", "body": [{"val": 70, "res": 1}], "rewards": [{"id": 1006, "amount": 3}]})");
    phone.Command(R"(mail {"type": "BasicText", "body": {"msg": "hello"}})");
    phone.Frame();
    EXPECT_EQ(phone.Doc("/game/player/mails/1/type"), R"("BasicText")");
    phone.Listen("/game/player/cards");
    phone.Listen("/game/player/gold");
    phone.FollowNotices();
    phone.told.clear();

    phone.Send("DeleteMail", R"({"idx": 0})");
    while (phone.told.empty()) phone.Frame();
    EXPECT_THAT(phone.told,
                ElementsAre("CardsUpdate", "/game/player/gold = 570",
                            R"(/game/player/cards/- += {"slot":10,"entity":1006,"level":0,"amount":3,"isNew":true})",
                            "PlayerUpdate", R"(DelMailResult {"result":"true"})",
                            R"(ItemsResult [{"id":1006,"items":[{"id":1006,"amount":3,"global":false},)"
                            R"({"id":51,"amount":70,"global":false}],"chests":[]}])"));
    DllMetaCardsData cards{};
    ASSERT_TRUE(NATIVE_CALL(phone, GetMetaPlayerCards, &cards));
    EXPECT_EQ(+cards.numCards, 11u);
    EXPECT_EQ(+cards.cards[10].staticId, 1006u);

    phone.told.clear();
    for (const char* body : {R"({"idx": 1})", R"({"idx": 0})", R"({"idx": 0})"}) phone.Send("DeleteMail", body);
    while (phone.told.empty()) phone.Frame();
    EXPECT_THAT(phone.told, ElementsAre(R"(DelMailResult {"result":"FAILED"})", R"(DelMailResult {"result":"true"})",
                                        R"(DelMailResult {"result":"FAILED"})"));
}

TEST(Economy, NoticesComeFromWhatDiffers) {
    const struct {
        const char* command;
        std::vector<std::string> notices;
    } cases[] = {{"medals 750", {"PlayerUpdate"}},
                 {"medals 750", {}},
                 {R"(player {"deck": 2})", {"DecksUpdate"}},
                 {R"(player {"rewards": [{"slot": 0, "time": 5}], "name": "Mira"})", {"PlayerUpdate", "RewardsUpdate"}},
                 {R"(player {"usrvs": 3})", {}}};
    Phone phone;
    phone.LogIn("mira");
    phone.FollowNotices();
    for (const auto& [command, notices] : cases) {
        phone.told.clear();
        EXPECT_TRUE(phone.Command(command));
        phone.Frame();
        EXPECT_EQ(phone.told, notices) << command;
    }
    phone.Command("give Experience 1000000");
    DllMetaPlayerData me{};
    ASSERT_TRUE(NATIVE_CALL(phone, GetMetaPlayerInfo, &me));
    EXPECT_EQ(std::tuple(+me.leagueId, +me.level, +me.prevLevelXp, +me.nextLevelXp), std::tuple(422u, 24u, 96470u, 0u));
    for (const char* wrong :
         {R"(player {"glod": 1})", R"(player {"profile": {"avtar": "01"}})", "give glod 1", "give Gold -501",
          "give TadpoleLeague 1", R"(mail {"body": []})", R"(mail {"type": "X", "body": [{"val": 1, "res": 99}]})"})
        EXPECT_FALSE(phone.Command(wrong)) << wrong;
}

TEST(Economy, BalancesNeitherOverflowNorFallBelowZero) {
    OpenWorld open;
    World& world = open.world;
    open.Do([&] {
        Player& mira = open.PlayerOf("mira");
        const PlayerDoc& document = mira.document;
        Give(world, mira, Gold, 5'000'000'000);
        EXPECT_EQ(document.gold, 2147483647);
        Give(world, mira, ExperienceId, 59 - document.xp);
        EXPECT_EQ(document.level, 1);
        Give(world, mira, ExperienceId, 71);
        EXPECT_EQ(std::pair(document.xp, document.level), std::pair(130, 3));

        Give(world, mira, StaticDataManager::MedalsId, 300);
        Take(world, mira, StaticDataManager::MedalsId, 40);
        EXPECT_EQ(document.leagueid, 421u);  // a player leaves a league at a lower number of medals than he enters it
        Take(world, mira, StaticDataManager::MedalsId, 1);
        EXPECT_EQ(std::pair(document.leagueid, document.maxleagueid), std::pair(EntityId{412}, EntityId{421}));

        Give(world, mira, 9201, 2);
        Give(world, mira, 9201, 1);
        EXPECT_EQ(document.heroskins.size(), 1u);
        for (const EntityId lacking : {EntityId{1006}, EntityId{9202}, StaticDataManager::EpicChestId})
            EXPECT_THROW(Take(world, mira, lacking, 1), Refusal) << lacking;

        // After the refusal, the items taken before it are returned, and this reference to the record stays valid.
        EXPECT_THROW(world.Attempt([&] {
            Take(world, open.PlayerOf("mira"), Gold, 7);
            Take(world, open.PlayerOf("jorunn"), Gems, 101);
        }),
                     Refusal);
        EXPECT_EQ(document.gold, 2147483647);
        EXPECT_FALSE(world.users.Has("jorunn"));
    });
}

TEST(Economy, AFeaturesOwnItemIsGivenAndTakenLikeAnyOther) {
    OpenWorld open;
    World& world = open.world;
    open.Do([&] { EXPECT_EQ(Give(world, open.PlayerOf("mira"), Button, 5).items.at(0).amount, 5u); });
    open.Do([&] { Take(world, open.PlayerOf("mira"), Button, 2); });
    EXPECT_THROW(open.Do([&] { Take(world, open.PlayerOf("mira"), Button, 4); }), Refusal);
    const RewardItem withNoItem[] = {{.id = Button, .amount = 1}, {.id = Button + 1, .amount = 1}};
    EXPECT_THROW(open.Do([&] { Give(world, open.PlayerOf("mira"), Button, withNoItem); }), Corvane::Error);
    EXPECT_EQ(World(open.folder.path).All<Buttons>().Peek(open.PlayerOf("mira").document.dbid)->count, 3);
}

TEST(Economy, EveryChestIsDrawnByItsDataAndCredited) {
    OpenWorld open;
    open.Do([&] {
        for (const Entity* entity : StaticDataManager::Chests()) {
            if (!IsChest(entity->id)) continue;
            SCOPED_TRACE(entity->name);
            Player& player = open.PlayerOf(entity->name);
            const PlayerDoc before = player.document;
            const RewardResult bundle = Give(open.world, player, entity->id, 1);
            ASSERT_EQ(bundle.chests.size(), 1u);
            std::set<EntityId> seen;
            int gold = 0, cards = 0;
            for (const RewardItem& item : bundle.chests[0].items) {
                EXPECT_TRUE(seen.insert(item.id).second && item.amount > 0);
                if (item.id == Gold) gold += item.amount;
                if (StaticDataManager::GetEntityComponent<GCard>(item.id)) cards += item.amount;
            }
            EXPECT_EQ(player.document.gold - before.gold, gold);
            int copies = 0;
            for (const CardData& card : player.document.cards) copies += card.amount;
            EXPECT_EQ(copies - std::ssize(before.cards), cards);
            if (const auto* c = StaticDataManager::GetEntityComponent<GCycleChest>(bundle.chests[0].id)) {
                EXPECT_GE(cards, c->NormalDrops * c->NormalMin + c->RareDrops * c->RareMin + c->EpicDrops * c->EpicMin +
                                     c->UniqueDrops * c->UniqueMin);
                EXPECT_LE(cards, c->NormalDrops * c->NormalMax + c->RareDrops * c->RareMax + c->EpicDrops * c->EpicMax +
                                     c->UniqueDrops * c->UniqueMax + c->LegendaryDrops * c->LegendaryMax);
            }
        }
    });
    for (const Corvane::EnumEntry& action : ActionEntries)
        EXPECT_TRUE(IsSet(ActionId(static_cast<Action>(action.value)))) << action.name;
}

TEST(Economy, APhoneThatIsKilledHasAllOfAGiftOrNothing) {
    Phone phone;
    phone.LogIn("mira");
    constexpr int Mails = 150;
    for (int i = 0; i < Mails; i++)
        phone.Command(R"(mail {"type": "PlayerUpdate", "body": [{"val": 1, "res": 1}, {"val": 2, "res": 2}]})");
    for (int round = 0; round < 6; round++) {
        phone.End();
        int begun[2];
        ASSERT_EQ(pipe(begun), 0);
        const pid_t child = fork();
        if (child == 0) {
            phone.LogIn("mira");
            for (int sent = 0;; sent++) {
                phone.Send("DeleteMail", R"({"idx": 0})");
                phone.Frame();
                if (sent == 0) close(begun[1]);
            }
        }
        close(begun[1]);
        char nothing;
        EXPECT_EQ(read(begun[0], &nothing, 1), 0);
        close(begun[0]);
        std::this_thread::sleep_for(std::chrono::microseconds(370 * round));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);

        phone.LogIn("mira");
        const int collected =
            Mails - Corvane::FromJson<std::vector<Corvane::RawJson>>(phone.Doc("/game/player/mails")).size();
        EXPECT_GT(collected, 0);
        EXPECT_EQ(phone.Doc("/game/player/gold"), std::to_string(500 + collected));
        EXPECT_EQ(phone.Doc("/game/player/gems"), std::to_string(100 + 2 * collected));
    }
}
