#pragma once

#include <map>
#include <string>
#include <vector>

#include "Tovrenn.Contract/clientdll.h"

namespace Korrund {

// Answers for the native client library in this program.
struct FakeLibrary {
    std::vector<std::string> calls;  // of those functions whose calls matter here, with their first texts
    bool accepts = true;
    std::map<std::string, std::string> document;  // node by path

    DllRpcCallback receive = nullptr;
    DllDocumentCallback changed = nullptr;
    DllReadValueCallback read = nullptr;
    DllWriteValueCallback write = nullptr;
};

extern FakeLibrary library;

// Forgets everything on both sides of the boundary and starts the library anew.
void RestartLibrary();

// What has reached the exception sink since the last call of RestartLibrary.
extern std::vector<std::string> exceptions;

}  // namespace Korrund
