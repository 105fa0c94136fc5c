/*
 * Runs the quest, mail, achievement and star road screens in a lobby and compares their texts and
 * active objects with expected ones. A test changes the player's state through developer console
 * commands, lets time pass, then reads the quest manager or the widgets on screen. The banner
 * tests depend on what the preferences hold as already shown, since new progress is measured
 * against it. Popups are shown through the fixture's slot, and a test has to wait until one is
 * open before it reads its widgets.
 */
#include <gmock/gmock.h>

#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Runtime/core/IMailManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/progression/MailText.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/progression/chests/reveals/PopupReward.h"
#include "Tovrenn.Runtime/progression/quests/PopupQuests.h"
#include "Tovrenn.Runtime/progression/quests/QuestProgressPresenter.h"
#include "Tovrenn.Runtime/progression/quests/StarRoadView.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {
namespace {

class QuestScreens : public LobbyVisit {
protected:
    static IQuestManager& Quests() { return *Session().questManager(); }
    static QuestProgressView& Banners() { return *Scenes::FindComponent<QuestProgressView>(); }
    // A failed assertion leaves only this helper, not the test that called it. The test is marked
    // as failed but runs on, without the pause that follows a command.
    void Command(const std::string& line) {
        ASSERT_TRUE(DllUtil::ExecDevConsoleCmd(line));
        Pass(0.2);
    }

