/*
 * Keeps a list of what is visible, finds out what changed since the last frame and redraws only
 * that. Follow() brings the list up to date: it collects entries when objects or renderers come or
 * go, measures each entry against its camera, canvas, groups and masks, and sorts them. Whatever
 * changes marks its old and new area, either as damage on the screen or as a flag on the view that
 * draws into a texture. DrawTargets() then redraws the flagged textures and measures what shows
 * them, so it belongs between Follow() and DrawScreen(), which draws the damaged areas and clears
 * them.
 */
#include "Engine/Drawing/DrawList.h"

#include <algorithm>
#include <cmath>

#include "Engine/Camera.h"
#include "Engine/Canvas.h"
#include "Engine/Drawing/Drawable.h"
#include "Engine/Drawing/Drawing.h"
#include "Engine/Drawing/MeshEffect.h"
#include "Engine/Drawing/Painter.h"
#include "Engine/Drawing/RectMask.h"
#include "Engine/Drawing/Renderer.h"
#include "Engine/Drawing/WorldRenderers.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

// Means "no clip" and "all of it". Its size is finite, so that it can be intersected and compared
// like other areas.
constexpr Rect everything{-1e6f, -1e6f, 2e6f, 2e6f};

Rect ToRect(const PixelRect& area) {
    return {static_cast<float>(area.x), static_cast<float>(area.y), static_cast<float>(area.width),
            static_cast<float>(area.height)};
}

// Keeps x and y of the axes and of the origin and drops the depth, which is enough to place a flat
// painting on the screen.
ScreenPlace Flat(const Matrix& toPixels, const Matrix& world) {
    const Vec3 x = toPixels.Direction(world.x), y = toPixels.Direction(world.y), origin = toPixels.Point(world.origin);
    return {{x.x, x.y}, {y.x, y.y}, {origin.x, origin.y}};
}

// What the box covers on the screen, with a margin.
Rect Covered(const Matrix& toPixels, const Painting::Box& box, float margin) {
    // Each axis of the box adds the size of its x to the width and of its y to the height. With a
    // scale of 10 and a quarter turn, a box of 2 by 4 has the axes (0, 20) and (-40, 0), so it
    // covers 40 by 20.
    const Vec3 middle = toPixels.Point((box.low + box.high) * 0.5f), size = box.high - box.low;
    const Vec3 x = toPixels.x * size.x, y = toPixels.y * size.y, z = toPixels.z * size.z;
    const float width = std::abs(x.x) + std::abs(y.x) + std::abs(z.x) + 2 * margin;
    const float height = std::abs(x.y) + std::abs(y.y) + std::abs(z.y) + 2 * margin;
    return {middle.x - width / 2, middle.y - height / 2, width, height};
}

// A shadow on the ground changes in size with the height of what casts it and is then pressed onto
// y = 0. With a `minScale` of 0.5, a `maxHeight` of 4 and a `heightScale` of 1, a height of 2
// gives 1 - 0.5 * 0.5 = 0.75. Without a `maxHeight` the size stays.
Matrix ShadowOf(const Matrix& toWorld, const Renderer::Shadow& shadow, const Camera::Shadows& shadows) {
    const Matrix cast = toWorld * shadow.transform;
    if (!shadow.projectGround) return cast;
    const float height = shadows.maxHeight > 0 ? toWorld.origin.y * shadow.heightScale / shadows.maxHeight : 0;
    const float scale = 1 + (shadows.minScale - 1) * std::clamp(height, 0.0f, 1.0f);
    const auto flat = [](Vec3 v) { return Vec3{v.x, 0, v.z}; };
    return {flat(cast.x) * scale, flat(cast.y) * scale, flat(cast.z) * scale, flat(cast.origin)};
}

