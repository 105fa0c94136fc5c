#pragma once

#include <functional>
#include <span>
#include <vector>

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/community/friends/QuestLineStepWidget.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "base/Time.h"

namespace Korrund {

struct FriendQuestStep {
    std::string guid;  // id of the player's quest; empty when he no longer has it
    EQuestRewardStatus rewardStatus = EQuestRewardStatus::collected;
    QuestRewardData rewardData;
    int friendsNeeded = 0;
};

// The quests that reward invitations, with their current rewards: new accounts get more.
struct FriendQuestLine {
    std::vector<FriendQuestStep> steps;
    Time maniaEnd;  // end of the larger rewards; not set when there are none

    static FriendQuestLine Of(std::span<const QuestData> held, Time accountCreated, Time now);
    static FriendQuestLine Of(const ScreenContext& context);  // creates the quest line of the current player
};

void ShowInviteFriendsQuest(PopupSlot& slot, const ScreenContext& context, std::function<void()> onInvite);

// Requests the player's link and opens the device's share sheet with it.
void ShowInviteFriend(PopupSlot& slot, const ScreenContext& context);

}  // namespace Korrund
