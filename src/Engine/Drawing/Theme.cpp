/*
 * Keeps the shared looks as tables of plain numbers and turns them into plates at the first
 * lookup. The looks for pressed, disabled, lit and half-changed plates are computed from a plate
 * as copies, so the shared ones stay as they were. Colours are looked up by name first and read as
 * hex digits after that. An unknown plate or colour comes back magenta, so that drawing can go on.
 */
#include "Engine/Drawing/Theme.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <string>
#include <vector>

#include "Engine/Drawing/ThemeColors.h"
#include "base/Blend.h"
#include "base/DebugLogger.h"
#include "base/ReadNumber.h"

namespace Corvane {
namespace {

using Hex = std::uint32_t;  // 0xrrggbbaa

// The last byte is the opacity: 0x80 makes plateShade about half transparent, and none is
// invisible.
constexpr Hex ink = 0x0a1f2cff, plateShade = 0x06141f80, none = 0;

// The table below fills this by position, so a field inserted or moved here shifts the values of
// its rows.
struct Row {
    std::string_view name;
    float radius;
    Hex top, bottom;
    float rim;
    Hex rimColor;
    float lip;
    Hex lipColor;
    float gloss, outline;
    Hex outlineColor;
    float shadowDown, shadowBlur;
    Hex shadowColor;
};

// Looks that don't fit these columns are added by name in MakePlates, so a renamed row can lose
// them without a warning. Off() also depends on the row "button.off".
constexpr Row rows[] = {
    // name              r   top          bottom      rim             lip              gloss out           shadow
    {"plain", 28, 0x21596bff, 0x143d4fff, 3, 0xffffff38, 0, none, 0, 5, ink, 8, 16, plateShade},
    {"panel", 40, 0x1f5668ff, 0x123a4bff, 3, 0x6fb6b566, 0, none, 0, 5, ink, 8, 16, plateShade},
    {"button.primary", 32, 0xffe27dff, 0xffae21ff, 4, 0xfffbe0ff, 12, 0xbb5a0bff, .38f, 5, ink, 8, 16, plateShade},
    {"button.secondary", 32, 0x4bc8b8ff, 0x158a90ff, 4, 0xd5fff2ff, 12, 0x0a4a58ff, .22f, 5, ink, 8, 16, plateShade},
    {"button.danger", 32, 0xff8466ff, 0xdc3a28ff, 4, 0xffd9c7ff, 12, 0x7f1719ff, .22f, 5, ink, 8, 16, plateShade},
    {"button.quiet", 32, 0x2f6d7dff, 0x1d5062ff, 4, 0x8fc4c4ff, 12, 0x0f3444ff, .1f, 5, ink, 8, 16, plateShade},
    {"button.off", 32, 0x92a7aaff, 0x708890ff, 4, 0xc0cfd0ff, 12, 0x475e67ff, .1f, 5, ink, 8, 16, 0x06141f40},
    {"icon-button", 28, 0x33788aff, 0x1b5366ff, 3, 0x9fd5d2ff, 9, 0x0d3445ff, .12f, 5, ink, 8, 16, plateShade},
    {"close", 26, 0xffffffff, 0xf8e3b8ff, 3, 0xffffffff, 8, 0xc79d57ff, 0, 5, ink, 8, 16, plateShade},
    {"plus", 16, 0xffe27dff, 0xffae21ff, 2, 0xfffbe0ff, 6, 0xbb5a0bff, .38f, 4, ink, 8, 16, plateShade},
    {"board.title", 36, 0x3b93a0ff, 0x1f6073ff, 4, 0xb9ece0ff, 10, 0x123f50ff, 0, 6, ink, 10, 20, plateShade},
    {"board.body", 56, 0x2b7484ff, 0x174a5dff, 4, 0x9fdcd4ff, 12, 0x0e3343ff, 0, 6, ink, 22, 50, 0x04101aa6},
    {"sheet", 38, 0xfff4d9ff, 0xf8e3b8ff, 6, 0x8a5a1733, 0, none, 0, 0, none, 3, 0, 0xffffff33},
    {"strap", 13, 0xffe796ff, 0xf2a024ff, 0, none, 6, 0xa8560c99, 0, 5, ink, 0, 0, none},
    {"row", 28, 0x266576ff, 0x1a4c5eff, 3, 0x7fc0bd66, 6, 0x0e3343ff, 0, 4, ink, 5, 8, 0x06141f55},
    {"row.paper", 28, 0xfffdf6ff, 0xfdf1d3ff, 3, 0xffffffff, 6, 0xe6c88fff, 0, 3, 0xdcbb7eff, 5, 8, 0x8a5a1730},
    {"row.me", 28, 0xffeaa6ff, 0xffcf5cff, 3, 0xfffbe0ff, 6, 0xe39a25ff, 0, 3, 0xc9770fff, 5, 8, 0x8a5a1730},
    {"row.ready", 32, 0xffe79aff, 0xf2a52eff, 3, 0xfffbe0ff, 6, 0xbb5a0bff, 0, 4, ink, 0, 44, 0xffb53c80},
    {"tab.on", 28, 0xfffaf0ff, 0xfff4d9ff, 3, 0xffffffff, 0, none, 0, 0, none, 0, 0, none},
    {"tab", 28, 0x2a6b7bff, 0x1a4d5fff, 3, 0x79b9b899, 0, none, 0, 0, none, 0, 0, none},
    {"segment.on", 24, 0xffe27dff, 0xffae21ff, 3, 0xfffbe0ff, 7, 0xbb5a0bff, 0, 4, ink, 0, 0, none},
    {"badge", 24, 0xff7a5cff, 0xee3b2cff, 2, 0xffd0c0ff, 0, none, .2f, 4, ink, 3, 5, plateShade},
    {"badge.new", 24, 0xf1ffb0ff, 0xc2ee45ff, 2, 0xffffffff, 0, none, .2f, 4, ink, 3, 5, plateShade},
    {"chip", 18, 0x123546ff, 0x0d2a39ff, 3, 0x6fb6b54d, 0, none, 0, 4, ink, 3, 5, plateShade},
    {"pill", 30, 0x12394bff, 0x1a5063ff, 0, none, 0, none, 0, 4, ink, 4, 8, plateShade},
    {"tooltip", 28, 0x14384aff, 0x0d2a39ff, 3, 0x6fb6b580, 0, none, 0, 4, 0xffcf6bff, 8, 16, plateShade},
    {"alert", 36, 0x17455aff, 0x0d2a39ff, 4, 0x7fd0c8ff, 0, none, 0, 5, ink, 14, 40, 0x04101acc},
    {"alert.error", 36, 0x17455aff, 0x0d2a39ff, 4, 0xff9a80ff, 0, none, 0, 5, ink, 14, 40, 0x04101acc},
    {"well", 18, 0x0b2533ff, 0x0b2533ff, 5, 0x04111a99, 0, none, 0, 0, none, 3, 0, 0xffffff1f},
    {"well.ready", 28, 0xffd877ff, 0xfff0b8ff, 5, 0xa8560c66, 0, none, 0, 0, none, 3, 0, 0xfffbe0ff},
    {"segments", 30, 0x0b2533ff, 0x0b2533ff, 5, 0x04111a99, 0, none, 0, 0, none, 3, 0, 0xffffff1f},
    {"medallion", 26, 0x4bc8b8ff, 0x158a90ff, 3, 0xffffff73, 0, none, 0, 4, ink, 0, 0, none},
    {"bar", 28, 0x0a2230ff, 0x0a2230ff, 5, 0x04111aff, 0, none, 0, 4, ink, 6, 0, 0xffffff14},
    {"field", 28, 0xfffdf6ff, 0xfffdf6ff, 6, 0x8a5a1729, 0, none, 0, 4, 0xcfa968ff, 0, 0, none},
    {"field.focus", 28, 0xfffdf6ff, 0xfffdf6ff, 6, 0x8a5a1729, 0, none, 0, 5, 0xffae21ff, 0, 0, 0xffae2140},
    {"field.error", 28, 0xfffdf6ff, 0xfffdf6ff, 6, 0x8a5a1729, 0, none, 0, 5, 0xf04a35ff, 0, 0, none},
    {"field.off", 28, 0xe9dcbdff, 0xe9dcbdff, 6, 0x8a5a1729, 0, none, 0, 4, 0xcfa968ff, 0, 0, none},
    {"toggle", 38, 0x6d8286ff, 0x6d8286ff, 6, 0x0a1f2c4d, 0, none, 0, 5, ink, 0, 0, none},
    {"toggle.on", 38, 0xffb52eff, 0xf08a12ff, 6, 0xa8560c80, 0, none, 0, 5, ink, 0, 0, none},
    {"knob", 30, 0xf2f4ecff, 0xc3cdc9ff, 3, 0xffffff38, 6, 0x7f9193ff, .3f, 4, ink, 8, 16, plateShade},
    {"knob.on", 30, 0xfffbe6ff, 0xffe38aff, 3, 0xffffff38, 6, 0xe09a25ff, .3f, 4, ink, 0, 26, 0xffe9a0ff},
};

// Three shades make a whole plate: light gives the top and the ring, mid the bottom, dark the lip.
struct BarFill {
    std::string_view name;
    Hex light, mid, dark;
};

// What fills a bar.
constexpr BarFill fills[] = {
    {"bar.xp", 0xc8fff0ff, 0x3fdcc0ff, 0x0f6f73ff},     {"bar.gold", 0xfff0a3ff, 0xffc22eff, 0xb8690aff},
    {"bar.energy", 0xf1ffb0ff, 0xc2ee45ff, 0x54821aff}, {"bar.medal", 0xffe0c2ff, 0xf79a56ff, 0x9a4417ff},
    {"bar.full", 0xc9ffc4ff, 0x4fcf74ff, 0x1f9950ff},   {"bar.own", 0xb6fff0ff, 0x35d6c0ff, 0x148a8cff},
    {"bar.enemy", 0xffc2b0ff, 0xff6145ff, 0xb32a22ff},
};

// The name is only a view. It stays valid because it points at a literal in the tables.
struct NamedPlate {
    std::string_view name;
    Plate plate;
};

std::vector<NamedPlate> MakePlates() {
    std::vector<NamedPlate> all;
    for (const Row& row : rows) {
        Plate plate;
        plate.radius = row.radius;
        plate.top = Color::FromHex(row.top), plate.bottom = Color::FromHex(row.bottom);
        plate.rim = row.rim, plate.rimColor = Color::FromHex(row.rimColor);
        plate.lip = row.lip, plate.lipColor = Color::FromHex(row.lipColor);
        plate.gloss = row.gloss;
        plate.outline = row.outline, plate.outlineColor = Color::FromHex(row.outlineColor);
        plate.shadow = {row.shadowDown, row.shadowBlur, 0, Color::FromHex(row.shadowColor)};
        if (row.name == "strap") plate.sideways = true;
        // The outline of this row is 4, so grow becomes -4 and follows the row if its outline
        // changes.
        if (row.name == "bar") plate.shadow.grow = -row.outline;
        // Both down and blur are 0 in this row, so grow alone sets how far its shadow reaches.
        if (row.name == "field.focus") plate.shadow.grow = 9;
        // Matches by prefix, to catch "tab" and "tab.on" alike. A new row whose name begins with
        // "tab" gets the flat foot too.
        if (row.name.starts_with("tab")) plate.footRadius = 0;
        all.push_back({row.name, plate});
    }
    // Fills differ only in their colours; gloss, rim, outline and shadow keep the defaults of
    // Plate. The radius equals that of the "bar" row that they fill, so change both together.
    // "bar.gold" runs from 0xfff0a3 to 0xffc22e, over a lip of 0xb8690a at 0.55 opacity.
    for (const BarFill& fill : fills) {
        Plate plate;
        plate.radius = 28;
        plate.top = Color::FromHex(fill.light), plate.bottom = Color::FromHex(fill.mid);
        plate.fade = 0.45f;
        plate.lip = 7, plate.lipColor = Color::FromHex(fill.dark).WithAlpha(0.55f);
        plate.ring = 3, plate.ringColor = Color::FromHex(fill.light).WithAlpha(0.6f);
        all.push_back({fill.name, plate});
    }
    return all;
}

}  // namespace

// The list is built once, at the first call, and not changed afterwards, so callers may keep the
// reference while the program runs. The search goes through the names in order, and the first
// match wins.
const Plate& Theme::FindPlate(std::string_view name) {
    static const std::vector<NamedPlate> plates = MakePlates();
    for (const NamedPlate& one : plates)
        if (one.name == name) return one.plate;
    LOG_WARNING("the theme has no plate " + std::string(name));
    static const Plate missing{.top = Color::FromHex(0xff00ffff), .bottom = Color::FromHex(0xff00ffff)};
    return missing;
}

// Gives an empty result for text that is neither a known name nor a # with six or eight digits
// after it.
std::optional<Color> Theme::ReadColor(std::string_view name) {
    if (const ThemeColor* color = FindThemeColor(name)) return Color::FromHex(color->hex);
    if (!name.starts_with('#') || (name.size() != 7 && name.size() != 9)) return {};
    // At most eight hex digits are left here, which just fit into 32 bits.
    const std::optional<Hex> hex = ReadNumber<Hex>(name.substr(1), 16);
    if (!hex) return {};
    // Six digits lack the opacity, so they move up a byte and get a solid one: "#ffae21" becomes
    // 0xffae21ff.
    return Color::FromHex(name.size() == 7 ? *hex << 8 | 255 : *hex);
}

Color Theme::FindColor(std::string_view name) {
    if (const std::optional<Color> color = ReadColor(name)) return *color;
    LOG_WARNING("the theme has no colour " + std::string(name));
    return Color::FromHex(0xff00ffff);
}

// Two thirds of the lip, rounded down to a whole number: 12 gives 8, 10 gives 6. A plate without a
// lip doesn't sink.
float Theme::PressDepth(const Plate& plate) {
    return std::floor(plate.lip * 2 / 3);
}

Plate Theme::Pressed(const Plate& plate) {
    Plate pressed = plate;
    // Caps the gloss without adding any: 0.38 drops to 0.12, while 0.1 stays.
    pressed.gloss = std::min(plate.gloss, 0.12f);
    pressed.rim = 0;
    // Takes off just what the element moves down, so the lower edge keeps its place: a lip of 12
    // moves by 8 and keeps 4.
    pressed.lip -= PressDepth(plate);
    // The shadow's colour stays, so a plate whose shadow is invisible doesn't gain one by being
    // pressed.
    pressed.shadow.down = 2, pressed.shadow.blur = 6;
    return pressed;
}

// Borrows only colours and gloss. The radius, the outline and the widths of rim and lip remain the
// plate's own, so disabling an element doesn't change its shape.
Plate Theme::Off(const Plate& plate) {
    const Plate& grey = FindPlate("button.off");
    Plate off = plate;
    off.top = grey.top, off.bottom = grey.bottom;
    off.rimColor = grey.rimColor, off.lipColor = grey.lipColor;
    off.gloss = grey.gloss;
    off.shadow.color = grey.shadow.color;
    return off;
}

Plate Theme::Between(const Plate& from, const Plate& to, float part) {
    const auto mix = [part](float a, float b) { return a + (b - a) * part; };
    // What isn't mixed below, such as radius, outline and shadow.grow, can't be seen to glide: it
    // jumps to the second look when part reaches 0.5.
    Plate plate = part < 0.5f ? from : to;
    plate.top = Blend(from.top, to.top, part), plate.bottom = Blend(from.bottom, to.bottom, part);
    plate.rim = mix(from.rim, to.rim), plate.rimColor = Blend(from.rimColor, to.rimColor, part);
    plate.lip = mix(from.lip, to.lip), plate.lipColor = Blend(from.lipColor, to.lipColor, part);
    // The lower limit matters only when part leaves 0 to 1: from 0.38 to 0, a part of 1.1 would
    // give -0.038. The blur below is held the same way.
    plate.gloss = std::max(mix(from.gloss, to.gloss), 0.0f);
    plate.shadow.down = mix(from.shadow.down, to.shadow.down);
    plate.shadow.blur = std::max(mix(from.shadow.blur, to.shadow.blur), 0.0f);
    plate.shadow.color = Blend(from.shadow.color, to.shadow.color, part);
    return plate;
}

// The glow takes the place of the plate's shadow, centred and with a wide blur. Calling Pressed()
// on the result cuts that blur from 70 to 6 but keeps the glow's colour.
Plate Theme::Lit(const Plate& plate) {
    Plate lit = plate;
    lit.shadow = {0, 70, 0, Color::FromHex(0xffb53c9e)};
    return lit;
}

}  // namespace Corvane
