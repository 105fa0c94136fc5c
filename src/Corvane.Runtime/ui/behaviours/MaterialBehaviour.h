#pragma once

#include "Corvane.Runtime/ui/behaviours/BehaviourConfig.h"
#include "Engine/Drawing/Material.h"

namespace Corvane {

class Drawable;

// Draws its object's picture with another shader in each state; an empty name is the default shader. States without an
// entry change nothing.
//
//     <Image add="MaterialBehaviour" MaterialBehaviour.shaders="Button.pressed=Additive Button.normal=">
class MaterialBehaviour : public ConfigurableBehaviour<MaterialPtr> {
public:
    MaterialBehaviour() : ConfigurableBehaviour(true) {}

protected:
    void Enter(const MaterialPtr& material) override { Set(material); }
    void Answer(const MaterialPtr& material) override { Set(material); }

private:
    void Set(const MaterialPtr& material) const;
};

}  // namespace Corvane
