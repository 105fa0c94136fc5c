#pragma once

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Layout/ScrollArea.h"
#include "Tovrenn.Runtime/progression/quests/QuestModel.h"
#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

namespace Korrund {

struct StarRoadQuest {
    EntityId id = 0;
    std::optional<QuestRewardData> rewardData{};
    int progress = 0, max = 0;
};

// Returns all quests of the road. Those before the player's current quest are completed; without a current quest, all
// are.
std::vector<StarRoadQuest> GetStarRoad(const std::vector<QuestData>& held);

// A quest on the road: its reward, and the total number of stars that it requires.
class StarRoadQuestWidget : public Component {
public:
    Ref<Button> node;
    Ref<StateSelector> state;  // "active", "completed", "next"
    Ref<RewardTile> reward;
    Ref<Label> starAmount;
    PARTS(node, state, reward, starAmount)
};

// The road runs from the bottom to the top, with the rewards alternating between left and right.
class StarRoadView : public AnimatorView {
public:
    Rows<StarRoadQuestWidget> steps;
    Ref<Label> starCounter;
    Ref<SceneObject> progressBar;
    Ref<ScrollArea> scrollRect;
    PARTS(steps, starCounter, progressBar, scrollRect)

    Signal<const QuestRewardData&> onShowReward;

    void SetQuestsSequence(const std::vector<StarRoadQuest>& quests);

private:
    void CenterView(std::size_t step);
};

}  // namespace Korrund
