#pragma once

#include "Tovrenn.Match/arena/shots/MatchAmmoScene.h"

namespace Korrund {

class BeamRenderer;

// What is at both ends at once: a beam, a spark, a blow. A beam grows hotter from salvo to salvo. The jump of a chain
// is told when the one before it hits, and waits unseen for its own turn.
class MatchLightingScene : public MatchAmmoScene {
public:
    Corvane::Ref<Corvane::SceneObject> targettingStart, targettingEnd;
    PARTS(targettingStart, targettingEnd)

    bool faceTarget = false;      // the start turns to the end
    bool maintainOffset = false;  // the end lies as far aside as the start does on the shooter's turret
    float poolDelay = 0;          // seconds that it stays when it has hit
    float depthOffset = 0;        // of the end, along the camera's view

    void Created() override;

protected:
    void Begin() override;
    void Advance() override;
    void OnDeactivate() override;

private:
    Corvane::Vec3 EndPoint();
    void ShowEnds(bool shown);

    Corvane::Ref<BeamRenderer> beam_;
    bool isMarkedForPool_ = false;
};

}  // namespace Korrund
