#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/progression/quests/QuestModel.h"
#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

namespace Korrund {

ENUM(EQuestRewardStatus, locked, ready, collected)

// One step of a series of quests, such as the invitations: the template QuestLineStep.
class QuestLineStepWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::StateSelector> state;  // state for each EQuestRewardStatus
    Corvane::Ref<RewardTile> reward;
    Corvane::Ref<Corvane::Label> number;
    PARTS(state, reward, number)

    Corvane::SceneEvent& OnClick() const { return Object().Get<Corvane::PlainButton>()->onClick; }
    void SetStep(int step, EQuestRewardStatus status, const QuestRewardData& gift, bool isSpecialReward);
};

}  // namespace Korrund
