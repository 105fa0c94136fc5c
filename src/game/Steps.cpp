/*
 * Reads a file of steps and helps to carry them out. Commands register themselves in one list, and
 * ParseSteps looks up each line's first word there, splits the rest into words and checks their
 * number, so mistakes of this kind show before any step runs. The two waiting routines test a
 * condition once a frame and fail with an Error when it takes too long.
 */
#include "game/Steps.h"

#include "Engine/Engine.h"
#include "base/Error.h"
#include "base/ReadNumber.h"
#include "game/inspect/Selector.h"

namespace Korrund {
namespace {

constexpr std::string_view blanks = " \t\r";
constexpr double longestWait = 30;  // seconds

// The list is created at its first use, so commands can register while static objects are still
// being constructed, in any order of files. A new entry may move the others, so pointers from Find
// hold only until the next registration.
std::vector<StepCommand>& Commands() {
    static std::vector<StepCommand> commands;
    return commands;
}

// Returns a part of the same text and no copy, so the text must outlive it.
std::string_view Trim(std::string_view text) {
    const std::size_t from = text.find_first_not_of(blanks);
    if (from == std::string_view::npos) return {};
    return text.substr(from, text.find_last_not_of(blanks) - from + 1);
}

// Splits at blanks outside of quotes: rows["Frog King"]/buy is one word.
void SplitWords(std::string_view text, Step& step) {
    while (!(text = Trim(text)).empty()) {
        const std::string_view start = text;
        std::optional<std::string> quoted;
        if (text[0] == '"') quoted = TakeQuoted(text);
        // Goes on to the next blank, but takes a quoted part as a whole, blanks included. If
        // anything follows the opening quoted part, its value is dropped: "Frog King" alone gives
        // the word without quotes, while "Frog King"/buy stays as written.
        for (; !text.empty() && blanks.find(text[0]) == blanks.npos; quoted.reset())
            text[0] == '"' ? void(TakeQuoted(text)) : text.remove_prefix(1);
        step.written.emplace_back(start.substr(0, start.size() - text.size()));
        step.words.push_back(quoted.value_or(step.written.back()));
    }
}

// Expects a text that is trimmed and not empty, as ParseSteps passes it.
Step ParseStep(std::string_view text) {
    const std::string_view name = text.substr(0, text.find_first_of(blanks));
    const StepCommand* command = StepCommand::Find(name);
    if (!command) throw Error("there is no step \"" + std::string(name) + "\"");
    Step step;
    step.text = text;
    step.rest = Trim(text.substr(name.size()));
    SplitWords(step.rest, step);
    // The name of the command isn't counted.
    if (step.words.size() < command->fewestWords || step.words.size() > command->mostWords)
        throw Error("\"" + command->name + "\" doesn't take " + std::to_string(step.words.size()) + " words");
    return step;
}

}  // namespace

const StepCommand* StepCommand::Find(std::string_view name) {
    for (const StepCommand& command : Commands())
        if (command.name == name) return &command;
    return nullptr;
}

// Only for steps that came from ParseStep, which has refused unknown names; the result of Find
// isn't tested here.
const StepCommand& StepCommand::Of(const Step& step) {
    return *Find(step.text.substr(0, step.text.find_first_of(blanks)));
}

RegisterStep::RegisterStep(StepCommand command) {
    Commands().push_back(std::move(command));
}

std::vector<Step> ParseSteps(std::string_view text) {
    std::vector<Step> steps;
    for (int line = 1; !text.empty(); line++) {
        const std::size_t end = text.find('\n');
        const std::string_view trimmed = Trim(text.substr(0, end));
        text.remove_prefix(end == std::string_view::npos ? text.size() : end + 1);
        // Skipped lines still count, so the numbers in messages match those of an editor.
        if (trimmed.empty() || trimmed[0] == '#') continue;
        try {
            steps.push_back(ParseStep(trimmed));
            steps.back().line = line;
        } catch (const Error& error) {
            throw Error("line " + std::to_string(line) + ": " + std::string(trimmed) + ": " + error.what());
        }
    }
    return steps;
}

// The lambda may refer to the parameters, because a coroutine keeps them until it ends.
// "otherwise" mustn't be empty, as WaitWhile takes an empty text for success.
Routine WaitUntil(std::function<bool()> reached, std::string otherwise) {
    Obstacle obstacle = [&] { return reached() ? "" : otherwise; };
    co_await WaitWhile(std::move(obstacle));
}

Routine WaitWhile(Obstacle obstacle) {
    const double end = Clock::RealTime() + longestWait;
    // Tests before the first wait, so a condition that already holds costs no frame. After 30
    // seconds of real time, the latest obstacle becomes the message.
    for (std::string found = obstacle(); !found.empty(); found = obstacle()) {
        if (Clock::RealTime() > end) throw Error(found);
        co_await NextFrame();
    }
}

double NumberIn(const std::string& word) {
    if (const auto number = ReadNumber<double>(word)) return *number;
    throw Error("\"" + word + "\" is no number");
}

}  // namespace Korrund
