/*
 * Reveals the rewards of an ordinary match step by step. BeginReveal clears the counters and hides
 * what would stay empty, and the bonus badges appear after the stars. Separate messages then fly
 * the bonuses into their counters, count up gold and experience, and drop the chest. The chest
 * widget arrives through a callback, so the drop is skipped when there is none yet.
 */
#include "Tovrenn.Runtime/match/results/MatchResultWindow.h"

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/collect/EmitToCollector.h"
#include "Corvane.Runtime/ui/pools/SimplePoolManager.h"
#include "Engine/Screen.h"
#include "Engine/Text/FromTheLeft.h"
#include "base/Format.h"

namespace Korrund {

void MatchResultWindow::SetShowMedals(bool shown) {
    for (const auto& widget : {playerWidget, opponent}) widget->ShowMedals(shown);
}

void MatchResultWindow::SetShowLevel(bool shown) {
    for (const auto& widget : {playerWidget, opponent}) widget->ShowLevel(shown);
}

void MatchResultWindow::SetChestRewardId(const std::string& chestId) {
    // Forgets the previous chest first, so that CollectRewards can't drop it while the new one is
    // loading.
    chestWidget_ = nullptr;
    chestGroup->SetActive(!chestId.empty());
    if (!chestId.empty()) chestName->SetId("item", chestId + "_name");
    chestAssetLoader->LoadAsset(chestId, [this](ChestWidget* chest) {
        chestWidget_ = chest;
        if (chest) chest->Object().SetActive(false);
    });
}

void MatchResultWindow::BeginReveal() {
    DuelResultWindow::BeginReveal();
    medalsBonus->SetActive(false);
    goldBonus->SetActive(false);
    if (xpBonusGroup) xpBonusGroup->SetActive(false);
    goldReward->ShowValue(0);
    goldReward->Object().SetActive(GoldReward != 0);
    xpReward->Object().SetActive(XpBaseReward > 0);
    gains->SetActive(Medals != 0 || GoldReward != 0 || XpBaseReward > 0);
    // Reads the visibility that SetChestRewardId and SetSlotFull left behind, so both must run
    // before the reveal.
    if (!gains->IsActiveSelf() && !chestGroup->IsActiveSelf() && !chestfullHint->IsActiveSelf()) SetShowRewards(false);
}

void MatchResultWindow::OnStarsCollected() {
    const auto show = [](int bonus, SceneObject& badge, Label& value) {
        if (bonus > 0) value.SetText(FromTheLeft(Format("+{0:0.#}", bonus)));
        badge.SetActive(bonus > 0);
    };
    show(MedalsBonus, *medalsBonus, *medalsBonusValue);
    show(GoldBonus, *goldBonus, *goldBonusValue);
}

// The badge disappears and a pooled copy of the emitter bursts from the same position, which looks
// as if the badge itself flew off. The scale is set after the change of parent, so the copy has
// scale 1 within this window.
void MatchResultWindow::FlyBonus(int bonus, SceneObject& badge, SceneObject& emitter, Collector& counter) {
    if (bonus <= 0) return;
    badge.SetActive(false);
    auto& burst = *SimplePoolManager::GetObjectFromPool<EmitToCollector>(emitter);
    burst.Object().SetParent(&Object());
    burst.Object().Place().SetLocalScale({1, 1, 1});
    burst.Object().Place().SetPosition(badge.Place().Position());
    burst.Emit(bonus, &counter, counter.Object().Place().Position(), {});
}

void MatchResultWindow::CollectRewards() {
    goldReward->Collect(GoldReward);
    if (!chestWidget_) return;
    // The offsets below are meant for a screen height of 2048. At a height of 1024 the scale is
    // 0.5, so they shrink to 100 and 200.
    const float scale = static_cast<float>(Screen::Height()) / 2048;
    const auto place = Utilities::GetScreenPosition(chestAssetLoader->Object());
    chestWidget_->Object().SetActive(true);
    chestWidget_->sourcePos = Vec2{place.x - 200 * scale, place.y + 400 * scale};
    chestWidget_->Drop();
}

// Counts the base amount first. With a base of 30 and a booster of 15, the counter goes to 30 here
// and to 45 in CollectXpBooster.
void MatchResultWindow::CreditXp() {
    if (xpBonusGroup) xpBonusGroup->SetActive(XpBoosterReward > 0);
    xpReward->Collect(XpBaseReward, ECollectType::lerp);
}

void MatchResultWindow::CollectXpBooster() {
    if (XpBoosterReward > 0) xpReward->Collect(XpBoosterReward, ECollectType::animationCurve);
}

}  // namespace Korrund
