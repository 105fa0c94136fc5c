#pragma once

#include "clientdll/clientdll.h"

namespace Korrund {

// NATIVE(AppStart)("Data/") calls a function of the native library. It is looked up at the first call and kept; a
// library or function that can't be found is an Error at that call.
#define NATIVE(function)                                                                                     \
    ([] {                                                                                                    \
        static const auto found = reinterpret_cast<decltype(&::function)>(::Korrund::FindNative(#function)); \
        return found;                                                                                        \
    }())

void* FindNative(const char* function);

}  // namespace Korrund
