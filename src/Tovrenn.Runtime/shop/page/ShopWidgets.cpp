#include "Tovrenn.Runtime/shop/page/ShopWidgets.h"

#include <algorithm>

#include "Corvane.Runtime/state/NameHash.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Canvas.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Contract/PassRules.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/rewards/ItemInfo.h"
#include "Tovrenn.Runtime/ui/rewards/PassGifts.h"
#include "Tovrenn.StaticData/WarPass.h"
#include "base/Format.h"

namespace Korrund {

ELEMENT(ShopWidget);
ELEMENT(TimerShop);
ELEMENT(ShopSection);
ELEMENT(ShopTab);
ELEMENT(FortuneChestPreviewWidget);
ELEMENT(BattlepassBanner);

void ShopWidget::SetOffer(const ShopWare& offer, int index) {
    ware->SetReward(offer.item);
    priceTag->SetPrice(offer.price);
    if (itemName) itemName->SetId("item", offer.nameId);
    if (subtitle) subtitle->SetId("item", offer.subtitleId);
    GetButton().SetInteractable(!offer.bought);
    picture->alpha = offer.bought ? 0.35f : 1;
    foot->SetState(offer.bought ? "purchasedGroup" : offer.isAd ? "adGroup" : "priceGroup");
    boughtText->SetId("gui", offer.isAd ? "shopcard_collected" : "shopcard_purchased");
    const int groundCount = grounds ? static_cast<int>(grounds->ChildCount()) : 0;
    for (int i = 0; i < groundCount; i++)
        grounds->Child(static_cast<std::size_t>(i)).SetActive(i == std::min(offer.rarity, groundCount - 1));
    if (offer.item.type == ERewardType::card) SetCard(offer, index);
}

void ShopWidget::SetCard(const ShopWare& offer, int index) {
    if (cardAmount)
        cardAmount->SetText(
            UIConfiguration::FormatCardQuantity(offer.item.quantity, static_cast<RarityMode>(offer.rarity)));
    if (newHint) newHint->SetActive(offer.isNewCard);
    if (copies) {
        copies->SetLimit(offer.upgradeAmount > 0 ? offer.upgradeAmount : LimitedCollector::Unlimited);
        copies->ShowValue(offer.possessAmount);
    }
    auto* animator = Object().Get<Animator>();
    if (!animator) return;
    // The animation's speed depends on the index, so that the tiles arrive one after another.
    const float delay = static_cast<float>(index) * 0.3f;
    animator->SetFloat(GenerateNameHash("speed"), delay > 0 ? 1 / delay : 100);
    const int arrival = GenerateNameHash("newOffer");
    offer.isNewOffer ? animator->SetTrigger(arrival) : animator->ResetTrigger(arrival);
}

void ShopSection::SetOffers(std::vector<ShopWare> offers) {
    offers_ = std::move(offers);
    Object().SetActive(!offers_.empty());
    int index = 0;
    wares.Show(offers_, [&](ShopWidget& tile, const ShopWare& offer, Subscriptions& whileShown) {
        tile.SetOffer(offer, index++);
        whileShown += tile.GetButton().onClick.Connect([this, offer] { onClickOffer(offer); });
    });
}

void TimerShop::SetShowTimer(bool show) {
    if (timerChip) timerChip->SetActive(show);
}

void TimerShop::SetRefreshDate(Time date) {
    if (refreshTimer) refreshTimer->SetEta(date);
}

void TimerShop::SetIsNew(bool isNew) {
    if (newGo) newGo->SetActive(isNew);
}

void ShopTab::SetActive(bool isActive) {
    if (std::exchange(isActive_, isActive) == isActive) return;
    state->SetState(isActive ? "on" : "off");
    if (isActive) SetNewElements(0);
}

void FortuneChestPreviewWidget::SetData(const std::string& chestAssetId, const std::vector<DynamicCardData>& cards) {
    chestAssetLoader->LoadAsset(chestAssetId);
    drawnCards.Show(cards, [](RewardTile& tile, const DynamicCardData& card) {
        tile.SetReward({.type = ERewardType::card, .id = card.id, .quantity = card.amount});
    });
}

BattlepassOffer BattlepassOffer::Of(const WarPassData& pass) {
    const GWarPass* rules = RulesOf(&pass);
    const int regular = rules ? rules->GetPrice() : 0;
    const std::optional<PassDeal> deal = RunningDeal(pass, PluginManager::ServerTime());
    if (!deal || regular <= 0) return {.price = {regular, Currency::Gems}};
    return {{deal->price, Currency::Gems}, static_cast<float>(deal->price) / static_cast<float>(regular), deal->end};
}

void BattlepassBanner::SetOffer(const BattlepassOffer& offer) {
    priceTag->SetPrice(offer.price);
    salesGo->SetActive(offer.discount > 0);
    timer->SetEta(offer.endTime);
    discountValue->SetText(DiscountText(offer.discount));
}

void BattlepassBanner::SetContent(const std::vector<std::optional<BattlepassRewardData>>& rewards) {
    ShowPassRewards(Object(), rewards);
}

}  // namespace Korrund
