/*
 * Shows a mine's gold in the shop and lets it grow with the server time, without asking the server
 * for the amount. SetCashCowData shows the amount at lastUpdate, and UpdateTick then sends the
 * collector whatever has been produced since. Each tick plans the next for the moment when another
 * coin is due. Update checks that plan and refreshes the texts once a second.
 */
#include "Tovrenn.Runtime/shop/mine/CashCowWidget.h"

#include <algorithm>
#include <cmath>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.StaticData/GoldMine.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {

ELEMENT(CashCowWidget);

// Capacity and duration depend on isPremium, but GoldHourly is set to 0 according to the duration
// without premium. ClaimSection stays false here, so a caller that wants the section has to set it
// afterwards.
std::optional<CashCowData> CashCowData::Of(const GoldMine& mine, bool isPremium) {
    const auto* kind = StaticDataManager::GetEntityComponent<GGoldMine>(mine.id);
    if (!kind) return std::nullopt;
    return CashCowData{.Capacity = kind->GetCapacity(isPremium),
                       .Restart = Time::FromSeconds(mine.start.epoch_time),
                       .Initialization = Time::FromSeconds(mine.initialization.epoch_time),
                       .Duration = kind->GetDuration(isPremium),
                       .AssetIds = kind->assetId,
                       .ExpireTime = kind->GetLifetime(),
                       .IsActive = !kind->IsEmpty(),
                       .GoldHourly = kind->GetDuration(false) > 0 ? kind->GetHourlyProduction() : 0};
}

double CashCowData::FillRateAt(Time time) const {
    // Times differ in milliseconds while Duration is in seconds. With 7200 of 28800 seconds gone
    // the rate is 0.25, so a capacity of 160 gives 40 gold. A time before Restart gives 0.
    return Duration > 0 ? std::clamp(static_cast<double>(time - Restart) / 1000 / Duration, 0.0, 1.0) : 0;
}

void CashCowWidget::SetCashCowData(CashCowData data) {
    // Compared before data_ is overwritten, so the assets are loaded again only when they change.
    if (data.AssetIds != data_.AssetIds) assetLoader->LoadAsset(data.AssetIds);
    data_ = std::move(data);
    nextTick_.reset();
    collectBtn->SetInteractable(data_.IsActive);
    tapToCollectHint->SetActive(false);
    claimSection->SetActive(data_.ClaimSection);
    if (notifCount) notifCount->SetNumber(0);
    endTime->Object().SetActive(data_.IsActive);
    goldCollector->Object().SetActive(data_.IsActive);
    // The pile follows the number that the collector is showing, not the amount in data_, so both
    // grow together.
    goldCollector->onChange = [this](int shown) {
        SetGoldFill(data_.Capacity > 0 ? static_cast<double>(shown) / data_.Capacity : 0);
    };
    goldCollector->SetLimit(data_.Capacity);
    // This is the base for the first tick: with 40 here and 55 now, UpdateTick collects 15.
    currentGold_ = data_.GoldAt(lastUpdate);
    goldCollector->ShowValue(currentGold_);
    SetGoldFill(data_.FillRateAt(lastUpdate));
    UpdateTexts();
    UpdateTick();
}

void CashCowWidget::SetVisible(bool isVisible) {
    // Only a real change counts. Hiding clears the planned tick, and showing catches up at once.
    if (std::exchange(isVisible_, isVisible) != isVisible) UpdateTick();
}

void CashCowWidget::Enabled() {
    // The texts are assembled in code, so they have to be built anew in the new language.
    languageChange_ = Localisation::ListenLanguageChange([this] { UpdateTexts(); });
}

void CashCowWidget::Update() {
    if (!data_.IsActive) return;
    const Time now = PluginManager::ServerTime();
    if (nextTick_ && now >= *nextTick_) UpdateTick();
    const std::int64_t second = (now - data_.Initialization) / 1000;
    if (std::exchange(shownSecond_, second) != second) UpdateTexts();
}

void CashCowWidget::UpdateTick() {
    nextTick_.reset();
    if (!isVisible_ || !data_.IsActive) return;
    lastUpdate = PluginManager::ServerTime();
    const int gold = data_.GoldAt(lastUpdate);
    if (gold != currentGold_) goldCollector->Collect(gold - std::exchange(currentGold_, gold));
    collectBtn->SetInteractable(gold > 0);
    tapToCollectHint->SetActive(gold > 0);
    // A full mine needs no further tick. The comparison also keeps a Capacity of 0 out of the
    // division below.
    if (gold < data_.Capacity && data_.Duration > 0) {
        const double forOneCoin = static_cast<double>(data_.Duration) / data_.Capacity;
        const double filling = std::max(static_cast<double>(lastUpdate - data_.Restart) / 1000, 0.0);
        // With 28800 seconds for 160 coins, a coin takes 180. After 7250 seconds, 50 belong to the
        // next coin, so the tick comes in 130.01. The extra hundredth puts it just past the coin,
        // because GoldAt rounds down.
        nextTick_ = lastUpdate.AddSeconds(forOneCoin - std::fmod(filling, forOneCoin) + 0.01);
    }
    onTickUpdate(lastUpdate);
}

void CashCowWidget::UpdateTexts() {
    // In milliseconds: the lifetime less the age of the mine, which counts from Initialization and
    // not from Restart.
    const std::int64_t left = data_.ExpireTime - (PluginManager::ServerTime() - data_.Initialization);
    endTime->SetText(Localisation::GetLocaleText("gui", "tournament_ends_in") + " " +
                     UIConfiguration::GetFormatedTimeSpan(std::abs(left)));
    hourlyRate->SetText(
        Format("{0} {1:N0}", Localisation::GetLocaleText("gui", "popup_cashcow_hourly_rate"), data_.GoldHourly));
}

void CashCowWidget::SetGoldFill(double rate) {
    const std::size_t steps = goldElement->ChildCount();
    // Child i appears at (i + 1) / steps: of four children, a rate of 0.5 shows two. Without
    // children nothing is divided.
    for (std::size_t i = 0; i < steps; i++)
        goldElement->Child(i).SetActive(rate >= static_cast<double>(i + 1) / static_cast<double>(steps));
}

}  // namespace Korrund
