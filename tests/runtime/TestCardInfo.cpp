/*
 * Opens the card popup from the lobby with various options and compares which of its buttons are
 * visible. A popup lives in the fixture's slot, which has to be emptied before the next one is
 * shown, or the checks could read the previous popup. The last test skips the popup and shows the
 * reveal of an upgrade directly.
 */
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Tovrenn.Runtime/collection/card/CardInfoPresenter.h"
#include "Tovrenn.Runtime/collection/card/CardUpgradePresenter.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

class CardInfo : public Journey {
protected:
    void SetUp() override { ASSERT_TRUE(Reach("lobby") && Opens<LobbyWindow>()); }

    // The visible buttons of the popup, once it has opened.
    std::string Offered() {
        // Keeps a popup that never opened apart from one that opened without buttons, which gives
        // an empty string.
        if (!Opens<PopupCardInfo>()) return "no popup";
        const Ref<PopupCardInfo> popup = Shown<PopupCardInfo>();
        std::string names;
        for (const auto& button : {popup->selectBtn, popup->tryBtn, popup->buyBtn, popup->upgradeBtn})
            if (button->Object().IsActive()) names += button->Object().Name() + " ";
        return names;
    }

    PopupSlot slot;
};

TEST_F(CardInfo, AnotherPlayersCardIsReadOnly) {
    for (const EntityId id : StaticDataManager::Cards()) {
        SCOPED_TRACE(id);
        // Levels start at 0 in the data and at 1 on the screen, so level 2 reads "Level 3".
        ShowCardAtLevel(slot, ScreenContext(Views()), id, 2, 5);
        ASSERT_EQ(Offered(), "");
        const Ref<PopupCardInfo> popup = Shown<PopupCardInfo>();
        EXPECT_EQ(popup->cardLevel->Text(), "Level 3");
        EXPECT_FALSE(popup->CardStats()->empty());
        EXPECT_FALSE(popup->copies->Object().IsActive());
        EXPECT_LT(popup->body->preferred.y, 1400);
        slot.Dispose();
    }
}

TEST_F(CardInfo, AnIdThatIsNoCardStillOpensAPopupThatCanBeClosed) {
    // Both permissions are given, so the missing buttons are due to the unknown id alone.
    ShowCardInfo(slot, Context(), 999999, {.AllowSelection = true, .AllowUpgrade = true});
    ASSERT_EQ(Offered(), "");
    Shown<PopupCardInfo>()->Back();
    EXPECT_TRUE(FramesUntil([&] { return slot.IsEmpty(); }));
}

TEST_F(CardInfo, AHeroOnSaleOffersATrialAndAPurchaseOnlyWithTheShop) {
    EntityId hero = 0;
    const EntityId league = Session().playerManager()->GetPlayerData()->leagueId;
    for (const EntityId id : Session().shopManager()->GetShopEntriesForLeague(league, "", true)) {
        const EntityId item = StaticDataManager::GetEntityComponent<GShopEntry>(id)->item;
        // A hero is recognised by rarity 4, and the last one found in the shop is used. Entries
        // that sell something other than a card have no GCard and are skipped.
        if (const GCard* card = StaticDataManager::GetEntityComponent<GCard>(item); card && card->rarity == 4)
            hero = item;
    }
    ShowCardInfo(slot, Context(), hero, {.AllowSelection = true});
    EXPECT_EQ(Offered(), "tryBtn buyBtn ");
    slot.Dispose();
    // A trial is allowed here, yet without the shop it isn't offered either. Above, the hero gets
    // its trial button without AllowTry.
    ShowCardInfo(slot, Context(), hero, {.AllowTry = true, .withShop = false});
    EXPECT_EQ(Offered(), "");
}

TEST_F(CardInfo, ARefusedUpgradeClosesItsReveal) {
    const MetaCard card = Session().cardManager()->GetActiveDeck().back();
    // With too few copies the upgrade is bound to be refused, and the reveal has to close without
    // any input.
    ASSERT_LT(card.amount, card.upgradeCardAmount);
    slot.Show(std::make_shared<CardUpgradePresenter>(Context(), card, std::vector<CardStat>()));
    EXPECT_TRUE(FramesUntil([&] { return slot.IsEmpty(); }));
}

}  // namespace
}  // namespace Korrund
