#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Korrund {

// Special offers that lack their artwork or its miniature, or hold something for which that has no slot.
void CheckSpecialOffers(const std::filesystem::path& content, std::vector<std::string>& mistakes);

}  // namespace Korrund
