#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "Engine/Component.h"
#include "Engine/Recipe.h"
#include "Engine/Transform.h"

namespace Corvane {

class Scene;

// One object of a scene: a name, components, children. Its parent owns it, a scene owns the outermost ones.
class SceneObject : public Living {
public:
    explicit SceneObject(std::string name);
    ~SceneObject();

    // Increases whenever a camera, a canvas or anything below one is switched on or off, moved in the tree or
    // destroyed. Changes elsewhere in the world are counted by WorldRenderers.
    static std::uint32_t TreeVersion() { return treeVersion_; }

    const std::string& Name() const { return name_; }
    void SetName(std::string name) { name_ = std::move(name); }
    const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }

    Transform& Place() { return place_; }
    const Transform& Place() const { return place_; }

    Scene& OwnScene() const { return *scene_; }
    SceneObject* Parent() const { return parent_; }
    bool IsAtOrBelow(const SceneObject& above) const;
    std::size_t ChildCount() const { return children_.size(); }
    SceneObject& Child(std::size_t index) const { return *children_[index]; }
    // The first object below this one with that name, depth first; null when there is none.
    SceneObject* FindBelow(std::string_view name) const;

    SceneObject& AddChild(std::string name);
    // Moves this object to another parent, as its last child; with null it becomes an outermost object of its scene.
    // Either its placement relative to the parent stays the same, or its place in the world.
    void SetParent(SceneObject* parent);
    void SetParentKeepingPlace(SceneObject* parent);
    // 0 is drawn first, behind its neighbours.
    void SetSiblingIndex(std::size_t index);
    std::size_t SiblingIndex() const;

    bool IsActiveSelf() const { return activeSelf_; }
    bool IsActive() const { return active_; }  // true when it and all its parents are switched on
    void SetActive(bool active);

    template <class T, class... Args>
    T& Add(Args&&... args) {
        auto component = std::make_unique<T>(std::forward<Args>(args)...);
        T& added = *component;
        Adopt(std::move(component), ClassOf<T>());
        return added;
    }

    // The first component that is a T; T may be an interface. Null when there is none.
    template <class T>
    T* Get() const {
        for (const auto& component : components_)
            if (!component->dying_)
                if (T* found = dynamic_cast<T*>(component.get())) return found;
        return nullptr;
    }
    template <class T>
    T& GetOrAdd() {
        T* found = Get<T>();
        return found ? *found : Add<T>();
    }
    template <class T>
    T* GetInParents() const {  // here or above
        for (const SceneObject* object = this; object; object = object->parent_)
            if (T* found = object->Get<T>()) return found;
        return nullptr;
    }
    template <class T>
    T* GetInChildren() const {  // here or below, depth first, also on objects that are switched off
        if (T* found = Get<T>()) return found;
        for (const auto& child : children_)
            if (T* found = child->GetInChildren<T>()) return found;
        return nullptr;
    }
    // All such components, in the same order.
    template <class T>
    std::vector<T*> GetAllInChildren() const {
        std::vector<T*> found;
        CollectInChildren(found);
        return found;
    }
    template <class T>
    void CollectInChildren(std::vector<T*>& found) const {
        for (const auto& component : components_)
            if (!component->dying_)
                if (T* one = dynamic_cast<T*>(component.get())) found.push_back(one);
        for (const auto& child : children_) child->CollectInChildren(found);
    }

    // Calls the message on every component of this object that lists it. Returns false when none does.
    bool Send(std::string_view message);
    bool Send(std::string_view message, const Value& argument);
    // Sets how MakeCopy() makes an object like this one.
    void SetRecipe(Recipe recipe) { recipe_ = std::make_unique<Recipe>(std::move(recipe)); }
    const Recipe* GetRecipe() const { return recipe_.get(); }

    // Destroys the object and all below it at the end of the frame. Until then it goes on working.
    void Destroy();
    bool IsDying() const { return dying_; }

private:
    friend class Scene;
    friend class Scenes;
    friend class Component;
    friend class Transform;
    friend struct Destruction;

    void Adopt(std::unique_ptr<Component> component, const ComponentClass& componentClass);
    std::unique_ptr<SceneObject> TakeFromOwner();
    void MoveToScene(Scene& scene);
    void RefreshActive();
    void Refresh(Component& component);
    bool IsUnderCanvas() const;
    void TellDrawing(Component& component);
    void TellParentChanged();
    void TellRectChanged();
    void TellChildrenChanged();
    void End();  // calls the destroy hooks, outermost object first
    void End(Component& component);

    inline static std::uint32_t treeVersion_ = 0;

    std::string name_;
    std::unique_ptr<Recipe> recipe_;
    Transform place_{*this};
    Scene* scene_ = nullptr;
    SceneObject* parent_ = nullptr;
    std::vector<std::unique_ptr<SceneObject>> children_;
    std::vector<std::unique_ptr<Component>> components_;
    bool activeSelf_ = true, active_ = false, dying_ = false;
};

namespace detail {

template <class T>
T* PartIn(SceneObject& object) {
    if constexpr (std::is_same_v<T, SceneObject>)
        return &object;
    else
        return object.Get<T>();
}

}  // namespace detail

}  // namespace Corvane
