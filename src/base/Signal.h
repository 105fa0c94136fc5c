#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

namespace Corvane {

namespace detail {

struct SlotsBase {
    virtual ~SlotsBase() = default;
    virtual void Remove(std::size_t id) = 0;
};

}  // namespace detail

// One subscriber's place in a signal. It ends with its owner; ending it after the signal is gone does nothing.
class [[nodiscard]] Subscription {
public:
    Subscription() = default;
    Subscription(std::weak_ptr<detail::SlotsBase> slots, std::size_t id) : slots_(std::move(slots)), id_(id) {}
    Subscription(Subscription&& other) noexcept { *this = std::move(other); }
    Subscription& operator=(Subscription&& other) noexcept {
        if (this == &other) return *this;
        End();
        slots_ = std::exchange(other.slots_, {});
        id_ = other.id_;
        return *this;
    }
    ~Subscription() { End(); }

    void End() {
        if (const auto slots = std::exchange(slots_, {}).lock()) slots->Remove(id_);
    }
    explicit operator bool() const { return !slots_.expired(); }

private:
    std::weak_ptr<detail::SlotsBase> slots_;
    std::size_t id_ = 0;
};

// Subscriptions that end together: those of a view while it is open, say.
class Subscriptions {
public:
    void operator+=(Subscription subscription) { all_.push_back(std::move(subscription)); }
    void End() { std::exchange(all_, {}); }

private:
    std::vector<Subscription> all_;
};

// Ordered subscribers. During a call any of them may leave, also the one that runs: it isn't called again. Who joins
// during a call is called from the next one on. A signal may be destroyed by its own subscriber.
template <class... Args>
class Signal {
public:
    Signal() = default;
    Signal(const Signal&) = delete;
    Signal& operator=(const Signal&) = delete;

    [[nodiscard]] Subscription Connect(std::function<void(Args...)> handler) {
        if (!slots_) slots_ = std::make_shared<Slots>();
        const std::size_t id = ++slots_->lastId;
        slots_->list.push_back(std::make_unique<Slot>(Slot{id, std::move(handler)}));
        return {slots_, id};
    }

    void operator()(Args... args) const {
        if (!slots_) return;
        const std::shared_ptr<Slots> slots = slots_;
        const Calling calling(*slots);
        const std::size_t count = slots->list.size();
        for (std::size_t i = 0; i < count; i++)
            if (slots->list[i]->id) slots->list[i]->handler(args...);
    }

    bool Empty() const { return !slots_ || slots_->live() == 0; }

    // `hook` runs each time the last subscriber has left; it may destroy the signal.
    void WhenEmptied(std::function<void()> hook) {
        if (!slots_) slots_ = std::make_shared<Slots>();
        slots_->emptied = std::move(hook);
    }

private:
    struct Slot {
        std::size_t id;  // 0: has left
        std::function<void(Args...)> handler;
    };

    struct Slots : detail::SlotsBase {
        std::vector<std::unique_ptr<Slot>> list;  // each in its own place: joining must not move a running handler
        std::size_t lastId = 0;
        int calls = 0;
        std::function<void()> emptied;

        void Remove(std::size_t id) override {
            for (std::size_t i = 0; i < list.size(); i++) {
                if (list[i]->id != id) continue;
                list[i]->id = 0;
                std::unique_ptr<Slot> gone;  // what it owns may leave this signal too
                if (!calls) {
                    gone = std::move(list[i]);
                    list.erase(list.begin() + static_cast<std::ptrdiff_t>(i));
                }
                if (emptied && live() == 0) emptied();
                return;
            }
        }
        std::size_t live() const {
            std::size_t count = 0;
            for (const auto& slot : list) count += slot->id != 0;
            return count;
        }
    };

    struct Calling {
        Slots& slots;
        explicit Calling(Slots& s) : slots(s) { slots.calls++; }
        ~Calling() {
            if (--slots.calls) return;
            std::vector<std::unique_ptr<Slot>> gone;
            std::erase_if(slots.list, [&](std::unique_ptr<Slot>& slot) {
                if (slot->id) return false;
                gone.push_back(std::move(slot));
                return true;
            });
        }
    };

    std::shared_ptr<Slots> slots_;
};

}  // namespace Corvane
