#pragma once

#include <string>

namespace Corvane {

// What this device is, for developers who look into a fault. Texts are empty and numbers 0 where it doesn't say.
struct DeviceInfo {
    std::string model, name, type;
    std::string operatingSystem, operatingSystemFamily;
    int systemMemory = 0;                                       // MB
    std::string graphicsName, graphicsVendor, graphicsVersion;  // of an open window
    int graphicsMemory = 0;                                     // MB
    std::string engineVersion;

    static DeviceInfo Read();
};

}  // namespace Corvane
