#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"

namespace Korrund {

struct DailyReward;

struct DailyRewardData {
    int amountLeft = 0;
    Time nextChestTime{};
    bool consumed = false;
    std::string chestAssetId{};

    static DailyRewardData Of(const DailyReward& series);
    std::string_view StateAt(Time now) const;  // "subscribe", "open" when a chest is ready, or "opening"
};

// The shop's tile for the daily chests: the template DailyRewardTile. A tap calls ShowDailyReward.
class DailyRewardWidget : public Component {
public:
    Ref<Countdown> nextChestTime;
    Ref<Label> amountLeft;
    Ref<ChestAssetLoader> chestAssetLoader;
    Ref<StateSelector> stateSelector;
    PARTS(nextChestTime, amountLeft, chestAssetLoader, stateSelector)

    SceneEvent& OnClick() const { return Object().Get<Button>()->onClick; }
    void SetDailyReward(DailyRewardData data);

private:
    void Refresh();

    DailyRewardData reward_;
};

}  // namespace Korrund
