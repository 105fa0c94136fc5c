/*
 * Drives a body or a turret through its states with a table that has one row of functions per
 * state. Update first asks the row's leave for a next state and otherwise passes the time to
 * advance; once the state's time is up and its animation has ended, completed may name the next
 * one. OnLeft and OnEntered end the old animation and begin the new state. Each beginning goes
 * through Play, which resets the clock that the states share.
 */
#include "Tovrenn.Match/arena/units/UnitStateMachine.h"

#include <optional>

namespace Korrund {

// The table of states.
struct UnitStates {
    using enum EUnitState;
    using Machine = UnitStateMachine;
    using Next = std::optional<EUnitState>;

    // A null leave or completed means that the state isn't left in that way. Default has neither,
    // so it lasts until ChangeState is called from elsewhere.
    struct Row {
        void (*begin)(Machine&) = Play;
        Next (*leave)(const UnitContext&) = nullptr;  // checked before time passes; returns the next state
        void (*advance)(Machine&, float seconds) = [](Machine& machine, float seconds) { machine.Advance(seconds); };
        Next (*completed)(Machine&) = nullptr;
        void (*end)(Machine&) = nullptr;  // called after the state's animation and sounds have ended
    };
    static const Row& Of(EUnitState state);

    static IUnitData& Unit(Machine& machine) { return machine.context_.unitData; }
    static Machine::Shown& Current(Machine& machine) { return machine.Of(machine.CurrentState()); }
    static EUnitState AfterShot(const IUnitData& unit) { return unit.hasTarget ? IdleTarget : TargetToIdle; }

    // --- beginnings

    static void Play(Machine& machine) { machine.Play(Current(machine).duration); }
    static void Place(Machine& machine) {
        Unit(machine).OnPlacing();
        Play(machine);
    }
    static void PlayAtFixedSpeed(Machine& machine) {
        Play(machine);
        if (Unit(machine).hasFixedSpeed && machine.context_.spritePlayer)
            machine.context_.spritePlayer->SetSpeed(Unit(machine).animationSpeed);
    }
    // Lasts for the time left until the bullet: a start at 12.5 s, entered at 12.0 s, gives 0.5 s.
    // PreAttack has a completion and goes on to Attack by itself, while PreShot waits for hasShot
    // or an interruption.
    static void PlayUntilBullet(Machine& machine) {
        machine.Play(static_cast<float>(Unit(machine).bulletStart - Unit(machine).MatchTime()));
    }
    // Attack has no completion, so Play can't change the state even without an animation, and
    // StartAttack is still matched by the StopAttack at the state's end.
    static void StartAttack(Machine& machine) {
        Play(machine);
        Unit(machine).StartAttack();
    }

    // --- ways out

    static Next ToFight(const IUnitData& unit) {
        // An attack takes precedence over a shot when both flags are set.
        return unit.isAttacking ? PreAttack : unit.isShotting ? PreShot : Next();
    }
    static Next FromIdle(const UnitContext& c) {
        return c.unitData.isMoving ? Move : c.supportTarget && c.unitData.hasTarget ? IdleToTarget : Next();
    }
    // A unit that stands still leaves the gait at once. One that keeps moving can go straight into
    // a fight, but only if the machine supports a target.
    static Next FromMove(const UnitContext& c) {
        if (!c.unitData.isMoving) return c.supportTarget && c.unitData.hasTarget ? IdleToTarget : Idle;
        return c.supportTarget ? ToFight(c.unitData) : Next();
    }
    static Next FromIdleTarget(const UnitContext& c) {
        return c.unitData.isMoving ? Move : !c.unitData.hasTarget ? TargetToIdle : ToFight(c.unitData);
    }
    // The interruption is checked before hasShot, so a shot that is reported together with it
    // doesn't start the Shot state.
    static Next FromPreShot(const UnitContext& c) {
        if (c.unitData.isInterupt) return AfterShot(c.unitData);
        return !c.unitData.hasShot ? Next() : c.unitData.isSpecialShot ? SpecialShot : Shot;
    }
    static Next FromShot(const UnitContext& c) { return c.unitData.isInterupt ? AfterShot(c.unitData) : Next(); }
    static Next FromPreAttack(const UnitContext& c) { return c.unitData.isAttacking ? Next() : AfterShot(c.unitData); }
    static Next FromAttack(const UnitContext& c) { return c.unitData.isAttacking ? Next() : PostAttack; }
    // If the target is lost during the turn towards it, the unit goes directly to Idle without
    // playing TargetToIdle. The next function does the reverse when a target appears.
    static Next FromIdleToTarget(const UnitContext& c) { return c.unitData.hasTarget ? Next() : Idle; }
    static Next FromTargetToIdle(const UnitContext& c) { return c.unitData.hasTarget ? IdleTarget : Next(); }

