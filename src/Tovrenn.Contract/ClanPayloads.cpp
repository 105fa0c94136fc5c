/*
 * Turns the JSON text of a clan message into the matching record and edits the teams of match
 * requests. Parse() chooses by the kind of the message; the readers then read the text as a base
 * record to learn its type, and once more as the derived record if there is one. Both kinds of
 * team request share the same helpers, so they follow the same rules for joining and leaving.
 */
#include "Tovrenn.Contract/ClanPayloads.h"

#include <algorithm>

#include "base/Json.h"

namespace Korrund {

RECORD(TeamMemberData)
RECORD(TeamData)
RECORD(SystemMessage)
RECORD(ClanMatchResultData)
RECORD(MatchSystemMessage)
RECORD(EncodedMessage)
RECORD(ClanUserDeck)
RECORD(ClanUserEmote)
RECORD(ClanDuelRequest)
RECORD(ClanTeamMatchRequest)
RECORD(ClanCoopRequest)

namespace {

using Team = std::vector<TeamMemberData>;

// Not "== 2", because a team read from JSON may be larger.
bool IsFullTeam(const Team& team) {
    return team.size() >= 2;
}

// Searches only the given team for the id. A refused member leaves the team unchanged.
bool JoinTeam(Team& team, TeamMemberData member) {
    if (IsFullTeam(team) || std::ranges::count(team, member.id, &TeamMemberData::id)) return false;
    team.push_back(std::move(member));
    return true;
}

// Removes every entry with this id, since a team read from JSON may list it twice.
bool LeaveTeam(Team& team, std::string_view memberId) {
    return std::erase_if(team, [&](const TeamMemberData& member) { return member.id == memberId; }) > 0;
}

// An unknown name gives the passed value instead of an error, so a notice with a new id can still
// be read.
template <class Enum>
Enum NamedOr(std::string_view name, Enum value) {
    ParseEnum(name, value);
    return value;
}

template <class Payload>
std::shared_ptr<Payload> ReadPayload(std::string_view text) {  // null for the text "null"
    return FromJson<std::shared_ptr<Payload>>(text);
}

// Only a duel notice has the members of MatchSystemMessage, so any other stays a plain
// SystemMessage. Callers reach the derived IsValid() through the virtual call.
std::shared_ptr<SystemMessage> ReadNotice(std::string_view text) {
    const auto notice = ReadPayload<SystemMessage>(text);
    return notice && notice->Type() == EClanNotice::member_duel_clan ? ReadPayload<MatchSystemMessage>(text) : notice;
}

// Any other type stays a plain EncodedMessage, which keeps the type but none of the further
// members.
std::shared_ptr<EncodedMessage> ReadEncoded(std::string_view text) {
    const auto payload = ReadPayload<EncodedMessage>(text);
    if (payload && payload->type == "duel") return ReadPayload<ClanDuelRequest>(text);
    if (payload && payload->type == "teammatch") return ReadPayload<ClanTeamMatchRequest>(text);
    if (payload && payload->type == "coop") return ReadPayload<ClanCoopRequest>(text);
    return payload;
}

}  // namespace

// Fills systemMessage or encodedMessage from the text. The empty text is tested first, so Type(),
// which throws for an unknown kind, isn't called for it. Messages of other kinds leave both
// pointers as they are.
void ClanMessage::Parse() {
    if (text.empty()) {
        systemMessage = nullptr;
        encodedMessage = nullptr;
    } else if (Type() == EClanMessageType::System) {
        // The check below names SystemMessage explicitly to bypass the override, so an id is all
        // it asks for.
        systemMessage = ReadNotice(text);
        // A notice of a match without its teams is kept: screens call IsValid() before they show it.
        if (!systemMessage || !systemMessage->SystemMessage::IsValid()) InvalidateMessage();
    } else if (Type() == EClanMessageType::Encoded) {
        encodedMessage = ReadEncoded(text);
        if (!encodedMessage) InvalidateMessage();
    }
}

EClanNotice SystemMessage::Type() const {
    return NamedOr(id, EClanNotice::none);
}

EClanMemberType SystemMessage::MemberType() const {
    return NamedOr(type, EClanMemberType::None);
}

EMatchType ClanMatchResultData::MatchType() const {
    return NamedOr(type, EMatchType::none);
}

// The test of `data` must come first, as the other terms read through it.
bool MatchSystemMessage::IsValid() const {
    return data && !data->teama.members.empty() && !data->teamb.members.empty() &&
           data->MatchType() != EMatchType::none;
}

// Delegates to the default constructor, which sets the type "teammatch" that ReadEncoded looks
// for.
ClanTeamMatchRequest::ClanTeamMatchRequest(std::string text, std::string playerId, EntityId heroId, std::uint32_t team)
    : ClanTeamMatchRequest() {
    message = std::move(text);
    // A new request has empty teams, so its first member needs no check by JoinTeam.
    TeamMemberData& first = (team == 0 ? teama : teamb).members.emplace_back();
    first.id = std::move(playerId);
    first.hero = heroId;
}

bool ClanTeamMatchRequest::IsFull() const {
    return IsFullTeam(teama.members) && IsFullTeam(teamb.members);
}

bool ClanTeamMatchRequest::AddTeamMember(TeamMemberData member, std::uint32_t team) {
    return JoinTeam((team == 0 ? teama : teamb).members, std::move(member));
}

bool ClanTeamMatchRequest::RemoveTeamMember(std::string_view memberId, std::uint32_t team) {
    return LeaveTeam((team == 0 ? teama : teamb).members, memberId);
}

bool ClanTeamMatchRequest::RemoveMember(std::string_view memberId) {
    return RemoveTeamMember(memberId, 0) || RemoveTeamMember(memberId, 1);
}

// The ticket counts aren't parameters: they keep their defaults, -1 and 0, until someone sets
// them.
ClanCoopRequest::ClanCoopRequest(std::string text, std::string playerId, std::string event, std::vector<EntityId> deck,
                                 EntityId hero, EntityId skin)
    : ClanCoopRequest() {
    message = std::move(text);
    eventGuid = std::move(event);
    TeamMemberData& first = team.emplace_back();
    first.id = std::move(playerId);
    first.cards = std::move(deck);
    first.hero = hero;
    first.skin = skin;
}

bool ClanCoopRequest::IsFull() const {
    return IsFullTeam(team);
}

bool ClanCoopRequest::AddTeamMember(TeamMemberData member) {
    return JoinTeam(team, std::move(member));
}

bool ClanCoopRequest::RemoveTeamMember(std::string_view memberId) {
    return LeaveTeam(team, memberId);
}

std::string ChatTextOf(const ClanUserDeck& deck) {
    return "#" + ToJson(deck);
}

std::string ChatTextOf(const ClanUserEmote& emote) {
    return "#" + ToJson(emote);
}

}  // namespace Korrund
