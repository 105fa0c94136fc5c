// The conditions that a scenario can wait for. They are only used by name in scene files.
#include <algorithm>
#include <cmath>

#include "Corvane.Runtime/rendering/grid/SimpleGridArea.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.Match/arena/field/MatchSceneDesc.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Runtime/tutorial/match/FakeMatchManager.h"
#include "Tovrenn.Runtime/tutorial/scenario/CardNames.h"

namespace Korrund {
namespace {

class MatchTimeTrigger : public ComponentTrigger {
public:
    float matchTime = 0;  // seconds

private:
    bool CheckCondition(FakeMatchManager& evaluating) override { return evaluating.Match()->matchTime() >= matchTime; }
};

// Triggers after each full period of the match's time. If several periods have passed, it triggers once in each step
// until it has caught up.
class MatchRepeatTimeTrigger : public ComponentTrigger {
public:
    float time = 0;         // seconds
    int maxExecution = 10;  // 0: no limit

    void Enabled() override {
        executionCount_ = 0;
        ComponentTrigger::Enabled();
    }

private:
    bool CheckCondition(FakeMatchManager& evaluating) override {
        if (time <= 0 || static_cast<int>(evaluating.Match()->matchTime() / time) <= executionCount_) return false;
        executionCount_++;
        disableOnTrigger = maxExecution > 0 && executionCount_ >= maxExecution;
        return true;
    }
    int executionCount_ = 0;
};

// True while the hero is in the grid area of its object. The grid of an arena is only created at run time, so scene
// files can't refer to it.
class AreaTrigger : public ComponentTrigger {
    bool CheckCondition(FakeMatchManager& evaluating) override {
        auto* area = Object().Get<SimpleGridArea>();
        if (area && !area->Grid()) area->SetGrid(MatchSceneGridDesc::WorldGrid());
        const MatchEntity* hero = evaluating.ControlledEntity();
        if (!area || !area->Grid() || !hero) return false;
        const auto [center, extents] = area->Bounds();
        return std::abs(hero->pos.x - center.x) <= std::abs(extents.x) &&
               std::abs(hero->pos.y - center.z) <= std::abs(extents.z);
    }
};

// Base of the triggers about the units of one kind in one team.
class EntityTrigger : public ComponentTrigger {
public:
    bool enemy = false;
    UnitName entityId;

protected:
    bool IsMeant(const MatchEntity& entity) const {
        return entity.data.staticId == entityId.id && entity.player && (entity.player->data.teamId == 1) == enemy;
    }
};

// True when one of the units has left the field since the first evaluation.
class EntityDeadTrigger : public EntityTrigger {
public:
    bool repeat = false;

    void Disabled() override {
        EntityTrigger::Disabled();
        listening_.reset();
        activated_ = false;
    }

private:
    bool CheckCondition(FakeMatchManager& evaluating) override {
        if (!listening_)
            listening_ = evaluating.Match()->onEntityRemoved.Connect(
                [this](const MatchEntity& entity) { activated_ |= IsMeant(entity); });
        if (!repeat) return activated_;
        disableOnTrigger = false;
        return std::exchange(activated_, false);
    }
    std::optional<Subscription> listening_;
    bool activated_ = false;
};

// True when no such unit is on the field. That is also true at the start of each match, so this trigger must be
// registered by an action.
class NoEntityOfTypeTrigger : public EntityTrigger {
public:
    void Created() { autoRegister = false; }

private:
    bool CheckCondition(FakeMatchManager& evaluating) override {
        return std::ranges::none_of(evaluating.Match()->entities(), [this](auto* entity) { return IsMeant(*entity); });
    }
};

ELEMENT(MatchTimeTrigger).Like("ComponentTrigger").Value("matchTime", &MatchTimeTrigger::matchTime);
ELEMENT(MatchRepeatTimeTrigger)
    .Like("ComponentTrigger")
    .Value("time", &MatchRepeatTimeTrigger::time)
    .Value("maxExecution", &MatchRepeatTimeTrigger::maxExecution);
ELEMENT(AreaTrigger).Like("ComponentTrigger");
ELEMENT(EntityTrigger)
    .Like("ComponentTrigger")
    .Value("enemy", &EntityTrigger::enemy)
    .Value("entityId", &EntityTrigger::entityId);
ELEMENT(EntityDeadTrigger).Like("EntityTrigger").Value("repeat", &EntityDeadTrigger::repeat);
ELEMENT(NoEntityOfTypeTrigger).Like("EntityTrigger");

}  // namespace
}  // namespace Korrund
