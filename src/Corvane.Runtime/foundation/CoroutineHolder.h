#pragma once

#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "Engine/Component.h"
#include "Engine/Routine.h"

namespace Corvane {

class LoadingOperation;

// Runs operations and routines that belong to no object of a scene: the first step at once, then one a frame. It lives
// until the program ends. An exception is reported and ends the work.
class CoroutineHolder : public Component {
public:
    // A condition that is evaluated before each step. When it no longer holds, the work is dropped without its
    // callback, and the log gets the name: "TutorialAction.IsRunning".
    struct Check {
        std::string name;
        std::function<bool()> holds;
    };

    // Steps the operation until it is done. An operation that already runs only gets another callback.
    static void ExecuteOperation(std::shared_ptr<LoadingOperation> operation, std::function<void()> callback = {},
                                 Check check = {});
    // The returned handle stops the routine.
    static RoutineHandle ExecuteOperation(Routine routine, std::function<void()> callback = {}, Check check = {});
    // Calls back after a wait: Yield(Seconds(2), …).
    static void Yield(detail::Wait wait, std::function<void()> callback);

private:
    static CoroutineHolder& Instance();
    Routine RunOperation(std::shared_ptr<LoadingOperation> operation, Check check);

    // running operations with their callbacks
    std::unordered_map<const LoadingOperation*, std::vector<std::function<void()>>> running_;
};

}  // namespace Corvane
