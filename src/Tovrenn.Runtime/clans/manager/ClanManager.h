/*
 * Answers questions about the player's own clan from his document, follows the document's changes,
 * and declares the requests that change clans on the servers. Reads return at once, while requests
 * give their outcome to a callback and hand back a Subscription. The chat is left to chat_, which
 * Created() fills and connects to the document and to pushed updates; the chat methods here mostly
 * forward to it. Destroyed() ends those connections. A change made by a request therefore shows up
 * in the reads through the document, not through this class.
 */
#pragma once

#include "Tovrenn.Contract/Rpc.h"
#include "Tovrenn.Runtime/clans/manager/ClanChatLog.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/core/PlayerSessionManager.h"

namespace Korrund {

struct EventData;

// The clan service of a session with the servers. It reads the player's document and never writes it.
class ClanManager : public PlayerSessionManager, public IClanManager {
public:
    // Nothing is observed before this call, and the chat is empty. It also starts the first
    // reading of the chat, which completes once the profiles are there.
    void Created();
    // Ends the connections and the waits for profiles. The messages already read stay in chat_.
    void Destroyed();

    // Null without a clan. The pointer goes into the document and is meant for use at once.
    const ClanStatusData* GetClan() const override;
    // Searches the player's own clan only; null for an empty id or without the clan's data.
    const ClanMemberData* GetMemberProfil(std::string_view playerId) const override;
    // 0 without a clan or while its data is missing, so 0 doesn't prove that the player has a
    // clan.
    int GetContribution() const override;
    // Empty unless the player has a member record and the clan has a chest; a chest he can't take
    // part in yet is still returned, with playerCanParticipate false.
    std::optional<SupplyDropData> GetSupplyDropData() const override;
    std::vector<std::string> GetMedalsOptions(bool ignorePlayer) const override;

    Subscription GetClanProfil(const std::string& clanId, Profile result) override;
    Subscription GetClanToJoin(const std::string& pattern, Clans result) override;
    Subscription GetClans(const std::string& nameFilter, Clans result) override;
    Subscription GetClans(const std::string& nameFilter, int minMedals, int spaceLeft, int minMembers, int maxMembers,
                          const std::string& country, EClanType clanType, Clans result) override;
    Subscription CreateClan(const ClanCreationData& data, Done done) override;
    Subscription UpdateClan(const ClanCreationData& data, Done done) override;
    Subscription JoinClan(const ClanData& clanData, Done done) override;
    Subscription LeaveClan(Done done) override;

    Subscription AcceptMember(const std::string& memberId, Done done) override;
    Subscription KickMember(const std::string& memberId, Done done) override;
    Subscription BanMember(const std::string& memberId, Done done) override;
    Subscription ChangeMember(const std::string& memberId, EClanMemberType type, Done done) override;

    // A reference to the live list, which changes with the chat: copy what must outlast the next
    // update.
    const std::vector<ClanMessage>& GetChat() const override { return chat_.Messages(); }
    // Sends the current list to all listeners again, not only to the caller's own. It neither
    // reads the document nor waits for profiles.
    void RefreshChat() override { chat_.onChatRefreshed(chat_.Messages()); }
    Subscription ListenNewMessage(MessageListener callback) override;
    Subscription ListenMessageUpdate(MessageListener callback) override;
    Subscription ListenChatRefreshed(ChatListener callback) override;
    Subscription LoadChatHistory(Result result) override;
    Subscription SendMessage(const std::string& message, Done done) override;
    Subscription EditMessage(const std::string& messageId, const std::string& message, Done done) override;
    Subscription AddReaction(const std::string& messageId, const std::string& emoteId, Result result) override;
    Subscription RemoveReaction(const std::string& messageId, const std::string& emoteId, Result result) override;
    // A flag for other parts of the game, kept in memory only; setting it sends nothing to the
    // servers.
    bool IsTyping() const override { return isTyping_; }
    void SetIsTyping(bool typing) override { isTyping_ = typing; }

    std::vector<ClanMessage> GetMatchRequests() const override { return chat_.MatchRequests(); }
    // Null once the request is closed. GetMatchRequests() returns copies instead, which stay valid
    // but may be out of date.
    const ClanMessage* GetMatchRequest(std::string_view token) const override { return chat_.MatchRequest(token); }
    Subscription RequestClanDuelMap(const std::string& message, EntityId mapid, Done done) override;
    Subscription RequestClanDuelEvent(const std::string& message, EntityId eventid, Done done) override;
    Subscription RequestClanTeamMatchMap(const std::string& message, EntityId mapid, Done done) override;
    Subscription RequestClanTeamMatchEvent(const std::string& message, EntityId eventid, Done done) override;
    Subscription RequestClanEvent(const std::string& eventGuid, Done done) override;
    Subscription AcceptClanDuel(const std::string& matchToken, Done done) override;
    Subscription AcceptClanTeamMatch(const std::string& matchToken, int team, Done done) override;
    Subscription AcceptClanEvent(const std::string& matchToken, const std::string& eventGuid, Done done) override;

private:
    const ClanData* Data() const;  // null without a clan
    // Empty without a clan.
    std::string ClanId() const;
    void ReportClanId();
    void OnEventDataChanged(const EventData& event);

    // `accepted` runs on success, even if the caller's subscription has ended.
    template <class Body>
    Subscription Request(const Rpc<Body>& request, const std::type_identity_t<Body>& body, Done done,
                         std::string_view notSent = GeneralRefusal, std::function<void()> accepted = {});
    // type_identity_t keeps `body` out of the deduction: Body follows from the request alone, so a
    // braced list or a convertible value can be passed.
    template <class Body>
    Subscription RequestMatch(const Rpc<Body>& request, const std::type_identity_t<Body>& body, Done done);
    Subscription ActOnMember(const std::string& memberId, const char* action, Done done,
                             std::optional<std::string> role = {});

    // Asks for the clan's data at each use instead of keeping a pointer, which a change to the
    // document could leave dangling. The lambda holds `this`, so the manager must stay at its
    // address.
    ClanChatLog chat_{[this] { return Data(); }};
    bool isTyping_ = false;
    // Declared after chat_ and so destroyed before it: the connections that call chat_ must not
    // outlive it.
    Subscriptions untilDestroyed_;
};

}  // namespace Korrund
