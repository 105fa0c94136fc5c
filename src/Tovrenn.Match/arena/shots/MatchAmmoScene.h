#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Tovrenn.Content/ContentFolders.h"
#include "Tovrenn.Content/PendingLoads.h"
#include "Tovrenn.Match/arena/effects/Effect.h"
#include "Tovrenn.Match/model/MatchSkillData.h"

namespace Corvane {
class TrailRenderer;
}

namespace Korrund {

class AreaMarks;

// The view of one use of a skill, between its user and its target. It runs in game time, and arrives when the skill
// ends in the match.
class MatchAmmoScene : public SideEffect {
public:
    static constexpr float MINBULLET_TIME = 0.1f;  // minimum duration in seconds

    bool followLocator = false;  // follows the weapon
    bool forceSkillPos = false;  // aims at the target's position in the match instead of at its figure

    // A chained skill starts where its source was hit. Source and target may be null.
    void Init(int skillSlot, const MatchSkillData& skill, MatchEntity* source, MatchEntity* target, bool isChainSkill);

    virtual void Created();
    void LateUpdate() final;

protected:
    virtual void Begin() {}    // called by Init when all members below are set
    virtual void Advance() {}  // called each frame from Init on, after the figures were placed
    void OnActivate() override;
    void OnDeactivate() override;

    // true for a skill with salvos: its shooter ends the view
    bool IsSalveBased() const { return skill_.maxSalves > 1; }
    bool HasArrived() const;
    // Null when there is none, and when the figure no longer belongs to its entity, because another one may use it now.
    SceneObject* SourceLocator() const;
    SceneObject* TargetLocator() const;

    std::shared_ptr<MatchEntity> source_, target_;
    MatchSkillData skill_;
    int skillSlot_ = 0;
    bool isChainSkill_ = false;
    Vec3 srcPos_, dstPos_;
    float radius_ = 0;                                   // radius of the area that the skill hits
    double visualSpawnTime_ = 0, visualImpactTime_ = 0;  // game time

private:
    void ClearTrails();

    Ref<SceneObject> sourceLocator_, targetLocator_;
    std::vector<Ref<TrailRenderer>> trails_;
    Ref<AreaMarks> marks_;
    bool isInit_ = false;
};

// The effect of the skin if it has one, else that of the skill.
const std::string& AmmoAssetId(const MatchSkillData& skill);

// Calls `arrived(MatchAmmoScene&)` with the view of the skill, if it has one.
template <class Arrived>
void InstanceAmmo(PendingLoads& loads, const MatchSkillData& skill, Arrived arrived) {
    if (const std::string& id = AmmoAssetId(skill); !id.empty())
        loads.Instance<MatchAmmoScene>(ContentFolders::skills, id, std::move(arrived));
}

}  // namespace Korrund
