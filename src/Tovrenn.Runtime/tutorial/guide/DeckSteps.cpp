/*
 * Guides the player through upgrading a card, putting a card into the deck and getting a second
 * hero, by moving the highlight over the deck page and the popups opened from it. DeckState turns
 * page selections and the polled state of the page into OnStateEnter and OnStateExit. CardStep
 * builds on this to point first to a card and then to a button; its subclasses decide which ones,
 * and what completes the step. BuyHero works on DeckState directly and also watches the player's
 * gems and new cards.
 */
#include "Tovrenn.Runtime/tutorial/guide/DeckSteps.h"

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Engine/Engine.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/collection/card/PopupCardInfo.h"
#include "Tovrenn.Runtime/collection/card/PopupCardUpgrade.h"
#include "Tovrenn.Runtime/collection/heroes/PopupHeroSelection.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/lobby/LobbyWindow.h"
#include "Tovrenn.Runtime/lobby/battle/BattleView.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/TutorialRoad.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Korrund::Guide {

constexpr float scrollEvery = 2;  // seconds; brings back a card that the player has scrolled away

void DeckState::OnPageSelected(IPage& page) {
    constexpr int deckTab = 1;
    auto* selected = dynamic_cast<BattleDeck*>(&page);
    isOnBattleDeck_ = selected;
    // Leaving first, even if the deck page is selected again in the same state, makes OnStateEnter
    // run anew and restore the highlight.
    SwitchState(std::nullopt);
    if (!selected) return HighlightTab(deckTab);
    deck = selected;
    SwitchState(deck->ActiveState());
}

void DeckState::OnUpdate() {
    // The page's state is polled. A view change clears isOnBattleDeck_ until the lobby reports the
    // page again, so changes under a popup aren't followed.
    if (isOnBattleDeck_ && deck && deck->ActiveState() != deckState_) SwitchState(deck->ActiveState());
}

void DeckState::SwitchState(std::optional<DeckPageState> state) {
    // The new state is stored before the exit handler runs, so IsOnCards() already answers for the
    // new one in there.
    if (const auto left = std::exchange(deckState_, state)) OnStateExit(*left);
    if (state) OnStateEnter(*state);
}

void DeckState::End() {
    isOnBattleDeck_ = false;
    // The state must be left explicitly: CardStep keeps its deck subscriptions in browsing_, which
    // untilQuit doesn't cover.
    SwitchState(std::nullopt);
    FtueState::End();
}

// --- cards and their action bar

void CardStep::OnStateEnter(DeckPageState state) {
    if (state != DeckPageState::Card) return;
    browsing_ += deck->onCardEdit.Connect([this](EntityId cardId) { OnCardEdit(cardId); });
    browsing_ += deck->onDeckLayoutChanged.Connect([this] {
        // While the action bar is open, a layout change must not pull the highlight from its
        // button back to a card.
        if (!isOnCardEdit_ && IsInLobby()) UpdateHighlight();
    });
    UpdateHighlight();
}

void CardStep::OnStateExit(DeckPageState) {
    isOnCardEdit_ = false;
    browsing_.End();
    StopHighlight();
}

void CardStep::UpdateHighlight() {
    const EntityId wanted = WantedCard();
    if (!IsSet(wanted)) return OnNoCardLeft();
    // A wanted card without a widget leaves the highlight where it is.
    if (CardWidget* widget = deck->GetWidgetById(wanted)) {
        Highlight(&widget->Object());
        deck->ScrollOnCard(wanted);
    }
}

void CardStep::OnCardEdit(EntityId cardId) {
    const std::optional<MetaCard> card = Session().cardManager()->GetCardData(cardId);
    Button* button = card ? ButtonFor(*card) : nullptr;
    // Tapping an unknown or unsuitable card changes nothing: isOnCardEdit_ stays as it was, and so
    // does the highlight.
    if (!button) return;
    isOnCardEdit_ = true;
    Highlight(&button->Object());
}

void CardStep::OnUpdate() {
    DeckState::OnUpdate();
    // Time is added only if the conditions before it hold, and opening the action bar doesn't
    // reset it: 1.5 seconds of browsing before, and a little over 0.5 after, lead to a scroll.
    if (IsOnCards() && !isOnCardEdit_ && IsInLobby() && (sinceScroll_ += Clock::DeltaTime()) > scrollEvery) {
        sinceScroll_ = 0;
        deck->ScrollOnCard(WantedCard());
    }
    // The closing of the action bar is noticed here, by polling. The wanted card is then looked up
    // again, as the player may have changed his cards meanwhile.
    if (!isOnCardEdit_ || deck->cardEdit->Object().IsActive()) return;
    isOnCardEdit_ = false;
    if (IsInLobby()) UpdateHighlight();
}

