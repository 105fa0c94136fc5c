/*
 * Drives the lobby's battle page the way a player would meet it: console commands change the
 * player's data, time is let pass in frames, and the checks read the page's widgets, the stored
 * preferences, the service log or the library's state. The fixture looks the page up by type on
 * each use, so a test may leave the lobby and return without holding on to an old page. Several
 * tests depend on catching an animation halfway, so the order of command, short wait and check
 * matters. Settings that live outside the page, such as the requested match type, are put back at
 * the end of a test.
 */
#include <gmock/gmock.h>

#include "Corvane.Runtime/foundation/bundles/BackgroundDownloader.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/ServerStatus.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/lobby/battle/BattleView.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/WarPass.h"
#include "base/Files.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {
namespace {

// Each limit belongs to the state that follows it: with limits 100 and 200, 99 is still active,
// 100 is already cooldown, and 200 is already ready.
TEST(XpBooster, RunsThenCoolsDownThenIsReady) {
    using enum EBoosterState;
    const std::pair<std::int64_t, EBoosterState> cases[] = {
        {99, active}, {100, cooldown}, {199, cooldown}, {200, ready}};
    for (const auto& [now, state] : cases) EXPECT_EQ(BoosterStateAt({now}, {100}, {200}), state) << now;
}

class BattlePage : public LobbyVisit {
protected:
    static BattleView& Page() { return *Scenes::FindComponent<BattleView>(); }
    // Reads the count from the stored preferences and not from a widget, so it can be compared
    // before and after the page is entered again.
    static std::uint32_t ShownMedals() { return Session().prefsManager()->PlayerData().medals; }
    void CloseThePromotion() {
        // Does nothing if the window can be used already. The limit of three turns a popup that
        // won't close into a failed check later on, instead of an endless loop.
        for (int item = 0; item < 3 && !Window().Interactable(); item++) Back(), Pass(2);
    }
};

TEST_F(BattlePage, AnInterruptedMedalCountContinuesAtTheNextVisit) {
    const TexturePtr firstValley = Window().arenaImage->GetTexture();
    DllUtil::ExecDevConsoleCmd("medals 800");
    // The count must have begun but not ended, otherwise entering again would interrupt nothing.
    // The two checks together pin it between 1 and 799.
    ASSERT_TRUE(FramesUntil([] { return ShownMedals() > 0; }));
    EXPECT_LT(ShownMedals(), 800u);
    // The league changes only after the count, so halfway through the page still has the old name.
    EXPECT_EQ(Page().leagueName->id, "league_tadpole_name");
    EnterAgain();
    Pass(6);
    CloseThePromotion();
    EXPECT_EQ(ShownMedals(), 800u);
    EXPECT_EQ(Page().leagueIcon->GetSprite()->name, "league/league_dragonfly");
    EXPECT_NE(Window().arenaImage->GetTexture(), firstValley);
    EXPECT_EQ(Window().arenaImage->GetTexture()->Name(), "league_dragonfly");
}

TEST_F(BattlePage, ThePageContinuesAfterAHerosExperienceHasFlownIn) {
    DllUtil::ExecDevConsoleCmd("medals 3000");
    Pass(6);
    CloseThePromotion();
    // This reference points into the page's widget, so the test must stay on this page for as long
    // as it uses it.
    const Collector& bar = Page().heroLevelWidget->heroXp->GetCollector();
    const std::string hero = std::to_string(Session().cardManager()->GetActiveDeck().front().staticId);
    DllUtil::ExecDevConsoleCmd("mastery " + hero + " 0 40");
    // Much shorter than the flight: the experience is granted, but the bar may not show it before
    // it lands.
    Pass(0.1);
    EXPECT_EQ(bar.GetValue(), 0) << "it is still in the air";
    ASSERT_TRUE(FramesUntil([&] { return bar.GetValue() > 0; }));
    // Level and medals change just after the first landing. The level in the command starts at 0,
    // so 2 is shown as "3", and the 5 is what the bar ends at. The medals must still be counted up
    // to 3010 afterwards.
    DllUtil::ExecDevConsoleCmd("mastery " + hero + " 2 5");
    DllUtil::ExecDevConsoleCmd("medals 3010");
    Pass(6);
    EXPECT_EQ(bar.GetValue(), 5);
    EXPECT_EQ(Page().heroLevelWidget->heroLevel->Text(), "3");
    EXPECT_EQ(ShownMedals(), 3010u);
}

TEST_F(BattlePage, TokensFlyIntoThePassAlsoAfterAMatchAndItEndsInItsChest) {
    // Replaces the whole pass: a total of tokens and a list with one object for each step reached.
    // A failing ASSERT_TRUE leaves only this lambda, not the test.
    const auto givePass = [](int tokens, const std::string& steps) {
        ASSERT_TRUE(
            DllUtil::ExecDevConsoleCmd(R"(player {"warpass": [{"id": "p", "season": 9999, "entity": 9403, "tokens": )" +
                                       std::to_string(tokens) + R"(, "steps": [)" + steps + "]}]}"));
    };
    const auto pass = [] { return Page().battlepass; };
    const auto tokens = [&] { return pass()->tokens->GetCollector().GetValue(); };
    const auto isReady = [&] { return pass()->battlepassButtonState->Object().Child(1).IsActive(); };
    EXPECT_TRUE(pass()->battlepassBtn->Object().IsActive());
    // The free gift of the first step isn't collected yet, which makes the pass ready even with 0
    // tokens.
    givePass(0, "{}");
    Pass(1);
    EXPECT_TRUE(isReady());
    EXPECT_FALSE(pass()->tokens->Object().IsActive());  // hidden until the first gift is collected

    // One collected step puts the pass on tier 2, with nothing left to collect.
    givePass(5, R"({"free": true})");
    Pass(4);
    EXPECT_EQ(tokens(), 5);
    EXPECT_EQ(pass()->tierNumber->Object().Get<Label>()->Text(), "tier 2");
    EXPECT_FALSE(isReady());

    // The tokens are given while the lobby is left, as after a match. The page that opens later
    // must start from the 5 it showed last and let the rest fly in, which is why a value between 5
    // and 30 is awaited.
    PluginManager::TestState();
    Pass(0.1);
    givePass(30, R"({"free": true}, {}, {})");  // two steps further
    PluginManager::EnterLobbyState();
    ASSERT_TRUE(Reach("lobby") && FramesUntil([&] { return tokens() > 5; }));
    EXPECT_LT(tokens(), 30);
    Pass(4);
    // The text counts within the current tier and not in total: of the 30 tokens, 5 are left over
    // for a tier that needs 14.
    EXPECT_EQ(pass()->tokens->GetCollector().amountTxt->Text(), "5/14");
    EXPECT_EQ(pass()->tierNumber->Object().Get<Label>()->Text(), "tier 4");
    EXPECT_TRUE(isReady());

    // Taking the total from the last row of the reward table puts the pass beyond its end whatever
    // the table holds. The 190 extra tokens then count for the chest, here up to level 3 of 10.
    givePass(StaticDataManager::GetEntityComponent<GWarPass>(9403)->GetRewardTable().back().tokens + 190, "");
    Pass(5);
    EXPECT_TRUE(pass()->chestLevelNumber->Object().IsActive());
    EXPECT_EQ(pass()->chestLevelNumber->Text(), "3/10");
}

TEST_F(BattlePage, OnlyAHigherLeagueIsCountedAsARise) {
    // First a rise, then a fall into a lower league. Only the first may be logged.
    for (const char* medals : {"medals 800", "medals 320"}) {
        DllUtil::ExecDevConsoleCmd(medals);
        Pass(6);
        CloseThePromotion();
    }
    EXPECT_EQ(Page().leagueName->id, "league_frog_name");
    const std::string log = ReadFile("services.log").value_or("");
    EXPECT_THAT(log, testing::ContainsRegex(R"(rank_up \{"league_id": "[0-9]+", "medals": 600\})"));
    // The first and last occurrence are the same, so there is just one. This would also hold with
    // none at all, so it needs the check before it.
    EXPECT_EQ(log.find("rank_up"), log.rfind("rank_up"));
}

TEST_F(BattlePage, TheSeasonsEndAndAMaintenanceAreCountedDownTo) {
    EXPECT_GT(Page().seasonEndTimer->Eta(), PluginManager::ServerTime());
    EXPECT_FALSE(Page().maintenanceGroup->IsActive());
    const Time start = PluginManager::ServerTime().AddSeconds(5000);
    RemoteConfigManager::SetDefaultValue(
        "server_status", R"({"status": "maintenance", "start": )" + std::to_string(start.milliseconds) + "}");
    // The status is changed while the page is open, and the page is then entered anew to show it.
    EnterAgain();
    EXPECT_TRUE(Page().maintenanceGroup->IsActive());
    EXPECT_EQ(Page().maintenanceCountDown->Eta(), start);
    ServerStatus::Reset();
}

TEST_F(BattlePage, AnUnfinishedDownloadIsMentionedOnceAndABotIsRequestedOnceASecond) {
    // A downloader that was never run counts as unfinished, which is what makes the first press
    // ask a question.
    PluginManager::Instance()->gameInitialization->backgroundDownloader =
        std::make_unique<BackgroundDownloader>(nullptr, std::vector<std::string>());
    const Subscription pacing =  // advances the servers' clock
        Engine::BeforeDrawing().Connect([] { DllUtil::PassTime(Clock::DeltaTime()); });
    DllUtil::ExecDevConsoleCmd("search 100");
    Page().onBattle();
    ASSERT_TRUE(Opens<PopupQueryMessage>());
    // Going back from this question leaves the player in the lobby. Only the second press starts
    // the search, and without asking again.
    Back();
    Pass(1);
    EXPECT_EQ(PluginManager::DllState(), "lobby");
    Page().onBattle();
    ASSERT_TRUE(FramesUntil([] { return Page().wait->Object().IsActive(); }));

    // The first request is too early, so the servers refuse it. The second comes too soon after the first, and isn't
    // sent.
    Pass(Page().DurationBeforeAI - 0.5);
    // With D for DurationBeforeAI, the presses come at about D - 0.5 and D + 0.3, only 0.8 seconds
    // apart. The one after the loop comes at about D + 1.1, late enough on both counts, and ends
    // the search.
    for (int press = 0; press < 2; press++) {
        Page().onRequestAIMatch();
        Pass(0.8);
    }
    EXPECT_EQ(PluginManager::DllState(), "requestmatch");
    Page().onRequestAIMatch();
    EXPECT_TRUE(FramesUntil([] { return PluginManager::DllState() != "requestmatch"; }));
}

TEST_F(BattlePage, FullChestSlotsAreMentionedOnceAndDoNotPreventTheMatch) {
    DllUtil::ExecDevConsoleCmd(
        R"(player {"rewards": [{"slot": 0, "entity": 2897445642}, {"slot": 1, "entity": 2897445642},
        {"slot": 2, "entity": 2897445642}, {"slot": 3, "entity": 2897445642}]})");
    DllUtil::ExecDevConsoleCmd("search 100");
    Pass(1);
    Page().onBattle();
    ASSERT_TRUE(Opens<PopupMessage>());
    EXPECT_EQ(PluginManager::DllState(), "lobby");
    // Unlike the question about the download, closing this message goes on to the search by
    // itself.
    Back();
    Pass(1);
    EXPECT_EQ(PluginManager::DllState(), "requestmatch");
    Page().onCancel();
    Pass(1);
    ASSERT_EQ(PluginManager::DllState(), "lobby");
    // The slots are still full, but the message has been shown once, so this press leads straight
    // to the search.
    Page().onBattle();
    Pass(1);
    EXPECT_EQ(PluginManager::DllState(), "requestmatch");
}

