/*
 * Keeps the list of console commands, and turns the text after a command's name into numbers,
 * items and words. RegisterCommand objects fill the list, All() reads it, and the argument readers
 * throw an Error with a text for the developer.
 */
#include "clientdll/Command.h"

#include <algorithm>
#include <cmath>

#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "base/ReadNumber.h"

namespace Korrund {
namespace {

std::vector<Command>& Commands() {
    // Created on first use, because registrations in other source files may run before this file's
    // own globals exist.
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
    if (const auto number = ReadNumber<double>(text)) return *number;
    throw Error("\"" + std::string(text) + "\" is not a number");
}

std::int64_t WholeNumberFrom(std::string_view text) {
    const double number = NumberFrom(text);
    // Up to 1e15, a double holds whole numbers exactly. NaN and infinity fail here too.
    if (number != std::floor(number) || std::abs(number) > 1e15)
        throw Error("\"" + std::string(text) + "\" is not a whole number");
    return static_cast<std::int64_t>(number);
}

EntityId ItemCalled(const std::string& word) {
    if (word.empty()) throw Error("an item is missing: give its name or id");
    if (std::isdigit(static_cast<unsigned char>(word[0]))) return static_cast<EntityId>(WholeNumberFrom(word));
    const std::string capital = static_cast<char>(std::toupper(static_cast<unsigned char>(word[0]))) + word.substr(1);
    for (const std::string& name : {word, capital, "card_" + word})
        if (const EntityId id = StaticDataManager::GetEntityIdFromName(name); IsSet(id)) return id;
    throw Error("the game's data has no item called " + word);
}

std::string TakeWord(std::string_view& arguments) {
    const bool isQuoted = arguments.starts_with('"');
    arguments.remove_prefix(isQuoted);
    const std::string word(arguments.substr(0, arguments.find(isQuoted ? '"' : ' ')));
    // For `"Old Toad" 3` the search starts at 9, behind the closing quote, and leaves `3`. With
    // nothing left, npos is cut to the size.
    arguments.remove_prefix(std::min(arguments.find_first_not_of(' ', word.size() + isQuoted), arguments.size()));
    return word;
}

}  // namespace Korrund
