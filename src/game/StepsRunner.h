#pragma once

#include <string>
#include <vector>

#include "Engine/Component.h"
#include "Engine/Routine.h"
#include "game/Steps.h"

namespace Korrund {

// Runs steps one after the other, and ends the program after the last. The exit status is 1 after a step that fails, an
// unhandled exception, or when the game ends before its steps.
class StepsRunner : public Component {
public:
    StepsRunner(std::string file, std::vector<Step> steps) : file_(std::move(file)), steps_(std::move(steps)) {}

    void Created();
    void Update();
    void AppQuits();

    // Ends the program with status 1 after that many seconds of real time, even if a frame hangs.
    static void LimitTime(unsigned seconds);

    // From now on an exception with this text doesn't fail the steps.
    static void Expect(const std::string& words);

    int Status() const { return failed_ ? 1 : 0; }

private:
    Routine Run();
    bool FailsByException();
    void Fail(const std::string& reason);

    std::string file_;
    std::vector<Step> steps_;
    std::size_t current_ = 0;
    bool failed_ = false;
    RoutineHandle running_;
};

}  // namespace Korrund
