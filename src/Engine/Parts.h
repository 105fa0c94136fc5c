#pragma once

#include <cstddef>
#include <span>
#include <string_view>
#include <vector>

#include "Engine/Ref.h"
#include "base/ForEach.h"
#include "base/TypeName.h"

namespace Corvane {

class Component;
class SceneObject;

// A reference that may stay empty in a scene file.
template <class T>
class Maybe : public Ref<T> {
public:
    using Ref<T>::Ref;
    Maybe() = default;
    Maybe(const Ref<T>& other) : Ref<T>(other) {}
};

// The elements that a component works with, by the names of its fields. A scene file gives an element the same `id`.
//
//     class PopupQuestion : public AnimatorView {
//     public:
//         Ref<Label> text;                  // must be there
//         Maybe<Label> title;               // may lack
//         std::vector<Ref<QuestRow>> rows;  // rows[0], rows[1], …
//         PARTS(text, title, rows)
//     };
//
// An id belongs to the nearest component above it that has a part of that name. PARTS_FROM(Base, …) adds those of the
// class that it derives from.
struct ViewPart {
    std::string_view name;
    std::string_view wanted;  // the class of component, for messages
    bool isList = false, mayLack = false;
    // False when the object has no such component.
    bool (*bind)(Component& owner, SceneObject& object, std::size_t index) = nullptr;
    bool (*isBound)(Component& owner) = nullptr;
};

struct PartList {
    std::span<const ViewPart> own;
    const PartList* base = nullptr;

    const ViewPart* Find(std::string_view name) const;
};

namespace detail {

template <class T>
T* PartIn(SceneObject& object);  // below, where SceneObject is known

template <class T>
bool BindPart(Ref<T>& part, SceneObject& object, std::size_t) {
    part = PartIn<T>(object);
    return static_cast<bool>(part);
}
template <class T>
bool BindPart(std::vector<Ref<T>>& parts, SceneObject& object, std::size_t index) {
    if (parts.size() <= index) parts.resize(index + 1);
    return BindPart(parts[index], object, 0);
}

template <class T>
bool IsPartBound(const Ref<T>& part) {
    return static_cast<bool>(part);
}
template <class T>
bool IsPartBound(const std::vector<Ref<T>>& parts) {
    for (const Ref<T>& part : parts)
        if (!part) return false;
    return true;
}

template <class M>
struct PartKind;
template <class T>
struct PartKind<Ref<T>> {
    static constexpr std::string_view wanted = TypeName<T>();
    static constexpr bool isList = false, mayLack = false;
};
template <class T>
struct PartKind<Maybe<T>> : PartKind<Ref<T>> {
    static constexpr bool mayLack = true;
};
template <class T>
struct PartKind<std::vector<Ref<T>>> : PartKind<Ref<T>> {
    static constexpr bool isList = true, mayLack = true;
};

template <class T>
constexpr const PartList* PartsOf() {
    if constexpr (requires { typename T::template PartTable<T>; })
        return &T::template PartTable<T>::list;
    else
        return nullptr;
}

}  // namespace detail

#define PARTS(...) PARTS_FROM(void, __VA_ARGS__)
#define PARTS_FROM(Base, ...)                                                                                         \
    template <class Self>                                                                                             \
    struct PartTable {                                                                                                \
        static constexpr ::Corvane::ViewPart parts[] = {FOR_EACH(CORVANE_PART, __VA_ARGS__)::Corvane::ViewPart{}};    \
        static constexpr ::Corvane::PartList list{{parts, std::size(parts) - 1}, ::Corvane::detail::PartsOf<Base>()}; \
    };
#define CORVANE_PART(member)                                                                     \
    ::Corvane::ViewPart{                                                                         \
        #member,                                                                                 \
        ::Corvane::detail::PartKind<decltype(Self::member)>::wanted,                             \
        ::Corvane::detail::PartKind<decltype(Self::member)>::isList,                             \
        ::Corvane::detail::PartKind<decltype(Self::member)>::mayLack,                            \
        [](::Corvane::Component& owner, ::Corvane::SceneObject& object, std::size_t index) {     \
            return ::Corvane::detail::BindPart(static_cast<Self&>(owner).member, object, index); \
        },                                                                                       \
        [](::Corvane::Component& owner) { return ::Corvane::detail::IsPartBound(static_cast<Self&>(owner).member); }},

}  // namespace Corvane
