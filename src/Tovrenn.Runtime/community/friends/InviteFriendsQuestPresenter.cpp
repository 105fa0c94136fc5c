/*
 * Builds the line of invitation quests from static data and the quests the player holds, and shows
 * it in a popup where finished steps can be collected. The line is computed afresh, never patched:
 * opening the popup, a change under the player's quests in the document and the end of the
 * countdown all lead to UpdateFriendQuestList, which hands a new line to the view. The view sends
 * a tapped step back through onClickReward, and the presenter decides by its status and reward
 * what to open.
 */
#include <algorithm>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Runtime/community/friends/Invitations.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/popups/TooltipPresenter.h"
#include "Tovrenn.StaticData/Quests.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

// A missing list gives an empty line. Entries without conditional reward rules are left out, so
// the step numbers shown later count just the entries that have them.
FriendQuestLine FriendQuestLine::Of(std::span<const QuestData> held, Time accountCreated, Time now) {
    FriendQuestLine line;
    const auto* list = StaticDataManager::GetEntityComponent<GQuestList>(InviteFriendsListId);
    if (!list) return line;
    for (const QuestEntry& entry : list->linearQuests) {
        const auto* rules = StaticDataManager::GetEntityComponent<GConditionalRewardQuest>(entry.Quest);
        if (!rules) continue;
        const Time end = accountCreated.AddSeconds(rules->maxAccountDuration);
        // The earliest end counts for the whole line: ends of 700 and 500 give 500. The first step
        // sets the value directly, so steps.empty() has to be asked before emplace_back adds this
        // step.
        line.maniaEnd = line.steps.empty() ? end : std::min(line.maniaEnd, end);
        FriendQuestStep& step = line.steps.emplace_back();
        step.friendsNeeded = rules->actionCount;
        const std::optional<QuestRewardData> reward = QuestRewardData::OfQuest(entry.Quest);
        // The step stays in the line with its default status, collected, and a default reward.
        if (!reward) continue;
        step.rewardData = *reward;
        // The larger reward replaces the id and quantity but keeps the type of the ordinary one.
        // At exactly `end` the ordinary reward applies.
        if (now < end) step.rewardData.staticId = rules->item, step.rewardData.quantity = rules->amount;
        // A quest that isn't held leaves guid empty and the status at collected, so a quest that
        // is gone counts as done.
        if (const auto quest = std::ranges::find(held, entry.Quest, &QuestData::id); quest != held.end()) {
            step.guid = quest->guid;
            step.rewardStatus = IsFinished(*quest) ? EQuestRewardStatus::ready : EQuestRewardStatus::locked;
        }
    }
    return line;
}

FriendQuestLine FriendQuestLine::Of(const ScreenContext& context) {
    return Of(context.Session().questManager()->GetLinearQuests(InviteFriendsListId),
              context.Session().playerManager()->GetCreationDate(), PluginManager::ServerTime());
}

class FriendQuestTile : public Component {
public:
    Ref<QuestLineStepWidget> step;
    Ref<LocalizeText> needed;
    PARTS(step, needed)
};
PART(FriendQuestTile);

class PopupInviteFriends : public AnimatorView {
public:
    Signal<FriendQuestStep> onClickReward;

    Rows<FriendQuestTile> rewards;
    Ref<LimitedCollector> questProgress;
    Ref<Button> btnInvite, btnInfo;
    Ref<StateSelector> stateSelector;
    Ref<Countdown> countdown;
    PARTS(rewards, questProgress, btnInvite, btnInfo, stateSelector, countdown)

    void SetLine(const FriendQuestLine& line, Time now) {
        const bool isMania = line.maniaEnd > now;
        if (isMania) countdown->SetEta(line.maniaEnd);
        stateSelector->SetState(isMania ? "Mania" : "Normal");
        int number = 0, reached = 0;
        rewards.Show(line.steps, [&](FriendQuestTile& tile, const FriendQuestStep& step, Subscriptions& whileShown) {
            tile.step->SetStep(++number, step.rewardStatus, step.rewardData, isMania);
            tile.needed->SetIdWithArgs("gui", "invite_friends_count", {step.friendsNeeded});
            // The step is captured by value because the line can be a temporary, as in
            // UpdateFriendQuestList, and is gone before a tap.
            whileShown += tile.step->OnClick().Connect([this, step] { onClickReward(step); });
            // Ready and collected steps both add 1: collected, ready, locked gives 2 of 3.
            reached += step.rewardStatus != EQuestRewardStatus::locked;
        });
        questProgress->SetLimit(number);
        questProgress->ShowValue(reached);
    }
};
VIEW(PopupInviteFriends);

