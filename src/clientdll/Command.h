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

// A number that a command was given; an Error when it is something else.
double NumberFrom(std::string_view text);
std::int64_t WholeNumberFrom(std::string_view text);

// By its id or its name in the game's data. "gold" does for "Gold", "frog" for "card_frog".
EntityId ItemCalled(const std::string& word);

// Takes the first word off the arguments, or all between quotes: "Old Toad".
std::string TakeWord(std::string_view& arguments);

}  // namespace Korrund
