#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/shop/buying/Screens.h"
#include "Tovrenn.Runtime/shop/series/PopupDailyReward.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"

namespace Korrund {
namespace {

EntityId PlayersSeriesChest(IPlayerManager& players) {
    const std::optional<DailyReward> series = players.GetDailyReward();
    const MetaPlayerData* player = players.GetPlayerData();
    return series && player ? ChestOfSeries(series->id, player->leagueId) : NoEntity;
}

}  // namespace

// Shows the series on sale.
class DailyRewardPresenter : public PopupPresenter<PopupDailyReward> {
public:
    explicit DailyRewardPresenter(const ScreenContext& context) : PopupPresenter(context) {}

private:
    void OnViewOpened() override {
        const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
        if (!player) return view->SetOffers({});
        const EntityId league = player->leagueId, chest = PlayersSeriesChest(*Session().playerManager());
        view->SetOffers(
            SeriesOffers(Session().shopManager()->GetShopEntriesForLeague(league, "", true), league, chest));
        untilClosed += view->onSelectOffer.Connect([this](const DailyRewardOffer& offer) { Buy(offer); });
        untilClosed += view->chestBtn->onClick.Connect([this, chest, league] {
            if (IsSet(chest))
                ShowChestInfo(chestInfo_, Context(), chest, {.leagueId = league, .ignoreSeasonLeagueName = true});
        });
    }

    // Closes even if the purchase has failed: the shop's tile shows whether a series is running.
    void Buy(const DailyRewardOffer& offer) {
        flow_.Start({.entry = offer.offerId,
                     .price = offer.price,
                     .question = PurchaseQuestion(SeriesTitle(offer.amount), offer.price),
                     .done = [this](bool) { Stop(); }},
                    view.Get());
    }

    PurchaseFlow flow_{*this, Context()};
    PopupSlot chestInfo_{*this};
};

void ShowDailyReward(PopupSlot& slot, const ScreenContext& context) {
    IPlayerManager& players = *context.Session().playerManager();
    const std::optional<DailyReward> series = players.GetDailyReward();
    if (!series || series->left == 0) return slot.Show(std::make_shared<DailyRewardPresenter>(context));
    const EntityId chest = PlayersSeriesChest(players);
    if (!IsSet(chest)) return;
    if (Time::FromSeconds(series->next.epoch_time) > PluginManager::ServerTime())
        return ShowChestInfo(slot, context, chest, {.leagueId = players.GetPlayerData()->leagueId});
    ShowChestGrant(slot, context, GetRewardAssetId(chest),
                   [&shop = *context.Session().shopManager(), id = series->id](auto granted) {
                       shop.CollectDailyReward(id, granted);
                   });
}

}  // namespace Korrund
