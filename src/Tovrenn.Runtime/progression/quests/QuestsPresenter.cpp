#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Engine/Engine.h"
#include "FirebaseWrapper.Runtime/AnalyticsManager.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/progression/quests/PopupQuests.h"
#include "Tovrenn.Runtime/progression/quests/RerollQuestPresenter.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/popups/TooltipPresenter.h"

namespace Korrund {
namespace {

// Shows the quests of the document and sends the player's actions to the quest manager. It stores no quests: changes by
// the servers arrive through the document and refresh the lists.
class QuestsPresenter : public FullScreenObserverPresenter<PopupQuests> {
public:
    QuestsPresenter(const ScreenContext& context, std::function<void()> goToFriends)
        : FullScreenObserverPresenter(context), onGoToFriend_(std::move(goToFriends)) {
        for (const auto& loading : model_.Load()) AddDependantOperation(loading);
    }

private:
    IQuestManager& Quests() const { return *Session().questManager(); }

    void Setup() override {
        Observe("/game/player/quests*", &QuestsPresenter::MarkStale);
        Observe("/game/player/gold", &QuestsPresenter::ShowBalances);
        Observe("/game/player/gems", &QuestsPresenter::ShowBalances);
        Observe("/game/player/warpass*", &QuestsPresenter::ShowPass);
    }

    void OnViewOpened() override {
        Refresh();
        view->gold->JumpTo(Session().playerDoc().gold);
        view->gems->JumpTo(Session().playerDoc().gems);
        passId_.clear();
        ShowPass();

        untilClosed += view->onCollectQuestReward.Connect([this](const QuestRowData& quest) { Collect(quest); });
        untilClosed += view->onSkipQuest.Connect([this](const QuestRowData& quest) { AskToReroll(quest.guid); });
        untilClosed += view->onShowRewardInfo.Connect(
            [this](const QuestRowData& quest) { ShowRewardInfo(popup_, Context(), quest.rewardData); });
        untilClosed += view->onShowTextInfo.Connect([this](Vec2 at, const std::string& id) { Follow(at, id); });
        untilClosed += view->tooltipTierBtn->onClick.Connect([this] { ExplainTokens(); });
        untilClosed += Engine::BeforeDrawing().Connect([this] {
            if (isStale_) Refresh();
        });
        view->UpdateScrolling();
    }

    // --- lists

    // Collects all changes of a frame, because a second refresh would remove the marks of new quests.
    void MarkStale() { isStale_ = true; }

    void Refresh() {
        if (!IsPresenting() || isCollecting_) return;
        isStale_ = false;
        std::vector<QuestListData> lists;
        for (const QuestList& list : Quests().GetActiveQuests())
            if (!IsSpecialQuestList(list.id)) lists.push_back(model_.List(list));
        for (QuestListData& list : lists)
            for (QuestRowData& quest : list.quests) Personalise(quest);
        view->SetQuests(lists);
        Quests().UpdateLocalData();  // marks the quests as seen, so that each is shown as new only once
    }

    void Personalise(QuestRowData& quest) const {
        quest.isNew = !FindQuest(Session().prefsManager()->activeQuests(), quest.guid);
        if (quest.isNew)
            AnalyticsManager::LogEvent("quest_new", AnalyticsManager::ParameterItemId, std::to_string(quest.id));

        QuestRewardData& reward = quest.rewardData;
        if (reward.type != EQuestReward::card) return;
        if (const std::optional<MetaCard> card = Session().cardManager()->GetCardData(reward.staticId)) {
            reward.possessQuantity = static_cast<int>(card->amount);
            reward.nextLevelQuantity = static_cast<int>(card->upgradeCardAmount);
        }
    }

    // The page shows gold and gems in its own header. The lobby's top bar would cover that, so it is updated only after
    // this page has closed.
    void ShowBalances() {
        if (!IsPresenting()) return;
        view->gold->Set(Session().playerDoc().gold);
        view->gems->Set(Session().playerDoc().gems);
    }

