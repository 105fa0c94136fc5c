#pragma once

#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/community/clan/ClanStanding.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"

namespace Korrund {

// The state of the clan's chest, below the clan's name: its progress, or the player's waiting time.
class ClanChestPanel : public Component {
public:
    Signal<> onClanChest;
    Signal<> onRefreshChest;      // sent when the waiting time is over
    Signal<Vec2> onNotEligeable;  // gets the button's position on the screen

    Ref<StateSelector> chestState;
    Ref<LimitedCollector> skullBar;
    Ref<Label> chestLevel;
    Ref<Countdown> chestEnd, chestStart, chestUnlock;
    Ref<Image> chestPicture, chestGlow;
    Ref<Button> chestBtn, notEligibleBtn;
    PARTS(chestState, skullBar, chestLevel, chestEnd, chestStart, chestUnlock, chestPicture, chestGlow, chestBtn,
          notEligibleBtn)

    void Show(const std::optional<ClanChestState>& state);  // hidden without a value
    void Created();

private:
    std::optional<ClanChestState> shown_;
    Subscriptions clicks_;
};

// Reasons why a player without a clan may not found or join one.
struct ClanAdmission {
    bool isViolent = false;            // flagged name or too many bans: he may neither found nor join a clan
    std::optional<int> levelToCreate;  // level that he still has to reach, from 1
    Time createAt, joinAt;
};

// The clan tab in each of its states.
class ClanPanel : public Component {
public:
    Signal<> onCreateClan, onJoinClan, onCancelJoin, onShowClanProfil;
    Signal<Vec2> onInfo;  // shows the help for duels; the scene hides this button

    Ref<StateSelector> clanState;
    Ref<Button> createBtn, joinBtn, cancelJoinBtn, clanProfileBtn, duelInfoBtn;
    Ref<ClanSymbol> clanSymbol, waitingSymbol;
    Ref<Label> clanName, waitingName, clanLevel, onlineMembers, totalMedals;
    Ref<NotificationBadge> pendingBadge, onlineBadge;
    Ref<ClanChestPanel> chest;
    Ref<SceneObject> violentGroup, createWait, joinWait;
    Ref<Countdown> createTimer, joinTimer;
    Ref<LocalizeText> notLevelText;
    PARTS(clanState, createBtn, joinBtn, cancelJoinBtn, clanProfileBtn, duelInfoBtn, clanSymbol, waitingSymbol,
          clanName, waitingName, clanLevel, onlineMembers, totalMedals, pendingBadge, onlineBadge, chest, violentGroup,
          createWait, joinWait, createTimer, joinTimer, notLevelText)

    void SetClanStatus(EClanStatus status) { clanState->SetState(std::string(EnumName(status))); }
    void SetProfile(const ClanProfilData& clan);
    void SetMembers(const ClanTotals& totals);
    void SetAdmission(const ClanAdmission& admission);
    void Created();

private:
    void ShowAdmission();

    ClanAdmission admission_;
    Subscriptions clicks_;
};

}  // namespace Korrund
