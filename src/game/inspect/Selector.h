#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Corvane {
class PoolableList;
class SceneObject;
}  // namespace Corvane

namespace Korrund {

// How a step names an object:
//
//     acceptBtn              by its id or name
//     "Frog"                 a label or text field with these words; "5,000" is no part of "15,000"
//     rows[2]                the third of those named rows; of a scrolling list, its third row
//     rows["Frog"]           the one of them in which these words stand
//     Shop/rows["Frog"]/buy  each part is looked for anywhere below the one before
class Selector {
public:
    explicit Selector(std::string_view text);  // throws an Error when it is none

    // All that fit and are switched on, seen or not. Whole texts come before those that only hold the words.
    std::vector<Corvane::SceneObject*> Find() const { return Find(false); }
    // The same, and a scrolling list that lacks the row now is moved towards it: ask again in the next frame.
    std::vector<Corvane::SceneObject*> Seek() const { return Find(true); }

    // Notes the names of all objects that there are now, also of those that are switched off.
    static void NoteNames();
    // A name in it that is no scene's and was never noted, so most likely misspelt; empty when there is none.
    std::string UnknownName() const;

private:
    using Objects = std::vector<Corvane::SceneObject*>;
    struct Part {
        std::string name;  // empty: a text
        std::optional<int> index;
        std::optional<std::string> words;

        void Find(const Objects& within, bool scrolls, Objects& found) const;
        void Collect(Corvane::SceneObject& object, Objects& named) const;
        Objects RowsOf(const Corvane::PoolableList& list, bool scrolls) const;
        int Rank(const Corvane::SceneObject& object) const;
    };
    Objects Find(bool scrolls) const;

    std::vector<Part> parts_;
};

// Takes a text in quotes from the front of `text`, and answers what stands between them; \" is a quote.
std::string TakeQuoted(std::string_view& text);

}  // namespace Korrund
