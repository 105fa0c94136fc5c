#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Geometry.h"

namespace Corvane {
class SceneObject;
class ScrollArea;
}  // namespace Corvane

// What a player can see and touch of the objects of the open scenes. Areas and points are pixels of the screen.
namespace Korrund::Sight {

using Corvane::Rect, Corvane::SceneObject, Corvane::Vec2;

std::vector<SceneObject*> Roots();              // those that are switched on
std::string PathOf(const SceneObject& object);  // for messages: "PopupTowers/towers/choose"

Rect WholeScreen();
Rect AreaOf(const SceneObject& object);
Rect AreaOf(const SceneObject& object, const Rect& inside);  // of a part, given in the object's own coordinates
Rect ClipOf(const SceneObject& object);                      // what the masks, lists and pagers above it leave

bool IsShown(const SceneObject& object);  // switched on, and neither hidden nor faded out; maybe out of sight
std::optional<Rect> SeenPart(const SceneObject& object);

// What it says itself, as a label or text field, and what those below it that are shown say.
std::optional<std::string> TextOf(const SceneObject& object);
std::vector<std::string> TextsIn(const SceneObject& object);

// --- fingers

SceneObject* TakerOf(SceneObject& object);            // who is told of a tap on it: itself, an object above, or nobody
bool IsGrey(const SceneObject& object);               // it is, or lies on, a control that is switched off
bool IsBlocked(const SceneObject& object);            // its view takes no input now
std::optional<Vec2> TouchPoint(SceneObject& object);  // where a finger reaches it
// All at or below `root` that would answer a tap or a drag, should a finger reach them.
void CollectControls(SceneObject& root, std::vector<SceneObject*>& controls);

// --- lists

// The nearest list that moves the object. A pager is none: its pages are turned, not scrolled.
Corvane::ScrollArea* ListOf(const SceneObject& object);
const SceneObject& OuterListOf(const SceneObject& object);         // itself, when it is in none
bool ScrollIntoView(const SceneObject& object);                    // answers whether anything moved
bool ScrollToMiddle(Corvane::ScrollArea& list, const Rect& part);  // of its content, in the content's coordinates

}  // namespace Korrund::Sight