// Insertion sort, quick for a list that is nearly in order. Gives up when too much has to move.
template <class T>
bool SortByInsertion(std::vector<T>& items) {
    // The limit is for the whole list: 100 items may move 1600 places in all. When it gives up,
    // the list still holds every item, only not in order, so the caller has to sort it.
    std::size_t allowed = items.size() * 16;
    for (std::size_t i = 1; i < items.size(); i++) {
        if (!(items[i] < items[i - 1])) continue;
        const T item = items[i];
        const auto here = items.begin() + static_cast<std::ptrdiff_t>(i);
        // Everything before `here` is already in order. Searching for the upper bound puts an item
        // behind its equals, so these keep their order.
        const auto place = std::upper_bound(items.begin(), here, item);
        const auto moves = static_cast<std::size_t>(here - place);
        if (moves > allowed) return false;
        allowed -= moves;
        std::move_backward(place, here, here + 1);
        *place = item;
    }
    return true;
}

}  // namespace

// Does nothing once the whole screen is damaged, which spares the work of merging areas. Lists
// other than the main one have no damage to keep.
void DrawList::DamageScreen(const Rect& area) {
    if (allDamaged_ || !main_) return;
    const PixelRect screen = ToPixels({0, 0, screen_.x, screen_.y}), damaged = Common(ToPixels(area), screen);
    damage_.Add(damaged);
    // Set only when this one area covers the screen, not when several do so together.
    allDamaged_ = damaged == screen;
}

// Changes of shadows are marked in their map.
void DrawList::MarkChanged(View& view, const Rect& area) {
    // An entry that wasn't visible has an empty area, so its appearing or going marks only the
    // place where it can be seen.
    if (area.width <= 0 || area.height <= 0) return;
    view.changed = true;
    if (!view.target || view.sees == Sees::Shadows) DamageScreen(area);
}

// --- who is seen

int DrawList::ViewOf(const Camera* camera) {
    for (std::size_t i = 0; i < views_.size(); i++)
        if (views_[i].camera == camera) return static_cast<int>(i);
    return -1;  // a camera that is switched off
}

// An element that was in the last list keeps its entry.
void DrawList::AddEntry(Drawable& drawable, const SceneObject& object, Place place) {
    Entry entry{&drawable, &object, place};
    // A drawable remembers one position, which belongs to the main list. Other lists begin with
    // new entries each time.
    if (main_) {
        // A negative position becomes a huge number here and fails the test below. The old
        // drawable may no longer exist, so its pointer is only compared and not followed.
        const auto old = static_cast<std::size_t>(drawable.entry_);
        if (old < before_.size() && before_[old].drawable == &drawable &&
            viewsBefore_[static_cast<std::size_t>(before_[old].in.view)].camera ==
                views_[static_cast<std::size_t>(place.view)].camera) {
            // Keeps what was measured last time, so an entry that stayed as it was causes no
            // damage. This holds only under the same camera, as the old area is in that camera's
            // pixels.
            entry = before_[old];
            entry.in = place;
            // What still has its drawable after collecting wasn't taken over, and Collect() marks
            // it as gone.
            before_[old].drawable = nullptr;
        }
        drawable.entry_ = static_cast<int>(entries_.size());
    }
    // The position in the walk through the tree decides between entries that are otherwise equal,
    // so later siblings lie on top.
    entry.serial = entries_.size();
    entries_.push_back(entry);
}

// The place is passed by value: what a canvas, group or mask changes in it holds for this object
// and those below, but not for its siblings.
void DrawList::Collect(SceneObject& object, Place place) {
    // Canvases and groups come before the drawables, so that the order of an object's components
    // doesn't matter.
    for (const auto& component : object.Components()) {
        if (&component->Class() == &ClassOf<Canvas>()) {
            auto& canvas = static_cast<Canvas&>(*component);
            // Once hidden, everything below stays hidden, even under an active canvas further
            // down.
            place.hidden |= !canvas.IsActive();
            if (!only_) place.view = ViewOf(canvas.EventCamera());
            canvases_.push_back({&canvas, place.canvas, place.view});
            place.canvas = static_cast<int>(canvases_.size()) - 1;
            // A canvas with its own sorting is not cut by the masks above it.
            if (canvas.overrideSorting) place.clip = -1;
        } else if (&component->Class() == &ClassOf<CanvasGroup>() && component->IsActive()) {
            groups_.push_back({static_cast<const CanvasGroup*>(component.get()), place.group});
            place.group = static_cast<int>(groups_.size()) - 1;
        }
    }
    for (const auto& component : object.Components()) {
        if (!component->IsActive() || !component->Class().drawable) continue;
        Drawable& drawable = *component->Class().drawable(*component);
        if (!drawable.needsCanvas_ && main_) WorldRenderers::Set(*component, place.canvas < 0);  // canvases come and go
        // In the list of all scenes, a renderer without a canvas above it is left to
        // FollowWorld(). A list for a single object has to take it here.
        if (drawable.needsCanvas_ ? place.canvas < 0 || place.hidden : place.canvas < 0 && !only_) continue;
        // There is no view when the canvas belongs to a camera that is switched off.
        if (place.view >= 0) AddEntry(drawable, object, place);
    }
    // A mask holds for what is below it, not for its own object.
    for (const auto& component : object.Components())
        if (component->IsActive() && &component->Class() == &ClassOf<RectMask>()) {
            clips_.push_back({static_cast<const RectMask*>(component.get()), place.clip, place.view, {}});
            place.clip = static_cast<int>(clips_.size()) - 1;
        }
    for (std::size_t i = 0; i < object.ChildCount(); i++)
        if (object.Child(i).IsActive()) Collect(object.Child(i), place);
}

