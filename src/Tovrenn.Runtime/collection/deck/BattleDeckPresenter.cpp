/*
 * Joins the deck page with the player's cards, decks and league. Opening the page builds a new
 * catalogue, merges the owned cards, marks offers and locks, completes the active deck and hands
 * the lists to the view; only then are the listeners connected. Later card reports update the
 * shared records at once, while bigger work is noted in dirty flags that the view's update works
 * off. A swap goes to the card manager first and then into the two shared lists, so that a deck
 * report that matches them needs no rebuild.
 */
#include "Tovrenn.Runtime/collection/deck/BattleDeckPresenter.h"

#include <algorithm>

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Preferences.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/collection/heroes/OwnHero.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

constexpr std::size_t cardsBesideTheHero = 8;

// Fills the page without a player. The first 14 cards get slots 0 to 13 and the rest are locked.
// Eight of them become the deck, so slots 8 to 13 stay in the collection among the locked cards.
void ShowMadeUpCards(BattleDeck& page) {
    const CardCatalogue catalogue([] { return 0; });
    auto others = std::make_shared<CardRecords>(catalogue.Split({}).collection);
    for (std::uint32_t slot = 0; slot < others->size(); slot++) {
        MetaCard& card = *(*others)[slot];
        card.locked = slot >= 14;
        // With 3 copies for each slot number, slot 6 has 18 of the 20 copies and slot 7 has 21, so
        // the page shows cards on both sides of the goal.
        if (!card.locked) card.slot = slot, card.amount = 3 * slot, card.upgradeCardAmount = 20;
    }
    const auto deck = std::make_shared<CardRecords>(others->begin(), others->begin() + cardsBesideTheHero);
    others->erase(others->begin(), others->begin() + cardsBesideTheHero);
    page.SetActiveDeckIndex(1);
    page.SetActiveDeck(deck);
    page.SetCardCollection(others);
    for (const EntityId id : StaticDataManager::Cards())
        if (IsHero(*catalogue.Find(id))) page.heroPortrait->SetHeroData(HeroData::Of(id));
    page.newHeroCount->SetNumber(1);
    page.OnPageFullScreen();
}

}  // namespace

FAKE_PRESENTER(BattleDeck, ShowMadeUpCards)

BattleDeckPresenter::BattleDeckPresenter(const ScreenContext& context) : ObserverPresenter(context) {
    shouldStack = false;
}

void BattleDeckPresenter::Setup() {
    Observe("/game/player/mastery*", &BattleDeckPresenter::OnDeckChanged);
    // Assigned rather than connected, because the page needs the answer before it moves cards. It
    // captures this presenter and isn't part of untilDisposed, so OnDisposing clears it.
    view->onEquipCard = [this](std::uint32_t deckCard, std::uint32_t other) {
        return ReplaceDeckCard(deckCard, other);
    };
    untilDisposed += view->onCardSelected.Connect([this](EntityId id) { OnCardSelected(id); });
    for (auto* wish : {&view->onInfoCard, &view->onUpgradeCard, &view->onPurchaseCard})
        untilDisposed += wish->Connect([this](EntityId id) { ShowCard(id); });
    untilDisposed += view->onHeroInfo.Connect([this] {
        if (activeHero_) ShowCard(activeHero_->staticId);
    });
    untilDisposed += view->onSelectHero.Connect([this] { ShowHeroSelection(popup_, Context()); });
    untilDisposed += view->onActiveDeck.Connect([this](int number) { SetActiveDeck(number); });
    untilDisposed += view->onEmotes.Connect([this] { ShowEmoteDeck(popup_, Context()); });
    untilDisposed += view->onTowers.Connect([this] { ShowTowers(popup_, Context()); });
    untilDisposed += view->onTraining.Connect([this] { OnTraining(); });
    untilDisposed += view->onShareDeck.Connect([this](Vec2 position) { OnShareDeck(position); });
}

