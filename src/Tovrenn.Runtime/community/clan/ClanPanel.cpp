/*
 * Shows the clan's data and chest, and turns clicks into signals for the owner. The setters write
 * straight to the widgets, but the admission and the chest's last state are also kept. Timers need
 * the first to update the buttons when a wait ends; Show() compares the second with the new state
 * to choose between continuing and starting afresh.
 */
#include "Tovrenn.Runtime/community/clan/ClanPanel.h"

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "base/Format.h"

namespace Korrund {

void ClanChestPanel::Created() {
    const auto explain = [this](const Button& button) {
        onNotEligeable(Utilities::GetScreenPosition(button.Object()));
    };
    clicks_ += notEligibleBtn->onClick.Connect([this, explain] { explain(*notEligibleBtn); });
    // A locked chest explains itself at the tapped point. In any other state the tap opens the
    // chest.
    clicks_ += chestBtn->onClick.Connect(
        [this, explain] { shown_ && shown_->status == EClanChestStatus::locked ? explain(*chestBtn) : onClanChest(); });
    // The panel doesn't change the phase itself when a countdown ends, but asks for a new state.
    chestStart->onTimeReached = chestUnlock->onTimeReached = [this] { onRefreshChest(); };
}

void ClanChestPanel::Show(const std::optional<ClanChestState>& state) {
    using enum EClanChestStatus;
    const std::optional<ClanChestState> before = std::exchange(shown_, state);
    Object().SetActive(state.has_value());
    if (!state) return;
    const bool isActive = state->status == active;
    chestState->SetState(std::string(EnumName(state->status)));
    // The same status with the same end time is the same phase, and its countdown is left running.
    const bool isSamePhase = before && before->status == state->status && before->until == state->until;
    // An active chest counts down to its end, a locked one to its unlocking, and the others to
    // their start.
    if (!isSamePhase) (isActive ? chestEnd : state->status == locked ? chestUnlock : chestStart)->SetEta(state->until);
    chestGlow->SetEnabled(isActive);
    chestPicture->SetColor(state->level != 0 ? Color() : Color{0.5f, 0.5f, 0.5f, 1});
    notEligibleBtn->Object().SetActive(isActive && !state->isEligible);
    // The level and the bar are updated only for an active chest.
    if (!isActive) return;

    chestLevel->SetText(Format("{0}/{1}", state->level, state->maxLevel));
    skullBar->SetLimit(state->skullMax);
    skullBar->SetOffset(state->skullMin);
    // Collect() takes a difference: with a target of 40 and 55 new skulls it gets 15. The target
    // is used because the bar may still be on its way there. After a change of level or phase the
    // range may differ, so the value is set directly.
    if (isSamePhase && before->level == state->level)
        skullBar->Collect(state->skulls - skullBar->GetTargetValue());
    else
        skullBar->ShowValue(state->skulls);
}

void ClanPanel::Created() {
    clicks_ += createBtn->onClick.Connect([this] { onCreateClan(); });
    clicks_ += joinBtn->onClick.Connect([this] { onJoinClan(); });
    clicks_ += cancelJoinBtn->onClick.Connect([this] { onCancelJoin(); });
    clicks_ += clanProfileBtn->onClick.Connect([this] { onShowClanProfil(); });
    clicks_ += duelInfoBtn->onClick.Connect([this] { onInfo(Utilities::GetScreenPosition(duelInfoBtn->Object())); });
    // Either timer checks both waits again, so the buttons are enabled without new data from
    // outside.
    createTimer->onTimeReached = joinTimer->onTimeReached = [this] { ShowAdmission(); };
}

void ClanPanel::SetProfile(const ClanProfilData& clan) {
    clanSymbol->SetBadge(clan);
    waitingSymbol->SetBadge(clan);
    clanName->SetPlainText(clan.name);  // uncensored: it is the player's own clan
    waitingName->SetPlainText(clan.name);
    // Levels are counted from 0 in the data: 4 is shown as 5.
    clanLevel->SetText(Format("{0:N0}", clan.level + 1));
}

void ClanPanel::SetMembers(const ClanTotals& totals) {
    pendingBadge->SetNumber(totals.pending);
    totalMedals->SetText(Format("{0:N0}", totals.medals));
    onlineMembers->SetText(Format("{0}/{1}", totals.online, totals.total));
    // The badge leaves one member out, so 5 online give 4; the limit keeps 0 from becoming -1.
    onlineBadge->SetNumber(std::max(totals.online - 1, 0));
}

void ClanPanel::SetAdmission(const ClanAdmission& admission) {
    // Stored first, because ShowAdmission() reads it both here and when a timer ends.
    admission_ = admission;
    createTimer->SetEta(admission.createAt);
    joinTimer->SetEta(admission.joinAt);
    ShowAdmission();
}

void ClanPanel::ShowAdmission() {
    const Time now = PluginManager::ServerTime();
    // A wait ends exactly at its time, not after it.
    const bool waitsToCreate = admission_.createAt > now, waitsToJoin = admission_.joinAt > now;
    violentGroup->SetActive(admission_.isViolent);
    createWait->SetActive(waitsToCreate);
    joinWait->SetActive(waitsToJoin);
    notLevelText->Object().SetActive(admission_.levelToCreate.has_value());
    if (admission_.levelToCreate)
        notLevelText->SetIdWithArgs("gui", "community_create_clan_level", {*admission_.levelToCreate});
    // A missing level blocks only creating a clan, while isViolent blocks joining too.
    createBtn->SetInteractable(!admission_.isViolent && !admission_.levelToCreate && !waitsToCreate);
    joinBtn->SetInteractable(!admission_.isViolent && !waitsToJoin);
}

ELEMENT(ClanChestPanel);
ELEMENT(ClanPanel);

}  // namespace Korrund
