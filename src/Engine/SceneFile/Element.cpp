/*
 * Keeps the registry of components and attributes that a scene file can name, and reads their
 * values from text. ELEMENT lines fill it through AddElementKind while static objects are
 * constructed; later a lookup by name yields the kind, and its Find the setter for a value. The
 * setters made in the header call the FromText overloads here, which report unusable text by
 * returning false.
 */
#include "Engine/SceneFile/Element.h"

#include <deque>
#include <map>

#include "Engine/Drawing/Theme.h"
#include "Engine/SceneFile/ElementAttributes.h"
#include "base/Error.h"
#include "base/ReadNumber.h"

namespace Corvane {
namespace {

struct Elements {
    // A deque, because adding to its end moves no element: `byName` and each Element keep
    // addresses of the kinds.
    std::deque<ElementKind> kinds;
    std::map<std::string, ElementKind*, std::less<>> byName;
    std::map<std::string, std::function<bool(SceneObject&, std::string_view)>, std::less<>> attributes;
};

Elements& AllElements() {
    // Made at the first call, because the registering objects are statics of several source files,
    // whose order of construction isn't fixed.
    static Elements elements;
    return elements;
}

template <class T>
bool Read(std::string_view text, T& value) {
    const std::optional<T> number = ReadNumber<T>(text);
    // On failure the caller's value stays as it was.
    if (number) value = *number;
    return number.has_value();
}

// Reads exactly N numbers separated by one or more spaces. For a Vec2, "10 5 " is accepted, but
// "10 5 3" leaves " 3" over and fails. Numbers before the failing one have already been stored.
template <std::size_t N>
bool ReadNumbers(std::string_view text, float* const (&values)[N]) {
    for (std::size_t i = 0; i < N; i++) {
        while (text.starts_with(' ')) text.remove_prefix(1);
        const std::string_view word = text.substr(0, text.find(' '));
        if (!Read(word, *values[i])) return false;
        text.remove_prefix(word.size());
    }
    return text.find_first_not_of(' ') == std::string_view::npos;
}

}  // namespace

bool FromText(std::string_view text, bool& value) {
    // Only the exact words count; any other text returns false and leaves the value false.
    value = text == "true";
    return value || text == "false";
}
bool FromText(std::string_view text, int& value) {
    return Read(text, value);
}
bool FromText(std::string_view text, unsigned& value) {
    return Read(text, value);
}
bool FromText(std::string_view text, std::uint64_t& value) {
    return Read(text, value);
}
bool FromText(std::string_view text, float& value) {
    return Read(text, value);
}
bool FromText(std::string_view text, double& value) {
    return Read(text, value);
}
bool FromText(std::string_view text, std::string& value) {
    value = text;
    return true;
}
bool FromText(std::string_view text, Vec2& value) {
    return ReadNumbers(text, {&value.x, &value.y});
}
bool FromText(std::string_view text, Vec3& value) {
    return ReadNumbers(text, {&value.x, &value.y, &value.z});
}
bool FromText(std::string_view text, Rect& value) {
    return ReadNumbers(text, {&value.x, &value.y, &value.width, &value.height});
}
bool FromText(std::string_view text, Color& value) {
    value = Theme::FindColor(text);
    return true;
}

const ElementValue* ElementKind::Find(std::string_view valueName) const {
    for (const ElementValue& value : values)
        if (value.name == valueName) return &value;
    // The base is looked up by name at each search, not at registration, so it may be registered
    // after the kinds that refer to it. Own values hide those of the base, and a base can have a
    // base in turn.
    const ElementKind* base = like.empty() ? nullptr : ByName(like);
    return base ? base->Find(valueName) : nullptr;
}

const ElementKind* ElementKind::ByName(std::string_view name) {
    const auto found = AllElements().byName.find(name);
    return found == AllElements().byName.end() ? nullptr : found->second;
}

ElementKind& detail::AddElementKind(std::string name, std::function<Component&(SceneObject&)> add) {
    // Checked before anything is added, so a duplicate leaves the registry unchanged.
    if (ElementKind::ByName(name)) throw Error("two components have the element name " + name);
    ElementKind& kind = AllElements().kinds.emplace_back(std::move(name), std::move(add));
    AllElements().byName[kind.name] = &kind;
    return kind;
}

ElementAttribute::ElementAttribute(std::string name, std::function<bool(SceneObject&, std::string_view)> set) {
    // Unlike with element kinds, a later handler of the same name replaces the earlier one.
    AllElements().attributes[std::move(name)] = std::move(set);
}

const std::function<bool(SceneObject&, std::string_view)>* FindElementAttribute(std::string_view name) {
    const auto found = AllElements().attributes.find(name);
    // The address stays valid when more attributes are added, because a map doesn't move its
    // entries.
    return found == AllElements().attributes.end() ? nullptr : &found->second;
}

}  // namespace Corvane
