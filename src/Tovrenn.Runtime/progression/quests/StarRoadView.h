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

// All quests of the road. Those before the one that the player holds are done; when he holds none, all are.
std::vector<StarRoadQuest> GetStarRoad(const std::vector<QuestData>& held);

// A quest's reward beside the road, and on the road the stars that it takes from the start.
class StarRoadQuestWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Button> node;
    Corvane::Ref<Corvane::StateSelector> state;  // "active", "completed", "next"
    Corvane::Ref<RewardTile> reward;
    Corvane::Ref<Corvane::Label> starAmount;
    PARTS(node, state, reward, starAmount)
};

// The road runs from the bottom up, with its rewards at the left and the right in turn.
class StarRoadView : public Corvane::AnimatorView {
public:
    Corvane::Rows<StarRoadQuestWidget> steps;
    Corvane::Ref<Corvane::Label> starCounter;
    Corvane::Ref<Corvane::SceneObject> progressBar;
    Corvane::Ref<Corvane::ScrollArea> scrollRect;
    PARTS(steps, starCounter, progressBar, scrollRect)

    Corvane::Signal<const QuestRewardData&> onShowReward;

    void SetQuestsSequence(const std::vector<StarRoadQuest>& quests);

private:
    void CenterView(std::size_t step);
};

}  // namespace Korrund
