#pragma once

#include "Tovrenn.StaticData/EntityId.h"

// What the tutorial assumes about the game's data. checks/CheckTutorial.cpp checks it.
namespace Korrund::TutorialRoad {

constexpr EntityId League = 412;
constexpr EntityId StartingCards[] = {791, 9, 34, 82, 238, 56};  // the hero first
constexpr EntityId Chests[] = {1749280098, 62393085};            // for the first two trainings

// The first visit of the lobby.
constexpr EntityId UpgradedCard = 82;
constexpr int UpgradeCopies = 2, UpgradeGold = 20;

// The second one.
constexpr EntityId EquippedCard = 45, ReplacedCard = 56;
constexpr const char* ReplacedAssetId = "Bunker";

}  // namespace Korrund::TutorialRoad
