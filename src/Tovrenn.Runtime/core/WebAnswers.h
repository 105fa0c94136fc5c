#pragma once

#include <string>

#include "Engine/Routine.h"
#include "Engine/Task.h"

namespace Korrund {

// Sends a request to a web service; the result is the text of its response. The task faults after 15 seconds. With a
// `body`, which is JSON, it is a POST request, which requires https or this machine.
Task<std::string> AskWebService(const std::string& url, std::string body = {});

// Lets a routine wait for a task:
//
//     const Task<std::string> answer = AskWebService(url);
//     co_await Ended(answer);
//     Use(answer.Result());  // throws the task's error
template <class T>
Until Ended(const Task<T>& task) {
    return Until([task] { return task.IsCompleted(); });
}

}  // namespace Korrund
