/*
 * Leads the player from the home page to a battle, a chest, the battle pass, the quests and the
 * hero's mastery. HomeState points to the battle tab while another page is selected, and calls
 * OnHomePage on the right one, where the step highlights its way in. From there, the steps
 * recognise the views that open, highlight the next button or explain the view, and complete.
 */
#include "Tovrenn.Runtime/tutorial/guide/HomeSteps.h"

#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/collection/heroes/PopupMasteryInfo.h"
#include "Tovrenn.Runtime/collection/mastery/HeroLevelsView.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/lobby/battle/BattleView.h"
#include "Tovrenn.Runtime/progression/chests/reveals/ItemViews.h"
#include "Tovrenn.Runtime/progression/chests/reveals/PopupChestOpen.h"
#include "Tovrenn.Runtime/progression/quests/PopupQuests.h"
#include "Tovrenn.Runtime/seasons/pass/BattlepassView.h"
#include "Tovrenn.Runtime/ui/chests/PopupChestInfo.h"

namespace Korrund::Guide {

void HomeState::OnPageSelected(IPage& page) {
    constexpr int battleTab = 2;
    auto* home = dynamic_cast<BattleView*>(&page);
    home ? OnHomePage(*home) : HighlightTab(battleTab);
}

// True only for the call that starts the text. Callers use this to hold back their highlight at
// first and to show it on a later call.
bool HomeState::SayOnce(std::string sentence) {
    if (std::exchange(hasDisplayDialog_, true)) return false;
    Say({{std::move(sentence)}});
    return true;
}

void GoToBattle::OnBegin() {
    EnableBattleButton(true);
    HomeState::OnBegin();
}

void GoToBattle::OnHomePage(BattleView& home) {
    // At ftueStep 2, the text is "tutorial_battle2".
    if (!SayOnce("tutorial_battle" + std::to_string(Context().ftueStep))) Highlight(&home.battleBtn->Object());
}

// --- chests

void OpenChest::OnBegin() {
    chestOpen_ = false;
    HomeState::OnBegin();
}

void OpenChest::OnViewChanged(IView* active) {
    // Any view change after the chest popup has appeared completes the step, whatever view comes
    // next.
    if (chestOpen_) return Complete();
    chestOpen_ = dynamic_cast<PopupChestOpen*>(active);
    if (chestOpen_) StopHighlight();
}

void OpenChest::OnPageSelected(IPage& page) {
    // Back in the lobby, the achievement may still be pending. Without this return, finding no
    // further slot would quit the step before the confirmation.
    if (chestOpen_) return;
    // A negative slot means that there is nothing to open; slot 0 is valid.
    Context().GetSlotToOpen() < 0 ? Quit() : HomeState::OnPageSelected(page);
}

void OpenChest::OnHomePage(BattleView& home) {
    Highlight(home.chestRow->GetSlot(Context().GetSlotToOpen()));
}

void OpenChest::OnViewReady(IView& view) {
    if (const auto* info = dynamic_cast<PopupChestInfo*>(&view))
        for (const auto& button : {info->unlockBtn, info->openBtn, info->openNowBtn, info->openImmediateBtn})
            if (button->Object().IsActive()) return Highlight(&button->Object());
}

// --- battle pass

void BattlepassReward::OnHomePage(BattleView& home) {
    if (!SayOnce("tutorial_battlepass_reward")) Highlight(&home.battlepass->Object());
}

void BattlepassReward::OnViewChanged(IView* active) {
    // Stores whether the new view is the pass and yields whether the previous one was. Going from
    // the pass to a reward sequence completes the step; opening a chest from the home page
    // doesn't.
    const bool comesFromThePass = std::exchange(wasOnThePass_, dynamic_cast<BattlepassView*>(active) != nullptr);
    // If the collected reward is a chest, PopupChestOpen opens instead of the sequence.
    if (comesFromThePass && (dynamic_cast<PopupRewardSequence*>(active) || dynamic_cast<PopupChestOpen*>(active)))
        Complete();
}

void BattlepassReward::OnViewReady(IView& view) {
    if (const auto* pass = dynamic_cast<BattlepassView*>(&view)) Highlight(pass->GetFirstRewardReady());
}

void BattlepassMission::OnHomePage(BattleView& home) {
    // The text must come first, since Say() removes the highlight.
    SayOnce("tutorial_battlepass_mission");
    Highlight(&home.questsBtn->Object());
}

void BattlepassMission::OnViewChanged(IView* active) {
    // Closing the pass takes the player back towards the quests button.
    if (const auto* pass = dynamic_cast<BattlepassView*>(active)) Highlight(&pass->BtnClose());
}

void BattlepassMission::OnViewReady(IView& view) {
    // The flag is touched only for PopupQuests, so other views don't use up the explanation.
    if (!dynamic_cast<PopupQuests*>(&view) || std::exchange(hasDisplayMissionDialog_, true)) return;
    const std::vector<MetaCard> deck = Session().cardManager()->GetActiveDeck();
    // The dialog takes the asset id of the deck's first card, or a fixed one if the deck is empty.
    Say({{"tutorial_battlepass_mission_list"}, deck.empty() ? "Vevoriro" : deck.front().assetId, EFTUEDialogType::Left},
        [this] { Complete(); });
}

// --- mastery

void HeroMastery::OnHomePage(BattleView& home) {
    // Once the explanation has been shown, or its achievement is stored, the finger goes straight
    // to the hero's level.
    if (hasExplained_ || Context().IsCompleted("XPBooster")) return Highlight(&home.heroLevelWidget->Object());
    StopHighlight();
    ShowMasteryInfo(popup, Context().Context());
}

void HeroMastery::OnViewChanged(IView* active) {
    // Set when the popup appears, not when it closes, so the return to the home page already finds
    // it.
    if (dynamic_cast<PopupMasteryInfo*>(active)) hasExplained_ = true;
}

void HeroMastery::OnViewReady(IView& view) {
    if (dynamic_cast<HeroLevelsView*>(&view) && !std::exchange(hasDisplayHeroMasteryDialog_, true))
        Say({{"tutorial_hero_mastery_list"}}, [this] {
            // again, if the servers refused it when the explanation was closed: it brings a booster
            Session().questManager()->SetAchievementCompleted("XPBooster", [this, weak = weak_from_this()] {
                // The lock keeps the step alive while Complete() uses it, and an answer for a step
                // that is gone is dropped. Complete() then stores the step's own achievement,
                // separate from the booster's.
                if (const auto step = weak.lock()) Complete();
            });
        });
}

}  // namespace Korrund::Guide
