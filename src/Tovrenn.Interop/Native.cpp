#include "Tovrenn.Interop/Native.h"

#include <dlfcn.h>

#include <filesystem>

#include "base/Error.h"

namespace Korrund {
namespace {

void* OpenLibrary() {
    const auto beside = std::filesystem::read_symlink("/proc/self/exe").replace_filename("libclientdll.so");
    void* library = dlopen(beside.c_str(), RTLD_NOW | RTLD_LOCAL);
    if (!library) throw Error(std::string("clientdll: ") + dlerror());
    return library;
}

}  // namespace

[[gnu::weak]] void* FindNative(const char* function) {
    static void* const library = OpenLibrary();
    void* found = dlsym(library, function);
    if (!found) throw Error(std::string("clientdll has no function ") + function);
    return found;
}

}  // namespace Korrund
