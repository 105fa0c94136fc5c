#pragma once

#include <optional>

#include "Tovrenn.Contract/ClanPayloads.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Korrund {

// The ClanUserDeck or ClanUserEmote that a message shares. Anybody can type "#{": nothing for what isn't one.
template <class Payload>
std::optional<Payload> SharedIn(const ClanMessage& message) {
    if (!message.text.starts_with("#{")) return std::nullopt;
    const std::string_view json = std::string_view(message.text).substr(1);
    try {
        if (Corvane::FromJson<EncodedMessage>(json).type == Payload().type) return Corvane::FromJson<Payload>(json);
    } catch (const Corvane::Error&) {  // it is a text like any other
    }
    return std::nullopt;
}

}  // namespace Korrund
