#pragma once

#include "Engine/Text/Label.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/heroes/HeroPortraitWidget.h"

namespace Korrund {

// Shows the player's new level, and the bonuses that it brings for his hero and towers. A tap closes it.
class PopupLevelUp : public AnimatorView {
public:
    Ref<Label> level, towerDamage, towerLifePoint, heroDamage, heroLifepoint, xpNeeded;
    Ref<HeroPortraitWidget> hero;
    PARTS(level, towerDamage, towerLifePoint, heroDamage, heroLifepoint, xpNeeded, hero)

    void SetLevel(std::uint32_t shown) { level->SetText(std::to_string(shown)); }
    // 0.5 means +50 %.
    void SetHeroDamageBonus(float bonus) { SetBonus(*heroDamage, "levelup_hero_damage", bonus); }
    void SetHeroLifeBonus(float bonus) { SetBonus(*heroLifepoint, "levelup_hero_lifepoint", bonus); }
    void SetTowerDamageBonus(float bonus) { SetBonus(*towerDamage, "levelup_tower_damage", bonus); }
    void SetTowerLifeBonus(float bonus) { SetBonus(*towerLifePoint, "levelup_tower_lifepoint", bonus); }
    void SetXpNeeded(std::optional<std::uint32_t> xp);  // empty at the last level

private:
    static void SetBonus(Label& label, std::string_view textId, float bonus);
};
VIEW(PopupLevelUp);

class LevelUpPresenter : public BlurPresenter<PopupLevelUp> {
public:
    LevelUpPresenter(const ScreenContext& context, MetaPlayerData model)
        : BlurPresenter(context), model_(std::move(model)) {}

protected:
    void Setup() override;

private:
    const MetaPlayerData model_;
};

}  // namespace Korrund
