/*
 * Turns a look into the table of states that its sprite players run, keyed by player and state.
 * MakeStateConfigurations lets one writer fill the states of "Main" and, for a figure with a gun,
 * a second one those of "Shot", both in the same table. Body, Gun and Fight choose which stretch
 * of which movement a state plays; the private methods cut it into frames at the times of its
 * calls, add pictures and muzzle, and store it.
 */
#include "Tovrenn.Match/arena/figures/FigureAnimation.h"

#include <cmath>

#include "Tovrenn.Match/arena/figures/Pin.h"

namespace Korrund {

namespace {

// Fills in the states of one sprite player, for the body or the gun.
class StateWriter {
public:
    StateWriter(const FigureLook& look, std::string player, UnitStateConfigurations& states)
        : look_(look), player_(std::move(player)), states_(states) {}

    void Body() {
        using enum EUnitState;
        const bool isTower = look_.kind == FigureLook::Kind::Tower, isSolid = look_.kind == FigureLook::Kind::Figure;
        Loop(Placement, "place").ignoreClick = true;
        Loop(Idle, isSolid || isTower ? "idle" : "bob");
        if (look_.gait) Walk();
        if (look_.produces) Once(Produce, {Find("produce")}).onEnterSound = SoundEvent::Find("produce");

        // A tower has no spawn animation, and is replaced by its stump at once.
        auto& dead =
            Once(Dead, isTower ? Stretch{Find("idle"), 0, 0.01f} : Stretch{*look_.death}, {{0, "PlayRemains"}});
        dead.ignoreClick = true;
        if (isTower) {
            dead.onExitSound = SoundEvent::Find("tower-fall");
            return;
        }
        auto& spawn = Once(Spawn, {Find("spawn")}, {{0, "PlaySpawnFx"}});
        if (!look_.sound.empty()) spawn.onEnterSound = SoundEvent::Find(look_.sound);
        if (!isSolid) return;
        const std::string size = look_.isHero                             ? "-hero"
                                 : look_.isGiant                          ? "-big"
                                 : look_.stand == FigureLook::Stand::Raft ? "-building"
                                                                          : "";
        // Replaces a sound from the roster, which therefore remains for spells and pickups. A
        // hero's ending wins over a giant's, and that over a raft's: a giant hero plays
        // "spawn-hero".
        spawn.onEnterSound = SoundEvent::Find("spawn" + size);
        dead.onEnterSound = SoundEvent::Find("death" + size);
    }

    void Gun() {
        Loop(EUnitState::Idle, "idle");
        Loop(EUnitState::Move, "idle");
    }

    void Fight() {
        using enum EUnitState;
        const bool isMelee = look_.weapon == FigureLook::Weapon::Melee;
        // A strike is one movement cut at 0.16 s: the wind-up plays what comes before, the blow
        // the rest. A ranged weapon has a movement for each half.
        const Stretch windUp = isMelee ? Stretch{Find("strike"), 0, 0.16f} : Stretch{Find("aim")};
        const Stretch blow = isMelee ? Stretch{Find("strike"), 0.16f} : Stretch{Find("shot")};
        Loop(IdleTarget, "idle");
        if (look_.kind == FigureLook::Kind::Figure && look_.stand != FigureLook::Stand::Raft) {
            Once(IdleToTarget, {Find("aim"), 0, 0.1f});
            Once(TargetToIdle, {Find("aim"), 0.1f, 0});
        }
        for (const EUnitState state : {PreShot, PreAttack}) Once(state, windUp);
        // Times of calls count from the start of the movement, not of the stretch, so a melee hit
        // lands 0.24 - 0.16 = 0.08 s into the blow.
        for (const EUnitState state : {Shot, SpecialShot}) Once(state, blow, {{isMelee ? 0.24f : 0.05f, "PlayBullet"}});
        Loop(Attack, "beam");
        // Covers 0.4 s of the movement backwards in 0.2 s, at twice its pace.
        Once(PostAttack, {Find("aim"), 0.4f, 0, 0.2f});
    }

private:
    // The defaults use the members above them, so the order of declaration counts. If "from" lies
    // after "to", the movement plays backwards; the two must differ unless the seconds are given,
    // because Make divides by the seconds.
    struct Stretch {
        const Movement& movement;
        float from = 0, to = movement.Length();
        float seconds = std::abs(to - from);
    };
    struct Call {
        float time;  // in the time of the movement
        const char* message;
    };

    const Movement& Find(std::string_view name) const { return look_.kit->movements.Find(name); }

