#pragma once

#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/NotificationBadge.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/shop/page/ShopWares.h"
#include "Tovrenn.Runtime/ui/Countdown.h"
#include "Tovrenn.Runtime/ui/shop/Packs.h"

// What the shop's page is made of; the templates are in shop.xml.

namespace Korrund {

struct DynamicCardData;

// The tile of a chest, a card, an emote or a skin. Its template has the parts that its kind needs.
class ShopWidget : public Corvane::Component {
public:
    Corvane::Ref<RewardTile> ware;
    Corvane::Ref<PriceTag> priceTag;
    Corvane::Ref<Corvane::StateSelector> foot;  // "priceGroup", "adGroup", "purchasedGroup"
    Corvane::Ref<Corvane::LocalizeText> boughtText;
    Corvane::Ref<Corvane::CanvasGroup> picture;    // pale once it is bought
    Corvane::Maybe<Corvane::SceneObject> grounds;  // a child for each rarity; the last serves all higher ones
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

// A section below a headline. With a timer, its offers are replaced when that has run out.
class TimerShop : public Corvane::Component {
public:
    Corvane::Maybe<Corvane::SceneObject> timerChip, newGo;
    Corvane::Maybe<Countdown> refreshTimer;
    PARTS(timerChip, newGo, refreshTimer)

    std::function<void()> onVisible;  // once, when it has been scrolled into sight

    void SetShowTimer(bool show);
    void SetRefreshDate(Corvane::Time date);
    void SetIsNew(bool isNew);
};

// One that holds tiles of one kind.
class ShopSection : public TimerShop {
public:
    Corvane::Rows<ShopWidget> wares;
    PARTS_FROM(TimerShop, wares)

    Corvane::Signal<const ShopWare&> onClickOffer;

    const std::vector<ShopWare>& Offers() const { return offers_; }
    void SetOffers(std::vector<ShopWare> offers);  // without any it is hidden

private:
    std::vector<ShopWare> offers_;
};

// Leads to its sections, and is lit while they are in the middle of the page.
class ShopTab : public Corvane::Component {
public:
    Corvane::Ref<Corvane::StateSelector> state;  // "on", "off"
    Corvane::Ref<Corvane::NotificationBadge> notifCount;
    PARTS(state, notifCount)

    Corvane::SceneEvent& OnClick() const { return Object().Get<Corvane::Button>()->onClick; }
    bool Active() const { return isActive_; }
    void SetActive(bool isActive);  // being lit clears its badge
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
    float discount = 0;  // of a deal: its price in parts of the regular one
    Corvane::Time endTime{};

    static BattlepassOffer Of(const WarPassData& pass);  // now
};

// Advertises the paid lane of the battle pass, with item slots for its rewards.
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
