/*
 * Applies RECORD to the bundle list types and finds manifest entries by a linear search.
 */
#include "Engine/Bundles/BundleLists.h"

#include <algorithm>

namespace Corvane {

RECORD(AssetBundleManifest::Bundle)
RECORD(AssetBundleManifest)
RECORD(BundleMeta)
RECORD(BundleMetaWrapper)

const AssetBundleManifest::Bundle* AssetBundleManifest::Find(std::string_view name) const {
    const auto found = std::ranges::find(bundles, name, &Bundle::name);
    // Points into `bundles`, so changing that vector can invalidate it.
    return found == bundles.end() ? nullptr : &*found;
}

}  // namespace Corvane
