/*
 * Collects the reminders for a player who is about to leave. Each rule reads one part of the
 * session and adds its reminders to a shared Absence, which also holds the two clocks.
 * RemindersFor runs the rules in the order of their table, so the result isn't sorted by time. The
 * daily reward stands outside the table and has its own entry point.
 */
#include "Tovrenn.Runtime/account/reminders/Reminders.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/WarPass.h"
#include "base/Format.h"

namespace Korrund {
namespace {

constexpr double oneHour = 3600, oneDay = 24 * oneHour;

struct Absence {
    ISession& session;
    Time now, serverTime;
    std::vector<Reminder> reminders{};

    // Shifts a server time by the difference between the clocks. If the device shows 10:05 when
    // the servers have 10:00, a chest due at 11:00 is announced at 11:05.
    Time OnDevice(Time ofTheServers) const { return ofTheServers.AddMilliseconds(now - serverTime); }
    // The texts are the rows "notification_KIND_title" and "notification_KIND".
    Reminder& Remind(const std::string& kind, Time time) {
        const std::string id = "notification_" + kind;
        reminders.push_back(
            {Localisation::GetLocaleText("gui", id + "_title"), Localisation::GetLocaleText("gui", id), time});
        // The reference points into the vector, so it holds only until the next call of Remind.
        return reminders.back();
    }
};

bool HoldsChest(const MetaReward& slot) {
    return !slot.IsEmpty() && slot.staticId != 0;
}

void RemindOfChests(Absence& away) {
    int index = -1;
    for (const MetaReward& slot : away.session.rewardManager()->GetRewards().rewards) {
        // The index must advance before any slot is skipped, since the position alone tells the
        // kind: below FreeChest are the lobby's slots, then the free chest, then star chests.
        const bool isOfTheLobby = ++index < MetaRewardsData::FreeChest;
        if (!HoldsChest(slot) || slot.Eta() <= away.serverTime || (isOfTheLobby && slot.isLocked)) continue;
        const char* kind = isOfTheLobby ? "chestopen" : index == MetaRewardsData::FreeChest ? "freechest" : "starchest";
        std::string& text = away.Remind(kind, away.OnDevice(slot.Eta())).text;
        // The lobby's text has a place for the name of the chest, which comes from the row of its
        // asset id with "_name" added.
        if (isOfTheLobby) text = Format(text, Localisation::GetLocaleText("item", slot.assetId + "_name"));
    }
}

void RemindOfSeasonChest(Absence& away) {
    const MetaPlayerData* player = away.session.playerManager()->GetPlayerData();
    const auto end = static_cast<std::int64_t>(away.session.playerDoc().seasonEnd);
    // An end of 0 gives no reminder, and neither does missing player data.
    if (!player || end == 0) return;
    const EntityId league = StaticDataManager::GetLeagueForMedals(static_cast<int>(player->maxmedals));
    if (StaticDataManager::GetEntityComponent<GMatchSeasonLeague>(league)) away.Remind("seasonchest", {end});
}

// Speaks up only if there is a locked chest and no chest that is unlocked or unlocking. One slot
// that isn't locked ends the search, whatever the others hold. The time is already the device's
// and needs no shift.
void RemindOfIdleChests(Absence& away) {
    bool hasChest = false;
    for (const MetaReward& slot : away.session.rewardManager()->GetRewards().ChestSlots()) {
        if (HoldsChest(slot) && !slot.isLocked) return;
        hasChest |= HoldsChest(slot);
    }
    if (hasChest) away.Remind("nochestunlocking", away.now.AddSeconds(2));
}

void RemindOfBattlepass(Absence& away) {
    IQuestManager& quests = *away.session.questManager();
    const WarPassData* current = quests.GetCurrentWarpass();
    if (!current || quests.GetBattlepassEnd() <= away.serverTime) return;
    Reminder& reminder = away.Remind("newbattlepass", away.OnDevice(quests.GetBattlepassEnd()));
    const auto* pass = StaticDataManager::GetEntityComponent<GWarPass>(current->entity);
    if (!pass) return;
    const std::string id = "notification_newbattlepass_" + pass->assetId, own = Localisation::GetLocaleText("gui", id);
    // A pass may have a text of its own. An empty result or the id itself counts as a missing row,
    // and the general text stays.
    if (!own.empty() && own != id) reminder.text = own;
}

void RemindOfQuests(Absence& away) {
    const Time next = Time::FromSeconds(away.session.questManager()->GetNextQuestTime());
    if (next > away.serverTime) away.Remind("newquest", next);
}

void RemindOfSpecialOffer(Absence& away) {
    std::optional<Time> first;
    for (const SpecialOffer& offer : away.session.shopManager()->GetSpecialOffers()) {
        const GShopSpecialOffer* rules = StaticDataManager::GetEntityComponent<GShopSpecialOffer>(offer.entity);
        // GShopDynamicOffer derives from GShopSpecialOffer, so both kinds of offer are read
        // through the same pointer. An offer with neither component is skipped.
        if (!rules) rules = StaticDataManager::GetEntityComponent<GShopDynamicOffer>(offer.entity);
        if (!rules) continue;
        // One hour before the offer ends: with a duration of 7200 seconds this is 3600 seconds
        // after its start. Only the earliest of these times leads to a reminder, however many
        // offers there are.
        const Time lastHour = Time::FromSeconds(offer.time.epoch_time + rules->duration - oneHour);
        if (lastHour > away.now && (!first || lastHour < *first)) first = lastHour;
    }
    if (first) away.Remind("specialoffer", away.OnDevice(*first));
}

void RemindToComeBack(Absence& away) {
    // An hour short of three and seven days, that is after 71 and 167 hours.
    for (const int days : {3, 7}) away.Remind("comeback", away.now.AddSeconds(days * oneDay - oneHour));
}

constexpr void (*reminderRules[])(Absence&) = {RemindOfChests,     RemindOfSeasonChest, RemindOfIdleChests,
                                               RemindOfBattlepass, RemindOfQuests,      RemindOfSpecialOffer,
                                               RemindToComeBack};

}  // namespace

std::vector<Reminder> RemindersFor(ISession& session, Time now, Time serverTime) {
    Absence away{session, now, serverTime};
    for (const auto rule : reminderRules) rule(away);
    return away.reminders;
}

std::optional<Reminder> DailyRewardReminder(ISession& session, Time now, Time serverTime) {
    const std::optional<DailyReward> reward = session.playerManager()->GetDailyReward();
    if (!reward || reward->left <= 0) return std::nullopt;
    Absence away{session, now, serverTime};
    // Returns a copy, since the vector that holds the reminder ends with this function.
    return away.Remind("dailyreward", away.OnDevice(Time::FromSeconds(reward->next.epoch_time)));
}

}  // namespace Korrund
