#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Corvane.Runtime/foundation/CancellationToken.h"
#include "Corvane.Runtime/foundation/IAssetLoader.h"
#include "base/Fields.h"

namespace Corvane {
class SceneObject;
class SimplePoolableObject;
class TextureAsset;
}  // namespace Corvane

namespace Korrund {

struct AssetDependency;
struct CardDescription;
struct EventDescription;
struct PrefabMap;

// Provides content by the asset ids of the game's data, in any letter case: units and effects, pictures, and tables
// that designers fill.
//
// A callback is called once, with null when there is no such content. It may come after its caller is gone: capture a
// Ref.
class ContentInstancier {
public:
    using Loading = std::shared_ptr<LoadingOperation>;
    using Token = std::shared_ptr<CancellationToken>;

    static void SetLoader(std::shared_ptr<IAssetLoader> loader);  // call it before any other function
    static void Reset();

    // Objects from a pool; PutInPool() returns them. The returned token cancels the request; it is null when the
    // callback was called already. Only a few templates load at a time, the others wait.
    using PooledCallback = std::function<void(SimplePoolableObject*)>;
    static Token InstanceUnitByID(std::string_view id, PooledCallback callback);
    static Token InstanceSkillByID(std::string_view id, PooledCallback callback);
    static Token InstanceBuffByID(std::string_view id, PooledCallback callback);
    static Token InstanceDeploymentByID(std::string_view id, PooledCallback callback);
    static Token InstanceEmoteByID(std::string_view id, PooledCallback callback);
    static Token InstanceChestById(std::string_view id, PooledCallback callback);
    static Token InstanceCowById(std::string_view id, PooledCallback callback);

    // Creates pools in advance, so that nothing of this must be loaded later. The caller runs the operations.
    static std::vector<Loading> PreloadAssets(const std::vector<AssetDependency>& dependencies);

    // A new object in the current scene. The caller runs the operation; this holds for the following functions too.
    using ObjectCallback = std::function<void(SceneObject*)>;
    static Loading GetInstance(const std::string& path, ObjectCallback callback);
    static Loading GetCardImage(std::string_view id, ObjectCallback callback);
    static Loading GetArenaImage(std::string_view id, ObjectCallback callback);
    // the id isn't converted to lower case
    static Loading GetSpecialOffer(std::string_view id, ObjectCallback callback);
    static Loading GetSpecialOfferMini(std::string_view id, ObjectCallback callback);

    // Content of class T: a kind of Asset, or a record that is read from JSON.
    template <class T>
    using Callback = std::function<void(std::shared_ptr<const T>)>;
    template <class T>
    static Loading GetObject(const std::string& path, Callback<T> callback) {
        return Load(path, [callback = std::move(callback)](const std::shared_ptr<Asset>& asset) {
            if (callback) callback(As<T>(asset));
        });
    }
    template <class Map>  // an AssetMap or a CardMap
    static Loading GetAssetMap(std::string_view id, Callback<Map> callback) {
        return GetObject<Map>(AssetMapPath(id), std::move(callback));
    }
    static Loading GetPrefabMap(std::string_view id, Callback<PrefabMap> callback);
    static Loading GetCardDescription(std::string_view id, Callback<CardDescription> callback);
    static Loading GetEventDescription(std::string_view id, Callback<EventDescription> callback);
    static Loading GetArenaLobbyBackground(std::string_view id, Callback<TextureAsset> callback);

    // Paths of content.
    static std::string GetBundleNameForUnit(std::string_view id);
    static std::string GetBundleNameForSkill(std::string_view id);
    static std::string GetBundleNameForBuff(std::string_view id);
    static std::string GetBundleNameForDeployment(std::string_view id);
    static std::string GetBundleNameForCardImage(std::string_view id);
    static std::string GetBundleNameForSpecialOffer(std::string_view id);

private:
    static Loading Load(const std::string& path, std::function<void(const std::shared_ptr<Asset>&)> callback);
    static bool ReadRecord(const Asset* asset, const Type& type, void* record);
    static std::string AssetMapPath(std::string_view id);

    template <class T>
    static std::shared_ptr<const T> As(const std::shared_ptr<Asset>& asset) {
        if constexpr (std::derived_from<T, Asset>) {
            return std::dynamic_pointer_cast<const T>(asset);
        } else {
            auto record = std::make_shared<T>();
            if (!ReadRecord(asset.get(), T::RecordType, record.get())) return nullptr;
            if constexpr (requires { record->name; }) record->name = asset->name;
            return record;
        }
    }
};

}  // namespace Korrund
