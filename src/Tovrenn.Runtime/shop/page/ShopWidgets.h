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
class ShopWidget : public Corvane::Component {
public:
    Corvane::Ref<RewardTile> ware;
    Corvane::Ref<PriceTag> priceTag;
    Corvane::Ref<Corvane::StateSelector> foot;  // "priceGroup", "adGroup", "purchasedGroup"
    Corvane::Ref<Corvane::LocalizeText> boughtText;
    Corvane::Ref<Corvane::CanvasGroup> picture;    // faded out when the item is bought
    Corvane::Maybe<Corvane::SceneObject> grounds;  // one child for each rarity; the last serves all higher ones
    Corvane::Maybe<Corvane::LocalizeText> itemName, subtitle;
    Corvane::Maybe<Corvane::Label> cardAmount;
    Corvane::Maybe<Corvane::LimitedCollector> copies;
    Corvane::Maybe<Corvane::SceneObject> newHint;
    PARTS(ware, priceTag, foot, boughtText, picture, grounds, itemName, subtitle, cardAmount, copies, newHint)

    Corvane::Button& GetButton() const { return *Object().Get<Corvane::Button>(); }
    void SetOffer(const ShopWare& offer, int index);

private:
    void SetCard(const ShopWare& offer, int index);
};

// A section with a headline. With a timer, its offers are replaced when the timer ends.
class TimerShop : public Corvane::Component {
public:
    Corvane::Maybe<Corvane::SceneObject> timerChip, newGo;
    Corvane::Maybe<Countdown> refreshTimer;
    PARTS(timerChip, newGo, refreshTimer)

    std::function<void()> onVisible;  // called once, when the section has been scrolled into view

    void SetShowTimer(bool show);
    void SetRefreshDate(Corvane::Time date);
    void SetIsNew(bool isNew);
};

// A section with tiles of one kind.
class ShopSection : public TimerShop {
public:
    Corvane::Rows<ShopWidget> wares;
    PARTS_FROM(TimerShop, wares)

    Corvane::Signal<const ShopWare&> onClickOffer;

    const std::vector<ShopWare>& Offers() const { return offers_; }
    void SetOffers(std::vector<ShopWare> offers);  // the section is hidden without offers

private:
    std::vector<ShopWare> offers_;
};

// A tab that scrolls to its sections. It is highlighted while one of them is in the middle of the page.
class ShopTab : public Corvane::Component {
public:
    Corvane::Ref<Corvane::StateSelector> state;  // "on", "off"
    Corvane::Ref<Corvane::NotificationBadge> notifCount;
    PARTS(state, notifCount)

    Corvane::SceneEvent& OnClick() const { return Object().Get<Corvane::Button>()->onClick; }
    bool Active() const { return isActive_; }
    void SetActive(bool isActive);  // also clears the tab's badge when active
    void SetNewElements(int count) { notifCount->SetNumber(count); }

private:
    bool isActive_ = false;
};

class FortuneChestPreviewWidget : public Corvane::Component {
public:
    Corvane::Ref<ChestAssetLoader> chestAssetLoader;
    Corvane::Ref<PriceTag> priceTag;
    Corvane::Rows<RewardTile> drawnCards;
    PARTS(chestAssetLoader, priceTag, drawnCards)

    Corvane::SceneEvent& OnClick() const { return Object().Get<Corvane::Button>()->onClick; }
    void SetData(const std::string& chestAssetId, const std::vector<DynamicCardData>& cards);
};

struct BattlepassOffer {
    ShopPrice price{};
    float discount = 0;  // of a deal: its price divided by the regular price
    Corvane::Time endTime{};

    static BattlepassOffer Of(const WarPassData& pass);  // the current offer
};

// Advertises the paid lane of the battle pass with some of its rewards.
class BattlepassBanner : public Corvane::Component {
public:
    Corvane::Ref<Corvane::LocalizeText> battlepassName;
    Corvane::Ref<Corvane::SceneObject> salesGo;
    Corvane::Ref<Countdown> timer;
    Corvane::Ref<Corvane::Label> discountValue;
    Corvane::Ref<PriceTag> priceTag;
    PARTS(battlepassName, salesGo, timer, discountValue, priceTag)

    Corvane::SceneEvent& OnClick() const { return Object().Get<Corvane::Button>()->onClick; }
    void SetOffer(const BattlepassOffer& offer);
    void SetContent(const std::vector<std::optional<BattlepassRewardData>>& rewards);
    void SetSeasonNumber(int number) { battlepassName->SetIdWithArgs("gui", "battlepass_n", {number}); }
};

}  // namespace Korrund
