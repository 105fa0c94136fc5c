#pragma once

#include <string>
#include <vector>

namespace Korrund {

// Adds what is wrong in the texts of each language, and which rows it lacks.
void CheckTranslations(std::vector<std::string>& mistakes);

// The placeholders and tags of a text, sorted: a translation has the same ones.
std::vector<std::string> SlotsAndTags(std::string_view text);

}  // namespace Korrund
