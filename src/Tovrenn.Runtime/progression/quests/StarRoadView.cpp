/*
 * Builds the star road from static data and the player's held quests, then draws it. GetStarRoad
 * gives every step a progress and a limit, and SetQuestsSequence derives the step states, star
 * totals and gauge from these. CenterView finally scrolls to the current step. The presenter does
 * this once on opening and shows a reward's details when its node is tapped.
 */
#include "Tovrenn.Runtime/progression/quests/StarRoadView.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Layout/Layout.h"
#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.StaticData/Quests.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {

PART(StarRoadQuestWidget);
VIEW(StarRoadView);

// Progress depends on the position relative to the held quest. With limits 5, 10 and 10 and the
// second quest held at 4, the steps get 5, 4 and 0.
std::vector<StarRoadQuest> GetStarRoad(const std::vector<QuestData>& held) {
    std::vector<StarRoadQuest> road;
    const auto* list = StaticDataManager::GetEntityComponent<GQuestList>(StarRoadListId);
    if (!list) return road;
    bool isAhead = false;
    for (const QuestEntry& entry : list->linearQuests) {
        const auto* rules = StaticDataManager::GetEntityComponent<GQuest>(entry.Quest);
        // A quest without rules ends the road here, and later entries are left out.
        if (!rules) break;
        const auto current = std::ranges::find(held, entry.Quest, &QuestData::id);
        const int progress = isAhead ? 0 : current != held.end() ? current->progress : rules->actionCount;
        // Set after the progress is computed, so that the held quest keeps its own value and those
        // behind it get 0.
        isAhead |= current != held.end();
        road.push_back({entry.Quest, QuestRewardData::OfQuest(entry.Quest), progress, rules->actionCount});
    }
    return road;
}

void StarRoadView::SetQuestsSequence(const std::vector<StarRoadQuest>& quests) {
    constexpr float besideTheRoad = 290;
    const auto active =
        std::ranges::find_if(quests, [](const StarRoadQuest& quest) { return quest.progress < quest.max; });
    int stars = 0, collected = 0;
    bool isLeft = false;
    steps.Show(quests, [&](StarRoadQuestWidget& step, const StarRoadQuest& quest, Subscriptions& whileShown) {
        // Compares addresses, so it also works when no quest is active and the iterator is at the
        // end. The active step is tested first, because its progress may still be 0.
        step.state->SetState(&quest == std::to_address(active) ? "active" : quest.progress < 1 ? "next" : "completed");
        // A running total: limits 5, 10 and 10 show 5, 15 and 25.
        step.starAmount->SetText(Format("{0:N0}", stars += quest.max));
        collected += quest.progress;
        isLeft = !isLeft;
        step.node->Object().Place().SetAnchoredPosition({isLeft ? -besideTheRoad : besideTheRoad, 0});
        step.reward->SetReward(quest.rewardData ? quest.rewardData->Tile() : RewardTileData());
        step.reward->SetCopies(0, 2);
        if (quest.rewardData)
            whileShown += step.node->onClick.Connect([this, reward = *quest.rewardData] { onShowReward(reward); });
    });
    starCounter->SetText(Format("{0}/{1}", collected, stars));
    // The code below divides by the number of quests and subtracts 1 from it, so an empty road
    // must stop here.
    if (quests.empty()) return progressBar->SetActive(false);

    const auto completeCount = static_cast<std::size_t>(active - quests.begin());
    const float part =
        active == quests.end() ? 0 : static_cast<float>(active->progress) / static_cast<float>(active->max);
    // With 4 quests, 2 completed and the third at 5 of 10, this is (2 + 0.5) / 4 = 0.625 of the
    // road's height.
    const float reached = (static_cast<float>(completeCount) + part) / static_cast<float>(quests.size());
    progressBar->SetActive(reached > 0);
    progressBar->Place().SetAnchors({0, 0}, {1, reached});
    // On a completed road the count equals the size, so the last step is used.
    CenterView(std::min(completeCount, quests.size() - 1));
}

void StarRoadView::CenterView(std::size_t step) {
    // The positions measured below depend on a finished layout.
    Layout::Rebuild(*scrollRect->content);
    const Rect road = Utilities::RectTransformToScreenSpace(*scrollRect->content);
    const float window = Utilities::RectTransformToScreenSpace(scrollRect->Object()).height;
    if (road.height <= window) return;
    const float height = Utilities::GetScreenPosition(steps.At(step).node->Object()).y -
                         Utilities::GetScreenPosition(*scrollRect->content, SpriteAlignment::BottomCenter).y;
    // Puts the step in the middle of the window. A road of 2000, a window of 800 and a step at
    // 1000 give (1000 - 400) / 1200 = 0.5; a step at 300 would be negative and stays at 0.
    scrollRect->SetNormalizedPosition({0, std::clamp((height - window / 2) / (road.height - window), 0.0f, 1.0f)});
}

FAKE_PRESENTER(StarRoadView, [](StarRoadView& view) { view.SetQuestsSequence(GetStarRoad({{"", 9703, 7, {}}})); })

namespace {

class StarRoadPresenter : public BlurPresenter<StarRoadView> {
public:
    explicit StarRoadPresenter(const ScreenContext& context) : BlurPresenter(context) {}

private:
    void OnViewOpened() override {
        view->SetQuestsSequence(GetStarRoad(Session().questManager()->GetLinearQuests(StarRoadListId)));
        untilClosed += view->onShowReward.Connect(
            [this](const QuestRewardData& reward) { ShowRewardInfo(popup_, Context(), reward); });
    }
    PopupSlot popup_{*this};
};

}  // namespace

void ShowStarRoad(PopupSlot& slot, const ScreenContext& context) {
    slot.Show(std::make_shared<StarRoadPresenter>(context));
}

}  // namespace Korrund
