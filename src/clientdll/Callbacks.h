#pragma once

#include "Tovrenn.Contract/clientdll.h"

namespace Korrund {

struct MatchCallbacks {
    DllMatchCallback notice = nullptr;
    DllMatchLogicTickCallback logicTick = nullptr;
    DllMatchAddPlayerCallback addPlayer = nullptr;
    DllMatchAddSpectatorCallback addSpectator = nullptr;
    DllMatchPlayerOrdersCallback playerOrders = nullptr;
    DllMatchShowInstanceCallback showInstance = nullptr;
    DllMatchShowDeploymentCallback showDeployment = nullptr;
    DllMatchShowEntityCallback showEntity = nullptr;
    DllMatchTransformEntityCallback transformEntity = nullptr;
    DllMatchDeathEntityCallback deathEntity = nullptr;
    DllMatchTargetEntityCallback targetEntity = nullptr;
    DllMatchSkillCallback useSkillEntity = nullptr, chainSkillEntity = nullptr;
    DllMatchEndSkillEntityCallback endSkillEntity = nullptr;
    DllMatchResultSkillEntityCallback resultSkillEntity = nullptr;
    DllMatchImpactAreaSkillCallback impactAreaSkill = nullptr;
    DllMatchAttrUpdateEntityCallback attrUpdateEntity = nullptr;
    DllMatchReciveChatMsgCallback chatMessage = nullptr;
    DllMatchCardPlayedCallback cardPlayed = nullptr;
    DllMatchObjectCallback remPlayer = nullptr, remSpectator = nullptr, hideInstance = nullptr, hideEntity = nullptr,
                           hideDeployment = nullptr;
};

// The front end's callbacks, registered for the whole run. Null where there is none.
struct Callbacks {
    DllTextCallback error = nullptr, warning = nullptr, debugLog = nullptr, consoleLog = nullptr;
    DllStateCallback startState = nullptr, proxyState = nullptr, errorState = nullptr, loginState = nullptr;
    DllMetaCallback meta = nullptr;
    DllRpcCallback receive = nullptr;
    DllConsoleCommandCallback addCommand = nullptr;
    DllWriteValueCallback writeValue = nullptr;
    DllReadValueCallback readValue = nullptr;
    DllPointsCallback debugPoints = nullptr;
    DllLinesCallback debugLines = nullptr;
    DllSpheresCallback debugSpheres = nullptr;
    MatchCallbacks match;
};

Callbacks& TheCallbacks();

// Defines an exported function that registers one of them.
#define REGISTER(function, Callback, member)         \
    void function(Callback callback) {               \
        ::Korrund::TheCallbacks().member = callback; \
    }

}  // namespace Korrund
