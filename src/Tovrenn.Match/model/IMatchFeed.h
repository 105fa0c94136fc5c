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

// Receives the events of a match, in order, right after the model has changed. Listeners override the calls that they
// need.
//
// The model reports every change that is made through it. The rules report what the model doesn't see: further salvos
// of a skill (UseSkill), attributes that change without an announcement (UpdateAttributes), hits, area hits and played
// cards.
class IMatchFeed {
public:
    virtual ~IMatchFeed() = default;

    virtual void ShowInstance(const MatchGame&) {}
    virtual void Tick(const MatchGame&) {}  // the clock has moved; the events of the entities follow
    virtual void AddPlayer(const MatchPlayer&) {}
    virtual void RemPlayer(const MatchPlayer&) {}

    virtual void ShowDeployment(const MatchDeployment&) {}
    virtual void HideDeployment(const MatchDeployment&) {}

    virtual void ShowEntity(const MatchEntity&) {}  // sent with the entity's attributes and position set
    virtual void HideEntity(const MatchEntity&) {}
    virtual void DeathEntity(const MatchEntity&, [[maybe_unused]] double time) {}
    virtual void TransformEntity(const MatchEntity&) {}
    virtual void TargetEntity(const MatchEntity&, [[maybe_unused]] int slot, [[maybe_unused]] double time) {}
    virtual void UpdateAttributes(const MatchEntity&) {}
    virtual void UpdateTitanAttributes(const MatchEntity&) {}

    // sent for each salvo
    virtual void UseSkill(const MatchEntity&, [[maybe_unused]] int slot, const MatchSkillData&) {}
    virtual void EndSkill(const MatchEntity&, [[maybe_unused]] int slot, const MatchSkillEndData&) {}
    // A chain: `skill` jumps on from the entity to its next target.
    virtual void ChainSkill(const MatchEntity&, [[maybe_unused]] int slot, const MatchSkillData&) {}
    // the entity is hit
    virtual void ResultSkill(const MatchEntity&, [[maybe_unused]] int slot, const MatchSkillData&) {}
    virtual void ImpactArea(Vec2, [[maybe_unused]] float radius, const MatchSkillData&) {}

    virtual void CardPlayed(const MatchPlayer&, [[maybe_unused]] EntityId card, Vec2, double /*time*/) {}
};

}  // namespace Korrund
