/*
 * Holds plain data for the ways in which a card's objects can be placed: a shared base with an
 * asset id, and one derived record each for a line, a point and several positions. The records
 * have no behaviour of their own.
 */
#pragma once

#include <string>
#include <vector>

#include "Tovrenn.StaticData/Entity.h"

namespace Korrund {

// How the objects of a card come onto the field.
struct GMatchDeployBehaviour : GData {
    std::string sceneAssetId;

    FIELDS_FROM(GMatchDeployBehaviour, GData, sceneAssetId)
};

struct GMatchDeploySingleLine : GMatchDeployBehaviour {
    float deploySpeed = 0;
    float length = 0;
    int numPoints = 0;

    FIELDS_FROM(GMatchDeploySingleLine, GMatchDeployBehaviour, deploySpeed, length, numPoints)
};

struct GMatchDeploySinglePoint : GMatchDeployBehaviour {
    float deploySpeed = 0;

    FIELDS_FROM(GMatchDeploySinglePoint, GMatchDeployBehaviour, deploySpeed)
};

struct GMatchDeployMultiArea : GMatchDeployBehaviour {
    struct PositionData {
        float x = 0;
        float y = 0;
        FIELDS(PositionData, x, y)
    };

    float deploySpeed = 0;
    bool shuffle = false;
    float minDelay = 0;  // seconds
    float maxDelay = 0;
    std::vector<PositionData> offsets;

    // Names the base and then the members declared here; a new member needs an entry too.
    FIELDS_FROM(GMatchDeployMultiArea, GMatchDeployBehaviour, deploySpeed, shuffle, minDelay, maxDelay, offsets)
};

}  // namespace Korrund
