#pragma once

#include "Corvane.Runtime/ui/AnimatedReflection.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Tovrenn.Runtime/core/RequestedMatchType.h"
#include "Tovrenn.Runtime/lobby/battle/BattlepassWidget.h"
#include "Tovrenn.Runtime/lobby/battle/HeroLevelWidget.h"
#include "Tovrenn.Runtime/lobby/battle/MatchWait.h"
#include "Tovrenn.Runtime/progression/quests/TopQuestWidget.h"
#include "Tovrenn.Runtime/shop/offers/SpecialOfferWidget.h"
#include "Tovrenn.Runtime/tutorial/lobby/FtueProgressWidget.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/PictureLoader.h"
#include "Tovrenn.Runtime/ui/chests/ChestSlotWidget.h"
#include "Tovrenn.Runtime/ui/heroes/HeroPortraitWidget.h"
#include "Tovrenn.Runtime/ui/pages/BasePage.h"

namespace Korrund {

// The lobby's home page. It shows either the hero with the chests, quests and other goals, or the wait for a match.
class BattleView : public BasePage {
public:
    Signal<> onBattle, onCancel, onRequestAIMatch;
    Signal<Vec2> onAiTooltip;  // gets the button's position on the screen
    Signal<> onViewLeague, onSeasonChest, onMedalsFull, onMedalsEmpty;
    Signal<int> onMedalsChanged;  // sent for each counted value, also outside the league's range
    Signal<> onQuests, onBattlepass, onBpRewardAd, onViewHeroMasteryRoad;

    Ref<SceneObject> home, soNotifications, newQuestsNotifications, maintenanceGroup;
    Ref<MatchWait> wait;
    Ref<FtueProgressWidget> ftueWidget;
    Ref<Button> battleBtn, leagueBtn, seasonChestBtn, questsBtn, bpTokenRewardAdBtn, skipTutorial;
    Ref<AnimatedReflection> shine;  // sweeps over the button to battle
    Ref<Image> leagueIcon, divisionIcon;
    Ref<LocalizeText> leagueName, nextLeague;
    Ref<FlyingCounter> medals;
    Ref<PictureLoader> seasonChestLoader;
    Ref<Countdown> seasonEndTimer, maintenanceCountDown;
    Ref<Label> bpTokenRewardAdAmount;
    Ref<AdRewardState> bpTokenAdRewardState;
    Ref<HeroPortraitWidget> hero;
    Ref<Button> heroBtn;  // he himself; it does what his level's does
    Ref<HeroLevelWidget> heroLevelWidget;
    Ref<TopQuestWidget> topQuestWidget;
    Ref<BattlepassWidget> battlepass;
    Ref<ChestSlots> chestRow;
    Ref<ChestSlotWidget> freechest;
    Rows<SpecialOfferMiniatureWidget> offerIcons;
    PARTS(offerIcons, bpTokenAdRewardState, home, ftueWidget, topQuestWidget, soNotifications, newQuestsNotifications,
          maintenanceGroup, wait, battleBtn, shine, leagueBtn, seasonChestBtn, questsBtn, bpTokenRewardAdBtn,
          skipTutorial, leagueIcon, divisionIcon, leagueName, nextLeague, medals, seasonChestLoader, seasonEndTimer,
          maintenanceCountDown, bpTokenRewardAdAmount, hero, heroBtn, heroLevelWidget, battlepass, chestRow, freechest)

    bool isTutorial = false;  // set in the scene: the training can be skipped, and season and mastery are missing

    // --- match
    void EnableBattleButton(bool enabled);
    // Both fields are read by SetRequestMatch(true).
    ERequestedMatchType RequestedMatchType = ERequestedMatchType::Ranking;
    float DurationBeforeAI = -1;
    void SetRequestMatch(bool isWaiting);

    // --- league and season
    void SetLeague(SpritePtr icon, const std::string& nameId);
    void SetMedalBounds(int min, int max);  // `max` below 1: there is no higher league
    void SetMedals(int value) { medals->Set(value); }
    void SetSeasonEnd(Time end) { seasonEndTimer->SetEta(end); }
    void SetSeasonChest(bool isPresent, const std::string& assetId);
    void SetCurrentDivision(SpritePtr icon);

    // --- other parts
    void SetRewards(const MetaRewardsData& rewards);
    void SetShowHeroMastery(bool show);
    void SetNewQuestCount(int count) { newQuestsNotifications->SetActive(count > 0); }
    void SetBpTokenAdRewardAmount(int amount);
    void SetBpTokenAdRewardEnabled(bool enabled) { bpTokenRewardAdBtn->Object().SetActive(enabled); }
    void SetMaintenanceDate(std::optional<Time> start);
    void SetShowSkipTutorial(bool show) { skipTutorial->Object().SetActive(show); }
    // During the training its progress replaces all features that a beginner doesn't know yet.
    bool ShowFtue() const { return ftueWidget->Object().IsActiveSelf(); }
    void SetShowFtue(bool show);

protected:
    void OnCreated() override;

private:
    LimitedCollector& MedalCollector() const { return *medals->Object().Get<LimitedCollector>(); }

    std::string seasonChest_;  // the asset that is shown
    Subscriptions clicks_;
};

}  // namespace Korrund
