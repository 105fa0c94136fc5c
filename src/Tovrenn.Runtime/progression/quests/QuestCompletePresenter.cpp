/*
 * Shows the finished token quests one after another in a popup and consumes each one when the
 * player moves on. The presenter takes the first guid that the quest manager offers, turns that
 * quest into row data with its model and hands it to the view. The view's signal leads to the
 * request to consume the quest, and the reply to that request loads the next one or closes the
 * popup. The presenter keeps no position of its own, so it relies on a consumed quest having left
 * the manager's list.
 */
#include "Corvane.Runtime/state/NameHash.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Engine/Animation/Animator.h"
#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/progression/quests/QuestWidget.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

// A tap anywhere acts like the back key, which requests the next quest. While a quest is coming in, a tap only speeds
// that up.
class PopupQuestComplete : public AnimatorView {
public:
    Ref<QuestWidget> questWidget;
    Ref<Animator> stage;
    PARTS(questWidget, stage)

    Signal<> onNext;

    void RewardNext(const QuestRowData& quest) {
        questWidget->SetData(quest);
        // GoOn may have left the speed at 10, and the next quest would rush in as well.
        stage->speed = 1;
        stage->Play(GenerateNameHash("Reward"));
        hasAsked_ = false;
    }

private:
    class Opened : public OpenedState {
        void Back() override { View<PopupQuestComplete>().GoOn(); }
    };
    StatePtr GetOpenedState() override { return std::make_unique<Opened>(); }

    // Below 1 the animation is still running, so the tap requests nothing. After that, the
    // exchange lets only the first tap through until RewardNext clears the flag; otherwise two
    // quick taps would ask to consume the same guid twice.
    void GoOn() {
        if (stage->State().normalizedTime < 1)
            stage->speed = 10;
        else if (!std::exchange(hasAsked_, true))
            onNext();
    }

    bool hasAsked_ = false;
};
VIEW(PopupQuestComplete);

FAKE_PRESENTER(PopupQuestComplete, [](PopupQuestComplete& view) { view.RewardNext(QuestModel::Sample(9601, 3)); })

namespace {

class QuestCompletePresenter : public BlurPresenter<PopupQuestComplete> {
public:
    explicit QuestCompletePresenter(const ScreenContext& context) : BlurPresenter(context) {
        for (const auto& loading : model_.Load()) AddDependantOperation(loading);
    }

private:
    void OnViewOpened() override {
        untilClosed += view->onNext.Connect([this] { ConsumeAndNext(); });
        if (!LoadNext()) Stop();
    }

    // Returns false when nothing is left to collect, and also when the quest has no row to show.
    // Both callers then close the popup. ConsumeAndNext later sends the guid that is stored here.
    bool LoadNext() {
        IQuestManager& quests = *Session().questManager();
        const std::vector<std::string> guids = quests.GetTokenQuestsToCollect();
        if (guids.empty()) return false;
        guid_ = guids.front();
        const auto row = model_.Row(*quests.GetQuest(guid_), quests.GetQuestListIDForQuest(guid_));
        if (row) view->RewardNext(*row);
        return row.has_value();
    }

    // Closes after a refusal, because the same quest would be offered again and again.
    void ConsumeAndNext() {
        Session().questManager()->ConsumeQuestWithReward(guid_,
                                                         WhileAlive([this](const std::optional<RewardResult>& result) {
                                                             // The popup may have closed before the reply comes,
                                                             // so IsPresenting is checked before LoadNext uses
                                                             // the view. A missing result stops at once, without
                                                             // trying LoadNext.
                                                             if (IsPresenting() && (!result || !LoadNext())) Stop();
                                                         }));
    }

    QuestModel model_;
    std::string guid_;
};

}  // namespace

// With nothing to collect, `closed` runs before this function returns and no popup is created, so
// callers must be ready for an immediate call.
void ShowCompletedQuests(PopupSlot& slot, const ScreenContext& context, std::function<void()> closed) {
    if (context.Session().questManager()->GetTokenQuestsToCollect().empty()) return closed();
    slot.Show(std::make_shared<QuestCompletePresenter>(context), std::move(closed));
}

}  // namespace Korrund
