#pragma once

#include <exception>
#include <string>
#include <type_traits>

#include "clientdll/Connection.h"

// Shared by the exported functions. Each family of them (login, requests, matches, …) has a file. Every function runs
// in Guarded, so that no exception leaves the library.

namespace Korrund {

// The connection, which exists between AppStart and AppEnd; throws an Error outside.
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
        return "";  // texts must not be null
    else
        return std::invoke_result_t<Work>();
}

// Keeps a text alive for the front end, which copies it before its next call.
const char* Returned(std::string text);

}  // namespace Korrund
