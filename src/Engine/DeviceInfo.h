#pragma once

#include <string>

#include "base/Namespaces.h"

namespace Corvane {

// Facts about this device for fault reports. Texts are empty and numbers 0 where the system doesn't tell.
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
