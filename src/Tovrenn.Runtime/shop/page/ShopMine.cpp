/*
 * Shows what the mine holds and lets the player collect it. A refresh reads the mine from the
 * player manager and the last seen time from the preferences, and the ticks of the widget write
 * that time back. Collecting first checks that at least one whole piece has been mined, then
 * blocks the view and opens a loading popup, which sends the request and closes itself on the
 * answer.
 */
#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "Engine/Preferences.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/shop/page/ShopPresenter.h"
#include "Tovrenn.Runtime/ui/popups/LoadingPresenter.h"
#include "Tovrenn.StaticData/GoldMine.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

// The gold mine on the shop's page.

namespace Korrund {
namespace {

// Preference with the time at which the player last looked at his mine on this device, in seconds since 1970. It is
// only used as the start of the count-up.
std::string LastCowUpdateKey(const PlayerDoc& player) {
    // The dbid is part of the key, so that players who share a device keep separate times.
    return "LastCowUpdate " + player.dbid;
}

Time LastCowUpdate(const PlayerDoc& player) {
    // A text that is not a number gives 0, and so the start of 1970, instead of an error.
    return Time::FromSeconds(std::atof(Preferences::GetText(LastCowUpdateKey(player)).c_str()));
}

void SetLastCowUpdate(const PlayerDoc& player, Time time) {
    // Drops the fraction: 1700.9 is stored as 1700. This runs on ticks, so writing the preferences
    // out is left to OnExitScreen.
    Preferences::SetText(LastCowUpdateKey(player), std::to_string(static_cast<std::int64_t>(time.Seconds())));
}

}  // namespace

class CashCowCollectPresenter : public LoadingPresenter {
public:
    CashCowCollectPresenter(IViewManager& views, IPlayerManager& players)
        : LoadingPresenter(views, Localisation::GetLocaleText("gui", "popup_shop_minerbot_collection_gold")),
          players_(players) {}

private:
    void OnViewOpened() override {
        LoadingPresenter::OnViewOpened();
        players_.CollectGoldMine(WhileAlive([this] {
            // The popup may have been closed before the answer came, and then there is nothing to
            // stop.
            if (IsPresenting()) Stop();
        }));
    }

    IPlayerManager& players_;
};

void ShopPresenter::ConnectMine() {
    CashCowWidget& mine = *view->cashCowWidget;
    untilDisposed += mine.collectBtn->onClick.Connect([this] { CollectCashCow(); });
    untilDisposed += mine.claimMineBot->onClick.Connect([this] { RefreshCashCow(); });
    untilDisposed += mine.info->onClick.Connect(
        [this, &mine] { ShowMineTooltip(tooltip_, Context(), Utilities::GetScreenPosition(mine.info->Object())); });
    untilDisposed += mine.onTickUpdate.Connect([this](Time time) { SetLastCowUpdate(Session().playerDoc(), time); });
}

void ShopPresenter::RefreshCashCow() {
    const std::optional<GoldMine> mine = Session().playerManager()->GetGoldMine();
    const auto data = mine ? CashCowData::Of(*mine, Session().questManager()->IsBattlepassPremium()) : std::nullopt;
    // Without a mine or its data the widget keeps what it shows.
    if (!data) return;
    view->cashCowWidget->lastUpdate = LastCowUpdate(Session().playerDoc());
    view->cashCowWidget->SetCashCowData(*data);
}

void ShopPresenter::CollectCashCow() {
    IPlayerManager& players = *Session().playerManager();
    const std::optional<GoldMine> mine = players.GetGoldMine();
    const auto* kind = mine ? StaticDataManager::GetEntityComponent<GGoldMine>(mine->id) : nullptr;
    // A farm time of 0 could not be divided by below. The popup slot is in use while a request is
    // running, so a second tap does not send another.
    if (!kind || kind->farmTime <= 0 || !collecting_.IsEmpty()) return;
    const double elapsed = PluginManager::ServerTime().Seconds() - mine->start.epoch_time;
    // The amount grows evenly over the farm time. With 28,800 seconds and a maximum of 160, 100
    // seconds give about 0.56 and the tap is ignored, while 360 seconds give 2 and can be
    // collected. The first check also covers a start that lies ahead of the server's time.
    if (elapsed <= 1 || elapsed / kind->farmTime * kind->maxAmount < 1) return;
    view->Block();
    collecting_.Show(std::make_shared<CashCowCollectPresenter>(Views(), players), [this] { view->Unblock(false); });
}

}  // namespace Korrund
