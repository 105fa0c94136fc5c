#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "Corvane.Runtime/foundation/LoadingOperation.h"

namespace Korrund {

// Looks whether the news page has changed since the player last opened it. It is downloaded once in twelve hours of a
// run. In between the answer comes at once, from what it told then, and null is returned.
std::shared_ptr<Corvane::LoadingOperation> CheckNewsFeed(std::function<void(bool hasNews)> answer);

// When the page was last changed, in seconds since 1970: it says so in the address of its style sheet.
std::optional<std::uint64_t> NewsTimestamp(std::string_view page);

}  // namespace Korrund