// The order matters. Merge tells which cards are owned, and the offers, the locks and the filling
// of the deck depend on it. The fingerprint is taken after the deck was completed, so cards filled
// in here aren't reported as a change.
void BattleDeckPresenter::OnViewOpened() {
    catalogue_.emplace([this] { return Session().questManager()->GetTrainingProgress(); });
    if (const MetaCardsData* owned = Cards().GetCardsData()) catalogue_->Merge(*owned);
    UpdateOffers();
    if (const std::optional<EntityId> league = League()) catalogue_->Lock(*league);
    RebuildActiveDeck();
    PushViewData();
    deckHash_ = DeckFingerprint();

    untilClosed += Session().playerManager()->ListenPlayerChanges([this] { CheckLeague(); });
    untilClosed += Cards().ListenCardChanges(
        [this](const std::string& path, const std::string& json) { OnCardChanged(path, json); });
    untilClosed += Cards().ListenDeckChanges([this] { OnDeckChanged(); });
    untilClosed += view->onPageMoveOut.Connect([this] { ReportDeckChange(); });
    untilClosed += view->onUpdate.Connect([this] {
        if (view->isVisible) Refresh();
    });
}

void BattleDeckPresenter::OnDisposing() {
    if (view) view->onEquipCard = nullptr;
    ObserverPresenter::OnDisposing();
    Preferences::Save();  // saves which cards were reported to analytics
}

std::optional<EntityId> BattleDeckPresenter::League() const {
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    return player ? std::optional<EntityId>(player->leagueId) : std::nullopt;
}

// --- contents

void BattleDeckPresenter::Refresh() {
    // Each flag is cleared before its work, so a change noted during that work isn't lost. Sorting
    // comes last, when the lists are up to date.
    if (std::exchange(dirty_, false)) {
        RebuildActiveDeck();
        PushViewData();
    }
    if (std::exchange(dirtyOffers_, false)) UpdateOffers();
    if (std::exchange(dirtySorting_, false)) view->RefreshSorting();
}

void BattleDeckPresenter::RebuildActiveDeck() {
    const MetaDecksData* decks = Cards().GetDeckData();
    if (!decks) return;
    // Set before Fill, whose callback names the deck by this number.
    lastActiveDeck_ = decks->activeDeck;
    // A copy: Fill writes the accepted cards into it, so Split shows them without waiting for new
    // deck data.
    MetaDecksData::Deck deck = decks->Active();
    catalogue_->Fill(deck, [this](std::uint32_t slot, std::uint32_t position) {
        return Cards().AddCardToDeck(slot, lastActiveDeck_, position);
    });
    CardCatalogue::Lists lists = catalogue_->Split(deck);
    activeHero_ = lists.hero;
    *activeDeck_ = std::move(lists.deck);
    *cardCollection_ = std::move(lists.collection);
}

void BattleDeckPresenter::PushViewData() {
    view->SetActiveDeckIndex(static_cast<int>(lastActiveDeck_));
    view->SetActiveDeck(activeDeck_);
    view->SetCardCollection(cardCollection_);
    const bool isTrained = Session().questManager()->IsTrainingCompleted();
    for (const auto& button : {view->trainingBtn, view->towersBtn, view->emotesBtn, view->shareBtn})
        button->Object().SetActive(isTrained);
    ShowHeroPortrait();
}

void BattleDeckPresenter::ShowHeroPortrait() {
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    if (!activeHero_ || !player) return;
    const EntityId id = activeHero_->staticId;
    view->heroPortrait->SetHeroData(OwnHeroPortrait(Cards(), *player, id, Cards().GetActiveSkin(id)));
}

void BattleDeckPresenter::UpdateOffers() {
    const std::optional<EntityId> league = League();
    if (!league) return;
    const CardRecords offered =
        catalogue_->Offer(Session().shopManager()->GetShopEntriesForLeague(*league, "", true), *league);
    for (const CardRecord& card : offered) view->RefreshCard(card->staticId);
    view->newHeroCount->SetNumber(static_cast<int>(offered.size()));
}

// --- changes from outside

