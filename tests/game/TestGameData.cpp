#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.StaticData/DataSheet.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "game/GameData.h"

namespace Korrund {
namespace {

// The front end loads entities when it needs them, while the offline game reads all files at once. Both must get the
// same data.
TEST(GameData, IsTheSameInPiecesAndWhole) {
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("mirevale-game-data-" + std::to_string(getpid()));
    const std::filesystem::path before = std::filesystem::current_path();
    std::filesystem::create_directories(folder);
    std::filesystem::current_path(folder);
    DllUtil::DllStart();
    ConnectGameData([](std::string_view, std::string_view key) { return std::string(key); });
    const auto sheet = [] { return DataSheet([](const std::string&) { return nullptr; }); };
    StaticDataManager::Init(0, 0);
    const std::string inPieces = sheet();
    StaticDataManager::InitFromFile(2);
    EXPECT_EQ(inPieces, sheet());
    EXPECT_GT(inPieces.size(), 10000u);
    StaticDataManager::Reset();
    DllUtil::DllEnd();
    std::filesystem::current_path(before);
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace Korrund
