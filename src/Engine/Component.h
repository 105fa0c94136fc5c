#pragma once

#include <span>
#include <string_view>
#include <type_traits>

#include "Engine/Messages.h"
#include "Engine/Parts.h"
#include "Engine/Ref.h"
#include "base/TypeName.h"

namespace Corvane {

class Component;
class Drawable;
class Routine;
class RoutineHandle;
class SceneObject;

// The functions of a component that the engine calls. A class has those that it declares as public members; nothing is
// virtual, and only components with an Update() are in the update list.
//
//   Created()        once: inside the call that adds the component, or inside the first activation of its object
//   Enabled()        each time it is switched on (object active, component enabled); after Created
//   Started()        once, before its first update and before it is first seen
//   Update()         every frame, in order of activation
//   Animate()        every frame, after the routines: animators
//   LateUpdate()     every frame, after all updates, routines and animators
//   Disabled()       each time it is switched off, also before it is destroyed
//   Destroyed()      once, if it was created; references to it end when this returns
//   ParentChanged()  the object was hung under another one
//   ChildrenChanged() an object right below came, went, changed its order or size, or was switched on or off
//   RectChanged()    its rectangle has another size than before
//   AppPaused(bool), AppFocused(bool), AppQuits()
//
// Pointer events work in the same way (PointerHandlers). Functions that are called by name are listed with MESSAGES.
struct Hooks {
    using Plain = void (*)(Component&);
    using WithFlag = void (*)(Component&, bool);
    Plain Created = nullptr, Enabled = nullptr, Started = nullptr, Update = nullptr, Animate = nullptr;
    Plain LateUpdate = nullptr;
    Plain Disabled = nullptr, Destroyed = nullptr, ParentChanged = nullptr, RectChanged = nullptr;
    Plain ChildrenChanged = nullptr;
    WithFlag AppPaused = nullptr, AppFocused = nullptr;
    Plain AppQuits = nullptr;
};

struct ComponentClass {
    std::string_view name;
    Hooks hooks;
    PointerHandlers pointer;
    std::span<const Message> messages;
    Drawable* (*drawable)(Component&) = nullptr;  // set for components that are drawn (Engine/Drawing/Drawable.h)
    PointerTarget* (*pointerTarget)(Component&) = nullptr;  // set for components that pointers can hit
    const PartList* parts = nullptr;
};

template <class T>
const ComponentClass& ClassOf();

class Component : public Living {
public:
    virtual ~Component() = default;

    SceneObject& Object() const { return *object_; }
    const ComponentClass& Class() const { return *class_; }

    bool IsEnabled() const { return enabled_; }
    void SetEnabled(bool enabled);
    // Enabled, on an active object, and created.
    bool IsActive() const { return on_; }

    // Runs the routine up to its first wait, then once a frame. It ends with this object or when the object is switched
    // off.
    RoutineHandle StartRoutine(Routine routine);

    // Takes the component off its object at the end of the frame.
    void Destroy();

private:
    friend class SceneObject;
    friend class HookList;
    friend class UpdateLists;
    friend struct UpdateListsState;
    friend class Routines;
    friend class Engine;
    friend struct Destruction;

    SceneObject* object_ = nullptr;
    const ComponentClass* class_ = nullptr;
    int updateIndex_ = -1, animateIndex_ = -1, lateUpdateIndex_ = -1;
    bool enabled_ = true, created_ = false, on_ = false, started_ = false, dying_ = false;
    bool hasRoutines_ = false;
};

namespace detail {

#define CORVANE_HOOK(Hook)                                       \
    if constexpr (requires(T & component) { component.Hook(); }) \
        hooks.Hook = [](Component& component) { static_cast<T&>(component).Hook(); };
#define CORVANE_FLAG_HOOK(Hook)                                      \
    if constexpr (requires(T & component) { component.Hook(true); }) \
        hooks.Hook = [](Component& component, bool flag) { static_cast<T&>(component).Hook(flag); };

template <class T>
constexpr Hooks FindHooks() {
    Hooks hooks;
    CORVANE_HOOK(Created)
    CORVANE_HOOK(Enabled)
    CORVANE_HOOK(Started)
    CORVANE_HOOK(Update)
    CORVANE_HOOK(Animate)
    CORVANE_HOOK(LateUpdate)
    CORVANE_HOOK(Disabled)
    CORVANE_HOOK(Destroyed)
    CORVANE_HOOK(ParentChanged)
    CORVANE_HOOK(RectChanged)
    CORVANE_HOOK(ChildrenChanged)
    CORVANE_FLAG_HOOK(AppPaused)
    CORVANE_FLAG_HOOK(AppFocused)
    CORVANE_HOOK(AppQuits)
    return hooks;
}

#undef CORVANE_HOOK
#undef CORVANE_FLAG_HOOK

template <class T>
constexpr ComponentClass DescribeClass(std::span<const Message> messages) {
    ComponentClass described{TypeName<T>(), FindHooks<T>(), FindPointerHandlers<T>(), messages};
    described.parts = PartsOf<T>();
    if constexpr (std::is_convertible_v<T*, PointerTarget*>)
        described.pointerTarget = [](Component& component) -> PointerTarget* { return static_cast<T*>(&component); };
    if constexpr (std::is_convertible_v<T*, Drawable*>)
        described.drawable = [](Component& component) -> Drawable* { return static_cast<T*>(&component); };
    return described;
}

}  // namespace detail

template <class T>
const ComponentClass& ClassOf() {
    static constexpr auto messages = detail::MessagesOf<T>();
    static constexpr ComponentClass componentClass = detail::DescribeClass<T>(messages);
    return componentClass;
}

}  // namespace Corvane