// Lists the cameras by depth. A view that was there before keeps its last state, so that
// MeasureNodes() can tell whether it moved.
void DrawList::CollectViews() {
    viewsBefore_.swap(views_);
    views_.clear();
    const auto add = [this](Camera* camera) {
        const Sees sees = !camera || camera->isInterface ? Sees::Canvases
                          : camera->shadows              ? Sees::Shadows
                                                         : Sees::World;
        const auto known = std::ranges::find(viewsBefore_, camera, &View::camera);
        const bool same = known != viewsBefore_.end() && known->sees == sees;
        // Goes before the first deeper camera, so cameras of equal depth keep their order.
        const auto place =
            std::ranges::find_if(views_, [&](const View& one) { return camera && one.camera->depth > camera->depth; });
        views_.insert(place, same ? *known : View{.camera = camera, .sees = sees});
    };
    if (main_)
        for (Camera* camera : Camera::All()) add(camera);
    // A null camera goes to the end and so is drawn over the others. It has to be added last,
    // because the search above reads the camera of each view already in the list.
    add(camera_);
    const auto same = [](const View& a, const View& b) { return a.camera == b.camera && a.sees == b.sees; };
    // With the same views in the same order, the world's entries may keep their view numbers.
    // Otherwise they are all dropped below, and version 0 makes FollowWorld() add them again.
    if (std::ranges::equal(views_, viewsBefore_, same)) return;
    // What a vanished camera had drawn straight onto the screen can lie anywhere on it.
    for (const View& view : viewsBefore_)
        if (ViewOf(view.camera) < 0 && (!view.target || view.sees == Sees::Shadows)) DamageScreen(everything);
    for (const Entry& entry : world_) MarkGone(entry, viewsBefore_[static_cast<std::size_t>(entry.in.view)]);
    world_.clear();
    worldVersion_ = 0;
}

// The view is looked up by its camera, because its number may have changed. If the camera has gone
// too, CollectViews() has dealt with it.
void DrawList::MarkGone(const Entry& entry, const View& seenIn) {
    if (const int view = ViewOf(seenIn.camera); view >= 0)
        MarkChanged(views_[static_cast<std::size_t>(view)], entry.shown);
}

void DrawList::FollowWorld() {
    const std::span<const WorldRenderers::Slot> slots = WorldRenderers::All();
    // A slot can be used again by another renderer, so the serial number tells whether the entry
    // still means the same one. Going backwards is needed because the last entry fills the gap,
    // and that one has been checked already.
    for (std::size_t i = world_.size(); i-- > 0;) {
        if (slots[static_cast<std::size_t>(world_[i].slot)].serial == world_[i].serial) continue;
        MarkChanged(views_[static_cast<std::size_t>(world_[i].in.view)], world_[i].shown);
        world_[i] = world_.back();
        world_.pop_back();
    }
    for (std::size_t slot = 0; slot < slots.size(); slot++) {
        const auto& [renderer, serial] = slots[slot];
        // Only renderers that came after the last look are new.
        if (serial <= worldVersion_) continue;
        for (std::size_t view = 0; view < views_.size(); view++) {
            const Sees sees = views_[view].sees;
            // A renderer gets an entry in each view that sees it. The view of canvases is tested
            // first, because its camera may be null.
            if (sees != Sees::Canvases && !views_[view].camera->Sees(renderer->Object())) continue;
            if (sees == Sees::World ? !renderer->onlyShadow_ : sees == Sees::Shadows && renderer->shadow_)
                world_.push_back(
                    {renderer, &renderer->Object(), {.view = static_cast<int>(view)}, serial, static_cast<int>(slot)});
        }
    }
    worldVersion_ = WorldRenderers::Version();
}

