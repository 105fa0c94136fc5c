#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/rewards/QuestReward.h"
#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

namespace Korrund {

ENUM(EQuestRewardStatus, locked, ready, collected)

// One step of a series of quests, such as the invitations: the template QuestLineStep.
class QuestLineStepWidget : public Component {
public:
    Ref<StateSelector> state;  // state for each EQuestRewardStatus
    Ref<RewardTile> reward;
    Ref<Label> number;
    PARTS(state, reward, number)

    SceneEvent& OnClick() const { return Object().Get<PlainButton>()->onClick; }
    void SetStep(int step, EQuestRewardStatus status, const QuestRewardData& gift, bool isSpecialReward);
};

}  // namespace Korrund
