#pragma once

#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"
#include "Tovrenn.Contract/Rpc.h"

namespace Korrund {

struct FindClanBody {
    std::string name;
    FIELDS(FindClanBody, name)
};
struct FindClanResult : RPCResponse {
    ClanProfilData clan;
    FIELDS_FROM(FindClanResult, RPCResponse, clan)
};

// A search for clans. Missing or empty members don't restrict it.
struct FindClansBody {
    std::optional<std::string> type;
    std::optional<std::int32_t> spaces;  // minimum number of free places
    std::optional<std::int32_t> medals;  // minimum of the medals that the clan requires
    std::optional<std::string> country;
    std::optional<std::int32_t> minmembers, maxmembers;
    std::string name;  // part of the clan's name
    FIELDS(FindClansBody, type, spaces, medals, country, minmembers, maxmembers, name)
};
struct FindClansResult : RPCResponse {
    std::vector<ClanProfilData> clans;
    FIELDS_FROM(FindClansResult, RPCResponse, clans)
};

struct JoinClanBody {
    std::string clan;
    FIELDS(JoinClanBody, clan)
};

struct ClanActionBody {
    static constexpr auto Accept = "inv-accept", Kick = "kick-member", Ban = "ban-member", Change = "change-member";

    std::string clan, member, action;
    std::optional<std::string> data{};  // the new role
    FIELDS(ClanActionBody, clan, member, action, data)
};

struct EditMsgClanBody {
    std::string msg, txt;
    FIELDS(EditMsgClanBody, msg, txt)
};

struct ReactMsgClanBody {
    std::string id, msg;  // ids of the emote and of the message
    FIELDS(ReactMsgClanBody, id, msg)
};

struct GetMsgsClanBody {
    std::int64_t end = 0, start = 0;  // messages from `start` until before `end`, milliseconds since 1970
    FIELDS(GetMsgsClanBody, end, start)
};
struct GetMessagesResult : RPCResponse {
    std::vector<ClanMessage> chats;  // newest first
    FIELDS_FROM(GetMessagesResult, RPCResponse, chats)
};

struct RequestClanDuelBody {
    std::string text;
    std::optional<EntityId> mapid{}, eventid{};  // exactly one is set
    FIELDS(RequestClanDuelBody, text, mapid, eventid)
};

struct AcceptClanDuelBody {
    std::string token;
    std::optional<std::int32_t> team{};
    FIELDS(AcceptClanDuelBody, token, team)
};

struct RequestClanEventBody {
    std::string uuid;
    std::optional<std::string> groupid{};  // token of the request that the player joins
    FIELDS(RequestClanEventBody, uuid, groupid)
};

namespace Requests {

constexpr RpcTerms OfClans(std::string_view name, Blanks blanks = {}, bool isQuiet = false) {
    return {.name = name, .success = "Success", .anyCase = true, .isQuiet = isQuiet, .blanks = blanks};
}
// For what a player may do again before a slow line has carried the first request.
constexpr RpcTerms InTurn(RpcTerms terms) {
    terms.allowMultiple = true;
    return terms;
}
constexpr RpcTerms Awaited(RpcTerms terms) {
    terms.isAwaited = true;
    return terms;
}
inline constexpr Blanks Padded{.first = " ", .last = " "}, Tight{.afterColon = ""},
    Indented{.first = " ", .afterColon = ""};

inline constexpr Rpc<ClanCreationData> CreateClan{Awaited(OfClans("CreateClan", CompactJson, true))};
inline constexpr Rpc<ClanCreationData> EditClan{Awaited(OfClans("EditClan", CompactJson, true))};
inline constexpr Rpc<FindClanBody, FindClanResult> FindClan{OfClans("FindClan", Padded)};
inline constexpr Rpc<FindClansBody, FindClansResult> FindClans{OfClans("FindClans")};
inline constexpr Rpc<JoinClanBody> JoinClan{Awaited(OfClans("JoinClan", Padded))};
inline constexpr Rpc<NoBody> LeaveClan{Awaited(OfClans("LeaveClan"))};
inline constexpr Rpc<ClanActionBody> ClanAction{InTurn(OfClans("ClanAction"))};

inline constexpr Rpc<std::string> AddMsgClan{InTurn(OfClans("AddMsgClan"))};
inline constexpr Rpc<EditMsgClanBody> EditMsgClan{InTurn(OfClans("EditMsgClan", CompactJson))};
// adds the reaction, or removes it if it is there
inline constexpr Rpc<ReactMsgClanBody> ReactMsgClan{
    InTurn(OfClans("ReactMsgClan", {.first = " ", .afterColon = "", .last = " ", .afterFirstColon = " "}))};
inline constexpr Rpc<GetMsgsClanBody, GetMessagesResult> GetMsgsClan{OfClans("GetMsgsClan", Indented, true)};

inline constexpr Rpc<RequestClanDuelBody> RequestClanDuel{OfClans("RequestClanDuel", Tight)};
inline constexpr Rpc<RequestClanDuelBody> RequestClanDuel2v2{OfClans("RequestClanDuel2v2", Tight)};
inline constexpr Rpc<AcceptClanDuelBody> AcceptClanDuel{OfClans("AcceptClanDuel", Indented)};
inline constexpr Rpc<AcceptClanDuelBody> AcceptClanDuel2v2{OfClans("AcceptClanDuel2v2", Indented)};
inline constexpr Rpc<RequestClanEventBody> RequestClanEvent{OfClans("RequestClanEvent", Tight)};
inline constexpr Rpc<RequestClanEventBody> AcceptClanEvent{OfClans("RequestClanEvent", Indented)};

}  // namespace Requests

// Sent only for messages that are no longer in the document.
namespace Pushes {

inline constexpr RpcPush<ChatReactionUpdate> UpdateChatReaction{"updatechatreact"};
inline constexpr RpcPush<ChatMessageUpdate> UpdateChatMessage{"updatechatmsg"};

}  // namespace Pushes
}  // namespace Korrund