void DrawList::Collect() {
    // Swapping keeps the memory of both lists and leaves the old entries for AddEntry() to take
    // over.
    before_.swap(entries_);
    entries_.clear(), canvases_.clear(), groups_.clear(), clips_.clear();
    CollectViews();
    if (only_) {
        Place place{.view = 0};
        // The walk begins below this canvas and wouldn't meet it, but drawables that need one are
        // skipped without it.
        if (const Canvas* above = only_->Parent() ? only_->Parent()->GetInParents<Canvas>() : nullptr) {
            canvases_.push_back({above, -1, 0});
            place.canvas = 0;
        }
        Collect(const_cast<SceneObject&>(*only_), place);
    } else {
        for (const auto& scene : Scenes::Open())
            for (const auto& root : scene->Roots())
                if (root->IsActive()) Collect(*root, {});
    }
    // These weren't taken over. Their view numbers still refer to the previous views.
    for (const Entry& gone : before_)
        if (gone.drawable) MarkGone(gone, viewsBefore_[static_cast<std::size_t>(gone.in.view)]);
    before_.clear();
}

// Drops everything without marking damage. The odd tree version makes the next Follow() collect
// again.
void DrawList::Forget() {
    entries_.clear(), before_.clear(), views_.clear(), canvases_.clear(), groups_.clear(), clips_.clear();
    world_.clear(), order_.clear();
    damage_.Clear();
    allDamaged_ = false;
    worldVersion_ = 0;
    treeVersion_ = ~0u;
}

// --- where it is

void DrawList::MeasureNodes() {
    for (View& view : views_) {
        const Matrix toPixels = view.camera ? view.camera->WorldToScreen() : Matrix();
        const Color background = view.camera ? view.camera->background : Color{0, 0, 0, 0};
        const Vec2 size = view.camera ? view.camera->Size() : screen_;
        // Outside the main list the camera's own target is ignored, so that its view goes to the
        // picture that is passed to Draw().
        const Texture* target = view.camera && main_ ? view.camera->target.get() : nullptr;
        view.moved = toPixels != view.toPixels || size != view.size || target != view.target;
        // A new background shows wherever nothing covers it, so it counts as a change of
        // everything.
        if (view.moved || background != view.background) MarkChanged(view, everything);
        if (view.moved && view.camera) view.eye = view.camera->Eye();
        view.toPixels = toPixels, view.background = background, view.size = size, view.target = target;
    }
    for (CanvasNode& node : canvases_) {
        const CanvasNode* above = node.above < 0 ? nullptr : &canvases_[static_cast<std::size_t>(node.above)];
        // A nested canvas takes the order of the one above unless it has its own. The distance
        // always comes from the outermost canvas.
        node.order = node.canvas->overrideSorting || !above ? node.canvas->sortingOrder : above->order;
        if (above) {
            node.distance = above->distance;
        } else if (node.view >= 0) {
            const Vec3 origin = node.canvas->Object().Place().Position();
            node.distance = views_[static_cast<std::size_t>(node.view)].toPixels.Point(origin).z;
        }
    }
    for (GroupNode& node : groups_) {
        const bool alone = node.above < 0 || node.group->ignoreParentGroups;
        // Groups multiply: 0.5 within 0.5 gives 0.25.
        node.alpha = node.group->alpha * (alone ? 1 : groups_[static_cast<std::size_t>(node.above)].alpha);
    }
    for (ClipNode& node : clips_) {
        const Transform& place = node.mask->Object().Place();
        const View* view = node.view < 0 ? nullptr : &views_[static_cast<std::size_t>(node.view)];
        node.area = Flat(view ? view->toPixels : Matrix(), place.World()).Bounds(place.GetRect());
        // A mask within another shows only what both let through.
        if (node.above >= 0) node.area = node.area.IntersectWith(clips_[static_cast<std::size_t>(node.above)].area);
    }
}

