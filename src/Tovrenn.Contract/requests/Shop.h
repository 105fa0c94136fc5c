/*
 * Defines what is exchanged with the server when a player buys offers, converts gems, redeems
 * codes or watches videos. An Rpc constant ties a request's name to the type of its body and
 * mostly to that of its answer. Answers with a base carry a result beside their own members, while
 * plain ones hold just data. The reward for a video arrives separately, as the push AdRewarded.
 */
#pragma once

#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Contract/Rpc.h"

namespace Korrund {

// The `type` of a list of offers.
namespace OfferFamily {
// The texts needn't resemble the constants: FortuneChest stands for "dyncard".
inline constexpr const char *Card = "card", *Special = "special", *DynamicSpecial = "dynspecial";
inline constexpr const char *FortuneChest = "dyncard", *Emote = "emote", *HeroSkin = "heroskin";
inline constexpr const char* TowerSkin = "towerskin";
}  // namespace OfferFamily

// Larger than 2147483647, so it doesn't fit a signed 32-bit integer.
inline constexpr EntityId WalletOfferId = 2577361989;  // the special offer that needs a wallet

// The places at which the game shows advertisements.
namespace AdPlacements {
inline constexpr const char *ChestTime = "chest_time", *XpBoost = "xp_boost", *BattleTokens = "battle_tokens";
inline constexpr const char *EventTicket = "event_ticket", *FreeCard = "free_card";
inline constexpr const char *FreeChest = "free_chest", *Lobby = "lobby";  // interstitials
}  // namespace AdPlacements

struct ShopBuyOfferResultData : RPCBoolResult {
    EntityId id = 0;  // the GShopEntry
    std::string uuid;
    EntityId league = 0;
    FIELDS_FROM(ShopBuyOfferResultData, RPCBoolResult, id, uuid, league)
};

struct ShopBuyFixedBody {
    EntityId id = 0;
    // Nothing by default, so an offer outside an event needs just its id.
    std::optional<RawJson> filter = {};  // {"eventid": GUID} for offers of an event
    FIELDS(ShopBuyFixedBody, id, filter)
};
struct ShopBuyFixedResponse : RPCBoolResult {
    EntityId id = 0, leagueId = 0;
    FIELDS_FROM(ShopBuyFixedResponse, RPCBoolResult, id, leagueId)
};

struct ConsumeDailyRewardBody {
    EntityId id = 0;
    FIELDS(ConsumeDailyRewardBody, id)
};

struct ResourceAmountBody {
    std::string resource;
    std::int32_t amount = 0;
    FIELDS(ResourceAmountBody, resource, amount)
};
struct GetGemsForNumResourceResponse {
    std::int32_t gems = 0;
    FIELDS(GetGemsForNumResourceResponse, gems)
};

// The card offer that is free after a video.
struct AdOfferResult {
    std::int32_t idx = 0;
    bool bought = false;
    FIELDS(AdOfferResult, idx, bought)
};

struct RedeemCodeBody {
    std::string code;  // in lower case
    FIELDS(RedeemCodeBody, code)
};
struct PromoCodeResponse : RewardRPCResult {
    std::string error;  // "invalid", "used", "expired"
    FIELDS_FROM(PromoCodeResponse, RewardRPCResult, error)
};

// The type decides which members have a meaning: a chest's slot for "slot", the item and its
// amount for "item". With another text, such as the empty default, both IsSlot() and IsItem() are
// false.
struct AdRewardData {
    std::string reward_type;  // "slot": a chest's time was shortened; "item": an item was granted
    std::int32_t reward_slot = 0;
    EntityId reward_item = 0;
    std::int32_t reward_amount = 0;
    std::vector<RewardResult> reward_content;
    FIELDS(AdRewardData, reward_type, reward_slot, reward_item, reward_amount, reward_content)

    bool IsSlot() const { return reward_type == "slot"; }
    bool IsItem() const { return reward_type == "item"; }
};
// Succeeded() compares the inherited result exactly, in capitals, unlike the "true" that most shop
// requests name as their success.
struct AdRewardedResponse : RPCResponse {
    std::string placement_id;
    AdRewardData data;
    FIELDS_FROM(AdRewardedResponse, RPCResponse, placement_id, data)

    bool Succeeded() const { return result == "SUCCEED"; }
};

namespace Pushes {

inline constexpr RpcPush<AdRewardedResponse> AdRewarded{"AdRewarded"};

}  // namespace Pushes

namespace Requests {

// The body is a bare string, not a record like that of ShopBuyFixed.
inline constexpr Rpc<std::string, ShopBuyOfferResultData> ShopBuyOffer{
    {.name = "ShopBuyOffer", .success = "true", .isAwaited = true}};
inline constexpr Rpc<ShopBuyFixedBody, ShopBuyFixedResponse> ShopBuyFixed{
    {.name = "ShopBuyFixed", .success = "true", .isAwaited = true}};
inline constexpr Rpc<ConsumeDailyRewardBody, RPCBoolResult> ConsumeDailyReward{
    {.name = "ConsumeDailyReward", .success = "true", .isAwaited = true}};
inline constexpr Rpc<ResourceAmountBody> ConvertGemsToResource{{.name = "ConvertGemsToResource", .isAwaited = true}};
// The answer holds gems and no result, hence no success text. The body is the same as for
// ConvertGemsToResource, so one value can serve for asking the price and for converting.
inline constexpr Rpc<ResourceAmountBody, GetGemsForNumResourceResponse> GetGemsForNumResource{
    {.name = "GetGemsForNumResource", .success = std::nullopt}};
inline constexpr Rpc<NoBody, AdOfferResult> GetAdsCardOfferIdx{
    {.name = "GetAdsCardOfferIdx", .success = std::nullopt, .isQuiet = true}};
// On a refusal, the answer's error tells an invalid code from a used or expired one.
inline constexpr Rpc<RedeemCodeBody, PromoCodeResponse> RedeemCode{
    {.name = "RedeemCode", .success = "true", .isQuiet = true, .isAwaited = true, .blanks = {.first = " "}}};

}  // namespace Requests
}  // namespace Korrund
