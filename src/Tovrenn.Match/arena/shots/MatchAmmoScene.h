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

// What is seen of one use of a skill, between who uses it and what it is aimed at. It runs in game time, and arrives
// when the skill ends in the match.
class MatchAmmoScene : public SideEffect {
public:
    static constexpr float MINBULLET_TIME = 0.1f;  // seconds

    bool followLocator = false;  // it stays at the weapon
    bool forceSkillPos = false;  // it aims at the target's place in the match, not at its figure

    // A chained skill starts where its source was hit. Source and target may be null.
    void Init(int skillSlot, const MatchSkillData& skill, MatchEntity* source, MatchEntity* target, bool isChainSkill);

    virtual void Created();
    void LateUpdate() final;

protected:
    virtual void Begin() {}    // within Init, when all below is set
    virtual void Advance() {}  // each frame from Init on, when the figures have their places
    void OnActivate() override;
    void OnDeactivate() override;

    bool IsSalveBased() const { return skill_.maxSalves > 1; }  // it stays until its shooter takes it away
    bool HasArrived() const;
    // Null when there is none, and once that figure has left its entity: it may be somebody else's by now.
    Corvane::SceneObject* SourceLocator() const;
    Corvane::SceneObject* TargetLocator() const;

    std::shared_ptr<MatchEntity> source_, target_;
    MatchSkillData skill_;
    int skillSlot_ = 0;
    bool isChainSkill_ = false;
    Corvane::Vec3 srcPos_, dstPos_;
    float radius_ = 0;                                   // of the area that the skill hits
    double visualSpawnTime_ = 0, visualImpactTime_ = 0;  // game time

private:
    void ClearTrails();

    Corvane::Ref<Corvane::SceneObject> sourceLocator_, targetLocator_;
    std::vector<Corvane::Ref<Corvane::TrailRenderer>> trails_;
    Corvane::Ref<AreaMarks> marks_;
    bool isInit_ = false;
};

// The skin's effect where it has one, else the skill's own.
const std::string& AmmoAssetId(const MatchSkillData& skill);

// Calls `arrived(MatchAmmoScene&)` with the view of the skill, if it has one.
template <class Arrived>
void InstanceAmmo(PendingLoads& loads, const MatchSkillData& skill, Arrived arrived) {
    if (const std::string& id = AmmoAssetId(skill); !id.empty())
        loads.Instance<MatchAmmoScene>(ContentFolders::skills, id, std::move(arrived));
}

}  // namespace Korrund
