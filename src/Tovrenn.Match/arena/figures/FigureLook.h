#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Drawing/Sprite.h"
#include "Tovrenn.Match/arena/figures/Movement.h"
#include "Tovrenn.Match/arena/units/UnitSprite.h"

namespace Korrund {

// Pictures that all figures share.
struct FigureKit {
    static std::shared_ptr<const FigureKit> Shared();  // freed with the last figure, together with its textures
    FigureKit();

    Movements movements;
    const Movement &hit, &stun;
    SpritePtr lamp, glow, shadow, wave, crescent, burst, amberBurst, firefly, splinter, smoke, aura, stump;
    std::shared_ptr<UnitSpriteColorEffect> hitEffect, inRangeEffect;
};

// A line of content/figures/roster.xml with its pictures. Lengths are in pixels (Pin.h).
struct FigureLook {
    enum class Kind { Figure, Spell, Pickup, Tower, Gun };
    enum class Stand { None, Leaf, Raft, Ring };
    enum class Weapon { None, Melee, Ranged };
    static constexpr std::size_t directions = 5;  // from facing away from the camera to facing it, clockwise

    // Finds a look by its asset id, in any letter case; figures of the same look share it. Throws an Error for an id
    // that the roster lacks, and for a mistake in its line.
    static std::shared_ptr<const FigureLook> Find(std::string_view name);
    static std::vector<std::string> Names();  // in the order of the roster

    std::shared_ptr<const FigureKit> kit;
    std::string name, baseName;  // different for a skin
    Kind kind = Kind::Figure;
    Stand stand = Stand::None;
    Weapon weapon = Weapon::None;
    bool looksAtUs = false;  // always faces the camera, and is never mirrored
    bool isHero = false, isGiant = false, produces = false, hasAura = false;
    // the aura's sprigs stand upright, like signs, instead of lying on the ground, like leaves
    bool sprigStands = false;
    float height = 0, radius = 0;
    float accent = 0;      // see FigureShader::SetTeamColor
    float lift = 0;        // height of its foot above the ground
    float standScale = 1;  // scale of the stand's picture
    Vec2 muzzle;           // position relative to the ground, for a figure that faces right
    Vec2 mount;            // position of a gun relative to its carrier's foot
    const Movement *gait = nullptr, *death = nullptr;
    std::string remains, aims, yields;  // paths of Prefabs
    std::string sound;                  // the sound event of a spell or pickup that appears

    SpritePtr front, back;  // the pivot is the point on the ground; back may be null
    std::array<SpritePtr, directions> stands;
    std::vector<SpritePtr> damaged;  // pictures of a damaged tower
    SpritePtr sprig, spark;          // spark may be null
    std::shared_ptr<const FigureLook> gun;

    UnitStateConfigurations states;  // states of the figure and of its gun
};

}  // namespace Korrund
