/*
 * Picks a badge by the player's mastery level and plays the effect that belongs to its asset id.
 * Load fills the map from the content, and PlaySpawnFx looks the effect up there, so a spawn
 * before the map has arrived plays nothing.
 */
#include "Tovrenn.Match/arena/units/HeroMasteryVisualization.h"

#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/Mastery.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

void HeroMasteryVisualization::Load(std::string_view prefabMap) {
    if (!HasContentLoader()) return;
    // The callback holds a Ref and checks it, because the component may be gone when the map
    // arrives.
    const auto fill = [self = Ref<HeroMasteryVisualization>(this)](const std::shared_ptr<const PrefabMap>& map) {
        if (!self || !map) return;
        for (const PrefabMap::ItemConfig& item : map->items) self->visualRewardMap[item.id] = Prefab(item.prefab);
    };
    ContentInstancier::GetPrefabMap(prefabMap, fill)->Run();
}

void HeroMasteryVisualization::PlaySpawnFx() {
    const auto* view = Object().Get<MatchEntityScene>();
    const MatchEntity* hero = view ? view->GetEntity() : nullptr;
    if (!hero || !hero->player || !view->GetUnitSprite()) return;
    const MasteryLevelBadge* earned = nullptr;
    // The last match wins, so the badges have to be in ascending order of level. The comparison is
    // strict: at mastery level 5 a badge of level 4 counts, one of level 5 doesn't.
    for (const MasteryLevelBadge& badge : StaticDataManager::GetHeroMasteryBadgesFromTitanId(hero->data.staticId))
        if (std::cmp_less(badge.lvl, hero->player->data.masteryLvl)) earned = &badge;
    const auto found = earned ? visualRewardMap.find(earned->assetId) : visualRewardMap.end();
    if (found != visualRewardMap.end()) view->GetUnitSprite()->PlayFX(found->second);
}

}  // namespace Korrund
