#pragma once

#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"

namespace Korrund {

class DailyBonusDay : public Component {
public:
    Ref<StateSelector> state;  // "collected", "ready", "locked"
    Ref<LocalizeText> day;
    Ref<RewardTile> reward;
    Ref<SceneObject> todayGo, tomorrowGo, collectedMark;
    PARTS(state, day, reward, todayGo, tomorrowGo, collectedMark)

    PlainButton& GetButton() const { return *Object().Get<PlainButton>(); }
    void SetDay(int number, const DailyBonusRewardData& data);
};

// The days of the daily bonus, used in its popup and in the shop: the template DailyBonusTrack.
class DailyBonusWidget : public Component {
public:
    Rows<DailyBonusDay> days;
    Maybe<Countdown> timer;
    Maybe<LocalizeText> hint;
    PARTS(days, timer, hint)

    Signal<int> onClick;  // index of a day that isn't collected yet

    void SetDailyBonuses(const DailyBonusesData& bonuses);
    Vec2 GetRewardScreenPosition(int index);
};

}  // namespace Korrund
