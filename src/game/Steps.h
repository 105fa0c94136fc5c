#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Routine.h"

// A steps file leads the game through its screens, one step a line; '#' begins a comment line. All steps are listed in
// tests/journeys/README.md.
//
// A step is a routine, registered under the word that its lines start with. It ends when the step is done and throws
// an Error when it can't be:
//
//     Routine Sleep(Step step) { co_await Seconds(std::stod(step.words[0])); }
//     STEP("sleep", 1, 1, Sleep)

namespace Korrund {

struct Step {
    int line = 0;
    std::string text;                  // the whole line
    std::string rest;                  // the text behind the first word
    std::vector<std::string> words;    // the same, split into words; "two words" in quotes are one
    std::vector<std::string> written;  // the words with their quotes, as a Selector needs them
};

struct StepCommand {
    std::string name;
    std::size_t fewestWords, mostWords;
    Routine (*run)(Step step);

    static const StepCommand* Find(std::string_view name);
    static const StepCommand& Of(const Step& step);
};

// Parses a steps file. Throws an Error that names the first invalid line.
std::vector<Step> ParseSteps(std::string_view text);

// For steps that wait: ends when `reached` returns true, and throws `otherwise` after 30 seconds.
Routine WaitUntil(std::function<bool()> reached, std::string otherwise);
// The same with a function that returns the reason for waiting: ends when that is empty, or throws it.
using Obstacle = std::function<std::string()>;
Routine WaitWhile(Obstacle obstacle);
// Seconds between two searches through all scenes: one in each frame would take most of the time.
inline constexpr double lookEvery = 0.1;

Routine SaveShot(std::string file);  // saves a screenshot at the end of the frame

// Reads a numeric argument of a step.
double NumberIn(const std::string& word);

struct RegisterStep {
    explicit RegisterStep(StepCommand command);
};
#define STEP(name, fewestWords, mostWords, function) \
    static const ::Korrund::RegisterStep step##function({name, fewestWords, mostWords, function});

}  // namespace Korrund