void DrawList::Paint(const Entry& entry) {
    Drawable& drawable = *entry.drawable;
    paintings_++;
    // Reset before painting, so a drawable that marks itself while it paints is painted again next
    // time.
    drawable.dirty_ = false;
    drawable.paintVersion_++;
    // Measure() compares this with the current size, because a new size needs new vertices even if
    // nothing else changed.
    if (drawable.needsCanvas_) drawable.paintedSize_ = entry.object->Place().GetRect().Size();
    drawable.painting_.Clear();
    Painter painter(drawable.painting_, !drawable.needsCanvas_);
    // A drawable that fails is logged, and the rest of the frame goes on. What it had painted
    // until then stays.
    try {
        drawable.Paint(painter);
        if (drawable.needsCanvas_) MeshEffect::Apply(*entry.object, drawable.painting_);
    } catch (const std::exception& exception) {
        DebugLogger::LogException(exception);
    }
}

// Brings the parts of an entry up to date that only renderers have: its matrix, and its distance
// and layer for sorting.
void DrawList::MeasureRenderer(Entry& entry, const Renderer& renderer, const View& view) {
    entry.toWorld = renderer.ToWorld(view.eye);
    entry.lookVersion = renderer.lookVersion_;
    if (view.sees == Sees::Shadows && renderer.shadow_) {
        entry.toWorld = ShadowOf(entry.toWorld, *renderer.shadow_, *view.camera->shadows);
        return;  // shadows look the same in any order
    }
    // With an anchor, several renderers can share one distance, so that the layer decides between
    // them.
    const SceneObject* anchor = renderer.sortAnchor_.Get();
    const float distance = view.toPixels.Point((anchor ? anchor : entry.object)->Place().Position()).z;
    // The need to sort must be noted here: Measure() compares distances only after the new one has
    // been stored, and would find them equal.
    if (distance != entry.distance || renderer.sortLayer_ != entry.layer) sorted_ = false;
    entry.distance = distance, entry.layer = renderer.sortLayer_;
}

