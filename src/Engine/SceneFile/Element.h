#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "Engine/SceneObject.h"
#include "base/Enum.h"
#include "base/Geometry.h"

// Registers the components that a scene file can name, with their values. One line beside the component's code:
//
//     ELEMENT(Label).Value("text", &Label::SetText).Value("wrap", &Label::SetWrap);
//
// A value is set through a member, a member function with one parameter, or a lambda that takes the component and the
// value. Its type says how the text is read: flag, number, text, name of an ENUM, "x y", colour. A value of type Ref<T>
// names another element of the file by its id.

namespace Corvane {

// Parse a value; return false when the text isn't one. Types of upper layers declare their own overload beside the
// type.
bool FromText(std::string_view text, bool& value);
bool FromText(std::string_view text, int& value);
bool FromText(std::string_view text, unsigned& value);
bool FromText(std::string_view text, std::uint64_t& value);
bool FromText(std::string_view text, float& value);
bool FromText(std::string_view text, double& value);
bool FromText(std::string_view text, std::string& value);
bool FromText(std::string_view text, Vec2& value);
bool FromText(std::string_view text, Vec3& value);
bool FromText(std::string_view text, Rect& value);   // x y width height
bool FromText(std::string_view text, Color& value);  // a name of the theme, #rrggbb or #rrggbbaa
template <NamedEnum E>
bool FromText(std::string_view text, E& value) {
    return ParseEnum(text, value);
}

// One value that a scene file can set.
struct ElementValue {
    std::string name;
    // Returns false when the text is no such value. `other` is the object that the text names, for references.
    std::function<bool(Component& component, std::string_view text, SceneObject* other)> set;
    bool isReference = false;
};

class ElementKind {
public:
    explicit ElementKind(std::string name, std::function<Component&(SceneObject&)> add)
        : name(std::move(name)), add(std::move(add)) {}

    const ElementValue* Find(std::string_view valueName) const;
    static const ElementKind* ByName(std::string_view name);

    std::string name;
    std::function<Component&(SceneObject&)> add;
    std::vector<ElementValue> values;
    std::string like;  // name of another element whose values this one has too
};

namespace detail {

ElementKind& AddElementKind(std::string name, std::function<Component&(SceneObject&)> add);

template <class M>
struct ValueOf;
template <class T, class V>
struct ValueOf<V T::*> {
    using Type = V;
};
template <class R, class T, class V>
struct ValueOf<R (T::*)(V)> {
    using Type = std::remove_cvref_t<V>;
};
template <class R, class L, class T, class V>
struct ValueOf<R (L::*)(T&, V) const> {
    using Type = std::remove_cvref_t<V>;
};

template <class V>
constexpr bool isReference = false;
template <class T>
constexpr bool isReference<Ref<T>> = true;
template <class T>
constexpr bool isReference<Maybe<T>> = true;

template <class V>
bool Referred(SceneObject* other, V& value) {
    value = other ? PartIn<std::remove_pointer_t<decltype(value.Get())>>(*other) : nullptr;
    return static_cast<bool>(value);
}

}  // namespace detail

template <class T>
class Element {
public:
    explicit Element(ElementKind& kind) : kind_(kind) {}

    template <class Setter>
    Element& Value(std::string name, Setter setter) {
        if constexpr (std::is_member_pointer_v<Setter>)
            return Add<typename detail::ValueOf<Setter>::Type>(std::move(name), setter);
        else
            return Add<typename detail::ValueOf<decltype(&Setter::operator())>::Type>(std::move(name), setter);
    }

    // Inherits the values of the element that T's base class registers.
    Element& Like(std::string_view base) {
        kind_.like = base;
        return *this;
    }

    // Components that are added together with this one, before it.
    template <class... Companions>
    Element& With() {
        kind_.add = [](SceneObject& object) -> Component& {
            (object.GetOrAdd<Companions>(), ...);
            return object.Add<T>();
        };
        return *this;
    }

private:
    template <class V, class Setter>
    Element& Add(std::string name, Setter setter) {
        // The type that holds the parsed value: a text setter may take a view, but the parsed text must be owned.
        using Held = std::conditional_t<std::is_same_v<V, std::string_view>, std::string, V>;
        ElementValue value{std::move(name), nullptr, detail::isReference<V>};
        value.set = [setter](Component& component, std::string_view text, SceneObject* other) {
            Held parsed{};
            if constexpr (detail::isReference<V>) {
                if (!detail::Referred(other, parsed)) return false;
            } else {
                if (!FromText(text, parsed)) return false;
            }
            T& target = static_cast<T&>(component);
            if constexpr (std::is_member_object_pointer_v<Setter>)
                target.*setter = std::move(parsed);
            else
                std::invoke(setter, target, std::move(parsed));
            return true;
        };
        kind_.values.push_back(std::move(value));
        return *this;
    }
    ElementKind& kind_;
};

// An attribute that any element can have, such as `loc="gui:yes"`.
struct ElementAttribute {
    ElementAttribute(std::string name, std::function<bool(SceneObject& object, std::string_view text)> set);
};

template <class T>
Element<T> MakeElement(std::string name) {
    std::function<Component&(SceneObject&)> add;  // empty for a base class, which only others refer to
    if constexpr (std::is_default_constructible_v<T>)
        add = [](SceneObject& object) -> Component& { return object.Add<T>(); };
    return Element<T>(detail::AddElementKind(std::move(name), std::move(add)));
}

#define ELEMENT(Class) [[maybe_unused]] static const auto element##Class = ::Corvane::MakeElement<Class>(#Class)

}  // namespace Corvane
