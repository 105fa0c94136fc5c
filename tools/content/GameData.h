#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <unordered_map>

namespace Korrund {

// The ids of the entities of all files, by their names.
using EntityNames = std::unordered_map<std::string, std::uint64_t>;

// Adds the entities of a file. Throws when two have the same name.
void CollectEntityNames(std::string_view file, EntityNames& names);

// What designers write as names, in the numbers that the game reads: the class of a component ("Rtti": "GMatchMobile"),
// a value of an enumeration ("attribute": "Speed") and another entity ("Item": "Gold"). Numbers stay as they are.
std::string NumbersForNames(std::string_view file, const EntityNames& names);

// Writes the files of one folder so into another, with those that hold no entities unchanged. Files that are already the
// same keep their time.
void MakeGameData(const std::filesystem::path& from, const std::filesystem::path& to);

}  // namespace Korrund