// No quests are held here, so Of leaves each step collected. The loop starts at 1 to keep the
// first step that way, makes the second ready and locks the rest.
FAKE_PRESENTER(PopupInviteFriends, [](PopupInviteFriends& view) {
    const Time now = PluginManager::ServerTime();
    FriendQuestLine line = FriendQuestLine::Of({}, now, now);
    for (std::size_t i = 1; i < line.steps.size(); i++)
        line.steps[i].rewardStatus = i == 1 ? EQuestRewardStatus::ready : EQuestRewardStatus::locked;
    view.SetLine(line, now);
})

namespace {

class InviteFriendsQuestPresenter : public PopupObserverPresenter<PopupInviteFriends> {
public:
    InviteFriendsQuestPresenter(const ScreenContext& context, std::function<void()> onInvite)
        : PopupObserverPresenter(context), onInvite_(std::move(onInvite)) {}

private:
    void Setup() override { Observe("/game/player/quests*", &InviteFriendsQuestPresenter::UpdateFriendQuestList); }

    void OnViewOpened() override {
        untilClosed += view->btnInvite->onClick.Connect(onInvite_);
        untilClosed += view->btnInfo->onClick.Connect([this] { OnInfo(); });
        untilClosed +=
            view->onClickReward.Connect([this](const FriendQuestStep& step) { OnClickFriendQuestStep(step); });
        // Once the end has passed, `now < end` fails for the step that ends first, so building the
        // line again brings back its ordinary reward.
        view->countdown->onTimeReached = WhileAlive([this] { UpdateFriendQuestList(); });
        UpdateFriendQuestList();
    }

    void UpdateFriendQuestList() {
        // A change in the document may come while there is no open view to fill, hence both
        // checks.
        if (IsPresenting() && view) view->SetLine(FriendQuestLine::Of(Context()), PluginManager::ServerTime());
    }

    // A ready step is granted whatever its reward is. For the other steps a tap has an effect just
    // when the reward is a chest.
    void OnClickFriendQuestStep(const FriendQuestStep& step) {
        if (step.rewardStatus == EQuestRewardStatus::ready) {
            // The guid is copied, as the step belongs to the caller; the quest manager is held by
            // reference and must outlive the request.
            const auto request = [&quests = *Session().questManager(),
                                  guid = step.guid](IQuestManager::Rewarded granted) {
                quests.ConsumeQuestWithReward(guid, std::move(granted));
            };
            ShowGrant(reveal_, Context(), request, {},
                      [this] { Session().playerManager()->RequestRefreshingTopBar(); });
        } else if (step.rewardData.type == EQuestReward::chest) {
            ShowChestInfo(popup_, Context(), step.rewardData.staticId);
        }
    }

    void OnInfo() {
        const TooltipData tip{.locTable = "gui",
                              .locId = "invite_friends_quest_info",
                              .position = Utilities::GetScreenPosition(view->btnInfo->Object()),
                              .preferedDimension = {800, 0},
                              .orientation = TooltipOrientation::top};
        popup_.Show(std::make_shared<TooltipPresenter>(Views(), tip));
    }

    const std::function<void()> onInvite_;
    // Granted rewards have a slot of their own, apart from popup_, which the chest info and the
    // tooltip share.
    PopupSlot popup_{*this}, reveal_{*this, PopupSlot::RunsOn};
};

}  // namespace

void ShowInviteFriendsQuest(PopupSlot& slot, const ScreenContext& context, std::function<void()> onInvite) {
    slot.Show(std::make_shared<InviteFriendsQuestPresenter>(context, std::move(onInvite)));
}

}  // namespace Korrund
