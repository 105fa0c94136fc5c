/*
 * Follows the popups that present rewards and checks their order, their texts and the amounts they
 * claim. Grant starts a reveal with a ready result, and Watch presses back until the closing
 * callback has set the shared flag, noting each new thing on top. Most tests compare that list of
 * notes with the expected one. Others leave the popup open and compare its cards with the player's
 * data or the static data.
 */
#include <gmock/gmock.h>

#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Runtime/collection/heroes/PopupNewHero.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/progression/chests/reveals/ItemViews.h"
#include "Tovrenn.Runtime/progression/chests/reveals/PopupChestOpen.h"
#include "Tovrenn.Runtime/progression/chests/reveals/PopupRewardNewCard.h"
#include "Tovrenn.Runtime/ui/chests/PopupChestInfo.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {
namespace {

using testing::ElementsAre;

class Reveals : public LobbyVisit {
protected:
    // Members are destroyed in reverse order, so the slot would outlive the flag and the callback
    // declared after it. Disposing of it here ends the popup while both still exist.
    ~Reveals() override { slot.Dispose(); }

    static EntityId Id(const std::string& name) {
        for (const EntityId card : StaticDataManager::Cards())
            if (StaticDataManager::GetEntity(card)->name == name) return card;
        // A misspelt name ends the test here instead of passing an invalid id on to a popup.
        throw Error("there is no card " + name);
    }

    // Presses the back key until `closed` is set, and returns what was shown.
    std::vector<std::string> Watch() {
        std::vector<std::string> seen;
        std::string last;
        // The limit of 200 presses turns a reveal that does not close into a failed check instead
        // of an endless loop.
        for (int press = 0; press < 200 && !closed; press++) {
            const std::string now = OnTop();
            // The same text seen on several presses in a row is noted once, and moments with
            // nothing on top are skipped. A text that returns after a different one is noted
            // again, as with a chest before and after a new card.
            if (!now.empty() && std::exchange(last, now) != now) seen.push_back(now);
            Back();
            Pass(0.1);
        }
        EXPECT_TRUE(closed);
        return seen;
    }
    static std::string OnTop() {
        const auto drawn = [](ItemsView& view) {
            // The items are filled in only for the closing overview, so until then the name of the
            // single item is used.
            if (view.items.Count() > 0) return "all " + std::to_string(view.items.Count());
            return view.itemName->Object().IsActive() ? view.itemName->Object().Get<Label>()->Text() : "";
        };
        // The order matters: a new card or a hero is shown while the chest may still be open
        // beneath, so these two are asked for first.
        if (Shown<PopupRewardNewCard>()) return "new card";
        if (Shown<PopupNewHero>()) return "hero";
        if (const auto chest = Shown<PopupChestOpen>()) return "chest of " + std::to_string(chest->cards.Count());
        if (const auto fortune = Shown<PopupFortuneChestOpen>()) return "fortune: " + drawn(*fortune);
        return Shown<PopupRewardSequence>() ? drawn(*Shown<PopupRewardSequence>()) : "";
    }
    std::vector<std::string> Grant(const std::optional<RewardResult>& result) {
        // Without the reset a second grant in the same test would end Watch before its first
        // press.
        closed = false;
        ShowGrant(
            slot, Context(), [result](const auto& granted) { granted(result); }, {}, close);
        return Watch();
    }

