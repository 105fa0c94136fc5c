/*
 * Works out what a tap on the field means for the hero. Entities whose view is under the finger
 * are sorted into things to fetch, foes to attack and foes he can't attack. The nearest of the
 * first two kinds becomes the target; without one, the tap is projected onto the ground as a point
 * to walk to.
 */
#include "Tovrenn.Runtime/match/hud/FieldTap.h"

#include <algorithm>
#include <optional>

#include "Engine/Camera.h"
#include "Engine/Screen.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

namespace {

FieldTap::Meaning MeaningOfTapOn(const MatchEntity& entity, const MatchEntity& hero) {
    if (!entity.player || entity.IsDead()) return FieldTap::Nothing;
    const auto* consumable = StaticDataManager::GetEntityComponent<GMatchConsumable>(entity.data.staticId);
    const bool isEnemy = entity.player->IsEnemy();
    if (!consumable && !isEnemy) return FieldTap::Nothing;
    // "None" can be fetched whoever owns it, "Ally" only if its player is no enemy.
    if (consumable && (consumable->teamSelection == "None" || (consumable->teamSelection == "Ally" && !isEnemy)))
        return FieldTap::Fetch;
    const bool canAttack = entity.attr.targetable && std::ranges::count(hero.data.targets, entity.data.type) > 0;
    // Walk stands for a target that can't be attacked; the constructor turns it into
    // isOnInvalidTarget.
    return canAttack ? FieldTap::Attack : FieldTap::Walk;
}

}  // namespace

std::optional<Vec3> FieldTap::GroundUnder(Vec2 screenPos) {
    const Camera* camera = Camera::Main();
    if (!camera) return std::nullopt;
    const Vec3 from = camera->ScreenToWorldPoint({screenPos.x, screenPos.y, 0});
    const Vec3 ahead = camera->Eye().z;
    // Follows the view direction down to y = 0: from height 10 with ahead.y = -0.5 the factor is
    // -20, so the point lies 20 steps ahead. A camera that doesn't look down gives no point.
    return ahead.y < 0 ? std::optional(from - ahead * (from.y / ahead.y)) : std::nullopt;
}

FieldTap::FieldTap(Vec2 screenPos, const MatchGame& match, const MatchEntity& hero) {
    const Vec2 tap{screenPos.x, static_cast<float>(Screen::Height()) - screenPos.y};  // views measure y from the top
    float least = 0;
    for (MatchEntity* entity : match.Entities()) {
        const MatchEntityScene* view = MatchEntityScene::Of(entity);
        if (!view || !view->IsTappedAt(tap)) continue;
        const Meaning its = MeaningOfTapOn(*entity, hero);
        if (its == Walk) isOnInvalidTarget = true;
        if (its != Fetch && its != Attack) continue;
        const float distance = (view->ScreenRect().Center() - tap).Length();
        // The check for a missing target lets the first candidate in although `least` starts at 0.
        // On a tie the earlier entity stays.
        if (!target || distance < least) target = entity, meaning = its, least = distance;
    }
    if (target) return;
    if (const std::optional<Vec3> point = GroundUnder(screenPos)) meaning = Walk, ground = *point;
}

}  // namespace Korrund
