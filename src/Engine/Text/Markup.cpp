#include "Engine/Text/Markup.h"

#include <algorithm>
#include <array>
#include <optional>

#include "Engine/Drawing/Theme.h"
#include "base/ReadNumber.h"

namespace Corvane {
namespace {

constexpr std::string_view pictureCharacter = "\uFFFC";
constexpr std::size_t open = std::string::npos;

constexpr char escape = '\x1a';  // in front of a "<" that is no tag

constexpr InlineStyle styles[] = {
    {"Link", 0xffe27dff, 0xbb5a0bff, true},
};

std::optional<Color> ReadColor(std::string_view text) {
    return Theme::ReadColor(text == "red" ? "danger" : text == "green" ? "success" : text);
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

// Reads the tag's value into the part; returns false when it is invalid.
bool ReadValue(const Tag& tag, RichText::Part& part) {
    using enum RichText::Kind;
    switch (part.kind) {
        case Size: {
            if (!tag.value.ends_with('%')) return false;
            const int percent = ReadNumber<int>(tag.value.substr(0, tag.value.size() - 1)).value_or(0);
            part.scale = static_cast<float>(percent) / 100;
            return percent >= 10 && percent <= 400;
        }
        case Color: {
            const auto color = ReadColor(tag.value);
            part.color = color.value_or(Corvane::Color{});
            return color.has_value();
        }
        case Style:
        case Link:
            part.name = tag.value;
            return !tag.value.empty();
        case Bold:
            return tag.value.empty();
        case Picture: {
            const std::optional<int> picture = ReadNumber<int>(tag.value);
            part.picture = picture.value_or(0);
            return picture.has_value();
        }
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
        if (rich.text.ends_with(escape)) {
            rich.text.back() = '<';
            text.remove_prefix(1);
            continue;
        }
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

std::string EscapeMarkup(std::string_view text) {
    std::string escaped;
    for (const char byte : text) {
        if (byte == escape) continue;  // dropped: it would escape the next tag of the surrounding text
        if (byte == '<') escaped += escape;
        escaped += byte;
    }
    return escaped;
}

const InlineStyle* InlineStyle::Find(std::string_view name) {
    const auto found = std::ranges::find(styles, name, &InlineStyle::name);
    return found == std::end(styles) ? nullptr : found;
}

}  // namespace Corvane
