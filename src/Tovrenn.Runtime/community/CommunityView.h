#pragma once

#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"
#include "Corvane.Runtime/ui/widgets/UserInputText.h"
#include "Engine/Text/InputField.h"
#include "Tovrenn.Runtime/community/chat/ClanChat.h"
#include "Tovrenn.Runtime/community/clan/ClanPanel.h"
#include "Tovrenn.Runtime/community/friends/FriendsPanel.h"
#include "Tovrenn.Runtime/ui/pages/BasePage.h"

namespace Korrund {

// The lobby's page for clan and friends: two tabs, the input bar of the chat, and the wait for a duel. It only
// displays; the rules are in the presenters.
class CommunityView : public BasePage {
public:
    enum class ETab { None, ClanTab, FriendsTab };

    Signal<> onChangeTab;
    Signal<> onChat, onEmote, onDuel, onCancelDuel;
    Signal<const std::string&> onSubmitEditorText;
    Signal<const std::string&> onInputLeft;  // the field has lost the focus, also by submitting

    Ref<Toggle> clanToggle, friendsToggle;
    Ref<NotificationBadge> clanTabBadge, friendsTabBadge;
    Ref<ClanPanel> clanPanel;
    Ref<ClanChat> chat;  // updated only while the page is visible
    Ref<FriendsPanel> friendsPanel;
    Ref<SceneObject> pendingInvitesMark, friendRewardMark;  // both hang at the same place of the friends tab
    Ref<Button> chatBtn, emoteBtn, duelBtn, cancelRequestBtn;
    Ref<InputField> input;
    Ref<UserInputText> draft;  // replaces the hint of `sayLabel`
    Ref<SceneObject> sayLabel;
    Ref<SceneObject> requestingGroup;
    Ref<LocalizeText> waitText;
    PARTS(clanToggle, friendsToggle, clanTabBadge, friendsTabBadge, clanPanel, chat, friendsPanel, chatBtn, emoteBtn,
          duelBtn, cancelRequestBtn, input, draft, sayLabel, requestingGroup, waitText, pendingInvitesMark,
          friendRewardMark)

    ETab ActiveTab() const { return activeTab_; }
    void SetActiveTab(ETab tab);

    bool ShowInput() const { return input->Object().IsActiveSelf(); }
    void SetShowInput(bool show);  // showing it clears the input and gives it the focus
    void SetDraft(const std::string& text);

    bool IsRequestingClanDuel() const { return clanDuel_; }
    void SetIsRequestingClanDuel(bool isRequesting);
    void SetIsWaitingOpponant(bool isWaiting);  // the player's team is complete
    void SetMissingMembers(int count);          // too few members are online for the battle that the player asks for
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
    Subscriptions controls_;
};
VIEW(CommunityView);

}  // namespace Korrund
