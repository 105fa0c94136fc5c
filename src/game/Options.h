#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>

namespace Korrund {

// What the command line asks for: ./play --help
struct Options {
    std::filesystem::path data;     // where the game stores what it keeps
    std::filesystem::path world;    // where the simulated world is stored; empty: in the data folder
    std::filesystem::path content;  // what the game is shipped with, and its servers have; empty: beside the program
    std::filesystem::path steps;    // empty: nobody but the player leads the game
    std::string link;               // that the game is opened with; empty: none
    bool returning = false;
    int frameRate = 60;
    bool fast = false;
    bool headless = false;
    bool authoring = false;
    unsigned limit = 300;             // seconds of the wall clock that the steps may take
    int width = 1080, height = 1920;  // of the window
    std::string language;             // of the device, as two letters; empty: that of this machine
    std::string view;                 // instead of the game, one scene by its name
    // Instead of the game, a text for designers:
    bool dataSheet = false;
    bool check = false;
    // Instead of the game, bots that play each other:
    std::string botMatch;  // a type of match, or an event
    std::uint32_t seed = 1;
    int count = 1;        // from 2 on, only the sums of all matches are printed
    int league = 0;       // whose bots play, from 1 on; 0: those of all in turn
    int firstMonths = 0;  // of so many new players
    double pace = 4.5;    // seconds between two looks of theirs at the field

    // Nothing, with the status to end the program with, when there is nothing to start: --help or a mistake.
    static std::optional<Options> Parse(int argc, char** argv, int& status);
};

}  // namespace Korrund