    PopupSlot slot;
};

TEST_F(QuestScreens, TheDaysOfTheBonusAreCollectedTodayOrTomorrow) {
    // Each day adds its marks to one string: c for collected, T for today, > for tomorrow, and a
    // dot if it has none. The index counts from 1: with 3 and not consumed, two days are collected
    // and the third is today; once consumed, the third is collected too and the fourth is
    // tomorrow. Index 0 marks no day at all.
    const std::pair<const char*, const char*> cases[] = {
        {R"("dayidx": 0, "consumed": false)", "........................."},
        {R"("dayidx": 3, "consumed": false)", "ccT......................"},
        {R"("dayidx": 3, "consumed": true)", "ccc>....................."},
        {R"("dayidx": 25, "consumed": true)", "ccccccccccccccccccccccccc>"}};
    for (const auto& [bonus, expected] : cases) {
        // Taken as seconds, 1e11 lies some three thousand years ahead, so the next bonus does not
        // fall due while the test runs. The two closing braces come after the fields of the case.
        Command(R"(player {"dailybonus": {"next": {"epoch_time": 1e11}, )" + std::string(bonus) + "}}");
        std::string days;
        for (const DailyBonusRewardData& day : Quests().GetDailyBonusData().dailyBonuses) {
            const std::string marks =
                std::string(day.collected, 'c') + std::string(day.isToday, 'T') + std::string(day.isTomorrow, '>');
            // A day that has two flags adds two characters, so the string can be longer than the
            // number of days.
            days += marks.empty() ? "." : marks;
        }
        EXPECT_EQ(days, expected);
    }
}

TEST_F(QuestScreens, NewQuestsAreCountedSinceTheLastVisit) {
    EXPECT_EQ(Quests().GetNewQuestCount(), 0);
    const std::string held = Quests().GetActiveQuests()[0].conditional[0].guid;
    // Of these three entries only the one whose guid belongs to an active quest may survive
    // UpdateLocalData. The other two stand for progress that no active quest claims any more.
    Session().prefsManager()->SetQuestProgress({{"Daily", 4}, {held, 2}, {"gone", 1}});
    Quests().UpdateLocalData();
    EXPECT_THAT(Session().prefsManager()->questProgress(),
                testing::ElementsAre(testing::Field(&QuestProgressState::guid, held)));
    Command("quest Daily_OpenChest");
    Command("quest StarRoad_02");
    // Two quest commands have run, yet the count rises by one only.
    EXPECT_EQ(Quests().GetNewQuestCount(), 1);
}

TEST_F(QuestScreens, PendingChangesOfAQuestShareOneBanner) {
    QuestProgressNotification& banner = *Banners().progressBanner;
    Command("count InviteFriend 1");
    EXPECT_FALSE(banner.IsActive());
    Command("quest Daily_PlayCardGround");
    Command("count WinMatch 1");
    EXPECT_TRUE(banner.tokenAmount->IsActive());
    // The three commands add 2 each and come while earlier changes are still being shown. The
    // banner has to arrive at their sum, 6 of 20, instead of opening once for each step.
    for (int i = 0; i < 3; i++) Command("count PlayCardGround 2");
    ASSERT_TRUE(FramesUntil([&] { return banner.collector->amountTxt->Text() == "6/20"; }));
    // The token amount was visible for the earlier change and must be hidden again, because the
    // same banner object is used for both.
    EXPECT_FALSE(banner.tokenAmount->IsActive());
    Pass(2.5);
    EXPECT_FALSE(banner.IsActive());
}

TEST_F(QuestScreens, ADuelIsAnnouncedOnceHoweverOftenFriendsComeAndGo) {
    Command("befriend Zoe");
    Command("presence Zoe 1");
    Command("challenge Zoe");
    SceneObject& banner = *Banners().duelBanner;
    // The wait for the banner to open has to come first. A wait for it to be closed would succeed
    // at once on a banner that has not appeared yet.
    ASSERT_TRUE(FramesUntil([&] { return banner.IsActive(); }));
    ASSERT_TRUE(FramesUntil([&] { return !banner.IsActive(); }));
    Command("presence Zoe 0");
    EXPECT_FALSE(banner.IsActive());
}

TEST_F(QuestScreens, ATournamentsBannerCountsFromWhatWasShownAndOnlyUpwards) {
    QuestProgressNotification& banner = *Banners().progressBanner;
    const auto score = [this](int points) { Command("tournament points Daily " + std::to_string(points)); };
    // The stored 4 is the score that the player has already seen. A score of 3 lies below it and
    // opens nothing, while 7 opens the banner at 4 and counts up to 7.
    Session().prefsManager()->SetQuestProgress({{"Daily", 4}});
    score(3);
    EXPECT_FALSE(banner.IsActive());
    score(7);
    ASSERT_TRUE(FramesUntil([&] { return banner.IsActive(); }));
    EXPECT_EQ(banner.collector->amountTxt->Text(), "4");
    EXPECT_FALSE(banner.collector->filler->IsActive());
    EXPECT_TRUE(banner.questIcon->IsActive());
    EXPECT_TRUE(banner.description->Text().starts_with("Daily Tournament\n"));
    EXPECT_TRUE(FramesUntil([&] { return banner.collector->amountTxt->Text() == "7"; }));
    ASSERT_TRUE(FramesUntil([&] { return !banner.IsActive(); }));
    // In the test of new quests this call drops the entry "Daily"; with a tournament running the
    // shown score has to be kept. The banner for 8 therefore starts from 7, neither from the 4
    // stored at first nor from 0.
    Quests().UpdateLocalData();  // as a visit of the quests does
    score(8);
    ASSERT_TRUE(FramesUntil([&] { return banner.IsActive(); }));
    EXPECT_EQ(banner.collector->amountTxt->Text(), "7");
}

TEST_F(QuestScreens, TheRowsBelowACollectedQuestMoveUpAndThePassGoesOnBySeveralSteps) {
    ShowQuests(slot, Context());
    ASSERT_TRUE(Opens<PopupQuests>());
    PopupQuests& page = *Shown<PopupQuests>();
    Command("count PlayMatch 5");
    QuestWidget& first = page.lists.At(0).quests.At(0);
    // The guid is copied before the reward is collected, because the widgets stay in place and
    // take over other quests. Afterwards the widget of row 0 is expected to show what row 1
    // showed.
    const std::string second = page.lists.At(0).quests.At(1).Quest().guid;
    first.onCollectReward();
    ASSERT_TRUE(FramesUntil([&] { return first.Quest().guid == second; }));
    // At the moment when the row takes over the next quest it is still displaced by more than 150,
    // about where that quest stood before. It then slides until its shift is 0.
    EXPECT_LT(first.Object().Place().Shift().y, -150);
    Pass(3);
    EXPECT_EQ(first.Object().Place().Shift().y, 0);

    // The values jump from 12 to 30 with no frames between, so that one refresh may have to cross
    // more than one level. The label must still end at the right level.
    for (const float tokens : {12.0f, 30.0f}) {  // simulates two long frames
        auto& bar = *page.battlepassCollector->Object().Get<LimitedCollector>();
        bar.ShowValue(tokens);
        bar.Refresh();
    }
    EXPECT_EQ(page.battlepassNextLevel->Text(), "4");
}

TEST_F(QuestScreens, AllQuestsThatArriveTogetherAreMarkedAsNew) {
    ShowQuests(slot, Context());
    ASSERT_TRUE(Opens<PopupQuests>());
    // Taken as seconds, 90000 is 25 hours, so the change of day falls within the skip while the
    // page is already open.
    Command("skip 90000");
    Rows<QuestWidget>& today = Shown<PopupQuests>()->lists.At(0).quests;
    // Without this check an empty list would pass, since the loop below would compare nothing.
    ASSERT_EQ(today.Count(), 3u);
    for (std::size_t row = 0; row < today.Count(); row++) EXPECT_TRUE(today.At(row).newObj->IsActive()) << row;
}

TEST_F(QuestScreens, AnAchievementShowsItsPictureOnlyForASingleReward) {
    const auto gems = [](int amount) { return UIConfiguration::FormatResource(amount, 2) + "\n"; };
    // One reward gives one line and a picture, two rewards give two lines and no picture. An
    // unknown name still opens the popup, but with an empty text.
    const std::tuple<const char*, std::string, bool> cases[] = {
        {"FirstFlawlessWin", gems(10), true},
        {"FtueComplete", UIConfiguration::FormatResource(250, 1) + "\n" + gems(120), false},
        {"Unheard", "", false}};
    for (const auto& [name, message, hasPicture] : cases) {
        ShowAchievementReward(slot, Context(), name);
        ASSERT_TRUE(Opens<PopupReward>());
        EXPECT_EQ(Shown<PopupReward>()->text->Text(), message);
        EXPECT_EQ(Shown<PopupReward>()->image->IsActive(), hasPicture) << name;
        // All cases use the same slot and the same popup type. The popup has to be gone before the
        // next round, or Opens could find the old one.
        Back();
        Pass(1);
    }
}

TEST_F(QuestScreens, AMailIsReadByItsVersionAndABrokenOneSaysNothing) {
    const std::string gold = "<size=120%>" + UIConfiguration::FormatResource(70, 1) + "\n";
    // Without a version the body is the list of resources itself. Version 3 puts the list beside a
    // message, and an empty message adds no blank lines before it. Version 2 here has only a
    // message key, which is replaced by its text. A body of the wrong shape leaves just the size
    // tag and must not throw.
    const std::pair<const char*, std::string> cases[] = {
        {R"({"body": [{"val": 70, "res": 1}]})", gold},
        {R"({"vs": 3, "body": {"msg": "", "resources": [{"val": 70, "res": 1}]}})", gold},
        {R"({"vs": 2, "body": {"msg": "gift_msg"}})", "The heron has left a parcel on your doorstep.\n\n<size=120%>"},
        {R"({"body": {"rank": 3}})", "<size=120%>"}};
    for (const auto& [json, message] : cases) EXPECT_EQ(FormatMail({ParamsFromJson(json)}).message, message);
}

TEST_F(QuestScreens, TheStarRoadCountsFromItsFirstQuestToTheOneHeHolds) {
    Command("quest StarRoad_03");
    Command("count WinStar 10");  // reached but not collected: the next quest is active
    ShowStarRoad(slot, Context());
    ASSERT_TRUE(Opens<StarRoadView>());
    StarRoadView& road = *Shown<StarRoadView>();
    // The 23 is more than the 10 wins counted above, so the counter also includes the stars of the
    // quests before the one he holds.
    EXPECT_THAT(road.starCounter->Text(), testing::StartsWith("23/"));
    EXPECT_TRUE(road.steps.At(2).state->Object().FindBelow("completed")->IsActive());
    EXPECT_TRUE(road.steps.At(3).state->Object().FindBelow("active")->IsActive());
    EXPECT_EQ(road.steps.At(3).starAmount->Text(), "35");
    // With no quests given, the road counts as finished: each entry has to report its full
    // progress.
    for (const StarRoadQuest& quest : GetStarRoad({})) EXPECT_EQ(quest.progress, quest.max);
}

}  // namespace
}  // namespace Korrund