void DrawList::Measure(Entry& entry) {
    Drawable& drawable = *entry.drawable;
    // The alpha is still the old one when a drawable has just been hidden. It then goes through
    // the rest once, which marks the area it leaves.
    if (drawable.hidden_ && entry.alpha == 0) {
        entry.fresh = true;  // changes while it is hidden are looked at when it is shown again
        return;
    }
    View& view = views_[static_cast<std::size_t>(entry.in.view)];
    if (drawable.dirty_ || (drawable.needsCanvas_ && drawable.paintedSize_ != entry.object->Place().GetRect().Size()))
        Paint(entry);

    // Cheap comparisons of versions come first, so that an entry without changes needs no matrices
    // or areas.
    const std::uint32_t version = entry.object->Place().Version();
    bool changed =
        entry.fresh || view.moved || version != entry.placeVersion || entry.paintVersion != drawable.paintVersion_;
    const Renderer* renderer = drawable.needsCanvas_ ? nullptr : static_cast<const Renderer*>(&drawable);
    changed |= renderer && renderer->lookVersion_ != entry.lookVersion;
    if (changed && renderer) MeasureRenderer(entry, *renderer, view);
    if (changed && drawable.painting_.Bounds().width > 0)
        entry.placement = Flat(view.toPixels, renderer ? entry.toWorld : entry.object->Place().World());
    float distance = entry.distance;
    float alpha = 1;
    Rect clip = everything;
    int order = drawable.sortingOrder_;
    if (drawable.needsCanvas_) {
        const CanvasNode& canvas = canvases_[static_cast<std::size_t>(entry.in.canvas)];
        order = canvas.order, distance = canvas.distance;
        if (entry.in.group >= 0) alpha = groups_[static_cast<std::size_t>(entry.in.group)].alpha;
        if (entry.in.clip >= 0) clip = clips_[static_cast<std::size_t>(entry.in.clip)].area;
    }
    if (drawable.hidden_) alpha = 0;
    std::uint32_t materialVersion = 0;
    if (const Material* material = drawable.material_.get()) {
        materialVersion = material->Version();
        if (!drawable.needsCanvas_ && material->HasKeyword(Material::ClipKeyword)) {
            // The vector holds two corners, not a size: 10, 20, 110, 70 is an area at 10, 20 that
            // is 100 wide and 50 high.
            const Vec4 c = material->Get("_ClipRect");
            clip = Flat(view.toPixels, Matrix()).Bounds({c[0], c[1], c[2] - c[0], c[3] - c[1]});
        }
    }
    // Differs from the stored one when a picture that this painting shows has been drawn into
    // since.
    const std::uint32_t textureVersion = drawable.painting_.TargetVersion();
    if (order != entry.order || distance != entry.distance) sorted_ = false;
    entry.distance = distance;
    changed |= alpha != entry.alpha || clip != entry.clip || order != entry.order ||
               materialVersion != entry.materialVersion || textureVersion != entry.textureVersion;
    if (!changed) return;

    // The old area has to be redrawn as well as the new one marked at the end, or the entry would
    // leave its last image behind.
    MarkChanged(view, entry.shown);
    Rect shown;
    if (drawable.painting_.Bounds().width > 0) shown = entry.placement.Bounds(drawable.painting_.Bounds());
    if (const auto& box = drawable.painting_.WorldBox(); box && renderer) {
        // The reach is a length in the world. Along the camera's x axis it becomes pixels.
        const float margin = renderer->reach_ > 0 ? renderer->reach_ * view.toPixels.Direction(view.eye.x).x : 0;
        shown = Union(shown, Covered(view.toPixels * entry.toWorld, *box, margin));
    }
    shown = shown.IntersectWith(clip);
    // An empty area keeps the entry out of Draw(), while the entry itself stays in the list.
    if (alpha <= 0 || drawable.painting_.Pieces().empty()) shown = {};
    // Views of shadows are left out, since being outside the shadow map says nothing about being
    // seen.
    if (main_ && view.sees != Sees::Shadows)
        drawable.culled_ = !drawable.painting_.Pieces().empty() && !shown.Overlaps({0, 0, view.size.x, view.size.y});
    entry.placeVersion = version;
    entry.paintVersion = drawable.paintVersion_;
    entry.materialVersion = materialVersion;
    entry.textureVersion = textureVersion;
    entry.alpha = alpha, entry.clip = clip, entry.order = order, entry.shown = shown, entry.fresh = false;
    MarkChanged(view, shown);
}

// Views stay together, which Draw() relies on. Within a view, farther entries come first so that
// nearer ones cover them: distance 30 before distance 10. The serial number settles ties.
bool DrawList::Ranked::operator<(const Ranked& other) const {
    if (view != other.view) return view < other.view;
    if (order != other.order) return order < other.order;
    if (distance != other.distance) return distance > other.distance;
    return layer != other.layer ? layer < other.layer : serial < other.serial;
}

// Sorts the list after entries came or went: the remaining ones in their last order, then the new ones.
void DrawList::RestoreOrder() {
    // Ranks from the last sorting lead each entry back to its place, because the entries
    // themselves may have moved in memory. Until Sort() has run, these ranks are out of date,
    // hence the flag.
    sorted_ = false;
    for (Ranked& ranked : order_) ranked.entry = nullptr;
    for (std::vector<Entry>* list : {&entries_, &world_})
        for (Entry& entry : *list)
            (entry.rank < 0 ? order_.emplace_back() : order_[static_cast<std::size_t>(entry.rank)]).entry = &entry;
    std::erase_if(order_, [](const Ranked& ranked) { return !ranked.entry; });
}

