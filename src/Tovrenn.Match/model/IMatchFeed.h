#pragma once

#include <cstdint>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Geometry.h"

namespace Korrund {

class MatchDeployment;
class MatchEntity;
class MatchGame;
class MatchPlayer;
struct MatchSkillData;
struct MatchSkillEndData;

// Is told what happens in a match, in order, right after the model has changed. What listens takes the calls it wants.
//
// The model itself reports all that goes through it. The rules add what the model does not see: further salvos of a
// skill (UseSkill), attributes that change without an announcement (UpdateAttributes), hits, area hits and played
// cards.
class IMatchFeed {
public:
    virtual ~IMatchFeed() = default;

    virtual void ShowInstance(const MatchGame&) {}
    virtual void Tick(const MatchGame&) {}  // the clock has moved; the entities follow
    virtual void AddPlayer(const MatchPlayer&) {}
    virtual void RemPlayer(const MatchPlayer&) {}

    virtual void ShowDeployment(const MatchDeployment&) {}
    virtual void HideDeployment(const MatchDeployment&) {}

    virtual void ShowEntity(const MatchEntity&) {}  // with its attributes and its place
    virtual void HideEntity(const MatchEntity&) {}
    virtual void DeathEntity(const MatchEntity&, [[maybe_unused]] double time) {}
    virtual void TransformEntity(const MatchEntity&) {}
    virtual void TargetEntity(const MatchEntity&, [[maybe_unused]] int slot, [[maybe_unused]] double time) {}
    virtual void UpdateAttributes(const MatchEntity&) {}
    virtual void UpdateTitanAttributes(const MatchEntity&) {}

    virtual void UseSkill(const MatchEntity&, [[maybe_unused]] int slot, const MatchSkillData&) {}  // each salvo
    virtual void EndSkill(const MatchEntity&, [[maybe_unused]] int slot, const MatchSkillEndData&) {}
    // `skill` jumps on from the entity to its target.
    virtual void ChainSkill(const MatchEntity&, [[maybe_unused]] int slot, const MatchSkillData&) {}
    virtual void ResultSkill(const MatchEntity&, [[maybe_unused]] int slot, const MatchSkillData&) {}  // it is hit
    virtual void ImpactArea(Corvane::Vec2, [[maybe_unused]] float radius, const MatchSkillData&) {}

    virtual void CardPlayed(const MatchPlayer&, [[maybe_unused]] EntityId card, Corvane::Vec2, double /*time*/) {}
};

}  // namespace Korrund
