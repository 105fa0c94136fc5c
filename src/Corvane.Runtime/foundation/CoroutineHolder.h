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

// Runs operations and routines that belong to no object of a scene: one step at once, then one a frame. It lives until
// the program ends. What throws is reported and counts as ended.
class CoroutineHolder : public Component {
public:
    // Work goes on only while the check holds; it is asked before each step. When it no longer does, the work is
    // dropped without its callback, and the log gets the name: "TutorialAction.IsRunning".
    struct Check {
        std::string name;
        std::function<bool()> holds;
    };

    // Steps the operation until it is done. One that runs already isn't started again: it only gets the callback.
    static void ExecuteOperation(std::shared_ptr<LoadingOperation> operation, std::function<void()> callback = {},
                                 Check check = {});
    // Whoever the routine belongs to stops it with the handle.
    static RoutineHandle ExecuteOperation(Routine routine, std::function<void()> callback = {}, Check check = {});
    // Calls back after a wait: Yield(Seconds(2), …).
    static void Yield(detail::Wait wait, std::function<void()> callback);

private:
    static CoroutineHolder& Instance();
    Routine RunOperation(std::shared_ptr<LoadingOperation> operation, Check check);

    std::unordered_map<const LoadingOperation*, std::vector<std::function<void()>>> running_;  // with who waits
};

}  // namespace Corvane
