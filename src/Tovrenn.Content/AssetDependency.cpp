/*
 * Builds the path of a dependency's content from a folder chosen by type and the asset id in lower
 * case, and compares dependencies by type and asset id alone.
 */
#include "Tovrenn.Content/AssetDependency.h"

#include "Tovrenn.Content/ContentFolders.h"
#include "base/Text.h"

namespace Korrund {
namespace {

std::string_view FolderOf(AssetDependency::EAssetType type) {
    switch (type) {
        case AssetDependency::EAssetType::Skill:
            return ContentFolders::skills;
        case AssetDependency::EAssetType::Buff:
            return ContentFolders::buffs;
        case AssetDependency::EAssetType::Unit:
            return ContentFolders::units;
        case AssetDependency::EAssetType::Deployment:
            return ContentFolders::deployments;
        case AssetDependency::EAssetType::Arena:
            return ContentFolders::arenas;
    }
    // Reached only by a value outside the enumeration; the path is then the bare id.
    return {};
}

}  // namespace

std::string AssetDependency::GetBundlePath() const {
    return std::string(FolderOf(assetType)) + LowerCase(assetId);
}

// Neither id nor count takes part: entries that need the same content 2 and 5 times are equal, so
// merging them loses a count.
bool AssetDependencyComparer::operator()(const AssetDependency& a, const AssetDependency& b) const {
    return a.assetType == b.assetType && SameIgnoringCase(a.assetId, b.assetId);
}

}  // namespace Korrund
