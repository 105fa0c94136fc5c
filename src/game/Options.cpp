/*
 * Turns the command line into Options. Parse fills in the default data folder, declares every
 * option with its checks, lets CLI11 write the values straight into the struct, and at last makes
 * the paths absolute. Whatever is invalid, the window's size included, ends as a ParseError in one
 * place, where it becomes an exit status and an empty result.
 */
#include "game/Options.h"

#include <CLI/CLI.hpp>
#include <cstdio>
#include <cstdlib>

#include "Engine/SystemLanguage.h"

namespace Korrund {
namespace {

// An empty variable counts as one that isn't set. The last resort is a relative path, which Parse
// makes absolute as it does with the others.
std::filesystem::path DefaultDataFolder() {
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data) return std::filesystem::path(data) / "mirevale";
    if (const char* home = std::getenv("HOME"); home && *home)
        return std::filesystem::path(home) / ".local/share/mirevale";
    return "mirevale-data";
}

// Runs while the options are parsed, and writes into options even when the size is then refused;
// that does no harm, as Parse returns no options in this case.
void ReadWindowSize(const std::string& size, Options& options) {
    char more = 0;
    // The last conversion finds trailing text: "1080x1920" gives 2 and passes, "1080x1920p" gives
    // 3. At most five digits are read for each number, so neither can overflow: in "123456x900"
    // the 6 stands where an x is expected, which gives 1.
    const bool isSize = std::sscanf(size.c_str(), "%5dx%5d%c", &options.width, &options.height, &more) == 2;
    if (!isSize || std::min(options.width, options.height) < 100 || std::max(options.width, options.height) > 8000)
        throw CLI::ValidationError("--size", "write WIDTHxHEIGHT, each from 100 to 8000");
}

}  // namespace

std::optional<Options> Options::Parse(int argc, char** argv, int& status) {
    Options options;
    // Has to precede the declaration of --data, which captures the current value as the default
    // shown by --help.
    options.data = DefaultDataFolder();
    CLI::App app("Mirevale, a battle game.", "mirevale");
    app.add_option("--data", options.data, "Folder for what the game stores")->capture_default_str();
    app.add_option("--world", options.world,
                   "Folder of the simulated world; two games may share one. Default: in the data folder");
    app.add_option("--content", options.content, "Folder of packed content. Default: beside the program")
        ->check(CLI::ExistingDirectory);
    app.add_option("--steps", options.steps, "File with steps that lead the game, one a line")
        ->check(CLI::ExistingFile);
    app.add_option("--limit", options.limit, "Seconds that the steps may take")->capture_default_str();
    // The function is called within app.parse, so its ValidationError, which is a ParseError,
    // reaches the catch below.
    app.add_option_function<std::string>(
        "--size", [&](const std::string& size) { ReadWindowSize(size, options); },
        "Of the window, in pixels: 1080x1920");
    // A check returns the text of its complaint, and an empty text accepts the value.
    app.add_option("--language", options.language, "Of the device: en, ar, …")->check([](const std::string& code) {
        return LanguageOfCode(code) == SystemLanguage::Unknown ? "no language of the game" : "";
    });
    app.add_option("--link", options.link, "Start the game by a link into it, mirevale://…");
    app.add_flag("--returning", options.returning,
                 "Start as a player who has accepted the terms and knows the tutorial");
    app.add_flag("--fast", options.fast, "Run the game's clock as fast as the machine allows, by equal frames");
    app.add_option("--frame-rate", options.frameRate, "Frames in a second of the game's time, with --fast")
        ->capture_default_str()
        ->check(CLI::Range(10, 240));
    app.add_flag("--headless", options.headless, "Draw without a display");
    app.add_flag("--authoring", options.authoring, "Draw grids, areas and flows over the scenes");
    app.add_option("--view", options.view, "Show one scene of content/scenes, and build it again whenever it changes");
    app.add_flag_callback(
        "--gallery", [&] { options.view = "Gallery"; }, "Show the widgets of the theme");
    app.add_flag("--data-sheet", options.dataSheet, "Print what the game's data decides: leagues, cards, chests");
    app.add_flag("--check", options.check, "Print what is wrong with the game's content; status 1 when anything is");
    // The value may be left out: "--bot-match" alone means "Ranking". Without the option the
    // string stays empty, and no bots play a match.
    CLI::Option* botMatch = app.add_option("--bot-match", options.botMatch,
                                           "Let bots play a match and print its course: Ranked2vs2, FrogRain, …")
                                ->expected(0, 1)
                                ->default_str("Ranking");
    app.add_option("--seed", options.seed, "The same seed gives the same matches, or the same career");
    // Refused without --bot-match, as are --league and --bold.
    app.add_option("--count", options.count,
                   "Play so many matches and print what came of them, and what cards are worth")
        ->needs(botMatch)
        ->check(CLI::PositiveNumber);
    app.add_option("--league", options.league, "Play as one league does, from 1 on, and not as all in turn")
        ->needs(botMatch)
        ->check(CLI::PositiveNumber);
    app.add_flag("--bold", options.bold, "The first side leads its hero into its attacks, as many people do")
        ->needs(botMatch);
    // "--career" alone means one player, while careers stays 0 without the option.
    CLI::Option* career =
        app.add_option("--career", options.careers,
                       "Let bots play the first month of a new player, or of so many, and print what came of it")
            ->expected(0, 1)
            ->default_str("1")
            ->check(CLI::PositiveNumber);
    app.add_option("--days", options.days, "Play so many days of the career instead of a month, and print each month")
        ->needs(career)
        ->check(CLI::PositiveNumber);
    app.add_option("--battles", options.battles, "Battles on each of these days (4)")
        ->needs(career)
        ->check(CLI::PositiveNumber);
    // Has no "needs", since it serves both --bot-match and --career. The optional stays empty
    // unless a pace is given, which keeps "not given" apart from any number.
    app.add_option("--pace", options.pace,
                   "Seconds between two decisions: of both sides of a bot match, or of the new player (4.5)")
        ->check(CLI::Range(0.1, 60.0));
    try {
        app.parse(argc, argv);
    } catch (const CLI::ParseError& error) {
        // Prints the help or the complaint and returns the status: 0 for --help, which also
        // arrives as an exception, and another number for a mistake.
        status = app.exit(error);
        return std::nullopt;
    }
    // Makes relative paths absolute, because the data folder becomes the working directory.
    for (std::filesystem::path* path : {&options.data, &options.world, &options.content, &options.steps})
        if (!path->empty()) *path = std::filesystem::absolute(*path);
    return options;
}

}  // namespace Korrund