// --- upgrading

void UpgradeCard::OnBegin() {
    isUpgraded_ = false;
    upgrading_ = nullptr;
    untilQuit += Session().cardManager()->ListenCardChanges([this](const std::string& path, const std::string&) {
        // Only a change of the card in the open upgrade popup counts: for slot 7, the path must be
        // "/game/player/cards/7". The listener just sets a flag, and OnUpdate acts on it.
        isUpgraded_ |= upgrading_ && path == "/game/player/cards/" + std::to_string(upgrading_->Card().slot);
    });
    // hasShownDialog_ outlives Begin(), so a step that is chosen again goes straight to the cards.
    // It is set only once the text has been read.
    if (hasShownDialog_) return FollowPlayer();
    Say({{"tutorial_upgradecard_1", "tutorial_upgradecard_2"}}, [this] {
        hasShownDialog_ = true;
        FollowPlayer();
    });
}

void UpgradeCard::OnUpdate() {
    // This may call Complete() in many frames; calls during a pending request are ignored.
    isUpgraded_ ? Complete() : CardStep::OnUpdate();
}

// Without a card to upgrade, the step fails, unless the player has just upgraded the last one.
void UpgradeCard::OnNoCardLeft() {
    if (!upgrading_ && !isUpgraded_) Quit();
}

Button* UpgradeCard::ButtonFor(const MetaCard& tapped) const {
    return HasCopiesForUpgrade(tapped) ? deck->cardEdit->btnUpgrade.Get() : nullptr;
}

void UpgradeCard::OnViewChanged(IView* active) {
    CardStep::OnViewChanged(active);
    // Becomes null again when a different kind of view is active, so later changes of the card
    // aren't taken for an upgrade.
    upgrading_ = dynamic_cast<PopupCardUpgrade*>(active);
    if (upgrading_) StopHighlight();
}

void UpgradeCard::OnViewReady(IView& view) {
    if (const auto* info = dynamic_cast<PopupCardInfo*>(&view); info && info->IsUpgradable)
        Highlight(&info->upgradeBtn->Object());
}

// --- changing the deck

void EquipCard::OnBegin() {
    Say({{"tutorial_equipcard"}}, [this] { FollowPlayer(); });
}

Button* EquipCard::ButtonFor(const MetaCard& tapped) const {
    // Heroes and cards already in the active deck get no button, so the finger stays on the card
    // to equip.
    const bool isOutside = !IsHero(tapped) && !Session().cardManager()->IsCardInActiveDeck(tapped.staticId);
    return isOutside ? deck->cardEdit->btnSelect.Get() : nullptr;
}

// Card is for finding the new card, and Validating completes the step. Any other state points to a
// card of the active deck as the one to replace.
void EquipCard::OnStateEnter(DeckPageState state) {
    if (state == DeckPageState::Card) return CardStep::OnStateEnter(state);
    if (state == DeckPageState::Validating) return Complete();
    const std::vector<MetaCard> cards = Session().cardManager()->GetActiveDeck();
    if (cards.empty()) return;
    // Prefers the card with ReplacedAssetId. If the deck doesn't hold it, the last card is taken,
    // which exists because an empty deck has returned above.
    const auto named = std::ranges::find(cards, TutorialRoad::ReplacedAssetId, &MetaCard::assetId);
    if (CardWidget* widget = deck->GetWidgetById((named == cards.end() ? cards.back() : *named).staticId))
        Highlight(&widget->Object());
}

void EquipCard::OnViewReady(IView& view) {
    if (const auto* info = dynamic_cast<PopupCardInfo*>(&view); info && info->IsSelectable())
        Highlight(&info->selectBtn->Object());
}

// --- a second hero

void BuyHero::OnBegin() {
    bought_ = Context().GetAddedHero();  // the player may have left the game right after buying him
    isComplete_ = wasToldOfShortage_ = false;
    // Starts as true so that the first OnUpdate sets the Battle button without waiting for a
    // change of the player.
    hasPlayerChanged_ = true;
    untilQuit += Session().cardManager()->ListenCardChanges(
        [this](const std::string&, const std::string& json) { OnCardChanged(json); });
    untilQuit += Session().playerManager()->ListenPlayerChanges([this] { hasPlayerChanged_ = true; });
    // Who would rather play isn't asked again after each battle.
    for (const HorizontalScrollSnap::Page& page : Context().Lobby()->scrollpages->Pages())
        if (auto* home = dynamic_cast<BattleView*>(page.Get()))
            untilQuit += home->onBattle.Connect([this] { Achieve(); });
    // Nothing is followed in this case: OnUpdate finds the hero in use and completes the step.
    if (IsInUse()) return;  // the line broke before the servers noted the step
    if (IsSet(bought_)) return FollowPlayer();
    Say({{"tutorial_buyhero"}}, [this] { FollowPlayer(); });
}

