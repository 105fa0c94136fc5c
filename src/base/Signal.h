#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "base/Namespaces.h"

namespace Corvane {

namespace detail {
class SignalBase;
struct Slots;
}  // namespace detail

// One subscription to a signal. It ends when it is destroyed; that is safe after the signal is gone.
class [[nodiscard]] Subscription {
public:
    Subscription();
    Subscription(Subscription&& other) noexcept;
    Subscription& operator=(Subscription&& other) noexcept;
    ~Subscription();

    void End();
    explicit operator bool() const;

private:
    friend class detail::SignalBase;

    std::weak_ptr<detail::Slots> slots_;
    std::size_t id_ = 0;
};

// Subscriptions that end together, for example those of a view while it is open.
class Subscriptions {
public:
    Subscriptions();
    Subscriptions(Subscriptions&&) noexcept;
    Subscriptions& operator=(Subscriptions&&) noexcept;
    ~Subscriptions();

    void operator+=(Subscription subscription);
    void End();

private:
    std::vector<Subscription> all_;
};

namespace detail {

// The part of a signal that doesn't depend on its arguments, so that it is compiled only once.
class SignalBase {
public:
    struct Slot {
        virtual ~Slot() = default;
        std::size_t id = 0;  // 0: unsubscribed
    };

    SignalBase(const SignalBase&) = delete;
    SignalBase& operator=(const SignalBase&) = delete;

    bool Empty() const;

    // `hook` is called each time the last subscription has ended; it may destroy the signal.
    void WhenEmptied(std::function<void()> hook);

protected:
    SignalBase() = default;
    ~SignalBase();

    Subscription Add(Slot* slot);  // takes ownership
    template <class Call>
    void CallEach(const Call& call) const {
        if (slots_) CallEach([](const void* call, Slot& slot) { (*static_cast<const Call*>(call))(slot); }, &call);
    }

private:
    void CallEach(void (*invoke)(const void* call, Slot&), const void* call) const;

    std::shared_ptr<Slots> slots_;
};

}  // namespace detail

// An event with ordered subscribers. During a call any subscription may end, including that of the running handler,
// which isn't called again then. New subscribers are called from the next call on. A subscriber may destroy the signal.
template <class... Args>
class Signal : public detail::SignalBase {
public:
    [[nodiscard]] Subscription Connect(std::function<void(Args...)> handler) {
        return Add(new Handler(std::move(handler)));
    }

    void operator()(Args... args) const {
        CallEach([&](Slot& slot) { static_cast<Handler&>(slot).function(args...); });
    }

private:
    struct Handler : Slot {
        explicit Handler(std::function<void(Args...)> handler) : function(std::move(handler)) {}
        std::function<void(Args...)> function;
    };
};

}  // namespace Corvane
