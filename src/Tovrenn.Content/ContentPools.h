#pragma once

#include "Tovrenn.Content/ContentInstancier.h"

// Internal to ContentInstancier, Prefab and PendingLoads: pools by the path of their template.

namespace Corvane {
class Scene;
}

namespace Korrund {

class ContentPools {
public:
    static ContentInstancier::Token Take(std::string path, ContentInstancier::PooledCallback callback);
    // An operation that creates and fills a pool; null when it exists.
    static ContentInstancier::Loading Preload(std::string path, int count);
    // Takes an object from an existing pool; null when there is none. Allocates nothing. `id` may have any letter case.
    static SimplePoolableObject* TakeLoaded(std::string_view folder, std::string_view id);
    // Pools are created in the current scene. A match that runs beside other scenes sets its own scene here, and null
    // when it is over: its objects stand in that scene and are destroyed with it.
    static void SetMatchScene(Scene* scene);
    static Scene& MatchScene();

    static bool IsLoading();  // true while any pool's template is loading
    static void Reset();
};

bool HasContentLoader();
IAssetLoader& ContentLoader();

}  // namespace Korrund
