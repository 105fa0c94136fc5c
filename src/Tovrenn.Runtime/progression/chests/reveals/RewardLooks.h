#pragma once

#include "Tovrenn.Runtime/ui/rewards/RewardType.h"
#include "Tovrenn.Runtime/ui/rewards/UIRewardItem.h"
#include "base/Geometry.h"

namespace Corvane {
class Image;
class Label;
class LimitedCollector;
class SceneObject;
}  // namespace Corvane

// Pictures, sounds and amounts that all reveals have in common.

namespace Korrund {

// Sound for a card's rarity; all other items use the sound of coins.
const char* RevealSound(EntityId id);
Color RevealColor(EntityId id);

// Shows a card's picture, a currency's icon on a frame in its colour, or an empty frame for other items.
void ShowCardFace(const UIRewardItem& item, Image& face, Image& sign);
// Shows the amount, and on the gauge how many copies the player had before.
void ShowAmount(const UIRewardItem& item, Label& amount, LimitedCollector& copies);

// Sets the size of the cells in the object's GridGroup so that `cards` cards fit, each with its gauge below it.
void FitCardGrid(SceneObject& grid, std::size_t cards);
// Moves an object between its own place (`part` 0) and a point of the screen (`part` 1).
void ShiftTowards(SceneObject& object, Vec2 screenPoint, float part);
Vec2 ScreenCentre();

std::vector<UIRewardItem> SampleRewardItems();  // example items for scenes that are being designed

}  // namespace Korrund
