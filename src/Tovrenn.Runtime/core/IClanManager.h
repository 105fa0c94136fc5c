#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"
#include "base/Signal.h"

namespace Korrund {

// The player's clan: its records, its chat, and all requests to the servers about clans. Pointers and references are
// valid until the next frame: store an id or a copy.
//
// Each request calls back exactly once, unless its subscription has ended. A request that can't be sent calls back at
// once.
class IClanManager {
public:
    using Subscription = Corvane::Subscription;
    using Done = std::function<void(const std::string& error)>;  // id of the error; empty on success
    using Result = std::function<void(bool succeeded)>;
    using Clans = std::function<void(const std::vector<ClanProfilData>&)>;  // also empty when the request fails
    using MessageListener = std::function<void(const ClanMessage&)>;
    using ChatListener = std::function<void(const std::vector<ClanMessage>&)>;

    // The clan's running chest; during the pause, the next one.
    struct SupplyDropData {
        Time startTime, endTime;
        bool playerCanParticipate = false;  // he has been a member for long enough
        std::string guid;
    };

    virtual ~IClanManager() = default;

    virtual const ClanStatusData* GetClan() const = 0;  // null when the document has no clan
    virtual const ClanMemberData* GetMemberProfil(
        std::string_view playerId) const = 0;  // of the player's clan; or null
    virtual int GetContribution() const = 0;   // the player's skulls
    virtual std::optional<SupplyDropData> GetSupplyDropData() const = 0;
    // The medals at which the leagues begin. Without ignorePlayer, only those that the player has reached.
    virtual std::vector<std::string> GetMedalsOptions(bool ignorePlayer) const = 0;

    // Finding, founding and joining a clan
    // `result` gets null and the id of the error when the clan is gone or can't be loaded.
    using Profile = std::function<void(const ClanData* clan, const std::string& error)>;
    virtual Subscription GetClanProfil(const std::string& clanId, Profile result) = 0;
    virtual Subscription GetClanToJoin(const std::string& pattern, Clans result) = 0;
    virtual Subscription GetClans(const std::string& nameFilter, Clans result) = 0;
    virtual Subscription GetClans(const std::string& nameFilter, int minMedals, int spaceLeft, int minMembers,
                                  int maxMembers, const std::string& country, EClanType clanType, Clans result) = 0;
    virtual Subscription CreateClan(const ClanCreationData& data, Done done) = 0;
    virtual Subscription UpdateClan(const ClanCreationData& data, Done done) = 0;
    virtual Subscription JoinClan(const ClanData& clanData, Done done) = 0;
    virtual Subscription LeaveClan(Done done) = 0;  // also withdraws an application

    // Members
    virtual Subscription AcceptMember(const std::string& memberId, Done done) = 0;
    virtual Subscription KickMember(const std::string& memberId, Done done) = 0;  // also refuses an applicant
    virtual Subscription BanMember(const std::string& memberId, Done done) = 0;
    virtual Subscription ChangeMember(const std::string& memberId, EClanMemberType type, Done done) = 0;

    // The chat, oldest message first. The messages are parsed, and the profiles of all players in them are cached.
    virtual const std::vector<ClanMessage>& GetChat() const = 0;
    virtual void RefreshChat() = 0;  // sends the whole chat to its listeners again
    virtual Subscription ListenNewMessage(MessageListener callback) = 0;
    virtual Subscription ListenMessageUpdate(MessageListener callback) = 0;
    virtual Subscription ListenChatRefreshed(ChatListener callback) = 0;
    virtual Subscription LoadChatHistory(Result result) = 0;  // loads the page before the oldest message
    virtual Subscription SendMessage(const std::string& message, Done done) = 0;
    virtual Subscription EditMessage(const std::string& messageId, const std::string& message, Done done) = 0;
    virtual Subscription AddReaction(const std::string& messageId, const std::string& emoteId, Result result) = 0;
    virtual Subscription RemoveReaction(const std::string& messageId, const std::string& emoteId, Result result) = 0;
    virtual bool IsTyping() const = 0;
    virtual void SetIsTyping(bool typing) = 0;

    // Requests for matches. An open request is a message of the chat whose id is its token; a withdrawn one has no
    // text.
    virtual std::vector<ClanMessage> GetMatchRequests() const = 0;  // only open requests
    virtual const ClanMessage* GetMatchRequest(std::string_view token) const = 0;
    virtual Subscription RequestClanDuelMap(const std::string& message, EntityId mapid, Done done) = 0;
    virtual Subscription RequestClanDuelEvent(const std::string& message, EntityId eventid, Done done) = 0;
    virtual Subscription RequestClanTeamMatchMap(const std::string& message, EntityId mapid, Done done) = 0;
    virtual Subscription RequestClanTeamMatchEvent(const std::string& message, EntityId eventid, Done done) = 0;
    virtual Subscription RequestClanEvent(const std::string& eventGuid, Done done) = 0;
    virtual Subscription AcceptClanDuel(const std::string& matchToken, Done done) = 0;
    virtual Subscription AcceptClanTeamMatch(const std::string& matchToken, int team, Done done) = 0;
    virtual Subscription AcceptClanEvent(const std::string& matchToken, const std::string& eventGuid, Done done) = 0;
};

// Checks a text by ClanRules.h, with the library's blacklist.
bool IsValidMessage(std::string_view message, bool allowEmpty);
std::string ClanFormError(std::string_view name, std::string_view description);

}  // namespace Korrund
