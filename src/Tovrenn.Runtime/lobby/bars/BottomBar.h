#pragma once

#include <vector>

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Engine/Animation/Animator.h"
#include "Tovrenn.Runtime/ui/FlyingCounter.h"
#include "Tovrenn.Runtime/ui/pages/HorizontalScrollSnap.h"

namespace Korrund {

// A tab for each page of the lobby, with badges for news. The highlight moves with the pages.
class BottomBar : public Component {
public:
    Ref<HorizontalScrollSnap> scroll;

    Ref<SceneObject> buttonGrp;  // contains the tabs in the order of the pages
    Ref<SceneObject> highlight;  // moves below the selected tab
    Maybe<NotificationBadge> friendsNotif, clanMemberNotif, clanNotif, battleDeckNotif, shopNotif, eventNotif;
    Maybe<SceneObject> freechestHighlight, matchRequestHighlight, eventHighlight;
    Maybe<FlyingCounter> skullTarget;
    Maybe<StateSelector> battleState;
    PARTS(buttonGrp, highlight, friendsNotif, clanMemberNotif, clanNotif, battleDeckNotif, shopNotif, eventNotif,
          freechestHighlight, matchRequestHighlight, eventHighlight, skullTarget, battleState)

    float extraRoom = 0;  // units by which tabs move away from each side of the highlight

    void SetNewCardsCount(int count) { SetBadge(battleDeckNotif, count); }
    void SetShopNewsCount(int count) { SetBadge(shopNotif, count); }
    void SetEventNotificationCount(int count) { SetBadge(eventNotif, count); }
    void SetOnlineFriendsCount(int count) { SetBadge(friendsNotif, count); }
    void SetOnlineClanMemberCount(int count) { SetBadge(clanMemberNotif, count); }
    void SetClanNotifCount(int count) { SetBadge(clanNotif, count); }
    void SetEventIsRunning(bool isRunning) { SetHint(eventHighlight, isRunning); }
    void SetAreMatchRequest(bool are) { SetHint(matchRequestHighlight, are); }
    void SetFreeChestReady(bool isReady) { SetHint(freechestHighlight, isReady); }
    void SetIsPremium(bool isPremium);
    void RewardSkull();  // lets a skull fly into the clan's tab

    // During the guide the lobby has only two pages, deck and battle. The other tabs are visible but disabled.
    bool ShowFtue() const { return showFtue_; }
    void SetShowFtue(bool show);
    SceneObject* GetButton(int index) const;  // `index` of the page among all five; null for an unknown page

    bool Visible() const { return visible_; }
    void Show();
    void Hide();

    void Created() { SetupButtons(); }
    void LateUpdate();
    void OnClosed();  // called by its animator
    MESSAGES(OnClosed)

private:
    static void SetBadge(const Ref<NotificationBadge>& badge, int count);
    static void SetHint(const Ref<SceneObject>& hint, bool show);
    void SetupButtons();
    void UpdateTabs(float position);

    std::vector<Ref<Button>> buttons_;    // all tabs' buttons
    std::vector<Ref<SceneObject>> tabs_;  // only tabs with a page
    Subscriptions clicks_;
    std::optional<std::pair<float, float>> shownFor_;  // the pages' position, and the tabs' total length
    bool visible_ = true, showFtue_ = false;
};

}  // namespace Korrund
