/*
 * Paints towers whose picture follows their health, and the stumps that remain. Both measure a
 * break by a clock that restarts at 0 and drives the shaking, the flash and the splinters, while
 * smoke runs on the global clock without end. In a tower, `LateUpdate` turns health into a stage,
 * a worse stage restarts the clock, and `Paint` layers the quads from back to front. A stump
 * starts its clock when enabled, and `ShowFallen` moves it to its end for towers that fell
 * earlier.
 */
#include "Tovrenn.Match/arena/figures/TowerRenderer.h"

#include <algorithm>
#include <cmath>

#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Content/Prefab.h"
#include "Tovrenn.Match/arena/field/MatchSceneDesc.h"
#include "Tovrenn.Match/arena/figures/GroundShadow.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

namespace {

constexpr float breakTime = 0.7f;           // seconds until the last splinter has gone
constexpr float discRadius = 30;            // radius of smoke in its picture
constexpr float ringRadius = 86;            // radius of the light on the ground
// `Paint` uses 23 at most: glow, ring, eight outline copies, picture, flare, three puffs of smoke
// and eight splinters.
constexpr std::size_t mostTowerQuads = 25;  // limit for an outlined tower with smoke and splinters

Pin Shaken(float sinceBreak) {
    constexpr float lasts = 0.4f;
    return {{sinceBreak < lasts ? 6 * std::cos(sinceBreak * 55) * (1 - sinceBreak / lasts) : 0, 0}};
}

float Flash(float sinceBreak) {
    return sinceBreak < 0.1f ? 0.9f : 0;
}

void PaintSplinters(Painter& painter, const FigureKit& kit, float sinceBreak, float height) {
    if (sinceBreak >= breakTime) return;
    const float t = sinceBreak;
    for (int i = 0; i < 8; i++) {
        const auto n = static_cast<float>(i);
        // The directions fan out from 77 degrees left to 77 right of upright, and the sine keeps
        // the speed between 170 and 350 pixels a second.
        const Vec2 thrown = Pin().Turned(-77 + 22 * n).y * (260 + 90 * std::sin(n * 5));
        const Pin pin{{thrown.x * t, height + thrown.y * t - 620 * t * t}};
        PaintPinned(painter, *kit.splinter, pin.Turned(n * 50 + thrown.x * t * 4),
                    Untinted(std::min(1.0f, 4 * (1 - t / breakTime))));
    }
}

void PaintSmoke(Painter& painter, const FigureKit& kit, float height) {
    for (int i = 0; i < 3; i++) {
        // Three puffs a third of a cycle apart; each rises for 2.7 s and then starts again. Its
        // opacity is 0 at both ends, so the jump back is unseen.
        const auto share = static_cast<float>(std::fmod(Clock::Time() / 2.7 + i / 3.0, 1));
        const Pin pin{{10 * std::sin(share * 4.5f), height - 10 + 90 * share}};
        PaintPinned(painter, *kit.smoke, pin.Scaled((10 + 17 * share) / discRadius),
                    Untinted(0.62f * std::min(share * 8, 1 - share)));
    }
}

}  // namespace

void TowerRenderer::Enabled() {
    FigureRenderer::Enabled();
    stage_ = 0;
    // A reused tower takes its first health without a crack, and the clock at its end shows no
    // splinters.
    knowsHealth_ = false;
    sinceBreak_ = breakTime;
}

void TowerRenderer::ShowHealth(float share) {
    const int stage = share > 0.66f ? 0 : share > 0.33f ? 1 : 2;
    // The first reading only sets the stage, so a tower that comes into view damaged doesn't
    // crack. A fall from 0.7 to 0.2 goes straight to stage 2 with one crack; a rise is silent.
    if (std::exchange(knowsHealth_, true) && stage > stage_) {
        sinceBreak_ = 0;
        if (auto* sounds = View().Object().Get<AudioController>()) sounds->PlaySound(crack_).LetPlayOut();
    }
    stage_ = stage;
}

void TowerRenderer::LateUpdate() {
    FigureRenderer::LateUpdate();
    // Advance before checking the health, so that a new break leaves this method at exactly 0.
    sinceBreak_ += Clock::DeltaTime();
    const MatchEntity* entity = View().GetEntity();
    if (entity && entity->attr.maxhealth > 0 && entity->attr.health > 0) ShowHealth(entity->attr.Life());
}

