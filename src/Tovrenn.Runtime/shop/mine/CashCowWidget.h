#pragma once

#include <optional>

#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"
#include "Tovrenn.Runtime/ui/CowAssetLoader.h"
#include "base/Time.h"

namespace Korrund {

struct GoldMine;

struct CashCowData {
    int Capacity = 0;
    Time Restart{}, Initialization{};
    int Duration = 0;  // seconds until the mine is full
    std::string AssetIds{};
    bool ClaimSection = false;
    std::int64_t ExpireTime = 0;  // milliseconds after its start
    bool IsActive = false;
    int GoldHourly = 0;

    static std::optional<CashCowData> Of(const GoldMine& mine, bool isPremium);  // empty for an unknown mine
    double FillRateAt(Time time) const;                                          // 0 to 1
    int GoldAt(Time time) const { return static_cast<int>(FillRateAt(time) * Capacity); }
};

// The gold mine in the shop. It starts with the amount that the player saw last, and counts up from there.
class CashCowWidget : public Component {
public:
    Ref<Button> collectBtn, claimMineBot, info;
    Ref<LimitedCollector> goldCollector;
    Ref<SceneObject> goldElement;  // its children appear one by one while the mine fills
    Ref<SceneObject> tapToCollectHint, claimSection;
    Ref<CowAssetLoader> assetLoader;
    Ref<Label> hourlyRate, endTime;
    Maybe<NotificationBadge> notifCount;
    PARTS(collectBtn, claimMineBot, info, goldCollector, goldElement, tapToCollectHint, claimSection, assetLoader,
          hourlyRate, endTime, notifCount)

    Signal<Time> onTickUpdate;
    Time lastUpdate;  // time of the amount that is shown first; set it before the data

    void SetCashCowData(CashCowData data);
    void SetVisible(bool isVisible);  // the amount is only updated while visible

    void Enabled();
    void Disabled() { languageChange_.End(); }
    void Update();

private:
    void UpdateTick();
    void UpdateTexts();
    void SetGoldFill(double rate);

    CashCowData data_;
    int currentGold_ = 0;
    bool isVisible_ = false;
    std::optional<Time> nextTick_;
    std::int64_t shownSecond_ = 0;
    Subscription languageChange_;
};

}  // namespace Korrund
