#pragma once

#include <array>
#include <string>
#include <string_view>
#include <type_traits>

#include "base/ForEach.h"
#include "base/Namespaces.h"

namespace Corvane {

class Component;
class PointerTarget;
class Value;
struct PointerEvent;

// A call by name. MESSAGES(Count, ShowStars) in a component lists the functions that scenes, animators and timers may
// call; each takes nothing, a text or a number. MESSAGES_FROM(Base, …) adds them to those of the base class.
// SceneObject::Send() makes the call.
struct Message {
    std::string_view name;
    void (*call)(Component&, const Value& argument);
};

// A component receives pointer events by public members with these names, which take a PointerEvent&. Enter and exit go
// to all objects from the one that was hit upwards; the others to the nearest from there upwards that has the member.
//
//   OnPointerEnter, OnPointerExit
//   OnPointerDown     takes the press: this object also gets its end
//   OnPointerUp       also when the press became a drag of another object
//   OnPointerClick    pressed and released on the same object, without a drag
//   OnPossibleDrag    pressed on something that can be dragged
//   OnBeginDrag, OnDrag, OnEndDrag
//   OnDrop            something was dragged here and released; before the dragged object's OnEndDrag
//   OnScroll          the wheel
struct PointerHandlers {
    using Handler = void (*)(Component&, PointerEvent&);
    Handler OnPointerEnter = nullptr, OnPointerExit = nullptr, OnPointerDown = nullptr, OnPointerUp = nullptr;
    Handler OnPointerClick = nullptr, OnPossibleDrag = nullptr, OnBeginDrag = nullptr, OnDrag = nullptr;
    Handler OnEndDrag = nullptr, OnDrop = nullptr, OnScroll = nullptr;
};

namespace detail {

double NumberOf(const Value& value);
std::string TextOf(const Value& value);

template <class Self, auto Method>
void CallMessage(Component& component, const Value& argument) {
    Self& self = static_cast<Self&>(component);
    using Pointer = decltype(Method);
    if constexpr (std::is_invocable_v<Pointer, Self&>)
        (self.*Method)();
    else if constexpr (std::is_invocable_v<Pointer, Self&, std::string>)
        (self.*Method)(TextOf(argument));
    else
        (self.*Method)(NumberOf(argument));
}

template <std::size_t M, std::size_t N>
constexpr std::array<Message, M + N> Join(const std::array<Message, M>& a, const std::array<Message, N>& b) {
    std::array<Message, M + N> all{};
    for (std::size_t i = 0; i < M; i++) all[i] = a[i];
    for (std::size_t i = 0; i < N; i++) all[M + i] = b[i];
    return all;
}

template <class T>
constexpr auto MessagesOf() {
    if constexpr (requires { T::template MessageList<T>(); })
        return T::template MessageList<T>();
    else
        return std::array<Message, 0>();
}

#define CORVANE_POINTER_HANDLER(Name)                                                       \
    if constexpr (requires(T & component, PointerEvent & event) { component.Name(event); }) \
        handlers.Name = [](Component& component, PointerEvent& event) { static_cast<T&>(component).Name(event); };

template <class T>
constexpr PointerHandlers FindPointerHandlers() {
    PointerHandlers handlers;
    CORVANE_POINTER_HANDLER(OnPointerEnter)
    CORVANE_POINTER_HANDLER(OnPointerExit)
    CORVANE_POINTER_HANDLER(OnPointerDown)
    CORVANE_POINTER_HANDLER(OnPointerUp)
    CORVANE_POINTER_HANDLER(OnPointerClick)
    CORVANE_POINTER_HANDLER(OnPossibleDrag)
    CORVANE_POINTER_HANDLER(OnBeginDrag)
    CORVANE_POINTER_HANDLER(OnDrag)
    CORVANE_POINTER_HANDLER(OnEndDrag)
    CORVANE_POINTER_HANDLER(OnDrop)
    CORVANE_POINTER_HANDLER(OnScroll)
    return handlers;
}

#undef CORVANE_POINTER_HANDLER

}  // namespace detail

#define MESSAGES(...)                                                                       \
    template <class Self>                                                                   \
    static constexpr auto MessageList() {                                                   \
        return std::to_array<::Corvane::Message>({FOR_EACH(CORVANE_MESSAGE, __VA_ARGS__)}); \
    }
#define MESSAGES_FROM(Base, ...)                                                                                     \
    template <class Self>                                                                                            \
    static constexpr auto MessageList() {                                                                            \
        return ::Corvane::detail::Join(Base::template MessageList<Self>(),                                           \
                                       std::to_array<::Corvane::Message>({FOR_EACH(CORVANE_MESSAGE, __VA_ARGS__)})); \
    }
#define CORVANE_MESSAGE(Name) {#Name, &::Corvane::detail::CallMessage<Self, &Self::Name>},

}  // namespace Corvane
