#pragma once

#include <functional>

namespace Corvane {

// The mobile services as a whole: no other facade of this folder starts before them.
class AppManager {
public:
    static void Init(const std::function<void(bool succeeded)>& result);
    static bool Initialized();

    static void Reset();  // for tests: forgets what all facades of this folder know
};

}  // namespace Corvane