void BuyHero::OnUpdate() {
    DeckState::OnUpdate();
    if (isComplete_ || IsInUse()) return Complete();
    // The price is looked at only after a change of the player, not in each frame, and no longer
    // once a hero is bought.
    if (IsSet(bought_) || !std::exchange(hasPlayerChanged_, false)) return;
    const EntityId hero = Context().GetHeroCardToBuy();
    // With a price of 500, a player with 500 gems has the Battle button off, and one with 499 has
    // it on. If no hero is left to buy, the step quits without its achievement.
    IsSet(hero) ? EnableBattleButton(!CanPayFor(hero)) : Quit();
}

bool BuyHero::IsInUse() const {
    return IsSet(bought_) && Session().cardManager()->IsCardInActiveDeck(bought_);
}

void BuyHero::End() {
    DeckState::End();
    // OnUpdate may have turned the button off, so each end of the step turns it on again.
    EnableBattleButton(true);
}

void BuyHero::OnStateEnter(DeckPageState state) {
    if (state != DeckPageState::Card) return;
    Highlight(&deck->heroBtn->Object());
    deck->ScrollToTop();
}

void BuyHero::OnViewReady(IView& view) {
    if (const auto* heroes = dynamic_cast<PopupHeroSelection*>(&view)) ShowHero(*heroes);
    const auto* info = dynamic_cast<PopupCardInfo*>(&view);
    if (!info || !info->classGroup->IsActive()) return;  // a card
    if (info->IsBuyable()) Highlight(&info->buyBtn->Object());
    if (info->IsSelectable() && IsSet(bought_)) Highlight(&info->selectBtn->Object());
}

bool BuyHero::CanPayFor(EntityId hero) const {
    const MetaPlayerData& player = *Session().playerManager()->GetPlayerData();
    // Compares by value whatever the signedness of the two sides, so a negative balance can't pass
    // for a huge one.
    return std::cmp_greater_equal(player.gems, PriceOf(*Context().GetShopEntryForCard(hero), player.leagueId).Quantity);
}

// The player may come back with fewer gems than before.
void BuyHero::ShowHero(const PopupHeroSelection& heroes) {
    // A bought hero takes precedence and is highlighted whatever gems remain.
    const EntityId hero = IsSet(bought_) ? bought_ : Context().GetHeroCardToBuy();
    HeroWidget* widget = IsSet(hero) ? heroes.GetWidgetById(hero) : nullptr;
    if (!widget) return;
    if (IsSet(bought_) || CanPayFor(hero)) return Highlight(&widget->Object());
    // The shortage is explained once per Begin(); after that, an unaffordable hero gets neither
    // text nor highlight.
    if (std::exchange(wasToldOfShortage_, true)) return;
    Say({.sentences = {"tutorial_notenoughgems"},
         .setPosition = true,
         .screenPos = Utilities::GetScreenPosition(widget->Object())},
        [this] { ShowSpecialOffer(); });
}

void BuyHero::ShowSpecialOffer() {
    const std::vector<SpecialOffer> offers = Session().shopManager()->GetSpecialOffers();
    // Without offers the step is complete at once, otherwise when the offer's callback runs. Both
    // only set the flag that OnUpdate reads.
    isComplete_ |= offers.empty();
    if (!offers.empty())
        Korrund::ShowSpecialOffer(popup, Context().Context(), offers.front().guid, [this] { isComplete_ = true; });
}

// Updates of a single field of a card aren't full records; they can't be parsed and don't announce a new card.
void BuyHero::OnCardChanged(const std::string& json) {
    try {
        const auto update = FromJson<CardUpdate>(json);
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(update.entity);
        if (!update.isNew || !card || GetRarity(*card) != RarityMode::Legendary) return;
        bought_ = update.entity;
        // OnUpdate skips the price check once bought_ is set, so the button has to come back here.
        EnableBattleButton(true);
    } catch (const Error&) {
    }
}

}  // namespace Korrund::Guide
