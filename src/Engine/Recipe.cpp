/*
 * Runs an object's recipe to make another like it, and finds view parts by name.
 */
#include "Engine/Recipe.h"

#include "Engine/SceneObject.h"
#include "Engine/Scenes.h"
#include "base/Error.h"

namespace Corvane {

SceneObject& MakeCopy(const SceneObject& original, SceneObject* parent) {
    const Recipe* recipe = original.GetRecipe();
    if (!recipe) throw Error(original.Name() + " is no prototype");
    SceneObject& copy = parent ? parent->AddChild(original.Name()) : original.OwnScene().AddObject(original.Name());
    copy.SetActive(false);
    // The placement is set before the recipe runs, so the recipe already sees it and may change
    // it.
    copy.Place().TakeFrom(original.Place());
    (*recipe)(copy);
    copy.SetActive(true);
    return copy;
}

const ViewPart* PartList::Find(std::string_view name) const {
    for (const ViewPart& part : own)
        if (part.name == name) return &part;
    // Own parts come first, so one here hides a part of the same name in the base.
    return base ? base->Find(name) : nullptr;
}

}  // namespace Corvane
