#include "Corvane.Runtime/foundation/Utilities.h"
#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/lobby/battle/BattlePresenter.h"
#include "Tovrenn.Runtime/progression/Screens.h"

// The quests on the battle page: the featured quest, the button to the list, and the finished quests.

namespace Korrund {

void BattlePresenter::InitializeQuests() {
    const TopQuestData::Quest& last = Session().prefsManager()->TopQuestData().questData;
    const std::vector<QuestList> lists = Session().questManager()->GetActiveQuests();
    const FoundQuest held = FindQuest(lists, last.guid);
    TopQuestData shown = CreateTopQuestData(held ? questModel_.Row(*held.quest, *held.list)
                                                 : questModel_.Row({last.guid, last.id, 0, {}}));
    shown.questData.progress = last.progress;
    if (!view->ShowFtue()) view->topQuestWidget->SetData(shown);
    UpdateQuestData();

    untilDisposed += view->onQuests.Connect([this] { ShowQuests(questsPopup_, Context(), onGoToFriend); });
    untilDisposed += view->topQuestWidget->OnClick().Connect([this] { OnTopQuest(); });
}

void BattlePresenter::UpdateQuestData() {
    view->SetNewQuestCount(Session().questManager()->GetNewQuestCount());
}

TopQuestData BattlePresenter::CreateTopQuestData(const std::optional<QuestRowData>& row) {
    if (!row) return {};
    return {{}, {row->id, row->guid, row->objective, row->progress, row->icon, row->endTime}};
}

// The featured quest stays until the player no longer has it. Then the quest with the largest reward follows.
TopQuestData BattlePresenter::GetTopQuestData() const {
    const std::string& current = Session().prefsManager()->TopQuestData().questData.guid;
    std::optional<QuestRowData> best;
    Time next;
    for (const QuestList& list : Session().questManager()->GetActiveQuests()) {
        if (IsSpecialQuestList(list.id)) continue;
        for (const QuestData& quest : QuestsOf(list)) {
            const std::optional<QuestRowData> row = questModel_.Row(quest, list);
            if (quest.guid == current) return CreateTopQuestData(row);
            if (row && (!best || row->rewardData.quantity > best->rewardData.quantity)) best = row;
        }
        const auto arrival = Time::FromSeconds(list.next.epoch_time);
        if (arrival > Time() && (next == Time() || arrival < next)) next = arrival;
    }
    return best ? CreateTopQuestData(best) : TopQuestData{next, {}};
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
