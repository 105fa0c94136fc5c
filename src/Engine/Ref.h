#pragma once

#include <concepts>
#include <memory>
#include <string_view>
#include <utility>

#include "base/TypeName.h"

namespace Corvane {

// Base of everything that a Ref can point to: scene objects, components, scenes. Refs become null when its destroy hook
// has returned.
class Living {
public:
    Living(const Living&) = delete;
    Living& operator=(const Living&) = delete;

    std::shared_ptr<const bool> Life() const { return alive_; }

protected:
    Living() = default;
    ~Living() { *alive_ = false; }
    void EndLife() { *alive_ = false; }

private:
    std::shared_ptr<bool> alive_ = std::make_shared<bool>(true);
};

namespace detail {
[[noreturn]] void ReportGone(std::string_view type);
}

// A reference to something that a scene owns: null once it is destroyed. Also for interfaces that a component
// implements. Dereferencing a null one throws an Error, because a late answer of a server must not end the game.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    template <std::derived_from<T> U>
    requires std::derived_from<U, Living> Ref(U* target) : target_(target) {
        if (target) life_ = target->Life();
    }
    template <std::derived_from<T> U>
    Ref(const Ref<U>& other) : target_(other.Get()), life_(target_ ? other.Life() : nullptr) {}

    T* Get() const { return life_ && *life_ ? target_ : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        T* const target = Get();
        if (!target) [[unlikely]]
            detail::ReportGone(TypeName<T>());
        return *target;
    }
    explicit operator bool() const { return Get() != nullptr; }
    const std::shared_ptr<const bool>& Life() const { return life_; }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }

private:
    T* target_ = nullptr;
    std::shared_ptr<const bool> life_;
};

}  // namespace Corvane
