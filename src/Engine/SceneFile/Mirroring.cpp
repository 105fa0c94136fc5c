/*
 * Keeps a list of placed objects and turns them over when the direction of reading changes. Follow
 * and FollowAsArrow fill the list; ChangeSides flips each living entry, then walks all open scenes
 * so that layouts, drawables and listeners adapt.
 */
#include "Engine/SceneFile/Mirroring.h"

#include "Engine/Drawing/Drawable.h"
#include "Engine/Layout/Layout.h"
#include "Engine/Layout/LayoutGroup.h"
#include "Engine/SceneObject.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

struct Follower {
    Ref<SceneObject> object;
    bool isArrow;
};
std::vector<Follower> followers;

void AddFollower(Follower follower) {
    // Destroyed objects are dropped only when the list is full, which keeps adding cheap. If all 8
    // of 8 live, room grows to 16; if 3 live, the 8 places suffice.
    if (followers.size() == followers.capacity()) {
        std::erase_if(followers, [](const Follower& one) { return !one.object; });
        followers.reserve(2 * followers.size());
    }
    followers.push_back(std::move(follower));
}

// Low and high side swap roles: anchors 0 to 0.25 with offsets 10 and -5 become 0.75 to 1 with 5
// and -10. Doing it twice brings the old place back, so it serves both directions.
void Mirror(Transform& place) {
    const Vec2 anchorMin = place.AnchorMin(), anchorMax = place.AnchorMax();
    const Vec2 offsetMin = place.OffsetMin(), offsetMax = place.OffsetMax();
    place.SetPivot({1 - place.Pivot().x, place.Pivot().y});
    place.SetAnchors({1 - anchorMax.x, anchorMin.y}, {1 - anchorMin.x, anchorMax.y});
    place.SetOffsets({-offsetMax.x, offsetMin.y}, {-offsetMin.x, offsetMax.y});
}

void TellSidesChanged(SceneObject& object) {
    if (object.Get<LayoutGroup>()) Layout::MarkDirty(object);
    // it paints relative to the pivot, which has changed
    if (auto* drawable = object.Get<Drawable>()) drawable->Repaint();
    object.Send("SidesChanged");
    for (std::size_t i = 0; i < object.ChildCount(); i++) TellSidesChanged(object.Child(i));
}

}  // namespace

void Mirroring::Follow(SceneObject& object) {
    const Transform& place = object.Place();
    // A symmetric object looks the same mirrored and needn't be listed. This is judged once, so
    // the object must have its final place by now.
    const bool isSymmetric = place.Pivot().x == 0.5f && place.AnchorMin().x == 1 - place.AnchorMax().x &&
                             place.OffsetMin().x == -place.OffsetMax().x;
    if (!isSymmetric) AddFollower({&object, false});
}

void Mirroring::FollowAsArrow(SceneObject& object) {
    AddFollower({&object, true});
}

void Mirroring::ChangeSides() {
    // a copy: a listener to the new size may build more objects
    for (const auto& [object, isArrow] : std::vector(followers)) {
        if (!object) continue;
        Transform& place = object->Place();
        const Vec3 scale = place.LocalScale();
        isArrow ? place.SetLocalScale({-scale.x, scale.y, scale.z}) : Mirror(place);
    }
    // Sent after the followers are turned, so receivers find them in their new places.
    for (const auto& scene : Scenes::Open())
        for (std::size_t i = 0; i < scene->Roots().size(); i++) TellSidesChanged(*scene->Roots()[i]);
}

}  // namespace Corvane
