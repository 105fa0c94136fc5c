/*
 * Turns a clan's data into the rows of its profile. Of copies each member, fills in what depends
 * on the viewer and the time, and puts the copy among the valid or the pending ones. Sort then
 * orders the valid members, and After names the order that follows a given one.
 */
#include "Tovrenn.Runtime/clans/profile/ClanRoster.h"

#include <algorithm>

#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Runtime/ui/NameOrder.h"

namespace Korrund {
namespace {

// Whether the member takes part in the current or the last chest, or still waits for his first one.
bool ShowsSkulls(const ClanMemberData& member, const ClanSupplyData& supply, const ClanRoster::Viewer& viewer) {
    const double joined = member.created.epoch_time;
    const Time start = supply.GetStartTime();
    // Joined at 900, chest started at 1000, now 1200: he takes part. A start that still lies ahead
    // fails here and is handled by the next line.
    if (joined <= supply.start->epoch_time && start < viewer.now) return true;
    if (supply.hstart && start > viewer.now && joined < supply.hstart->epoch_time) return true;
    return (viewer.seesStatus && member.skulls > 0) || member.chestLockETA >= viewer.now;
}

std::pair<double, double> Standing(const ClanMemberData& member, ESortingType order) {
    // The flag comes first in the pair, so a member who is online ranks above one who isn't,
    // whatever their last times are.
    if (order == ESortingType::activity) return {member.online, member.lastonline.epoch_time};
    return {order == ESortingType::medals ? member.medals : member.skulls, 0};
}

}  // namespace

ClanRoster ClanRoster::Of(const ClanData& clan, const Viewer& viewer) {
    const ClanProfilData& profile = *clan.clan;
    ClanRoster roster;
    roster.couldDisplaySkull = viewer.isLinked && profile.supply && profile.supply->start;
    for (ClanMemberData member : clan.members) {
        const bool isValid = member.State() == EClanMemberState::Valid;
        member.isPlayer = member.id == viewer.playerId;
        member.isCreator = member.id == profile.creator;
        member.showStatus = viewer.seesStatus;
        member.chestLockETA = ChestUnlockedAt(member);
        member.skulls = profile.GetContribution(member.id, viewer.now);
        // ShowsSkulls reads chestLockETA and skulls, so both must be set before. couldDisplaySkull
        // guards its access to the supply and its start, either of which may be missing.
        member.showSkulls = roster.couldDisplaySkull && isValid && ShowsSkulls(member, *profile.supply, viewer);
        if (isValid) roster.medals += member.medals;
        (isValid ? roster.valid : roster.pending).push_back(std::move(member));
    }
    return roster;
}

void ClanRoster::Sort(ESortingType order) {
    std::ranges::sort(valid, [order](const ClanMemberData& a, const ClanMemberData& b) {
        if (Standing(a, order) != Standing(b, order)) return Standing(a, order) > Standing(b, order);
        return IsListedBefore(a.Name(), a.id, b.Name(), b.id);
    });
}

ESortingType ClanRoster::After(ESortingType order) const {
    // The cycle is medals, stars, activity and back to medals; without a chest to show, stars are
    // left out.
    if (order == ESortingType::activity) return ESortingType::medals;
    return order == ESortingType::medals && couldDisplaySkull ? ESortingType::stars : ESortingType::activity;
}

}  // namespace Korrund
