/*
 * Turns asset ids into paths and requests the content that lies there. Objects that are used again
 * and again come from ContentPools; everything else goes through Load, which attaches the callback
 * and returns an operation that still has to be run. On top of Load, GetInstance builds a new
 * object, and GetObject gives an asset or a record read from JSON. Both ways use the one loader
 * kept here, so it must be set before the first request.
 */
#include "Tovrenn.Content/ContentInstancier.h"

#include "Engine/Drawing/TextureAsset.h"
#include "Engine/SceneFile/ObjectTemplate.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Content/AssetDependency.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentFolders.h"
#include "Tovrenn.Content/ContentPools.h"
#include "Tovrenn.Content/EventDescription.h"
#include "Tovrenn.StaticData/stats/CardDescription.h"
#include "base/DebugLogger.h"
#include "base/Json.h"
#include "base/Text.h"

namespace Korrund {
namespace {

// Null before SetLoader() and after Reset(). ContentPools reaches it through ContentLoader().
std::shared_ptr<IAssetLoader> assetLoader;

// The path is also the key of a pool, so the lower case makes "Frog" and "frog" share the pool of
// "prefabs/match/units/frog".
std::string Path(std::string_view folder, std::string_view id) {
    return std::string(folder) + LowerCase(id);
}

}  // namespace

bool HasContentLoader() {
    return assetLoader != nullptr;
}

// Throws rather than returning null, so callers needn't check; HasContentLoader() lets them ask
// beforehand.
IAssetLoader& ContentLoader() {
    if (!assetLoader) throw Error("content was requested before ContentInstancier had an asset loader");
    return *assetLoader;
}

// Pools and requests that were begun with an earlier loader stay as they are.
void ContentInstancier::SetLoader(std::shared_ptr<IAssetLoader> loader) {
    assetLoader = std::move(loader);
}

void ContentInstancier::Reset() {
    // The pools go first: ending them calls waiting callbacks with null, and such a callback may
    // request other content, for which the loader must still be there.
    ContentPools::Reset();
    assetLoader = nullptr;
}

// --- pooled objects

ContentInstancier::Token ContentInstancier::InstanceUnitByID(std::string_view id, PooledCallback callback) {
    return ContentPools::Take(Path(ContentFolders::units, id), std::move(callback));
}
ContentInstancier::Token ContentInstancier::InstanceSkillByID(std::string_view id, PooledCallback callback) {
    return ContentPools::Take(Path(ContentFolders::skills, id), std::move(callback));
}
ContentInstancier::Token ContentInstancier::InstanceBuffByID(std::string_view id, PooledCallback callback) {
    return ContentPools::Take(Path(ContentFolders::buffs, id), std::move(callback));
}
ContentInstancier::Token ContentInstancier::InstanceDeploymentByID(std::string_view id, PooledCallback callback) {
    return ContentPools::Take(Path(ContentFolders::deployments, id), std::move(callback));
}
// Emotes, chests and cows lie outside the folder of the match, so their pools belong to the scene
// that is current when the template has loaded, not to the match's scene.
ContentInstancier::Token ContentInstancier::InstanceEmoteByID(std::string_view id, PooledCallback callback) {
    return ContentPools::Take(Path(ContentFolders::emotes, id), std::move(callback));
}
ContentInstancier::Token ContentInstancier::InstanceChestById(std::string_view id, PooledCallback callback) {
    return ContentPools::Take(Path(ContentFolders::chests, id), std::move(callback));
}
ContentInstancier::Token ContentInstancier::InstanceCowById(std::string_view id, PooledCallback callback) {
    return ContentPools::Take(Path(ContentFolders::cows, id), std::move(callback));
}

// Preload gives null for a path that has a usable pool or is already requested, so repetitions are
// left out and the first entry decides the count: the same unit with counts 2 and then 5 gives one
// operation and a pool made with 2.
std::vector<ContentInstancier::Loading> ContentInstancier::PreloadAssets(
    const std::vector<AssetDependency>& dependencies) {
    std::vector<Loading> operations;
    for (const AssetDependency& dependency : dependencies)
        if (Loading operation = ContentPools::Preload(dependency.GetBundlePath(), dependency.count))
            operations.push_back(std::move(operation));
    return operations;
}

// --- new objects

ContentInstancier::Loading ContentInstancier::GetInstance(const std::string& path, ObjectCallback callback) {
    return Load(path, [callback = std::move(callback)](const std::shared_ptr<Asset>& asset) {
        // Null when the loading failed and also when the content is of another kind; the callback
        // gets null in both cases.
        const auto found = std::dynamic_pointer_cast<ObjectTemplate>(asset);
        SceneObject* made = nullptr;
        // The scene is looked up when the loading ends, not when the object is requested, so the
        // object appears in whichever scene is current by then. made is set only if Make returns.
        if (found) Corvane::Guarded([&] { made = &found->Make(Scenes::Current()); });
        if (callback) callback(made);
    });
}
ContentInstancier::Loading ContentInstancier::GetCardImage(std::string_view id, ObjectCallback callback) {
    return GetInstance(Path(ContentFolders::images, id), std::move(callback));
}
// Uses the folder of the card images, so a card and an arena with the same id would get the same
// content.
ContentInstancier::Loading ContentInstancier::GetArenaImage(std::string_view id, ObjectCallback callback) {
    return GetInstance(Path(ContentFolders::images, id), std::move(callback));
}
ContentInstancier::Loading ContentInstancier::GetSpecialOffer(std::string_view id, ObjectCallback callback) {
    return GetInstance(std::string(ContentFolders::specialOffers).append(id), std::move(callback));
}
ContentInstancier::Loading ContentInstancier::GetSpecialOfferMini(std::string_view id, ObjectCallback callback) {
    return GetInstance(std::string(ContentFolders::specialOffersMini).append(id), std::move(callback));
}

// --- content itself

ContentInstancier::Loading ContentInstancier::Load(const std::string& path,
                                                   std::function<void(const std::shared_ptr<Asset>&)> callback) {
    auto loading = ContentLoader().LoadAssetAsync(path, "", 2);
    // The callback is captured in both branches, so that a failure reaches the caller as null. A
    // cancelled loading is no fault of the content and isn't logged. The callback isn't tested
    // here because GetInstance and GetObject pass a lambda of their own, which tests the caller's
    // one.
    loading->Then(callback, [path, callback](const Error& error) {
        if (!dynamic_cast<const Cancelled*>(&error)) LOG_WARNING(path + ": " + error.what());
        callback(nullptr);
    });
    return loading;
}

// Gives false for a null asset, for one that isn't text and for text that can't be read. The error
// is logged and not thrown, so that As() can return null and the callback is still called. As()
// also drops the record then, so it doesn't matter how much of it was filled.
bool ContentInstancier::ReadRecord(const Asset* asset, const Type& type, void* record) {
    const auto* text = dynamic_cast<const TextAsset*>(asset);
    if (text) try {
            ReadJson(text->text, type, record);
            return true;
        } catch (const Error& error) {
            DebugLogger::LogException(Error(asset->name + ": " + error.what()));
        }
    return false;
}

std::string ContentInstancier::AssetMapPath(std::string_view id) {
    return Path(ContentFolders::assetMaps, id);
}
// GetObject takes its class from the type of the callback. A PrefabMap is no Asset, so As() reads
// it from JSON text.
ContentInstancier::Loading ContentInstancier::GetPrefabMap(std::string_view id, Callback<PrefabMap> callback) {
    return GetObject(Path(ContentFolders::prefabMaps, id), std::move(callback));
}
ContentInstancier::Loading ContentInstancier::GetCardDescription(std::string_view id,
                                                                 Callback<CardDescription> callback) {
    return GetObject(Path(ContentFolders::cardDescriptions, id), std::move(callback));
}
ContentInstancier::Loading ContentInstancier::GetEventDescription(std::string_view id,
                                                                  Callback<EventDescription> callback) {
    return GetObject(Path(ContentFolders::eventDescriptions, id), std::move(callback));
}
ContentInstancier::Loading ContentInstancier::GetArenaLobbyBackground(std::string_view id,
                                                                      Callback<TextureAsset> callback) {
    return GetObject(Path(ContentFolders::arenaBackgrounds, id), std::move(callback));
}

// --- where it lies

std::string ContentInstancier::GetBundleNameForUnit(std::string_view id) {
    // Must stay equal to the path in InstanceUnitByID() and in AssetDependency::GetBundlePath(),
    // otherwise preloading would fill a pool that nobody asks for. The same holds for skills,
    // buffs and deployments.
    return Path(ContentFolders::units, id);
}
std::string ContentInstancier::GetBundleNameForSkill(std::string_view id) {
    return Path(ContentFolders::skills, id);
}
std::string ContentInstancier::GetBundleNameForBuff(std::string_view id) {
    return Path(ContentFolders::buffs, id);
}
std::string ContentInstancier::GetBundleNameForDeployment(std::string_view id) {
    return Path(ContentFolders::deployments, id);
}
std::string ContentInstancier::GetBundleNameForCardImage(std::string_view id) {
    return Path(ContentFolders::images, id);
}
std::string ContentInstancier::GetBundleNameForSpecialOffer(std::string_view id) {
    return Path(ContentFolders::specialOffers, id);
}

}  // namespace Korrund
