#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Drawing/Sprite.h"
#include "Tovrenn.Match/arena/figures/Movement.h"
#include "Tovrenn.Match/arena/units/UnitSprite.h"

namespace Korrund {

// What all figures share.
struct FigureKit {
    static std::shared_ptr<const FigureKit> Shared();  // goes with the last figure, and its textures with it
    FigureKit();

    Movements movements;
    const Movement &hit, &stun;
    Corvane::SpritePtr lamp, glow, shadow, wave, crescent, burst, amberBurst, firefly, splinter, smoke, aura, stump;
    std::shared_ptr<UnitSpriteColorEffect> hitEffect, inRangeEffect;
};

// One line of content/figures/roster.xml with its pictures. Lengths are pixels (Pin.h).
struct FigureLook {
    enum class Kind { Figure, Spell, Pickup, Tower, Gun };
    enum class Stand { None, Leaf, Raft, Ring };
    enum class Weapon { None, Melee, Ranged };
    static constexpr std::size_t directions = 5;  // from straight away to straight at us, by the right

    // By its asset id in any case; shared by all who look so. Throws an Error for one that the roster lacks, and one
    // that names the line of a mistake.
    static std::shared_ptr<const FigureLook> Find(std::string_view name);
    static std::vector<std::string> Names();  // in the order of the roster

    std::shared_ptr<const FigureKit> kit;
    std::string name, baseName;  // they differ for a skin
    Kind kind = Kind::Figure;
    Stand stand = Stand::None;
    Weapon weapon = Weapon::None;
    bool looksAtUs = false;  // it is never drawn mirrored
    bool isHero = false, isGiant = false, produces = false, hasAura = false;
    bool sprigStands = false;  // a sign stands upright on its aura; a leaf lies along it
    float height = 0, radius = 0;
    float accent = 0;      // FigureShader::SetTeamColor
    float lift = 0;        // from the ground to its foot
    float standScale = 1;  // of the stand's picture
    Corvane::Vec2 muzzle;  // from the ground, when it looks to the right
    Corvane::Vec2 mount;   // of a gun: from its carrier's foot
    const Movement *gait = nullptr, *death = nullptr;
    std::string remains, aims, yields;  // paths of Prefabs

    Corvane::SpritePtr front, back;  // their pivot is the point on the ground; back may be null
    std::array<Corvane::SpritePtr, directions> stands;
    std::vector<Corvane::SpritePtr> damaged;  // a tower's later states
    Corvane::SpritePtr sprig, spark;          // spark may be null
    std::shared_ptr<const FigureLook> gun;

    UnitStateConfigurations states;  // of it and its gun
};

}  // namespace Korrund