void BattleDeckPresenter::OnCardChanged(const std::string& path, const std::string& json) {
    const std::optional<CardCatalogue::Change> change = catalogue_->Apply(path, json);
    if (!change) return;
    const MetaCard& card = *change->card;
    view->RefreshCard(card.staticId);
    // A new level moves the card only when the page is sorted by level. A card just obtained can
    // move under other rules too, so it sets the flag below in any case.
    if (change->hasNewLevel && dynamic_cast<const LevelComparer*>(view->CurrentComparer())) dirtySorting_ = true;
    if (!change->wasObtained) return;
    dirtySorting_ = true;
    if (IsSet(card.offerId)) dirtyOffers_ = true;
    // With fewer than eight cards the deck has a gap, and the rebuild lets Fill put an owned card
    // there. Heroes never fill gaps.
    if (!IsHero(card) && activeDeck_->size() < cardsBesideTheHero) dirty_ = true;
}

// The page already shows the player's own swaps. It isn't rebuilt for them, so that the cards don't jump.
void BattleDeckPresenter::OnDeckChanged() {
    // The mastery observer is set up before the page opens, when there is no catalogue yet.
    if (!IsPresenting() || !catalogue_) return;
    const std::vector<EntityId> reported = ActiveDeck();
    if (reported.empty()) return;
    // The hero is replaced before the comparison below, so on a full-screen page a new hero alone
    // redraws the portrait and doesn't cause a rebuild.
    activeHero_ = catalogue_->Find(reported.front());
    ShowHeroPortrait();
    const MetaDecksData* decks = Cards().GetDeckData();
    // After a swap made here both lists agree and nothing is rebuilt. A different card or order,
    // another active deck or a page that isn't full screen leads to a rebuild.
    if (!view->isFullScreen || reported != ShownDeck() || (decks && decks->activeDeck != lastActiveDeck_))
        dirty_ = true;
}

void BattleDeckPresenter::CheckLeague() {
    const std::optional<EntityId> league = League();
    if (!league || std::exchange(lastLeague_, *league) == *league) return;
    UpdateOffers();
    const CardRecords unlocked = catalogue_->Unlock(*league);
    for (const CardRecord& card : unlocked) view->RefreshCard(card->staticId);
    if (!unlocked.empty()) view->RefreshSorting();
}

// --- actions of the player

void BattleDeckPresenter::SetActiveDeck(int number) {
    if (!IsPresenting() || !catalogue_) return;
    if (!Cards().SetActiveDeck(static_cast<std::uint32_t>(number)))
        return view->SetActiveDeckIndex(static_cast<int>(lastActiveDeck_));
    RebuildActiveDeck();
    PushViewData();
}

bool BattleDeckPresenter::ReplaceDeckCard(std::uint32_t deckCard, std::uint32_t collectionCard) {
    const MetaDecksData* decks = Cards().GetDeckData();
    const auto leaving = std::ranges::find(*activeDeck_, deckCard, &MetaCard::slot);
    if (!decks || leaving == activeDeck_->end()) return false;
    // The position in the deck isn't the index in the row, which skips empty positions.
    const auto& slots = decks->decks.at(lastActiveDeck_).slots;
    // For slots 4, 12, NoCard, 7 the row holds the cards 12 and 7, so the card in slot 7 has index
    // 1 there but position 3 in the deck. A slot that isn't found gives the size of the list and
    // is refused below.
    const auto position = static_cast<std::uint32_t>(std::ranges::find(slots, deckCard) - slots.begin());
    if (position == slots.size() || !Cards().AddCardToDeck(collectionCard, lastActiveDeck_, position)) return false;
    const auto coming = std::ranges::find(*cardCollection_, collectionCard, &MetaCard::slot);
    // The records change places in the lists as they do on the tiles. ShownDeck then gives the new
    // order, which OnDeckChanged compares with the reported one.
    if (coming != cardCollection_->end()) std::iter_swap(leaving, coming);
    return true;
}

void BattleDeckPresenter::ShowHero(EntityId id) {
    ShowHeroSelection(popup_, Context(), id);
}

