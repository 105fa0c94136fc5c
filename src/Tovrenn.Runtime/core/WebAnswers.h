#pragma once

#include <string>

#include "Engine/Routine.h"
#include "Engine/Task.h"

namespace Korrund {

// Asks a web service and ends with the text of its answer: within 15 seconds, or the task is faulted. With a `body`,
// which is JSON, it is a POST request; that goes only where nobody else can read it.
Corvane::Task<std::string> AskWebService(const std::string& url, std::string body = {});

// For routines:
//
//     const Task<std::string> answer = AskWebService(url);
//     co_await Ended(answer);
//     Use(answer.Result());  // throws what it ended with
template <class T>
Corvane::Until Ended(const Corvane::Task<T>& task) {
    return Corvane::Until([task] { return task.IsCompleted(); });
}

}  // namespace Korrund
