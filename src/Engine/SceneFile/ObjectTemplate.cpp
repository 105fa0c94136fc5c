/*
 * Turns a *.object file into a recipe when it is loaded, and makes objects from that: Make runs
 * the recipe at once, MakePrototype only attaches it.
 */
#include "Engine/SceneFile/ObjectTemplate.h"

#include "Engine/SceneFile/SceneDocuments.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

std::shared_ptr<Asset> ReadObject(const std::filesystem::path& file, std::string contents) {
    return std::make_shared<ObjectTemplate>(SceneFiles::RecipeOf(SceneDocument::Parse(file, std::move(contents))));
}

const Asset::Format object(".object", ReadObject);

}  // namespace

SceneObject& ObjectTemplate::Make(Scene& scene) const {
    SceneObject& made = scene.AddObject(name);
    made.SetActive(false);
    try {
        recipe_(made);
    } catch (...) {
        // A half-filled object must not stay in the scene; the caller still gets the error.
        made.Destroy();
        throw;
    }
    made.SetActive(true);
    return made;
}

SceneObject& ObjectTemplate::MakePrototype(Scene& scene) const {
    SceneObject& prototype = scene.AddObject(name);
    prototype.SetActive(false);
    // The prototype itself stays empty, since MakeCopy() runs the recipe on each copy.
    prototype.SetRecipe(recipe_);
    return prototype;
}

}  // namespace Corvane
