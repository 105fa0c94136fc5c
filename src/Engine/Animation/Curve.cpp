#include "Engine/Animation/Curve.h"

#include <algorithm>

#include "Engine/SceneFile/Element.h"

namespace Corvane {

float Curve::At(float x) const {
    if (keys.empty()) return 0;
    const auto next = std::ranges::upper_bound(keys, x, {}, &Vec2::x);
    if (next == keys.begin()) return next->y;
    const Vec2 last = next[-1];
    if (next == keys.end()) return last.y;
    return last.y + (next->y - last.y) * (x - last.x) / (next->x - last.x);
}

bool FromText(std::string_view text, Curve& curve) {
    curve.keys.clear();
    while (!text.empty()) {
        const std::size_t end = std::min(text.find(','), text.size());
        Vec2 key;
        std::string_view one = text.substr(0, end);
        one.remove_prefix(std::min(one.find_first_not_of(' '), one.size()));
        if (!FromText(one, key)) return false;
        if (!curve.keys.empty() && key.x <= curve.keys.back().x) return false;
        curve.keys.push_back(key);
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return !curve.keys.empty();
}

}  // namespace Corvane
