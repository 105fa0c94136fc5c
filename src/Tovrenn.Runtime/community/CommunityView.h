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

    Corvane::Signal<> onChangeTab;
    Corvane::Signal<> onChat, onEmote, onDuel, onCancelDuel;
    Corvane::Signal<const std::string&> onSubmitEditorText;
    Corvane::Signal<const std::string&> onInputLeft;  // the field has lost the focus, also by submitting

    Corvane::Ref<Corvane::Toggle> clanToggle, friendsToggle;
    Corvane::Ref<Corvane::NotificationBadge> clanTabBadge, friendsTabBadge;
    Corvane::Ref<ClanPanel> clanPanel;
    Corvane::Ref<ClanChat> chat;  // updated only while the page is visible
    Corvane::Ref<FriendsPanel> friendsPanel;
    Corvane::Ref<Corvane::SceneObject> pendingInvitesMark, friendRewardMark;  // in the same place on the friends tab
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
    void SetShowInput(bool show);  // showing it clears the input and gives it the focus
    void SetDraft(const std::string& text);

    bool IsRequestingClanDuel() const { return clanDuel_; }
    void SetIsRequestingClanDuel(bool isRequesting);
    void SetIsWaitingOpponant(bool isWaiting);  // the player's team is complete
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
