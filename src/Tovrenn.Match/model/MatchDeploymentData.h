#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/Fields.h"

struct DllMatchDeployActionData;
struct DllMatchDeploymentData;

namespace Korrund {

struct MatchDeployActionData {
    float posX = 0;
    float posY = 0;
    double startTime = 0;
    double endTime = 0;

    MatchDeployActionData() = default;
    explicit MatchDeployActionData(const DllMatchDeployActionData& native);

    FIELDS(MatchDeployActionData, posX, posY, startTime, endTime)
};

// A deployment that takes time: a shot, a line of shots, several areas in turn.
struct MatchDeploymentData {
    std::string assetId;
    std::uint64_t playerId = 0;  // owner id
    std::uint64_t objectId = 0;
    float volume = 0;  // radius of its effect
    double startTime = 0;
    std::string behaviour;  // "SinglePoint", "SingleLine" or "MultiArea"
    std::string behaviourAssetId;
    std::vector<MatchDeployActionData> actions;  // one for each point

    MatchDeploymentData() = default;
    explicit MatchDeploymentData(const DllMatchDeploymentData& native);

    FIELDS(MatchDeploymentData, assetId, playerId, objectId, volume, startTime, behaviour, behaviourAssetId, actions)
};

}  // namespace Korrund
