/*
 * Builds portrait data from static items and shows it in a pooled widget. The skin's item takes
 * precedence over the card's, and a skin also swaps the normal frame for the premium one. Without
 * data, an empty normal frame remains.
 */
#include "Tovrenn.Runtime/ui/heroes/HeroPortraitWidget.h"

#include <climits>

#include "Corvane.Runtime/ui/ImageEffects.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {

HeroData HeroData::Of(EntityId heroCardId, EntityId skinId) {
    const GItem* skin = IsSet(skinId) ? StaticDataManager::GetEntityComponent<GItem>(skinId) : nullptr;
    const GItem* item = skin ? skin : StaticDataManager::GetEntityComponent<GItem>(heroCardId);
    return {.sprite = item ? Pictures::Find("hero/" + item->assetId) : nullptr,
            .isSkin = skin != nullptr,
            .id = heroCardId};
}

void HeroPortraitWidget::SetHeroData(const std::optional<HeroData>& data) {
    const bool isSkin = data && data->isSkin;
    normalFrame->SetActive(!isSkin);
    premiumFrame->SetActive(isSkin);
    portrait->Object().SetActive(data.has_value());
    // A next level at 0 or INT_MAX counts as having no experience goal, so the bar stays hidden.
    xpGroup->SetActive(data && data->showXp && data->nextLevelXp > 0 && data->nextLevelXp < INT_MAX);
    if (!data) return level->SetText("");

    portrait->SetSprite(data->sprite);
    if (data->sprite) {
        portrait->Object().Place().SetSize(data->sprite->size);
        CenterPivot(*portrait);
        portrait->Object().Place().SetLocalPosition({});
    }
    lvlGroup->SetActive(data->showLevel);
    // Levels are stored from 0 but shown from 1, so a stored 4 appears as 5.
    if (data->showLevel) level->SetText(Format("{0:N0}", data->level + 1));
    // The group is active only when nextLevelXp is above 0, which keeps this division valid: 30 of
    // 120 fills 0.25.
    if (xpGroup->IsActiveSelf())
        xpFiller->SetValue(static_cast<float>(data->xp) / static_cast<float>(data->nextLevelXp));
}

ELEMENT(HeroPortraitWidget);

}  // namespace Korrund
