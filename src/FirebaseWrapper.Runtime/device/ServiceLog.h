#pragma once

#include <string_view>

#include "base/Namespaces.h"

namespace Corvane {

// Writes what real services would send to their providers into services.log in the data folder, one entry a line.
//
//     2024-03-05 15:04:12.345 analytics match_cancel {"waited_time": 3.25}
//
// For any thread.
class ServiceLog {
public:
    static constexpr const char* File = "services.log";

    static void Write(std::string_view service, std::string_view text);
    static void Reset();  // for tests: the next entry opens the file anew
};

}  // namespace Corvane
