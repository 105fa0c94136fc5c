#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "Corvane.Runtime/foundation/LoadingOperation.h"

namespace Korrund {

// Looks whether the news page has changed since the player last opened it: at most once in twelve hours of a run.
// Null when it isn't time for that. `answer` isn't called when the page doesn't tell, nor after the disposal.
std::shared_ptr<Corvane::LoadingOperation> CheckNewsFeed(std::function<void(bool hasNews)> answer);

// When the page was last changed, in seconds since 1970: it says so in the address of its style sheet.
std::optional<std::uint64_t> NewsTimestamp(std::string_view page);

}  // namespace Korrund