    // The fps of a gait is the distance that one loop covers.
    static void Walk(Machine& machine, float seconds) {
        const Machine::Shown& gait = Current(machine);
        // Without a distance per loop the speed can't be converted, and a 0 would be divided by;
        // time then passes unscaled.
        if (!gait.spriteAnimation || gait.spriteAnimation->fps == 0) return machine.Advance(seconds);
        // A speed of 3 and a distance of 1.5 give 2 loops a second; if a loop lasts 0.5 s, the
        // player's speed becomes 1.
        const float loopsASecond = Unit(machine).movingSpeed / gait.spriteAnimation->fps;
        // The player needs no null check here, because the constructor sets spriteAnimation only
        // when there is a player.
        machine.context_.spritePlayer->SetSpeed(loopsASecond * gait.duration);
        machine.Advance(loopsASecond * seconds);
    }

    // --- completions

    template <EUnitState state>
    static Next To(Machine&) {
        return state;
    }
    static Next ToTargetOrRest(Machine& machine) { return AfterShot(Unit(machine)); }
    static Next ShotIsOver(Machine& machine) {
        // with an animation, one of its frames fires the shot
        if (!Current(machine).spriteAnimation) Unit(machine).PlayBullet();
        return AfterShot(Unit(machine));
    }
    // Returning nothing keeps the machine in Dead. As isComplete_ stays set, later updates don't
    // call OnDead again.
    static Next Vanish(Machine& machine) {
        Unit(machine).OnDead();
        return {};
    }

    // --- ends

