#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "Engine/Drawing/PictureIndex.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/Json.h"
#include "content/Blanks.h"
#include "content/Pictures.h"
#include "content/Shelves.h"
#include "content/Surface.h"

namespace Corvane {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TEST(Blanks, AreFilled) {
    const Values values{{"art", "frog"}, {"look", "rare"}, {"ground", "{mid}"}, {"dark", "#000000"}};
    const std::pair<const char*, const char*> cases[] = {
        {"no blank", "no blank"},
        {"a {art}, {art}", "a frog, frog"},
        {"{ink}", "#0a1f2c"},
        {"{light}", "#9fd2ff"},   // defined by the look
        {"{dark}", "#000000"},    // the recipe's own value has priority
        {"{ground}", "#3e8ff2"},  // a value may contain blanks, too
        {"{mix #ffffff 25 dark}", "#404040"},
    };
    for (const auto& [text, filled] : cases) EXPECT_EQ(FillBlanks(text, values), filled) << text;
    for (const char* wrong : {"{nobody}", "{art", "{mix light}", "{mix art 50 light}", "{mix light half dark}"})
        EXPECT_THROW(FillBlanks(wrong, values), Error) << wrong;
}

TEST(Shelves, HoldPiecesApart) {
    std::vector<Place> pieces;
    for (int i = 0; i < 300; i++) pieces.push_back({40 + i * 37 % 300, 30 + i * 53 % 400});
    const std::vector<PageSize> pages = PlaceOnShelves(pieces);
    ASSERT_GT(pages.size(), 1u);
    for (std::size_t i = 0; i < pieces.size(); i++) {
        const Place& a = pieces[i];
        const PageSize& page = pages[static_cast<std::size_t>(a.page)];
        EXPECT_TRUE(a.x >= 0 && a.y >= 0 && a.x + a.width <= page.width && a.y + a.height <= page.height);
        EXPECT_TRUE(page.width <= 2048 && page.height <= 2048);
        for (std::size_t j = 0; j < i; j++) {
            const Place& b = pieces[j];
            EXPECT_TRUE(a.page != b.page || a.x >= b.x + b.width || b.x >= a.x + a.width || a.y >= b.y + b.height ||
                        b.y >= a.y + a.height)
                << i << " and " << j;
        }
    }
}

class PicturesTest : public testing::Test {
protected:
    PicturesTest() {
        WriteFile(sources_.silhouettes, R"({"icons": {"block": {"body": "<path d=\"M0 0h512v512H0z\"/>"}}})");
        Write("shapes.xml", "<shapes><shape name='half'><path d='M0 0h256v512H0z'/></shape></shapes>");
        Write("templates/plain.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 20">
            <rect if="ground" width="40" height="20" fill="{ground}"/>
            <silhouette unless="empty" name="{art}" x="10" y="10" size="20" color="#ff0000"/>
            <rect each="{dots}" x="{each}" width="4" height="4" fill="#0000ff"/></svg>)");
        Write("a.xml", R"(<pictures folder="a" template="plain" dots=""><picture name="block half"/>
            <picture name="dotted" also="b/alias" empty="yes" ground="#00ff00" dots="20 30" width="80"/></pictures>)");
        Write("b.xml",
              R"(<pictures template="plain" dots="" alone="yes"><picture name="b/block" art="block"/></pictures>)");
    }
    ~PicturesTest() override { std::filesystem::remove_all(folder_); }

    void Write(const std::string& file, const std::string& text) { WriteFile(sources_.recipes / file, text); }

    std::vector<std::string> Make() {
        std::vector<std::string> lines;
        MakePictures(sources_, out_, [&](const std::string& line) { lines.push_back(line); });
        index_ = FromJson<PictureIndex>(ReadFile(out_ / "index.json").value());
        return lines;
    }

    // Returns the colour of a pixel as 0xaarrggbb; fails when the picture is missing.
    std::uint32_t Pixel(const std::string& name, int x, int y) {
        for (const PictureIndex::Entry& entry : index_.pictures)
            if (entry.name == name) {
                const std::string& file = index_.pages[static_cast<std::size_t>(entry.page)].file;
                const Surface page = Surface::LoadPng(out_ / file);
                cairo_surface_t* pixels = cairo_get_target(page.Context());
                const auto* row = cairo_image_surface_get_data(pixels) +
                                  static_cast<std::ptrdiff_t>(cairo_image_surface_get_stride(pixels)) * (entry.y + y);
                return reinterpret_cast<const std::uint32_t*>(row)[entry.x + x];
            }
        ADD_FAILURE() << "no picture " << name;
        return 0;
    }

    // Overwrites a page, to detect whether it is drawn again.
    void Mark(const std::string& file) { WriteFile(out_ / file, "marked"); }
    bool IsMarked(const std::string& file) { return ReadFile(out_ / file) == "marked"; }

    const std::filesystem::path folder_ =
        std::filesystem::temp_directory_path() / ("pictures-" + std::to_string(getpid()));
    const PictureSources sources_{folder_ / "recipes", folder_ / "icons.json"};
    const std::filesystem::path out_ = folder_ / "out";
    PictureIndex index_;
};

