#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "base/Fields.h"

namespace Corvane {

// What the content builder writes about its bundles.

// Part of the download addresses. Raise it when older versions of the game can't read the new bundles.
constexpr const char* bundleVersion = "1";

// Which bundles there are, also those that are not on this device. The asset "AssetBundleManifest" of a bundle of its
// own.
struct AssetBundleManifest {
    struct Bundle {
        std::string name;
        std::string hash;                       // 32 hexadecimal digits
        std::vector<std::string> dependencies;  // direct and indirect
        FIELDS(Bundle, name, hash, dependencies)
    };
    std::vector<Bundle> bundles;
    FIELDS(AssetBundleManifest, bundles)

    const Bundle* Find(std::string_view name) const;
};

// metas.json
struct BundleMeta {
    std::string bundleName;
    std::string crc;         // MD5 of the file, 32 upper-case hexadecimal digits; empty: isn't checked
    std::uint64_t size = 0;  // bytes
    FIELDS(BundleMeta, bundleName, crc, size)
};
struct BundleMetaWrapper {
    std::vector<BundleMeta> metas;
    FIELDS(BundleMetaWrapper, metas)
};

}  // namespace Corvane
