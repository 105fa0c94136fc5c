/*
 * Reads the "meant" attribute of scene files into marks on objects, and answers whether an object
 * or anything above it carries a given mark.
 */
#include "Corvane.Runtime/ui/Meant.h"

#include <algorithm>
#include <sstream>

#include "Engine/SceneFile/Element.h"

namespace Corvane {
namespace {

// Must keep the order of Flaw, since the index is cast in both directions: "cut" is at 2, which is
// Flaw::Cut.
constexpr std::string_view flawWords[] = {"id", "stand-in", "cut", "overflow", "offscreen", "covered", "unseen"};

bool MarkAsMeant(SceneObject& object, std::string_view text) {
    std::istringstream words{std::string(text)};
    for (std::string word; words >> word;) {
        const auto known = std::ranges::find(flawWords, word);
        // Words before the unknown one have already been added.
        if (known == std::end(flawWords)) return false;
        object.GetOrAdd<Meant>().flaws.push_back(static_cast<Flaw>(known - flawWords));
    }
    return true;
}
const ElementAttribute meantAttribute("meant", MarkAsMeant);

}  // namespace

bool Meant::Is(const SceneObject& object, Flaw flaw) {
    for (const SceneObject* at = &object; at; at = at->Parent())
        if (const auto* mark = at->Get<Meant>(); mark && std::ranges::count(mark->flaws, flaw)) return true;
    return false;
}

std::string_view Meant::Word(Flaw flaw) {
    return flawWords[static_cast<int>(flaw)];
}

}  // namespace Corvane