TEST_F(BattlePage, SearchesForDuelsAndForMatchesToWatchOfferNoBot) {
    Page().RequestedMatchType = ERequestedMatchType::Spectate;
    // Makes the wait far longer than the delay of the offer, so a missing offer is due to the
    // match type and not to the time.
    Page().DurationBeforeAI = 0.1f;
    Page().SetRequestMatch(true);
    Pass(1);
    EXPECT_FALSE(Page().wait->aiOffer->IsActive());
    EXPECT_EQ(Page().wait->cardDescription->id, "lobby_spectate_info");
    EXPECT_EQ(Page().wait->imageParent->ChildCount(), 1u);
    Page().SetRequestMatch(false);

    DllUtil::ExecDevConsoleCmd("search 100");
    Page().onBattle();
    Pass(1);
    ASSERT_TRUE(Page().wait->Object().IsActiveSelf());
    // The type changes while an ordinary search runs. Cancelling must still bring the home part
    // back and remove the pictures of the wait.
    SetRequestedMatchType(ERequestedMatchType::FriendlyDuel);
    Page().onCancel();
    Pass(1);
    EXPECT_TRUE(Page().home->IsActiveSelf());
    EXPECT_EQ(Page().wait->imageParent->ChildCount(), 0u);
    SetRequestedMatchType(ERequestedMatchType::Ranking);
}

