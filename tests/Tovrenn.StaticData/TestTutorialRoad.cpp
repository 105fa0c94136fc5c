/*
 * Damages the game's own data in one place at a time and expects the tutorial check to report
 * exactly that. CheckWith() puts a source between the files and the store that swaps a passage of
 * text while loading, so the files on disk stay as they are.
 */
#include <gmock/gmock.h>

#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/checks/DataChecker.h"
#include "tests/Places.h"

namespace Korrund {
namespace {

// The game's own data, with one passage changed wherever it stands.
std::vector<std::string> CheckWith(const std::string& passage, const std::string& instead) {
    const StaticDataSource written = StaticDataManager::FolderSource(Places::GameData());
    StaticDataManager::SetSource({.file = [&](const std::string& path) {
        std::optional<std::string> text = written.file(path);
        // Searching goes on behind the inserted text, so a replacement that contains the passage
        // isn't replaced again and the loop ends. A missing file stays missing.
        for (std::size_t at = 0; text && (at = text->find(passage, at)) != std::string::npos; at += instead.size())
            text->replace(at, passage.size(), instead);
        return text;
    }});
    StaticDataManager::InitFromFile(2);
    const std::vector<std::string> findings = CheckTutorial();
    // The source refers to locals of this function, so the store is reset before they go.
    StaticDataManager::Reset();
    return findings;
}

TEST(TutorialRoad, DataThatWouldStrandANewPlayerIsFound) {
    // The passages must match the data files character for character; if one no longer occurs
    // there, the data is checked unchanged. The first passage includes its comma, so that removing
    // it leaves valid JSON.
    const char* const cases[][3] = {
        {R"({"Item":1014,"amount":1},)", "", "three new cards"},
        {R"({"Item":82,"amount":1})", R"({"Item":9,"amount":1})", "a second copy"},
        {R"({"Item":82,"amount":1})", R"({"Item":82,"amount":3})", "a second upgrade"},
        {R"({"Item":51,"amount":30})", R"({"Item":51,"amount":19})", "the gold"},
        {R"("normal_cards":2,)", R"("normal_cards":3,)", "a first upgrade"},
        {R"({"Item":45,"amount":1})", R"({"Item":9,"amount":1})", "card 45"},
        {R"({"assetId":"Bunker"})", R"({"assetId":"Hut"})", "card 56"},
        {R"({"assetId":"chest02"})", R"({"assetId":"chest02","consumeCooldown":5})", "without waiting"},
        {R"({"Item":112,"amount":120})", R"({"Item":112,"amount":-100})", "a hero"},
    };
    for (const auto& [passage, instead, finding] : cases)
        EXPECT_THAT(CheckWith(passage, instead), testing::ElementsAre(testing::HasSubstr(finding))) << finding;
}

}  // namespace
}  // namespace Korrund
