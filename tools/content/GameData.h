#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <unordered_map>

namespace Korrund {

// The ids of all entities, indexed by name.
using EntityNames = std::unordered_map<std::string, std::uint64_t>;

// Adds the entities of a file. Throws an Error when two have the same name.
void CollectEntityNames(std::string_view file, EntityNames& names);

// Replaces the names that designers write by the numbers that the game reads: the class of a component ("Rtti":
// "GMatchMobile"), a value of an enumeration ("attribute": "Speed"), and another entity ("Item": "Gold"). Numbers are
// unchanged.
std::string NumbersForNames(std::string_view file, const EntityNames& names);

// Converts all files of a folder into another one. Files whose content stays the same keep their modification time.
void MakeGameData(const std::filesystem::path& from, const std::filesystem::path& to);

}  // namespace Korrund
