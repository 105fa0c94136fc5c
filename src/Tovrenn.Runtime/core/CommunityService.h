#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Signal.h"

namespace Korrund {

// Sends a GET request for a path and query of the community service: "/season/getclanhof". In a later frame `answered`
// gets the response's text, which is empty when there is no such thing, or nothing when the service fails or doesn't
// respond. Throws an Error when the service has no address.
Subscription AskCommunityService(const std::string& query,
                                 std::function<void(const std::optional<std::string>& text)> answered);

}  // namespace Korrund
