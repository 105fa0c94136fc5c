/*
 * Opens popups over the lobby and checks what they show, when they let themselves be closed and
 * what the servers know afterwards. SetUp goes to the lobby first, because the popups need a
 * session and the lobby is the view they return to. A popup is put into the slot, Opens waits for
 * it and Shown returns it. Achievements and the user version change when the servers have
 * answered, so tests run frames until they do.
 */
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/collection/heroes/PopupMasteryInfo.h"
#include "Tovrenn.Runtime/collection/heroes/PopupNewHero.h"
#include "Tovrenn.Runtime/collection/heroes/PopupXpBooster.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/ui/popups/PopupMail.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

class HeroPopups : public Journey {
protected:
    void SetUp() override { ASSERT_TRUE(Reach("lobby") && Opens<LobbyWindow>()); }

    PopupSlot slot;
};

TEST_F(HeroPopups, OnlyAHeroBringsAMissionAndASkinHasItsOwnWords) {
    for (const auto& [assetId, isSkin] : {std::pair("ghost", false), std::pair("ghost_moon", true)}) {
        ShowNewHero(slot, Context(), assetId, isSkin);
        ASSERT_TRUE(Opens<PopupNewHero>());
        const Ref<PopupNewHero> popup = Shown<PopupNewHero>();
        EXPECT_EQ(popup->newMission->IsActive(), !isSkin);
        // A skin hides the picture of the class but keeps its name, as the next expectation holds
        // for both rounds.
        EXPECT_EQ(popup->classImage->Object().IsActive(), !isSkin);
        EXPECT_EQ(popup->heroClass->Object().Get<Label>()->Text(), "Shadow");
        // Empties the slot, so that the next round finds its own popup and not this one.
        slot.Dispose();
    }
}

TEST_F(HeroPopups, MasteryIsExplainedToItsLastPageAndClosesOnceTheServersKnow) {
    bool isClosed = false;
    ShowMasteryInfo(slot, Context(), [&] { isClosed = true; });
    ASSERT_TRUE(Opens<PopupMasteryInfo>());
    const Ref<PopupMasteryInfo> popup = Shown<PopupMasteryInfo>();
    EXPECT_EQ(popup->amount->Text(), "1");
    for (std::size_t page = 0; page < 2; page++) {
        // Back must not close the popup on either page, since the player should get to the last
        // one.
        popup->Back();
        EXPECT_TRUE(popup->IsOpened() && popup->pages[page]->IsActive() && !popup->closeButton->Object().IsActive());
        popup->nextPageButton->onClick();
    }
    EXPECT_TRUE(popup->closeButton->Object().IsActive() && !popup->nextPageButton->Object().IsActive());
    popup->closeButton->onClick();
    // The click just starts the closing: the popup stays open without reacting to input until the
    // servers have the achievement, and then the callback runs.
    EXPECT_TRUE(popup->IsOpened() && !popup->Interactable());
    ASSERT_TRUE(FramesUntil([&] { return isClosed; }));
    EXPECT_TRUE(Session().questManager()->IsAchievementCompleted("XPBooster"));
}

TEST_F(HeroPopups, AnOlderAccountIsToldOfTheBoostersOnce) {
    // Makes an account that has finished the introduction to masteries but still has user version
    // 1, so the notice about boosters is due.
    for (const char* name : {"FtueComplete", "FtueHeroMastery"})
        Session().questManager()->SetAchievementCompleted(name, {});
    ASSERT_TRUE(FramesUntil([] { return Session().questManager()->IsAchievementCompleted("FtueHeroMastery"); }));
    Session().playerManager()->SetUserVersion(1);
    ShowBadgeInfo(slot, Context(), 0, 0, "mastery_badge_1");  // makes the lobby check its notices
    ASSERT_TRUE(FramesUntil([] { return Views().ActiveView() != Scenes::FindComponent<LobbyWindow>(); }));
    // The badge popup has to go before the mail can open.
    slot.Dispose();
    ASSERT_TRUE(Opens<PopupMail>());
    EXPECT_EQ(Shown<PopupMail>()->text->Text(), Text("popup_reward_xpboost"));
    // The version rises to 2 after the mail is closed, not when it opens. This keeps the notice to
    // a single showing, and a player who leaves with the mail open hasn't used it up.
    EXPECT_EQ(Session().playerManager()->GetUserVersion(), 1);
    Shown<PopupMail>()->Back();
    EXPECT_TRUE(FramesUntil([] { return Session().playerManager()->GetUserVersion() == 2 && Shown<LobbyWindow>(); }));
}

TEST_F(HeroPopups, TheFirstBoosterAmountIsShownAtOnce) {
    // A presenter that adds nothing of its own, so the first amount is the one the test sets.
    struct Plain : PopupPresenter<PopupXpBooster> {
        Plain() : PopupPresenter(HeroPopups::Context()) {}
    };
    slot.Show(std::make_shared<Plain>());
    ASSERT_TRUE(Opens<PopupXpBooster>());
    const Ref<PopupXpBooster> popup = Shown<PopupXpBooster>();
    // The first amount is shown directly. The second becomes the target, and as no frame runs in
    // between, the shown value is still 100.
    popup->SetXpBoostAmount(100);
    popup->SetXpBoostAmount(150);
    EXPECT_EQ(popup->xpAmount->GetValue(), 100);
    EXPECT_EQ(popup->xpAmount->GetTargetValue(), 150);
}

}  // namespace
}  // namespace Korrund
