#pragma once

#include "Tovrenn.Runtime/ui/rewards/UIRewardItem.h"
#include "base/Geometry.h"

namespace Corvane {
class Image;
class Label;
class LimitedCollector;
class SceneObject;
}  // namespace Corvane

// What all reveals show in the same way.

namespace Korrund {

bool IsCard(EntityId id);  // heroes too
bool IsHeroCard(EntityId id);
bool IsBooster(EntityId id);

// By a card's rarity; those of coins for all else.
const char* RevealSound(EntityId id);
Corvane::Color RevealColor(EntityId id);

// A card's own face; a currency's sign on a frame of its colour; an empty frame for all else.
void ShowCardFace(const UIRewardItem& item, Corvane::Image& face, Corvane::Image& sign);
// How many it is, and on the bar how many copies the player had before.
void ShowAmount(const UIRewardItem& item, Corvane::Label& amount, Corvane::LimitedCollector& copies);

// Gives the GridGroup of that object cells in which so many cards fit, each with its bar below it.
void FitCardGrid(Corvane::SceneObject& grid, std::size_t cards);
// Moves an object between its place (0) and a point of the screen (1).
void ShiftTowards(Corvane::SceneObject& object, Corvane::Vec2 screenPoint, float part);
Corvane::Vec2 ScreenCentre();

std::vector<UIRewardItem> SampleRewardItems();  // for who designs the scenes

}  // namespace Korrund
