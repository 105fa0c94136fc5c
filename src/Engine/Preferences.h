#pragma once

#include <string>
#include <string_view>

#include "base/Namespaces.h"

namespace Corvane {

// Small values that outlast the program, by name, in one file of the data folder. Reading a value as another type than
// it was written gives the default.
class Preferences {
public:
    static int GetInt(std::string_view key, int otherwise = 0);
    static std::string GetText(std::string_view key, std::string_view otherwise = {});

    static void SetInt(std::string_view key, int value);
    static void SetText(std::string_view key, std::string_view value);

    static bool HasKey(std::string_view key);
    static void DeleteKey(std::string_view key);
    static void DeleteAll();

    // Writes the file. The program does it when it is paused and when it ends. A failure is reported, and the next call
    // tries again.
    static void Save();

    static void Reset();  // for tests: the next use reads the file again
};

}  // namespace Corvane
