#pragma once

#include <vector>

#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Tovrenn.Runtime/ui/FlyingCounter.h"
#include "Tovrenn.Runtime/ui/heroes/XpBooster.h"

namespace Korrund {

// The mastery of the hero on the battle page: level, experience and booster.
class HeroLevelWidget : public Component {
public:
    struct HeroLevelData {
        std::uint64_t heroId = 0;
        int level = 0;  // from 0
        int xp = 0, xpLimit = 0;
        Time xpBoostEndTime{}, xpBoostResetTime{};
    };

    Ref<Label> heroLevel;
    Ref<FlyingCounter> heroXp;
    Ref<XpBooster> booster;
    PARTS(heroLevel, heroXp, booster)

    SceneEvent& OnClick() const { return Object().Get<Button>()->onClick; }

    // An increase of the same hero's experience flies in; other changes are shown at once. `shown` is called
    // afterwards.
    void SetHeroLevelData(const HeroLevelData& data, std::function<void()> shown = {});

private:
    void ShowData();
    void OnCollected();

    std::optional<HeroLevelData> data_;  // newest data
    std::vector<std::function<void()>> callbacks_;
    int flights_ = 0;
};

}  // namespace Korrund
