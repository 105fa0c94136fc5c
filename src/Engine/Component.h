#pragma once

#include <string_view>
#include <type_traits>

#include "Engine/Ref.h"
#include "base/TypeName.h"

namespace Corvane {

class Component;
class Drawable;
class Routine;
class RoutineHandle;
class SceneObject;

// What a component is told. A class takes part by having a public member of that name; nothing is virtual, and only
// components that have an update stand in the update list.
//
//   Created()        once: inside the call that adds the component, or inside the first activation of its object
//   Enabled()        each time it is switched on (object active, component enabled); after Created
//   Started()        once, before its first update
//   Update()         every frame, in order of activation
//   LateUpdate()     every frame, after all updates, routines and animators
//   Disabled()       each time it is switched off, also before it is destroyed
//   Destroyed()      once, if it was created; references to it end when this returns
//   ParentChanged()  the object was hung under another one
//   RectChanged()    its rectangle has another size than before
//   AppPaused(bool), AppFocused(bool), AppQuits()
struct Hooks {
    using Plain = void (*)(Component&);
    using WithFlag = void (*)(Component&, bool);
    Plain Created = nullptr, Enabled = nullptr, Started = nullptr, Update = nullptr, LateUpdate = nullptr;
    Plain Disabled = nullptr, Destroyed = nullptr, ParentChanged = nullptr, RectChanged = nullptr;
    WithFlag AppPaused = nullptr, AppFocused = nullptr;
    Plain AppQuits = nullptr;
};

struct ComponentClass {
    std::string_view name;
    Hooks hooks;
    Drawable* (*drawable)(Component&) = nullptr;  // for what is seen (Engine/Drawing/Drawable.h)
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
    int updateIndex_ = -1, lateUpdateIndex_ = -1;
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
    CORVANE_HOOK(LateUpdate)
    CORVANE_HOOK(Disabled)
    CORVANE_HOOK(Destroyed)
    CORVANE_HOOK(ParentChanged)
    CORVANE_HOOK(RectChanged)
    CORVANE_FLAG_HOOK(AppPaused)
    CORVANE_FLAG_HOOK(AppFocused)
    CORVANE_HOOK(AppQuits)
    return hooks;
}

#undef CORVANE_HOOK
#undef CORVANE_FLAG_HOOK

template <class T>
constexpr ComponentClass DescribeClass() {
    ComponentClass described{TypeName<T>(), FindHooks<T>()};
    if constexpr (std::is_convertible_v<T*, Drawable*>)
        described.drawable = [](Component& component) -> Drawable* { return static_cast<T*>(&component); };
    return described;
}

}  // namespace detail

template <class T>
const ComponentClass& ClassOf() {
    static constexpr ComponentClass componentClass = detail::DescribeClass<T>();
    return componentClass;
}

}  // namespace Corvane
