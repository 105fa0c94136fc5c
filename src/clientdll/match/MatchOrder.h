#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Fields.h"
#include "base/Geometry.h"

namespace Korrund {

ENUM(OrderKind,
     Card,    // plays `id` from the hand's slot `number` at the place
     Move,    // the hero walks to the place
     Attack,  // the hero attacks the object `id`
     Chat,    // `text`, for everybody
     Team,    // `text`, for the partner
     GiveUp,
     // Those of developers:
     Put,     // the card `id` comes to the place, for nothing
     Rest,    // bots do nothing any more
     Energy,  // becomes `number`
     Hand,    // begins with `cards`
     Skip,    // the match is `number` ticks further
     Health,  // of the team's `text` ("hero", "left", "right") becomes `number`
     Auto)    // a bot takes the seat: it looks every `x` seconds, and `y` of its plays are mistakes

// All that comes into a match from outside. With its record and its orders, every phone computes the same match.
struct MatchOrder {
    OrderKind kind{};
    std::uint32_t seat = 0;  // whose it is
    std::uint64_t id = 0;
    std::int32_t number = 0;
    float x = 0, y = 0;  // as team 0 sees the field
    std::string text{};
    std::vector<EntityId> cards{};
    std::uint32_t tick = 0;  // in which it is carried out; the first is 1

    Corvane::Vec2 Place() const { return {x, y}; }

    FIELDS(MatchOrder, kind, seat, id, number, x, y, text, cards, tick)
};

}  // namespace Korrund
