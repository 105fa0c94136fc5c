#include "Engine/Drawing/DrawList.h"

#include <algorithm>
#include <cmath>

#include "Engine/Camera.h"
#include "Engine/Canvas.h"
#include "Engine/Drawing/Drawable.h"
#include "Engine/Drawing/MeshEffect.h"
#include "Engine/Drawing/Painter.h"
#include "Engine/Drawing/RectMask.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

constexpr Rect everything{-1e6f, -1e6f, 2e6f, 2e6f};

PixelRect ToPixels(const Rect& area) {
    const auto low = [](float v) { return static_cast<int>(std::floor(v)); };
    const auto high = [](float v) { return static_cast<int>(std::ceil(v)); };
    const int x = low(std::max(area.x, -1e6f)), y = low(std::max(area.y, -1e6f));
    return {x, y, high(std::min(area.Right(), 1e6f)) - x, high(std::min(area.Top(), 1e6f)) - y};
}

PixelRect Common(const PixelRect& a, const PixelRect& b) {
    const int x = std::max(a.x, b.x), y = std::max(a.y, b.y);
    return {x, y, std::min(a.x + a.width, b.x + b.width) - x, std::min(a.y + a.height, b.y + b.height) - y};
}

Rect ToRect(const PixelRect& area) {
    return {static_cast<float>(area.x), static_cast<float>(area.y), static_cast<float>(area.width),
            static_cast<float>(area.height)};
}

Placement Flat(const Matrix& toPixels, const Matrix& world) {
    const Vec3 x = toPixels.Direction(world.x), y = toPixels.Direction(world.y), origin = toPixels.Point(world.origin);
    return {{x.x, x.y}, {y.x, y.y}, {origin.x, origin.y}};
}

}  // namespace

void DrawList::MarkChanged(View& view, const Rect& area) {
    if (area.width <= 0 || area.height <= 0) return;
    view.changed = true;
    if (!view.target && main_) damage_.Add(Common(ToPixels(area), ToPixels({0, 0, screen_.x, screen_.y})));
}

// --- who is seen

int DrawList::ViewOf(const Camera* camera) {
    for (std::size_t i = 0; i < views_.size(); i++)
        if (views_[i].camera == camera) return static_cast<int>(i);
    return -1;  // a camera that is switched off
}

// An element that was there before keeps what is known of it.
void DrawList::AddEntry(Drawable& drawable, const SceneObject& object, Place place, int view) {
    place.view = view;
    Entry entry{&drawable, &object, place};
    if (main_) {
        const auto old = static_cast<std::size_t>(drawable.entry_);
        if (old < before_.size() && before_[old].drawable == &drawable &&
            viewsBefore_[static_cast<std::size_t>(before_[old].in.view)].camera ==
                views_[static_cast<std::size_t>(view)].camera) {
            entry = before_[old];
            entry.in = place;
            before_[old].drawable = nullptr;
        }
        drawable.entry_ = static_cast<int>(entries_.size());
    }
    entries_.push_back(entry);
}

