#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Tovrenn.Contract/ClanPayloads.h"

// A clan's chat as the servers keep it. Its newest messages are part of each member's document; older ones are asked
// for in pages, and what changes in them is pushed.

namespace Korrund {

class World;

inline constexpr int MessagesInDocument = 50;

// Cleaned; a Refusal when it is too long.
std::string ChatText(std::string_view written);

// Each answers the id of the new message. It is later than all before it, by a millisecond at least.
std::string WriteMessage(World& world, const std::string& clanId, const std::string& author, std::string text,
                         EClanMessageType type = EClanMessageType::Normal);
std::string WriteNotice(World& world, const std::string& clanId, const SystemMessage& notice);
SystemMessage Notice(EClanNotice kind, const std::string& member = {});

const ClanMessage* FindMessage(World& world, const std::string& clanId, const std::string& id);  // or null
std::vector<ClanMessage> NewestMessages(World& world, const std::string& clanId);                // oldest first
// One page, newest first: older than `end` and not older than `start`, in milliseconds since 1970.
std::vector<ClanMessage> OlderMessages(World& world, const std::string& clanId, std::int64_t end, std::int64_t start);

// Nothing happens to a message that isn't there.
void RewriteMessage(World& world, const std::string& clanId, const std::string& id, const std::string& editor,
                    const std::string& text);
void ToggleReaction(World& world, const std::string& clanId, const std::string& id, const std::string& member,
                    const std::string& emote);

void ForgetChat(World& world, const std::string& clanId);

}  // namespace Korrund
