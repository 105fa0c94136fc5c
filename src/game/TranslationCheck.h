#pragma once

#include <string>
#include <vector>

namespace Korrund {

// Adds a line for each mistake in the texts of a language, and for each missing row.
void CheckTranslations(std::vector<std::string>& mistakes);

// The placeholders and tags of a text, sorted, to compare a translation with the original.
std::vector<std::string> SlotsAndTags(std::string_view text);

}  // namespace Korrund
