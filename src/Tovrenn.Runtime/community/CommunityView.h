#pragma once

#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"
#include "Corvane.Runtime/ui/widgets/UserInputText.h"
#include "Engine/Text/InputField.h"
#include "Tovrenn.Runtime/community/chat/ClanChat.h"
#include "Tovrenn.Runtime/community/clan/ClanPanel.h"
#include "Tovrenn.Runtime/community/friends/FriendsPanel.h"
#include "Tovrenn.Runtime/ui/pages/BasePage.h"

namespace Korrund {

// The lobby's page of clan and friends: two tabs, the bar to write in, and the wait for a duel. It holds no rules.
class CommunityView : public BasePage {
public:
    enum class ETab { None, ClanTab, FriendsTab };

    Corvane::Signal<> onChangeTab;
    Corvane::Signal<> onChat, onEmote, onDuel, onCancelDuel;
    Corvane::Signal<const std::string&> onSubmitEditorText;
    Corvane::Signal<const std::string&> onInputLeft;  // the field has lost the focus, also by submitting

    Corvane::Ref<Corvane::Toggle> clanToggle, friendsToggle;
    Corvane::Ref<Corvane::NotificationBadge> clanTabBadge, friendsTabBadge;
    Corvane::Ref<ClanPanel> clanPanel;
    Corvane::Ref<ClanChat> chat;  // runs only while the page is on the screen
    Corvane::Ref<FriendsPanel> friendsPanel;
    Corvane::Ref<Corvane::SceneObject> pendingInvitesMark, friendRewardMark;  // on the friends tab, in one place
    Corvane::Ref<Corvane::Button> chatBtn, emoteBtn, duelBtn, cancelRequestBtn;
    Corvane::Ref<Corvane::InputField> input;
    Corvane::Ref<Corvane::UserInputText> draft;  // in the place of the invitation to write
    Corvane::Ref<Corvane::SceneObject> sayLabel;
    Corvane::Ref<Corvane::SceneObject> requestingGroup;
    Corvane::Ref<Corvane::LocalizeText> waitText;
    PARTS(clanToggle, friendsToggle, clanTabBadge, friendsTabBadge, clanPanel, chat, friendsPanel, chatBtn, emoteBtn,
          duelBtn, cancelRequestBtn, input, draft, sayLabel, requestingGroup, waitText, pendingInvitesMark,
          friendRewardMark)

    ETab ActiveTab() const { return activeTab_; }
    void SetActiveTab(ETab tab);

    bool ShowInput() const { return input->Object().IsActiveSelf(); }
    void SetShowInput(bool show);  // shown, it is empty and has the focus
    void SetDraft(const std::string& text);

    bool IsRequestingClanDuel() const { return clanDuel_; }
    void SetIsRequestingClanDuel(bool isRequesting);
    void SetIsWaitingOpponant(bool isWaiting);  // his team is complete
    void SetIsRequestingFriendDuel(bool isRequesting);
    void SetRequestedFriendName(const std::string& name);
    void SetInvites(std::span<const MatchInvite> invites);
    void SetIsFriendRewardReady(bool isReady);

    void OnEnterScreen() override;
    void OnRefresh() override;
    void OnExitScreen() override;
    bool HasOwnGround() const override { return true; }

protected:
    void OnCreated() override;

private:
    void ShowTab();
    void ShowRequest();

    ETab activeTab_ = ETab::None;
    bool clanDuel_ = false, friendDuel_ = false, isFriendRewardReady_ = false;
    Corvane::Subscriptions controls_;
};
VIEW(CommunityView);

}  // namespace Korrund
