#include "clientdll/clans/Chat.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Contract/requests/Clans.h"
#include "clientdll/Pushes.h"
#include "clientdll/Refusal.h"
#include "clientdll/World.h"
#include "clientdll/population/Clan.h"

namespace Korrund {

// The range of a clan's message numbers, by its id. Each message is a record of its own.
struct ChatRange {
    std::int32_t first = 0, end = 0;
    FIELDS(ChatRange, first, end)
};
RECORD(ChatRange)

namespace {

constexpr int MessagesKept = 2000, MessagesInPage = 30;
constexpr int MostInAMinute = 20;  // messages of one member

ChatRange RangeOf(World& world, const std::string& clanId) {
    const ChatRange* range = world.All<ChatRange>().Peek(clanId);
    return range ? *range : ChatRange();
}

std::string MessageId(const std::string& clanId, int number) {
    return clanId + "-" + std::to_string(number);
}

const ClanMessage& MessageAt(World& world, const std::string& clanId, int number) {
    return *world.All<ClanMessage>().Peek(MessageId(clanId, number));
}

std::int64_t WrittenAt(const ClanMessage& message) {
    return std::llround(message.time.epoch_time * 1000);
}

int FirstInDocument(const ChatRange& range) {
    return std::max(range.first, range.end - MessagesInDocument);
}

template <class Update>
void PushToMembers(World& world, const std::string& clanId, const RpcPush<Update>& push, const Update& update) {
    for (const Membership& member : world.All<Clan>().Peek(clanId)->members)
        if (member.state == EClanMemberState::Valid) PushTo(world, member.id, push, update);
}

// Sends the push only to phones whose document no longer holds the message. A phone that got a reaction both ways would
// remove it again. The condition is checked on delivery, because the message may leave the document before.
template <class Update>
bool HasLeftDocument(World& world, const std::string& json) {
    const std::string id = FromJson<Update>(json).msg, clanId = id.substr(0, id.rfind('-'));
    const ClanMessage* message = FindMessage(world, clanId, id);
    return message &&
           WrittenAt(*message) < WrittenAt(MessageAt(world, clanId, FirstInDocument(RangeOf(world, clanId))));
}
PUSH_CONDITION(UpdateChatMessage, HasLeftDocument<ChatMessageUpdate>)
PUSH_CONDITION(UpdateChatReaction, HasLeftDocument<ChatReactionUpdate>)

}  // namespace

std::string ChatText(std::string_view written) {
    std::string text = CleanText(written);
    Require(Utf16Length(text) <= LongestChatText, "MessageTooLong");
    return text;
}

void CheckMayWrite(World& world, const std::string& clanId, const std::string& author) {
    const ChatRange range = RangeOf(world, clanId);
    const std::int64_t since = world.Now().AddSeconds(-60).milliseconds;
    int written = 0;
    for (int number = range.end - 1; number >= range.first; number--) {
        const ClanMessage& message = MessageAt(world, clanId, number);
        if (WrittenAt(message) <= since) break;
        written += message.member == author && message.Type() == EClanMessageType::Normal;
    }
    Require(written < MostInAMinute, "TooManyMessages");
}

std::string WriteMessage(World& world, const std::string& clanId, const std::string& author, std::string text,
                         EClanMessageType type) {
    ChatRange& range = world.All<ChatRange>().Add(clanId);
    std::int64_t time = world.Now().milliseconds;
    if (range.end > 0) time = std::max(time, WrittenAt(MessageAt(world, clanId, range.end - 1)) + 1);
    const std::string id = MessageId(clanId, range.end++);
    ClanMessage& message = world.All<ClanMessage>().Add(id);
    message.id = id;
    message.member = author;
    message.time = {static_cast<double>(time) / 1000};
    message.text = std::move(text);
    message.type = EnumName(type);
    if (range.end - range.first > MessagesKept) world.All<ClanMessage>().Remove(MessageId(clanId, range.first++));
    return id;
}

SystemMessage Notice(EClanNotice kind, const std::string& member) {
    SystemMessage notice;
    notice.id = EnumName(kind);
    notice.member = member;
    return notice;
}

std::string WriteNotice(World& world, const std::string& clanId, const SystemMessage& notice) {
    return WriteMessage(world, clanId, notice.member, ToJson(notice), EClanMessageType::System);
}

const ClanMessage* FindMessage(World& world, const std::string& clanId, const std::string& id) {
    return id.starts_with(clanId + "-") ? world.All<ClanMessage>().Peek(id) : nullptr;
}

std::vector<ClanMessage> NewestMessages(World& world, const std::string& clanId) {
    const ChatRange range = RangeOf(world, clanId);
    std::vector<ClanMessage> messages;
    for (int number = FirstInDocument(range); number < range.end; number++)
        messages.push_back(MessageAt(world, clanId, number));
    return messages;
}

std::vector<ClanMessage> MessagesSince(World& world, const std::string& clanId, Time time) {
    const ChatRange range = RangeOf(world, clanId);
    std::vector<ClanMessage> messages;
    for (int number = range.end; --number >= range.first;) {
        const ClanMessage& message = MessageAt(world, clanId, number);
        if (WrittenAt(message) < time.milliseconds) break;
        messages.push_back(message);
    }
    return messages;
}

std::vector<ClanMessage> OlderMessages(World& world, const std::string& clanId, std::int64_t end, std::int64_t start) {
    const ChatRange range = RangeOf(world, clanId);
    const auto timeOf = [&](int number) { return WrittenAt(MessageAt(world, clanId, number)); };
    const auto numbers = std::views::iota(range.first, range.end);
    int number = range.first + static_cast<int>(std::ranges::lower_bound(numbers, end, {}, timeOf) - numbers.begin());
    std::vector<ClanMessage> page;
    while (--number >= range.first && page.size() < MessagesInPage && timeOf(number) >= start)
        page.push_back(MessageAt(world, clanId, number));
    return page;
}

void RewriteMessage(World& world, const std::string& clanId, const std::string& id, const std::string& editor,
                    const std::string& text) {
    if (!FindMessage(world, clanId, id)) return;
    ClanMessage& message = *world.All<ClanMessage>().Find(id);
    message.editor = editor;
    message.text = text;
    PushToMembers(world, clanId, Pushes::UpdateChatMessage, {editor, id, text});
}

void ToggleReaction(World& world, const std::string& clanId, const std::string& id, const std::string& member,
                    const std::string& emote) {
    if (!FindMessage(world, clanId, id)) return;
    world.All<ClanMessage>().Find(id)->ToggleReaction(member, emote);
    PushToMembers(world, clanId, Pushes::UpdateChatReaction, {member, id, emote});
}

void ForgetChat(World& world, const std::string& clanId) {
    const ChatRange range = RangeOf(world, clanId);
    for (int number = range.first; number < range.end; number++)
        world.All<ClanMessage>().Remove(MessageId(clanId, number));
    world.All<ChatRange>().Remove(clanId);
}

}  // namespace Korrund
