/*
 * Turns the report of a watched video into a reward and tells the player the outcome.
 * AdVideoWatched sorts out repeated events; Grant then checks the player and the placement, counts
 * the video against the daily limit and calls the function that AD_PLACEMENT registered. These
 * functions change the player before a later step may refuse, so they must run inside Attempt,
 * which keeps a refused video from counting.
 */
#include "clientdll/economy/Videos.h"

#include <algorithm>

#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Mastery.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/ReadNumber.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Connection.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/ServerNumbers.h"
#include "clientdll/World.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/shop/Offers.h"
#include "clientdll/shop/Selling.h"

namespace Korrund {

struct VideoNumbers {
    static constexpr auto Section = "videos";
    std::int32_t chestMinutes = 0, battleTokens = 0;
    FIELDS(VideoNumbers, chestMinutes, battleTokens)
};
RECORD(VideoNumbers)

struct WatchedVideo {
    std::string chest_slot, user_id, placement_id, event_id;
    FIELDS(WatchedVideo, chest_slot, user_id, placement_id, event_id)
};
RECORD(WatchedVideo)

// The last reports about a player's videos. The advertising service repeats one that it got no answer to.
struct ReportedVideos {  // by his dbid
    std::vector<std::string> events;
    FIELDS(ReportedVideos, events)
};
RECORD(ReportedVideos)

namespace {

using Data = StaticDataManager;

// Also remembers the event, so a second call with the same one returns false. An event without an
// id can't be recognized again and passes as new.
bool IsNew(World& world, const Player& player, const std::string& event) {
    constexpr std::size_t most = 50;
    if (event.empty()) return true;
    std::vector<std::string>& events = world.All<ReportedVideos>().Add(player.document.dbid).events;
    if (std::ranges::count(events, event) > 0) return false;
    // New events are appended, so the first is the oldest: the 51st pushes out the 1st.
    if (events.size() == most) events.erase(events.begin());
    events.push_back(event);
    return true;
}

// Resets the counts on a new day. They belong to the day of the last reward.
Time ForgetVideos(World& world, Player& player) {
    PlayerDoc& document = player.document;
    if (!document.adplacements || document.lastadreward == 0) return Never;
    // `lastadreward` is in milliseconds, and 0 means that there was no reward yet. The counts hold
    // until the day after that reward begins.
    const Time tomorrow = StartOfDay(DayOf(Time{static_cast<std::int64_t>(document.lastadreward)}) + 1);
    if (world.Now() < tomorrow) return tomorrow;
    for (AdPlacementCountData& placement : document.adplacements->data) placement.count = 0;
    return Never;
}
CATCH_UP(ForgetVideos)

void CountVideo(World& world, PlayerDoc& document, const std::string& placement) {
    std::vector<AdPlacementCountData>& counts = document.adplacements.value().data;
    auto watched = std::ranges::find(counts, placement, &AdPlacementCountData::id);
    // A placement's first video adds its entry, with a count of 0.
    if (watched == counts.end()) watched = counts.insert(watched, {.id = placement});
    // Compares the count from before this video: with a cap of 3, the counts 0, 1 and 2 pass and 3
    // is refused. The count has risen by then even for a refusal, which Attempt must undo.
    if (watched->count++ >= Data::GetAdRewardCap(placement)) throw Refusal("the daily limit for this video is reached");
    // If the clock is set back for a reward, the day must not count as new when it is right again.
    document.lastadreward = std::max(document.lastadreward, static_cast<std::uint64_t>(world.Now().milliseconds));
}

// The video must carry the login id of the player who gets the reward. A chest slot that is no
// number becomes -1, which HurryChest refuses and the other rewards ignore.
AdRewardData Grant(World& world, Player& player, const WatchedVideo& video) {
    const std::vector<VideoReward>& rewards = Registered<VideoReward>::All();
    const auto reward = std::ranges::find(rewards, video.placement_id, &VideoReward::placement);
    if (reward == rewards.end() || video.user_id != player.document.loginid)
        throw Refusal("the watched video doesn't belong to this player");
    CountVideo(world, player.document, video.placement_id);
    return reward->grant(world, player, ReadNumber<int>(video.chest_slot).value_or(-1));
}

Reply<> AdVideoWatched(Call& call, const RawJson& body) {
    if (!call.Phone().Me()) return Refused();  // the reward would reach nobody
    const auto video = FromJson<WatchedVideo>(body.text);
    // A repeated event is accepted without a second reward, so that the service has its answer.
    // The event is noted outside Attempt and stays known even if the reward is refused.
    if (!IsNew(call.world, call.Me(), video.event_id)) return Accepted();
    AdRewardedResponse answer;
    answer.placement_id = video.placement_id;
    try {
        call.world.Attempt([&] { answer.data = Grant(call.world, call.Me(), video); });
        answer.result = "SUCCEED";
    } catch (const Refusal&) {
        // The player learns of the refusal, but the request itself still counts as accepted, as
        // the report has been dealt with.
        answer.result = GeneralRefusal;
    }
    call.Push(Pushes::AdRewarded, answer);
    return Accepted();
}
REQUEST(AdVideoWatched)

// The timer ends now at the earliest, so that the next chest in the queue doesn't gain the rest.
AdRewardData HurryChest(World& world, Player& player, int slot) {
    std::vector<RewardData>& slots = player.document.rewards;
    // Only the slots before FreeChestSlot hold won chests. The list may be shorter than that, so
    // its size limits the index too.
    const bool isWon = slot >= 0 && slot < std::min<int>(FreeChestSlot, std::ssize(slots));
    const auto* chest = isWon ? Data::GetEntityComponent<GItem>(slots[slot].entity) : nullptr;
    // A time of 0 means that the chest isn't being opened yet.
    if (!chest || slots[slot].time == 0) throw Refusal("no timer runs in that slot");
    const std::int64_t left =
        Time{static_cast<std::int64_t>(slots[slot].time)}.AddSeconds(chest->consumeCooldown) - world.Now();
    if (left <= 0) throw Refusal("that chest is ready");
    // `time` is the start of the opening, so moving it back brings the end nearer. With 10 minutes
    // left and `chestMinutes` 30, it moves by 600,000 ms and not by 1,800,000.
    slots[slot].time -= std::min<std::int64_t>(left, ServerNumbers<VideoNumbers>().chestMinutes * 60'000);
    AdRewardData data;
    data.reward_type = "slot", data.reward_slot = slot;
    return data;
}
AD_PLACEMENT(AdPlacements::ChestTime, HurryChest)

AdRewardData GiveBattleTokens(World& world, Player& player, int) {
    const int tokens = ServerNumbers<VideoNumbers>().battleTokens;
    // The report carries no content, because the counter shows the gain.
    Give(world, player, Data::BTokenId, tokens);
    return ItemForVideo(Data::BTokenId, tokens);
}
AD_PLACEMENT(AdPlacements::BattleTokens, GiveBattleTokens)

AdRewardData GiveBooster(World& world, Player& player, int) {
    const GMatchMasteryConfig& config = *Data::GetHeroMatchMasteryConfig();
    const double start = player.document.mastery.value().xpboost.epoch_time;
    const auto boosters = Data::GetEntitiesPerType(EntityType::MasteryFeature);
    // A new booster has to wait for both the duration and the cooldown of the last: started at
    // 1000 with 600 and 3000 seconds, it blocks the next until 4600. A start of 0 means that there
    // was none.
    if (boosters.empty() ||
        (start > 0 && world.Now().Seconds() < start + config.xpBoostDuration + config.xpBoostCooldown))
        throw Refusal("the last booster hasn't cooled down");
    const EntityId booster = boosters.front()->id;
    return ItemForVideo(booster, 1, {Deliver(world, player, booster, 1)});
}
AD_PLACEMENT(AdPlacements::XpBoost, GiveBooster)

AdRewardData GiveVideoCard(World& world, Player& player, int) {
    SpecialOffer* offer = VideoCard(player);
    if (!offer || offer->bought) throw Refusal("today's free card was already collected");
    // Marked before the delivery; if that refuses, Attempt must take the mark back.
    offer->bought = true;
    const GShopEntry& entry = ShopEntry(offer->entity);
    // Uses the league kept in the offer, not the player's present one, so the amount stays the
    // same if his league changes during the day.
    const int amount = entry.GetFinalAmount(offer->league);
    return ItemForVideo(entry.item, amount, {Deliver(world, player, entry.item, amount)});
}
AD_PLACEMENT(AdPlacements::FreeCard, GiveVideoCard)

}  // namespace

// Only builds the report and credits nothing: the caller has to grant the item itself.
AdRewardData ItemForVideo(EntityId item, int amount, std::vector<RewardResult> content) {
    return {.reward_type = "item", .reward_item = item, .reward_amount = amount, .reward_content = std::move(content)};
}

}  // namespace Korrund
