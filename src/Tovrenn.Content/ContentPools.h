#pragma once

#include "Tovrenn.Content/ContentInstancier.h"

// Behind ContentInstancier, Prefab and PendingLoads: pools by the path of what they hold.

namespace Corvane {
class Scene;
}

namespace Korrund {

class ContentPools {
public:
    static ContentInstancier::Token Take(std::string path, ContentInstancier::PooledCallback callback);
    // An operation that fills a pool; null when there is one.
    static ContentInstancier::Loading Preload(std::string path, int count);
    // At once, from a pool that is there; null when it isn't. Allocates nothing. `id` in any case.
    static Corvane::SimplePoolableObject* TakeLoaded(std::string_view folder, std::string_view id);
    // Pools lie in the current scene. A match that runs beside other scenes names its own, and null when it is over:
    // all that is seen of it then stands there, and goes with it.
    static void SetMatchScene(Corvane::Scene* scene);
    static Corvane::Scene& MatchScene();

    static bool IsLoading();  // the template of any pool
    static void Reset();
};

bool HasContentLoader();
Corvane::IAssetLoader& ContentLoader();

}  // namespace Korrund
