#pragma once

#include <memory>
#include <utility>

#include "base/Namespaces.h"

namespace Corvane {

// Owns an operation: Dispose() is called when the holder is replaced, emptied or destroyed. Other code that steps the
// operation or calls its handlers keeps it alive with a shared_ptr of its own.
//
// Disposing a running operation calls its handlers. If these use members of the holder's class, empty the Owned in its
// OnDisposing or Destroyed: in the destructor, some members are gone already.
template <class T>
class Owned {
public:
    Owned() = default;
    Owned(std::nullptr_t) {}
    template <class U>
    Owned(std::shared_ptr<U> operation) : operation_(std::move(operation)) {}
    template <class U>
    Owned(Owned<U>&& other) noexcept : operation_(other.Release()) {}
    Owned(Owned&& other) noexcept : operation_(other.Release()) {}
    Owned& operator=(Owned other) noexcept {
        std::swap(operation_, other.operation_);
        return *this;
    }
    ~Owned() {
        if (const std::shared_ptr<T> operation = std::exchange(operation_, nullptr)) operation->Dispose();
    }

    T* operator->() const { return operation_.get(); }
    T& operator*() const { return *operation_; }
    T* Get() const { return operation_.get(); }
    explicit operator bool() const { return operation_ != nullptr; }
    const std::shared_ptr<T>& Shared() const { return operation_; }

    // Returns the operation without disposing it.
    std::shared_ptr<T> Release() { return std::exchange(operation_, nullptr); }

private:
    std::shared_ptr<T> operation_;
};

template <class T>
Owned(std::shared_ptr<T>) -> Owned<T>;

}  // namespace Corvane
