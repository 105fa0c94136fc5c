/*
 * Fills a row of a clan's profile from the record of a member or an applicant. Created connects
 * the button and the timer, and SetData writes the record into the parts. Both work on `detail`:
 * SetData chooses its group, and the timer changes it to the skulls when the lock runs out.
 */
#include "Tovrenn.Runtime/clans/profile/ClanMemberWidget.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "base/Format.h"

namespace Korrund {
namespace {

std::string LastOnlineText(const ClanMemberData& member, Time now) {
    if (member.online) return Localisation::GetLocaleText("gui", "community_sort_online");
    // Zero stands for an unknown time; a span counted from it would be decades long.
    if (member.lastonline.epoch_time == 0) return {};
    return UIConfiguration::GetFormatedTimeSpan(now - Time::FromSeconds(member.lastonline.epoch_time));
}

}  // namespace

void ClanMemberWidget::Created() {
    click_ = button->onClick.Connect([this] {
        // Looked up at the click, so the owner may set or replace onClick after Created.
        if (onClick) onClick();
    });
    lockTimer->onTimeReached = [this] { detail->SetState("skullGroup"); };
}

void ClanMemberWidget::SetData(const ClanMemberData& member, int position, bool showActivity) {
    const Time now = PluginManager::ServerTime();
    ownGround->SetActive(member.isPlayer);
    memberName->SetPlainText(member.Name());
    medals->SetText(Format("{0:N0}", member.medals));
    skulls->SetText(Format("{0:N0}", member.skulls));
    rank->SetText(Format("{0:N0}.", position));
    // An applicant shows his state in place of a role.
    role->SetId("enum",
                member.State() == EClanMemberState::Pending ? "EMemberState_" + member.state : member.RoleLocId());
    avatar->SetID(member.Avatar());
    flag->SetCountry(member.country);
    creatorStar->SetActive(member.isCreator);

    // A member who doesn't show his status gets neither a status mark nor the group for
    // spectating, even during a match.
    const bool isInBattle = member.showStatus && member.online && member.IsInMatch();
    status->SetState(!member.showStatus ? "" : isInBattle ? "battle" : member.online ? "online" : "offline");
    spectateGroup->SetActive(isInBattle);

    lastOnline->SetText(LastOnlineText(member, now));
    lockTimer->SetEta(member.chestLockETA);
    // With the lock ending at 100, the lock shows at 90 and the skulls at 101.
    const char* chestGroup = member.chestLockETA < now ? "skullGroup" : "lockGroup";
    detail->SetState(showActivity ? "activityGroup" : member.showSkulls ? chestGroup : "");
}

ELEMENT(ClanMemberWidget);

}  // namespace Korrund
