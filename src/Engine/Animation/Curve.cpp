/*
 * Parses the text form of a curve, pair by pair between commas, into the ordered keys that
 * Curve::At() searches.
 */
#include "Engine/Animation/Curve.h"

#include <algorithm>

#include "Engine/SceneFile/Element.h"

namespace Corvane {

bool FromText(std::string_view text, Curve& curve) {
    curve.keys.clear();
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(','), text.size());
        Vec2 key;
        std::string_view one = text.substr(0, end);
        one.remove_prefix(std::min(one.find_first_not_of(' '), one.size()));
        if (!FromText(one, key)) return false;
        // At() searches by x and divides by the distance between neighbours, so equal x must fail
        // too.
        if (!curve.keys.empty() && key.x <= curve.keys.back().x) return false;
        curve.keys.push_back(key);
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return !curve.keys.empty();
}

}  // namespace Corvane
