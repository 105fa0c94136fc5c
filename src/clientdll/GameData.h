#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Korrund {

// The folder "content" beside the library or above it.
std::filesystem::path FindContentFolder();

// The game's data as designers wrote it: the files of content/data, and the entities in them.
class GameData {
public:
    GameData();
    ~GameData();

    void Load();  // passes the data to StaticDataManager; throws an Error that names faults in the files

    std::string Version();  // changes with the contents of any file

    // The text of a file below content/data, with or without "gdata:" before its name; null when there is none. It
    // stays valid until the program ends.
    const std::string* File(std::string_view path);

    std::string Entity(std::uint64_t id);  // JSON; empty when there is none
    // The entity's component of that type, four letters such as "GCAR".
    std::string Component(std::uint64_t id, std::string_view type);

private:
    struct Parsed;
    std::vector<std::string> Files() const;  // those with entities, in order

    std::filesystem::path folder_;
    std::unique_ptr<Parsed> parsed_;
};

}  // namespace Korrund
