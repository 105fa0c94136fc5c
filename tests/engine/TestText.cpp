#include <gtest/gtest.h>

#include <chrono>

#include "Engine/Drawing/Painter.h"
#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Engine/Text/GlyphAtlas.h"
#include "Engine/Text/Label.h"
#include "Engine/Text/Typesetter.h"

using namespace Corvane;

namespace {

// Uses only the game's own fonts, so that installed fonts don't change the result.
class TextTest : public testing::Test {
protected:
    TextTest() { Fonts::Open({"bin/fonts/own"}); }
    ~TextTest() override {
        Fonts::SetLanguage("en");
        Fonts::Reset();
    }

    const TextPicture& LayOut(std::string_view text, const TextBox& box) {
        Typesetter::LayOut(ParseMarkup(text), style, box, picture);
        return picture;
    }
    static float Left(const TextPicture& picture) { return picture.bounds.x; }

    TextStyle style;
    TextPicture picture;
    GlyphAtlas::AtOnce atOnce;
};

const TextBox wide{.area = {0, 0, 1000, 300}};

TEST(Markup, DamagedTagsShowAsTheyStand) {
    const struct {
        std::string_view text, shown;
        std::size_t parts;
    } cases[] = {
        {"<size=80%>x</size>12 <sprite=6>", "x12 \uFFFC", 2},
        {"<style=\"Link\"><link=rules>the rules</link></style>", "the rules", 2},
        {"<size=120%>open to the end", "open to the end", 1},
        {"<size=80>a</size>", "<size=80>a</size>", 0},
        {"<sprite=>, <color=#12>, <foo> & </b>", "<sprite=>, <color=#12>, <foo> & </b>", 0},
        {"3 < 4 and <b>5 > 4</b>", "3 < 4 and 5 > 4", 1},
        {"<", "<", 0},
    };
    for (const auto& one : cases) {
        const RichText rich = ParseMarkup(one.text);
        EXPECT_EQ(rich.text, one.shown);
        EXPECT_EQ(rich.parts.size(), one.parts) << one.text;
    }
}

TEST(Markup, WhatPlayersWroteNeverCounts) {
    const RichText rich = ParseMarkup("<b>Leave " + EscapeMarkup("<size=400%>Big</size>\x1a") + "</b>?");
    EXPECT_EQ(rich.text, "Leave <size=400%>Big</size>?");
    EXPECT_EQ(rich.parts.size(), 1u);
}

TEST_F(TextTest, TextTooLongShrinksThenWrapsThenIsCutOff) {
    const Vec2 whole = Typesetter::Measure(ParseMarkup("Lanterns of the fen"), style);
    const TextBox line{.area = {0, 0, whole.x * 0.9f, whole.y}, .wrap = false};
    EXPECT_FLOAT_EQ(LayOut("Lanterns of the fen", line).scale, 0.9f);
    EXPECT_LE(picture.bounds.width, line.area.width + 1);

    const TextBox twoLines{.area = {0, 0, whole.x * 0.6f, whole.y * 2}, .wrap = false};
    LayOut("Lanterns of the fen", twoLines);
    EXPECT_FLOAT_EQ(picture.scale, 0.75f);
    EXPECT_NEAR(picture.bounds.height, whole.y * 1.5f, 1);
    const std::size_t all = picture.glyphs[0].quads.size();

    const Vec2 longWord = Typesetter::Measure(ParseMarkup("Lanterns"), style);
    LayOut("of the Lanterns", {.area = {0, 0, longWord.x * 0.83f, whole.y * 3}});
    EXPECT_FLOAT_EQ(picture.scale, 0.8f);  // the text shrinks instead of breaking a word

    const Vec2 number = Typesetter::Measure(ParseMarkup("12,500"), style);
    LayOut("12,500", {.area = {0, 0, number.x * 0.66f, whole.y * 3}, .wrap = false});
    EXPECT_NEAR(picture.scale, 0.65f, 0.01f);

    LayOut("Lanterns of the fen", {.area = {0, 0, whole.x * 0.505f, whole.y}, .wrap = false});
    EXPECT_FLOAT_EQ(picture.scale, 0.5f);  // a name shrinks further, too, before it loses letters
    EXPECT_EQ(picture.glyphs[0].quads.size(), all);

    const TextBox tooSmall{.area = {0, 0, whole.x * 0.3f, whole.y * 0.8f}, .wrap = false};
    LayOut("Lanterns of the fen", tooSmall);
    EXPECT_LE(picture.bounds.width, tooSmall.area.width + 1);
    EXPECT_LT(picture.glyphs[0].quads.size(), all);
}

TEST_F(TextTest, AJapaneseTextKeepsItsLastPhraseOnOneLine) {
    const float sign = Typesetter::Measure(ParseMarkup("あ"), style).x;
    for (const float signs : {9, 10, 11, 12, 13, 14}) {
        LayOut("余ったランタンが番人の宝箱を<link=end>満たしました。</link>", {.area = {0, 0, signs * sign, 500}});
        for (const Rect& area : picture.links.at(0).areas) EXPECT_EQ(area.y, picture.bounds.y) << signs;
        EXPECT_EQ(picture.scale, 1) << signs;
    }
    LayOut("<link=word>ダメージ</link>表示", {.area = {0, 0, 4.5f * sign, 500}});
    EXPECT_EQ(picture.links.at(0).areas.size(), 1u) << "a short text breaks beside its word";
}

TEST_F(TextTest, PiledUpAccentsStayInTheirLine) {
    std::string piled = "Mira";
    for (int i = 0; i < 250; i++) piled += "\u0301";
    const float size = style.size;
    for (const GlyphQuad& quad : LayOut(piled, wide).glyphs.at(0).quads) {
        EXPECT_LT(quad.area.Top(), picture.bounds.Top() + size);
        EXPECT_GT(quad.area.y, picture.bounds.y - size);
    }
    EXPECT_GT(picture.glyphs[0].quads.size(), 5u) << "the first accents are drawn";
}

TEST_F(TextTest, WhatATextWantsIsEnoughForIt) {
    for (const char* text : {"Collect", "Two words", "A sentence that is wrapped into some lines of text"}) {
        const Vec2 room = Typesetter::Measure(ParseMarkup(text), style, 300);
        LayOut(text, {.area = {0, 0, room.x, room.y}});
        EXPECT_EQ(picture.scale, 1) << text;
        EXPECT_NEAR(picture.bounds.height, room.y, 1) << text;
    }
}

TEST_F(TextTest, ALinkCanBeTappedOnEachOfItsLines) {
    LayOut("Read <link=rules>the long rules of the valley</link> first", {.area = {100, 50, 260, 400}});
    ASSERT_EQ(picture.links.size(), 1u);
    EXPECT_EQ(picture.links[0].id, "rules");
    ASSERT_GE(picture.links[0].areas.size(), 2u);
    EXPECT_GT(picture.links[0].areas[0].x, 150);  // after "Read "
    EXPECT_NEAR(picture.links[0].areas[1].x, 100, 1);
    EXPECT_LT(picture.links[0].areas[1].y, picture.links[0].areas[0].y);
}

TEST_F(TextTest, PicturesWithinATextArePainted) {
    picture.pictures.push_back({std::make_shared<Sprite>(), {10, 0, 20, 20}});
    Painting painting;
    Painter painter(painting);
    picture.Draw(painter);
    EXPECT_EQ(painting.Bounds().x, 10);
    EXPECT_EQ(painting.Bounds().Right(), 30);
}

TEST_F(TextTest, ReadingBeginsOnTheRightInArabic) {
    EXPECT_NEAR(Left(LayOut("12/30", wide)), 0, 1);
    Fonts::SetLanguage("ar");
    EXPECT_NEAR(LayOut("12/30", wide).bounds.Right(), 1000, 1);
    EXPECT_NEAR(LayOut("مرحبا بالعالم", wide).bounds.Right(), 1000, 1);
    EXPECT_EQ(picture.unknownGlyphs, 0);
    const std::vector<Typesetter::Caret> carets = Typesetter::Carets(ParseMarkup("مرحبا"), style, wide);
    ASSERT_EQ(carets.size(), 6u);
    EXPECT_GT(carets.front().place.x, carets.back().place.x);
}

TEST_F(TextTest, OutlinesComeBeforeLettersAndReachFurther) {
    style.outline = 3;
    style.drop = 2;
    style.outlineColor = {0, 0, 0, 1};
    LayOut("AB", wide);
    ASSERT_EQ(picture.glyphs.size(), 1u);
    const std::vector<GlyphQuad>& quads = picture.glyphs[0].quads;
    ASSERT_EQ(quads.size(), 6u);
    EXPECT_EQ(quads[0].grow, 3);
    EXPECT_EQ(quads[2].grow, 3);
    EXPECT_EQ(quads[4].grow, 0);
    EXPECT_FLOAT_EQ(quads[2].area.y - quads[0].area.y, 2);
    EXPECT_GT(quads[2].area.width, quads[4].area.width);
    style.outline = 100;
    LayOut("AB", wide);
    EXPECT_LT(picture.glyphs[0].quads[0].grow, picture.glyphs[0].quads[0].range / 2) << "beyond the field lies a box";
}

TEST_F(TextTest, UnknownCharactersAndBrokenBytesHaveAStandIn) {
    EXPECT_EQ(LayOut("a漢b", wide).unknownGlyphs, 1);  // the fonts for other scripts aren't loaded
    EXPECT_EQ(picture.glyphs[0].quads.size(), 3u);
    EXPECT_EQ(LayOut("a\xff\xfe\x62", wide).glyphs[0].quads.size(), 4u);
}

TEST(TextWithoutFonts, ShowsBars) {
    Fonts::Open({"no such folder"});
    TextPicture picture;
    Typesetter::LayOut(ParseMarkup("Hello"), {}, wide, picture);
    EXPECT_EQ(picture.unknownGlyphs, 5);
    ASSERT_FALSE(picture.glyphs.empty());
    EXPECT_EQ(picture.glyphs[0].quads.size(), 5u);
    Fonts::Reset();
}

TEST(NewGlyphs, ComeFromWorkersInOneOfTheNextFrames) {
    Fonts::Open({"bin/fonts/own"});
    SceneObject& object = Scenes::Persistent().AddObject("label");
    object.Place().AddRect();
    Label& label = object.Add<Label>();
    label.SetFit(TextFit::Free);
    label.SetWrap(false);
    label.SetText("The quick brown fox jumps over the lazy dog");
    EXPECT_FALSE(label.Picture().complete);
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!label.Picture().complete && std::chrono::steady_clock::now() < end) Engine::Frame(0);
    EXPECT_TRUE(label.Picture().complete);
    EXPECT_EQ(label.Picture().glyphs[0].quads.size(), 35u);
    Engine::Frame(0);  // the last one may have made letters, too
    label.SetText("Zigzag!");
    EXPECT_TRUE(label.Picture().complete) << "two new letters don't wait";
    Engine::Reset();
    Fonts::Reset();
}

}  // namespace
