#include <cstdlib>
#include <memory>

#include "clientdll/Callbacks.h"
#include "clientdll/Library.h"

using namespace Korrund;

void SetWriteKeyValueFunction(DllWriteValueCallback callback) {
    TheCallbacks().writeValue = callback;
}

void SetReadKeyValueFunction(DllReadValueCallback callback) {
    TheCallbacks().readValue = callback;
}

const char* GetKeyValue(const char* key) {
    return Guarded([&] {
        if (!key || !TheCallbacks().readValue) return Returned("");
        const std::unique_ptr<char, decltype(&std::free)> value(TheCallbacks().readValue(key), &std::free);
        return Returned(value ? value.get() : "");
    });
}
