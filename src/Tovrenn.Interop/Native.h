#pragma once

#include "Tovrenn.Contract/clientdll.h"
#include "base/TextOf.h"

namespace Korrund {

// NATIVE(AppStart)("Data/") calls a function of the native library. It is looked up at the first call and kept; a
// library or function that can't be found is an Error at that call. Functions of ours that the library calls are handed
// over as NativeCallback<&Function> (NativeCallback.h).
#define NATIVE(function)                                                                                     \
    ([] {                                                                                                    \
        static const auto found = reinterpret_cast<decltype(&::function)>(::Korrund::FindNative(#function)); \
        return found;                                                                                        \
    }())

// Test programs define this function to replace the library.
void* FindNative(const char* function);

}  // namespace Korrund