void BattleDeckPresenter::OnCardSelected(EntityId id) {
    const CardRecord card = catalogue_->Find(id);
    // Clearing the mark in the shared record makes MarkCardAsOld go out once for a new card,
    // however often it is tapped.
    if (card && std::exchange(card->isNew, false)) Cards().MarkCardAsOld(id);
}

void BattleDeckPresenter::OnTraining() {
    if (IsPresenting() && Session().questManager()->IsTrainingCompleted()) ShowTraining(popup_, Context());
}

void BattleDeckPresenter::ShowCard(EntityId id) {
    const CardRecord card = catalogue_->Find(id);
    if (!card) return;
    const bool isHero = IsHero(*card);
    // Captured by value, since the popup may call it after this method has returned. A hero puts
    // on the skin; for another card the page starts Editing and the skin is ignored.
    const auto equip = [this, id, isHero](std::uint32_t skinId) {
        isHero ? WearSkin(id, skinId) : view->EquipCard(id);
    };
    ShowCardInfo(cardInfo_, Context(), id,
                 {.AllowSelection = true,
                  .AllowUpgrade = true,
                  .SelectedSkinId = isHero ? Cards().GetActiveSkin(id) : ICardManager::NoSkin,
                  .onEquipCard = equip,
                  .offer = CardOffer{card->offerId, card->price}});
}

void BattleDeckPresenter::WearSkin(EntityId heroId, std::uint32_t skinId) {
    const auto* skin = StaticDataManager::GetEntityComponent<GCardSkin>(skinId);
    const bool suitsHim = skinId == ICardManager::NoSkin || (skin && skin->card == heroId);
    if (!suitsHim || Cards().IsCardActiveSkin(heroId, skinId)) return;
    Session().prefsManager()->SetLastSkinForHero(skinId, heroId);
    Cards().EquipSkin(skinId, lastActiveDeck_, {});
}

// --- sharing the deck

std::vector<EntityId> BattleDeckPresenter::ShownDeck() const {
    std::vector<EntityId> ids;
    if (activeHero_) ids.push_back(activeHero_->staticId);
    for (const CardRecord& card : *activeDeck_) ids.push_back(card->staticId);
    return ids;
}

std::vector<EntityId> BattleDeckPresenter::ActiveDeck() const {
    std::vector<EntityId> ids;
    for (const MetaCard& card : Cards().GetActiveDeck()) ids.push_back(card.staticId);
    return ids;
}

// Order and levels count: the values 2 and 3 give (487 * 31 + 2) * 31 + 3 = 468072, in reverse
// 468102. So an upgrade of a deck card is a change as well, while a new skin isn't. Overflow wraps
// around, which is well defined for unsigned numbers.
std::uint32_t BattleDeckPresenter::DeckFingerprint() const {
    std::uint32_t hash = 487;
    const auto add = [&hash](auto value) { hash = hash * 31 + static_cast<std::uint32_t>(value); };
    for (const CardRecord& card : *activeDeck_) add(card->staticId), add(card->level);
    if (activeHero_) add(activeHero_->staticId);
    return hash;
}

void BattleDeckPresenter::ReportDeckChange() {
    const std::uint32_t hash = DeckFingerprint();
    // The new fingerprint is stored in any case, so the same deck isn't reported twice when the
    // page is left again.
    if (std::exchange(deckHash_, hash) == hash || !activeHero_) return;
    Params deck{{"card_0", std::to_string(activeHero_->staticId)}};
    for (int number = 1; const CardRecord& card : *activeDeck_) {
        const std::string key = "card_" + std::to_string(number++);
        deck.Set(key, std::to_string(card->staticId)).Set(key + "_level", card->level);
    }
    if (!activeDeck_->empty()) deck.Set("cost_of_deck", static_cast<double>(AverageEnergy(*activeDeck_)));
    deck.Set("hero_skin_id", std::to_string(Cards().GetActiveSkin(activeHero_->staticId)));
    AnalyticsManager::LogEvent("deck_changed", deck);
}

}  // namespace Korrund
