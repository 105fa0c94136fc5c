#include "Engine/Text/TextLayout.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <optional>
#include <tuple>
#include <utility>

#include "Engine/Text/GlyphAtlas.h"
#include "Engine/Text/InlinePicture.h"
#include "Engine/Text/PangoFonts.h"

namespace Corvane {
namespace {

constexpr float slack = 0.5f;      // units of tolerance, so that a measured text fits into the size that it asked for
constexpr int smallestUsual = 75;  // percent down to which a text shrinks before it wraps
constexpr int smallestWord = 40;   // the same for a word that is longer than a line
constexpr int smallestLine = 50;   // the same for several words that would lose letters
constexpr int shrinkingStep = 5;
constexpr float pictureHeight = 1.2f;  // times the size of the type
// Times the size: the display face's own blanks are lost between outlined letters.
constexpr std::pair<std::string_view, float> widerBlanks[] = {{" ", 0.05f}, {"\u202f", 0.1f}};
constexpr float leaning = 0.14f;      // times the size: the display face's f reaches over the blank behind it
constexpr float pictureBelow = 0.2f;  // part of the picture's height below the baseline, which centres it on capitals

struct {
    PangoLayout* layout = nullptr;
    // Pango's attributes for whole texts, by line height and letter spacing: there are as many as the theme has styles.
    std::map<std::pair<float, float>, PangoAttrList*> attributes;
} shared;

constexpr float Factor(int percent) {
    return static_cast<float>(percent) / 100;
}

int ToPango(float fields) {
    return static_cast<int>(fields * PANGO_SCALE);
}

void Add(PangoAttrList* list, PangoAttribute* attribute, std::size_t begin, std::size_t end) {
    attribute->start_index = static_cast<guint>(begin);
    attribute->end_index = static_cast<guint>(end);
    pango_attr_list_insert(list, attribute);
}

PangoAttrList* AttributesOf(const TextStyle& style) {
    PangoAttrList*& list = shared.attributes[{style.lineHeight, style.spacing / style.size}];
    if (list) return list;
    list = pango_attr_list_new();
    pango_attr_list_insert(list,
                           pango_attr_line_height_new_absolute(ToPango(style.lineHeight * GlyphAtlas::FieldSize)));
    if (style.spacing != 0)
        pango_attr_list_insert(
            list, pango_attr_letter_spacing_new(ToPango(style.spacing / style.size * GlyphAtlas::FieldSize)));
    return list;
}

PangoRectangle PictureRoom(float scale, int picture) {
    const float high = pictureHeight * scale * GlyphAtlas::FieldSize;
    return {0, ToPango(TextLayout::PictureBelow(high) - high), ToPango(high * InlinePicture::Find(picture).aspect),
            ToPango(high)};
}

// Adds what changes the letters' places. Colours and links are applied later.
void AddPart(PangoAttrList* list, const RichText& text, const RichText::Part& part, const TextStyle& style) {
    using enum RichText::Kind;
    if (part.kind == Size) {
        const float height = style.lineHeight * part.scale * GlyphAtlas::FieldSize;
        Add(list, pango_attr_size_new_absolute(ToPango(part.scale * GlyphAtlas::FieldSize)), part.begin, part.end);
        Add(list, pango_attr_line_height_new_absolute(ToPango(height)), part.begin, part.end);
    }
    if (part.kind == Bold && style.face == TextFace::Body)
        Add(list, pango_attr_weight_new(PANGO_WEIGHT_BOLD), part.begin, part.end);
    if (part.kind == Picture) {
        float scale = 1;
        for (const RichText::Part& around : text.parts)
            if (around.kind == Size && around.begin <= part.begin && around.end >= part.end) scale = around.scale;
        const PangoRectangle room = PictureRoom(scale, part.picture);
        Add(list, pango_attr_shape_new(&room, &room), part.begin, part.end);
    }
}

bool HasBlanks(const std::string& text) {
    return std::ranges::any_of(widerBlanks,
                               [&](const auto& blank) { return text.find(blank.first) != std::string::npos; });
}

void WidenBlanks(PangoAttrList* list, const std::string& text, const TextStyle& style) {
    for (const auto& [blank, wider] : widerBlanks) {
        for (std::size_t at = text.find(blank); at != std::string::npos; at = text.find(blank, at + 1)) {
            const float more = at > 0 && text[at - 1] == 'f' ? wider + leaning : wider;
            const int spacing = ToPango((style.spacing / style.size + more) * GlyphAtlas::FieldSize);
            Add(list, pango_attr_letter_spacing_new(spacing), at, at + blank.size());
        }
    }
}

bool EndsPhrase(gunichar letter) {  // blanks, punctuation and hiragana
    return letter == ' ' || (letter >= 0x3000 && letter < 0x30a0) || (letter >= 0xff00 && letter < 0xff40);
}

bool IsKatakana(gunichar letter) {
    return letter >= 0x30a0 && letter < 0x3100;
}

// Where the last phrase of a Japanese or Korean paragraph begins. Such a text may break at any sign, but one or two
// would look lost on a line of their own. In Japanese a phrase begins where another sign follows hiragana, or with a
// polite お or ご before such a sign. Where none begins, the text breaks behind a word of katakana, not within it.
const char* LastPhrase(const char* begin, const char* end) {
    constexpr long fewest = 3, usual = 4, most = 8;
    const long limit = std::min(most, g_utf8_strlen(begin, end - begin) / 2);
    const auto isPolite = [](gunichar letter) { return letter == U'お' || letter == U'ご'; };
    const char *phrase = end, *fallback = g_utf8_offset_to_pointer(end, -std::min(usual, limit));
    gunichar first = 0;
    for (long signs = 1; signs <= limit; signs++) {
        phrase = g_utf8_prev_char(phrase);
        const gunichar next = std::exchange(first, g_utf8_get_char(phrase));
        const gunichar before = g_utf8_get_char(g_utf8_prev_char(phrase));
        const bool begins =
            EndsPhrase(first) ? isPolite(first) && !EndsPhrase(next) : EndsPhrase(before) && !isPolite(before);
        if (begins && signs >= fewest) return phrase;
        if (signs > 1 && IsKatakana(before) && !IsKatakana(first) && !EndsPhrase(first)) fallback = phrase;
    }
    return fallback;
}

void KeepLastPhrases(PangoAttrList* list, const char* text) {
    for (const char* begin = text; *begin;) {
        const char* end = strchrnul(begin, '\n');
        const char* phrase = LastPhrase(begin, end);
        Add(list, pango_attr_allow_breaks_new(FALSE), static_cast<std::size_t>(phrase - text),
            static_cast<std::size_t>(end - text));
        begin = *end ? end + 1 : end;
    }
}

}  // namespace

TextLayout::TextLayout(const RichText& text, const TextStyle& style)
    : fullScale_(style.size / GlyphAtlas::FieldSize / PANGO_SCALE), scale_(fullScale_) {
    if (!shared.layout) shared.layout = pango_layout_new(PangoFonts::Context());
    layout_ = shared.layout;
    const int length = static_cast<int>(text.text.size());
    if (g_utf8_validate(text.text.data(), length, nullptr)) {
        pango_layout_set_text(layout_, text.text.data(), length);
    } else {  // keeps the number of bytes, so that the parts' offsets stay valid
        std::string valid = text.text;
        const char* bad = valid.data();
        while (!g_utf8_validate(bad, valid.data() + valid.size() - bad, &bad)) valid[bad - valid.data()] = '?';
        pango_layout_set_text(layout_, valid.data(), length);
    }
    pango_layout_set_font_description(layout_, PangoFonts::Describe(style.face));
    PangoAttrList* attributes = AttributesOf(style);
    const bool hasNarrowBlanks = style.face == TextFace::Display && HasBlanks(text.text);
    // Kana, Chinese signs and Hangul begin with these bytes.
    const bool breaksAnywhere =
        std::ranges::any_of(text.text, [](char byte) { return byte >= '\xe3' && byte <= '\xed'; });
    if (text.parts.empty() && !hasNarrowBlanks && !breaksAnywhere) {
        pango_layout_set_attributes(layout_, attributes);
    } else {
        attributes = pango_attr_list_copy(attributes);
        if (hasNarrowBlanks) WidenBlanks(attributes, text.text, style);
        if (breaksAnywhere) KeepLastPhrases(attributes, pango_layout_get_text(layout_));
        for (const RichText::Part& part : text.parts) AddPart(attributes, text, part, style);
        pango_layout_set_attributes(layout_, attributes);
        pango_attr_list_unref(attributes);
    }
    Arrange(1, 0, 0);
}

void TextLayout::Wrap(float width) {
    Arrange(1, width, 0);
}

// With a height, lines that don't fit are cut off.
void TextLayout::Arrange(float shrunk, float width, float height, bool breaksWords) {
    shrunk_ = shrunk;
    scale_ = fullScale_ * shrunk;
    pango_layout_set_width(layout_, width > 0 ? static_cast<int>((width + slack) / scale_) : -1);
    pango_layout_set_wrap(layout_, breaksWords ? PANGO_WRAP_WORD_CHAR : PANGO_WRAP_WORD);
    pango_layout_set_ellipsize(layout_, height > 0 ? PANGO_ELLIPSIZE_END : PANGO_ELLIPSIZE_NONE);
    pango_layout_set_height(layout_, height > 0 ? static_cast<int>((height + slack) / scale_) : -1);
}

// A single line may be higher than its box, because the excess is only space around the letters.
bool TextLayout::FitsHeight(const TextBox& box) const {
    return pango_layout_get_line_count(layout_) == 1 || Size().y <= box.area.height + slack;
}

void TextLayout::Fit(const TextBox& box) {
    const float width = box.wrap ? box.area.width : 0;
    Arrange(1, width, 0, box.fit != TextFit::Shrink);
    if (box.fit == TextFit::Free || box.area.width <= 0) return;
    if (Size().x <= box.area.width + slack && FitsHeight(box)) return;
    if (box.fit == TextFit::Shrink)
        for (int percent = 100; percent >= smallestUsual; percent -= shrinkingStep) {
            Arrange(Factor(percent), width, 0, false);
            if (Size().x <= box.area.width + slack && FitsHeight(box)) return;
        }
    const bool oneLine = !box.wrap && box.fit == TextFit::Cut;
    const float size = box.wrap || oneLine ? shrunk_ : SizeForLine(box);
    Arrange(size, box.area.width, oneLine ? 1 : std::max(box.area.height, 1.0f));
}

// A long number shrinks further instead of wrapping, and a long name instead of losing letters.
float TextLayout::SizeForLine(const TextBox& box) {
    std::optional<int> forWords;  // largest size at which each word is whole
    for (int percent = smallestUsual; percent >= smallestWord; percent -= shrinkingStep) {
        Arrange(Factor(percent), box.area.width, 0, false);
        if (Size().x > box.area.width + slack) continue;
        if (!forWords) forWords = percent;
        if (percent < smallestLine) break;
        if (FitsHeight(box)) return Factor(percent);
    }
    return Factor(forWords.value_or(smallestUsual));
}

Vec2 TextLayout::Size() const {
    PangoRectangle logical;
    pango_layout_get_extents(layout_, nullptr, &logical);
    return {static_cast<float>(logical.width) * scale_, static_cast<float>(logical.height) * scale_};
}

Vec2 TextLayout::LineOrigin(PangoLayoutIter* at, const TextBox& box) const {
    PangoRectangle line;
    pango_layout_iter_get_line_extents(at, nullptr, &line);
    const PangoDirection own = pango_layout_line_get_resolved_direction(pango_layout_iter_get_line_readonly(at));
    float part = box.align == TextAlign::Center ? 0.5f : box.align == TextAlign::End ? 1 : 0;
    if (box.align == TextAlign::Natural ? own == PANGO_DIRECTION_RTL : Fonts::RightToLeft()) part = 1 - part;
    const float free = box.area.width - static_cast<float>(line.width) * scale_;
    const float below = box.place == TextPlace::Top ? 0 : box.place == TextPlace::Middle ? 0.5f : 1;
    return {box.area.x + free * part - static_cast<float>(line.x) * scale_,
            box.area.Top() - (box.area.height - Size().y) * below};
}

float TextLayout::PictureBelow(float height) {
    return height * pictureBelow;
}

void TextLayout::Reset() {
    g_clear_object(&shared.layout);
    for (const auto& [key, list] : shared.attributes) pango_attr_list_unref(list);
    shared.attributes.clear();
}

}  // namespace Corvane
