#pragma once

#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/shop/page/ShopWares.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/shop/Packs.h"

// The widgets of the shop's page; their templates are in shop.xml.

namespace Korrund {

struct DynamicCardData;

// The tile of a chest, a card, an emote or a skin. Each template has only the parts that its kind needs.
class ShopWidget : public Component {
public:
    Ref<RewardTile> ware;
    Ref<PriceTag> priceTag;
    Ref<StateSelector> foot;  // "priceGroup", "adGroup", "purchasedGroup"
    Ref<LocalizeText> boughtText;
    Ref<CanvasGroup> picture;    // faded out when the item is bought
    Maybe<SceneObject> grounds;  // one child for each rarity; the last serves all higher ones
    Maybe<LocalizeText> itemName, subtitle;
    Maybe<Label> cardAmount;
    Maybe<LimitedCollector> copies;
    Maybe<SceneObject> newHint;
    PARTS(ware, priceTag, foot, boughtText, picture, grounds, itemName, subtitle, cardAmount, copies, newHint)

    Button& GetButton() const { return *Object().Get<Button>(); }
    void SetOffer(const ShopWare& offer, int index);

private:
    void SetCard(const ShopWare& offer, int index);
};

// A section with a headline. With a timer, its offers are replaced when the timer ends.
class TimerShop : public Component {
public:
    Maybe<SceneObject> timerChip, newGo;
    Maybe<Countdown> refreshTimer;
    PARTS(timerChip, newGo, refreshTimer)

    std::function<void()> onVisible;  // called once, when the section has been scrolled into view

    void SetShowTimer(bool show);
    void SetRefreshDate(Time date);
    void SetIsNew(bool isNew);
};

// A section with tiles of one kind.
class ShopSection : public TimerShop {
public:
    Rows<ShopWidget> wares;
    PARTS_FROM(TimerShop, wares)

    Signal<const ShopWare&> onClickOffer;

    const std::vector<ShopWare>& Offers() const { return offers_; }
    void SetOffers(std::vector<ShopWare> offers);  // the section is hidden without offers

private:
    std::vector<ShopWare> offers_;
};

// A tab that scrolls to its sections. It is highlighted while one of them is in the middle of the page.
class ShopTab : public Component {
public:
    Ref<StateSelector> state;  // "on", "off"
    Ref<NotificationBadge> notifCount;
    PARTS(state, notifCount)

    SceneEvent& OnClick() const { return Object().Get<Button>()->onClick; }
    bool Active() const { return isActive_; }
    void SetActive(bool isActive);  // also clears the tab's badge when active
    void SetNewElements(int count) { notifCount->SetNumber(count); }

private:
    bool isActive_ = false;
};

class FortuneChestPreviewWidget : public Component {
public:
    Ref<ChestAssetLoader> chestAssetLoader;
    Ref<PriceTag> priceTag;
    Rows<RewardTile> drawnCards;
    PARTS(chestAssetLoader, priceTag, drawnCards)

    SceneEvent& OnClick() const { return Object().Get<Button>()->onClick; }
    void SetData(const std::string& chestAssetId, const std::vector<DynamicCardData>& cards);
};

struct BattlepassOffer {
    ShopPrice price{};
    float discount = 0;  // of a deal: its price divided by the regular price
    Time endTime{};

    static BattlepassOffer Of(const WarPassData& pass);  // the current offer
};

// Advertises the paid lane of the battle pass with some of its rewards.
class BattlepassBanner : public Component {
public:
    Ref<LocalizeText> battlepassName;
    Ref<SceneObject> salesGo;
    Ref<Countdown> timer;
    Ref<Label> discountValue;
    Ref<PriceTag> priceTag;
    PARTS(battlepassName, salesGo, timer, discountValue, priceTag)

    SceneEvent& OnClick() const { return Object().Get<Button>()->onClick; }
    void SetOffer(const BattlepassOffer& offer);
    void SetContent(const std::vector<std::optional<BattlepassRewardData>>& rewards);
    void SetSeasonNumber(int number) { battlepassName->SetIdWithArgs("gui", "battlepass_n", {number}); }
};

}  // namespace Korrund
