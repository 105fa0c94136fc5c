#pragma once

#include <algorithm>
#include <cctype>
#include <optional>

#include "Tovrenn.Contract/ClanPayloads.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Korrund {

inline bool IsSound(const ClanUserDeck& deck) {
    return !deck.slots.empty();
}

// Checks the id, because it becomes a part of a file name.
inline bool IsSound(const ClanUserEmote& emote) {
    return !emote.emoteId.empty() && std::ranges::all_of(emote.emoteId, [](unsigned char letter) {
        return std::isalnum(letter) || letter == '_';
    });
}

// Parses the ClanUserDeck or ClanUserEmote that a message shares. Returns nothing for other texts: players can type
// "#{", too.
template <class Payload>
std::optional<Payload> SharedIn(const ClanMessage& message) {
    if (!message.text.starts_with("#{")) return std::nullopt;
    const std::string_view json = std::string_view(message.text).substr(1);
    try {
        if (FromJson<EncodedMessage>(json).type != Payload().type) return std::nullopt;
        if (auto payload = FromJson<Payload>(json); IsSound(payload)) return payload;
    } catch (const Error&) {  // shown as a normal text
    }
    return std::nullopt;
}

}  // namespace Korrund
