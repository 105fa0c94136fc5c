#include <gmock/gmock.h>

#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Contract/requests/Account.h"
#include "Tovrenn.Contract/requests/Quests.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Request.h"
#include "clientdll/economy/Counting.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/economy/Quests.h"
#include "clientdll/economy/WarPass.h"
#include "tests/clientdll/OpenWorld.h"
#include "tests/clientdll/Phone.h"

using namespace Korrund;
using testing::ElementsAre;

namespace {

class WorldQuests : public testing::Test {
protected:
    enum List { Daily, Weekly, Heroes, StarRoad, Friends };

    WorldQuests() { Skip(0); }

    void With(const std::function<void(Player&)>& work) {
        open.Do([&] { work(open.PlayerOf("mira")); });
    }
    PlayerDoc Me() {
        PlayerDoc copy;
        With([&](Player& me) { copy = me.document; });
        return copy;
    }
    void Skip(double seconds) {
        open.Skip(seconds);
        With([&](Player& me) { CatchUpPlayer(open.world, me); });
    }
    void Do(Action action, int times, EntityId subject = 0) {
        With([&](Player& me) { Count(open.world, me, action, times, subject); });
    }
    template <class Body, class Answer>
    bool Ask(const Rpc<Body, Answer>& request, const std::type_identity_t<Body>& body = {}) {
        bool isAccepted = false;
        With([&](Player& me) {
            isAccepted = !ActAs(open.world, me.document.dbid, request.name, BodyText(body))->isRefusal;
        });
        return isAccepted;
    }
    std::vector<QuestData> Held(List list) { return QuestsOf(Me().quests.at(list)); }
    bool Holds(const QuestData& quest) { return static_cast<bool>(FindQuest(Me().quests, quest.guid)); }

