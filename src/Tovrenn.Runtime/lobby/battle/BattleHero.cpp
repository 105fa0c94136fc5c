/*
 * Shows the hero of the active deck and moves his mastery from the stored values to the current
 * ones. SetHeroMasteryData() both displays and stores a mastery. UpdateHeroMasteryXp() passes it a
 * callback that leads to ShowHeroLevelUp(), and holds the chain of popups until that has finished.
 */
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/lobby/battle/BattlePresenter.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

// The active deck's hero and his mastery.

namespace Korrund {

void BattlePresenter::InitializeHero() {
    const std::optional<MetaCard> hero = ActiveHero();
    if (!hero) return view->hero->SetHeroData({});
    SetActiveHero(*hero);
    // The stored mastery comes first, so that the widget starts where it last stood and
    // UpdateHeroMasteryXp() has a difference to show. A hero without one starts with his current
    // mastery.
    std::optional<HeroMasteryData> mastery = Session().prefsManager()->GetHeroMasteryData(hero->staticId);
    if (!mastery) mastery = Session().cardManager()->GetMasteryForCard(hero->staticId);
    if (mastery) SetHeroMasteryData(*mastery);
}

void BattlePresenter::OnDeckChanged() {
    const std::optional<MetaCard> hero = IsPresenting() ? ActiveHero() : std::nullopt;
    if (!hero) return;
    SetActiveHero(*hero);
    // The new hero's current mastery is shown without a callback, so a change of deck opens no
    // level-up popup.
    if (const auto mastery = Session().cardManager()->GetMasteryForCard(hero->staticId)) SetHeroMasteryData(*mastery);
}

void BattlePresenter::SetHeroMasteryData(const HeroMasteryData& mastery, std::function<void()> shown) {
    IPlayerManager& player = *Session().playerManager();
    view->heroLevelWidget->SetHeroLevelData(
        {.heroId = mastery.id,
         .level = mastery.lvl,
         .xp = mastery.xp,
         .xpLimit = StaticDataManager::GetRequieredXpForMasterLevel(mastery.lvl + 1),
         .xpBoostEndTime = player.GetXpBoostEndTime(),
         .xpBoostResetTime = player.GetXpBoostResetTime()},
        std::move(shown));
    // Stored at once, without waiting for `shown`.
    Session().prefsManager()->SetHeroMasteryData(mastery);
}

void BattlePresenter::UpdateHeroMasteryXp() {
    const std::optional<MetaCard> hero = ActiveHero();
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    if (!hero || !player || !StaticDataManager::IsMasteryHeroUnlocked(static_cast<int>(player->maxmedals))) return;
    // The wait begins here, when the callback is created. Each path through ShowHeroLevelUp() must
    // therefore call `done`, or the chain would stay held.
    if (const auto mastery = Session().cardManager()->GetMasteryForCard(hero->staticId))
        SetHeroMasteryData(*mastery, WhileAlive([this, done = chain_.Wait()] { ShowHeroLevelUp(done); }));
}

// If the servers refuse the new level, it is requested again only after the experience has changed.
void BattlePresenter::ShowHeroLevelUp(const std::function<void()>& done) {
    // Read again, since the deck may have changed while the experience was being shown.
    const std::optional<MetaCard> hero = IsPresenting() ? ActiveHero() : std::nullopt;
    if (!hero) return done();
    const EntityId id = hero->staticId;
    const auto [level, xp, xpLimit] = Session().cardManager()->GetMasteryProgressForCard(id);
    // The attempt is recorded only if the experience suffices. With a limit of 100, level 3 at 120
    // is tried once, and again at 130.
    if (xp < xpLimit || !levelUpsTried_.emplace(id, level, xp).second) return done();
    // The namespace is needed, because the method of the same name hides the function.
    Korrund::ShowHeroLevelUp(heroLevelUpPopup_, Context(), id, HeroLevelIs::Earned, [this, id, done] {
        if (const auto mastery = Session().cardManager()->GetMasteryForCard(id)) SetHeroMasteryData(*mastery);
        done();
    });
}

void BattlePresenter::ShowHeroMasteryRoad() {
    if (const std::optional<MetaCard> hero = IsPresenting() ? ActiveHero() : std::nullopt)
        ShowHeroLevels(heroLevelsPopup_, Context(), hero->staticId);
}

}  // namespace Korrund
