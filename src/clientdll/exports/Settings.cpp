#include <cstdlib>
#include <memory>

#include "clientdll/Callbacks.h"
#include "clientdll/Library.h"

using namespace Korrund;

REGISTER(SetWriteKeyValueFunction, DllWriteValueCallback, writeValue)
REGISTER(SetReadKeyValueFunction, DllReadValueCallback, readValue)

const char* GetKeyValue(const char* key) {
    return Guarded([&] {
        if (!key || !TheCallbacks().readValue) return Returned("");
        const std::unique_ptr<char, decltype(&std::free)> value(TheCallbacks().readValue(key), &std::free);
        return Returned(value ? value.get() : "");
    });
}
