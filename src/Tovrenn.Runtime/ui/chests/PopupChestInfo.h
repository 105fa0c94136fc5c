#pragma once

#include <span>

#include "Corvane.Runtime/foundation/LocalizeText.h"
#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/Rows.h"
#include "Corvane.Runtime/ui/widgets/Button.h"
#include "Corvane.Runtime/ui/widgets/SelectorWidget.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/ui/cards/CardView.h"
#include "Tovrenn.Runtime/ui/chests/ChestAssetLoader.h"
#include "Tovrenn.Runtime/ui/rewards/AdRewardState.h"
#include "Tovrenn.StaticData/ChestContents.h"
#include "Tovrenn.StaticData/ShopPrice.h"

namespace Korrund {

struct DynamicCardData;

std::string FormatRange(ChestContents::Range range);  // returns "1,200" or "10 - 20"

// The number of different cards of one rarity in a chest, and the number of copies of each.
class ChestRarityWidget : public Component {
public:
    Ref<Label> count, minMax;
    Ref<SceneObject> each;
    PARTS(count, minMax, each)
};

// One card of a fortune chest.
class DynamicCardWidget : public Component {
public:
    Ref<CardView> view;
    Ref<Label> amount;
    PARTS(view, amount)
};

// The contents of a chest, and the actions that are possible now.
class PopupChestInfo : public AnimatorView {
public:
    enum class EChestType { reward, shop, season };  // chest of a slot, chest for sale, read-only

    // State of a chest in a slot.
    struct Slot {
        MetaReward chest;
        bool unlockable = false;  // no other chest is unlocking
        bool isPremium = false;   // the player has bought the battle pass
        bool isFtue = false;      // the player is still in training, or has no pass yet that he could buy
    };

    Ref<ChestAssetLoader> chestAssetLoader;
    Ref<Label> chestName, goldQuantity, gemQuantity, htokenQuantity, totalCard;
    Ref<LocalizeText> arena;
    Ref<SceneObject> goldGroup, gemGroup, htokenGroup, battlepassLocked, normalChestGrp, fortuneChestGrp, stateBg;
    std::vector<Ref<ChestRarityWidget>> rarities;  // in the order from common to unique
    Rows<DynamicCardWidget> fortuneCards;
    Ref<StateSelector> windowState, windowActions, queueState;
    Ref<Label> cooldown, timeleft, price, fullPrice, shopPrice, adSkipTimespan;
    Ref<Button> btnInfo, openBtn, unlockBtn, openImmediateBtn, openNowBtn, buyBtn, queueBtn, dequeueBtn, premiumBtn,
        adRewardBtn;
    Ref<AdRewardState> adRewardState;
    PARTS(chestAssetLoader, chestName, goldQuantity, gemQuantity, htokenQuantity, totalCard, arena, goldGroup, gemGroup,
          htokenGroup, battlepassLocked, normalChestGrp, fortuneChestGrp, stateBg, rarities, fortuneCards, windowState,
          windowActions, queueState, cooldown, timeleft, price, fullPrice, shopPrice, adSkipTimespan, btnInfo, openBtn,
          unlockBtn, openImmediateBtn, openNowBtn, buyBtn, queueBtn, dequeueBtn, premiumBtn, adRewardBtn, adRewardState)

    // Must be called first: it resets everything else.
    void SetChest(EntityId chestId, EChestType type);
    void SetLeagueNameId(const std::string& id);  // id in the table "item"; empty for none
    void SetCardTotal(ChestContents::Range total) { totalCard->SetText(FormatRange(total)); }
    void SetFortuneChestCards(std::span<const DynamicCardData> cards);
    void SetShopPrice(const ShopPrice& shown);
    void SetSlot(const Slot& slot);  // updates itself when the timer changes
    void SetAdRewardTimeskip(std::int64_t milliseconds);

    Vec2 ChestPosition() const;  // position on the screen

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
