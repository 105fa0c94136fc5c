#include <gmock/gmock.h>

#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Runtime/core/IMailManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/progression/MailText.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/progression/quests/QuestProgressPresenter.h"
#include "Tovrenn.Runtime/progression/quests/StarRoadView.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {
namespace {

class QuestScreens : public LobbyVisit {
protected:
    static IQuestManager& Quests() { return *Session().questManager(); }
    static QuestProgressView& Banners() { return *Corvane::Scenes::FindComponent<QuestProgressView>(); }
    void Command(const std::string& line) {
        ASSERT_TRUE(DllUtil::ExecDevConsoleCmd(line));
        Pass(0.2);
    }
};

TEST_F(QuestScreens, TheDaysOfTheBonusAreCollectedTodayOrTomorrow) {
    const std::pair<const char*, const char*> cases[] = {{R"("dayidx": 0, "consumed": false)", ".............."},
                                                         {R"("dayidx": 3, "consumed": false)", "ccT..........."},
                                                         {R"("dayidx": 3, "consumed": true)", "ccc>.........."},
                                                         {R"("dayidx": 14, "consumed": true)", "cccccccccccccc>"}};
    for (const auto& [bonus, expected] : cases) {
        Command(R"(player {"dailybonus": {"next": {"epoch_time": 1e11}, )" + std::string(bonus) + "}}");
        std::string days;
        for (const DailyBonusRewardData& day : Quests().GetDailyBonusData().dailyBonuses) {
            const std::string marks =
                std::string(day.collected, 'c') + std::string(day.isToday, 'T') + std::string(day.isTomorrow, '>');
            days += marks.empty() ? "." : marks;
        }
        EXPECT_EQ(days, expected);
    }
}

TEST_F(QuestScreens, AQuestIsNewSinceTheLastLookWhichAlsoForgetsWhatIsGone) {
    EXPECT_EQ(Quests().GetNewQuestCount(), 0);
    const std::string held = Quests().GetActiveQuests()[0].conditional[0].guid;
    Session().prefsManager()->SetQuestProgress({{"Daily", 4}, {held, 2}, {"gone", 1}});
    Quests().UpdateLocalData();
    EXPECT_THAT(Session().prefsManager()->questProgress(),
                testing::ElementsAre(testing::Field(&QuestProgressState::guid, held)));
    Command("quest Daily_OpenChest");
    Command("quest StarRoad_02");
    EXPECT_EQ(Quests().GetNewQuestCount(), 1);
}

TEST_F(QuestScreens, ChangesThatWaitMakeOneBannerWhichShowsOnlyTokensAsTokens) {
    QuestProgressNotification& banner = *Banners().progressBanner;
    Command("count InviteFriend 1");
    EXPECT_FALSE(banner.IsActive());
    Command("quest Daily_PlayCardGround");
    Command("count WinMatch 1");
    EXPECT_TRUE(banner.tokenAmount->IsActive());
    for (int i = 0; i < 3; i++) Command("count PlayCardGround 2");
    ASSERT_TRUE(FramesUntil([&] { return banner.collector->amountTxt->Text() == "6/20"; }));
    EXPECT_FALSE(banner.tokenAmount->IsActive());
    Pass(2.5);
    EXPECT_FALSE(banner.IsActive());
}

TEST_F(QuestScreens, AMailIsReadByItsVersionAndABrokenOneSaysNothing) {
    const std::string gold = "<size=120%>" + UIConfiguration::FormatResource(70, 1) + "\n";
    const std::pair<const char*, std::string> cases[] = {
        {R"({"body": [{"val": 70, "res": 1}]})", gold},
        {R"({"vs": 3, "body": {"msg": "", "resources": [{"val": 70, "res": 1}]}})", gold},
        {R"({"vs": 2, "body": {"msg": "gift_msg"}})", "The heron has left a parcel on your doorstep.\n\n<size=120%>"},
        {R"({"body": {"rank": 3}})", "<size=120%>"}};
    for (const auto& [json, message] : cases) EXPECT_EQ(FormatMail({Corvane::ParamsFromJson(json)}).message, message);
}

TEST_F(QuestScreens, TheStarRoadCountsFromItsFirstQuestToTheOneHeHolds) {
    Command("quest StarRoad_03");
    Command("count WinStar 10");  // reached and not collected: the next one is active
    Corvane::PopupSlot slot;
    ShowStarRoad(slot, {*PluginManager::Instance()->gameInitialization->viewManager, &Session(), {}});
    ASSERT_TRUE(Opens<StarRoadView>());
    StarRoadView& road = *Shown<StarRoadView>();
    EXPECT_THAT(road.starCounter->Text(), testing::StartsWith("23/"));
    EXPECT_TRUE(road.steps.At(2).state->Object().FindBelow("completed")->IsActive());
    EXPECT_TRUE(road.steps.At(3).state->Object().FindBelow("active")->IsActive());
    EXPECT_EQ(road.steps.At(3).starAmount->Text(), "35");
    for (const StarRoadQuest& quest : GetStarRoad({})) EXPECT_EQ(quest.progress, quest.max);
}

}  // namespace
}  // namespace Korrund
