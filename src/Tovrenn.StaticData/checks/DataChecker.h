#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Korrund {

struct CardDescription;

// What the data relies on outside of itself.
struct DataSurroundings {
    std::function<bool(std::string_view table, std::string_view key)> hasText;
    // In the map where screens look for it: "cards", "leagues"; "items" has those of all that can be owned.
    std::function<bool(std::string_view map, const std::string& assetId)> hasPicture;
    std::function<const CardDescription*(const std::string& assetId)> describe;  // null: the card has none
};

// Looks through the data that StaticDataManager has read from files for what can't be right: ids that lead nowhere or
// to the wrong kind, circles, misspelt members, times that never pass, prices and drops that make no sense, missing
// texts and pictures. One line for each, with the entity that it is about.
std::vector<std::string> CheckData(const DataSurroundings& surroundings);
// The same for what the tutorial takes for granted (TutorialRoad.h).
std::vector<std::string> CheckTutorial();

}  // namespace Korrund
