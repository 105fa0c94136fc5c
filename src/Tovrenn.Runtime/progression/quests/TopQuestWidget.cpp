/*
 * Shows one quest or the countdown to the next, and tells callers when the displayed progress has
 * caught up. SetData queues the callback; it runs at once unless the gauge is counting, in which
 * case onChange releases it at the final value. Disabling the widget releases waiting callbacks
 * too.
 */
#include "Tovrenn.Runtime/progression/quests/TopQuestWidget.h"

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.StaticData/Quests.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

ELEMENT(TopQuestWidget);

void TopQuestWidget::Created() {
    progressBar->onChange = [this](int shown) {
        if (shown == quest_.progress) TellShown();
    };
}

SceneEvent& TopQuestWidget::OnClick() const {
    return Object().Get<PlainButton>()->onClick;
}

void TopQuestWidget::SetData(const TopQuestData& data, std::function<void()> shown) {
    const bool hasQuest = !data.questData.guid.empty();
    Object().SetActive(hasQuest || data.newQuestTime != Time());
    states->SetState(hasQuest ? "active" : "reset");
    newQuestTimer->SetEta(data.newQuestTime);
    const bool isCounting = SetQuestData(data.questData);
    // Queued before the check below, so that one call to TellShown() serves this callback and
    // earlier ones.
    if (shown) callbacks_.push_back(std::move(shown));
    if (!isCounting) TellShown();
}

bool TopQuestWidget::SetQuestData(const TopQuestData::Quest& quest) {
    const TopQuestData::Quest before = std::exchange(quest_, quest);
    const bool counts = before.guid == quest.guid && before.progress != quest.progress && progressBar->IsActive();
    progressBar->SetLimit(quest.maxProgress);
    if (counts)
        progressBar->Collect(quest.progress - progressBar->GetTargetValue());
    else
        progressBar->ShowValue(quest.progress);

    icon->SetSprite(quest.icon);
    icon->Object().SetActive(quest.icon != nullptr);
    const auto* rules = StaticDataManager::GetEntityComponent<GQuest>(quest.id);
    shortDesc->SetIdWithArgs("quests", rules ? rules->description + "_short" : "", {std::int64_t{quest.maxProgress}});
    timer->SetEta(quest.endTime);
    timerGroup->SetActive(quest.endTime != Time());
    return counts;
}

void TopQuestWidget::TellShown() {
    // The list is emptied first, so a callback may call SetData() without changing the list being
    // walked.
    for (const auto& shown : std::exchange(callbacks_, {})) shown();
}

}  // namespace Korrund
