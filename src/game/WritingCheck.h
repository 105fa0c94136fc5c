#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Korrund {

// The mistakes in the marks, blanks and plural forms of a text. `language` is a two-letter code, `english` the same
// text in English.
std::vector<std::string> WritingMistakes(std::string_view language, std::string_view text, std::string_view english);

// The words that one language avoids, as content/texts/terms.txt lists them.
class AvoidedWords {
public:
    // `language` as the list names it: "german". Throws an Error for a line that can't be read.
    AvoidedWords(std::string_view list, std::string_view language);

    std::vector<std::string> FindMistakes(std::string_view row, std::string_view text) const;

private:
    struct Word {
        std::string written;     // as written in the list: "match*"
        std::u32string letters;  // in lower case, without the stars
        std::string better;
        std::string exceptions;  // ids of rows, each between blanks
    };
    std::vector<Word> words_;
};

}  // namespace Korrund
