/*
 * Buys from the shop and answers questions about its offers and its video limits. Purchases go out
 * through sender_; when one succeeds, it is logged and AwaitGoods passes the caller's callback to
 * the reward manager, which delivers the goods later. Changing offers are not stored here: the
 * getters read the lists in the player document on each call, and two signals tell when parts of
 * it have changed. What the player has already seen comes from the preferences, which IsUnseen
 * compares with the newest guid.
 */
#include "Tovrenn.Runtime/shop/ShopManager.h"

#include <algorithm>

#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/requests/Shop.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"

namespace Korrund {
namespace {

// Price and amount depend on the league, so the one from the servers' answer is used. An id
// without a shop entry is not logged.
void LogPurchase(EntityId id, EntityId league) {
    const auto* entry = StaticDataManager::GetEntityComponent<GShopEntry>(id);
    if (!entry) return;
    AnalyticsManager::LogEvent("buy_item", {{AnalyticsManager::ParameterItemId, std::to_string(id)},
                                            {AnalyticsManager::ParameterVirtualCurrencyName, entry->resource},
                                            {AnalyticsManager::ParameterPrice, PriceOf(*entry, league).Quantity},
                                            {AnalyticsManager::ParameterQuantity, entry->GetFinalAmount(league)}});
}

// Empty for families whose offers are never marked as new.
std::optional<std::string> LastSeenGuid(const PlayerPrefsManager& prefs, std::string_view family) {
    if (family == OfferFamily::Card) return prefs.LastCardGuid();
    if (family == OfferFamily::FortuneChest) return prefs.LastFortuneChestGuid();
    if (family == OfferFamily::Emote) return prefs.LastEmoteGuid();
    if (family == OfferFamily::HeroSkin) return prefs.LastSkinGuid();
    if (family == OfferFamily::TowerSkin) return prefs.LastTowerSkinGuid();
    return std::nullopt;
}

}  // namespace

void ShopManager::Created() {
    PlayerSessionManager::Created();
    // The changed data is ignored: listeners only learn that something has changed, and read the
    // lists again through the getters.
    listeners_ += DllUtil::AddListenerToData("/game/player/offers/0", [this](auto...) { onCardOffersChanged_(); });
    listeners_ += DllUtil::AddListenerToData("/game/player/offers/1", [this](auto...) { onSpecialOffersChanged_(); });
}

// --- buying

void ShopManager::PurchaseOffer(const std::string& guid, Rewarded result) {
    sender_.Send(Requests::ShopBuyOffer, guid, [this, result](const Outcome<ShopBuyOfferResultData>& outcome) {
        // Logged before the goods arrive, with the id from the answer, because the request knows
        // only the guid.
        if (outcome) LogPurchase(outcome.answer.id, outcome.answer.league);
        AwaitGoods(outcome, result);
    });
}

void ShopManager::PurchaseItem(EntityId offerId, Rewarded result, const std::string& jsonFilter) {
    ShopBuyFixedBody body{offerId};
    // The filter is already JSON, so it is inserted raw and not quoted as a string. Without one
    // the field stays unset.
    if (!jsonFilter.empty()) body.filter = RawJson{jsonFilter};
    sender_.Send(Requests::ShopBuyFixed, body, [this, result](const Outcome<ShopBuyFixedResponse>& outcome) {
        if (outcome) LogPurchase(outcome.answer.id, outcome.answer.leagueId);
        AwaitGoods(outcome, result);
    });
}

void ShopManager::CollectDailyReward(EntityId id, Rewarded result) {
    sender_.Send(Requests::ConsumeDailyReward, {id},
                 [this, result](const Verdict& verdict) { AwaitGoods(verdict, result); });
}

// Common end of all purchases. After a success the callback waits in the reward manager for the
// goods; after a failure it gets nullopt at once. Callers may pass an empty callback, which is why
// it is checked before the direct call.
void ShopManager::AwaitGoods(const Verdict& verdict, Rewarded result) {
    if (verdict)
        playerSession->rewardManager()->AwaitReward({"shop", std::move(result), false});
    else if (result)
        result(std::nullopt);
}

void ShopManager::ConvertGemsToGold(int goldAmount, std::function<void(bool)> callback) {
    sender_.Try(Requests::ConvertGemsToResource, {"Gold", goldAmount}, std::move(callback));
}

// Asks for the price in gems without buying anything. The callback gets nullopt when the request
// fails, and must not be empty.
void ShopManager::GetGemsForGold(int goldAmount, std::function<void(std::optional<int>)> callback) {
    sender_.Send(Requests::GetGemsForNumResource, {"Gold", goldAmount}, [callback](const auto& outcome) {
        callback(outcome ? std::optional(outcome.answer.gems) : std::nullopt);
    });
}

// --- permanent entries

std::vector<EntityId> ShopManager::GetShopEntriesForLeague(EntityId leagueId, const std::string& jsonFilter,
                                                           bool onlyValid) {
    const char* ids = NATIVE(GetShopEntries)(leagueId, onlyValid ? 1 : 0, jsonFilter.c_str());
    // Both null and an empty text mean that there are no entries; neither may reach the JSON
    // parser.
    return ids && *ids ? FromJson<std::vector<EntityId>>(ids) : std::vector<EntityId>();
}

const GShopEntry* ShopManager::GetOffer(EntityId offerId) {
    return StaticDataManager::GetEntityComponent<GShopEntry>(offerId);
}

// --- changing offers

Subscription ShopManager::ListenOfferChanges(Listener callback) {
    return onCardOffersChanged_.Connect(std::move(callback));
}

Subscription ShopManager::ListenSpecialOfferChanges(Listener callback) {
    return onSpecialOffersChanged_.Connect(std::move(callback));
}

// Returns a reference into the player document, so the getters below copy what they hand out.
const std::vector<SpecialOffersData>& ShopManager::Lists() const {
    return playerSession->playerDoc().offers;
}

// Joins the lists of both special families into one, in the order of the document.
std::vector<SpecialOffer> ShopManager::GetSpecialOffers() {
    std::vector<SpecialOffer> offers;
    for (const SpecialOffersData& list : Lists())
        if (list.type == OfferFamily::Special || list.type == OfferFamily::DynamicSpecial)
            offers.insert(offers.end(), list.entries.begin(), list.entries.end());
    return offers;
}

// Searches the lists of every family, so the guid of a card or a skin is found as well.
std::optional<SpecialOffer> ShopManager::GetSpecialOffer(const std::string& guid) {
    for (const SpecialOffersData& list : Lists())
        if (const auto found = std::ranges::find(list.entries, guid, &SpecialOffer::guid); found != list.entries.end())
            return *found;
    return std::nullopt;
}

// Takes the first list if a family has several, and nullopt if it has none. The copy doesn't
// follow later changes of the document.
std::optional<SpecialOffersData> ShopManager::FirstListOf(std::string_view family) const {
    const auto found = std::ranges::find(Lists(), family, &SpecialOffersData::type);
    return found == Lists().end() ? std::nullopt : std::optional(*found);
}

std::optional<SpecialOffersData> ShopManager::GetCardOffers() {
    return FirstListOf(OfferFamily::Card);
}

std::optional<SpecialOffersData> ShopManager::GetFortuneChests() {
    return FirstListOf(OfferFamily::FortuneChest);
}

std::optional<SpecialOffersData> ShopManager::GetEmoteOffers() {
    return FirstListOf(OfferFamily::Emote);
}

std::optional<SpecialOffersData> ShopManager::GetSkinOffers() {
    return FirstListOf(OfferFamily::HeroSkin);
}

std::optional<SpecialOffersData> ShopManager::GetTowerSkinOffers() {
    return FirstListOf(OfferFamily::TowerSkin);
}

bool ShopManager::IsUnseen(const SpecialOffersData& list) const {
    // A hidden section counts as seen; otherwise its badge would never disappear.
    if (list.type == OfferFamily::FortuneChest && !RemoteConfigManager::GetValue<bool>("feature_fortune_chest"))
        return false;
    const std::optional<std::string> seen = LastSeenGuid(*playerSession->prefsManager(), list.type);
    const std::string newest = list.GetOfferGuid();
    // New means that the family remembers a guid, the list has one, and the two differ. With "a"
    // remembered and "b" on sale it is new; an empty list never is, nor is a family for which
    // LastSeenGuid gives nullopt.
    return seen && !newest.empty() && newest != *seen;
}

// Counts lists and not single offers: a list with five new cards adds 1.
int ShopManager::GetNewShopItems() {
    return static_cast<int>(std::ranges::count_if(Lists(), [this](const auto& list) { return IsUnseen(list); }));
}

// Goes through the lists of this type until one decides: an unseen list gives true, one without a
// guid gives false, and a seen one passes the question on to the next.
bool ShopManager::IsShopNew(const std::string& shopType) {
    for (const SpecialOffersData& list : Lists()) {
        if (list.type != shopType) continue;
        if (list.GetOfferGuid().empty()) return false;
        if (IsUnseen(list)) return true;
    }
    return false;
}

// --- videos

Time ShopManager::GetLastAdRewardView() {
    return Time{static_cast<std::int64_t>(playerSession->playerDoc().lastadreward)};
}

// The callback is always called, with nullopt when the request fails, so a caller can stop
// waiting.
void ShopManager::GetCurrentAdCardOffer(std::function<void(const std::optional<AdOfferResult>&)> callback) {
    sender_.Send(Requests::GetAdsCardOfferIdx, {},
                 [callback](const auto& outcome) { callback(outcome ? std::optional(outcome.answer) : std::nullopt); });
}

// With a cap of 3, a count of 2 still allows a video and a count of 3 doesn't.
bool ShopManager::IsAdPlacementCapped(const std::string& id) {
    const int cap = StaticDataManager::GetAdRewardCap(id);
    if (const std::optional<AdPlacementData>& watched = playerSession->playerDoc().adplacements)
        for (const AdPlacementCountData& placement : watched->data)
            if (placement.id == id) return placement.count >= cap;
    // A placement without a counter is treated as watched 0 times, so it is capped only if its cap
    // allows no video at all.
    return cap <= 0;
}

}  // namespace Korrund
