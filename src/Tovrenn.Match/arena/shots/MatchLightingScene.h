#pragma once

#include "Tovrenn.Match/arena/shots/MatchAmmoScene.h"

namespace Korrund {

class BeamRenderer;

// An effect that connects both ends at once: a beam, a spark, a blow. A beam gets hotter with each salvo. The jump of a
// chain is reported when the previous one hits, and stays hidden until its own start.
class MatchLightingScene : public MatchAmmoScene {
public:
    Ref<SceneObject> targettingStart, targettingEnd;
    PARTS(targettingStart, targettingEnd)

    bool faceTarget = false;      // the start turns to the end
    bool maintainOffset = false;  // moves the end sideways by the start's offset on the shooter's turret
    float poolDelay = 0;          // seconds between the hit and its return to the pool
    float depthOffset = 0;        // offset of the end along the camera's view

    void Created() override;

protected:
    void Begin() override;
    void Advance() override;
    void OnDeactivate() override;

private:
    Vec3 EndPoint();
    void ShowEnds(bool shown);

    Ref<BeamRenderer> beam_;
    bool isMarkedForPool_ = false;
};

}  // namespace Korrund
