#pragma once

#include <string>
#include <vector>

#include "Engine/Component.h"
#include "Engine/Routine.h"
#include "game/Steps.h"

namespace Korrund {

// Runs steps one after the other, and ends the program after the last. A step that fails, an exception that nobody
// handled, and a game that ends before its steps do, end it with status 1.
class StepsRunner : public Corvane::Component {
public:
    StepsRunner(std::string file, std::vector<Step> steps) : file_(std::move(file)), steps_(std::move(steps)) {}

    void Created();
    void Update();
    void AppQuits();

    // Ends the program with status 1 after so many seconds of the wall clock, also when a frame hangs.
    static void LimitTime(unsigned seconds);

    // From now on an exception with these words in it is part of the journey.
    static void Expect(const std::string& words);

    int Status() const { return failed_ ? 1 : 0; }

private:
    Corvane::Routine Run();
    bool FailsByException();
    void Fail(const std::string& reason);

    std::string file_;
    std::vector<Step> steps_;
    std::size_t current_ = 0;
    bool failed_ = false;
    Corvane::RoutineHandle running_;
};

}  // namespace Korrund
