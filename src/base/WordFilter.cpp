#include "base/WordFilter.h"

#include <algorithm>
#include <sstream>

#include "base/Letters.h"

namespace Corvane {

void WordFilter::AddList(std::string_view list) {
    std::istringstream words(SmallLetters(list));
    for (std::string word; words >> word;) words_.insert(LettersOf(word));
}

std::string WordFilter::Mask(std::string_view text) const {
    std::u32string letters = LettersOf(text), small = letters;
    std::ranges::transform(small, small.begin(), SmallLetter);
    const auto isLetterAt = [&](std::size_t at) { return at < small.size() && IsLetter(small[at]); };
    bool hasFound = false;
    for (const std::u32string& word : words_)
        for (std::size_t at = small.find(word); at != small.npos; at = small.find(word, at + 1)) {
            if (!insideWords && ((at > 0 && isLetterAt(at - 1)) || isLetterAt(at + word.size()))) continue;
            letters.replace(at, word.size(), word.size(), U'*');
            hasFound = true;
        }
    return hasFound ? TextOfLetters(letters) : std::string(text);
}

}  // namespace Corvane
