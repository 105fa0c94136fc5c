/*
 * Cuts a selector such as Shop/rows["Frog"]/buy into parts and looks them up in the open scenes,
 * one part after the other. The constructor fills parts_; Find searches the active roots for the
 * first part, then searches below each match for the next. Within a part, Collect picks candidates
 * by name or by having a text, and Rank judges their words. Rows of pooled lists go through
 * RowsOf, which may scroll and return nothing until a later call. UnknownName relies on
 * notedNames, which NoteNames must have filled before.
 */
#include "game/inspect/Selector.h"

#include <algorithm>
#include <charconv>
#include <set>

#include "Corvane.Runtime/ui/widgets/PoolableList.h"
#include "Engine/Layout/ScrollArea.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "base/Error.h"
#include "game/inspect/Sight.h"

namespace Korrund {
namespace {

// True when a word or a number continues across that position of the text.
bool GoesOnAt(std::string_view text, std::size_t place) {
    // Positions outside of the text read as blanks, even `place - 1` at place 0, which wraps round
    // to a huge index.
    const auto at = [&](std::size_t i) { return i < text.size() ? static_cast<unsigned char>(text[i]) : ' '; };
    const auto separatesDigits = [&](std::size_t i) {
        return (at(i) == ',' || at(i) == '.') && std::isdigit(at(i - 1)) && std::isdigit(at(i + 1));
    };
    // "5" isn't found in "5,000", because the comma at place 1 stands between digits. Nor is
    // "000": it starts at place 2, and that comma is at `place - 1`.
    return (std::isalnum(at(place - 1)) && std::isalnum(at(place))) || separatesDigits(place) ||
           separatesDigits(place - 1);
}

bool HoldsWords(std::string_view text, std::string_view words) {
    // A rejected place doesn't end the search: in "15 or 5", the 5 at position 1 belongs to 15,
    // but the one at 6 counts.
    for (std::size_t at = text.find(words); at != text.npos; at = text.find(words, at + 1))
        if (!GoesOnAt(text, at) && !GoesOnAt(text, at + words.size())) return true;
    return false;
}

bool TakeSign(std::string_view& text, char sign) {
    if (!text.starts_with(sign)) return false;
    text.remove_prefix(1);
    return true;
}

std::set<std::string, std::less<>> notedNames;

void NoteNamesFrom(const SceneObject& object) {
    // Notes "rows[2]" as "rows", since the name of a selector's part ends before its bracket too.
    const std::string_view name = std::string_view(object.Name()).substr(0, object.Name().find('['));
    if (!notedNames.contains(name)) notedNames.emplace(name);
    for (std::size_t i = 0; i < object.ChildCount(); i++) NoteNamesFrom(object.Child(i));
}

}  // namespace

std::string TakeQuoted(std::string_view& text) {
    std::string quoted;
    // Starts behind the opening quote, which the caller must have checked.
    std::size_t i = 1;
    for (; i < text.size() && text[i] != '"'; i++) {
        if (text[i] == '\\' && i + 1 < text.size()) i++;
        quoted += text[i];
    }
    if (i >= text.size()) throw Error("a quote isn't closed");
    text.remove_prefix(i + 1);
    return quoted;
}

Selector::Selector(std::string_view text) {
    const std::string wrong =
        std::string(text) + R"( names nothing: write id, "Words", rows[2]/id or rows["Words"]/id)";
    // Each round takes one part, and a slash asks for another. After a trailing slash, as in
    // "Shop/", the next part is empty and throws.
    do {
        Part& part = parts_.emplace_back();
        part.name = text.substr(0, text.find_first_of("\"[/"));
        text.remove_prefix(part.name.size());
        if (part.name.empty()) {
            if (!text.starts_with('"')) throw Error(wrong);
            part.words = TakeQuoted(text);
        } else if (TakeSign(text, '[')) {
            if (text.starts_with('"')) {
                part.words = TakeQuoted(text);
            } else {
                const auto [end, error] = std::from_chars(text.begin(), text.end(), part.index.emplace());
                if (error != std::errc() || *part.index < 0) throw Error(wrong);
                text = {end, text.end()};
            }
            if (!TakeSign(text, ']')) throw Error(wrong);
        }
        // Empty words would be found in every text.
        if (part.words && part.words->empty()) throw Error(wrong);
    } while (TakeSign(text, '/'));
    if (!text.empty()) throw Error(wrong);
}

void Selector::NoteNames() {
    for (const auto& scene : Scenes::Open())
        for (const auto& root : scene->Roots()) NoteNamesFrom(*root);
}

std::string Selector::UnknownName() const {
    // An object created while the game runs, under a name that no scene file has, is known only if
    // NoteNames ran while it was present.
    for (const Part& part : parts_)
        if (!part.name.empty() && !notedNames.contains(part.name) &&
            !std::ranges::count(SceneFiles::Names(), part.name))
            return part.name;
    return {};
}

Selector::Objects Selector::Find(bool scrolls) const {
    Objects found;
    for (SceneObject* root : Sight::Roots()) parts_[0].Find({root}, scrolls, found);
    for (std::size_t p = 0;; p++) {
        // Stable, so objects of equal rank stay in the order in which they were found.
        std::ranges::stable_sort(found, {}, [&](const SceneObject* object) { return -parts_[p].Rank(*object); });
        if (p + 1 == parts_.size()) return found;
        const Part& next = parts_[p + 1];
        for (SceneObject* above : std::exchange(found, {})) {
            Objects within;
            for (std::size_t i = 0; i < above->ChildCount(); i++) within.push_back(&above->Child(i));
            // A text part may match `above` itself, as when the named object is the label. A named
            // part starts with the children, so that a/a needs two objects.
            next.Find(next.name.empty() ? Objects{above} : within, scrolls, found);
        }
    }
}

void Selector::Part::Find(const Objects& within, bool scrolls, Objects& found) const {
    Objects named;
    for (SceneObject* object : within) Collect(*object, named);
    // Counts anew in each call: if two panels named Panel have four rows each, Panel/rows[2] finds
    // the third row of both.
    int count = 0;
    for (SceneObject* object : named) {
        const auto* list = !name.empty() && (index || words) ? object->Get<PoolableList>() : nullptr;
        if (list && object->Name() == name) {
            std::ranges::copy(RowsOf(*list, scrolls), std::back_inserter(found));
        } else if (index) {  // a scene may use names with numbers of its own
            if (object->Name() == name ? count++ == *index
                                       : object->Name() == name + "[" + std::to_string(*index) + "]")
                found.push_back(object);
        } else if (Rank(*object) > 0) {
            found.push_back(object);
        }
    }
}

void Selector::Part::Collect(SceneObject& object, Objects& named) const {
    if (!object.IsActive()) return;
    const std::string_view its = object.Name();
    const bool isNamed = !name.empty() && (index || words ? its.substr(0, its.find('[')) : its) == name;
    if (isNamed || (name.empty() && Sight::TextOf(object))) named.push_back(&object);
    if (isNamed && (index || words)) return;  // doesn't search within a row: nested objects are no rows
    for (std::size_t i = 0; i < object.ChildCount(); i++) Collect(object.Child(i), named);
}

// The rows of a pooled list, which has objects only for visible rows.
Selector::Objects Selector::Part::RowsOf(const PoolableList& list, bool scrolls) const {
    Objects rows;
    for (std::size_t i = 0; i < list.list->ChildCount(); i++) {
        SceneObject& row = list.list->Child(i);
        if (!row.IsActive() || !row.Get<SimplePoolableObject>()) continue;
        const float y = row.Place().LocalPosition().y;
        // With a cellSize of 100 and a position of -300, a row between -350 and -250 is the one.
        if (index ? std::abs(y - list.GetPositionForRank(*index).y) < list.cellSize / 2 : Rank(row) > 0)
            rows.push_back(&row);
    }
    auto* area = list.list->GetInParents<ScrollArea>();
    if (!rows.empty() || !scrolls || !area) return rows;
    if (index) {
        Sight::ScrollToMiddle(*area, {0, list.GetPositionForRank(*index).y, 0, 0});
    } else {  // scrolls by a page, and starts again at the top
        const Rect seen = list.view->Place().RectSeenFrom(list.list->Place().World().Inverse());
        // When nothing has moved, the list is at its end. Words that no row has keep it going
        // round, so the caller must limit its calls.
        if (!Sight::ScrollToMiddle(*area, seen.Moved({0, -seen.height}))) area->SetNormalizedPosition({0, 1});
    }
    return rows;
}

// 2: its text equals the words; 1: it contains them, or no words are given; 0: neither.
int Selector::Part::Rank(const SceneObject& object) const {
    if (!words) return 1;
    int rank = 0;
    // TextOf has a value here: for a part without a name, Collect keeps only objects with a text.
    for (const std::string& text : name.empty() ? std::vector{*Sight::TextOf(object)} : Sight::TextsIn(object))
        rank = std::max(rank, text == *words ? 2 : HoldsWords(text, *words) ? 1 : 0);
    return rank;
}

}  // namespace Korrund
