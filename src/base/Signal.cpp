/*
 * Keeps the handlers of a signal and calls them in the order they were added, while handlers may
 * add or end subscriptions or destroy the signal. The signal shares ownership of its Slots, and a
 * Subscription holds only a weak reference and an id. Ending one sets the slot's id to 0; the slot
 * leaves the list at once or, during a call, when the outermost call ends. A counter across all
 * signals follows the slots that are still subscribed.
 */
#include "base/Signal.h"

#include <algorithm>
#include <atomic>

#include "base/SubscriptionCount.h"

namespace Corvane {
namespace {

std::atomic<std::size_t> subscriberCount = 0;

}  // namespace

std::size_t SubscriptionCount() {
    return subscriberCount;
}

namespace detail {

struct Slots {
    using Slot = SignalBase::Slot;

    // separate allocations, so that adding a subscriber never moves a running handler
    std::vector<std::unique_ptr<Slot>> list;
    // Ids start at 1, because 0 marks a removed slot.
    std::size_t lastId = 0;
    int calls = 0;
    std::function<void()> emptied;

    ~Slots() {
        for (const auto& slot : list) subscriberCount -= slot->id != 0;
    }

    bool Empty() const {
        return std::ranges::none_of(list, [](const auto& slot) { return slot->id != 0; });
    }

    void Remove(std::size_t id) {
        const auto found = std::ranges::find(list, id, &Slot::id);
        if (found == list.end()) return;
        (*found)->id = 0;
        subscriberCount--;
        std::unique_ptr<Slot> gone;  // destroyed last, because what it owns may unsubscribe from this signal too
        // During a call the slot is only marked, as CallEach walks the list by index and the
        // handler may be the one running.
        if (!calls) {
            gone = std::move(*found);
            list.erase(found);
        }
        // Marked slots don't count, so the hook can run while a call is still going on.
        if (emptied && Empty()) emptied();
    }

    // Slots that are removed during a call stay in the list until the outermost call has ended.
    struct Calling {
        Slots& slots;
        explicit Calling(Slots& called) : slots(called) { slots.calls++; }
        ~Calling() {
            if (--slots.calls) return;
            // Destroyed after the list is complete again, because what the handlers own may end
            // further subscriptions, which then erase from it directly.
            std::vector<std::unique_ptr<Slot>> gone;
            std::erase_if(slots.list, [&](std::unique_ptr<Slot>& slot) {
                if (slot->id) return false;
                gone.push_back(std::move(slot));
                return true;
            });
        }
    };
};

SignalBase::~SignalBase() = default;

bool SignalBase::Empty() const {
    return !slots_ || slots_->Empty();
}

void SignalBase::WhenEmptied(std::function<void()> hook) {
    if (!slots_) slots_ = std::make_shared<Slots>();
    slots_->emptied = std::move(hook);
}

Subscription SignalBase::Add(Slot* slot) {
    std::unique_ptr<Slot> owned(slot);
    if (!slots_) slots_ = std::make_shared<Slots>();
    slot->id = ++slots_->lastId;
    subscriberCount++;
    slots_->list.push_back(std::move(owned));
    Subscription subscription;
    subscription.slots_ = slots_;
    subscription.id_ = slot->id;
    return subscription;
}

void SignalBase::CallEach(void (*invoke)(const void*, Slot&), const void* call) const {
    // Keeps the list alive if a handler destroys the signal. The slots must exist already, since
    // they are dereferenced unchecked.
    const std::shared_ptr<Slots> slots = slots_;
    const Slots::Calling calling(*slots);
    // Handlers that are added during the call wait for the next one. The list can't shrink
    // meanwhile, so the indices stay valid.
    const std::size_t count = slots->list.size();
    for (std::size_t i = 0; i < count; i++)
        if (slots->list[i]->id) invoke(call, *slots->list[i]);
}

}  // namespace detail

Subscription::Subscription() = default;

Subscription::Subscription(Subscription&& other) noexcept : slots_(std::move(other.slots_)), id_(other.id_) {}

Subscription& Subscription::operator=(Subscription&& other) noexcept {
    // Without this check, assigning a subscription to itself would end it.
    if (this == &other) return *this;
    End();
    slots_ = std::exchange(other.slots_, {});
    id_ = other.id_;
    return *this;
}

Subscription::~Subscription() {
    End();
}

void Subscription::End() {
    // The reference is cleared first, so a second End does nothing. The lock keeps the slots alive
    // until Remove has returned.
    if (const auto slots = std::exchange(slots_, {}).lock()) slots->Remove(id_);
}

Subscription::operator bool() const {
    return !slots_.expired();
}

Subscriptions::Subscriptions() = default;
Subscriptions::Subscriptions(Subscriptions&&) noexcept = default;
Subscriptions& Subscriptions::operator=(Subscriptions&&) noexcept = default;
Subscriptions::~Subscriptions() = default;

void Subscriptions::operator+=(Subscription subscription) {
    // Drops subscriptions that have ended by themselves, for example those of answered requests.
    if (all_.size() == all_.capacity()) std::erase_if(all_, [](const Subscription& one) { return !one; });
    all_.push_back(std::move(subscription));
}

void Subscriptions::End() {
    // Empties the member before the subscriptions are destroyed, so code that runs during their
    // destruction finds a usable list.
    std::exchange(all_, {});
}

}  // namespace Corvane
