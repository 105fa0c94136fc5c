#pragma once

#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

namespace Korrund {

class DailyBonusDay : public Corvane::Component {
public:
    Corvane::Ref<Corvane::StateSelector> state;  // "collected", "ready", "locked"
    Corvane::Ref<Corvane::LocalizeText> day;
    Corvane::Ref<RewardTile> reward;
    Corvane::Ref<Corvane::SceneObject> todayGo, tomorrowGo, collectedMark;
    PARTS(state, day, reward, todayGo, tomorrowGo, collectedMark)

    Corvane::PlainButton& GetButton() const { return *Object().Get<Corvane::PlainButton>(); }
    void SetDay(int number, const DailyBonusRewardData& data);
};

// The days of the daily bonus, used in its popup and in the shop: the template DailyBonusTrack.
class DailyBonusWidget : public Corvane::Component {
public:
    Corvane::Rows<DailyBonusDay> days;
    Corvane::Maybe<Countdown> timer;
    Corvane::Maybe<Corvane::LocalizeText> hint;
    PARTS(days, timer, hint)

    Corvane::Signal<int> onClick;  // index of a day that isn't collected yet

    void SetDailyBonuses(const DailyBonusesData& bonuses);
    Corvane::Vec2 GetRewardScreenPosition(int index);
};

}  // namespace Korrund
