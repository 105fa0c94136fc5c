/*
 * Checks the deck page from its rules up to its widgets: how cards are sorted, filled in, unlocked
 * and shared, and how the page follows. The DeckRules tests use made-up cards or bare slot
 * numbers. The DeckPage tests open the real page in the lobby, and some of them work on a
 * CardCatalogue of their own, so they can try updates without touching the player's cards. Changes
 * made through console commands take some frames to arrive, while changes made on the page are
 * checked at once.
 */
#include <gmock/gmock.h>

#include "Engine/Platform.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Runtime/collection/deck/BattleDeckPresenter.h"
#include "Tovrenn.Runtime/collection/sharing/DeckCopy.h"
#include "Tovrenn.Runtime/collection/sharing/DeckTooltipPresenter.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "Tovrenn.Runtime/lobby/LobbyPresenter.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

using testing::ElementsAre;
// One value serves two purposes: as the slot of a card it means the player does not have it, and
// in a deck it marks an empty position.
constexpr std::uint32_t notOwned = MetaDecksData::NoCard;

CardRecord MadeUpCard(EntityId id, RarityMode rarity, std::uint32_t cost, std::uint32_t slot, bool locked = false) {
    auto card = std::make_shared<MetaCard>();
    card->staticId = id, card->rarity = rarity, card->cmdPoints = cost, card->slot = slot, card->locked = locked;
    return card;
}

TEST(DeckRules, OwnedCardsComeFirstWithinACategoryAndElseOfAll) {
    using enum RarityMode;
    // Sorts six fixed cards by the given rule and joins their one-digit ids, so the whole order
    // fits in one short text.
    const auto sorted = [](const DeckComparer& rule) {
        CardRecords cards{MadeUpCard(1, Common, 9, notOwned, true),
                          MadeUpCard(2, Rare, 5, 0),
                          MadeUpCard(3, Common, 8, notOwned),
                          MadeUpCard(5, Common, 2, 1),
                          MadeUpCard(4, Common, 2, 2),
                          MadeUpCard(6, Rare, 1, notOwned)};
        // Comparer is negative when the first card goes first. Equal cards give 0 and hence false,
        // as std::sort demands.
        std::ranges::sort(cards, [&](const auto& a, const auto& b) { return rule.Comparer(*a, *b) < 0; });
        std::string ids;
        for (const CardRecord& card : cards) ids += std::to_string(card->staticId);
        return ids;
    };
    RarityComparer rarity;
    rarity.splitCategory = true;
    // Commons come first: the owned 4 and 5, equal in cost and so ordered by id, then 3 and the
    // locked 1. The rares follow, again with the owned card in front.
    EXPECT_EQ(sorted(rarity), "453126");
    rarity.sortingPositive = false;
    // Turning the direction swaps the two categories but leaves the order inside each as it was.
    EXPECT_EQ(sorted(rarity), "264531");
    EnergyComparer energy;
    energy.sortingPositive = false;
    // Without categories the owned cards of all rarities lead, the dearest first. Card 1 costs the
    // most of all but is locked, so it still ends last.
    EXPECT_EQ(sorted(energy), "245361");
}

TEST(DeckRules, OnlyNineDifferentCardsAreShared) {
    // The third list has nine entries but repeats 1. The fourth has nine different values, yet one
    // of them is an empty position.
    const std::pair<std::vector<std::uint32_t>, bool> cases[] = {{{0, 1, 2, 3, 4, 5, 6, 7, 8}, true},
                                                                 {{0, 1, 2, 3, 4, 5, 6, 7}, false},
                                                                 {{0, 1, 2, 3, 4, 5, 6, 7, 1}, false},
                                                                 {{0, 1, 2, 3, notOwned, 5, 6, 7, 8}, false}};
    for (const auto& [slots, isValid] : cases) EXPECT_EQ(IsDeckValidForSharing(slots), isValid);
}

class DeckPage : public Journey {
protected:
    // Opens the lobby, switches to the deck page and waits until it fills the screen. A fatal
    // failure here keeps the test body from running.
    void SetUp() override {
        ASSERT_TRUE(Reach("lobby") && Opens<LobbyWindow>());
        Scenes::FindComponent<LobbyWindow>()->SetPage(LobbyPresenter::DeckPage);
        ASSERT_TRUE(FramesUntil([] { return Page().isFullScreen; }));
    }
    // Looks the page up on each call, so no test holds a reference from before it was opened.
    static BattleDeck& Page() { return *Scenes::FindComponent<BattleDeck>(); }
    static ICardManager& Cards() { return *PluginManager::Instance()->CurrentSession()->cardManager(); }
    static std::size_t LockedCards() {
        return std::ranges::count_if(Page().cardCollectionWidget->Tiles(),
                                     [](const auto& tile) { return !tile->Widget().Unlocked(); });
    }
    // Runs a fixed number of frames of 0.02 seconds, for checks that something does not happen and
    // so offer no condition to wait for.
    static void Frames(int count) {
        while (count-- > 0) Engine::Frame(0.02f);
    }
    // The text of one card as Apply expects it, with an amount of 1.
    static std::string Owned(EntityId id, std::uint32_t slot, std::uint32_t level = 0) {
        return ToJson(CardData{.slot = slot, .entity = id, .level = level, .amount = 1});
    }
    static constexpr EntityId frog = 1019, heron = 1012;
};