    // Sets the pass only once, because the quests' tokens fly into its gauge without a refresh.
    void ShowPass() {
        if (!IsPresenting()) return;
        const WarPassData* pass = Quests().GetCurrentWarpass();
        view->SetHasPass(pass);
        if (pass && std::exchange(passId_, pass->id) != pass->id)
            view->SetBattlepass(pass->entity, pass->tokens, Quests().GetBattlepassEnd());
    }

    // --- collecting: the rows are disabled and not refreshed until the reward has been shown

    void Collect(const QuestRowData& quest) {
        SetCollecting(true);
        view->AimAt(quest.guid);
        isGranted_ = false;
        const auto request = [this, guid = quest.guid](IQuestManager::Rewarded granted) {
            Quests().ConsumeQuestWithReward(guid,
                                            WhileAlive([this, granted](const std::optional<RewardResult>& result) {
                                                isGranted_ = result.has_value();
                                                granted(result);
                                            }));
        };
        const auto finish = [this, guid = quest.guid] { FinishCollecting(guid); };
        if (quest.rewardData.type == EQuestReward::chest)
            ShowChestGrant(reveal_, Context(), quest.rewardData.assetId, request, finish);
        else
            request([finish](const auto&) { finish(); });
    }

    void FinishCollecting(const std::string& guid) {
        if (!isGranted_) {
            FloatingAlert::ShowError(Localisation::GetLocaleText("gui", "quests_collect_failed"));
            return SetCollecting(false);
        }
        view->CollectQuest(guid, WhileAlive([this] { SetCollecting(false); }));
    }

    void SetCollecting(bool isCollecting) {
        isCollecting_ = isCollecting;
        isCollecting ? view->Block() : view->Unblock(false);
        Refresh();
    }

    // --- rerolling: the new quest arrives through the document

    void AskToReroll(const std::string& guid) {
        Session().playerManager()->RequestRefreshingTopBar();  // the top bar is shown above this question
        popup_.Show(std::make_shared<RerollQuestPresenter>(Context()), [this, guid](RerollQuestPresenter& asked) {
            if (asked.Result) WhenAffordable(popup_, Context(), RerollPrice(Quests()), [this, guid] { Reroll(guid); });
        });
    }

    void Reroll(const std::string& guid) {
        view->Block();
        Quests().RerollQuest(
            guid, !IsRerollFree(Quests()), WhileAlive([this](bool done) {
                view->Unblock(false);
                if (!done) FloatingAlert::ShowError(Localisation::GetLocaleText("gui", "quests_reroll_failed"));
            }));
    }

    // --- tooltips

    void Follow(Vec2 point, const std::string& linkId) {
        if (linkId.starts_with("goto_")) {
            if (onGoToFriend_) onGoToFriend_();
            Stop();
        } else if (!linkId.empty()) {
            ShowQuestLinkTooltip(popup_, Context(), point, linkId);
        }
    }

    void ExplainTokens() {
        const Vec2 point =
            Utilities::GetScreenPosition(view->progressBarState->Object(), SpriteAlignment::BottomCenter);
        const TooltipData tip{
            .locTable = "gui", .locId = "tooltip_tokens", .position = point, .orientation = TooltipOrientation::bottom};
        popup_.Show(std::make_shared<TooltipPresenter>(Views(), tip));
    }

    const std::function<void()> onGoToFriend_;
    QuestModel model_;
    std::string passId_;  // id of the pass that the gauge shows
    bool isStale_ = false, isCollecting_ = false, isGranted_ = false;
    PopupSlot popup_{*this}, reveal_{*this};
};

}  // namespace

void ShowQuests(PopupSlot& slot, const ScreenContext& context, std::function<void()> goToFriends) {
    slot.Show(std::make_shared<QuestsPresenter>(context, std::move(goToFriends)));
}

}  // namespace Korrund
