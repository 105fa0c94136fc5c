#pragma once

#include <span>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/ShopPrice.h"
#include "Tovrenn.Runtime/ui/cards/CardView.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"
#include "Tovrenn.Runtime/ui/rewards/AdRewardState.h"
#include "Tovrenn.StaticData/ChestContents.h"

namespace Korrund {

struct DynamicCardData;

std::string FormatRange(ChestContents::Range range);  // "1,200", or "10 - 20"

// How many kinds of cards of one rarity a chest holds, and how many copies of each.
class ChestRarityWidget : public Corvane::Component {
public:
    Corvane::Ref<Corvane::Label> count, minMax;
    Corvane::Ref<Corvane::SceneObject> each;
    PARTS(count, minMax, each)
};

// One of the cards of a fortune chest.
class DynamicCardWidget : public Corvane::Component {
public:
    Corvane::Ref<CardView> view;
    Corvane::Ref<Corvane::Label> amount;
    PARTS(view, amount)
};

// What a chest can hold, and what can be done with it now.
class PopupChestInfo : public Corvane::AnimatorView {
public:
    enum class EChestType { reward, shop, season };  // in a slot; to be bought; only to be read

    // Of a chest in a slot.
    struct Slot {
        MetaReward chest;
        bool unlockable = false;  // no other chest is unlocking
        bool isPremium = false;   // the player has bought the pass
        bool isFtue = false;      // he is still in training, or has no pass yet that could be bought
    };

    Corvane::Ref<ChestAssetLoader> chestAssetLoader;
    Corvane::Ref<Corvane::Label> chestName, goldQuantity, htokenQuantity, totalCard;
    Corvane::Ref<Corvane::LocalizeText> arena;
    Corvane::Ref<Corvane::SceneObject> goldGroup, htokenGroup, battlepassLocked, normalChestGrp, fortuneChestGrp,
        stateBg;
    std::vector<Corvane::Ref<ChestRarityWidget>> rarities;  // common to unique
    Corvane::Rows<DynamicCardWidget> fortuneCards;
    Corvane::Ref<Corvane::StateSelector> windowState, windowActions, queueState;
    Corvane::Ref<Corvane::Label> cooldown, timeleft, price, fullPrice, shopPrice, adSkipTimespan;
    Corvane::Ref<Corvane::Button> btnInfo, openBtn, unlockBtn, openImmediateBtn, openNowBtn, buyBtn, queueBtn,
        dequeueBtn, premiumBtn, adRewardBtn;
    Corvane::Ref<AdRewardState> adRewardState;
    PARTS(chestAssetLoader, chestName, goldQuantity, htokenQuantity, totalCard, arena, goldGroup, htokenGroup,
          battlepassLocked, normalChestGrp, fortuneChestGrp, stateBg, rarities, fortuneCards, windowState,
          windowActions, queueState, cooldown, timeleft, price, fullPrice, shopPrice, adSkipTimespan, btnInfo, openBtn,
          unlockBtn, openImmediateBtn, openNowBtn, buyBtn, queueBtn, dequeueBtn, premiumBtn, adRewardBtn, adRewardState)

    // First of all: it forgets what it has shown before.
    void SetChest(EntityId chestId, EChestType type);
    void SetLeagueNameId(const std::string& id);  // a row of the table "item"; empty for none
    void SetCardTotal(ChestContents::Range total) { totalCard->SetText(FormatRange(total)); }
    void SetFortuneChestCards(std::span<const DynamicCardData> cards);
    void SetShopPrice(const ShopPrice& shown);
    void SetSlot(const Slot& slot);  // it follows the timer by itself
    void SetAdRewardTimeskip(std::int64_t milliseconds);

    Corvane::Vec2 ChestPosition() const;  // on the screen

private:
    void OnUpdate() override;
    void ShowContents(const ChestContents& contents);
    void CheckState();
    const char* WindowState() const;
    const char* QueueState() const;

    EChestType type_ = EChestType::season;
    Slot slot_;
    bool isUnlocking_ = false;
    std::int64_t shownSecond_ = -1;
};

}  // namespace Korrund
