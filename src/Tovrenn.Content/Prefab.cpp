/*
 * Preloads a pool with one object as soon as a reference is made, so that taking one later only
 * looks up that pool.
 */
#include "Tovrenn.Content/Prefab.h"

#include "Tovrenn.Content/ContentFolders.h"
#include "Tovrenn.Content/ContentPools.h"
#include "base/Text.h"

namespace Korrund {

// Lower case lets differently written references share one pool.
Prefab::Prefab(std::string_view path) : path_(LowerCase(path)) {
    if (path_.empty() || !HasContentLoader()) return;
    if (const auto loading = ContentPools::Preload(std::string(ContentFolders::ofMatch) + path_, 1)) loading->Run();
}

SimplePoolableObject* Prefab::Take() const {
    return path_.empty() ? nullptr : ContentPools::TakeLoaded(ContentFolders::ofMatch, path_);
}

SimplePoolableObject* Prefab::TakeAt(Vec3 position) const {
    SimplePoolableObject* object = Take();
    if (object) object->Object().Place().SetPosition(position);
    return object;
}

// Accepts any text; an empty one gives an empty reference.
bool FromText(std::string_view text, Prefab& prefab) {
    prefab = Prefab(text);
    return true;
}

}  // namespace Korrund
