#pragma once

#include <string>
#include <string_view>

namespace Corvane {

// Small values that outlast the program, by name: one file in the data folder. A value that is asked for as another
// kind than it was set counts as missing.
class Preferences {
public:
    static int GetInt(std::string_view key, int otherwise = 0);
    static std::string GetText(std::string_view key, std::string_view otherwise = {});

    static void SetInt(std::string_view key, int value);
    static void SetText(std::string_view key, std::string_view value);

    static bool HasKey(std::string_view key);
    static void DeleteKey(std::string_view key);
    static void DeleteAll();

    // Makes changes durable; the program does it when it is paused and when it ends. A file that can't be written is
    // reported and keeps nobody from going on: the next time tries again.
    static void Save();

    static void Reset();  // for tests: the next use reads the file again
};

}  // namespace Corvane
