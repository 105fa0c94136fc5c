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
class ClanChestPanel : public Corvane::Component {
public:
    Corvane::Signal<> onClanChest;
    Corvane::Signal<> onRefreshChest;               // sent when the waiting time is over
    Corvane::Signal<Corvane::Vec2> onNotEligeable;  // gets the button's position on the screen

    Corvane::Ref<Corvane::StateSelector> chestState;
    Corvane::Ref<Corvane::LimitedCollector> skullBar;
    Corvane::Ref<Corvane::Label> chestLevel;
    Corvane::Ref<Countdown> chestEnd, chestStart, chestUnlock;
    Corvane::Ref<Corvane::Image> chestPicture, chestGlow;
    Corvane::Ref<Corvane::Button> chestBtn, notEligibleBtn;
    PARTS(chestState, skullBar, chestLevel, chestEnd, chestStart, chestUnlock, chestPicture, chestGlow, chestBtn,
          notEligibleBtn)

    void Show(const std::optional<ClanChestState>& state);  // hidden without a value
    void Created();

private:
    std::optional<ClanChestState> shown_;
    Corvane::Subscriptions clicks_;
};

// Reasons why a player without a clan may not found or join one.
struct ClanAdmission {
    bool isViolent = false;            // flagged name or too many bans: he may neither found nor join a clan
    std::optional<int> levelToCreate;  // level that he still has to reach, from 1
    Corvane::Time createAt, joinAt;
};

// The clan tab in each of its states.
class ClanPanel : public Corvane::Component {
public:
    Corvane::Signal<> onCreateClan, onJoinClan, onCancelJoin, onShowClanProfil;
    Corvane::Signal<Corvane::Vec2> onInfo;  // shows the help for duels; the scene hides this button

    Corvane::Ref<Corvane::StateSelector> clanState;
    Corvane::Ref<Corvane::Button> createBtn, joinBtn, cancelJoinBtn, clanProfileBtn, duelInfoBtn;
    Corvane::Ref<ClanSymbol> clanSymbol, waitingSymbol;
    Corvane::Ref<Corvane::Label> clanName, waitingName, clanLevel, onlineMembers, totalMedals;
    Corvane::Ref<Corvane::NotificationBadge> pendingBadge, onlineBadge;
    Corvane::Ref<ClanChestPanel> chest;
    Corvane::Ref<Corvane::SceneObject> violentGroup, createWait, joinWait;
    Corvane::Ref<Countdown> createTimer, joinTimer;
    Corvane::Ref<Corvane::LocalizeText> notLevelText;
    PARTS(clanState, createBtn, joinBtn, cancelJoinBtn, clanProfileBtn, duelInfoBtn, clanSymbol, waitingSymbol,
          clanName, waitingName, clanLevel, onlineMembers, totalMedals, pendingBadge, onlineBadge, chest, violentGroup,
          createWait, joinWait, createTimer, joinTimer, notLevelText)

    void SetClanStatus(EClanStatus status) { clanState->SetState(std::string(Corvane::EnumName(status))); }
    void SetProfile(const ClanProfilData& clan);
    void SetMembers(const ClanTotals& totals);
    void SetAdmission(const ClanAdmission& admission);
    void Created();

private:
    void ShowAdmission();

    ClanAdmission admission_;
    Corvane::Subscriptions clicks_;
};

}  // namespace Korrund