void DrawList::Sort() {
    sorted_ = true;
    // Copies the keys next to each other, so that sorting doesn't have to follow the pointers.
    for (Ranked& ranked : order_) {
        Entry& entry = *ranked.entry;
        ranked = {entry.in.view, entry.order, entry.distance, entry.layer, entry.serial, &entry};
    }
    if (!SortByInsertion(order_)) std::sort(order_.begin(), order_.end());
    int highest = -1;  // highest old rank so far; an entry below it has moved forward
    for (std::size_t i = 0; i < order_.size(); i++) {
        Entry& entry = *order_[i].entry;
        // Changing places alters the picture only where the two overlap, so marking one of them is
        // enough. If the old ranks now read 0, 2, 1, only the last is marked.
        if (entry.rank < highest) MarkChanged(views_[static_cast<std::size_t>(entry.in.view)], entry.shown);
        highest = std::max(highest, entry.rank);
        entry.rank = static_cast<int>(i);
        if (main_) entry.drawable->depth_ = entry.rank;
    }
}

// Has to run before drawing. It collects before it measures and measures before it sorts, since
// each step reads what the one before has stored.
void DrawList::Follow() {
    const Vec2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    const bool resized = screen != screen_;
    screen_ = screen;
    allDamaged_ &= !resized;
    const bool treeChanged = std::exchange(treeVersion_, SceneObject::TreeVersion()) != SceneObject::TreeVersion();
    if (treeChanged) Collect();
    // Tested after Collect(), which can itself add or remove world renderers and reset the
    // version.
    const bool worldChanged = !only_ && worldVersion_ != WorldRenderers::Version();
    if (worldChanged) FollowWorld();
    if (treeChanged || worldChanged) RestoreOrder();
    MeasureNodes();
    // measured first: if it damages the whole screen, no other damage has to be worked out
    if (backdrop_ < world_.size()) Measure(world_[backdrop_]);
    for (Entry& entry : entries_) Measure(entry);
    for (std::size_t i = 0; i < world_.size(); i++) {
        // Remembers the entry that damaged the whole screen, because it will probably do so again
        // and is then measured first.
        const bool wasAllDamaged = allDamaged_;
        Measure(world_[i]);
        if (allDamaged_ != wasAllDamaged) backdrop_ = i;
    }
    // Comes after all measuring, which decides whether the order may have changed.
    if (!sorted_) Sort();
    if (resized) DamageScreen(everything);
}

// --- drawing it

void DrawList::Add(const Entry& entry, const View& view, const PixelRect& area) {
    const Drawable& drawable = *entry.drawable;
    const Renderer* renderer = drawable.needsCanvas_ ? nullptr : static_cast<const Renderer*>(&drawable);
    // The clip is narrowed to the area being drawn, so nothing outside the damage is touched. In a
    // view of shadows, the shadows' material replaces the drawable's own.
    batcher_.Add({.painting = &drawable.painting_,
                  .material = (view.sees == Sees::Shadows ? view.camera->shadows->material : drawable.material_).get(),
                  .place = &entry.placement,
                  .alpha = entry.alpha,
                  .clip = entry.clip == everything ? area : Common(ToPixels(entry.clip), area),
                  .toWorld = &entry.toWorld,
                  .toPixels = &view.toPixels,
                  .values = renderer ? &renderer->values_ : nullptr,
                  .color = renderer ? renderer->color_ : Color(),
                  .shown = entry.shown,
                  .isLeftOut = entry.isLeftOut});
}

// Draws the views whose target is `views`, where null means those that go to the screen. Only
// entries that reach into the area are added.
void DrawList::Draw(const Texture& target, const Texture* views, const PixelRect& area, int shrinks) {
    const Rect reach = ToRect(area);
    // A reduced target still shows the whole screen, so positions are then measured in the
    // screen's size.
    const Vec2 space = shrinks == 1 ? target.Size() : screen_;
    bool cleared = false;
    std::size_t next = 0;
    batcher_.Begin();
    for (std::size_t v = 0; v < views_.size(); v++) {
        const View& view = views_[v];
        const bool drawn = view.target == views;
        // The first view always clears, since old pixels lie in the area. A later one clears only
        // if it has a background, so that it otherwise lies over the earlier views.
        if (drawn && (view.background.a > 0 || !cleared)) {
            // What was gathered so far must be drawn before the clearing, or it would end up on
            // top of the new background.
            batcher_.Draw(target, space);
            batcher_.Begin();
            const bool onScreen = main_ && !views;
            Device::Clear(target, Shrunk(area, shrinks), onScreen ? view.background.WithAlpha(1) : view.background);
            cleared = true;
        }
        // Entries are sorted by view, so one pass serves all of them. Those of a view that isn't
        // drawn must be stepped over too, or the next view would find none of its own.
        for (; next < order_.size() && order_[next].view == static_cast<int>(v); next++)
            if (drawn && order_[next].entry->shown.Overlaps(reach)) Add(*order_[next].entry, view, area);
    }
    batcher_.Draw(target, space);
}