TEST_F(DeckPage, EmptyPositionsGetTheCommonestCardsAndARefusedOneIsDropped) {
    CardCatalogue catalogue([] { return 3; });
    catalogue.Merge(*Cards().GetCardsData());
    const MetaDecksData::Deck full = Cards().GetDeckData()->Active();
    MetaDecksData::Deck deck = full;
    deck.slots[0] = deck.slots[2] = deck.slots[5] = deck.slots[6] = deck.slots[8] =
        notOwned;  // 5 and 8 want rare cards
    std::vector<std::pair<std::uint32_t, RarityMode>> asked;
    // The callback gets the proposed card and its position, and its answer decides: false for
    // position 2 refuses that card, and the position stays empty.
    catalogue.Fill(deck, [&](std::uint32_t slot, std::uint32_t position) {
        asked.emplace_back(position, Cards().GetCardsData()->FindCardBySlot(slot)->rarity);
        return position != 2;
    });
    using enum RarityMode;
    using testing::Pair;
    // Position 0 was emptied too but is never asked for, so Fill leaves it to the player.
    EXPECT_THAT(asked, ElementsAre(Pair(2, Common), Pair(5, Common), Pair(6, Common), Pair(8, Rare)));
    EXPECT_EQ(deck.slots[0], notOwned);
    EXPECT_EQ(deck.slots[2], notOwned);
    // Of the nine positions, 0 and 2 are still empty, which leaves 7.
    EXPECT_EQ(catalogue.Split(deck).deck.size(), 7u);
}

TEST_F(DeckPage, OnlyAChangeOfOneCardIsTakenAndTheLastLevelCostsNothing) {
    CardCatalogue catalogue([] { return 3; });
    // The first path names no slot, the second has no number, the third comes with broken JSON,
    // and the last names an unknown card. Each must be refused without a change.
    const std::pair<std::string, std::string> ignored[] = {{"/game/player/cards", Owned(heron, 20)},
                                                           {"/game/player/cards/-", Owned(heron, 20)},
                                                           {"/game/player/cards/20", "{\"slot\":"},
                                                           {"/game/player/cards/20", Owned(987654, 20)}};
    for (const auto& [path, json] : ignored) EXPECT_FALSE(catalogue.Apply(path, json)) << path << json;

    // The record is shared with the catalogue, so later calls of Apply show through this pointer
    // without another Find.
    const CardRecord card = catalogue.Find(heron);
    EXPECT_TRUE(catalogue.Apply("/game/player/cards/20", Owned(heron, 20)).value().wasObtained);
    EXPECT_GT(card->upgradeCardAmount, 0u);
    const auto last = static_cast<std::uint32_t>(StaticDataManager::GetCardMaxLevel(static_cast<int>(card->rarity)));
    // The card was already obtained by the first update, so a second one for it counts as a change
    // of level and not as a new card.
    EXPECT_FALSE(catalogue.Apply("/game/player/cards/20", Owned(heron, 20, last)).value().wasObtained);
    EXPECT_EQ(card->upgradeCardAmount, 0u);
}

TEST_F(DeckPage, ALeagueUnlocksForGoodAndNoneDoesDuringTheTraining) {
    // This catalogue is given 2, where the ones above are given 3; with it, even the last league
    // must leave the card locked and untouchable.
    CardCatalogue novice([] { return 2; });
    novice.Lock(StaticDataManager::Leagues().back());
    EXPECT_TRUE(novice.Find(heron)->locked && novice.Find(heron)->preventInteraction);

    // Makes sure something is locked at first; otherwise the wait for zero below would prove
    // nothing.
    EXPECT_GT(LockedCards(), 0u);
    DllUtil::ExecDevConsoleCmd("medals 9000");
    EXPECT_TRUE(FramesUntil([] { return LockedCards() == 0; }));
    DllUtil::ExecDevConsoleCmd("medals 0");
    // The count is already 0, so waiting for that would end at once. Fixed frames give the loss of
    // medals time to arrive and, wrongly, lock cards again.
    Frames(20);
    EXPECT_EQ(LockedCards(), 0u);
}