void TowerRenderer::Paint(Painter& painter) {
    painter.Reserve(mostTowerQuads);
    if (State() == EUnitState::Dead) return;  // the effect of its fall shows the stump instead
    const FigureKit& kit = *Look().kit;
    const Sprite& drawing = stage_ == 0 ? *Look().front : *Look().damaged[static_cast<std::size_t>(stage_ - 1)];
    // The lamp is placed relative to the shaken tower and moves with it; the ring below takes an
    // unshaken Pin and stays still.
    const Pin tower = Shaken(sinceBreak_), lamp = tower.Moved(Look().muzzle);
    const bool shoots = State() == EUnitState::Shot || State() == EUnitState::SpecialShot;
    const float flare = shoots ? std::max(0.0f, 1 - Time() * 4) : 0;
    const float light =
        (1 - 0.3f * static_cast<float>(stage_)) * (0.94f + 0.06f * std::sin(static_cast<float>(Clock::Time() * 5)));

    PaintPinned(painter, *kit.glow, lamp.Scaled(3), Untinted(light));
    PaintPinned(painter, *kit.wave, Pin().Scaled(ringRadius / waveRadius), Untinted());
    PaintOutline(painter, *this, drawing, tower, Veil());
    PaintPinned(painter, drawing, tower, {.light = Flash(sinceBreak_), .alpha = Veil(), .kind = Solidity()});
    PaintPinned(painter, *kit.glow, lamp.Moved({0, -14}).Scaled(1.2f + 0.6f * flare),
                Untinted(0.35f * light + 0.6f * flare));
    if (stage_ == 2) PaintSmoke(painter, kit, Look().height);
    PaintSplinters(painter, kit, sinceBreak_, 130);
}

// --- the stump

class TowerStump::Picture : public Renderer {
public:
    explicit Picture(std::shared_ptr<const FigureKit> kit) : kit_(std::move(kit)) {
        SetMaterial(FigureMaterial());
        SetFacing(Facing::Camera);
    }

    void Settle() { sinceBreak_ = breakTime; }

    void Enabled() { sinceBreak_ = 0; }
    void LateUpdate() {
        sinceBreak_ += Clock::DeltaTime();
        Repaint();
    }
    void Paint(Painter& painter) override {
        PaintPinned(painter, *kit_->stump, Shaken(sinceBreak_), {.light = Flash(sinceBreak_)});
        PaintSmoke(painter, *kit_, 74);
        // Two bursts with head starts of 0.035 and 0.075 s, so they don't move in step.
        for (const float height : {70.0f, 150.0f}) PaintSplinters(painter, *kit_, sinceBreak_ + height / 2000, height);
    }

private:
    const std::shared_ptr<const FigureKit> kit_;
    float sinceBreak_ = 0;
};

void TowerStump::ShowFallen(MatchGame& match) {
    const Prefab stumps("effects/stump");
    for (const MatchSceneDesc* desc : MatchSceneDesc::Active()) {
        const auto* place = dynamic_cast<const MatchSceneEntityDesc*>(desc);
        if (!place || place->entityId != StaticDataManager::SideTower(0)) continue;
        const Vec3 at = place->Object().Place().Position();
        // A living entity within 0.1 of the place means that the tower still stands.
        const auto standsThere = [at](const MatchEntity* one) {
            return !one->IsDead() && (one->worldPos() - at).Length() < 0.1f;
        };
        auto* stump = std::ranges::any_of(match.Entities(), standsThere) ? nullptr : stumps.Take<TowerStump>();
        if (!stump) continue;
        stump->Object().Place().SetPosition(at);
        stump->Show(place->teamType == MatchSceneTeam::TeamB0 ? BottomPlayerColor : TopPlayerColor, &match);
        // `Enabled` sets the clock to 0, so this has to come after it, or an old ruin would shake
        // and splinter again.
        stump->picture_->Settle();
    }
}

TowerStump::TowerStump() : kit_(FigureKit::Shared()) {}

void TowerStump::Created() {
    picture_ = &Object().Add<Picture>(kit_);
    AddGroundShadow(Object(), *kit_, towerShadowRadius);
}

void TowerStump::Show(Color playerColor, MatchGame* match) {
    FigureShader::SetTeamColor(*picture_, playerColor);
    if (match) matchEnded_ = match->onEnd.Connect([this] { PutInPool(); });
}

void TowerStump::OnDeactivate() {
    matchEnded_ = {};
    SimplePoolableObject::OnDeactivate();
}

ELEMENT(TowerStump);

}  // namespace Korrund
