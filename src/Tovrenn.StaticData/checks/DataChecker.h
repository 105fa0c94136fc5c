#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace Korrund {

struct CardDescription;

// Texts, pictures and descriptions that the data refers to.
struct DataSurroundings {
    std::function<bool(std::string_view table, std::string_view key)> hasText;
    // Looks in the asset map of that name: "cards", "leagues"; "items" has the pictures of everything that can be
    // owned.
    std::function<bool(std::string_view map, const std::string& assetId)> hasPicture;
    // returns null for a card without a description
    std::function<const CardDescription*(const std::string& assetId)> describe;
};

// Checks the data that StaticDataManager has read from files: references, circles, misspelt members, times, prices,
// drops, missing texts and pictures. Returns one line for each fault, with its entity.
std::vector<std::string> CheckData(const DataSurroundings& surroundings);
// Checks what the tutorial assumes (TutorialRoad.h).
std::vector<std::string> CheckTutorial();

}  // namespace Korrund
