#pragma once

#include <string>
#include <string_view>

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"

namespace Korrund {

// A reference from one template of the match to another, by its path below prefabs/match/: impactFX="effects/blow". It
// is loaded as soon as it is named, and all references to it share a pool.
class Prefab {
public:
    Prefab() = default;
    explicit Prefab(std::string_view path);

    explicit operator bool() const { return !path_.empty(); }
    const std::string& Path() const { return path_; }

    // Takes an instance; null without a template, and while that is loading.
    SimplePoolableObject* Take() const;
    SimplePoolableObject* TakeAt(Vec3 position) const;
    template <class T>
    T* Take() const {
        SimplePoolableObject* object = Take();
        T* wanted = dynamic_cast<T*>(object);
        if (object && !wanted) object->PutInPool();
        return wanted;
    }

private:
    std::string path_;
};

bool FromText(std::string_view text, Prefab& prefab);

}  // namespace Korrund
