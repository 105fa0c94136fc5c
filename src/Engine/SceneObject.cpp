/*
 * Keeps the object tree, the switched-on state of components and the notices about both in step.
 * SetActive() and SetParent() lead to RefreshActive(), which walks down the tree; Refresh() then
 * compares what each component should be with what it was last told, and calls hooks only for a
 * difference. SetEnabled() and Adopt() go straight to Refresh(). A new parent is announced down
 * the whole branch, changed children only to the direct parent. Destroy() merely marks; End() runs
 * the last hooks without freeing memory.
 */
#include "Engine/SceneObject.h"

#include <algorithm>

#include "Engine/Camera.h"
#include "Engine/Canvas.h"
#include "Engine/Destruction.h"
#include "Engine/Drawing/RectMask.h"
#include "Engine/Drawing/WorldRenderers.h"
#include "Engine/HookList.h"
#include "Engine/Routine.h"
#include "Engine/Scenes.h"
#include "Engine/UpdateLists.h"
#include "base/Error.h"
#include "base/Value.h"

namespace Corvane {

SceneObject::SceneObject(std::string name) : name_(std::move(name)) {}

SceneObject::~SceneObject() = default;

// The object itself is no match. A child is compared before its own children, but its whole branch
// comes before the next child: a deep match under the first child wins over the second child.
SceneObject* SceneObject::FindBelow(std::string_view name) const {
    for (const auto& child : children_) {
        if (child->name_ == name) return child.get();
        if (SceneObject* found = child->FindBelow(name)) return found;
    }
    return nullptr;
}

// Climbs until it meets `above` or runs past the outermost object, where null becomes false. An
// object counts as at itself, so SetParent() also refuses an object as its own parent.
bool SceneObject::IsAtOrBelow(const SceneObject& above) const {
    const SceneObject* at = this;
    while (at && at != &above) at = at->parent_;
    return at;
}

SceneObject& SceneObject::AddChild(std::string name) {
    SceneObject& child = *children_.emplace_back(std::make_unique<SceneObject>(std::move(name)));
    child.parent_ = this;
    child.scene_ = scene_;
    // Set directly, without RefreshActive(): the new child has no components whose hooks would
    // have to be called. Adopt() brings later ones up to date.
    child.active_ = active_;
    TellChildrenChanged();
    return child;
}

void SceneObject::SetParent(SceneObject* parent) {
    if (parent == parent_) return;
    // A loop in the tree would have no owner outside itself, and walks up to the root would never
    // end.
    if (parent && parent->IsAtOrBelow(*this)) throw Error(name_ + " can't hang under itself");
    // Has to come before parent_ changes, because the owning list is looked up through it.
    std::unique_ptr<SceneObject> self = TakeFromOwner();
    // At this point the object is in neither list, so hooks of the old parent count only the
    // children that remain.
    if (parent_) parent_->TellChildrenChanged();
    parent_ = parent;
    // With a null parent scene_ stays as it is, and the object joins the roots of the scene it is
    // already in.
    if (parent && parent->scene_ != scene_) MoveToScene(*parent->scene_);
    (parent ? parent->children_ : scene_->roots_).push_back(std::move(self));
    place_.Moved();
    if (place_.frame_) place_.UpdateFrame();
    TellParentChanged();
    if (parent) parent->TellChildrenChanged();
    // Comes last, so that hooks called for a change from a switched-off parent to a switched-on
    // one find the object fully in its new place.
    RefreshActive();
}

void SceneObject::SetParentKeepingPlace(SceneObject* parent) {
    const Matrix world = place_.World();
    SetParent(parent);
    // Expresses the old world placement in the new parent's coordinates. With a parent at x = 100
    // and scale 2, an object at world x = 300 and scale 1 gets the local x (300 - 100) / 2 = 100
    // and the scale 0.5.
    const Matrix local = parent ? parent->place_.World().Inverse() * world : world;
    const Vec3 scale{local.x.Length(), local.y.Length(), local.z.Length()};
    place_.SetLocalPosition(local.origin);
    place_.SetLocalScale(scale);
    place_.SetLocalRotation(Rotation::FromAxes(local.x, local.y, local.z));
}

void SceneObject::SetSiblingIndex(std::size_t index) {
    auto& siblings = parent_ ? parent_->children_ : scene_->roots_;
    const auto from = siblings.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
    const auto to = siblings.begin() + static_cast<std::ptrdiff_t>(std::min(index, siblings.size() - 1));
    // Moves one entry and shifts those between. In A B C D, moving B to 2 rotates B C into C B and
    // gives A C B D; moving D to 1 rotates B C D into D B C and gives A D B C. An index past the
    // end means the last place.
    from < to ? std::rotate(from, from + 1, to + 1) : std::rotate(to, from, from + 1);
    treeVersion_++;
    if (parent_) parent_->TellChildrenChanged();
}

// Searches the owner's list each time. No index is stored, so none has to be corrected when
// neighbours come or go.
std::size_t SceneObject::SiblingIndex() const {
    const auto& siblings = parent_ ? parent_->children_ : scene_->roots_;
    const auto self =
        std::find_if(siblings.begin(), siblings.end(), [this](const auto& one) { return one.get() == this; });
    return static_cast<std::size_t>(self - siblings.begin());
}

// Below a switched-off parent this only records the wish: RefreshActive() finds active_ unchanged
// and calls no hooks. The parent is told all the same.
void SceneObject::SetActive(bool active) {
    if (active == activeSelf_) return;
    activeSelf_ = active;
    RefreshActive();
    if (parent_) parent_->TellChildrenChanged();
}

bool SceneObject::Send(std::string_view message) {
    return Send(message, Value());
}

bool SceneObject::Send(std::string_view message, const Value& argument) {
    bool answered = false;
    // The size is read anew each round, so a component that a message adds gets the message too.
    // Whether a component is enabled doesn't matter here.
    for (std::size_t i = 0; i < components_.size(); i++)
        for (const Message& listed : components_[i]->Class().messages)
            if (listed.name == message) {
                answered = true;
                listed.call(*components_[i], argument);
            }
    return answered;
}

void SceneObject::Destroy() {
    if (dying_) return;
    // Set before marking, so that a second call returns early and the object is marked once.
    dying_ = true;
    Destruction::Mark(*this);
}

void SceneObject::Adopt(std::unique_ptr<Component> component, const ComponentClass& componentClass) {
    // Owner and class must be set before Refresh(), which reads the class for its hooks. On an
    // active object the Created hook runs before Add() returns.
    component->object_ = this;
    component->class_ = &componentClass;
    Component& added = *components_.emplace_back(std::move(component));
    Refresh(added);
}

std::unique_ptr<SceneObject> SceneObject::TakeFromOwner() {
    auto& siblings = parent_ ? parent_->children_ : scene_->roots_;
    const auto self = siblings.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
    std::unique_ptr<SceneObject> taken = std::move(*self);
    siblings.erase(self);
    // parent_ still leads to the old place here, so this counts leaving a canvas. Arriving below
    // one is counted by TellDrawing() after the move.
    if (IsUnderCanvas()) treeVersion_++;
    return taken;
}

// Each object has its own pointer to the scene, so the whole branch is visited. The lists of roots
// are left to the caller.
void SceneObject::MoveToScene(Scene& scene) {
    scene_ = &scene;
    for (const auto& child : children_) child->MoveToScene(scene);
}

// Hooks may switch objects on and off while a change is still travelling down the tree: the later change wins, and the
// earlier one stops at objects whose state it didn't set. Lists are walked by index because hooks may add to them.
void SceneObject::RefreshActive() {
    const bool active = activeSelf_ && (!parent_ || parent_->active_);
    // A child's state depends on this one, so when nothing changes here the branch below can be
    // skipped.
    if (active == active_) return;
    // Set before the hooks run: they see the new state, and the loops below notice when a hook has
    // reversed it.
    active_ = active;
    for (std::size_t i = 0; i < components_.size() && active_ == active; i++) Refresh(*components_[i]);
    for (std::size_t i = 0; i < children_.size() && active_ == active;) {
        const SceneObject* const child = children_[i].get();
        children_[i]->RefreshActive();
        // Hooks may have moved children to another parent. Children that were already visited return at once.
        i = i < children_.size() && children_[i].get() == child ? i + 1 : 0;
    }
}

void SceneObject::Refresh(Component& component) {
    const Hooks& hooks = component.Class().hooks;
    if (active_ && !component.created_ && !component.dying_) {
        // Set before the hook, so that a hook which calls SetEnabled() and comes back here doesn't
        // create the component twice.
        component.created_ = true;
        CallHook(hooks.Created, component);
    }
    // Worked out after the Created hook, which may have disabled or destroyed the component;
    // Enabled is then left out.
    const bool on = active_ && component.enabled_ && !component.dying_;
    if (on == component.on_) return;
    component.on_ = on;
    TellDrawing(component);
    if (on) {
        UpdateLists::Add(component);
        CallHook(hooks.Enabled, component);
    } else {
        UpdateLists::Remove(component);
        // Disabling a component alone leaves its routines running. They stop when its object goes
        // inactive or the component is dying.
        if (!active_ || component.dying_) Routines::StopAll(component);
        CallHook(hooks.Disabled, component);
    }
}

// Looks at the object itself as well as those above it. A canvas counts even while it is switched
// off.
bool SceneObject::IsUnderCanvas() const {
    for (const SceneObject* at = this; at; at = at->parent_)
        for (const auto& component : at->components_)
            if (component->class_ == &ClassOf<Canvas>()) return true;
    return false;
}

void SceneObject::TellDrawing(Component& component) {
    const bool underCanvas = IsUnderCanvas();
    const ComponentClass* kind = component.class_;
    // These also affect the canvases below them.
    if (underCanvas || kind == &ClassOf<Camera>() || kind == &ClassOf<CanvasGroup>() || kind == &ClassOf<RectMask>())
        treeVersion_++;
    // The flag is true only for a component that is on and outside every canvas, so a move into or
    // out of a canvas has to pass through here again.
    WorldRenderers::Set(component, component.on_ && !underCanvas);
}

// Goes down the whole branch because a new ancestor may put all of it under a canvas or take it
// out. Drawing is updated first, before hooks can change the list.
void SceneObject::TellParentChanged() {
    for (const auto& component : components_)
        if (component->on_) TellDrawing(*component);
    for (std::size_t i = 0; i < components_.size(); i++)
        CallHook(components_[i]->Class().hooks.ParentChanged, *components_[i]);
    for (std::size_t i = 0; i < children_.size(); i++) children_[i]->TellParentChanged();
}

// Components whose Created hook hasn't run yet are passed over.
void SceneObject::TellRectChanged() {
    for (std::size_t i = 0; i < components_.size(); i++)
        if (components_[i]->created_) CallHook(components_[i]->Class().hooks.RectChanged, *components_[i]);
    if (parent_) parent_->TellChildrenChanged();
}

void SceneObject::TellChildrenChanged() {
    for (std::size_t i = 0; i < components_.size(); i++)
        if (components_[i]->on_) CallHook(components_[i]->Class().hooks.ChildrenChanged, *components_[i]);
}

void SceneObject::End() {
    dying_ = true;
    for (std::size_t i = 0; i < components_.size(); i++) End(*components_[i]);
    // Children end while this object and its components still exist, since nothing is erased here.
    for (std::size_t i = 0; i < children_.size(); i++) children_[i]->End();
    EndLife();
}

void SceneObject::End(Component& component) {
    // Destroyed is paired with Created: a component whose object was never active gets neither.
    if (component.created_) CallHook(component.Class().hooks.Destroyed, component);
    Routines::StopAll(component);  // stops routines that were started while it was being switched off
    component.EndLife();
    TellDrawing(component);
}

void Component::SetEnabled(bool enabled) {
    enabled_ = enabled;
    // Before Adopt() there is no object; the value is kept and takes effect when the component is
    // added.
    if (object_) object_->Refresh(*this);
}

void Component::Destroy() {
    if (dying_) return;
    // From here on Get() and its relatives pass over the component, although it still exists.
    dying_ = true;
    Destruction::Mark(*this);
}

RoutineHandle Component::StartRoutine(Routine routine) {
    return Routines::Start(*this, std::move(routine));
}

}  // namespace Corvane
