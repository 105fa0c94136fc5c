/*
 * Loads an asset map once for all objects that name it and caches its pictures. The first Load()
 * starts the operation, later ones wait for the same signal, and Find() fills the cache on demand.
 */
#include "Tovrenn.Runtime/ui/MapPictures.h"

#include <map>
#include <utility>

#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/ContentInstancier.h"

namespace Korrund {

struct MapPictures::Shared {
    std::shared_ptr<const AssetMap> map;
    std::map<const AssetMap::ItemConfig*, SpritePtr> found;
    bool isLoading = false;
    Signal<> onLoaded;
};

bool MapPictures::IsLoaded() const {
    return shared_ && shared_->map;
}

void MapPictures::Load(std::function<void()> loaded) {
    // Weak pointers let the data go with its last user. The keys only view the names, so a name
    // must stay valid for the whole run, as a literal does.
    static std::map<std::string_view, std::weak_ptr<Shared>> inUse;
    if (!shared_) shared_ = inUse[map_].lock();
    if (!shared_) inUse[map_] = shared_ = std::make_shared<Shared>();
    if (IsLoaded()) return loaded();
    // Connected before the operation runs, so this object also hears of a load that ends at once.
    waiting_ = shared_->onLoaded.Connect(std::move(loaded));
    if (std::exchange(shared_->isLoading, true)) return;
    // Holds the data weakly: if all users are gone by then, the result is dropped.
    const auto keep = [weak = std::weak_ptr(shared_)](std::shared_ptr<const AssetMap> map) {
        const auto shared = weak.lock();
        if (!shared) return;
        shared->isLoading = false;  // after a failure the next request tries again
        if (!map) return;
        shared->map = std::move(map);
        shared->onLoaded();
    };
    ContentInstancier::GetAssetMap<AssetMap>(map_, keep)->Run();
}

SpritePtr MapPictures::Find(std::string_view id) const {
    const AssetMap::ItemConfig* item = IsLoaded() ? shared_->map->GetItemConfig(id) : nullptr;
    if (!item) return nullptr;
    SpritePtr& picture = shared_->found[item];
    if (!picture) picture = item->Picture();
    return picture;
}

SpritePtr MapPictures::First() const {
    return IsLoaded() && !shared_->map->items.empty() ? Find(shared_->map->items.front().id) : nullptr;
}

}  // namespace Korrund
