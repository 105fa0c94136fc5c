/*
 * Declares the presenter of a card's page and the state that its methods share. The id and the
 * static data are fixed for its lifetime, while the options change as the player looks through the
 * skins. The asset maps and the description arrive through loading operations, so methods test
 * them before use.
 */
#pragma once

#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/collection/card/PopupCardInfo.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/shop/buying/Screens.h"
#include "Tovrenn.Runtime/ui/Presenters.h"

namespace Korrund {

struct GCard;
struct MetaPlayerData;

// The page of a card or a hero, with the player's own level or at another player's levels.
class CardInfoPresenter : public BlurPresenter<PopupCardInfo> {
public:
    // Levels and skin to show instead of the player's own; while they are set, the card is treated
    // as not owned.
    struct SpecificLevel {
        int level = 0, mastery = 0;
        EntityId skinId = 0;
    };

    CardInfoPresenter(const ScreenContext& context, EntityId cardId, CardInfoOptions options);
    CardInfoPresenter(const ScreenContext& context, EntityId cardId, SpecificLevel specific);  // of another player

    // The skin on display, which ShowSkin updates at each step.
    std::uint32_t SelectedSkinId() const { return options_.SelectedSkinId; }

protected:
    void OnViewOpened() override;
    void OnViewClosed() override;
    void OnDisposing() override;

private:
    bool IsHero() const;
    std::optional<MetaCard> OwnedCard() const;
    int Level() const;
    int MasteryLevel() const;
    const AssetMap::ItemConfig* Config() const;

    void RefreshData();
    void RefreshAfterPopup();
    void ShowHero(bool hasMastery);
    void ShowOwned(const MetaCard& card);
    void ShowUnowned(const MetaPlayerData* player);
    std::optional<CardOffer> FindOffer(const MetaPlayerData& player) const;
    bool CanTrain() const;
    void OnDescriptionReceived(const CardDescription* description);

    std::vector<HeroSkinWidget::SkinData> GetSkins() const;
    void ShowSkin(std::ptrdiff_t index);

    void Select();
    void Buy();
    void Upgrade();
    void StartUpgrade(const MetaCard& card);
    void ShowMasteryRoad();
    void ShowDescription();
    void OnShowInfo(const CardStat& stat, Vec2 position);

    const EntityId cardId_;
    const GCard* const card_;  // null when the id isn't a card's
    // More than input: SelectedSkinId in it is overwritten whenever a skin is shown.
    CardInfoOptions options_;
    // Set only by the second constructor.
    std::optional<SpecificLevel> specific_;

    std::shared_ptr<const CardMap> cardMap_;
    std::shared_ptr<const AssetMap> statsMap_, heroesMap_;
    Owned<LoadingOperation> cardDescriptionOperation_;
    std::vector<HeroSkinWidget::SkinData> validSkins_;  // the default look first
    // Index into validSkins_; whoever rebuilds that list must call ShowSkin to bring it back into
    // range.
    std::ptrdiff_t selectedSkinIndex_ = 0;

    PopupSlot tooltip_{*this}, training_{*this}, masteryRoad_{*this}, shortage_{*this};
    // Separate from the other slots because StartUpgrade may stop this presenter right after
    // showing the upgrade.
    PopupSlot upgrade_{*this, PopupSlot::RunsOn};
    PurchaseFlow purchase_{*this, Context()};
};

}  // namespace Korrund
