#pragma once

#include <set>
#include <string>
#include <string_view>

#include "base/Namespaces.h"

namespace Corvane {

// Finds offensive words, in any letter case.
class WordFilter {
public:
    // also finds them within longer words, as scripts without blanks need. Off: "Scunthorpe" may stay
    bool insideWords = false;

    void AddList(std::string_view list);  // its words have white space between them

    bool Finds(std::string_view text) const { return Mask(text) != text; }
    std::string Mask(std::string_view text) const;  // replaces each letter of a found word by a star

private:
    std::set<std::u32string> words_;  // in small letters
};

}  // namespace Corvane
