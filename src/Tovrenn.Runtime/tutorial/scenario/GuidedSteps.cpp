// Actions that take time: sequences, and steps that wait for the player. They are only used by name in scene files.
#include <algorithm>
#include <cmath>

#include "Engine/Engine.h"
#include "Engine/Input/Input.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Runtime/tutorial/match/TutorialManager.h"
#include "Tovrenn.Runtime/tutorial/scenario/CardNames.h"
#include "base/DebugLogger.h"

namespace Korrund {

namespace {

// The routine ends with the fight at the latest, so its pointers to entities stay valid.
class FtueSequenceAction : public IFakeMatchAction {
public:
    Ref<IFakeMatchAction> nextAction;  // both are started at the end of this action
    Ref<ComponentTrigger> triggerToRegister;

    void Execute(FakeMatchManager& manager) final { manager.RunAction(*this, Run(&manager)); }

protected:
    virtual Routine ExecuteOverTime(FakeMatchManager* manager) = 0;

private:
    Routine Run(FakeMatchManager* manager) {
        co_await ExecuteOverTime(manager);
        if (nextAction && manager->IsFighting()) nextAction->Execute(*manager);
        if (triggerToRegister && manager->IsFighting()) manager->RegisterTrigger(*triggerToRegister);
    }
};

// An entry of the SequenceAction in its parent.
class DelayedAction : public Component {
public:
    float delay = 0;               // seconds after the previous entry; also counts while the match is paused
    Ref<IFakeMatchAction> action;  // default: the action among its own children

    IFakeMatchAction* Action() const { return action ? action.Get() : Object().GetInChildren<IFakeMatchAction>(); }
};

// It doesn't wait for actions that take time themselves.
class SequenceAction : public FtueSequenceAction {
    Routine ExecuteOverTime(FakeMatchManager* manager) override {
        for (std::size_t i = 0; i < Object().ChildCount() && manager->IsFighting(); i++) {
            const auto* entry = Object().Child(i).Get<DelayedAction>();
            if (entry && entry->delay > 0) co_await Seconds(entry->delay);
            if (IFakeMatchAction* action = entry ? entry->Action() : nullptr) action->Execute(*manager);
        }
    }
};

// Pauses the match until the player has done what the finger shows. Outside a training it ends at once.
class GuidedStep : public FtueSequenceAction {
protected:
    virtual Routine Guide(TutorialManager* manager) = 0;

