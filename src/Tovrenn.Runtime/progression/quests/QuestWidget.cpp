/*
 * Fills one quest row and moves it through its states. SetData stores the quest and sets the
 * texts, gauge and reward, then UpdateState picks the state and Enter applies its look and
 * animation. The gauge reports back through onFull, so a row can turn complete later than its data
 * does. CollectReward ends the cycle: Leave plays the exit and TellCollected informs the caller.
 * Arrive and Leave share the handle motion_, so one is stopped before the other starts.
 */
#include "Tovrenn.Runtime/progression/quests/QuestWidget.h"

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/state/NameHash.h"
#include "Corvane.Runtime/ui/ViewElement.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Canvas.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/Reply.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/progression/Screens.h"
#include "Tovrenn.Runtime/ui/StyleLinks.h"
#include "base/Format.h"

namespace Korrund {

PART(TimeLeft);
ELEMENT(QuestWidget);
ELEMENT(StarQuestWidget);

void TimeLeft::SetEnd(Time end) {
    timer->SetEta(end);
    Object().SetActive(end != Time());
}

void QuestWidget::Created() {
    clicks_ += collectRewardBtn->onClick.Connect([this] {
        if (quest_.IsFinished()) onCollectReward();
    });
    clicks_ += rewardBtn->onClick.Connect([this] { quest_.IsFinished() ? onCollectReward() : onShowReward(); });
    clicks_ += skipQuestBtn->onClick.Connect([this] { onSkipQuest(); });
    clicks_ += description->Object().Get<ClickableText>()->onClick.Connect([this](Vec3 point, const std::string& id) {
        onShowInfo({point.x, point.y}, id);
    });
    progressBar->onFull = [this] { UpdateState(); };
}

// Ends the wait in CollectReward(), because the row is gone.
void QuestWidget::Disabled() {
    // Without the guid, the next quest counts as a different one in SetData, so the gauge jumps to
    // its value instead of counting up.
    quest_.guid.clear();
    TellCollected();
}

void QuestWidget::SetData(const QuestRowData& quest) {
    const QuestRowData before = std::exchange(quest_, quest);
    // A collecting row is treated as changed even for the same guid, because the reset below is
    // its way out of that state.
    const bool isSame = before.guid == quest.guid && state_ != State::Collecting;
    if (isSame) {
        // Adds just the difference: progress 3 followed by 5 collects 2.
        progressBar->Collect(quest.progress - before.progress);
    } else {
        progressBar->SetLimit(quest.objective);
        progressBar->ShowValue(quest.progress);
    }
    icon->SetSprite(quest.icon);
    icon->Object().SetActive(quest.icon != nullptr);
    headline->SetText(quest.headlineId.empty() ? "" : Localisation::GetLocaleText("quests", quest.headlineId));
    description->SetText(
        Format(StyleLinks(Localisation::GetLocaleText("quests", quest.descriptionId)), quest.objective));
    newObj->SetActive(quest_.isNew);

    const QuestRewardData& gift = quest.rewardData;
    tokenGroup->SetActive(gift.type == EQuestReward::token);
    tokens->SetText(Format("{0:N0}", gift.Tokens()));
    reward->SetReward(gift.Tile());
    reward->SetCopies(gift.possessQuantity, gift.nextLevelQuantity);

    if (!isSame) {
        motion_.Stop();
        // Must come before UpdateState(), which returns at once while the state is Collecting.
        state_ = State::Active;
        if (quest.isNew && !quest.IsFinished() && IsActive()) motion_ = StartRoutine(Arrive());
    }
    UpdateState();
}

void QuestWidget::UpdateState() {
    if (state_ == State::Collecting) return;
    // The data can be finished while the gauge is still counting. The row then keeps its state
    // until onFull calls this method again.
    if (quest_.IsFinished() && progressBar->IsFull()) {
        motion_.Stop();
        Enter(State::Complete, "Complete");
    } else {
        // Keeps New during a refresh, so that the arrival isn't cut short.
        state_ == State::New ? Enter(State::New, "New") : Enter(State::Active, "Active");
    }
}

// The motion is passed separately because Collecting has two of them, "Collecting" and then
// "Closing".
void QuestWidget::Enter(State state, std::string_view motion) {
    state_ = state;
    const bool isReady = state == State::Complete || state == State::Collecting;
    for (const auto& face : readyFaces) face->SetActive(isReady);
    collectRewardBtn->Object().SetActive(isReady);
    progressBar->Object().SetActive(!isReady);
    // A finished quest doesn't expire, and it can't be rerolled by mistake.
    timeGroup->SetEnd(isReady ? Time() : quest_.endTime);
    skipQuestBtn->Object().SetActive(quest_.rerollable && !isReady);
    headline->SetColor(Theme::FindColor(isReady ? "on-amber" : "on-dark"));
    description->SetColor(Theme::FindColor(isReady ? "on-amber" : "on-dark-2"));
    reward->SetReadyToCollect(state == State::Complete);
    Object().Get<CanvasGroup>()->blocksRaycasts = state == State::Active || state == State::Complete;

    auto& animator = *Object().Get<Animator>();
    // Entering the same state again, as a refresh does, must not restart its animation.
    if (const int hash = GenerateNameHash(motion); animator.State().nameHash != hash) animator.Play(hash);
}

Until QuestWidget::MotionEnds() const {
    return Until([this] { return Object().Get<Animator>()->State().normalizedTime >= 1; });
}

Routine QuestWidget::Arrive() {
    Enter(State::New, "New");
    co_await MotionEnds();
    Enter(State::Active, "Active");
}

Vec2 QuestWidget::GetRewardScreenPosition() const {
    return Utilities::GetScreenPosition(rewardBtn->Object());
}

void QuestWidget::CollectReward(std::function<void()> collected) {
    onCollected_ = std::move(collected);
    // Otherwise an unfinished Arrive() could set the row back to Active while it leaves.
    motion_.Stop();
    if (quest_.rewardData.type == EQuestReward::token || !IsActive()) return TellCollected();
    motion_ = StartRoutine(Leave());
}

Routine QuestWidget::Leave() {
    Enter(State::Collecting, "Collecting");
    const Corvane::Reply<> arrived;
    reward->Collect(arrived.Success());
    co_await arrived;
    Enter(State::Collecting, "Closing");
    co_await MotionEnds();
    TellCollected();
}

void QuestWidget::TellCollected() {
    // Empties the member before the call, so a later Disabled() can't report the same collection
    // twice.
    if (const auto collected = std::exchange(onCollected_, {})) collected();
}

}  // namespace Korrund
