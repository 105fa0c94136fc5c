/*
 * Puts the lobby into a state through console commands, plugin states and stored preferences, then
 * reads the open window's widgets to see what the player would find. After most actions a test
 * lets time run with Pass, or waits with FramesUntil or Opens, because views change over several
 * frames. The tests share process-wide state, so those that swap the background action or the
 * screen size put it back at the end. The news check stands apart and works on plain strings.
 */
#include <gmock/gmock.h>

#include "Engine/Platform.h"
#include "Engine/Screen.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/lobby/LevelUpPresenter.h"
#include "Tovrenn.Runtime/lobby/LobbyPresenter.h"
#include "Tovrenn.Runtime/lobby/bars/NewsCheck.h"
#include "Tovrenn.Runtime/shop/offers/SpecialOfferPresenter.h"
#include "base/SubscriptionCount.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {
namespace {

TEST(News, ThePageTellsWhenItChanged) {
    // Ten digits are needed and further ones are dropped: 1700000000123 gives 1700000000, while
    // nine digits, or digits cut short by a quote, give nothing. The file name must match too, so
    // other.css yields no time even with a full number.
    const std::pair<const char*, std::optional<std::uint64_t>> cases[] = {
        {"<link href=\"main_style.css?1700000000123\">", 1700000000},
        {"main_style.css?1700000000", 1700000000},
        {"main_style.css?170000000", {}},
        {"main_style.css?17000\">abc", {}},
        {"other.css?1700000000", {}}};
    for (const auto& [page, time] : cases) EXPECT_EQ(NewsTimestamp(page), time) << page;
}

// Adds nothing to LobbyVisit; the derived name gives these tests a suite of their own.
class LobbyShell : public LobbyVisit {};

TEST_F(LobbyShell, ItHasItsPageWhenTheLoadingScreenUncoversIt) {
    PluginManager::TestState();
    Pass(0.1);
    PluginManager::EnterLobbyState();
    // The cast gives null as long as another view is the active one, so the wait ends on the first
    // frame with the lobby window in front.
    const auto isInFront = [] { return dynamic_cast<const LobbyWindow*>(Views().ActiveView().Get()); };
    ASSERT_TRUE(FramesUntil(isInFront));
    // No time passes between the wait and this check, so the page must already be selected when
    // the window comes to the front.
    EXPECT_EQ(Window().scrollpages->SelectedScreen(), LobbyPresenter::BattlePage);
}

TEST_F(LobbyShell, TheBackKeyWithdrawsARequestAndElseOnlyMinimises) {
    int minimised = 0;
    // The counter refers to a local variable, so the usual action, which std::exchange hands back,
    // has to be restored before the test returns.
    const auto usual = std::exchange(Platform::Actions().moveToBackground, [&] { minimised++; });
    DllUtil::ExecDevConsoleCmd("search 100");
    Session().playerManager()->PlayRankedMatch();
    Pass(1);
    EXPECT_EQ(PluginManager::DllState(), "requestmatch");
    // EXPECT_FALSE over a chain of "or" demands that each part is false: both bars are hidden and
    // the pages can't be swiped during the search.
    EXPECT_FALSE(Window().topBar->Visible() || Window().bottomBar->Visible() || Window().scrollpages->Interactable());
    Back();
    Pass(1);
    EXPECT_EQ(PluginManager::DllState(), "lobby");
    EXPECT_TRUE(Window().topBar->Visible() && Window().bottomBar->Visible() && Window().scrollpages->Interactable());
    EXPECT_EQ(minimised, 0);
    // The first Back was used up by the request and left the count at 0. With nothing to withdraw,
    // this one reaches the platform action at once.
    Back();
    EXPECT_EQ(minimised, 1);
    Platform::Actions().moveToBackground = usual;
}

TEST_F(LobbyShell, TwoLevelsAreToldOnceAndTheLastNeedsNoMore) {
    const struct {
        const char *command, *level, *needed;
    } cases[] = {{"give Experience 70", "3", "70"}, {"give Experience 1000000", "25", "Max"}};
    // The second grant comes on top of the first, as both run in one session, so the order of the
    // cases matters.
    for (const auto& one : cases) {
        DllUtil::ExecDevConsoleCmd(one.command);
        ASSERT_TRUE(Opens<PopupLevelUp>()) << one.command;
        EXPECT_EQ(Shown<PopupLevelUp>()->level->Text(), one.level);
        EXPECT_THAT(Shown<PopupLevelUp>()->xpNeeded->Text(), testing::EndsWith(one.needed));
        EXPECT_EQ(Shown<PopupLevelUp>()->towerLifePoint->Text(), "+3.2% health");
        Back();
        Pass(4);
        // A single Back must be enough. A popup of its own for a level passed on the way would
        // have had time to open by now.
        EXPECT_TRUE(Shown<LobbyWindow>());
        EXPECT_EQ(Window().topBar->level->Text(), one.level);
    }
}

TEST_F(LobbyShell, APlayerComesBackToThePageThatHeLeftForHisMatch) {
    using enum LobbyPresenter::Page;
    DllUtil::ExecDevConsoleCmd("give skin_vevoriro_winter 1");
    Pass(1);
    // The skin given above makes sure that at(0) finds an entry; on an empty list it would throw.
    const std::uint64_t ownSkin = Session().playerManager()->GetSkins().at(0).id;
    // In training, a hero to try leads back to the shop. Without a hero, both an owned skin and
    // 0xFFFFFFFF lead to the deck. An event match leads to the events page, and with neither flag
    // set the battle page is chosen.
    const struct {
        bool isTraining, isEvent;
        std::uint64_t hero, skin;
        int page;
    } cases[] = {{true, false, 7, 12, ShopPage},
                 {true, false, 0, ownSkin, DeckPage},
                 {true, false, 0, 0xFFFFFFFF, DeckPage},
                 {false, true, 0, 0, EventsPage},
                 {false, false, 0, 0, BattlePage}};
    PlayerPrefsManager& preferences = *Session().prefsManager();
    for (const auto& one : cases) {
        preferences.SetIsTraining(one.isTraining);
        preferences.SetIsEventMatch(one.isEvent);
        preferences.SetTryHero(one.hero);
        preferences.SetTrySkin(one.skin);
        EnterAgain();
        EXPECT_EQ(Window().scrollpages->SelectedScreen(), one.page);
        EXPECT_EQ(Window().topBar->Visible(), one.page != EventsPage);
        // Entering the lobby uses these values up; otherwise the next ordinary entry would land on
        // the same page again.
        EXPECT_FALSE(preferences.IsTraining() || preferences.IsEventMatch() || preferences.TryHero());
    }
}

TEST_F(LobbyShell, TheWalletsOfferIsAnnouncedOnceADay) {
    DllUtil::ExecDevConsoleCmd("offer LootCrate");
    ASSERT_TRUE(Opens<PopupSpecialOffer>());
    Back();
    // Enters again on the same day; the time that follows lets a second popup show itself if one
    // were coming.
    EnterAgain();
    Pass(3);
    EXPECT_TRUE(Shown<LobbyWindow>());
    // The lobby is left before the clock moves on by 86400 seconds, one whole day, so the offer
    // has to be announced by the new entry.
    PluginManager::TestState();
    DllUtil::ExecDevConsoleCmd("skip 86400");
    Pass(0.1);
    PluginManager::EnterLobbyState();
    EXPECT_TRUE(Opens<PopupSpecialOffer>());
}

// A popup that opens at once keeps the pages from being laid out, and the tabs are seen around it.
TEST_F(LobbyShell, TheTabIsKnownBeforeThePagesAreLaidOut) {
    SceneObject& object = Window().Object().AddChild("pages");
    object.Add<ScrollArea>();
    auto& pages = object.Add<HorizontalScrollSnap>();
    // Borrows the real window's pages and asks for the position with no frame in between, so the
    // answer can't come from a finished layout. The expected 0.75 is where the fourth of five
    // evenly spaced pages stands: 3 of 4 steps.
    pages.SetPages(Window().scrollpages->Pages());
    pages.SetPage(LobbyPresenter::CommunityPage);
    EXPECT_FLOAT_EQ(pages.NormalizedPosition(), 0.75f);
    // The pages still belong to the window, so they are let go before the borrowing object is
    // destroyed.
    pages.SetPages({});
    object.Destroy();
}

TEST_F(LobbyShell, ThePageStaysWhenTheWindowIsResized) {
    const int width = Screen::Width(), height = Screen::Height();
    Window().SetPage(LobbyPresenter::DeckPage);
    Pass(2);
    Screen::SetSize(width, height * 3 / 4);
    Pass(1);
    EXPECT_EQ(Window().scrollpages->SelectedScreen(), LobbyPresenter::DeckPage);
    // The selected index and the page object are kept apart, so both are compared after the
    // resize.
    EXPECT_TRUE(Window().scrollpages->SelectedPage() == Window().GetCurrentPage());
    Screen::SetSize(width, height);
}

TEST_F(LobbyShell, TwentyEntriesLeaveAsMuchAsOne) {
    // Adds one for each root object and one for each component found from it, over all open
    // scenes, and pairs the sum with the number of live subscriptions.
    const auto objectsAndSubscriptions = [] {
        std::size_t components = 0;
        for (const auto& scene : Scenes::Open())
            for (const auto& root : scene->Roots()) components += 1 + root->GetAllInChildren<Component>().size();
        return std::pair(components, SubscriptionCount());
    };
    // The count starts after one repeated entry, so what is created once and then kept doesn't
    // look like a leak.
    EnterAgain();
    const auto afterOne = objectsAndSubscriptions();
    constexpr int more = 19;
    for (int entry = 0; entry < more; entry++) EnterAgain();
    // An object may be there for a moment, but nothing may stay behind each time.
    const auto afterAll = objectsAndSubscriptions();
    // One leftover for each of the 19 entries would bring the count to the first value plus 19,
    // which the strict comparison rejects; up to 18 passing objects are tolerated.
    EXPECT_LT(afterAll.first, afterOne.first + more);
    EXPECT_LT(afterAll.second, afterOne.second + more);
}

}  // namespace
}  // namespace Korrund
