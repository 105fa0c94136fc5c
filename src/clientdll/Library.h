#pragma once

#include <exception>
#include <string>
#include <type_traits>

#include "clientdll/Connection.h"

// What the exported functions stand on. A family of them (login, requests, matches, …) is one file; each function runs
// its work in Guarded: no exception leaves the library.

namespace Korrund {

// The connection between AppStart and AppEnd; an Error outside.
Connection& TheConnection();
bool IsStarted();

void ReportError(const std::exception& error);

template <class Work>
std::invoke_result_t<Work> Guarded(Work work) {
    try {
        return work();
    } catch (const std::exception& error) {
        ReportError(error);
    }
    if constexpr (std::is_same_v<std::invoke_result_t<Work>, const char*>)
        return "";  // texts are never null
    else
        return std::invoke_result_t<Work>();
}

// A text to return to the front end, which copies it before its next call.
const char* Returned(std::string text);

}  // namespace Korrund
