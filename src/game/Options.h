#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>

namespace Korrund {

// The options of the command line: ./play --help
struct Options {
    std::filesystem::path data;     // folder in which the game stores its data
    std::filesystem::path world;    // folder of the simulated world; empty: in the data folder
    std::filesystem::path content;  // folder of the game's content, local and for download; empty: beside the program
    std::filesystem::path steps;    // file with steps; empty: only the player leads the game
    std::string link;               // link that the game is opened with; empty: none
    bool returning = false;
    int frameRate = 60;
    bool fast = false;
    bool headless = false;
    bool authoring = false;
    unsigned limit = 300;             // limit for the steps, in seconds of real time
    int width = 1080, height = 1920;  // size of the window
    std::string language;             // language of the device, as two letters; empty: that of this machine
    std::string view;                 // opens one scene of this name instead of the game
    // Print a text for designers instead of starting the game:
    bool dataSheet = false;
    bool check = false;
    // Let bots play matches instead of starting the game:
    std::string botMatch;  // a type of match, or the name of an event
    std::uint32_t seed = 1;
    int count = 1;      // number of matches; from 2 on, only statistics are printed
    int league = 0;     // league of the bots, from 1 on; 0: all in turn
    bool bold = false;  // the first side's hero follows his attacks, up to the other hero
    // Let bots play new players' first days instead of starting the game:
    int careers = 0;  // number of players
    int days = 30, battles = 4;
    // Seconds between two decisions of the bots, or of these players. Without it, bots play as simulated players do.
    std::optional<double> pace;

    // Returns nothing, and sets the program's exit status, for --help and for invalid options.
    static std::optional<Options> Parse(int argc, char** argv, int& status);
};

}  // namespace Korrund
