#include "Corvane.Runtime/foundation/Utilities.h"
#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/lobby/battle/BattlePresenter.h"
#include "Tovrenn.Runtime/progression/Screens.h"

// The quests on the battle page: the featured quest, the button to the list, and the finished quests.

namespace Korrund {
namespace {

int RewardAmountOf(const QuestData& quest) {
    const std::optional<QuestRewardData> reward = QuestRewardData::OfQuest(quest.id);
    return reward ? reward->quantity : 0;
}

}  // namespace

void BattlePresenter::InitializeQuests() {
    const TopQuestData::Quest& last = Session().prefsManager()->TopQuestData().questData;
    const QuestData* held = Session().questManager()->GetQuest(last.guid);
    TopQuestData shown = CreateTopQuestData(held ? *held : QuestData{last.guid, last.id, 0, {}});
    shown.questData.progress = last.progress;
    if (!held) shown.questData.endTime = {};
    if (!view->ShowFtue()) view->topQuestWidget->SetData(shown);
    UpdateQuestData();

    untilDisposed += view->onQuests.Connect([this] { ShowQuests(questsPopup_, Context(), onGoToFriend); });
    untilDisposed += view->topQuestWidget->OnClick().Connect([this] { OnTopQuest(); });
}

void BattlePresenter::UpdateQuestData() {
    view->SetNewQuestCount(Session().questManager()->GetNewQuestCount());
}

TopQuestData BattlePresenter::CreateTopQuestData(const QuestData& quest) const {
    const std::optional<QuestRowData> row = questModel_.Row(quest);
    if (!row) return {};
    return {{}, {row->id, row->guid, row->objective, row->progress, row->icon, row->endTime}};
}

// The featured quest stays until the player no longer has it. Then the quest with the largest reward follows.
TopQuestData BattlePresenter::GetTopQuestData() const {
    const std::string& current = Session().prefsManager()->TopQuestData().questData.guid;
    std::optional<QuestData> best;
    Time next;
    for (const QuestList& list : Session().questManager()->GetActiveQuests()) {
        if (IsSpecialQuestList(list.id)) continue;
        for (const QuestData& quest : QuestsOf(list)) {
            if (quest.guid == current) return CreateTopQuestData(quest);
            if (!best || RewardAmountOf(quest) > RewardAmountOf(*best)) best = quest;
        }
        const auto arrival = Time::FromSeconds(list.next.epoch_time);
        if (arrival > Time() && (next == Time() || arrival < next)) next = arrival;
    }
    return best ? CreateTopQuestData(*best) : TopQuestData{next, {}};
}

void BattlePresenter::RefreshTopQuestData() {
    if (view->ShowFtue()) return;
    const TopQuestData top = GetTopQuestData();
    Session().prefsManager()->SetTopQuestData(top);
    view->topQuestWidget->SetData(top, chain_.Wait());
}

void BattlePresenter::OnTopQuest() {
    const std::string& guid = Session().prefsManager()->TopQuestData().questData.guid;
    const Vec2 point = Utilities::GetScreenPosition(view->topQuestWidget->Object(), SpriteAlignment::BottomCenter);
    if (!guid.empty()) ShowTopQuestTooltip(tooltipPopup_, Context(), point, guid);
}

// The same quests are offered only once. If the servers refuse one, its popup would otherwise return for ever; the
// player can still collect it from the list.
void BattlePresenter::AutoCompleteQuests() {
    const std::vector<std::string> due = Session().questManager()->GetTokenQuestsToCollect();
    if (due.empty() || due == questsOffered_) return;
    questsOffered_ = due;
    ShowCompletedQuests(questCompletePopup_, Context(), chain_.Wait());
}

}  // namespace Korrund
