#include "clientdll/Command.h"

#include <charconv>

#include "base/Error.h"

namespace Korrund {
namespace {

std::vector<Command>& Commands() {
    static std::vector<Command> commands;
    return commands;
}

}  // namespace

const std::vector<Command>& Command::All() {
    return Commands();
}

RegisterCommand::RegisterCommand(const char* name, const char* description,
                                 void (*run)(Connection&, std::string_view)) {
    Commands().push_back({name, description, run});
}

double NumberFrom(std::string_view text) {
    double number = 0;
    const auto [stopped, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || stopped != text.data() + text.size() || text.empty())
        throw Corvane::Error("\"" + std::string(text) + "\" is not a number");
    return number;
}

}  // namespace Korrund
