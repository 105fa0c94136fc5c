#include <gtest/gtest.h>

#include "Engine/Drawing/Pictures.h"
#include "base/Files.h"

namespace Corvane {
namespace {

TEST(Pictures, ShareTheTextureOfTheirPage) {
    const std::filesystem::path folder = testing::TempDir() + "pictures-of-test";
    Picture page{8, 4, std::vector<std::uint8_t>(8 * 4 * 4, 255)};
    WriteFile(folder / "page.png", page.ToPng());
    WriteFile(folder / "index.json", R"({"pages": [{"file": "page.png"}], "pictures": [
        {"name": "a/frog", "x": 4, "y": 0, "width": 2, "height": 1},
        {"name": "a/lost", "page": 7}, {"name": "b", "width": 8, "height": 4}]})");
    Pictures::Open(folder);
    Pictures::Prepare("b");
    const SpritePtr frog = Pictures::Find("A/Frog"), whole = Pictures::Find("b");
    EXPECT_EQ(frog->texture, whole->texture);
    EXPECT_EQ(frog->uv, (Rect{0.5f, 0.75f, 0.25f, 0.25f}));  // from the lower left corner
    EXPECT_EQ(frog->size, (Vec2{2, 1}));
    EXPECT_FALSE(Pictures::Has("a/lost"));
    EXPECT_TRUE(Pictures::Find("nobody")->texture);  // the stand-in
    std::filesystem::remove_all(folder);
    Pictures::Open(ProgramFolder() / "content/pictures");
}

TEST(Pictures, OfTheGameAreThere) {
    for (const char* name : {"card/frog", "chest/moonlit", "icon/gem", "valley/sky", "logo"})
        EXPECT_TRUE(Pictures::Has(name)) << name;
}

}  // namespace
}  // namespace Corvane