    // Takes back any other order: the hero waits, so its mark would mislead.
    static void AwaitOrder(TutorialManager& manager, Vec3 worldPos) {
        if (MatchEntity* hero = manager.ControlledEntity(); hero && hero->titanAttr && hero->titanAttr->state) {
            manager.Match()->StopAttack(*hero);
            manager.Match()->Stop(*hero);
        }
        manager.Pause();
        manager.ControlEnabled = true;
        manager.ShowPointAtPosition(worldPos);
    }
    static void CarryOut(TutorialManager& manager) {
        manager.ControlEnabled = false;
        manager.Resume();
        manager.HidePointing();
    }
    static std::optional<Vec2> DestinationOf(const MatchEntity& hero) {
        if (!hero.titanAttr || hero.titanAttr->state != MatchTitanAttributes::Walks) return std::nullopt;
        return Vec2{hero.titanAttr->targetPosX, hero.titanAttr->targetPosY};
    }

private:
    Routine ExecuteOverTime(FakeMatchManager* manager) final {
        if (auto* training = dynamic_cast<TutorialManager*>(manager)) co_await Guide(training);
    }
};

class FtueDragCardAction : public GuidedStep {
public:
    CardName cardId;
    float autoCompleteTime = 0;  // seconds after which the step is done automatically; 0: never

private:
    Routine Guide(TutorialManager* manager) override {
        const bool hadControl = std::exchange(manager->ControlEnabled, false);
        const bool hadCards = manager->ShowCards(), wasInteractive = manager->Interactive();
        manager->SetShowCards(true);
        manager->SetInteractive(true);
        manager->Pause();

        const Vec3 here = Object().Place().Position();
        const auto completed = std::make_shared<bool>(false);
        manager->ShowDropCardAtPos(cardId.id, here, [=] {
            *completed = true;
            manager->Resume();
            manager->ControlEnabled = hadControl;
            manager->SetShowCards(hadCards);
            manager->SetInteractive(wasInteractive);
        });
        for (float timer = 0; autoCompleteTime <= 0 || timer < autoCompleteTime || Input::IsPressed();) {
            co_await NextFrame();
            if (*completed) co_return;
            timer += Clock::DeltaTime();
        }
        LOG("Auto complete drag card action");
        if (const int slot = manager->GetDeckCardIndex(cardId.id); slot != -1) manager->OnPlayCard(slot, here);
    }
};

class FtueMoveToAction : public GuidedStep {
    bool IsNear(std::optional<Vec2> point) const {
        constexpr float reach = 1.5f;
        return point && std::abs(point->x - Here().x) < reach && std::abs(point->y - Here().y) < reach;
    }
    Routine Guide(TutorialManager* manager) override {
        MatchEntity* hero = manager->ControlledEntity();
        if (!hero) co_return;
        while (!IsNear(DestinationOf(*hero))) {
            AwaitOrder(*manager, Object().Place().Position());
            co_await NextFrame();
        }
        manager->Match()->Move(*hero, Here(), true);
        CarryOut(*manager);
        while (DestinationOf(*hero) && hero->pos.x != Here().x && hero->pos.y != Here().y) co_await NextFrame();
    }
};

class FtueGoHeal : public GuidedStep {
    Routine Guide(TutorialManager* manager) override {
        constexpr EntityId medkitId = 806;
        const std::vector<MatchEntity*>& all = manager->Match()->entities();
        const auto found = std::ranges::find(all, medkitId, [](const auto* entity) { return entity->data.staticId; });
        const MatchEntity *medkit = found == all.end() ? nullptr : *found, *hero = manager->ControlledEntity();
        if (!medkit) LOG_ERROR("Medkit not found");
        if (!medkit || !hero) co_return;

        // When the medkit is gone, the finger has no target, even if the hero is still walking.
        while (!medkit->IsDead() || DestinationOf(*hero)) {
            if (medkit->IsDead() || DestinationOf(*hero) == medkit->pos)
                CarryOut(*manager);
            else
                AwaitOrder(*manager, medkit->worldPos());
            co_await NextFrame();
        }
        manager->HidePointing();
        manager->Resume();
    }
};

class FtuePointAtClosestEnemy : public GuidedStep {
    Routine Guide(TutorialManager* manager) override {
        const bool hadCards = manager->ShowCards(), wasInteractive = manager->Interactive();
        manager->SetShowCards(false);
        manager->SetInteractive(true);
        MatchEntity* hero = manager->ControlledEntity();
        if (MatchEntity* target = hero ? manager->GetClosestTargetableEnemy(hero->pos) : nullptr) {
            while (!hero->MainTarget()) {
                AwaitOrder(*manager, target->worldPos());
                co_await NextFrame();
            }
            manager->Match()->Attack(*hero, *target, 0);  // attacks this target, even if the player chose another one
        }
        CarryOut(*manager);
        manager->SetShowCards(hadCards);
        manager->SetInteractive(wasInteractive);
    }
};

ELEMENT(FtueSequenceAction)
    .Value("nextAction", &FtueSequenceAction::nextAction)
    .Value("triggerToRegister", &FtueSequenceAction::triggerToRegister);
ELEMENT(DelayedAction).Value("delay", &DelayedAction::delay).Value("action", &DelayedAction::action);
ELEMENT(SequenceAction).Like("FtueSequenceAction");
ELEMENT(FtueDragCardAction)
    .Like("FtueSequenceAction")
    .Value("cardId", &FtueDragCardAction::cardId)
    .Value("autoCompleteTime", &FtueDragCardAction::autoCompleteTime);
ELEMENT(FtueMoveToAction).Like("FtueSequenceAction");
ELEMENT(FtueGoHeal).Like("FtueSequenceAction");
ELEMENT(FtuePointAtClosestEnemy).Like("FtueSequenceAction");

}  // namespace
}  // namespace Korrund
