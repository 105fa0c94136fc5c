/*
 * Turns a raw clan message into one that a row can draw without further lookups.
 * PreparedForDisplay settles the author first, because later steps write flags into it, then fills
 * in the notice and the teams of a request. Payloads are replaced by copies before their fields
 * are filled. Names and badges come from cached profiles, with a localised text for an author or
 * actor that has no name there.
 */
#include "Tovrenn.Runtime/community/chat/MessageDisplay.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Tovrenn.Contract/ClanPayloads.h"
#include "Tovrenn.Runtime/core/PlayerProfilesCache.h"

namespace Korrund {
namespace {

std::string CachedName(const std::string& playerId) {
    const ExtendedPlayerProfil* profile = PlayerProfilesCache::GetPlayerProfil(playerId);
    return profile ? profile->Name() : "";
}

std::string UnknownName() {
    return Localisation::GetLocaleText("gui", "battlelog_unknown");
}

// Replaces a shared payload of that class by a copy, because the clan manager uses it, too. Returns null for another
// class.
template <class Payload, class Base>
Payload* OwnCopy(std::shared_ptr<Base>& payload) {
    // The copy has exactly the class Payload, so a derived class has to be tried before its base,
    // or the copy would lose the derived part. An empty pointer gives null.
    const auto* shared = dynamic_cast<const Payload*>(payload.get());
    if (shared) payload = std::make_shared<Payload>(*shared);
    return shared ? static_cast<Payload*>(payload.get()) : nullptr;
}

// The messages of a former member no longer show his name. Notices about members joining and leaving still do.
ClanMemberData FormerMember(const ClanMessage& message) {
    const std::string name = message.systemMessage ? CachedName(message.member) : "";
    ClanMemberData member;
    member.type = "QUIT";
    member.name = name.empty() ? UnknownName() : name;
    return member;
}

void UpdateTeamMemberInfo(std::vector<TeamMemberData>& members, const std::string& playerId) {
    for (TeamMemberData& member : members) {
        member.isPlayer = member.human && member.id == playerId;
        // A member that is not human has no profile and shows its id as its name. A human without
        // a cached profile keeps the name that came with the data.
        if (!member.human) member.name = member.id;
        const ExtendedPlayerProfil* profile = member.human ? PlayerProfilesCache::GetPlayerProfil(member.id) : nullptr;
        if (!profile) continue;
        member.name = profile->Name();
        member.avatar = profile->profile.Avatar();
        if (!profile->clan) continue;
        member.clanName = profile->clan->Name();
        member.clanBg = profile->clan->badgeframeid;
        member.clanSymbol = profile->clan->badgesymbolid;
        member.clanColor = ClanLogoConfiguration::FromString(profile->clan->badgecolor);
    }
}

void PrepareNotice(ClanMessage& message, const std::string& playerId) {
    if (MatchSystemMessage* match = OwnCopy<MatchSystemMessage>(message.systemMessage)) {
        if (!match->IsValid()) return;
        TeamData &first = match->data->teama, &second = match->data->teamb;
        UpdateTeamMemberInfo(first.members, playerId);
        UpdateTeamMemberInfo(second.members, playerId);
        // Puts the player's team first. This relies on isPlayer, which the two calls above have
        // just set.
        if (std::ranges::any_of(second.members, &TeamMemberData::isPlayer)) std::swap(first, second);
    } else if (SystemMessage* notice = OwnCopy<SystemMessage>(message.systemMessage)) {
        // The first filled field wins: with both a kicker and an actor, the kicker is named.
        const std::string& actor = !notice->kicker.empty()     ? notice->kicker
                                   : !notice->acceptor.empty() ? notice->acceptor
                                                               : notice->actor;
        notice->actorName = CachedName(actor);
        if (notice->actorName.empty()) notice->actorName = UnknownName();
    }
}

}  // namespace

ClanMessage PreparedForDisplay(ClanMessage message, const ClanData& clan, const std::string& playerId) {
    const ClanMemberData* author = clan.GetMemberData(message.member);
    message.dirty = true;
    // Filled for former members as well, so the two lines below can write to it. They compare ids,
    // so they work without a member record.
    message.author = author ? *author : FormerMember(message);
    message.author->isPlayer = message.member == playerId;
    message.author->isCreator = clan.clan && message.member == clan.clan->creator;
    // Stays empty if the editor's profile is not cached; there is no substitute text here.
    message.editorName = CachedName(message.editor);
    for (Reaction& reaction : message.reactions) reaction.isPlayer = reaction.member == playerId;
    PrepareNotice(message, playerId);
    if (auto* teams = OwnCopy<ClanTeamMatchRequest>(message.encodedMessage)) {
        UpdateTeamMemberInfo(teams->teama.members, playerId);
        UpdateTeamMemberInfo(teams->teamb.members, playerId);
    } else if (auto* coop = OwnCopy<ClanCoopRequest>(message.encodedMessage)) {
        UpdateTeamMemberInfo(coop->team, playerId);
    }
    return message;
}

}  // namespace Korrund
