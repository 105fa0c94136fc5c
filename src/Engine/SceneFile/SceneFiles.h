#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Recipe.h"

namespace Corvane {

class Scene;
class SceneObject;
struct SceneDocument;

// Scenes from XML: one file for each view in scenes/, named after the view class, and what recurs in templates/.
//
//   <PopupQuestion>                                     an element is an object with that component …
//     <Object left="40" right="40" top="200" height="600">             … or with none
//       <Label id="text" text="…" style="message"/>       `id`: the view's field that holds it, and what tests tap
//       <Button id="acceptBtn" add="Shaker" seconds="2"/> more components; Shaker.seconds where several have that
//       <PrimaryButton id="yes" text="gui:yes"/>          a template, with its parameters
//       <QuestRow id="row" prototype="true"/>             copied by MakeCopy(); the prototype itself stays switched off
//
// Placement.h says how an element is placed. `name` names an object that no field holds, `active="false"` switches it
// off, `scale`, `rotate` and `z` are as in Transform. In languages that are read from right to left, left and right are
// exchanged, except below an element with mirrors="false".
//
// A file of templates holds <template name="PrimaryButton" text="" width="420"> with one element in it: the other
// attributes are parameters with their defaults, {text} stands for one. An attribute whose value is empty is ignored;
// if="text" or unless="text" keeps an element only when that parameter is given, or isn't. Attributes that are no
// parameters are meant for the template's element, and children go into the one with slot="true".
class SceneFiles {
public:
    // Sets the folder with scenes/, templates/ and animators/. Without one, the open bundles are searched.
    static void SetFolder(std::filesystem::path folder);

    // Fills the scene from the file of its name: the builder for Scenes::SetBuilder. Throws an Error that names the
    // file and the line; nothing is left behind then.
    static void Build(Scene& scene);
    // One element of a template under `parent`.
    static SceneObject& BuildTemplate(std::string_view name, SceneObject& parent);

    // A recipe that makes objects like the first element of a document.
    static Recipe RecipeOf(std::shared_ptr<const SceneDocument> document);

    static std::vector<std::string> Names();  // of all scenes
    // Builds every scene and reads every animator. Returns one line for each that fails.
    static std::vector<std::string> CheckAll();
    // Called with each attribute that elements are built with; throws an Error for a wrong one.
    using AttributeCheck =
        std::function<void(const SceneObject& object, std::string_view name, const std::string& text)>;
    static void SetAttributeCheck(AttributeCheck check);
    // True when a file was changed since the last build; the next build then reads it anew.
    static bool HaveChanged();
};

}  // namespace Corvane
