/*
 * Turns the player's special offers into data that screens can show, sell and log.
 * SpecialOfferData::Of follows the ids from the offer to its terms, its shop entry and, for a
 * bundle, its chest; Find and ListSpecialOffers call it with the player's league. ToPurchase
 * prepares the result for PurchaseFlow. The remaining functions pick the next offer to announce
 * and calculate the bonus to display.
 */
#include "Tovrenn.Runtime/shop/offers/SpecialOfferData.h"

#include <algorithm>
#include <cmath>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/shop/buying/Screens.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Fields.h"

namespace Korrund {
namespace {

EntityId LeagueOfOffers(ISession& session) {
    const MetaPlayerData* player = session.playerManager()->GetPlayerData();
    // Without player data there is no league, and Of then leaves the chests as the bundle lists
    // them.
    return player ? player->leagueId : NoEntity;
}

}  // namespace

std::optional<SpecialOfferData> SpecialOfferData::Of(const SpecialOffer& offer, EntityId leagueId) {
    const auto* terms = StaticDataManager::GetEntityComponent<GShopSpecialOffer>(offer.entity);
    // Looked up only when the terms exist, so the one check below covers both missing terms and a
    // missing entry.
    const auto* entry = terms ? StaticDataManager::GetEntityComponent<GShopEntry>(terms->entry) : nullptr;
    if (!entry) return std::nullopt;
    // Only dynamic offers have a repeatType; an offer of another kind does not count as one-time.
    const auto* dynamic = dynamic_cast<const GShopDynamicOffer*>(terms);
    // Start and duration are both in seconds: a start at 1000 with a duration of 3600 expires at
    // 4600.
    SpecialOfferData data{.isOneTimeOffer = dynamic && dynamic->repeatType == "Unique",
                          .staticId = offer.entity,
                          .entryId = terms->entry,
                          .itemId = entry->item,
                          .guid = offer.guid,
                          .assetId = entry->assetId,
                          .price = PriceOf(*entry, offer.league),
                          .expirationTime = Time::FromSeconds(offer.time.epoch_time + terms->duration)};
    if (const auto* bundle = StaticDataManager::GetEntityComponent<GChest>(entry->item)) {
        // This is a copy, so the exchange of chests below leaves the static data as they are. It
        // replaces the item of each row and keeps the rest.
        data.items = bundle->Items;
        if (bundle->useLeagueExt && IsSet(leagueId))
            for (AmountTable& row : data.items) row.Item = StaticDataManager::GetChestForLeague(row.Item, leagueId);
    }
    return data;
}

std::optional<SpecialOfferData> SpecialOfferData::Find(ISession& session, const std::string& guid) {
    const std::optional<SpecialOffer> offer = session.shopManager()->GetSpecialOffer(guid);
    // Empty in two cases: the shop no longer has the guid, or the static data lack the offer.
    return offer ? Of(*offer, LeagueOfOffers(session)) : std::nullopt;
}

bool SpecialOfferData::SellsCard() const {
    return StaticDataManager::GetEntityComponent<GCard>(itemId) != nullptr;
}

Purchase SpecialOfferData::ToPurchase() const {
    const std::string name = Localisation::GetLocaleText("gui", "specialoffers_" + assetId);
    // An offer with a price below 1 gets an empty question, so it is bought without asking.
    // `granted` holds a copy of the offer, because it may run after this object is gone.
    return {.entry = entryId,
            .guid = guid,
            .price = price,
            .terms = {.reveal = Purchase::Reveal::Sequence, .triesAgain = false, .asksFirst = true},
            .question = price.Quantity < 1 ? "" : PurchaseQuestion(name, price),
            .granted = [offer = *this] { offer.Log("specialoffer_bought"); }};
}

void SpecialOfferData::Log(std::string_view analyticsEvent) const {
    // The seconds left are those at the time of the call, and are negative once the offer has
    // expired.
    AnalyticsManager::LogEvent(analyticsEvent,
                               {{"guid", guid},
                                {AnalyticsManager::ParameterItemId, std::to_string(staticId)},
                                {AnalyticsManager::ParameterVirtualCurrencyName, std::string(EnumName(price.Currency))},
                                {AnalyticsManager::ParameterPrice, price.Quantity},
                                {"seconds_left", (expirationTime - PluginManager::ServerTime()) / 1000}});
}

std::vector<SpecialOfferData> ListSpecialOffers(ISession& session) {
    std::vector<SpecialOfferData> offers;
    std::vector<std::string> guids;
    for (const SpecialOffer& offer : session.shopManager()->GetSpecialOffers()) {
        if (offer.entity == WalletOfferId) continue;
        // Stored before the static data are looked up, so an offer that cannot be shown still
        // counts among the last ones. The wallet's offer is in neither list.
        guids.push_back(offer.guid);
        if (auto data = SpecialOfferData::Of(offer, LeagueOfOffers(session))) offers.push_back(std::move(*data));
    }
    session.prefsManager()->SetLastSpecialOffers(std::move(guids));
    return offers;
}

std::int32_t StartOf(const SpecialOffer& offer) {
    const double start = offer.time.epoch_time;
    // Casting a double that is out of range is undefined, so the range is checked first. NaN fails
    // the check as well. Such starts become INT32_MIN and sort before the others.
    return std::abs(start) <= INT32_MAX ? static_cast<std::int32_t>(start) : INT32_MIN;
}

// Compares whole seconds and then the guid, as the preferences store them, so that two offers of the same second are
// both announced.
std::optional<SpecialOffer> GetNewestOffer(std::vector<SpecialOffer> offers, std::int32_t lastTime,
                                           const std::string& lastGuid) {
    const auto place = [](const SpecialOffer& offer) { return std::pair(StartOf(offer), offer.guid); };
    // If the last one was (100, "b"), then (100, "a") and (100, "b") are removed. Of (100, "c")
    // and (101, "a") the smaller, (100, "c"), is returned, and the other has its turn once that
    // one is stored as the last.
    std::erase_if(offers, [&](const SpecialOffer& offer) { return place(offer) <= std::pair(lastTime, lastGuid); });
    return offers.empty() ? std::nullopt : std::optional(std::ranges::min(offers, {}, place));
}

RECORD(SpecialOffersConfig::SpecialOfferConfig)
RECORD(SpecialOffersConfig)

const SpecialOffersConfig::SpecialOfferConfig* SpecialOffersConfig::GetConfigById(EntityId id) const {
    // The first match wins. The pointer leads into `configs` and is valid only until that changes.
    const auto found = std::ranges::find(configs, id, &SpecialOfferConfig::id);
    return found == configs.end() ? nullptr : &*found;
}

std::optional<int> BonusPercent(float discount) {
    // As a float, 1.1 widens to slightly more than the double 1.1, so it passes and gives 10,
    // while 1.09 gives nothing. For 1.46 the result is (46 + 4) / 10 * 10 = 50.
    if (static_cast<double>(discount) <= 1.1) return std::nullopt;
    return (static_cast<int>(std::nearbyint((discount - 1) * 100)) + 4) / 10 * 10;  // rounds to tens; 5 is rounded down
}

}  // namespace Korrund
