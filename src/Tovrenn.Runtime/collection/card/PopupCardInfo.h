#pragma once

#include <optional>

#include "Corvane.Runtime/ui/AnimatorView.h"
#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Engine/Layout/LayoutElement.h"
#include "Tovrenn.Runtime/collection/card/CardPages.h"
#include "Tovrenn.Runtime/collection/stats/CardStatList.h"
#include "Tovrenn.Runtime/ui/heroes/HeroPortraitWidget.h"
#include "Tovrenn.Runtime/ui/heroes/HeroSkinWidget.h"
#include "Tovrenn.Runtime/ui/pages/HorizontalScrollSnap.h"
#include "Tovrenn.StaticData/ShopPrice.h"

namespace Korrund {

// The page of a card or a hero. It has two scenes: PopupCardInfoB adds the preview page and the info button. It accepts
// no input before SetCardStats().
class PopupCardInfo : public AnimatorView {
public:
    Ref<HeroSkinWidget> cardImage;
    Ref<LocalizeText> skinName, rarity, cardType, heroClass;
    Maybe<LocalizeText> cardDescription;
    Ref<Label> cardName, cardLevel, energyCost, heroLevel, damageBonus, lifepointBonus, xpReward;
    Ref<Image> levelBg, classImage;
    Ref<Panel> rarityGroup, classGroup;
    Ref<SceneObject> energyGroup, heroLevelGroup;
    Ref<LimitedCollector> copies;
    Ref<HeroPortraitWidget> skinPortrait;
    Ref<CardStatList> statList;
    Ref<LayoutElement> body;  // its height depends on the statistics
    Ref<Button> selectBtn, tryBtn, buyBtn, upgradeBtn, previousSkinBtn, nextSkinBtn, heroLevelsBtn;
    Maybe<Button> infoBtn, previewBtn;
    Maybe<HorizontalScrollSnap> scrollSnap;
    Maybe<PreviewPage> previewPage;
    Maybe<CardPage> detailsPage;
    Maybe<SceneObject> pageIndicator;
    PARTS(cardImage, cardName, skinName, rarity, cardType, heroClass, cardDescription, cardLevel, energyCost, heroLevel,
          damageBonus, lifepointBonus, xpReward, levelBg, classImage, rarityGroup, classGroup, energyGroup,
          heroLevelGroup, copies, skinPortrait, statList, body, selectBtn, tryBtn, buyBtn, upgradeBtn, previousSkinBtn,
          nextSkinBtn, heroLevelsBtn, infoBtn, previewBtn, scrollSnap, previewPage, detailsPage, pageIndicator)

    struct Mastery {
        int level = 0;  // from 0
        int damageBonusPercent = 0, lifepointBonusPercent = 0;
    };
    struct Upgrade {
        ShopPrice price;
        int xpReward = 0;
    };

    bool IsUpgradable = false;  // lights the button, and shows the changes of the next level in the statistics

    void SetTexts(const std::string& nameId, const std::string& descriptionId);  // ids in the table "item"
    void SetKind(RarityMode mode, Color color, CardType type, int energy);
    void SetCardLevel(int level);               // `level` from 0; call after SetKind()
    void SetCopies(int possessed, int needed);  // call after SetKind(); `needed` 0 hides the copies
    void SetHeroClass(const std::string& id, SpritePtr image);
    void SetMastery(const Mastery& mastery, bool shown);
    // An empty value hides the button.
    void SetUpgrade(const std::optional<Upgrade>& upgrade);
    void SetBuyPrice(const std::optional<ShopPrice>& price);

    bool IsSelectable() const { return selectBtn->Object().IsActiveSelf(); }
    bool IsBuyable() const { return buyBtn->Object().IsActiveSelf(); }

    const std::optional<std::vector<CardStat>>& CardStats() const { return cardStats_; }
    void SetCardStats(std::optional<std::vector<CardStat>> stats);
    void LoadStats();  // rebuilds the rows for the current levels

    // The preview is page 0 if there is one.
    bool HasPreview() const { return hasPreview_; }
    void SetPreview(const std::string& scene, bool opensOnIt);
    int PageIndex() const { return scrollSnap ? scrollSnap->CurrentScreen() : 0; }

    void Disabled();

protected:
    void OnCreated() override;
    StatePtr GetOpeningState() override;

private:
    class Opening;

    std::optional<std::vector<CardStat>> cardStats_;
    StatLevels levels_;
    float overviewHeight_ = 0;  // height of `body` without statistics
    bool hasPreview_ = false;
    Subscriptions paging_;
};
VIEW(PopupCardInfo);

}  // namespace Korrund
