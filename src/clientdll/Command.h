#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// A command of the developer console, registered under the word that it starts with:
//
//     void Seed(Connection& connection, std::string_view arguments)
//     COMMAND("seed", "N: chance takes the same course for the same N", Seed)
//
// It changes the world as a request does. An Error that it throws is what the developer reads.

#include "Tovrenn.StaticData/EntityId.h"

namespace Korrund {

class Connection;

struct Command {
    std::string name;
    std::string description;
    void (*run)(Connection& connection, std::string_view arguments);

    static const std::vector<Command>& All();
};

struct RegisterCommand {
    RegisterCommand(const char* name, const char* description, void (*run)(Connection&, std::string_view));
};

#define COMMAND(name, description, function) \
    static const ::Korrund::RegisterCommand command##function(name, description, function);

// Reads a numeric argument of a command; throws an Error for anything else.
double NumberFrom(std::string_view text);
std::int64_t WholeNumberFrom(std::string_view text);

// Finds an item by its id or its name in the game's data. "gold" finds "Gold", "frog" finds "card_frog".
EntityId ItemCalled(const std::string& word);

// Removes and returns the first word of the arguments, or a text in quotes: "Old Toad".
std::string TakeWord(std::string_view& arguments);

}  // namespace Korrund
