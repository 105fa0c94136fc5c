#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Geometry.h"

namespace Corvane {

// A text with what its tags said about parts of it.
struct RichText {
    enum class Kind { Size, Color, Style, Bold, Link, Picture };
    struct Part {
        Kind kind;
        std::size_t begin, end;  // bytes of `text`; inner parts stand behind those around them
        std::string name{};      // of a style; the id of a link
        float scale = 1;         // Size: times that of the whole text
        Color color{};
        int picture = 0;  // its single character in `text` is U+FFFC
    };

    std::string text;
    std::vector<Part> parts;
};

// <size=80%> <color=red> <color=#ffaa00> <style=Link> <link=id> <b>, each up to its end tag or the end of the text, and
// <sprite=6>. Whatever is none of these shows as it stands. Colours may also have the theme's names.
RichText ParseMarkup(std::string_view text);

// What players wrote, for a place in a text with markup: its tags will show as they stand.
std::string EscapeMarkup(std::string_view text);

// A look that a text gives to a part of it by name.
struct InlineStyle {
    std::string_view name;
    std::uint32_t onDark, onLight;  // 0xrrggbbaa
    bool underline;

    static const InlineStyle* Find(std::string_view name);  // null when there is none
};

}  // namespace Corvane
