#pragma once

#include <string_view>

// Folders of content that is found by an asset id. File names are in lower case.

namespace Korrund::ContentFolders {

inline constexpr std::string_view units = "prefabs/match/units/";
inline constexpr std::string_view skills = "prefabs/match/skills/";
inline constexpr std::string_view buffs = "prefabs/match/buffs/";
inline constexpr std::string_view deployments = "prefabs/match/deployment/";
// parent of the next four folders, and of templates that they refer to
inline constexpr std::string_view ofMatch = "prefabs/match/";
inline constexpr std::string_view prefabMaps = "prefabs/match/maps/";
inline constexpr std::string_view arenas = "scenes/arenas/";
inline constexpr std::string_view emotes = "ui/emotes/";
inline constexpr std::string_view chests = "ui/chests/";
inline constexpr std::string_view cows = "ui/cows/";  // gold mines
inline constexpr std::string_view images = "ui/images/";
inline constexpr std::string_view specialOffers = "ui/specialoffers/";
inline constexpr std::string_view specialOffersMini = "ui/specialoffersmini/";
inline constexpr std::string_view assetMaps = "ui/assetmaps/";
inline constexpr std::string_view cardDescriptions = "ui/descriptions/";
inline constexpr std::string_view eventDescriptions = "ui/events/";
inline constexpr std::string_view arenaBackgrounds = "ui/backgrounds/arenas/";
inline constexpr std::string_view music = "audio/objects/music/";

}  // namespace Korrund::ContentFolders
