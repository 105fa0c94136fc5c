// The node "/game/player/clan", and the public data of a clan.

#include "base/Json.h"
#include "clientdll/CommunityServer.h"
#include "clientdll/Player.h"
#include "clientdll/World.h"
#include "clientdll/clans/Chat.h"
#include "clientdll/clans/MatchRequests.h"
#include "clientdll/clans/Members.h"
#include "clientdll/population/LookUp.h"

namespace Korrund {
namespace {

// An applicant gets the public data of the clan, and his own entry.
void AddClan(World& world, const Player& player, PlayerDocument& document) {
    if (!document.clan) return;
    document.clan->state = EnumName(EClanLinkState::Linked);
    const Belonging belonging = BelongingOf(world, player.document.dbid);
    if (!belonging.clan) return;
    const auto isSeen = [&](const Membership& other) { return belonging.IsValid() || &other == belonging.membership; };
    ClanData& data = document.clan->data.emplace(*LookUpClan(world, belonging.ClanId(), isSeen));
    if (!belonging.IsValid()) return;
    data.chats = NewestMessages(world, belonging.ClanId());
    for (ClanMemberData& member : data.members) member.matchrequest = MatchRequestOf(world, member.id);
}
DOCUMENT_PART(AddClan)

WebAnswer GetClan(World& world, const WebQuery& query) {
    const std::optional<ClanData> clan = LookUpClan(world, ValueIn(query, "id"));
    return clan ? WebAnswer{200, ToJson(*clan)} : WebAnswer{404, "no such clan"};
}
COMMUNITY_PAGE("/profile/getclan", GetClan)

}  // namespace
}  // namespace Korrund
