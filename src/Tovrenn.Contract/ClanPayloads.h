#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"
#include "Tovrenn.StaticData/Enums.h"

// The JSON contents of a ClanMessage's text. Members that aren't in a record's FIELDS belong to the front end.

namespace Korrund {

struct TeamMemberData {
    std::string id;
    EntityId hero = 0, skin = 0;
    std::int32_t stars = 0;
    std::vector<EntityId> cards;
    bool human = true;
    FIELDS(TeamMemberData, id, hero, skin, stars, cards, human)

    std::string avatar, name;
    bool isPlayer = false;
    std::string clanName, clanBg, clanSymbol;  // the clan's badge, by asset ids
    ClanLogoConfiguration clanColor;
};

struct TeamData {
    std::vector<TeamMemberData> members;
    FIELDS(TeamData, members)
};

// --- messages of the kind System: the clan's notices

ENUM(EClanNotice, none, member_created_clan, member_leaved_clan, member_joined_clan, member_edit_clan,
     member_accepted_clan, member_kicked_clan, clan_supply_drop, clan_lvl_up, member_promote_clan, member_demote_clan,
     member_duel_clan, member_banned_clan)

struct SystemMessage {
    using EMessageType = EClanNotice;

    std::string id;      // an EMessageType
    std::string member;  // the member whom the notice is about
    std::int32_t xp = 0, lvl = 0, oldxp = 0;
    std::string type;  // the new role
    std::string actor, acceptor, kicker;
    FIELDS(SystemMessage, id, member, xp, lvl, oldxp, type, actor, acceptor, kicker)

    std::string actorName;

    virtual ~SystemMessage() = default;
    EMessageType Type() const;           // none for an unknown one
    EClanMemberType MemberType() const;  // None for an unknown one
    virtual bool IsValid() const { return !id.empty(); }
};

struct ClanMatchResultData {
    std::int32_t winner = -1;  // the winning team; -1 during the match
    std::string type;
    TeamData teama, teamb;
    FIELDS(ClanMatchResultData, winner, type, teama, teamb)

    EMatchType MatchType() const;  // none for an unknown one
};

// The notice member_duel_clan.
struct MatchSystemMessage : SystemMessage {
    std::uint64_t instance = 0;
    std::string srvguid;
    std::optional<ClanMatchResultData> data;
    FIELDS_FROM(MatchSystemMessage, SystemMessage, instance, srvguid, data)

    bool IsValid() const override;
};

// --- messages of the kind Encoded are requests for matches. A deck or an emote is an ordinary text: "#" and its JSON

struct EncodedMessage {
    std::string type;
    FIELDS(EncodedMessage, type)

    explicit EncodedMessage(std::string type = {}) : type(std::move(type)) {}
    virtual ~EncodedMessage() = default;
};

struct ClanUserDeck : EncodedMessage {
    std::vector<std::uint32_t> slots;  // ids of the cards
    FIELDS_FROM(ClanUserDeck, EncodedMessage, slots)

    ClanUserDeck() : EncodedMessage("deck") {}
};

struct ClanUserEmote : EncodedMessage {
    std::string emoteId;
    FIELDS_FROM(ClanUserEmote, EncodedMessage, emoteId)

    ClanUserEmote(std::string emoteId = {}) : EncodedMessage("emote"), emoteId(std::move(emoteId)) {}
};

// The text of a chat message with that deck.
std::string ChatTextOf(const ClanUserDeck& deck);
std::string ChatTextOf(const ClanUserEmote& emote);

struct ClanDuelRequest : EncodedMessage {
    std::string message;
    FIELDS_FROM(ClanDuelRequest, EncodedMessage, message)

    ClanDuelRequest(std::string message = {}) : EncodedMessage("duel"), message(std::move(message)) {}
};

// A request for two against two. Team 0 is `teama`, any other `teamb`.
struct ClanTeamMatchRequest : EncodedMessage {
    std::string message;
    TeamData teama, teamb;
    FIELDS_FROM(ClanTeamMatchRequest, EncodedMessage, message, teama, teamb)

    ClanTeamMatchRequest() : EncodedMessage("teammatch") {}
    ClanTeamMatchRequest(std::string message, std::string playerId, EntityId heroId, std::uint32_t team);

    bool IsFull() const;
    // returns false when the team is full or has this member already
    bool AddTeamMember(TeamMemberData member, std::uint32_t team);
    bool RemoveTeamMember(std::string_view memberId, std::uint32_t team);
    bool RemoveMember(std::string_view memberId);  // removes the member from the first team that has him
};

// A request for a partner in an event.
struct ClanCoopRequest : EncodedMessage {
    std::string message, eventGuid;
    std::vector<TeamMemberData> team;
    std::int32_t eventTickets = -1, eventTicketsMax = 0;
    FIELDS_FROM(ClanCoopRequest, EncodedMessage, message, eventGuid, team, eventTickets, eventTicketsMax)

    ClanCoopRequest() : EncodedMessage("coop") {}
    ClanCoopRequest(std::string message, std::string playerId, std::string eventGuid, std::vector<EntityId> deck,
                    EntityId hero, EntityId skin);

    bool IsFull() const;
    bool AddTeamMember(TeamMemberData member);  // returns false when the team is full or has this member already
    bool RemoveTeamMember(std::string_view memberId);
};

}  // namespace Korrund
