#pragma once

#include "Engine/Asset.h"
#include "Engine/Recipe.h"

namespace Corvane {

class Scene;
class SceneObject;

// A piece of content that is a template of objects: a file *.object with one element, written as in a scene.
class ObjectTemplate : public Asset {
public:
    explicit ObjectTemplate(Recipe recipe) : recipe_(std::move(recipe)) {}

    SceneObject& Make(Scene& scene) const;
    // An inactive object for MakeCopy() or a pool.
    SceneObject& MakePrototype(Scene& scene) const;

private:
    const Recipe recipe_;
};

}  // namespace Corvane
