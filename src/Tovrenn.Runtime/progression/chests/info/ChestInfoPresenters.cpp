/*
 * Shows what a chest can hold, either only to be read or as a fortune chest that can be bought.
 * The two Show functions at the end resolve the chest or the offer first and then put a presenter
 * into the caller's slot; each presenter fills the popup once its view has opened. Buying checks
 * the price, logs the purchase, starts the reveal in a slot of its own and then closes this popup.
 */
#include <algorithm>

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/ui/chests/ChestPresenter.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

namespace {

// A league belongs to the season if its static data has the season component.
bool IsLeagueOfTheSeason(EntityId leagueId) {
    return StaticDataManager::GetEntityComponent<GMatchSeasonLeague>(leagueId) != nullptr;
}

class StaticChestPresenter : public ChestPresenter {
public:
    StaticChestPresenter(const ScreenContext& context, EntityId chestId, ChestInfoOptions options)
        : ChestPresenter(context), chestId_(chestId), options_(options) {}

private:
    void OnViewOpened() override {
        // Has to come before the other setters, because the popup forgets what it has shown when
        // it gets a chest.
        SetChestData(chestId_, PopupChestInfo::EChestType::season);
        view->battlepassLocked->SetActive(options_.locked);
        // Both conditions are needed: leagues outside the season keep their own name even when the
        // option is set.
        if (options_.ignoreSeasonLeagueName && IsLeagueOfTheSeason(options_.leagueId))
            view->SetLeagueNameId(SeasonLeagueNameId);
    }

    const EntityId chestId_;
    const ChestInfoOptions options_;
};

// Offers a fortune chest for sale. The shop entry is read only during construction, and the offer
// is kept as a copy.
class FortuneChestPresenter : public ChestPresenter {
public:
    FortuneChestPresenter(const ScreenContext& context, SpecialOffer offer, const GShopEntry& entry)
        : ChestPresenter(context),
          offer_(std::move(offer)),
          chestId_(entry.item),
          price_(PriceOf(entry, offer_.league)) {}

private:
    void OnViewOpened() override {
        SetChestData(chestId_, PopupChestInfo::EChestType::shop);
        view->SetFortuneChestCards(offer_.cards);
        view->SetCardTotal(TwoOfItsCards());
        view->SetShopPrice(price_);
        if (IsLeagueOfTheSeason(StaticDataManager::GetChestLeague(chestId_))) view->SetLeagueNameId(SeasonLeagueNameId);
        // The purchase goes through WhenAffordable, which gets the slot `shortage_`, so Buy()
        // isn't called directly by the button.
        untilClosed +=
            view->buyBtn->onClick.Connect([this] { WhenAffordable(shortage_, Context(), price_, [this] { Buy(); }); });
        AnalyticsManager::LogEvent(AnalyticsManager::EventViewItem, AnalyticsManager::ParameterItemId,
                                   std::to_string(offer_.entity));
    }

    // Gives the least and the most cards that two of the offer's cards can add up to. For the
    // amounts 10, 20 and 50 the range is 30 to 70. It sorts a copy, so the order of the cards in
    // the view is kept.
    ChestContents::Range TwoOfItsCards() const {
        std::vector<DynamicCardData> cards = offer_.cards;
        std::ranges::sort(cards, {}, &DynamicCardData::amount);
        ChestContents::Range total;
        // The bound covers short offers: a single card of 10 gives 10 to 10, and no cards give an
        // empty range.
        for (std::size_t index = 0; index < std::min<std::size_t>(2, cards.size()); index++) {
            total.min += cards[index].amount;
            total.max += cards[cards.size() - 1 - index].amount;
        }
        return total;
    }

    void Buy() {
        // Logged before the request is sent, so the missing amounts don't yet include the cards of
        // this chest.
        LogPurchase();
        // Comes before Stop(), as it still needs the view for the chest's position. The request
        // captures the shop and the guid instead of `this`, so it doesn't depend on this
        // presenter.
        ShowGrant(
            offerOpener_, Context(),
            [&shop = *Session().shopManager(), guid = offer_.guid](auto granted) { shop.PurchaseOffer(guid, granted); },
            {.source = view->ChestPosition()});
        Stop();
    }

    void LogPurchase() const {
        Params parameters;
        for (int index = 0; const DynamicCardData& card : offer_.cards) {
            const std::optional<MetaCard> owned = Session().cardManager()->GetCardData(card.id);
            // How many copies the next upgrade still needs. Owning 30 of 50 gives 20; owning 60
            // gives -10, which is logged as 0. For a card the player doesn't own, the amount for
            // level 0 counts.
            const std::int64_t missing = owned ? std::int64_t{owned->upgradeCardAmount} - owned->amount
                                               : StaticDataManager::GetCardUpgradeAmount(card.id, 0);
            // The first card gets the keys card_0, card_0_missing and card_0_amount, the second
            // card_1 and so on.
            const std::string key = "card_" + std::to_string(index++);
            parameters.Set(key, std::to_string(card.id))
                .Set(key + "_missing", std::max<std::int64_t>(0, missing))
                .Set(key + "_amount", card.amount);
        }
        AnalyticsManager::LogEvent("purchase_fortunechest", parameters);
    }

    // Must stay declared before `price_`, whose initializer reads the league from it: members are
    // initialized in the order of declaration.
    const SpecialOffer offer_;
    const EntityId chestId_;
    const ShopPrice price_;
    // The reveal's slot is of the kind RunsOn because this popup closes while the reveal is
    // showing.
    PopupSlot offerOpener_{*this, PopupSlot::RunsOn}, shortage_{*this};
};

}  // namespace

void ShowChestInfo(PopupSlot& slot, const ScreenContext& context, EntityId chestId, ChestInfoOptions options,
                   std::function<void()> closed) {
    const MetaPlayerData* player = context.Session().playerManager()->GetPlayerData();
    // The player's league is only a default. It is written back into the options, so the presenter
    // names the same league that the chest was chosen for.
    if (!IsSet(options.leagueId) && player) options.leagueId = player->leagueId;
    chestId = StaticDataManager::GetChestForLeague(chestId, options.leagueId);
    slot.Show(std::make_shared<StaticChestPresenter>(context, chestId, options), std::move(closed));
}

void ShowFortuneChestOffer(PopupSlot& slot, const ScreenContext& context, std::string guid,
                           std::function<void()> closed) {
    const std::optional<SpecialOffer> offer = context.Session().shopManager()->GetSpecialOffer(guid);
    // The offer may be gone, or its entity may have no shop entry. Either way nothing is shown and
    // `closed` is called at once, so the caller can carry on.
    const GShopEntry* entry = offer ? context.Session().shopManager()->GetOffer(offer->entity) : nullptr;
    if (entry)
        slot.Show(std::make_shared<FortuneChestPresenter>(context, *offer, *entry), std::move(closed));
    else if (closed)
        closed();
}

}  // namespace Korrund
