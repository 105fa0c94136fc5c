#pragma once

#include <vector>

#include "Engine/Component.h"
#include "Engine/Matrix.h"

namespace Corvane {

// The wind of a scene. It blows along the z axis of its object, in gusts that travel. Shaders find how far it bends
// things either way as "_WindBendMatrix" and "_WindCounterBendMatrix".
class WindController : public Component {
public:
    float bend = 0;       // degrees
    float windSpeed = 0;  // world units a second; 0: a gust is everywhere at once
    float windFrequency = 1;
    std::vector<float> noiseParam;  // the frequencies of a gust

    static WindController* Instance();  // the newest instance

    float GetTimeOfffset(Vec3 world) const;     // time offset of gusts in seconds; below 0 where they arrive later
    static float GetEffectAtTime(double time);  // -1 to 1; 1 without a wind
    float ComputeNoise(double x) const;         // 1 without frequencies
    void UpdateMatrix() const;

    void Created();
    void Destroyed();
};

// A rotation about the object's x axis, in the world.
Matrix TurnAboutRight(const SceneObject& object, float degrees);

}  // namespace Corvane