void DrawList::DrawTargets() {
    bool drew = false, shadowsChanged = false;
    for (View& view : views_) {
        // A changed shadow map also changes the world that it falls on. This reaches only the
        // views later in the list.
        if (!view.target || !(view.changed || (shadowsChanged && view.sees == Sees::World))) continue;
        Draw(*view.target, view.target, {0, 0, view.target->Width(), view.target->Height()});
        (view.sees == Sees::Shadows ? shadowsChanged : drew) = true;
    }
    // Reset before the measuring below, so that a texture which shows another one is marked again
    // and drawn the next time.
    for (View& view : views_) view.changed = false;
    if (!drew) return;
    // Entries that show a texture just drawn are measured again. This damages their place on the
    // screen in time for DrawScreen().
    for (std::vector<Entry>* list : {&entries_, &world_})
        for (Entry& entry : *list)
            if (entry.textureVersion != entry.drawable->painting_.TargetVersion()) Measure(entry);
}

// Tells whether anything was drawn. The screen picture must still hold the last frame, since only
// the damaged areas are replaced.
bool DrawList::DrawScreen(const Texture& screen) {
    const bool changed = !damage_.Areas().empty();
    lastRedrawn_ = 0;
    for (const PixelRect& area : damage_.Areas()) {
        Draw(screen, nullptr, area);
        lastRedrawn_ += area.width * area.height;
    }
    damage_.Clear();
    allDamaged_ = false;
    return changed;
}

// Estimates how many pixels are filled in one full drawing. Entries that overlap count each time,
// so the result can exceed the size of the screen.
double DrawList::Pixels() const {
    double pixels = 0;
    for (const Ranked& ranked : order_) {
        const Entry& entry = *ranked.entry;
        const View& view = views_[static_cast<std::size_t>(ranked.view)];
        const Rect screen{0, 0, view.size.x, view.size.y};
        const auto within = [&](const Rect& area) {
            const Rect common = area.IntersectWith(screen);
            return area.Overlaps(screen) ? common.width * common.height : 0;
        };
        if (within(entry.shown) == 0) continue;
        const Matrix toPixels = view.toPixels * entry.toWorld;
        const Painting& painting = entry.drawable->painting_;
        for (const Painting::Piece& piece : painting.Pieces()) {
            if (piece.kind != VertexKind::World) {
                // Flat pieces count with their bounding box, cut by the clip and by the view.
                pixels += within(entry.placement.Bounds(piece.bounds).IntersectWith(entry.clip));
                continue;
            }
            const auto* corner = reinterpret_cast<const WorldVertex*>(painting.Vertices(piece));
            // For a square of 10 by 10 the diagonals are (10, 10) and (-10, 10), which gives |100
            // + 100| / 2 = 100.
            for (int quad = 0; quad < piece.quads; quad++, corner += 4) {  // half the product of its diagonals
                const Vec3 a = toPixels.Direction(corner[2].point - corner[0].point);
                const Vec3 b = toPixels.Direction(corner[3].point - corner[1].point);
                // A quad that reaches far beyond the screen counts at most as much as the visible
                // part of its entry.
                pixels += std::min(std::abs(a.x * b.y - a.y * b.x) / 2, within(entry.shown));
            }
        }
    }
    return pixels;
}

// Ignores the damage and leaves it as it is, so a picture taken this way doesn't change what
// DrawScreen() does next.
void DrawList::DrawAll(const Texture& target) {
    Draw(target, nullptr, {0, 0, target.Width(), target.Height()});
}

}  // namespace Corvane
