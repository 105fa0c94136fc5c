#pragma once

#include <functional>

#include "base/Namespaces.h"

namespace Corvane {

// Starts the mobile services. It must be ready before the other classes of this folder are used.
class AppManager {
public:
    static void Init(const std::function<void(bool succeeded)>& result);
    static bool Initialized();

    static void Reset();  // for tests: resets all classes of this folder
};

}  // namespace Corvane
