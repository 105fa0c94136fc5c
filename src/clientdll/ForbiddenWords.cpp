/*
 * Checks texts against an English word list, which is read from the content folder at the first
 * call and then kept.
 */
#include "clientdll/ForbiddenWords.h"

#include "base/Files.h"
#include "base/WordFilter.h"
#include "clientdll/GameData.h"

namespace Korrund {

bool HasForbiddenWord(std::string_view text) {
    static const WordFilter english = [] {
        WordFilter filter;
        filter.AddList(ReadFile(FindContentFolder() / "words/ltr/en.txt").value());
        return filter;
    }();
    return english.Finds(text);
}

}  // namespace Korrund
