#include "clientdll/clans/Members.h"

#include <algorithm>

#include "clientdll/Player.h"
#include "clientdll/Refusal.h"
#include "clientdll/World.h"
#include "clientdll/clans/Chat.h"
#include "clientdll/clans/ClanChest.h"
#include "clientdll/clans/MatchRequests.h"
#include "clientdll/clans/SimulatedMembers.h"
#include "clientdll/economy/Achieving.h"
#include "clientdll/economy/Mailbox.h"

namespace Korrund {
namespace {

bool IsValidMember(const Membership& membership) {
    return membership.state == EClanMemberState::Valid;
}

void TellByMail(World& world, const Player& player, const std::string& textId) {
    StoredMail mail;
    mail.shown.text = R"({"type":"ClanMsg","body":{"id":")" + textId + R"("}})";
    SendMail(world, player, std::move(mail));
}

void EndClan(World& world, const Clan& clan) {
    const std::string id = clan.profile.id;
    for (const Membership& applicant : clan.members)
        if (Player* player = world.players.Find(applicant.id)) player->document.clan->id.clear();
    ForgetChat(world, id);
    world.All<Clan>().Remove(id);
}

// Names a new owner if there is none: the member of the highest rank, among equals the one who has been there longest.
void SeeToOwner(World& world, Clan& clan) {
    const auto heir = std::ranges::min_element(clan.members, {}, [](const Membership& member) {
        return std::tuple(!IsValidMember(member), member.role, member.joined.epoch_time);
    });
    if (heir == clan.members.end() || !IsValidMember(*heir)) return EndClan(world, clan);
    DecideSoonOnAll(world, clan);
    if (heir->role == EClanMemberType::Owner) return;
    heir->role = EClanMemberType::Owner;
    SystemMessage notice = Notice(EClanNotice::member_promote_clan, heir->id);
    notice.type = EnumName(heir->role);
    WriteNotice(world, clan.profile.id, notice);
}

}  // namespace

Belonging BelongingOf(World& world, const std::string& dbid) {
    const Player* player = world.players.Peek(dbid);
    const bool namesOne = player && player->document.clan && !player->document.clan->id.empty();
    const Clan* clan = namesOne ? world.All<Clan>().Peek(player->document.clan->id) : nullptr;
    if (!clan) return {};
    const auto membership = std::ranges::find(clan->members, dbid, &Membership::id);
    return membership == clan->members.end() ? Belonging() : Belonging{clan, &*membership};
}

std::string ClanOfMember(World& world, const Player& player) {
    const Belonging belonging = BelongingOf(world, player.document.dbid);
    Require(belonging.IsValid(), "NotAMember");
    return belonging.ClanId();
}

bool IsFull(const Clan& clan) {
    return std::ranges::count_if(clan.members, IsValidMember) >= clan.profile.GetMaxMembers();
}

void Admit(World& world, Clan& clan, Player& player, EClanMemberType role, const std::string& acceptor) {
    using enum EClanNotice;
    const std::string& dbid = player.document.dbid;
    const EClanNotice kind = clan.members.empty() ? member_created_clan
                             : acceptor.empty()   ? member_joined_clan
                                                  : member_accepted_clan;
    AddMember(clan, player, role, world.Now());
    Achieve(world, player, "JoinVillage");
    clan.profile.lastused = {world.Now().Seconds()};
    SystemMessage notice = Notice(kind, dbid);
    notice.acceptor = acceptor;
    WriteNotice(world, clan.profile.id, notice);
}

void AddApplicant(World& world, Clan& clan, Player& player) {
    clan.members.push_back(
        {.id = player.document.dbid, .state = EClanMemberState::Pending, .joined = {world.Now().Seconds()}});
    player.document.clan->id = clan.profile.id;
}

void RemoveMember(World& world, const std::string& dbid, Parting how, const std::string& kicker) {
    using enum EClanNotice;
    const Belonging belonging = BelongingOf(world, dbid);
    if (!belonging.clan) return;
    const bool wasMember = belonging.IsValid();
    WithdrawMatchRequest(world, dbid);
    Clan& clan = *world.All<Clan>().Find(belonging.ClanId());
    Player& player = *world.players.Find(dbid);
    std::erase_if(clan.members, [&](const Membership& member) { return member.id == dbid; });
    player.document.clan->id.clear();
    if (how == Parting::Banned) player.document.clan->usr.clanbans.push_back(clan.profile.id);
    if (how != Parting::Left)
        TellByMail(world, player, how == Parting::Banned ? "clan_banned" : wasMember ? "clan_kicked" : "clan_refused");
    if (!wasMember) return;

    LeaveSkullsBehind(clan, dbid);
    SystemMessage notice = Notice(how == Parting::Left     ? member_leaved_clan
                                  : how == Parting::Kicked ? member_kicked_clan
                                                           : member_banned_clan,
                                  dbid);
    notice.kicker = kicker;
    WriteNotice(world, clan.profile.id, notice);
    SeeToOwner(world, clan);
}

}  // namespace Korrund
