#include "Tovrenn.Match/arena/units/Crowd.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace Korrund {

namespace {

constexpr float farthest = 2.2f;   // limit of a figure's shift, in cells
constexpr float quickest = 3.5f;   // limit of a shift's change, in cells a second
constexpr float returning = 1.5f;  // fraction of the shift that is undone in a second where there is room
constexpr float roominess = 1;     // factor of the distance at which two figures stop overlapping
constexpr float sideLine = 9;      // x of the field's edge: figures aren't shifted beyond it
constexpr float slack = 0.5f;      // extra distance in the search for pairs, because figures are shifted during a tick
constexpr int rounds = 4;

struct Pair {
    CrowdBody *one, *other;
    Vec2 room;  // half axes of the ellipse around one figure that the other must stay out of
};

Vec2 Shortened(Vec2 way, float most) {
    const float length = way.Length();
    return length > most ? way * (most / length) : way;
}

void Part(const Pair& pair) {
    CrowdBody &one = *pair.one, &other = *pair.other;
    const Vec2 way = other.Middle() - one.Middle();
    const Vec2 share{way.x / pair.room.x, way.y / pair.room.y};
    const float closeness = share.Length();
    if (closeness >= 1 || (one.IsFixed() && other.IsFixed())) return;
    const Vec2 push = closeness > 0.05f ? way * ((1 - closeness) / closeness) : Vec2{pair.room.x, 0};
    const float ones = one.IsFixed() ? 0 : other.IsFixed() ? 1 : other.weight / (one.weight + other.weight);
    one.aside = Shortened(one.aside - push * (0.6f * ones), farthest);
    other.aside = Shortened(other.aside + push * (0.6f * (other.IsFixed() ? 0 : 1 - ones)), farthest);
}

bool Hides(const CrowdBody& front, const CrowdBody& back) {
    const Vec2 way = back.Middle() - front.Middle();
    return back.foot.y + back.aside.y > front.foot.y && std::abs(way.x) < front.half.x &&
           std::abs(way.y) < front.half.y;
}

}  // namespace

void SpreadCrowd(std::span<CrowdBody> bodies, float seconds) {
    static std::vector<Pair> pairs;  // static to reuse its memory
    static std::vector<Vec2> before;
    pairs.clear();
    before.clear();
    const auto across = [](const CrowdBody& body) { return body.foot.x + body.aside.x; };
    std::ranges::sort(bodies, {}, across);
    float widest = 0;
    for (const CrowdBody& body : bodies) widest = std::max(widest, body.half.x);
    for (CrowdBody& body : bodies) {
        before.push_back(body.aside);
        body.aside = body.aside * std::max(1 - returning * seconds, 0.0f);
    }
    for (auto one = bodies.begin(); one != bodies.end(); ++one)
        for (auto other = one + 1;
             other != bodies.end() && across(*other) - across(*one) < one->half.x + widest + slack; ++other) {
            const Vec2 room = (one->half + other->half) * roominess;
            if (std::abs(other->Middle().y - one->Middle().y) < room.y + slack) pairs.push_back({&*one, &*other, room});
        }
    for (int round = 0; round < rounds; round++) std::ranges::for_each(pairs, Part);
    for (std::size_t i = 0; i < bodies.size(); i++) {
        CrowdBody& body = bodies[i];
        body.aside = before[i] + Shortened(body.aside - before[i], quickest * seconds);
        body.aside.x =
            std::clamp(across(body), std::min(-sideLine, body.foot.x), std::max(sideLine, body.foot.x)) - body.foot.x;
    }
    for (const Pair& pair : pairs) {
        if (pair.one->IsFixed()) pair.one->hidesSomeone |= Hides(*pair.one, *pair.other);
        if (pair.other->IsFixed()) pair.other->hidesSomeone |= Hides(*pair.other, *pair.one);
    }
}

}  // namespace Korrund
