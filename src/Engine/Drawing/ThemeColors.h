/*
 * Holds the named colours in a table that is fixed at compile time, and finds them by exact name.
 * The values stay packed numbers, so this header needs nothing from the drawing code;
 * Theme::ReadColor unpacks them into a Color.
 */
#pragma once

#include <cstdint>
#include <string_view>

namespace Corvane {

// The colours that screens and drawn pictures share. Screens ask Theme, which also reads "#rrggbb".
struct ThemeColor {
    std::string_view name;
    // The opacity must be written out: 0xffae21 without it would be read as red 0x00, green 0xff,
    // blue 0xae and opacity 0x21.
    std::uint32_t hex;  // 0xrrggbbaa
};

// Some values also stand in the plate table of Theme.cpp: amber-1, amber-2 and amber-3 are the
// top, bottom and lip of "button.primary". Nothing links the two, so a changed shade has to be
// changed in both.
inline constexpr ThemeColor themeColors[] = {
    // grounds, paper, text
    {"ink", 0x0a1f2cff},
    {"deep", 0x0f2d3dff},
    {"petrol", 0x174558ff},
    {"lagoon", 0x24707fff},
    {"mist", 0xa7d8ccff},
    {"night", 0x1a2350ff},
    {"paper", 0xfff4d9ff},
    {"paper-2", 0xf8e3b8ff},
    {"paper-3", 0xe3c48bff},
    {"paper-row", 0xfffbefff},
    {"on-dark", 0xfff6dfff},
    {"on-dark-2", 0xa9d2cfff},
    {"on-paper", 0x17323fff},
    {"on-paper-2", 0x5f6a62ff},
    {"on-amber", 0x4d2405ff},
    // actions: light, mid, lip
    {"amber-1", 0xffe27dff},
    {"amber-2", 0xffae21ff},
    {"amber-3", 0xbb5a0bff},
    {"teal-1", 0x4bc8b8ff},
    {"teal-2", 0x158a90ff},
    {"teal-3", 0x0a4a58ff},
    {"red-1", 0xff8466ff},
    {"red-2", 0xdc3a28ff},
    {"red-3", 0x7f1719ff},
    {"grey-1", 0x92a7aaff},
    {"grey-2", 0x708890ff},
    {"grey-3", 0x475e67ff},
    // sides and meanings
    {"own", 0x35d6c0ff},
    {"own-2", 0x148a8cff},
    {"enemy", 0xff6145ff},
    {"enemy-2", 0xb32a22ff},
    {"success", 0x4fcf74ff},
    {"success-2", 0x1f9950ff},
    {"warning", 0xffb52eff},
    {"danger", 0xf04a35ff},
    {"info", 0x56c4f0ff},
    {"alert-1", 0xff7a5cff},
    {"alert-2", 0xee3b2cff},
    // rarities: light, mid, dark
    {"common-1", 0xe2edb4ff},
    {"common-2", 0x8fb05aff},
    {"common-3", 0x42662fff},
    {"rare-1", 0x9fd2ffff},
    {"rare-2", 0x3e8ff2ff},
    {"rare-3", 0x1d4a9eff},
    {"epic-1", 0xdcb4ffff},
    {"epic-2", 0x9d58eeff},
    {"epic-3", 0x4f2899ff},
    {"unique-1", 0xffb0cdff},
    {"unique-2", 0xf2498eff},
    {"unique-3", 0x8f1d5bff},
    {"hero-1", 0xfff0adff},
    {"hero-2", 0xffb92aff},
    {"hero-3", 0xa9560cff},
    // currencies and counters: light, mid, dark
    {"gold-1", 0xfff0a3ff},
    {"gold-2", 0xffc22eff},
    {"gold-3", 0xb8690aff},
    {"gem-1", 0xc9f7ffff},
    {"gem-2", 0x4fcdf2ff},
    {"gem-3", 0x14689fff},
    {"token-1", 0xe9d5ffff},
    {"token-2", 0xb184f5ff},
    {"token-3", 0x5c34adff},
    {"energy-1", 0xf1ffb0ff},
    {"energy-2", 0xc2ee45ff},
    {"energy-3", 0x54821aff},
    {"xp-1", 0xc8fff0ff},
    {"xp-2", 0x3fdcc0ff},
    {"xp-3", 0x0f6f73ff},
    {"medal-1", 0xffe0c2ff},
    {"medal-2", 0xf79a56ff},
    {"medal-3", 0x9a4417ff},
};

// The pointer leads into the table itself and stays valid. Case counts in names.
constexpr const ThemeColor* FindThemeColor(std::string_view name) {
    for (const ThemeColor& color : themeColors)
        if (color.name == name) return &color;
    // Tells ReadColor to try the text as hex digits.
    return nullptr;
}

}  // namespace Corvane
