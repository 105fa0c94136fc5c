#pragma once

#include "Engine/Component.h"
#include "Engine/Drawing/Material.h"

namespace Corvane {

class Graphic;
class SetUV;

// Sweeps a shine across the image on its object, at intervals. The object has a SetUV, and the material reads what that
// writes; the shader "Shine" does.
class AnimatedReflection : public Component {
public:
    // true: afterwards the graphic has no material; false: it gets its previous one back
    bool defaultMaterialIsNull = false;
    float reflectionTime = 10;  // seconds of one sweep; must be less than repeatTime
    float repeatTime = 1;       // seconds from one start to the next
    Vec2 from{1, 0}, to{-1, 0};
    MaterialPtr reflectionMaterial = std::make_shared<Material>("Shine");

    void StoreMaterial();
    void RestoreMaterial();

    void Created();
    void Enabled();
    void Update();
    void Disabled();

private:
    Ref<SetUV> setuv_;
    Ref<Graphic> graphic_;
    MaterialPtr storedMaterial_;
    float timer_ = 0;
    bool doReflect_ = false;
};

}  // namespace Corvane