    OpenWorld open;
};

TEST_F(WorldQuests, AnAchievementIsRewardedOnce) {
    const PlayerDoc before = Me();
    With([&](Player& me) {
        for (const char* name :
             {"Win1000", "JoinVillage", "FtueOwl", "", "FtueComplete", "FtueComplete", "FirstSeason"})
            ActAs(open.world, me.document.dbid, Requests::FtueComplete.name, BodyText(FtueCompleteBody{name}));
        EXPECT_THAT(me.achievements, ElementsAre("FtueComplete", "FirstSeason"));
    });
    EXPECT_EQ(Me().gold - before.gold, 250);
    EXPECT_EQ(Me().gems - before.gems, 120);
}

TEST_F(WorldQuests, AFinishedQuestIsPaidOnceAndItsPlaceFillsAfterTheCooldown) {
    const std::string guid = Held(Daily)[0].guid;  // requires five battles, gives ten tokens
    Do(Action::PlayMatch, 4);
    EXPECT_FALSE(Ask(Requests::ConsumeQuest, {guid}));
    Do(Action::PlayMatch, 4);
    EXPECT_EQ(Held(Daily)[0].progress, 5);
    EXPECT_TRUE(Ask(Requests::ConsumeQuest, {guid}));
    EXPECT_FALSE(Ask(Requests::ConsumeQuest, {guid}));
    EXPECT_EQ(Me().warpass.back().tokens, 10);

    Skip(8 * HourSeconds - 1);
    EXPECT_EQ(Held(Daily).size(), 2u);
    Skip(1);
    EXPECT_EQ(Held(Daily).size(), 3u);
    EXPECT_EQ(Me().quests[Daily].next.epoch_time, 0);
}

TEST_F(WorldQuests, QuestsRunOutUnlessFinishedAndAreOnlyThoseThatHeCanDo) {
    Do(Action::PlayMatch, 5);
    const QuestData finished = Held(Daily)[0], open = Held(Daily)[1], weekly = Held(Weekly)[0];
    Skip(DaySeconds);
    EXPECT_FALSE(Holds(open));
    EXPECT_TRUE(Holds(weekly));
    for (int week = 0; week < 12; week++) {
        Skip(7 * DaySeconds);
        ASSERT_EQ(Held(Daily).size(), 3u);
        ASSERT_EQ(Held(Weekly).size(), 2u);
        for (const QuestData& quest : Held(Weekly)) EXPECT_NE(quest.id, 9622u);  // a quest for members of a clan
        EXPECT_EQ(Held(Heroes).at(0).id, 9640u);
    }
    EXPECT_FALSE(Holds(weekly));
    EXPECT_TRUE(Holds(finished));

    Do(Action::WinHero, 1, 1101);
    Do(Action::WinHero, 2, 791);
    EXPECT_EQ(Held(Heroes)[0].progress, 2);
}

TEST_F(WorldQuests, AWeeklyQuestThatBeganLateEndsWithTheOthersUnlessItIsFinished) {
    Skip(4 * DaySeconds);
    With([&](Player& me) { AssignQuest(open.world, me, StaticDataManager::GetEntityIdFromName("Weekly_WinMatch")); });
    const auto late = [&] { return Held(Weekly)[0]; };
    const std::string guid = late().guid;
    Skip(static_cast<double>(EndOf(Me().quests[Weekly], late()) - open.world.Now()) / 1000 - 1);
    EXPECT_EQ(late().guid, guid);
    Skip(2);
    EXPECT_NE(late().guid, guid);

    Do(Action::WinMatch, 20);
    Do(Action::PlayMatch, 20);
    const QuestList list = Me().quests[Daily];
    EXPECT_EQ(std::ranges::count(QuestsOf(list), true, IsFinished),
              std::ranges::count(QuestsOf(list), Time(), [&](const QuestData& quest) { return EndOf(list, quest); }));
}

TEST_F(WorldQuests, ARerollIsChargedOnlyWhenItIsNotFreeAndHeAgreed) {
    const int gems = Me().gems;
    const QuestData first = Held(Daily)[0];
    EXPECT_FALSE(Ask(Requests::SkipQuest, {Held(StarRoad)[0].guid, false}));
    EXPECT_TRUE(Ask(Requests::SkipQuest, {first.guid, true}));
    EXPECT_NE(Held(Daily)[0].id, first.id);
    EXPECT_EQ(Me().gems, gems);

    EXPECT_FALSE(Ask(Requests::SkipQuest, {Held(Daily)[0].guid, false}));
    EXPECT_FALSE(Ask(Requests::SkipQuest, {first.guid, true}));
    EXPECT_TRUE(Ask(Requests::SkipQuest, {Held(Daily)[0].guid, true}));
    EXPECT_EQ(Me().gems, gems - 10);
    Skip(DaySeconds);
    EXPECT_TRUE(Ask(Requests::SkipQuest, {Held(Daily)[0].guid, false}));
}

TEST_F(WorldQuests, TheStarRoadGoesOnAndAllInvitationsCountAtOnce) {
    Do(Action::WinStar, 5);
    ASSERT_TRUE(Ask(Requests::ConsumeQuest, {Held(StarRoad)[0].guid}));
    EXPECT_EQ(Held(StarRoad).at(0).id, 9701u);

    const int gems = Me().gems;
    Do(Action::InviteFriend, 3);
    ASSERT_TRUE(Ask(Requests::ConsumeQuest, {Held(Friends)[1].guid}));
    EXPECT_EQ(Me().gems, gems + 60);  // the reward for a new account
    Skip(7 * DaySeconds);
    ASSERT_TRUE(Ask(Requests::ConsumeQuest, {Held(Friends)[0].guid}));
    EXPECT_EQ(Me().gems, gems + 60 + 20);
    const auto at3 = testing::Field(&QuestData::progress, 3);
    EXPECT_THAT(Held(Friends), ElementsAre(at3, at3));
}

TEST_F(WorldQuests, EachPassStepKeepsItsRewardColumnAndEachSeasonAddsAPass) {
    With([&](Player& me) {
        CurrentPass(open.world, me);
        SetMedals(me, 1200);
        Give(open.world, me, StaticDataManager::BTokenId, 25);
    });
    const auto in = [](int tier) { return testing::Field(&WarPassStep::tier, tier); };
    EXPECT_THAT(Me().warpass.at(0).steps, ElementsAre(in(0), in(1), in(1)));
    Skip(70 * DaySeconds);
    ASSERT_EQ(Me().warpass.size(), 2u);
    EXPECT_EQ(Me().warpass[1].tokens, 0);
}

TEST_F(WorldQuests, TheDailyBonusBeginsAfterTheTrainingWaitsAndRepeatsItsLastDay) {
    With([](Player& me) { me.achievements.clear(), me.document.dailybonus.emplace(); });
    EXPECT_FALSE(Ask(Requests::ConsumeDailyBonus));
    With([](Player& me) { me.achievements.push_back("FtueComplete"); });
    EXPECT_FALSE(Ask(Requests::ConsumeDailyBonus)) << "on his first day";
    EXPECT_GT(Me().dailybonus->next.epoch_time, 0) << "the shop counts down to it";
    Skip(DaySeconds);
    const int gold = Me().gold;
    EXPECT_TRUE(Ask(Requests::ConsumeDailyBonus));
    EXPECT_FALSE(Ask(Requests::ConsumeDailyBonus));
    EXPECT_EQ(Me().gold, gold + 100);
    Skip(DaySeconds);
    Skip(7 * DaySeconds);
    EXPECT_EQ(Me().dailybonus->dayidx, 2);
    for (int day = 2; day <= 26; day++, Skip(DaySeconds)) ASSERT_TRUE(Ask(Requests::ConsumeDailyBonus));
    EXPECT_EQ(Me().dailybonus->dayidx, 25);
}

TEST(Quests, TwoPhonesCanNotCollectTheSameReward) {
    Phone first, second(first.folder / "world");
    first.LogIn("mira");
    second.LogIn("mira");
    for (const char* line : {"veteran", "quest Daily_PlayCardGround", "count PlayCardGround 20",
                             R"(player {"gold": 0, "dailybonus": {"dayidx": 1, "next": {"epoch_time": 1e11}}})",
                             R"(mail {"type": "PlayerUpdate", "body": [{"val": 7, "res": 1}]})"})
        ASSERT_TRUE(first.Command(line)) << line;
    first.Frame();
    const auto isGranted = [](Phone& phone, const std::string& request) {
        const std::string answer = phone.Until(request + "Result");
        phone.told.clear();
        return answer.find("true") != answer.npos || answer.find("SUCCEED") != answer.npos;
    };

    const std::string before = first.Doc("/game/player");
    const std::pair<std::string, std::string> broken[] = {
        {"ConsumeQuest", R"({"guid": "stale"})"},
        {"ConsumeQuest", R"({"guid": [)"},
        {"SkipQuest", R"({"guid": "stale", "pay": true})"},
        {"ConvertGemsToResource", R"({"resource": "Gold", "amount": 0})"},
        {"ConvertGemsToResource", R"({"resource": "Gold", "amount": -160})"},
        {"EditRewardQueue", "7"},
        {"DeleteMail", R"({"idx": 1})"}};
    for (const auto& [request, body] : broken) {
        ASSERT_TRUE(first.Send(request, body));
        EXPECT_FALSE(isGranted(first, request)) << request << body;
    }
    EXPECT_EQ(first.Doc("/game/player"), before);

    const std::pair<std::string, std::string> rewards[] = {
        {"ConsumeQuest", R"({"guid": )" + first.Doc("/game/player/quests/0/conditional/0/guid") + "}"},
        {"ConsumeDailyBonus", "{}"},
        {"DeleteMail", R"({"idx": 0})"}};
    for (const auto& [request, body] : rewards) {
        ASSERT_TRUE(first.Send(request, body) && second.Send(request, body));
        EXPECT_TRUE(isGranted(first, request)) << request;
        EXPECT_FALSE(isGranted(second, request)) << request;
    }
    EXPECT_EQ(second.Doc("/game/player/gold"), "257");  // 150, 100 and 7
}

}  // namespace
