#pragma once

#include <map>
#include <string>
#include <vector>

#include "Tovrenn.Contract/clientdll.h"

namespace Korrund {

// Replaces the native client library in this program.
struct FakeLibrary {
    std::vector<std::string> calls;  // recorded calls of the relevant functions, with their first text argument
    bool accepts = true;
    std::map<std::string, std::string> document;  // nodes, indexed by path

    DllRpcCallback receive = nullptr;
    DllDocumentCallback changed = nullptr;
    DllReadValueCallback read = nullptr;
    DllWriteValueCallback write = nullptr;
};

extern FakeLibrary library;

// Resets both sides of the boundary and starts the library again.
void RestartLibrary();

// The exceptions reported since the last call of RestartLibrary().
extern std::vector<std::string> exceptions;

}  // namespace Korrund
