#pragma once

#include <set>
#include <string>
#include <string_view>

namespace Corvane {

// Finds words that nobody should have to read, in any letter case.
class WordFilter {
public:
    bool insideWords = false;  // for scripts that are written without blanks. Off: "Scunthorpe" may stay

    void AddList(std::string_view list);  // its words have white space between them

    bool Finds(std::string_view text) const { return Mask(text) != text; }
    std::string Mask(std::string_view text) const;  // a star for each letter of what it finds

private:
    std::set<std::u32string> words_;  // in small letters
};

}  // namespace Corvane
