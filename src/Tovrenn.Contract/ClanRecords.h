#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Tovrenn.Contract/TimestampData.h"
#include "Tovrenn.StaticData/EntityId.h"
#include "base/Time.h"

// The records of a clan in the document, in searches and in rankings. Members that aren't in a record's FIELDS belong
// to the front end: screens fill them, and they are neither read from JSON nor written. The contents of chat messages
// are in ClanPayloads.h.

namespace Korrund {

struct EncodedMessage;
struct SystemMessage;

ENUM(EClanType, Private, Public)
ENUM(EClanMemberType, Owner, Admin, Master, Normal, None)
ENUM(EClanMemberState, Pending, Valid, Banned, None)
ENUM(EClanLinkState, Unlinked, Linked, Error)
ENUM(EClanMessageType, None, System, Member, Normal, Encoded)

// The avatar that a player shows: "#" and that of his wallet if there is one, else his own.
std::string AvatarOf(const std::string& web3avatar, const std::string& avatar);

// Replaces a name or text that is flagged as offensive by stars.
std::string Masked(const std::string& text, bool hidden);

// The colours of a badge, as indices into the palette.
struct ClanLogoConfiguration {
    static constexpr int PaletteSize = 20;

    int symbolColor = 0, innerColor = 0, frameColor = 0;

    // Reads three characters in that order, each '0' plus an index. For any other length, all three get the first
    // colour.
    static ClanLogoConfiguration FromString(std::string_view text);
    std::string ToString() const;
    bool operator==(const ClanLogoConfiguration&) const = default;
};

struct ClanSupplyContributor {
    std::int32_t dogtags = 0;  // skulls
    std::string id;            // of the member
    FIELDS(ClanSupplyContributor, dogtags, id)
};

// The present chest of the clan, or the previous one.
struct ClanSupplyData {
    std::string id;
    std::vector<ClanSupplyContributor> contributors, history;
    std::optional<TimestampData> start, hstart;
    std::int32_t donation = 0;  // skulls that don't come from contributors
    FIELDS(ClanSupplyData, id, contributors, history, start, hstart, donation)

    Corvane::Time GetStartTime() const;  // 0 when there is none
};

struct ClanProfilData {
    std::string creator;
    std::string badgecolor, badgeframeid, badgesymbolid;
    std::string country;
    std::string description;  // as stored; screens show Description()
    std::string id;
    std::string name;  // as stored; screens show Name()
    std::string type;  // an EClanType
    std::int32_t requiredmedals = 0;
    std::int32_t members = 0, maxmembers = 0;
    std::int32_t xp = 0, medals = 0, level = 0;
    bool violent = false;  // flagged as offensive
    TimestampData created, lastused, lastedit;
    std::optional<ClanSupplyData> supply;
    FIELDS(ClanProfilData, creator, badgecolor, badgeframeid, badgesymbolid, country, description, id, name, type,
           requiredmedals, members, maxmembers, xp, medals, level, violent, created, lastused, lastedit, supply)

    bool isPlayerClan = false;

    std::string Name() const;  // both are stars for a flagged clan, unless it is the player's own
    std::string Description() const;
    ClanLogoConfiguration Config() const { return ClanLogoConfiguration::FromString(badgecolor); }
    int GetLevel() const;  // from 0
    int GetMaxMembers() const;

