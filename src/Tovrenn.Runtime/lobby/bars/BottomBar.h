#pragma once

#include <vector>

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Engine/Animation/Animator.h"
#include "Tovrenn.Runtime/ui/FlyingCounter.h"
#include "Tovrenn.Runtime/ui/pages/HorizontalScrollSnap.h"

namespace Korrund {

// A tab for each page of the lobby, with what is new there. The tabs blend as the pages move.
class BottomBar : public Corvane::Component {
public:
    Corvane::Ref<HorizontalScrollSnap> scroll;

    Corvane::Ref<Corvane::SceneObject> buttonGrp;  // holds the tabs, in the order of the pages
    Corvane::Ref<Corvane::SceneObject> highlight;  // slides under them
    Corvane::Maybe<Corvane::NotificationBadge> friendsNotif, clanMemberNotif, clanNotif, battleDeckNotif, shopNotif,
        eventNotif;
    Corvane::Maybe<Corvane::SceneObject> freechestHighlight, matchRequestHighlight, eventHighlight;
    Corvane::Maybe<FlyingCounter> skullTarget;
    Corvane::Maybe<Corvane::StateSelector> battleState;
    PARTS(buttonGrp, highlight, friendsNotif, clanMemberNotif, clanNotif, battleDeckNotif, shopNotif, eventNotif,
          freechestHighlight, matchRequestHighlight, eventHighlight, skullTarget, battleState)

    float extraRoom = 0;  // units by which the tabs make way at each side of the highlight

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
    void RewardSkull();  // one flies into the clan's tab

    // The guide's lobby has two pages, the deck and the battle: the other tabs are seen, and can't be pressed.
    bool ShowFtue() const { return showFtue_; }
    void SetShowFtue(bool show);
    Corvane::SceneObject* GetButton(int index) const;  // by its page among five; null when there is none

    bool Visible() const { return visible_; }
    void Show();
    void Hide();

    void Created() { SetupButtons(); }
    void LateUpdate();
    void OnClosed();  // called by its animator
    MESSAGES(OnClosed)

private:
    static void SetBadge(const Corvane::Ref<Corvane::NotificationBadge>& badge, int count);
    static void SetHint(const Corvane::Ref<Corvane::SceneObject>& hint, bool show);
    void SetupButtons();
    void UpdateTabs(float position);

    std::vector<Corvane::Ref<Corvane::Button>> buttons_;    // all
    std::vector<Corvane::Ref<Corvane::SceneObject>> tabs_;  // those that have a page
    Corvane::Subscriptions clicks_;
    std::optional<std::pair<float, float>> shownFor_;  // the pages' position, and the length of the row of tabs
    bool visible_ = true, showFtue_ = false;
};

}  // namespace Korrund
