/*
 * Checks that pictures named in an index are found as parts of shared page textures, even before
 * the page's file has come. The collection is one for the whole program, so a test that opens
 * another index opens the game's own again at the end, and the last test relies on that.
 */
#include <gtest/gtest.h>
#include <unistd.h>

#include "Engine/Drawing/Pictures.h"
#include "Engine/Engine.h"
#include "base/Files.h"

namespace Corvane {
namespace {

TEST(Pictures, ShareTheTextureOfTheirPage) {
    const std::filesystem::path folder = testing::TempDir() + "pictures-of-test-" + std::to_string(getpid());
    Picture page{8, 4, std::vector<std::uint8_t>(8 * 4 * 4, 255)};
    WriteFile(folder / "page.png", page.ToPng());
    // The entry a/lost names page 7 of an index with one page, so it can't be found later.
    WriteFile(folder / "index.json", R"({"pages": [{"file": "page.png", "width": 8, "height": 4}], "pictures": [
        {"name": "a/frog", "x": 4, "y": 0, "width": 2, "height": 1},
        {"name": "a/lost", "page": 7}, {"name": "b", "width": 8, "height": 4}]})");
    Pictures::Open(folder);
    Pictures::Prepare("b");
    const SpritePtr frog = Pictures::Find("A/Frog"), whole = Pictures::Find("b");
    EXPECT_EQ(frog->texture, whole->texture);
    // The frog is 1 high at the top of a page of 4, so its lower edge is at (4 − 1) / 4 = 0.75.
    EXPECT_EQ(frog->uv, (Rect{0.5f, 0.75f, 0.25f, 0.25f}));  // measured from the lower left corner
    EXPECT_EQ(frog->size, (Vec2{2, 1}));
    EXPECT_FALSE(Pictures::Has("a/lost"));
    EXPECT_TRUE(Pictures::Find("nobody")->texture);  // the stand-in
    std::filesystem::remove_all(folder);
    Pictures::Open(ProgramFolder() / "content/pictures");
}

// A picture can be shown before its file has been loaded. Its pixels follow later.
TEST(Pictures, AppearWhenTheirFileHasCome) {
    // Keeps the loader's callback, so the test decides when the file comes.
    std::function<void(Pictures::Read)> arrives;
    Pictures::Open(R"({"pages": [{"file": "page.png", "width": 8, "height": 4}], "pictures": [{"name": "b"}]})",
                   [&](const std::string&, const auto& ready) { arrives = ready; });
    Pictures::Prepare("b");
    EXPECT_FALSE(Pictures::IsReady("b"));
    const SpritePtr shown = Pictures::Find("b");
    EXPECT_EQ(shown->texture->Size(), (Vec2{8, 4}));
    // The sprite already shown keeps its texture; a new version tells that the pixels in it have
    // changed.
    const std::uint32_t before = shown->texture->Version();
    arrives([] { return Picture{8, 4, std::vector<std::uint8_t>(8 * 4 * 4, 255)}.ToPng(); });
    while (!Pictures::IsReady("b")) Engine::Frame(0);
    EXPECT_NE(shown->texture->Version(), before);
    Engine::Reset();
    Pictures::Open(ProgramFolder() / "content/pictures");
}

TEST(Pictures, OfTheGameAreThere) {
    for (const char* name : {"card/frog", "chest/moonlit", "icon/gem", "valley/sky", "logo"})
        EXPECT_TRUE(Pictures::Has(name)) << name;
}

}  // namespace
}  // namespace Corvane
