/*
 * Turns the clicks and input of the community page into signals, and shows the state that its
 * setters receive: the open tab, the chat's input field, the draft, invites and the wait for a
 * duel. Tabs and toggles drive each other: a toggle switched on selects its tab, and a selected
 * tab switches on its toggle. Clan and friend duels have separate flags but share one waiting
 * group and one text, so the text set last is the one displayed.
 */
#include "Tovrenn.Runtime/community/CommunityView.h"

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Text/Markup.h"
#include "Tovrenn.Runtime/community/chat/SampleChat.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/clans/SampleClan.h"

namespace Korrund {

void CommunityView::OnCreated() {
    chat->SetEnabled(false);
    controls_ += chatBtn->onClick.Connect([this] { onChat(); });
    controls_ += emoteBtn->onClick.Connect([this] { onEmote(); });
    controls_ += duelBtn->onClick.Connect([this] { onDuel(); });
    controls_ += cancelRequestBtn->onClick.Connect([this] { onCancelDuel(); });
    controls_ += input->onSubmit.Connect([this](const std::string& text) { onSubmitEditorText(text); });
    controls_ += input->onEndEdit.Connect([this](const std::string& text) {
        // Listeners get the text before the field is hidden. Submitted text goes out separately
        // through onSubmitEditorText.
        onInputLeft(text);
        SetShowInput(false);
    });
    controls_ += clanToggle->onValueChanged.Connect([this](bool isOn) {
        // Only the toggle that goes on picks a tab; the one that goes off is ignored.
        if (isOn) SetActiveTab(ETab::ClanTab);
    });
    controls_ += friendsToggle->onValueChanged.Connect([this](bool isOn) {
        if (isOn) SetActiveTab(ETab::FriendsTab);
    });
    ShowTab();
}

void CommunityView::OnEnterScreen() {
    BasePage::OnEnterScreen();
    chat->SetEnabled(true);
}

void CommunityView::OnRefresh() {
    // The mark's own visibility, set by SetInvites, serves as the record of open invites.
    if (pendingInvitesMark->IsActiveSelf()) SetActiveTab(ETab::FriendsTab);
}

void CommunityView::OnExitScreen() {
    BasePage::OnExitScreen();
    SetShowInput(false);
    chat->SetEnabled(false);
}

void CommunityView::SetActiveTab(ETab tab) {
    // The new tab is stored before the comparison. When ShowTab then switches on the toggle and
    // its handler calls back here, the tabs are equal and the call returns, so onChangeTab fires
    // once per switch.
    if (std::exchange(activeTab_, tab) == tab) return;
    ShowTab();
    onChangeTab();
}

void CommunityView::ShowTab() {
    clanPanel->Object().SetActive(activeTab_ == ETab::ClanTab);
    friendsPanel->Object().SetActive(activeTab_ == ETab::FriendsTab);
    // With None, both panels are hidden and the toggles stay as they are.
    if (activeTab_ != ETab::None) (activeTab_ == ETab::ClanTab ? clanToggle : friendsToggle)->SetOn(true);
}

void CommunityView::SetShowInput(bool show) {
    // Emptying happens on showing, not on hiding, so text left from the last use is gone before
    // the field gets the focus.
    if (show) input->SetText("");
    input->Object().SetActive(show);
    if (show) input->Activate();
}

void CommunityView::SetDraft(const std::string& text) {
    draft->SetPlainText(text);
    draft->Object().SetActive(!text.empty());
    sayLabel->SetActive(text.empty());
}

void CommunityView::SetIsRequestingClanDuel(bool isRequesting) {
    clanDuel_ = isRequesting;
    ShowRequest();
    // A new request starts with the text about waiting for a clanmate. SetMissingMembers and
    // SetIsWaitingOpponant(true) therefore have to come after this call, or their text is
    // overwritten.
    if (isRequesting) SetIsWaitingOpponant(false);
}

void CommunityView::SetIsWaitingOpponant(bool isWaiting) {
    waitText->SetId("gui", isWaiting ? "clanmatch_matching_in_progress" : "community_waiting_clanmate");
}

void CommunityView::SetMissingMembers(int count) {
    waitText->SetIdWithArgs("gui", "community_missing_clanmates", {std::int64_t{count}});
}

void CommunityView::SetIsRequestingFriendDuel(bool isRequesting) {
    friendDuel_ = isRequesting;
    ShowRequest();
}

void CommunityView::SetRequestedFriendName(const std::string& name) {
    // The name is escaped so that characters in it that look like markup are displayed as text.
    waitText->SetIdWithArgs("gui", "lobby_waitfriend", {EscapeMarkup(name)});
}

void CommunityView::SetInvites(std::span<const MatchInvite> invites) {
    friendsPanel->SetInvites(invites);
    pendingInvitesMark->SetActive(!invites.empty());
    // Passing the stored flag back recomputes the reward mark, which gives way to invites. With a
    // reward ready and one invite only the invite mark shows; once the list is empty the reward
    // mark returns.
    SetIsFriendRewardReady(isFriendRewardReady_);
}

void CommunityView::SetIsFriendRewardReady(bool isReady) {
    isFriendRewardReady_ = isReady;
    friendRewardMark->SetActive(isReady && !pendingInvitesMark->IsActiveSelf());
}

void CommunityView::ShowRequest() {
    // One running request of either kind is enough to replace the duel button with the waiting
    // group.
    requestingGroup->SetActive(clanDuel_ || friendDuel_);
    duelBtn->Object().SetActive(!clanDuel_ && !friendDuel_);
}

FAKE_PRESENTER(CommunityView, [](CommunityView& view) {
    view.SetActiveTab(CommunityView::ETab::ClanTab);
    view.friendsTabBadge->SetNumber(3);
    view.chat->SetMessages(SampleChat(PluginManager::ServerTime()));
    view.chat->SetEnabled(true);
    view.clanPanel->SetClanStatus(EClanStatus::InClan);
    view.clanPanel->SetProfile(SampleClan());
    view.clanPanel->SetMembers({.total = 43, .online = 12, .pending = 2, .medals = 48210});
    view.clanPanel->chest->Show(ClanChestState{.status = EClanChestStatus::active,
                                               .until = PluginManager::ServerTime().AddSeconds(53 * 3600),
                                               .level = 3,
                                               .maxLevel = 10,
                                               .skulls = 1240,
                                               .skullMax = 2000});
})

}  // namespace Korrund
