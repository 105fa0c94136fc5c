/*
 * Turns clicks in the scene into the signals of the battle page and applies the presenter's data
 * to its widgets. OnCreated connects the buttons, the glint and the medal counter once; after that
 * the setters change the page and can be called in repetition. Apart from the season chest's asset
 * id, they keep no copy of what they are given. The end of the code fills the page with sample
 * data, for the normal and the training layout.
 */
#include "Tovrenn.Runtime/lobby/battle/BattleView.h"

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Text/FromTheLeft.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "base/Format.h"

namespace Korrund {
namespace {

// Nothing but the slanting band of light that the shader "Shine" lays over a picture.
[[maybe_unused]] const bool glintShader = (RegisterShader("Glint", R"(
void main() {
    pixel = tint * 0.5 * (1.0 - smoothstep(0.0, 0.16, abs(uv1.x + uv1.y * 0.2 - 0.6)));
})"),
                                           true);

}  // namespace

VIEW(BattleView).Value("isTutorial", &BattleView::isTutorial);

void BattleView::OnCreated() {
    // The signal is captured by reference, so it must be a member of the view. clicks_ is declared
    // after the signals and is therefore destroyed before them.
    const auto raise = [this](SceneEvent& click, Signal<>& signal) {
        clicks_ += click.Connect([&signal] { signal(); });
    };
    raise(battleBtn->onClick, onBattle);
    raise(wait->cancelBtn->onClick, onCancel);
    raise(wait->aiMatchBtn->onClick, onRequestAIMatch);
    raise(leagueBtn->onClick, onViewLeague);
    raise(seasonChestBtn->onClick, onSeasonChest);
    raise(questsBtn->onClick, onQuests);
    raise(battlepass->battlepassBtn->onClick, onBattlepass);
    raise(bpTokenRewardAdBtn->onClick, onBpRewardAd);
    raise(heroLevelWidget->OnClick(), onViewHeroMasteryRoad);
    raise(heroBtn->onClick, onViewHeroMasteryRoad);
    // This signal carries a position, which `raise` can't pass on. It is measured at the click, so
    // it fits the current layout.
    clicks_ += wait->aiMatchTooltipBtn->onClick.Connect(
        [this] { onAiTooltip(Utilities::GetScreenPosition(wait->aiMatchTooltipBtn->Object())); });
    // Skipping goes straight to the PluginManager, so it needs no presenter to listen.
    clicks_ += skipTutorial->onClick.Connect([] { PluginManager::SkipTutorial(SkipPlaces::Battle); });

    // "Glint" is the shader name registered above; the sweep and the resting image share this one
    // material.
    shine->reflectionMaterial = Material::Shared("Glint");
    auto* glint = shine->Object().Get<Image>();
    glint->SetMaterial(shine->reflectionMaterial);  // between two sweeps, too

    if (isTutorial) {
        SetShowSkipTutorial(true);
        SetShowHeroMastery(false);
        // The parent is hidden, so whatever surrounds the timer disappears with it.
        seasonEndTimer->Object().Parent()->SetActive(false);
    }
    // The counter's callbacks become signals. The bounds that it counts against come from
    // SetMedalBounds.
    MedalCollector().onChange = [this](int shown) { onMedalsChanged(shown); };
    MedalCollector().onFull = [this] { onMedalsFull(); };
    MedalCollector().onEmpty = [this] { onMedalsEmpty(); };
}

void BattleView::EnableBattleButton(bool enabled) {
    battleBtn->SetInteractable(enabled);
    // The light sweeps only while the button can be pressed.
    shine->SetEnabled(enabled);
}

void BattleView::SetShowHeroMastery(bool show) {
    heroLevelWidget->Object().SetActive(show);
    heroBtn->Object().SetActive(show);
}

void BattleView::SetRequestMatch(bool isWaiting) {
    home->SetActive(!isWaiting);
    // Begin reads both fields at this moment, so they must be set before the call. Later changes
    // to them don't reach a running wait.
    isWaiting ? wait->Begin(RequestedMatchType == ERequestedMatchType::Spectate, DurationBeforeAI) : wait->End();
}

void BattleView::SetLeague(SpritePtr icon, const std::string& nameId) {
    // The test must come before the move, which leaves `icon` null.
    leagueIcon->Object().SetActive(icon != nullptr);
    leagueIcon->SetSprite(std::move(icon));
    leagueName->SetId("item", nameId);
}

// For 2000 and 2600 the counter starts at 2000, is limited to 2600, and the label names 2600 as
// the next league's threshold. With `max` 0 the counter is unlimited and the label is hidden.
void BattleView::SetMedalBounds(int min, int max) {
    MedalCollector().SetOffset(min);
    MedalCollector().SetLimit(max < 1 ? LimitedCollector::Unlimited : max);
    nextLeague->Object().SetActive(max >= 1);
    nextLeague->SetIdWithArgs("gui", "lobby_next_league", {std::int64_t{max}});
}

void BattleView::SetSeasonChest(bool isPresent, const std::string& assetId) {
    seasonChestBtn->Object().SetActive(isPresent);
    // exchange stores the new id and returns the old one, so an unchanged chest isn't loaded
    // again. The id "foxglove" becomes "chest/foxglove".
    if (assetId != std::exchange(seasonChest_, assetId))
        seasonChestLoader->LoadAsset(assetId.empty() ? "" : "chest/" + assetId);
}

void BattleView::SetCurrentDivision(SpritePtr icon) {
    // As in SetLeague, a missing icon hides the image, and the test precedes the move.
    divisionIcon->Object().SetActive(icon != nullptr);
    divisionIcon->SetSprite(std::move(icon));
}

void BattleView::SetRewards(const MetaRewardsData& rewards) {
    chestRow->UpdateRewards(rewards);
    // The free chest has its own slot in the same array and is shown by a widget outside the row.
    freechest->SetReward(rewards.rewards[MetaRewardsData::FreeChest]);
}

void BattleView::SetBpTokenAdRewardAmount(int amount) {
    // An amount of 10 becomes "+10".
    bpTokenRewardAdAmount->SetText(FromTheLeft(Format("+{0:N0}", amount)));
}

void BattleView::SetMaintenanceDate(std::optional<Time> start) {
    maintenanceGroup->SetActive(start.has_value());
    // Without a date the countdown keeps its old target, unseen in the hidden group.
    if (start) maintenanceCountDown->SetEta(*start);
}

void BattleView::SetShowFtue(bool show) {
    ftueWidget->Object().SetActive(show);
    // The widget is activated first, so Show runs on an active object. ShowFtue() reads that same
    // active state.
    if (show) ftueWidget->Show();
    // These parts always take the opposite state of the training progress, so a call with false
    // brings them back.
    for (SceneObject* replaced : {&questsBtn->Object(), &leagueBtn->Object(), &freechest->Object(),
                                  &battlepass->Object(), soNotifications.Get()})
        replaced->SetActive(!show);
    // The featured quest is only hidden here; a call with false leaves its state as it is.
    if (show) topQuestWidget->Object().SetActive(false);
}

FAKE_PRESENTER(BattleView, [](BattleView& view) {
    // All sample times are relative to the server's time, so the countdowns have time left
    // whenever the page is opened.
    const Time now = PluginManager::ServerTime();
    view.SetLeague(Pictures::Find("league/heron"), "league_heron_name");
    view.SetMedalBounds(2000, 2600);
    view.SetMedals(2340);
    view.SetSeasonEnd(now.AddSeconds(570'000));
    view.SetSeasonChest(true, "foxglove");
    view.hero->SetHeroData(HeroData{.sprite = Pictures::Find("hero/johnbow")});
    view.heroLevelWidget->SetHeroLevelData(
        {.level = 6, .xp = 440, .xpLimit = 1000, .xpBoostEndTime = now.AddSeconds(1100)});
    // 585 lies between the step bounds 550 and 600, which is 35 of 50 tokens.
    view.battlepass->SetProgress(585, 550, 600);
    view.battlepass->SetNextStep(12);
    view.topQuestWidget->SetData({{}, {9601, "quest", 3, 2, Pictures::Find("art/trophy-cup"), now.AddSeconds(19'200)}});
    view.SetNewQuestCount(1);
    view.SetBpTokenAdRewardAmount(10);
    view.SetBpTokenAdRewardEnabled(true);
    MetaRewardsData chests;
    chests.rewards[0].assetId = "chest02";
    // The three chests differ on purpose: one without a cooldown, one whose cooldown of 86,000
    // seconds starts now, and a locked one.
    chests.rewards[1] = {
        .assetId = "chest03", .creationDate = static_cast<std::uint64_t>(now.milliseconds), .consumeCooldown = 86'000};
    chests.rewards[2] = {.assetId = "chest01", .consumeCooldown = 10800, .isLocked = true};
    view.chestRow->SetAdRewardEnabled(!view.isTutorial);
    chests.rewards[MetaRewardsData::FreeChest].assetId = "chest06";
    view.SetRewards(chests);
    // The training layout is applied on top of the normal one, so SetShowFtue comes after the data
    // and hides the parts filled above.
    if (!view.isTutorial) return;
    view.SetBpTokenAdRewardEnabled(false);
    view.SetShowFtue(true);
    view.ftueWidget->SetStep(1);
})

}  // namespace Korrund
