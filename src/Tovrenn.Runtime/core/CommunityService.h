#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Signal.h"

namespace Korrund {

// One GET request for a path and query of the community service: "/season/getclanhof". In a later frame `answered` gets
// its text, or nothing when the service fails or stays silent. Throws an Error when the service has no address.
Corvane::Subscription AskCommunityService(const std::string& query,
                                          std::function<void(const std::optional<std::string>& text)> answered);

}  // namespace Korrund
