#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "Engine/Drawing/Sprite.h"
#include "base/Signal.h"

namespace Korrund {

// The pictures of an AssetMap, for widgets that change their picture often, such as the rows of a list. All widgets
// share the data: while one of them exists, the map is loaded once, and each picture is looked up once.
class MapPictures {
public:
    explicit MapPictures(const char* map) : map_(map) {}

    bool IsLoaded() const;
    // Calls `loaded` when the map is loaded, possibly at once. Replaces an earlier callback of this object.
    void Load(std::function<void()> loaded);

    // Null while loading, and for unknown ids.
    SpritePtr Find(std::string_view id) const;
    SpritePtr First() const;

private:
    struct Shared;

    const char* map_;
    std::shared_ptr<Shared> shared_;
    Subscription waiting_;
};

}  // namespace Korrund
