#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Tovrenn.Contract/ClanPayloads.h"
#include "base/Time.h"

// A clan's chat. Its newest messages are part of each member's document; older ones are requested in pages, and their
// changes are pushed.

namespace Korrund {

class World;

inline constexpr int MessagesInDocument = 50;

// The cleaned text; throws a Refusal when it is too long.
std::string ChatText(std::string_view written);

// Refuses a member who writes faster than a person: he would push the others' messages out of the chat.
void CheckMayWrite(World& world, const std::string& clanId, const std::string& author);
// Each returns the id of the new message. Its time is at least a millisecond later than those of all earlier messages.
std::string WriteMessage(World& world, const std::string& clanId, const std::string& author, std::string text,
                         EClanMessageType type = EClanMessageType::Normal);
std::string WriteNotice(World& world, const std::string& clanId, const SystemMessage& notice);
SystemMessage Notice(EClanNotice kind, const std::string& member = {});

// null when there is none
const ClanMessage* FindMessage(World& world, const std::string& clanId, const std::string& id);
std::vector<ClanMessage> NewestMessages(World& world, const std::string& clanId);            // oldest first
std::vector<ClanMessage> MessagesSince(World& world, const std::string& clanId, Time time);  // newest first
// One page, newest first: older than `end` and not older than `start`, in milliseconds since 1970.
std::vector<ClanMessage> OlderMessages(World& world, const std::string& clanId, std::int64_t end, std::int64_t start);

// These do nothing for an unknown message.
void RewriteMessage(World& world, const std::string& clanId, const std::string& id, const std::string& editor,
                    const std::string& text);
void ToggleReaction(World& world, const std::string& clanId, const std::string& id, const std::string& member,
                    const std::string& emote);

void ForgetChat(World& world, const std::string& clanId);

}  // namespace Korrund
