#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "Corvane.Runtime/foundation/LoadingOperation.h"

namespace Korrund {

// Checks whether the news page has changed since the player last opened it. The page is downloaded at most once in
// twelve hours. In between, the callback is called at once with the last result, and the function returns null.
std::shared_ptr<LoadingOperation> CheckNewsFeed(std::function<void(bool hasNews)> answer);

// The time of the page's last change, in seconds since 1970. It is a part of the address of its style sheet.
std::optional<std::uint64_t> NewsTimestamp(std::string_view page);

}  // namespace Korrund
