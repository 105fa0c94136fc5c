// Builds the game's content from its sources. It is called by the build.
#include <fontconfig/fontconfig.h>

#include <CLI/CLI.hpp>
#include <cstdio>

#include "base/Files.h"
#include "content/Bundles.h"
#include "content/Countries.h"
#include "content/GameData.h"
#include "content/Pictures.h"
#include "content/Sounds.h"

// Runs the content steps that the command line asks for, in a fixed order: pictures, game data,
// sounds, country names, packing, sheet. A step is skipped when its option is absent, so one call
// can do a single step or all of them. The order matters because packing is given the folders that
// the picture and sound steps write to. An exception from a step ends the run with status 1, and
// the later steps don't happen.
int main(int argc, char** argv) {
    using namespace Corvane;
    PictureSources sources;
    std::filesystem::path pictures = ProgramFolder() / "content/pictures", fonts, sheet;
    std::filesystem::path soundRecipes, sounds;
    std::vector<std::filesystem::path> countries;
    std::filesystem::path data, gameData;
    bool strict = false;
    BundleSources packed;
    std::filesystem::path bundles;
    CLI::App options(
        "Makes the game's pictures and sounds from their recipes, shows which pictures there are, and packs all "
        "content.");
    options.add_option("--sheet", sheet, "draws all pictures with their names into this PNG");
    options.add_option("--pictures", pictures, "the folder of the drawn pictures; by default the game's");
    // The returned handle serves twice: other options name it in needs(), and after parsing it
    // tests true if the option was given.
    const auto recipes = options.add_option("--recipes", sources.recipes, "draws what changed in this folder");
    options.add_option("--silhouettes", sources.silhouettes, "icons.json of the package game-icons")->needs(recipes);
    options.add_option("--fonts", fonts, "the folder with the typefaces, for the logo")->needs(recipes);
    options.add_flag("--strict", strict, "ends with status 1 when a picture failed")->needs(recipes);
    options.add_option("--sound-recipes", soundRecipes, "plays what is in this folder");
    options.add_option("--sounds", sounds, "the folder of the played sounds; other files in it are deleted");
    options.add_option("--countries", countries, "writes their names into these files, each in its folder's language");
    options.add_option("--game-data", gameData, "the folder for the data that the game reads")
        ->needs(options.add_option("--data", data, "reads the data that designers write, the game's content/data"));
    const auto pack = options.add_option("--pack", packed.content, "packs this folder, the game's content/");
    options.add_option("--bundles", bundles, "the folder for what is packed; other files in it are deleted")
        ->needs(pack);
    options.add_option("--downloadable", packed.downloadable, "starts of the names of bundles that the game downloads")
        ->needs(pack);
    // Returns from main here after --help or a wrong command line, before any step has run.
    CLI11_PARSE(options, argc, argv);

    bool failed = false;
    try {
        if (*recipes) {
            // Null means fontconfig's current configuration. The typefaces are added for this
            // process only, and before any picture is drawn.
            FcConfigAppFontAddDir(nullptr, reinterpret_cast<const FcChar8*>(fonts.c_str()));
            // A reported line doesn't throw, so it only marks the run as failed and the steps
            // below still follow.
            MakePictures(sources, pictures, [&](const std::string& line) {
                std::fprintf(stderr, "%s\n", line.c_str());
                failed = true;
            });
        }
        if (!gameData.empty()) Korrund::MakeGameData(data, gameData);
        if (!soundRecipes.empty()) MakeSounds(soundRecipes, sounds);
        // The language is the name of the file's folder: out/de/names.xml asks for "de". If there
        // are no texts for it, the file still gets an empty root element.
        for (const std::filesystem::path& file : countries)
            WriteFile(file, CountryTexts(file.parent_path().filename().string()).value_or("<localisation/>"));
        if (*pack) {
            packed.pictures = pictures;
            packed.sounds = sounds;
            PackBundles(packed, bundles);
        }
        if (!sheet.empty()) MakeSheet(pictures, sheet);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "mirevale-content: %s\n", error.what());
        return 1;
    }
    // One reported picture gives 1 with --strict and 0 without it.
    return strict && failed ? 1 : 0;
}