    static constexpr EntityId gold = StaticDataManager::GoldId;
    PopupSlot slot;
    bool closed = false;
    const std::function<void()> close = [this] { closed = true; };
};

TEST_F(Reveals, ItemsComeFirstThenChestsThenHeroesAndANewCardIsAnnouncedOnce) {
    const RewardItem owl{Id("card_owl"), 1}, frog{Id("card_frog"), 3}, duck{Id("card_duck"), 2};
    const EntityId mossy = StaticDataManager::CommonChestId;
    // The hero is left out of the items at first and comes last, so the overview counts three:
    // gold, frog and duck. The owl is announced in the first chest but not in the second, where it
    // is no longer new.
    EXPECT_THAT(Grant(RewardResult{.items = {{Id("card_volt"), 1}, {gold, 50}, frog, duck},
                                   .chests = {{mossy, {owl}}, {mossy, {frog, owl}}}}),
                ElementsAre("Gold", "Pond Hoppers", "Duckling Parade", "all 3", "chest of 1", "new card", "chest of 1",
                            "chest of 2", "hero"));
    EXPECT_THAT(Grant(RewardResult{.items = {{gold, 50}, frog}, .chests = {}}), testing::SizeIs(2)) << "no overview";

    // A card that he already has by now, as from a crate or a late video
    ASSERT_TRUE(DllUtil::ExecDevConsoleCmd("give card_owl 1"));
    Pass(0.1);
    // The owl is already in his collection when the reveal starts, yet it is still expected to be
    // announced. KnownCards::After gets the same grant, so the cards in it can be told from those
    // he had before.
    const RewardResult late{.items = {}, .chests = {{mossy, {owl, frog}}}};
    closed = false;
    ShowRewardSequence(slot, Context(), late, KnownCards::After(Context(), late), false, close);
    EXPECT_THAT(Watch(), ElementsAre("chest of 2", "new card", "chest of 2"));
}

TEST_F(Reveals, AFortuneChestDrawsOnlyItsCards) {
    const auto* league = StaticDataManager::GetEntityComponent<GMatchLeague>(Player().leagueid);
    // The league names a shop entry, and the chest itself is the item of that entry.
    const EntityId wishing = StaticDataManager::GetEntityComponent<GShopEntry>(league->fortuneChest)->item;
    // The gold has no draw of its own but is counted in the overview: frog, gold and duck make
    // three.
    EXPECT_THAT(Grant(RewardResult{wishing, {{Id("card_frog"), 3}, {gold, 50}}, {{wishing, {{Id("card_duck"), 2}}}}}),
                ElementsAre("fortune: Pond Hoppers", "fortune: Duckling Parade", "fortune: all 3"));
}

TEST_F(Reveals, NothingToShowEndsThem) {
    EXPECT_THAT(Grant(std::nullopt), testing::IsEmpty());
    EXPECT_THAT(Grant(RewardResult()), testing::IsEmpty());
    // A chest without items is still shown, unlike a result that has neither items nor chests.
    EXPECT_THAT(Grant(RewardResult{.items = {}, .chests = {{StaticDataManager::CommonChestId, {}}}}),
                ElementsAre("chest of 0"));

    closed = false;
    const RewardResult loose{.items = {{gold, 5}}, .chests = {}};
    ShowChestGrant(
        slot, Context(), "", [&](const auto& granted) { granted(loose); }, close);
    // Items that come without a chest are shown here as the content of one.
    EXPECT_THAT(Watch(), ElementsAre("chest of 1"));
}

TEST_F(Reveals, AChestAddsExactlyTheItemsThatItShows) {
    ASSERT_TRUE(DllUtil::ExecDevConsoleCmd("chest 3 MoonlitChest"));
    Pass(0.1);
    const auto balance = [this](EntityId id) {
        const auto card = std::ranges::find(Player().cards, id, &CardData::entity);
        // Gold is kept apart from the cards, and a card that he does not own counts as 0.
        return id == gold ? Player().gold : card == Player().cards.end() ? 0 : static_cast<int>(card->amount);
    };
    // The amounts have to be noted before the slot is opened, because the opening changes them.
    std::map<EntityId, int> before{{gold, balance(gold)}};
    for (const EntityId card : StaticDataManager::Cards()) before[card] = balance(card);

    ShowSlotOpening(slot, Context(), 3, close);
    ASSERT_TRUE(Opens<PopupChestOpen>());
    Rows<ChestCardWidget>& cards = Shown<PopupChestOpen>()->cards;
    ASSERT_EQ(cards.Count(), 7u);
    for (std::size_t index = 0; index < cards.Count(); index++) {
        const ChestCardWidget& card = cards.At(index);
        const std::string rise = std::to_string(balance(card.Id()) - before[card.Id()]);
        // The amount must follow directly after x or > and be followed by a space or the end. A
        // rise of 3 thus matches x3 but neither x13 nor x30.
        EXPECT_THAT(card.cardAmount->Text(), testing::ContainsRegex("[x>]" + rise + "($| )"));
        if (card.Id() == gold) continue;
        // The bar has not counted up yet and still stands at the amount from before the opening.
        EXPECT_EQ(card.collector->GetValue(), static_cast<float>(before[card.Id()]));
    }
}

TEST_F(Reveals, AFortuneOfferShowsItsPossibleCardCounts) {
    const auto list = std::ranges::find(Player().offers, "dyncard", &SpecialOffersData::type);
    ASSERT_NE(list, Player().offers.end());
    // This is a copy, so the sorting below does not disturb the player's own offer.
    SpecialOffer offer = list->entries.at(0);
    std::ranges::sort(offer.cards, {}, &DynamicCardData::amount);
    ASSERT_EQ(offer.cards.size(), 4u);
    ASSERT_TRUE(DllUtil::ExecDevConsoleCmd(R"(player {"gems": 100000, "gold": 100000})"));

    ShowFortuneChestOffer(slot, Context(), offer.guid, close);
    ASSERT_TRUE(Opens<PopupChestInfo>());
    // Two of the four cards are given. The lowest total joins the two smallest amounts and the
    // highest the two largest: amounts of 2, 4, 6 and 10 would show a range from 6 to 16.
    EXPECT_EQ(Shown<PopupChestInfo>()->totalCard->Text(), FormatRange({offer.cards[0].amount + offer.cards[1].amount,
                                                                       offer.cards[2].amount + offer.cards[3].amount}));
    Tap(&PopupChestInfo::buyBtn);
    ASSERT_TRUE(FramesUntil([this] { return closed; }));
    EXPECT_TRUE(Opens<PopupFortuneChestOpen>());
}

TEST_F(Reveals, AChestIsAnnouncedInTheSizeOfThePlayersLeagueOrOfTheOneThatItBelongsTo) {
    const EntityId chest = StaticDataManager::GetEntityIdFromName("ErrandChest"), first = Player().leagueid;
    ASSERT_TRUE(DllUtil::ExecDevConsoleCmd("give Medals 2100"));
    Pass(0.2);
    // If the league had not changed, both cases below would expect the same size and prove
    // nothing.
    ASSERT_NE(Player().leagueid, first);
    for (const auto& [options, league] :
         {std::pair{ChestInfoOptions(), Player().leagueid}, {ChestInfoOptions{.leagueId = first}, first}}) {
        ShowChestInfo(slot, Context(), chest, options);
        ASSERT_TRUE(Opens<PopupChestInfo>());
        // The expected range is worked out from the static data for the league of the case: the
        // player's present one by default, or the one named in the options.
        const ChestContents contents = ChestContents::Of(StaticDataManager::GetChestForLeague(chest, league));
        EXPECT_EQ(Shown<PopupChestInfo>()->totalCard->Text(), FormatRange(contents.cards));
        // The next round must not find this popup and take it for its own.
        slot.Dispose();
    }
}

}  // namespace
}  // namespace Korrund
