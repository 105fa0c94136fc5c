#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "Engine/Drawing/Sprite.h"
#include "base/Signal.h"

namespace Korrund {

// The pictures of an AssetMap, for a widget that changes its own often, as those in the rows of a list do. Widgets
// share what they use: while any of them lives, the map is read once and each picture is found once.
class MapPictures {
public:
    explicit MapPictures(const char* map) : map_(map) {}

    bool IsLoaded() const;
    // Calls `loaded` when the map is there, perhaps at once. It replaces the one who waited before.
    void Load(std::function<void()> loaded);

    // Null while it loads, and for an id that it lacks.
    Corvane::SpritePtr Find(std::string_view id) const;
    Corvane::SpritePtr First() const;

private:
    struct Shared;

    const char* map_;
    std::shared_ptr<Shared> shared_;
    Corvane::Subscription waiting_;
};

}  // namespace Korrund
