#pragma once

#include <functional>
#include <memory>

#include "base/Namespaces.h"

namespace Corvane {

class SceneObject;

// How to make an object like another one: fills a new, empty and inactive object with components and children. Objects
// that a scene file marks as a prototype carry one; code gives one to what it wants copied.
using Recipe = std::function<void(SceneObject& object)>;

// A new object made by the original's recipe, with its name and its placement in the parent. Under
// `parent`, or as an outermost object of the original's scene. Throws an Error when the original has no recipe.
SceneObject& MakeCopy(const SceneObject& original, SceneObject* parent);

}  // namespace Corvane
