#include "Tovrenn.Interop/Native.h"

#include <dlfcn.h>

#include "base/Error.h"

namespace Korrund {
namespace {

void* OpenLibrary() {
    void* library = dlopen("libclientdll.so", RTLD_NOW | RTLD_LOCAL);  // found beside the program
    if (!library) throw Corvane::Error(std::string("clientdll: ") + dlerror());
    return library;
}

}  // namespace

[[gnu::weak]] void* FindNative(const char* function) {
    static void* const library = OpenLibrary();
    void* found = dlsym(library, function);
    if (!found) throw Corvane::Error(std::string("clientdll has no function ") + function);
    return found;
}

}  // namespace Korrund