void DrawList::Collect(SceneObject& object, Place place) {
    for (const auto& component : object.Components()) {
        if (&component->Class() == &ClassOf<Canvas>()) {
            auto& canvas = static_cast<Canvas&>(*component);
            place.hidden |= !canvas.IsActive();
            if (!only_) place.view = ViewOf(canvas.EventCamera());
            canvases_.push_back({&canvas, place.canvas, place.view});
            place.canvas = static_cast<int>(canvases_.size()) - 1;
            if (canvas.overrideSorting) place.clip = -1;
        } else if (&component->Class() == &ClassOf<CanvasGroup>() && component->IsActive()) {
            groups_.push_back({static_cast<const CanvasGroup*>(component.get()), place.group});
            place.group = static_cast<int>(groups_.size()) - 1;
        }
    }
    for (const auto& component : object.Components()) {
        if (!component->IsActive() || !component->Class().drawable) continue;
        Drawable& drawable = *component->Class().drawable(*component);
        if (drawable.needsCanvas_ && (place.canvas < 0 || place.hidden)) continue;
        if (place.canvas >= 0 || only_) {
            if (place.view >= 0) AddEntry(drawable, object, place, place.view);
            continue;
        }
        for (std::size_t i = 0; i < views_.size(); i++)
            if (views_[i].camera && !views_[i].camera->isInterface)
                AddEntry(drawable, object, place, static_cast<int>(i));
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

void DrawList::KeepViews() {
    for (View& view : views_) {
        const auto known = std::find_if(viewsBefore_.begin(), viewsBefore_.end(),
                                        [&](const View& one) { return one.camera == view.camera; });
        if (known != viewsBefore_.end()) view = *known;
    }
    for (const View& view : viewsBefore_)
        if (ViewOf(view.camera) < 0 && !view.target) damage_.Add(ToPixels({0, 0, screen_.x, screen_.y}));
}

void DrawList::Collect() {
    before_.swap(entries_);
    viewsBefore_.swap(views_);
    entries_.clear(), views_.clear(), canvases_.clear(), groups_.clear(), clips_.clear();
    if (main_) {
        for (Camera* camera : Camera::All()) views_.push_back({.camera = camera});
        std::stable_sort(views_.begin(), views_.end(),
                         [](const View& a, const View& b) { return a.camera->depth < b.camera->depth; });
        views_.push_back({.camera = nullptr});
        KeepViews();
    } else {
        views_.push_back({.camera = camera_});
    }
    if (only_) {
        Place place{.view = 0};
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
    for (const Entry& gone : before_)
        if (gone.drawable && !viewsBefore_[static_cast<std::size_t>(gone.in.view)].target)
            damage_.Add(Common(ToPixels(gone.shown), ToPixels({0, 0, screen_.x, screen_.y})));
    before_.clear();
    sorted_ = false;
}

void DrawList::Forget() {
    entries_.clear(), before_.clear(), views_.clear(), canvases_.clear(), groups_.clear(), clips_.clear();
    order_.clear();
    damage_.Clear();
    treeVersion_ = ~0u;
}

// --- where it is

void DrawList::MeasureNodes() {
    for (View& view : views_) {
        const Matrix toPixels = view.camera ? view.camera->WorldToScreen() : Matrix();
        const Color background = view.camera ? view.camera->background : Color{0, 0, 0, 0};
        const Vec2 size = view.camera ? view.camera->Size() : screen_;
        const Texture* target = view.camera && main_ ? view.camera->target.get() : nullptr;
        view.moved = toPixels != view.toPixels || size != view.size || target != view.target;
        if (view.moved || background != view.background) MarkChanged(view, everything);
        view.toPixels = toPixels, view.background = background, view.size = size, view.target = target;
    }
    for (CanvasNode& node : canvases_) {
        const CanvasNode* above = node.above < 0 ? nullptr : &canvases_[static_cast<std::size_t>(node.above)];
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
        node.alpha = node.group->alpha * (alone ? 1 : groups_[static_cast<std::size_t>(node.above)].alpha);
    }
    for (ClipNode& node : clips_) {
        const Transform& place = node.mask->Object().Place();
        const View* view = node.view < 0 ? nullptr : &views_[static_cast<std::size_t>(node.view)];
        node.area = Flat(view ? view->toPixels : Matrix(), place.World()).Bounds(place.GetRect());
        if (node.above >= 0) node.area = node.area.IntersectWith(clips_[static_cast<std::size_t>(node.above)].area);
    }
}

void DrawList::Paint(const Entry& entry) {
    Drawable& drawable = *entry.drawable;
    paintings_++;
    drawable.dirty_ = false;
    drawable.paintVersion_++;
    drawable.paintedSize_ = entry.object->Place().GetRect().Size();
    drawable.painting_.Clear();
    Painter painter(drawable.painting_);
    try {
        drawable.Paint(painter);
        MeshEffect::Apply(*entry.object, drawable.painting_);
    } catch (const std::exception& exception) {
        DebugLogger::LogException(exception);
    }
}

void DrawList::Measure(Entry& entry) {
    Drawable& drawable = *entry.drawable;
    if (drawable.hidden_ && entry.alpha == 0) {
        entry.fresh = true;  // what happens meanwhile counts when it is shown again
        return;
    }
    View& view = views_[static_cast<std::size_t>(entry.in.view)];
    if (drawable.dirty_ || (drawable.needsCanvas_ && drawable.paintedSize_ != entry.object->Place().GetRect().Size()))
        Paint(entry);

    const std::uint32_t version = entry.object->Place().Version();
    bool changed =
        entry.fresh || view.moved || version != entry.placeVersion || entry.paintVersion != drawable.paintVersion_;
    float distance = entry.distance;
    if (changed) {
        const Matrix& world = entry.object->Place().World();
        entry.placement = Flat(view.toPixels, world);
        distance = view.toPixels.Point(world.origin).z;
    }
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
            const Vec4 c = material->Get("_ClipRect");
            clip = Flat(view.toPixels, Matrix()).Bounds({c[0], c[1], c[2] - c[0], c[3] - c[1]});
        }
    }
    const std::uint32_t textureVersion = drawable.painting_.TargetVersion();
    if (order != entry.order || distance != entry.distance) sorted_ = false;
    entry.distance = distance;
    changed |= alpha != entry.alpha || clip != entry.clip || order != entry.order ||
               materialVersion != entry.materialVersion || textureVersion != entry.textureVersion;
    if (!changed) return;

    MarkChanged(view, entry.shown);
    Rect shown = entry.placement.Bounds(drawable.painting_.Bounds()).IntersectWith(clip);
    if (alpha <= 0 || drawable.painting_.Pieces().empty()) shown = {};
    if (main_)
        drawable.culled_ = !drawable.painting_.Pieces().empty() && !shown.Overlaps({0, 0, view.size.x, view.size.y});
    entry.placeVersion = version;
    entry.paintVersion = drawable.paintVersion_;
    entry.materialVersion = materialVersion;
    entry.textureVersion = textureVersion;
    entry.alpha = alpha, entry.clip = clip, entry.order = order, entry.shown = shown, entry.fresh = false;
    MarkChanged(view, shown);
}

void DrawList::Sort() {
    sorted_ = true;
    order_.resize(entries_.size());
    for (std::size_t i = 0; i < order_.size(); i++) order_[i] = static_cast<int>(i);
    const auto before = [this](int a, int b) {
        const Entry &x = entries_[static_cast<std::size_t>(a)], &y = entries_[static_cast<std::size_t>(b)];
        if (x.in.view != y.in.view) return x.in.view < y.in.view;
        if (x.order != y.order) return x.order < y.order;
        if (x.distance != y.distance) return x.distance > y.distance;
        return a < b;
    };
    if (!std::is_sorted(order_.begin(), order_.end(), before)) std::sort(order_.begin(), order_.end(), before);
    int highest = -1;  // of those so far: who had a lower place before has come to the front of one of them
    for (std::size_t i = 0; i < order_.size(); i++) {
        Entry& entry = entries_[static_cast<std::size_t>(order_[i])];
        if (entry.rank < highest) MarkChanged(views_[static_cast<std::size_t>(entry.in.view)], entry.shown);
        highest = std::max(highest, entry.rank);
        entry.rank = static_cast<int>(i);
        if (main_) entry.drawable->depth_ = entry.rank;
    }
}

void DrawList::Follow() {
    const Vec2 screen{static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
    const bool resized = screen != screen_;
    screen_ = screen;
    if (treeVersion_ != SceneObject::TreeVersion()) {
        treeVersion_ = SceneObject::TreeVersion();
        Collect();
    }
    MeasureNodes();
    for (Entry& entry : entries_) Measure(entry);
    if (!sorted_) Sort();
    if (resized) damage_.Add(ToPixels({0, 0, screen_.x, screen_.y}));
}

// --- drawing it

void DrawList::Draw(const Texture& target, const Texture* views, const PixelRect& area) {
    const Rect reach = ToRect(area);
    const Vec2 space = target.Size();
    bool cleared = false;
    std::size_t next = 0;
    batcher_.Begin();
    for (std::size_t v = 0; v < views_.size(); v++) {
        const View& view = views_[v];
        const bool drawn = view.target == views;
        if (drawn && (view.background.a > 0 || !cleared)) {
            batcher_.Draw(target, space);
            batcher_.Begin();
            const bool onScreen = main_ && !views;
            Device::Clear(target, area, onScreen ? view.background.WithAlpha(1) : view.background);
            cleared = true;
        }
        for (; next < order_.size(); next++) {
            const Entry& entry = entries_[static_cast<std::size_t>(order_[next])];
            if (entry.in.view != static_cast<int>(v)) break;
            if (!drawn || !entry.shown.Overlaps(reach)) continue;
            const PixelRect clip = entry.clip == everything ? area : Common(ToPixels(entry.clip), area);
            batcher_.Add(entry.drawable->painting_, entry.placement, entry.alpha, clip,
                         entry.drawable->material_.get());
        }
    }
    batcher_.Draw(target, space);
}

void DrawList::DrawTargets() {
    bool drew = false;
    for (View& view : views_) {
        if (!view.target || !view.changed) continue;
        Draw(*view.target, view.target, {0, 0, view.target->Width(), view.target->Height()});
        drew = true;
    }
    for (View& view : views_) view.changed = false;
    if (drew)
        for (Entry& entry : entries_)
            if (entry.textureVersion != entry.drawable->painting_.TargetVersion()) Measure(entry);
}

bool DrawList::DrawScreen() {
    const bool changed = !damage_.Areas().empty();
    for (const PixelRect& area : damage_.Areas()) Draw(*Device::ScreenPicture(), nullptr, area);
    damage_.Clear();
    return changed;
}

void DrawList::DrawAll(const Texture& target) {
    Draw(target, nullptr, {0, 0, target.Width(), target.Height()});
}

}  // namespace Corvane
