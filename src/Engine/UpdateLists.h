#pragma once

#include "Engine/HookList.h"

namespace Corvane {

// Which components the frame loop calls.
class UpdateLists {
public:
    static void Add(Component& component);
    static void Remove(Component& component);
    static HookList& Updates();
    static HookList& Animations();
    static HookList& LateUpdates();
    static void RunFirstFrameHooks();
    static void Reset();
};

}  // namespace Corvane
