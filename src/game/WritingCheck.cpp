/*
 * Checks how a translated text is written: its plural forms, its punctuation and its choice of
 * words. WritingMistakes compares the placeholders with the English text and then looks at each
 * letter for marks that are wrong in general or in one language. AvoidedWords reads one language's
 * section of a word list when it is constructed, and FindMistakes then searches any number of
 * texts for those words. Mistakes are returned as phrases without the row, which the caller has to
 * add.
 */
#include "game/WritingCheck.h"

#include <algorithm>
#include <set>

#include "base/Error.h"
#include "base/FormatTable.h"
#include "base/Letters.h"

namespace Korrund {
namespace {

constexpr char32_t fixedBlank = U'\u00a0', narrowBlank = U'\u202f';

// All three are views into the text given to SlotsOf, which must outlive the slots.
struct Slot {
    std::string_view number, format;  // "0", "N0"
    std::string_view rest;            // the text behind it
};

// For "{0:N0} wins" the slot has the number "0", the format "N0" and the rest " wins". Without a
// colon the format is empty. A brace that is never closed ends the search.
std::vector<Slot> SlotsOf(std::string_view text) {
    std::vector<Slot> slots;
    for (std::size_t at; (at = text.find('{')) != text.npos;) {
        const std::size_t end = text.find('}', at);
        if (end == text.npos) break;
        const std::string_view inside = text.substr(at + 1, end - at - 1);
        const std::size_t colon = inside.find(':');
        text.remove_prefix(end + 1);
        slots.push_back({inside.substr(0, colon), colon == inside.npos ? "" : inside.substr(colon + 1), text});
    }
    return slots;
}

// True when a word follows (tags don't count): its form depends on the number.
bool GoesOnWithWord(std::string_view rest) {
    bool hasBlank = false;
    while (rest.starts_with(' ') || (rest.starts_with('<') && rest.find('>') != rest.npos)) {
        hasBlank |= rest.front() == ' ';
        rest.remove_prefix(rest.front() == ' ' ? 1 : rest.find('>') + 1);
    }
    // A letter takes at most four bytes in UTF-8, so this piece holds the first one whole. Letters
    // cut off behind it don't matter, as only the front is used.
    return hasBlank && !rest.empty() && IsLetter(LettersOf(rest.substr(0, 4)).front());
}

// Lists the forms from "one" to "other", because the set itself would sort them by the alphabet.
std::string FormNames(const std::set<std::string_view>& forms) {
    std::string names;
    for (const std::string_view form : {"one", "two", "few", "many", "other"})
        if (forms.contains(form)) names += (names.empty() ? "" : ", ") + std::string(form);
    return names;
}

void CheckPlurals(std::string_view language, std::string_view text, std::string_view english,
                  std::vector<std::string>& mistakes) {
    std::set<std::string_view> needed;
    // Trying the numbers from 0 to 199 shows which forms the language uses, so no separate list
    // has to be kept.
    for (std::uint64_t number = 0; number < 200; number++) needed.insert(FindFormatTable(language).pluralForm(number));

    std::set<std::string_view> englishForms;  // numbers of the slots that have plural forms in English
    for (const Slot& slot : SlotsOf(english))
        if (HasPluralForms(slot.format)) englishForms.insert(slot.number);

    for (const Slot& slot : SlotsOf(text)) {
        const std::string name = "{" + std::string(slot.number) + "}";
        if (HasPluralForms(slot.format)) {
            std::set<std::string_view> given;
            // Takes the name before each equals sign: "one=win|other=wins" gives "one" and
            // "other".
            for (std::string_view forms = slot.format;;) {
                given.insert(forms.substr(0, forms.find('=')));
                const std::size_t end = forms.find('|');
                if (end == forms.npos) break;
                forms.remove_prefix(end + 1);
            }
            // The sets must be equal, so a form that the language doesn't use is reported just
            // like a missing one.
            if (given != needed) mistakes.push_back("needs for " + name + " these plural forms: " + FormNames(needed));
            // Turkish words don't change after a number.
        } else if (englishForms.contains(slot.number) && needed.size() > 1 && language != "tr" &&
                   GoesOnWithWord(slot.rest)) {
            mistakes.push_back("has one form for all numbers behind " + name + ", but needs " + FormNames(needed));
        }
    }
}

// Reads up to two letters behind i, so the caller must have lengthened the text.
void CheckFrench(const std::u32string& letters, std::size_t i, std::vector<std::string>& mistakes) {
    const char32_t letter = letters[i], before = i ? letters[i - 1] : U'\0', next = letters[i + 1];
    const std::string shown = TextOfLetters({&letter, 1});
    const bool isSign = letter == U'!' || letter == U'?' || letter == U';' || letter == U'»';
    // In "?!" only the first sign needs the blank. A sign that begins the text needs none.
    if (isSign && i && before != narrowBlank && before != U'!' && before != U'?')
        mistakes.push_back("needs a narrow fixed blank (U+202F) before " + shown);
    if (letter == U'«' && next != narrowBlank) mistakes.push_back("needs a narrow fixed blank (U+202F) behind «");
    // A colon with a letter or digit right behind it is left alone, as in "12:30".
    if (letter == U':' && i && before != fixedBlank && (!next || IsBlank(next)))
        mistakes.push_back("needs a fixed blank (U+00A0) before the colon");
    const auto isDigit = [](char32_t c) { return c >= U'0' && c <= U'9'; };
    // Two digits must follow the blank: "10 000" is reported, "7 5" isn't.
    if (letter == U' ' && isDigit(before) && isDigit(next) && isDigit(letters[i + 2]))
        mistakes.push_back("needs a fixed blank (U+00A0) within a number");
}

void CheckMarks(std::string_view language, std::string_view text, std::vector<std::string>& mistakes) {
    std::u32string letters = LettersOf(text);
    letters.append(2, U'\0');  // so that the checks can look two letters ahead
    // Stops before the two added zeros, which are there to be looked at but aren't part of the
    // text.
    for (std::size_t i = 0; i + 2 < letters.size(); i++) {
        if (letters[i] == U'\'') mistakes.push_back("has ' for an apostrophe, which is ’");
        if (letters[i] == U'…' && i && IsBlank(letters[i - 1])) mistakes.push_back("has a blank before …");
        if (language == "fr") CheckFrench(letters, i, mistakes);
        if (language == "ar" && letters[i] == U'\u0627' && letters[i + 1] == U'\u064b')
            mistakes.push_back("has the mark ً behind the alif, not before it");
    }
}

std::u32string SmallLettersOf(std::string_view text) {
    return LettersOf(SmallLetters(text));
}

std::string_view Trimmed(std::string_view text) {
    // For blanks alone, start is the size of the text. The length then wraps around, but substr
    // cuts it off at the end, so the result is empty.
    const std::size_t start = std::min(text.find_first_not_of(" \t\r"), text.size());
    return text.substr(start, text.find_last_not_of(" \t\r") + 1 - start);
}

}  // namespace

std::vector<std::string> WritingMistakes(std::string_view language, std::string_view text, std::string_view english) {
    std::vector<std::string> mistakes;
    CheckPlurals(language, text, english, mistakes);
    CheckMarks(language, text, mistakes);
    return mistakes;
}

AvoidedWords::AvoidedWords(std::string_view list, std::string_view language) {
    std::string_view section;
    while (!list.empty()) {
        const std::string_view line = Trimmed(list.substr(0, list.find('\n')));
        // The last line may lack a line break: the minimum is then size - 1, and adding one
        // removes all that is left.
        list.remove_prefix(std::min(list.find('\n'), list.size() - 1) + 1);
        if (line.empty() || line.starts_with('#')) continue;
        if (line.starts_with('[') && line.ends_with(']')) {
            section = line.substr(1, line.size() - 2);
            continue;
        }
        // A line reads like "foe* = enemy except Row_1 Row_2". Without exceptions, except is the
        // end of the line, so the parts below are cut the same way.
        const std::size_t equals = line.find('='), except = std::min(line.find(" except "), line.size());
        // Comes before the test of the section, so a malformed line fails for every language and
        // not only for its own.
        if (equals == line.npos || equals > except) throw Error("texts/terms.txt: “" + std::string(line) + "”");
        if (section != language) continue;
        const std::string_view word = Trimmed(line.substr(0, equals));
        std::u32string letters = SmallLettersOf(word);
        // The search needs the bare letters, while the stars stay in the written form, where
        // FindMistakes looks for them.
        std::erase(letters, U'*');
        words_.push_back({.written = std::string(word),
                          .letters = std::move(letters),
                          .better = std::string(Trimmed(line.substr(equals + 1, except - equals - 1))),
                          .exceptions = std::string(line.substr(except)) + " "});
    }
}

std::vector<std::string> AvoidedWords::FindMistakes(std::string_view row, std::string_view text) const {
    std::vector<std::string> mistakes;
    const std::u32string letters = SmallLettersOf(text);
    // At the start of the text, at - 1 wraps around to the largest number, which fails the test of
    // the size. So the start counts as the edge of a word, like the end.
    const auto isLetter = [&](std::size_t i) { return i < letters.size() && IsLetter(letters[i]); };
    for (const Word& word : words_) {
        // The blanks on both sides make the whole id match, so an exception for "Row_10" doesn't
        // cover "Row_1".
        if (word.exceptions.find(" " + std::string(row) + " ") != std::string::npos) continue;
        for (std::size_t at = letters.find(word.letters); at != letters.npos; at = letters.find(word.letters, at + 1)) {
            // Without a star, "cat" is found only as a whole word; "cat*" also finds "cats", and
            // "*cat" finds "bobcat". A hit that is passed over doesn't end the search, as a later
            // one may count.
            if (isLetter(at - 1) && !word.written.starts_with('*')) continue;
            if (isLetter(at + word.letters.size()) && !word.written.ends_with('*')) continue;
            mistakes.push_back("says “" + word.written + "” for “" + word.better + "”");
            // One line for each word is enough, however often the text has it.
            break;
        }
    }
    return mistakes;
}

}  // namespace Korrund