constexpr std::uint32_t red = 0xffff0000, green = 0xff00ff00, blue = 0xff0000ff;

TEST_F(PicturesTest, AreDrawnFromTheirRecipes) {
    EXPECT_THAT(Make(), IsEmpty());
    EXPECT_EQ(Pixel("a/block", 15, 10), red);
    EXPECT_EQ(Pixel("a/block", 25, 10), 0u);
    EXPECT_EQ(Pixel("a/half", 5, 10), red);
    EXPECT_EQ(Pixel("a/half", 15, 10), 0u);
    EXPECT_EQ(Pixel("a/dotted", 10, 10), green);  // twice the size
    EXPECT_EQ(Pixel("a/dotted", 44, 4), blue);
    EXPECT_EQ(Pixel("a/dotted", 54, 4), green);
    EXPECT_EQ(Pixel("b/alias", 64, 4), blue);
    EXPECT_EQ(Pixel("b/block", 15, 10), red);
}

TEST_F(PicturesTest, AreDrawnAgainOnlyWhenTheyChange) {
    Make();
    Mark("a.png");
    Mark("b-block.png");
    Make();
    EXPECT_TRUE(IsMarked("a.png") && IsMarked("b-block.png"));

    Write("shapes.xml", "<shapes><shape name='half'><path d='M0 0h512v256H0z'/></shape></shapes>");
    Make();
    EXPECT_TRUE(IsMarked("b-block.png"));
    EXPECT_EQ(Pixel("a/half", 15, 5), red);

    std::filesystem::remove(sources_.recipes / "b.xml");
    Make();
    EXPECT_FALSE(std::filesystem::exists(out_ / "b-block.png"));
}

TEST_F(PicturesTest, ARunThatWasCutShortIsNoHarm) {
    const std::string before = ReadFile(sources_.recipes / "shapes.xml").value(),
                      other = ReadFile(sources_.recipes / "b.xml").value();
    Make();
    Write("shapes.xml", "<shapes><shape name='half'><path d='M0 0h512v256H0z'/></shape></shapes>");
    Write("b.xml", "<pictures><pic");
    EXPECT_THROW(Make(), Error);  // throws after the first page was drawn
    Write("shapes.xml", before);
    Write("b.xml", other);
    Make();
    EXPECT_EQ(Pixel("a/half", 15, 5), 0u);
}

TEST_F(PicturesTest, OneThatFailsHasAStandIn) {
    Write("a.xml", R"(<pictures folder="a" template="plain" dots=""><picture name="block nobody"/>
        <picture name="bare" art="block" template="none"/></pictures>)");
    for (int time = 0; time < 2; time++) {  // the message is repeated until the recipe is corrected
        EXPECT_THAT(Make(), ElementsAre(HasSubstr("a/nobody: there is no silhouette \"nobody\""),
                                        HasSubstr("a/bare: there is no template")));
        EXPECT_EQ(Pixel("a/block", 15, 10), red);
        EXPECT_NE(Pixel("a/nobody", 15, 10), 0u);
    }
    Write("a.xml", "<pictures><pic");
    EXPECT_THROW(Make(), Error);
}

}  // namespace
}  // namespace Corvane
