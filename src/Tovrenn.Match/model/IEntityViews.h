#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/Geometry.h"

// Interfaces through which a match is shown. The scene implements them; without a scene a match runs unseen.

namespace Korrund {

class MatchEntity;
struct MatchDeploymentData;
struct MatchSkillData;
struct MatchSkillEndData;

// The picture of one entity. It belongs to its pool: the entity uses it from SetSceneData to HideScene, and then
// returns it with ReturnToPool or, after a death, lets it play its end. A view that ends by itself calls
// HideScene(true) first.
class IEntityView {
public:
    virtual ~IEntityView() = default;
    virtual void SetEntity(std::shared_ptr<MatchEntity> entity) = 0;
    virtual void SetWorldPosition(Vec3 position, bool force) = 0;  // force: without smoothing
    virtual Vec3 WorldPosition() const = 0;
    virtual void OnSpawn() = 0;
    virtual void OnTickLogic(float deltaTime) = 0;
    virtual void OnDie() = 0;
    virtual void OnTakeDamage() = 0;
    virtual void OnWillChangeTarget(int slot, double time) = 0;
    virtual void OnTargetChanged(int slot, double time) = 0;
    virtual void OnUseSkill(int slot) = 0;
    virtual void OnEndSkill(int slot, const MatchSkillEndData& end) = 0;
    virtual void OnChainSkill(const std::shared_ptr<MatchSkillData>& skill, MatchEntity* target) = 0;
    virtual void ReturnToPool() = 0;
};

class IDeploymentView {
public:
    virtual ~IDeploymentView() = default;
    virtual void SetData(Vec3 target, std::shared_ptr<MatchDeploymentData> data) = 0;
    virtual void ReturnToPool() = 0;

    // Set by the user of the view. Called once when the view has returned to its pool, also by itself: after that,
    // other entities may use it.
    std::function<void()> onReturned;
};

class IBuffView {
public:
    virtual ~IBuffView() = default;
    virtual void Setup(std::shared_ptr<MatchEntity> entity, double startTime, double endTime) = 0;
    virtual void UpdateTime(double startTime, double endTime) = 0;
    virtual void ReturnToPool() = 0;
};

// A view that is being loaded. Destroying the request cancels it, also from inside its own callback, which isn't called
// any more then.
class ViewRequest {
public:
    virtual ~ViewRequest() = default;
};

// Finds a view for an asset id: within the call (which returns null then), later, or never. The callback is called
// once, with null when there is nothing to show.
class IEntityViews {
public:
    template <class View>
    using Callback = std::function<void(View*)>;

    virtual ~IEntityViews() = default;
    virtual std::unique_ptr<ViewRequest> Unit(const std::string& assetId, Callback<IEntityView> callback) = 0;
    virtual std::unique_ptr<ViewRequest> Deployment(const std::string& assetId, Callback<IDeploymentView> callback) = 0;
    virtual std::unique_ptr<ViewRequest> Buff(const std::string& assetId, Callback<IBuffView> callback) = 0;

    // Called after each tick, when every view has moved.
    virtual void Arrange(const std::vector<MatchEntity*>&, float /*deltaTime*/) {}
};

}  // namespace Korrund
