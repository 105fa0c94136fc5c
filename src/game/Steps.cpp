#include "game/Steps.h"

#include <charconv>

#include "Engine/Engine.h"
#include "base/Error.h"

namespace Korrund {
namespace {

using Corvane::Error;

constexpr std::string_view blanks = " \t\r";
constexpr double longestWait = 30;  // seconds

std::vector<StepCommand>& Commands() {
    static std::vector<StepCommand> commands;
    return commands;
}

std::string_view Trim(std::string_view text) {
    const std::size_t from = text.find_first_not_of(blanks);
    if (from == std::string_view::npos) return {};
    return text.substr(from, text.find_last_not_of(blanks) - from + 1);
}

std::vector<std::string> SplitWords(std::string_view text) {
    std::vector<std::string> words;
    while (!(text = Trim(text)).empty()) {
        std::string& word = words.emplace_back();
        if (text[0] != '"') {
            word = text.substr(0, text.find_first_of(blanks));
            text.remove_prefix(word.size());
            continue;
        }
        std::size_t i = 1;
        for (; i < text.size() && text[i] != '"'; i++) {
            if (text[i] == '\\' && i + 1 < text.size()) i++;
            word += text[i];
        }
        if (i >= text.size()) throw Error("a quote isn't closed");
        text.remove_prefix(i + 1);
    }
    return words;
}

Step ParseStep(std::string_view text) {
    const std::string_view name = text.substr(0, text.find_first_of(blanks));
    const StepCommand* command = StepCommand::Find(name);
    if (!command) throw Error("there is no step \"" + std::string(name) + "\"");
    Step step;
    step.text = text;
    step.rest = Trim(text.substr(name.size()));
    step.words = SplitWords(step.rest);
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

RegisterStep::RegisterStep(StepCommand command) {
    Commands().push_back(std::move(command));
}

std::vector<Step> ParseSteps(std::string_view text) {
    std::vector<Step> steps;
    for (int line = 1; !text.empty(); line++) {
        const std::size_t end = text.find('\n');
        const std::string_view trimmed = Trim(text.substr(0, end));
        text.remove_prefix(end == std::string_view::npos ? text.size() : end + 1);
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

Corvane::Routine WaitUntil(std::function<bool()> reached, std::string otherwise) {
    const double end = Corvane::Clock::RealTime() + longestWait;
    while (!reached()) {
        if (Corvane::Clock::RealTime() > end) throw Error(otherwise);
        co_await Corvane::NextFrame();
    }
}

double NumberIn(const std::string& word) {
    double number = 0;
    const char* end = word.data() + word.size();
    const auto [stopped, error] = std::from_chars(word.data(), end, number);
    if (error != std::errc() || stopped != end) throw Error("\"" + word + "\" is no number");
    return number;
}

}  // namespace Korrund
