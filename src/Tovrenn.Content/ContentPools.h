#pragma once

#include "Tovrenn.Content/ContentInstancier.h"

// Behind ContentInstancier: pools by the path of what they hold.

namespace Korrund {

class ContentPools {
public:
    static ContentInstancier::Token Take(std::string path, ContentInstancier::PooledCallback callback);
    // An operation that fills a pool; null when there is one.
    static ContentInstancier::Loading Preload(std::string path, int count);
    static void Reset();
};

Corvane::IAssetLoader& ContentLoader();

}  // namespace Korrund
