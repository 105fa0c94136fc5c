#pragma once

#include <string_view>
#include <vector>

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Tovrenn.Content/ContentPools.h"

namespace Korrund {

// The requests for pooled objects that are still pending. They are cancelled with this object, so their callbacks may
// capture the owner's `this`.
class PendingLoads {
public:
    PendingLoads() = default;
    PendingLoads(const PendingLoads&) = delete;
    PendingLoads& operator=(const PendingLoads&) = delete;
    ~PendingLoads() { Cancel(); }

    // Calls `arrived(View&)`: at once and without allocating if the content is loaded, else when it is. Never after
    // Cancel(), nor for content that is missing or has no View. `folder` is one of ContentFolders.
    template <class View, class Arrived>
    void Instance(std::string_view folder, std::string_view id, Arrived arrived) {
        auto hand = [arrived = std::move(arrived)](SimplePoolableObject* object) {
            if (auto* view = dynamic_cast<View*>(object))
                arrived(*view);
            else if (object)
                object->PutInPool();
        };
        if (SimplePoolableObject* object = ContentPools::TakeLoaded(folder, id))
            hand(object);
        else
            Load(folder, id, std::move(hand));
    }

    void Cancel();

private:
    void Load(std::string_view folder, std::string_view id, ContentInstancier::PooledCallback callback);

    std::vector<ContentInstancier::Token> tokens_;
};

}  // namespace Korrund
