#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Fields.h"
#include "base/Geometry.h"

namespace Korrund {

ENUM(OrderKind,
     Card,    // plays the card `id` from the hand's slot `number` at the place
     Move,    // the hero walks to the place
     Attack,  // the hero attacks the object `id`
     Chat,    // sends `text` to all players
     Team,    // sends `text` to the partner
     GiveUp,  // in trainings only
     // Orders of developers' commands:
     Put,     // deploys the card `id` at the place, without cost
     Rest,    // bots stop acting
     Energy,  // sets the energy to `number`
     Hand,    // puts `cards` at the start of the hand
     Skip,    // moves the match on by `number` ticks
     Health,  // sets the health of the team's `text` ("hero", "left", "right") to `number`
     Auto)    // a bot takes the seat; `x` is its thinkTime, `y` its share of mistakes; it is bold if `number` is 1

// An input of a match. Every phone computes the same match from its record and its orders.
struct MatchOrder {
    OrderKind kind{};
    std::uint32_t seat = 0;  // seat of the player who gives it
    std::uint64_t id = 0;
    std::int32_t number = 0;
    float x = 0, y = 0;  // in the coordinates of team 0
    std::string text{};
    std::vector<EntityId> cards{};
    std::uint32_t tick = 0;  // tick in which it is carried out; the first is 1

    Vec2 Place() const { return {x, y}; }

    FIELDS(MatchOrder, kind, seat, id, number, x, y, text, cards, tick)
};

}  // namespace Korrund
