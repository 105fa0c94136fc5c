#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace Corvane {

namespace detail {
class SignalBase;
struct Slots;
}  // namespace detail

// One subscriber's place in a signal. It ends with its owner; ending it after the signal is gone does nothing.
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

// Subscriptions that end together: those of a view while it is open, say.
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

// All of a signal that doesn't depend on its arguments, so that it is compiled once and not for each kind.
class SignalBase {
public:
    struct Slot {
        virtual ~Slot() = default;
        std::size_t id = 0;  // 0: has left
    };

    SignalBase(const SignalBase&) = delete;
    SignalBase& operator=(const SignalBase&) = delete;

    bool Empty() const;

    // `hook` runs each time the last subscriber has left; it may destroy the signal.
    void WhenEmptied(std::function<void()> hook);

protected:
    SignalBase() = default;
    ~SignalBase();

    Subscription Add(Slot* slot);  // takes it over
    template <class Call>
    void CallEach(const Call& call) const {
        if (slots_) CallEach([](const void* call, Slot& slot) { (*static_cast<const Call*>(call))(slot); }, &call);
    }

private:
    void CallEach(void (*invoke)(const void* call, Slot&), const void* call) const;

    std::shared_ptr<Slots> slots_;
};

}  // namespace detail

// Ordered subscribers. During a call any of them may leave, also the one that runs: it isn't called again. Who joins
// during a call is called from the next one on. A signal may be destroyed by its own subscriber.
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
