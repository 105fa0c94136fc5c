#pragma once

#include <functional>
#include <mutex>
#include <unordered_set>

#include "base/Namespaces.h"

namespace Corvane {

// All living objects of a kind, for developers' tools that count them. They may come and go on any thread.
template <class T>
class LoadedObjects {
public:
    static void Add(const T& object) {
        const std::lock_guard lock(All().mutex);
        All().objects.insert(&object);
    }
    static void Remove(const T& object) {  // to be called first in the destructor
        const std::lock_guard lock(All().mutex);
        All().objects.erase(&object);
    }
    // holds the lock, so that no object is destroyed meanwhile
    static void ForEach(const std::function<void(const T&)>& call) {
        const std::lock_guard lock(All().mutex);
        for (const T* object : All().objects) call(*object);
    }

private:
    struct Objects {
        std::mutex mutex;
        std::unordered_set<const T*> objects;
    };
    static Objects& All() {
        static Objects& all = *new Objects();  // never destroyed: some objects are destroyed after main()
        return all;
    }
};

}  // namespace Corvane
