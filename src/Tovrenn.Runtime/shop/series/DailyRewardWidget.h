#pragma once

#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"

namespace Korrund {

struct DailyReward;

struct DailyRewardData {
    int amountLeft = 0;
    Corvane::Time nextChestTime{};
    bool consumed = false;
    std::string chestAssetId{};

    static DailyRewardData Of(const DailyReward& series);
    std::string_view StateAt(Corvane::Time now) const;  // "subscribe", "open" when a chest is ready, or "opening"
};

// The shop's tile for the daily chests: the template DailyRewardTile. A tap calls ShowDailyReward.
class DailyRewardWidget : public Corvane::Component {
public:
    Corvane::Ref<Countdown> nextChestTime;
    Corvane::Ref<Corvane::Label> amountLeft;
    Corvane::Ref<ChestAssetLoader> chestAssetLoader;
    Corvane::Ref<Corvane::StateSelector> stateSelector;
    PARTS(nextChestTime, amountLeft, chestAssetLoader, stateSelector)

    Corvane::SceneEvent& OnClick() const { return Object().Get<Corvane::Button>()->onClick; }
    void SetDailyReward(DailyRewardData data);

private:
    void Refresh();

    DailyRewardData reward_;
};

}  // namespace Korrund
