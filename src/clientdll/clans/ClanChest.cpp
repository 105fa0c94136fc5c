#include "clientdll/clans/ClanChest.h"

#include <algorithm>

#include "Tovrenn.StaticData/Clans.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Changes.h"
#include "clientdll/Player.h"
#include "clientdll/World.h"
#include "clientdll/clans/Chat.h"
#include "clientdll/clans/Members.h"
#include "clientdll/economy/Counting.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/economy/Mailbox.h"
#include "clientdll/population/Population.h"

namespace Korrund {
namespace {

void EarnSkulls(World& world, Player& player, int stars) {
    const Belonging belonging = BelongingOf(world, player.document.dbid);
    if (belonging.IsValid() && world.Now().Seconds() >= belonging.membership->joined.epoch_time +
                                                            StaticDataManager::GetClanChestLockDuration())
        GiveSkulls(world, player, stars);
}

void SkullsOfMatch(World& world, Player& player, const Counted& counted) {
    if (counted.action == Action::WinStar) EarnSkulls(world, player, counted.times);
}
ON_COUNT(SkullsOfMatch)

void SkullsOfDay(World& world, Player& inhabitant, DrawnDay day) {
    if (day.stars > 0) EarnSkulls(world, inhabitant, day.stars);
}
ON_DRAWN_DAY(SkullsOfDay)

// Sends the chest to each member who has given enough skulls and was in the clan when the chest began.
void SendChests(World& world, const Clan& clan, EntityId chest) {
    const ClanSupplyData& supply = *clan.profile.supply;
    for (const Membership& member : clan.members) {
        const Player* player = world.players.Peek(member.id);
        const auto given = std::ranges::find(supply.contributors, member.id, &ClanSupplyContributor::id);
        if (!player || member.joined.epoch_time > supply.start->epoch_time || given == supply.contributors.end() ||
            given->dogtags < clan.profile.GetSkullsForShare())
            continue;
        const int medals = player->document.medals;
        const Json body = {{"dogtags", clan.profile.GetTotalSkulls()}, {"reward", chest}, {"medals", medals}};
        const EntityId his = StaticDataManager::GetChestForLeague(chest, StaticDataManager::GetLeagueForMedals(medals));
        SendMail(world, *player, {{Json{{"type", "ClanSupply"}, {"body", body}}.dump()}, {{his, 1}}, his});
    }
}

void GainExperience(World& world, ClanProfilData& profile, int xp) {
    const int oldLevel = profile.GetLevel();
    SystemMessage notice = Notice(EClanNotice::clan_supply_drop);
    notice.oldxp = profile.xp;
    notice.xp = profile.xp = Balance(profile.xp, xp);
    notice.lvl = profile.GetLevel();
    WriteNotice(world, profile.id, notice);
    notice.id = EnumName(EClanNotice::clan_lvl_up);
    if (notice.lvl > oldLevel) WriteNotice(world, profile.id, notice);
}

void EndClanChest(World& world, const std::string& clanId) {
    Clan* clan = world.All<Clan>().Find(clanId);
    if (!clan) return;
    if (const int level = clan->profile.GetClanChestLevel(); level >= 0) {
        const GClanSupply& reached = StaticDataManager::GetClanBaseChestsIds()[static_cast<std::size_t>(level)];
        SendChests(world, *clan, reached.chest);
        GainExperience(world, clan->profile, reached.clanXpReward);
        clan->profile.lastused = {world.Now().Seconds()};
    }
    PlanChest(world, *clan, world.Now().AddSeconds(StaticDataManager::GetClanChestCooldown()));
}
DUE_WORK(EndClanChest)

}  // namespace

void PlanChest(World& world, Clan& clan, Time start) {
    const std::string id = clan.profile.id + "-" + std::to_string(start.milliseconds);
    const ClanSupplyData last = clan.profile.supply.value_or(ClanSupplyData());
    clan.profile.supply = {id, {}, last.contributors, TimestampData{start.Seconds()}, last.start};
    Schedule(world, "EndClanChest", clan.profile.id, start.AddSeconds(StaticDataManager::GetClanChestDuration()));
}

bool GiveSkulls(World& world, Player& player, int skulls) {
    const std::string& dbid = player.document.dbid;
    const Belonging belonging = BelongingOf(world, dbid);
    if (!belonging.IsValid() || !belonging.clan->profile.IsChestRunning(world.Now())) return false;
    auto& contributors = world.All<Clan>().Find(belonging.ClanId())->profile.supply->contributors;
    auto his = std::ranges::find(contributors, dbid, &ClanSupplyContributor::id);
    if (his == contributors.end()) his = contributors.insert(his, {0, dbid});
    his->dogtags += skulls;
    Count(world, player, Action::DonateSkulls, skulls);
    return true;
}

void LeaveSkullsBehind(Clan& clan, const std::string& dbid) {
    if (!clan.profile.supply) return;
    ClanSupplyData& supply = *clan.profile.supply;
    const auto his = std::ranges::find(supply.contributors, dbid, &ClanSupplyContributor::id);
    if (his == supply.contributors.end()) return;
    supply.donation += his->dogtags;
    supply.contributors.erase(his);
}

}  // namespace Korrund
