/*
 * Declares the popup of a clan's profile, which displays what it is given and makes no requests.
 * Its owner switches between loading and content, sets the offers, the header and the roster, and
 * listens to the buttons and to onMemberSelected. The roster is kept in the view, because the rows
 * of both lists are filled from it.
 */
#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"
#include "Corvane.Runtime/ui/widgets/PoolableList.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/clans/profile/ClanRoster.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"

namespace Korrund {

// A clan's profile: its header, and a list each of its members and its applicants.
class PopupClanProfil : public AnimatorView {
public:
    // All are off by default, so a caller names just what applies.
    struct Offers {
        bool join = false, leave = false, settings = false, pendings = false, online = false;
    };

    Signal<const std::string&, Vec2> onMemberSelected;  // the member's id, and his row's position

    Ref<Button> joinBtn, leaveBtn, settingsBtn, shareBtn, spectateBtn, levelInfoBtn, sortingBtn, expandBtn;
    Ref<Toggle> clanBtn, pendingBtn;
    Ref<NotificationBadge> pendingBadge;
    Ref<StateSelector> tabSelector, sortingSelector;
    Ref<PoolableList> memberList, pendingList;
    Ref<ClanSymbol> clanSymbol;
    Ref<LimitedCollector> xpBar;
    Ref<Label> clanName, clanDescription, clanLevel, totalMedals, medalsRequired, memberCount, onlineCount, joinLabel;
    Ref<LocalizeText> region, clanType;
    Ref<SceneObject> loading, content, details, expandArrow, onlineGroup, tabs, noApplicants;
    // Each Ref above is named here again; a new part has to be added in both places.
    PARTS(joinBtn, leaveBtn, settingsBtn, shareBtn, spectateBtn, levelInfoBtn, sortingBtn, expandBtn, clanBtn,
          pendingBtn, pendingBadge, tabSelector, sortingSelector, memberList, pendingList, clanSymbol, xpBar, clanName,
          clanDescription, clanLevel, totalMedals, medalsRequired, memberCount, onlineCount, joinLabel, region,
          clanType, loading, content, details, expandArrow, onlineGroup, tabs, noApplicants)

    void SetShowLoading(bool isLoading);
    void SetIsExpanded(bool isExpanded);
    void SetOffers(const Offers& offers);
    void SetProfile(const ClanProfilData& clan);
    // The reference shows the sorted roster, and its contents change with the next SetRoster.
    const ClanRoster& Roster() const { return roster_; }
    // Takes its own copy and sorts it, so the caller needn't sort.
    void SetRoster(ClanRoster roster, ESortingType order, int maxMembers);

protected:
    void OnCreated() override;

private:
    // `rank` counts from 0 within the list that `isValid` selects.
    void FillRow(SimplePoolableObject& widget, int rank, bool isValid);

    // Replace it only together with the lists' lengths, as SetRoster does, or the rows no longer
    // match it.
    ClanRoster roster_;
    ESortingType order_{};
    Subscriptions controls_;
};
VIEW(PopupClanProfil);

}  // namespace Korrund
