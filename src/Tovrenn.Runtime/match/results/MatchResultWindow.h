/*
 * Holds the values and parts for the result of an ordinary match. A presenter fills the public
 * numbers and calls the setters before the window opens, since BeginReveal decides from them what
 * to hide. The message methods then read the same numbers when they are called.
 */
#pragma once

#include "Tovrenn.Runtime/match/results/ResultWindow.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"

namespace Korrund {

// The result of an ordinary match, with all of its rewards.
class MatchResultWindow : public DuelResultWindow {
public:
    Ref<Collector> goldReward, xpReward;
    Ref<SceneObject> medalsBonus, goldBonus;      // badges that fly into the counters
    Ref<Label> medalsBonusValue, goldBonusValue;  // the labels on these badges
    Ref<SceneObject> medalsEmitter, goldEmitter;  // prototypes
    // Can be missing, so check it before each use.
    Maybe<SceneObject> xpBonusGroup;
    Ref<ChestAssetLoader> chestAssetLoader;
    Ref<LocalizeText> chestName;
    Ref<SceneObject> rewardsGo, gains, chestGroup, chestfullHint;
    PARTS_FROM(DuelResultWindow, goldReward, xpReward, medalsBonus, goldBonus, medalsBonusValue, goldBonusValue,
               medalsEmitter, goldEmitter, xpBonusGroup, chestAssetLoader, chestName, rewardsGo, gains, chestGroup,
               chestfullHint)

    int MedalsBonus = 0, GoldReward = 0, GoldBonus = 0, XpBaseReward = 0, XpBoosterReward = 0;

    void SetShowMedals(bool shown);
    void SetShowLevel(bool shown);
    void SetShowRewards(bool shown) { rewardsGo->SetActive(shown); }
    // A visible hint also keeps the rewards area open when there is nothing else to show.
    void SetSlotFull(bool full) { chestfullHint->SetActive(full); }
    void SetChestRewardId(const std::string& chestId);  // the chest stays hidden until the rewards are collected

    // Uses the counter that CreditElo fills with Medals, so both amounts end up in one number.
    void CreditBonus() { FlyBonus(MedalsBonus, *medalsBonus, *medalsEmitter, *elo); }
    // GoldReward doesn't contain this bonus, so the shared counter doesn't count it twice.
    void CollectFlawlessRewards() { FlyBonus(GoldBonus, *goldBonus, *goldEmitter, *goldReward); }
    void CollectRewards();
    void CreditXp();
    void CollectXpBooster();
    MESSAGES_FROM(DuelResultWindow, CreditBonus, CollectFlawlessRewards, CollectRewards, CreditXp, CollectXpBooster)

private:
    void BeginReveal() override;
    void OnStarsCollected() override;
    void FlyBonus(int bonus, SceneObject& badge, SceneObject& emitter, Collector& counter);

    // Null until the chest has loaded, and when loading yields no widget.
    Ref<ChestWidget> chestWidget_;
};
VIEW(MatchResultWindow);

}  // namespace Korrund
