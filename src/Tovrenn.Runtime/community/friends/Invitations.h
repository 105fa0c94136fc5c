#pragma once

#include <functional>
#include <span>
#include <vector>

#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.Runtime/progression/quests/QuestLineStepWidget.h"

namespace Korrund {

struct FriendQuestStep {
    std::string guid;  // of the player's quest; empty when he holds it no longer
    EQuestRewardStatus rewardStatus = EQuestRewardStatus::collected;
    QuestRewardData rewardData;
    int friendsNeeded = 0;
};

// The quests that reward invitations, with what they would pay now: more while the account is young.
struct FriendQuestLine {
    std::vector<FriendQuestStep> steps;
    Corvane::Time maniaEnd;  // of the larger rewards; no time when there are none

    static FriendQuestLine Of(std::span<const QuestData> held, Corvane::Time accountCreated, Corvane::Time now);
    static FriendQuestLine Of(const ScreenContext& context);  // the player's
};

void ShowInviteFriendsQuest(Corvane::PopupSlot& slot, const ScreenContext& context, std::function<void()> onInvite);

// Fetches the player's link and hands it to the device's share sheet.
void ShowInviteFriend(Corvane::PopupSlot& slot, const ScreenContext& context);

}  // namespace Korrund
