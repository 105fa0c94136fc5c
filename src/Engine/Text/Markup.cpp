#include "Engine/Text/Markup.h"

#include <array>
#include <charconv>
#include <map>

namespace Corvane {
namespace {

constexpr std::string_view pictureCharacter = "\uFFFC";
constexpr std::size_t open = std::string::npos;

std::map<std::string, InlineStyle, std::less<>>& Styles() {
    static std::map<std::string, InlineStyle, std::less<>> styles;
    return styles;
}

template <class Number>
bool ReadNumber(std::string_view text, Number& number, int base = 10) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, base);
    return error == std::errc() && end == text.data() + text.size();
}

struct Tag {
    std::string_view name, value;
    bool closes = false;
};

Tag ReadTag(std::string_view inside) {
    Tag tag;
    if (inside.starts_with('/')) {
        tag.closes = true;
        inside.remove_prefix(1);
    }
    const std::size_t equals = inside.find('=');
    tag.name = inside.substr(0, equals);
    if (equals != inside.npos) tag.value = inside.substr(equals + 1);
    if (tag.value.size() >= 2 && tag.value.front() == '"' && tag.value.back() == '"')
        tag.value = tag.value.substr(1, tag.value.size() - 2);
    return tag;
}

std::optional<RichText::Kind> KindOf(std::string_view name) {
    using enum RichText::Kind;
    constexpr std::array<std::pair<std::string_view, RichText::Kind>, 6> kinds{
        {{"size", Size}, {"color", Color}, {"style", Style}, {"b", Bold}, {"link", Link}, {"sprite", Picture}}};
    for (const auto& [known, kind] : kinds)
        if (known == name) return kind;
    return {};
}

// Fills the part from the tag's value; false when that makes no sense.
bool ReadValue(const Tag& tag, RichText::Part& part) {
    using enum RichText::Kind;
    switch (part.kind) {
        case Size: {
            int percent = 0;
            if (!tag.value.ends_with('%') || !ReadNumber(tag.value.substr(0, tag.value.size() - 1), percent))
                return false;
            part.scale = static_cast<float>(percent) / 100;
            return percent >= 10 && percent <= 400;
        }
        case Color: {
            const auto color = ParseColor(tag.value);
            part.color = color.value_or(Corvane::Color{});
            return color.has_value();
        }
        case Style:
        case Link:
            part.name = tag.value;
            return !tag.value.empty();
        case Bold:
            return tag.value.empty();
        case Picture:
            return ReadNumber(tag.value, part.picture);
    }
    return false;
}

bool Close(RichText& rich, RichText::Kind kind) {
    for (auto part = rich.parts.rbegin(); part != rich.parts.rend(); ++part)
        if (part->kind == kind && part->end == open) {
            part->end = rich.text.size();
            return true;
        }
    return false;
}

bool Apply(RichText& rich, const Tag& tag) {
    const auto kind = KindOf(tag.name);
    if (!kind) return false;
    if (tag.closes) return Close(rich, *kind);
    RichText::Part part{*kind, rich.text.size(), open};
    if (!ReadValue(tag, part)) return false;
    if (*kind == RichText::Kind::Picture) {
        rich.text += pictureCharacter;
        part.end = rich.text.size();
    }
    rich.parts.push_back(std::move(part));
    return true;
}

}  // namespace

RichText ParseMarkup(std::string_view text) {
    RichText rich;
    rich.text.reserve(text.size());
    while (!text.empty()) {
        const std::size_t begin = text.find('<');
        rich.text += text.substr(0, begin);
        if (begin == text.npos) break;
        text.remove_prefix(begin);
        const std::size_t end = text.find('>');
        if (end != text.npos && Apply(rich, ReadTag(text.substr(1, end - 1)))) {
            text.remove_prefix(end + 1);
        } else {
            rich.text += '<';
            text.remove_prefix(1);
        }
    }
    for (RichText::Part& part : rich.parts)
        if (part.end == open) part.end = rich.text.size();
    return rich;
}

std::optional<Color> ParseColor(std::string_view text) {
    constexpr std::array<std::pair<std::string_view, std::uint32_t>, 8> names{{{"red", 0xf04a35ff},
                                                                               {"green", 0x4fcf74ff},
                                                                               {"blue", 0x56c4f0ff},
                                                                               {"yellow", 0xffe27dff},
                                                                               {"orange", 0xffb52eff},
                                                                               {"white", 0xffffffff},
                                                                               {"grey", 0x92a7aaff},
                                                                               {"black", 0x0a1f2cff}}};
    std::uint32_t rgba = 0;
    bool known = false;
    for (const auto& [name, value] : names)
        if (name == text) {
            rgba = value;
            known = true;
        }
    if (text.starts_with('#') && (text.size() == 7 || text.size() == 9)) {
        known = ReadNumber(text.substr(1), rgba, 16);
        if (text.size() == 7) rgba = rgba << 8 | 0xff;
    }
    if (!known) return {};
    const auto part = [rgba](int shift) { return static_cast<float>(rgba >> shift & 0xff) / 255; };
    return Color{part(24), part(16), part(8), part(0)};
}

void InlineStyle::Set(std::string_view name, const InlineStyle& style) {
    Styles().insert_or_assign(std::string(name), style);
}

const InlineStyle* InlineStyle::Find(std::string_view name) {
    const auto found = Styles().find(name);
    return found == Styles().end() ? nullptr : &found->second;
}

}  // namespace Corvane
