#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/progression/chests/Screens.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/shop/buying/PurchaseFlow.h"
#include "Tovrenn.Runtime/shop/series/DailyRewardOffer.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"
#include "Tovrenn.Runtime/ui/rewards/RewardType.h"
#include "base/Format.h"

namespace Korrund {
namespace {

std::string SeriesTitle(int days) {
    return Corvane::Format(Corvane::Localisation::GetLocaleText("gui", "dailyrewardoffer_title"), days);
}

EntityId PlayersSeriesChest(IPlayerManager& players) {
    const std::optional<DailyReward> series = players.GetDailyReward();
    const MetaPlayerData* player = players.GetPlayerData();
    return series && player ? ChestOfSeries(series->id, player->leagueId) : NoEntity;
}

}  // namespace

class DailyRewardOfferWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Label> title, price, htokenAmount, totalCardAmount, rareCard, epicCard, uniqueCard, discount;
    Corvane::Ref<Corvane::SceneObject> htokenGroup, rareCardGroup, epicCardGroup, uniqueCardGroup, discountGroup;
    Corvane::Ref<Corvane::Button> purchaseBtn;
    PARTS(title, price, htokenAmount, totalCardAmount, rareCard, epicCard, uniqueCard, discount, htokenGroup,
          rareCardGroup, epicCardGroup, uniqueCardGroup, discountGroup, purchaseBtn)

    void SetOffer(const DailyRewardOffer& offer) {
        const auto showDrops = [](Corvane::SceneObject& group, Corvane::Label& label, int drops) {
            group.SetActive(drops > 0);
            label.SetText(UIConfiguration::FormatQuantity(drops));
        };
        title->SetText(SeriesTitle(offer.amount));
        price->SetText(UIConfiguration::FormatCost(offer.price.Quantity, offer.price.Currency));
        showDrops(*rareCardGroup, *rareCard, offer.rareDrop);
        showDrops(*epicCardGroup, *epicCard, offer.epicDrop);
        showDrops(*uniqueCardGroup, *uniqueCard, offer.uniqueDrop);
        totalCardAmount->SetText(Corvane::Format("{0:N0}", offer.totalCards));
        htokenGroup->SetActive(offer.heroTokens > 0);
        htokenAmount->SetText(Corvane::Format("{0:N0}", offer.heroTokens));
        discountGroup->SetActive(offer.discount != 0);
        discount->SetText(Corvane::Format("\u200E{0:0}%", offer.discount * 100));
    }
};
PART(DailyRewardOfferWidget);

class PopupDailyReward : public Corvane::AnimatorView {
public:
    Corvane::Rows<DailyRewardOfferWidget> offerList;
    Corvane::Ref<Corvane::Button> chestBtn;
    Corvane::Ref<ChestAssetLoader> chestAssetLoader;
    PARTS(offerList, chestBtn, chestAssetLoader)

    Corvane::Signal<const DailyRewardOffer&> onSelectOffer;

    void SetOffers(const std::vector<DailyRewardOffer>& offers) {
        offerList.Show(offers, [this](DailyRewardOfferWidget& row, const DailyRewardOffer& offer,
                                      Corvane::Subscriptions& whileShown) {
            row.SetOffer(offer);
            whileShown += row.purchaseBtn->onClick.Connect([this, offer] { onSelectOffer(offer); });
        });
        chestAssetLoader->LoadAsset(offers.empty() ? "" : offers.front().chestAssetId);
    }
};
VIEW(PopupDailyReward);

// The series that are on sale.
class DailyRewardPresenter : public PopupPresenter<PopupDailyReward> {
public:
    explicit DailyRewardPresenter(const ScreenContext& context) : PopupPresenter(context) {}

private:
    void OnViewOpened() override {
        const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
        if (!player) return view->SetOffers({});
        const EntityId league = player->leagueId, chest = PlayersSeriesChest(*Session().playerManager());
        view->SetOffers(SeriesOffers(Session().shopManager()->GetShopEntriesForLeague(league, "", true), chest));
        untilClosed += view->onSelectOffer.Connect([this](const DailyRewardOffer& offer) { Buy(offer); });
        untilClosed += view->chestBtn->onClick.Connect([this, chest, league] {
            if (IsSet(chest)) ShowChestInfo(chestInfo_, Context(), chest, {.leagueId = league, .ignoreSeasonLeagueName = true});
        });
    }

    // It closes also when the purchase has failed: the tile tells whether a series runs.
    void Buy(const DailyRewardOffer& offer) {
        flow_.Start({.entry = offer.offerId,
                     .price = offer.price,
                     .question = PurchaseQuestion(SeriesTitle(offer.amount), offer.price),
                     .done = [this](bool) { Stop(); }},
                    view.Get());
    }

    PurchaseFlow flow_{*this, Context()};
    Corvane::PopupSlot chestInfo_{*this};
};

void ShowDailyReward(Corvane::PopupSlot& slot, const ScreenContext& context) {
    IPlayerManager& players = *context.Session().playerManager();
    const std::optional<DailyReward> series = players.GetDailyReward();
    if (!series || series->left == 0) return slot.Show(std::make_shared<DailyRewardPresenter>(context));
    const EntityId chest = PlayersSeriesChest(players);
    if (!IsSet(chest)) return;
    if (Corvane::Time::FromSeconds(series->next.epoch_time) > PluginManager::ServerTime())
        return ShowChestInfo(slot, context, chest);
    ShowChestGrant(slot, context, GetRewardAssetId(chest), [&shop = *context.Session().shopManager(), id = series->id](auto granted) {
        shop.CollectDailyReward(id, granted);
    });
}

FAKE_PRESENTER(PopupDailyReward, [](PopupDailyReward& view) {
    constexpr EntityId entries[] = {8041, 8042, 8043}, series = 8030, league = 424;
    view.SetOffers(SeriesOffers(entries, ChestOfSeries(series, league)));
})

}  // namespace Korrund