    int GetTotalSkulls() const;
    int GetClanChestLevel() const;
    int GetClanChestMaxLevel() const;
    EntityId GetClanChestId() const;  // the chest of the next level
    int GetSkullsForShare() const;    // what a member must contribute to get the chest too
    bool IsChestRunning(Corvane::Time serverTime) const;
    // The member's contribution to the running chest or, between two chests, to the last one.
    int GetContribution(std::string_view memberId, Corvane::Time serverTime) const;
};

// A running match of a player: the data that is needed to watch it.
struct MatchData {
    std::uint64_t instance = 0;
    std::string type, srvguid;
    FIELDS(MatchData, instance, type, srvguid)
};

// A member's open request for a match.
struct MatchRequestData {
    std::string token;  // also the id of the message that shows it; empty when there is no request
    std::string type;   // "ClanDuel", "ClanDuel2vs2" or "Event2vs2"
    std::uint32_t team = 0;
    std::string eventuuid;
    std::vector<EntityId> cards;
    EntityId hero = 0;
    std::uint64_t time = 0;  // milliseconds since 1970
    std::string text;
    FIELDS(MatchRequestData, token, type, team, eventuuid, cards, hero, time, text)
};

struct ClanMemberData {
    bool violent = false;
    std::string id;
    std::string name;  // as stored; screens show Name()
    std::string state, type;
    bool online = false;
    std::int32_t level = 0, medals = 0;
    std::string avatar, web3avatar, country, deviceid;
    std::int32_t skulls = 0;
    TimestampData created;  // when he joined
    TimestampData lastonline;
    MatchData match;
    MatchRequestData matchrequest;
    FIELDS(ClanMemberData, violent, id, name, state, type, online, level, medals, avatar, web3avatar, country, deviceid,
           skulls, created, lastonline, match, matchrequest)

    bool showStatus = false, showSkulls = false;
    Corvane::Time chestLockETA;
    bool isPlayer = false, isCreator = false;

    std::string Name() const;  // stars for a flagged member, unless it is the player
    std::string Avatar() const { return AvatarOf(web3avatar, avatar); }
    EClanMemberState State() const;  // both: None for an empty text, an Error for an unknown one
    EClanMemberType Type() const;
    std::string RoleLocId() const;
    bool IsInMatch() const;
};

struct Reaction {
    std::string member;
    std::string id;  // of the emote
    FIELDS(Reaction, member, id)

    bool isPlayer = false;
};

struct ClanMessage {
    std::string editor;  // who last changed the text
    std::string id;
    std::string member;  // the author
    TimestampData time;
    std::vector<Reaction> reactions;
    std::string text;  // JSON for the kinds System and Encoded
    std::string type;
    FIELDS(ClanMessage, editor, id, member, time, reactions, text, type)

    bool dirty = false;  // its row must be filled again
    std::string editorName;
    std::shared_ptr<SystemMessage> systemMessage;  // both are set by Parse()
    std::shared_ptr<EncodedMessage> encodedMessage;
    std::optional<ClanMemberData> author;

    EClanMessageType Type() const;  // None for an empty text, an Error for an unknown one
    Corvane::Time Time() const { return Corvane::Time::FromSeconds(time.epoch_time); }
    const Reaction* GetReaction(std::string_view memberId, std::string_view emoteId) const;
    void ToggleReaction(const std::string& memberId, const std::string& emoteId);

    // Reads the JSON contents of `text`. A text without contents is emptied; invalid JSON is an Error, and the message
    // stays as it was.
    void Parse();
    void InvalidateMessage() { text.clear(); }
};

struct ClanData {
    std::optional<ClanProfilData> clan;
    std::vector<ClanMemberData> members;
    std::vector<ClanMessage> chats;
    FIELDS(ClanData, clan, members, chats)

    const ClanMemberData* GetMemberData(std::string_view memberId) const;  // both: null when there is none
    const ClanMessage* GetMessage(std::string_view messageId) const;
    int GetTotalMedals() const;  // sum over the valid members
};

// The player's past with clans.
struct UserProperties {
    TimestampData clanjoin, clancreate;  // when the player last joined and founded a clan
    std::vector<std::string> clanbans;   // the clans that have banned him
    FIELDS(UserProperties, clanjoin, clancreate, clanbans)
};

// The node "/game/player/clan".
struct ClanStatusData {
    std::string id;     // empty when he is in none
    std::string state;  // an EClanLinkState
    std::optional<ClanData> data;
    UserProperties usr;
    FIELDS(ClanStatusData, id, state, data, usr)
};

// The form for founding or editing a clan.
struct ClanCreationData {
    std::string name, description;
    std::int32_t requiredMedals = 0;
    std::string type, country;
    std::string badgeFrameId, badgeSymbolId, badgeColor;
    FIELDS(ClanCreationData, name, description, requiredMedals, type, country, badgeFrameId, badgeSymbolId, badgeColor)
};

}  // namespace Korrund
