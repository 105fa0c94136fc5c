#pragma once

#include <memory>

#include "Tovrenn.Content/AssetMap.h"

namespace Korrund {

// Null when the map has no such id or couldn't be loaded.
inline SpritePtr PictureIn(const std::shared_ptr<const AssetMap>& map, const std::string& id) {
    const AssetMap::ItemConfig* entry = map ? map->GetItemConfig(id) : nullptr;
    return entry ? entry->Picture() : nullptr;
}

}  // namespace Korrund