TEST_F(BattlePage, ARewardsKindIsKnownFromItsId) {
    using enum ERewardType;
    const std::pair<EntityId, ERewardType> cases[] = {
        {0xFFFFFFFF, none},
        {StaticDataManager::GoldId, gold},
        {StaticDataManager::HTokenId, heroTokens},
        {StaticDataManager::RareChestId, chest},
        {StaticDataManager::Cards().front(), card},
    };
    for (const auto& [id, type] : cases) EXPECT_EQ(GetRewardType(id), type) << id;
    EXPECT_EQ(GetRewardAssetId(StaticDataManager::RareChestId, StaticDataManager::Leagues().back()), "chest02");
}

TEST_F(BattlePage, AnAvatarShowsItsPictureOrElseTheFirst) {
    Avatar& avatar = *Window().topBar->avatar;
    const std::pair<const char*, const char*> cases[] = {{"av_owl", "avatar/av_owl"}, {"nobody", "avatar/00"}};
    // The same avatar is used for both ids, so the unknown one must replace the owl and not just
    // leave it in place.
    for (const auto& [id, picture] : cases) {
        avatar.SetID(id);
        EXPECT_EQ(avatar.Object().Get<Image>()->GetSprite()->name, picture) << id;
    }
}

}  // namespace
}  // namespace Korrund
