#include "Tovrenn.Runtime/lobby/LevelUpPresenter.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Drawing/Pictures.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {

void PopupLevelUp::SetBonus(Label& label, std::string_view textId, float bonus) {
    label.SetText(Format(Localisation::GetLocaleText("gui", textId), bonus * 100));
}

void PopupLevelUp::SetXpNeeded(std::optional<std::uint32_t> xp) {
    xpNeeded->SetText(xp ? UIConfiguration::FormatResource(*xp, 0) : Localisation::GetLocaleText("gui", "Max"));
}

void LevelUpPresenter::Setup() {
    const GInitialTransaction* economy = StaticDataManager::GetInitialTransaction();
    const auto rows = economy ? std::span(economy->gCardLevels) : std::span<const GCardLevel>();
    const bool hasRow = model_.level < rows.size();
    const float hero = hasRow ? rows[model_.level].legendary : rows.empty() ? 0 : rows.back().legendary;
    const float normal = hasRow ? rows[model_.level].normal : 0;

    float towerLife = 0, towerDamage = 0;
    const EntityId tower = StaticDataManager::SideTower(static_cast<int>(model_.level));
    if (const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(tower))
        for (const GMatchObjAttribute& row : object->gMatchObjAttributes) {
            if (row.attribute == Attributes::LifePoint) towerLife = normal * row.modificator;
            if (row.attribute == Attributes::MainDamage) towerDamage = normal * row.modificator;
        }

    ICardManager& cards = *Session().cardManager();
    if (const std::vector<MetaCard> deck = cards.GetActiveDeck(); !deck.empty())
        view->hero->SetHeroData(HeroData::Of(deck.front().staticId, cards.GetActiveSkin(deck.front().staticId)));
    view->SetTowerDamageBonus(towerDamage);
    view->SetTowerLifeBonus(towerLife);
    view->SetHeroDamageBonus(hero);
    view->SetHeroLifeBonus(hero);
    view->SetLevel(model_.level + 1);
    const bool goesOn = model_.nextLevelXp > model_.prevLevelXp;
    view->SetXpNeeded(goesOn ? std::optional(model_.nextLevelXp - model_.prevLevelXp) : std::nullopt);
}

FAKE_PRESENTER(PopupLevelUp, [](PopupLevelUp& view) {
    view.SetLevel(12);
    view.hero->SetHeroData(HeroData{.sprite = Pictures::Find("hero/volt")});
    view.SetHeroDamageBonus(0.04f);
    view.SetHeroLifeBonus(0.04f);
    view.SetTowerDamageBonus(0.08f);
    view.SetTowerLifeBonus(0.08f);
    view.SetXpNeeded(1200);
})

}  // namespace Korrund
