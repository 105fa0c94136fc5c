#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Geometry.h"

namespace Corvane {

// A text without its tags, and the parts that the tags describe.
struct RichText {
    enum class Kind { Size, Color, Style, Bold, Link, Picture };
    struct Part {
        Kind kind;
        std::size_t begin, end;  // bytes of `text`; inner parts stand behind those around them
        std::string name{};      // of a style, or the id of a link
        float scale = 1;         // factor of the text's size
        Color color{};
        int picture = 0;  // its single character in `text` is U+FFFC
    };

    std::string text;
    std::vector<Part> parts;
};

// <size=80%> <color=red> <color=#ffaa00> <style=Link> <link=id> <b>, each up to its end tag or the end of the text, and
// <sprite=6>. Whatever is none of these shows as it stands. Colours may also have the theme's names.
RichText ParseMarkup(std::string_view text);

// Escapes a player's text, so that its tags are shown as text when it is inserted into markup.
std::string EscapeMarkup(std::string_view text);

// A named look for parts of a text.
struct InlineStyle {
    std::string_view name;
    std::uint32_t onDark, onLight;  // 0xrrggbbaa
    bool underline;

    static const InlineStyle* Find(std::string_view name);  // null when there is none
};

}  // namespace Corvane
