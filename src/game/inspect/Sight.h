#pragma once

#include <optional>
#include <string>
#include <vector>

#include "base/Geometry.h"

namespace Corvane {
class SceneObject;
class ScrollArea;
}  // namespace Corvane

// Determines which objects of the open scenes a player can see and touch. Areas and points are in pixels of the screen.
namespace Korrund::Sight {

std::vector<SceneObject*> Roots();              // the active outermost objects
std::string PathOf(const SceneObject& object);  // for messages: "PopupTowers/towers/choose"

Rect WholeScreen();
Rect AreaOf(const SceneObject& object);
Rect AreaOf(const SceneObject& object, const Rect& inside);  // area of a part, given in the object's own coordinates
Rect ClipOf(const SceneObject& object);  // the visible area that masks, lists and pagers above it leave

bool IsShown(const SceneObject& object);  // active, and neither hidden nor faded out; it may lie outside of the screen
std::optional<Rect> SeenPart(const SceneObject& object);

// The text of a label or text field, and of the visible ones below the object.
std::optional<std::string> TextOf(const SceneObject& object);
std::vector<std::string> TextsIn(const SceneObject& object);

// --- fingers

SceneObject* TakerOf(SceneObject& object);            // the object that handles a tap on it: itself, a parent, or null
bool IsGrey(const SceneObject& object);               // it belongs to a control that is disabled
bool IsBlocked(const SceneObject& object);            // its view takes no input at the moment
std::optional<Vec2> TouchPoint(SceneObject& object);  // a point at which a finger reaches it
// Adds all objects at or below `root` that handle taps or drags, whether a finger can reach them or not.
void CollectControls(SceneObject& root, std::vector<SceneObject*>& controls);

// --- lists

// The nearest list that scrolls the object. A pager doesn't count, because its pages are turned.
ScrollArea* ListOf(const SceneObject& object);
const SceneObject& OuterListOf(const SceneObject& object);  // the object itself when it is in no list
bool ScrollIntoView(const SceneObject& object);             // returns whether anything has moved
bool ScrollToMiddle(ScrollArea& list, const Rect& part);    // `part` is in the coordinates of the list's content

}  // namespace Korrund::Sight
