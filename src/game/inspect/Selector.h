#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Namespaces.h"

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
    explicit Selector(std::string_view text);  // throws an Error for an invalid selector

    // All matching active objects, visible or not. Exact texts come before texts that contain the words.
    std::vector<SceneObject*> Find() const { return Find(false); }
    // The same, and scrolls a list towards a missing row: call it again in the next frame.
    std::vector<SceneObject*> Seek() const { return Find(true); }

    // Stores the names of all present objects, including inactive ones.
    static void NoteNames();
    // A name in the selector that no scene contains and no object has ever had, so it is probably misspelt; empty when
    // there is none.
    std::string UnknownName() const;

private:
    using Objects = std::vector<SceneObject*>;
    struct Part {
        std::string name;  // empty for a text selector
        std::optional<int> index;
        std::optional<std::string> words;

        void Find(const Objects& within, bool scrolls, Objects& found) const;
        void Collect(SceneObject& object, Objects& named) const;
        Objects RowsOf(const PoolableList& list, bool scrolls) const;
        int Rank(const SceneObject& object) const;
    };
    Objects Find(bool scrolls) const;

    std::vector<Part> parts_;
};

// Removes a quoted text from the front of `text`, and returns its contents; \" is a quote.
std::string TakeQuoted(std::string_view& text);

}  // namespace Korrund