    template <void (IUnitData::*call)()>
    static void Tell(Machine& machine) {
        (Unit(machine).*call)();
    }
    // Shot and SpecialShot see to the bullet at their own end. On any other way out, such as an
    // interruption, a shot that has already been reported must have its bullet played here.
    static void EndPreShot(Machine& machine) {
        if (Unit(machine).hasShot && machine.NextState() != Shot && machine.NextState() != SpecialShot)
            Unit(machine).EnsureBulletWasPlayed();
    }
};

const UnitStates::Row& UnitStates::Of(EUnitState state) {
    // Both kinds of shot share this row. Its end also runs after an interruption, so the bullet
    // isn't lost when the state is cut short.
    static constexpr Row shot{
        .leave = FromShot, .completed = ShotIsOver, .end = Tell<&IUnitData::EnsureBulletWasPlayed>};
    // Indexed by the value of EUnitState, so the rows must stand in the order of the enum.
    static constexpr Row rows[] = {
        /* Default      */ {},
        /* Placement    */ {.begin = Place, .end = Tell<&IUnitData::OnStopPlacing>},
        /* Spawn        */ {.completed = To<Idle>},
        /* Idle         */ {.begin = PlayAtFixedSpeed, .leave = FromIdle},
        /* Produce      */ {.begin = PlayAtFixedSpeed, .completed = To<Idle>},
        /* Move         */ {.leave = FromMove, .advance = Walk},
        /* Dead         */ {.completed = Vanish},
        /* IdleToTarget */ {.leave = FromIdleToTarget, .completed = To<IdleTarget>},
        /* IdleTarget   */ {.leave = FromIdleTarget},
        /* TargetToIdle */ {.leave = FromTargetToIdle, .completed = To<Idle>},
        /* PreShot      */ {.begin = PlayUntilBullet, .leave = FromPreShot, .end = EndPreShot},
        /* Shot         */ shot,
        /* SpecialShot  */ shot,
        /* PreAttack    */ {.begin = PlayUntilBullet, .leave = FromPreAttack, .completed = To<Attack>},
        /* Attack       */ {.begin = StartAttack, .leave = FromAttack, .end = Tell<&IUnitData::StopAttack>},
        /* PostAttack   */ {.completed = ToTargetOrRest},
    };
    // Catches a missing or extra row, but not two rows that have changed places.
    static_assert(std::size(rows) == Machine::stateCount);
    return rows[static_cast<std::size_t>(state)];
}

UnitStateMachine::UnitStateMachine(UnitContext context, EUnitState initial)
    : StateMachine(false, initial), context_(std::move(context)) {
    for (std::size_t i = 0; i < stateCount; i++) {
        const std::string name(EnumName(static_cast<EUnitState>(i)));
        NameState(static_cast<EUnitState>(i), name);
        Shown& shown = shown_[i];
        shown.animation.Init(context_, name);
        shown.duration = shown.animation.Duration();
        // The path joins the two names, as in "Main.Idle". A state without a configuration keeps
        // the defaults: it can be tapped and has no sprite animation.
        const auto* configuration = static_cast<const UnitAnimationStateConfiguration*>(
            context_.configurationProvider.GetStateConfiguration(context_.name + "." + name));
        if (!configuration) continue;
        shown.ignoreClick = configuration->ignoreClick;
        if (context_.spritePlayer)
            shown.spriteAnimation = dynamic_cast<const SpriteAnimation*>(configuration->spriteAnimation.get());
    }
    // Must come last, since beginning a state reads the durations and flags filled in above. A
    // state without an animation can complete right here: Spawn then goes on to Idle.
    OnEntered(initial);
}

void UnitStateMachine::Update(float seconds) {
    const UnitStates::Row& row = UnitStates::Of(CurrentState());
    // When the state changes, this update's seconds aren't passed on to the new state.
    if (const UnitStates::Next next = row.leave ? row.leave(context_) : std::nullopt) return ChangeState(*next);
    row.advance(*this, seconds);
}

void UnitStateMachine::OnEntered(EUnitState state) {
    // Set before begin, which may complete the state at once and enter another; set afterwards, it
    // would overwrite the flag of that newer state.
    context_.unitData.ignoreInteraction = Of(state).ignoreClick;
    UnitStates::Of(state).begin(*this);
}

void UnitStateMachine::OnLeft(EUnitState state) {
    Of(state).animation.End();
    if (const auto end = UnitStates::Of(state).end) end(*this);
}

// The fields are reset before the animation starts, because Complete may enter the next state and
// call Play again. Nothing may be written after that call, or it would spoil the new state's
// values.
void UnitStateMachine::Play(float duration) {
    isComplete_ = false;
    time_ = 0;
    stateDuration_ = duration;
    if (!Of(CurrentState()).animation.Play(duration)) Complete();
}

void UnitStateMachine::Advance(float seconds) {
    time_ += seconds;
    // A state without a completion simply runs on past its duration. With one, both the clock and
    // the animation must have finished.
    if (!isComplete_ && time_ >= stateDuration_ && UnitStates::Of(CurrentState()).completed &&
        Of(CurrentState()).animation.HasEnded(stateDuration_))
        Complete();
}

void UnitStateMachine::Complete() {
    // Set before the completion runs: a change of state resets it in Play, and setting it
    // afterwards would mark the new state as complete.
    isComplete_ = true;
    const auto completed = UnitStates::Of(CurrentState()).completed;
    if (const UnitStates::Next next = completed ? completed(*this) : std::nullopt) ChangeState(*next);
}

}  // namespace Korrund
