/*
 * Fills one step of a quest line from its number, status and reward; the name of the status is
 * also the name of the visual state, so the two must match.
 */
#include "Tovrenn.Runtime/community/friends/QuestLineStepWidget.h"

#include "Corvane.Runtime/ui/ViewElement.h"

namespace Korrund {

PART(QuestLineStepWidget);

void QuestLineStepWidget::SetStep(int step, EQuestRewardStatus status, const QuestRewardData& gift,
                                  bool isSpecialReward) {
    constexpr Color yellow{1, 0.92156863f, 0.015686275f, 1}, white{1, 1, 1, 1};
    number->SetText(std::to_string(step));
    state->SetState(std::string(EnumName(status)));
    reward->SetReward(gift.Tile());
    reward->SetReadyToCollect(status == EQuestRewardStatus::ready);
    reward->amount->SetColor(isSpecialReward ? yellow : white);
    // Neither a collected step nor a chest shows an amount, whatever colour was set above.
    reward->amount->Object().SetActive(status != EQuestRewardStatus::collected && gift.type != EQuestReward::chest);
}

}  // namespace Korrund