TEST_F(DeckPage, EveryHeadingBeginsARowAndARebuildMakesNoTile) {
    CardCollection& grid = *Page().cardCollectionWidget;
    const std::size_t tiles = Page().Object().GetAllInChildren<CardWidget>().size();
    CardRecords cards;
    // Five common and two epic cards. They take the ids of cards already in the grid, so the tiles
    // have real cards to show.
    for (std::uint32_t i = 0; i < 7; i++)
        cards.push_back(
            MadeUpCard(grid.Tiles()[i]->Record()->staticId, i < 5 ? RarityMode::Common : RarityMode::Epic, 1, i));
    grid.SetCards(cards);
    const auto place = [&](std::size_t index) { return grid.Tiles()[index]->Object().Place().AnchoredPosition(); };
    // A row holds four tiles, so tile 4 is the first of the second row and the difference is the
    // height of one row. Seven cards therefore fill two rows.
    const float row = place(0).y - place(4).y;
    EXPECT_FLOAT_EQ(grid.Object().Place().GetRect().height, 2 * row - grid.firstRowY);

    Page().sortingTypeBtn->onClick();  // sorts by rarity
    // The five commons take a row and one tile. The epics then start a new row under a heading of
    // 200 instead of filling up the second, so tile 5 lies straight below tile 4.
    EXPECT_EQ(place(5), place(4) - Vec2(0, row + 200));
    // Three rows now, and two headings of 200 each.
    EXPECT_FLOAT_EQ(grid.Object().Place().GetRect().height, 3 * row + 400 - grid.firstRowY);
    // Neither the smaller set of cards nor the new order may create or remove tiles; the existing
    // ones are used again.
    EXPECT_EQ(Page().Object().GetAllInChildren<CardWidget>().size(), tiles);
}

TEST_F(DeckPage, SwitchingDecksShowsTheOtherDeckAtOnce) {
    DllUtil::ExecDevConsoleCmd("give heron 1");
    ASSERT_TRUE(FramesUntil([] { return Page().GetWidgetById(heron)->Posseded(); }));
    const std::uint32_t frogSlot = Cards().GetCardData(frog)->slot, heronSlot = Cards().GetCardData(heron)->slot;
    // Equipping a card in its own place, or with an empty position, is refused, and the check
    // below shows that the deck was not touched.
    EXPECT_FALSE(Page().onEquipCard(heronSlot, heronSlot));
    EXPECT_FALSE(Page().onEquipCard(frogSlot, notOwned));
    EXPECT_FALSE(Cards().IsCardInActiveDeck(heron));

    const std::vector<Toggle*> toggles = Page().deckSelector->GetAllInChildren<Toggle>();
    // Puts the card into the last deck, which is not on screen yet, so finding it on the page
    // later proves that the page changed decks.
    ASSERT_TRUE(Cards().AddCardToDeck(heronSlot, 4, 1));
    Page().SetActiveDeckIndex(6);  // there are only five decks, so the last one is chosen
    EXPECT_TRUE(toggles[4]->IsOn());
    EXPECT_NE(Page().deckCollectionWidget->GetCardById(heron), nullptr);

    // Switches the mark off by hand. Choosing a deck beyond the end again must restore it,
    // although the last deck is already the active one.
    toggles[4]->SetOn(false);
    Page().onActiveDeck(7);
    EXPECT_TRUE(toggles[4]->IsOn());
}

TEST_F(DeckPage, TheSharedLinkHoldsTheDeckWithItsHeroFirst) {
    std::string link;
    // Replaces the platform's share action with one that keeps the link, so nothing leaves the
    // test.
    const auto usual = std::exchange(Platform::Actions().share, [&](const SharedText& text) { link = text.message; });
    Tap(&BattleDeck::shareBtn);
    Tap(&PopupTooltipDeck::linkBtn);
    // A plain EXPECT, because an ASSERT would return before the usual action is restored and leave
    // behind a callback that refers to the local link.
    EXPECT_TRUE(FramesUntil([&] { return !link.empty(); }));
    Platform::Actions().share = usual;

    const std::string start = LINK_URL() + "/deck?deep_link_value=deck&deck=";
    // Fatal on failure, since substr below throws if the link is shorter than the expected start.
    ASSERT_THAT(link, testing::StartsWith(start));
    std::vector<EntityId> deck;
    for (const MetaCard& card : Cards().GetActiveDeck()) deck.push_back(card.staticId);
    // Reads the deck back from the link. Comparing the lists in order, and not just their content,
    // is what checks that the hero stays first.
    EXPECT_EQ(ReadDeckText(link.substr(start.size())), deck);
}

}  // namespace
}  // namespace Korrund
