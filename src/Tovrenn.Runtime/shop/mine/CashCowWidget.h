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
    Corvane::Time Restart{}, Initialization{};
    int Duration = 0;  // seconds until the mine is full
    std::string AssetIds{};
    bool ClaimSection = false;
    std::int64_t ExpireTime = 0;  // milliseconds after its start
    bool IsActive = false;
    int GoldHourly = 0;

    static std::optional<CashCowData> Of(const GoldMine& mine, bool isPremium);  // empty for an unknown mine
    double FillRateAt(Corvane::Time time) const;                                 // 0 to 1
    int GoldAt(Corvane::Time time) const { return static_cast<int>(FillRateAt(time) * Capacity); }
};

// The gold mine in the shop. It starts with the amount that the player saw last, and counts up from there.
class CashCowWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Button> collectBtn, claimMineBot, info;
    Corvane::Ref<Corvane::LimitedCollector> goldCollector;
    Corvane::Ref<Corvane::SceneObject> goldElement;  // its children appear one by one while the mine fills
    Corvane::Ref<Corvane::SceneObject> tapToCollectHint, claimSection;
    Corvane::Ref<CowAssetLoader> assetLoader;
    Corvane::Ref<Corvane::Label> hourlyRate, endTime;
    Corvane::Maybe<Corvane::NotificationBadge> notifCount;
    PARTS(collectBtn, claimMineBot, info, goldCollector, goldElement, tapToCollectHint, claimSection, assetLoader,
          hourlyRate, endTime, notifCount)

    Corvane::Signal<Corvane::Time> onTickUpdate;
    Corvane::Time lastUpdate;  // time of the amount that is shown first; set it before the data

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
    std::optional<Corvane::Time> nextTick_;
    std::int64_t shownSecond_ = 0;
    Corvane::Subscription languageChange_;
};

}  // namespace Korrund
