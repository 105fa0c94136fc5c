/*
 * Holds plain data records for maps, computer opponents, spawn actions and skins. Records refer to
 * one another by EntityId, with 0 as the initial value, so a link has to be looked up before use.
 * The opponent types share their decks through a common base, and FIELDS_FROM names that base
 * beside a type's own fields.
 */
#pragma once

#include <array>
#include <string>
#include <vector>

#include "Tovrenn.StaticData/Entity.h"

namespace Korrund {

struct GMatchMap : GData {
    std::string sceneAssetId;
    std::string jsonFile;

    FIELDS_FROM(GMatchMap, GData, sceneAssetId, jsonFile)
};

struct MapObj {
    EntityId Map = 0;

    FIELDS(MapObj, Map)
};

// One deck of a computer opponent, and the league that it plays in.
struct CardDecks {
    EntityId Heroe = 0;
    EntityId Card1 = 0;
    EntityId Card2 = 0;
    EntityId Card3 = 0;
    EntityId Card4 = 0;
    EntityId Card5 = 0;
    EntityId Card6 = 0;
    EntityId Card7 = 0;
    EntityId Card8 = 0;
    EntityId league = 0;

    // The hero comes first, then the eight cards in order; league is left out.
    std::array<EntityId, 9> AsArray() const { return {Heroe, Card1, Card2, Card3, Card4, Card5, Card6, Card7, Card8}; }

    FIELDS(CardDecks, Heroe, Card1, Card2, Card3, Card4, Card5, Card6, Card7, Card8, league)
};

struct GMatchAi : GData {
    // The type needs its namespace here because the member has the same name.
    std::vector<Korrund::CardDecks> CardDecks;

    FIELDS_FROM(GMatchAi, GData, CardDecks)
};

struct GMatchAiFTUE : GMatchAi {
    EntityId league = 0;

    FIELDS_FROM(GMatchAiFTUE, GMatchAi, league)
};

struct GMatchAiPVP : GMatchAi {
    FIELDS_FROM(GMatchAiPVP, GMatchAi)
};

struct GMatchActionSpawnUnit : GData {
    struct Unit {
        EntityId entity = 0;
        FIELDS(Unit, entity)
    };

    std::vector<Unit> units;

    FIELDS_FROM(GMatchActionSpawnUnit, GData, units)
};

struct GMatchSkin : GData {
    std::string assetId;
    std::string fxId;

    FIELDS_FROM(GMatchSkin, GData, assetId, fxId)
};

}  // namespace Korrund