    UnitAnimationStateConfiguration& Once(EUnitState state, const Stretch& stretch,
                                          const std::vector<Call>& calls = {}) {
        return Keep(Make(state, stretch, calls));
    }
    UnitAnimationStateConfiguration& Loop(EUnitState state, std::string_view movement) {
        const auto animation = Make(state, {Find(movement)}, {});
        animation->loop = true;
        return Keep(animation);
    }
    void Walk() {
        std::vector<Call> calls;
        if (look_.isGiant)
            for (const float step : look_.gait->steps) calls.push_back({step, "PlayStep"});
        const auto animation = Make(EUnitState::Move, {*look_.gait}, calls);
        animation->loop = true;
        animation->fps = look_.gait->ground;  // see UnitStateMachine
        Keep(animation);
    }

    // The reference goes back to callers that add sounds and flags, and Body still writes to the
    // one for Dead after adding Spawn. The table must therefore keep its elements in place when it
    // grows.
    UnitAnimationStateConfiguration& Keep(const std::shared_ptr<FigureAnimation>& animation) {
        UnitAnimationStateConfiguration& kept = states_[player_ + "." + std::string(EnumName(animation->state))];
        kept.spriteAnimation = animation;
        // Fills the cache now instead of during a fight.
        animation->GetFrameNumberForNormalizedTime(0);
        animation->GetLocatorsPositions(0, 0);
        return kept;
    }

    // Each call starts a frame. Calls must be in order, and the stretch must run forwards.
    std::shared_ptr<FigureAnimation> Make(EUnitState state, const Stretch& stretch,
                                          const std::vector<Call>& calls) const {
        // The frames' lengths add up to 100 parts, which at this rate last as long as the stretch.
        // For a stretch from 0 to 0.5 s with calls at 0.25 and 0.375 s, the lengths are 50, 25 and
        // 25, and the calls sit on frames 1 and 2. A call at the very start adds no length and
        // sits on frame 0.
        constexpr int parts = 100;
        auto animation = std::make_shared<FigureAnimation>();
        animation->state = state;
        animation->movement = &stretch.movement;
        animation->from = stretch.from, animation->to = stretch.to;
        animation->fps = parts / stretch.seconds;
        std::vector<int>& lengths = animation->durationMultiplier;
        int begun = 0;
        for (const Call& call : calls) {
            const auto at = static_cast<int>(parts * (call.time - stretch.from) / (stretch.to - stretch.from));
            if (at > begun) lengths.push_back(at - std::exchange(begun, at));
            SpriteAnimationEvent& event = animation->events.emplace_back();
            event.frame = static_cast<int>(lengths.size());
            event.functionName = call.message;
        }
        lengths.push_back(parts - begun);
        AddDirections(*animation);
        return animation;
    }

    // Needs the finished lengths, as the pictures are repeated for each frame. The first two
    // directions face away and take the back picture if there is one, except during placement.
    void AddDirections(FigureAnimation& animation) const {
        const std::size_t frames = animation.durationMultiplier.size();
        animation.mirrored = true;
        for (std::size_t i = 0; i < FigureLook::directions; i++) {
            const bool isBehind = i < 2 && look_.back && animation.state != EUnitState::Placement;
            animation.directions.push_back({std::vector(frames, isBehind ? look_.back : look_.front)});
        }
        // With a gun the body gets no muzzle, as the gun's own animations have it.
        if (look_.weapon == FigureLook::Weapon::None || look_.gun) return;
        Locator& muzzle = animation.locators.emplace_back();
        muzzle.name = "Muzzle";
        muzzle.positions.assign(frames * FigureLook::directions, {{look_.muzzle.x, look_.muzzle.y, 0}});
        muzzle.scale = look_.front->pixelsPerUnit / pixelsPerCell;
    }

    const FigureLook& look_;
    const std::string player_;
    UnitStateConfigurations& states_;
};

}  // namespace

// Call it when the rest of the look is complete, because the pictures, the death and the gun are
// read here. With a gun, the fighting states go to "Shot" alone.
UnitStateConfigurations MakeStateConfigurations(const FigureLook& look) {
    UnitStateConfigurations states;
    if (look.kind == FigureLook::Kind::Gun) return states;  // a gun's carrier has the other states
    StateWriter body(look, "Main", states);
    body.Body();
    if (look.gun) {
        StateWriter gun(*look.gun, "Shot", states);
        gun.Gun();
        gun.Fight();
    } else if (look.weapon != FigureLook::Weapon::None) {
        body.Fight();
    }
    return states;
}

}  // namespace Korrund
