// Lists the player's heroes, and puts the chosen one into the active deck.

#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/collection/heroes/OwnHero.h"
#include "Tovrenn.Runtime/collection/heroes/PopupHeroSelection.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/ui/Presenters.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

// Collects the cards of legendary rarity and above from static data alone. Ownership, prices and
// locks depend on the player and are filled in later by UpdateData.
std::vector<UIHeroData> AllHeroes() {
    std::vector<UIHeroData> heroes;
    for (const EntityId id : StaticDataManager::Cards()) {
        const auto* card = StaticDataManager::GetEntityComponent<GCard>(id);
        if (!card || card->rarity < static_cast<int>(RarityMode::Legendary)) continue;
        // A card may have no league. Its leagueLocId is then just "_name".
        const GMatchLeague* league = StaticDataManager::GetLeagueForCard(id);
        heroes.push_back({.staticId = id,
                          .heroPortraitData = HeroData::Of(id),
                          .leagueLocId = (league ? league->sceneAssetId : "") + "_name",
                          .isRobot = card->HasTag("robot")});
    }
    return heroes;
}

// Gives sample heroes different states for the fake view. It needs at least five heroes, because
// at() throws for a missing one.
void ShowEveryState(PopupHeroSelection& view) {
    std::vector<UIHeroData> heroes = AllHeroes();
    heroes.at(0).isSelected = heroes.at(2).isLocked = heroes.at(3).isSoon = heroes.at(4).isRobot = true;
    heroes.at(1).offerPrice = {1500, Currency::HToken};
    view.SetHeroCollection(heroes);
}

}  // namespace

FAKE_PRESENTER(PopupHeroSelection, ShowEveryState)

class HeroSelectionPresenter : public BlurPresenter<PopupHeroSelection> {
public:
    HeroSelectionPresenter(const ScreenContext& context, EntityId heroToShow)
        : BlurPresenter(context), heroToShow_(heroToShow) {}

protected:
    void OnViewOpened() override {
        // Both subscriptions end with the view. Listening starts before the first UpdateData, so
        // later card changes refresh the list.
        untilClosed += view->onHeroSelected.Connect([this](EntityId id) { OnHeroSelected(id); });
        untilClosed += Cards().ListenCardChanges([this](const std::string&, const std::string&) { UpdateData(); });
        UpdateData();
        // The exchange clears heroToShow_, so the hero's card opens once even if the view is
        // opened again. It follows UpdateData, so the list is already filled behind the card.
        if (IsSet(heroToShow_)) OnHeroSelected(std::exchange(heroToShow_, 0));
    }

private:
    ICardManager& Cards() const { return *Session().cardManager(); }

    // The deck's hero wears the skin of the deck, the others the skin last chosen for them on this device.
    std::uint32_t SkinOf(EntityId heroId) const {
        if (Cards().IsCardInActiveDeck(heroId)) return Cards().GetActiveSkin(heroId);
        return static_cast<std::uint32_t>(Session().prefsManager()->GetLastSkinForHero(heroId));
    }

    void UpdateData() {
        const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
        // While any of this data is missing the view is left as it is. The next card change tries
        // again.
        if (!player || !Cards().GetDeckData() || !Cards().GetCardsData()) return;
        // Fetched once here and shared by all heroes of the pass.
        const std::vector<EntityId> entries =
            Session().shopManager()->GetShopEntriesForLeague(player->leagueId, "", true);
        // The entries are changed in place and survive from one update to the next, so each branch
        // has to overwrite what an earlier pass left behind.
        for (UIHeroData& hero : uiHeroData_) {
            if (Cards().GetCardData(hero.staticId))
                UpdateOwned(hero, *player);
            else
                UpdateUnowned(hero, entries, player->leagueId);
        }
        view->SetHeroCollection(uiHeroData_);
    }
    void UpdateOwned(UIHeroData& hero, const MetaPlayerData& player) const {
        // A hero who was on sale or locked in an earlier pass may have been gained since. Without
        // these resets his old price would still count in ComputeScore.
        hero.offerPrice.reset();
        hero.isLocked = false;
        hero.isSelected = Cards().IsCardInActiveDeck(hero.staticId);
        const auto* skin = StaticDataManager::GetEntityComponent<GCardSkin>(SkinOf(hero.staticId));
        // The remembered skin is used only if its static data names this hero as its card. An
        // unknown skin, or one of another hero, becomes NoEntity.
        const bool isHis = skin && skin->card == hero.staticId;
        hero.heroPortraitData =
            OwnHeroPortrait(Cards(), player, hero.staticId, isHis ? SkinOf(hero.staticId) : NoEntity);
    }
    // Looks for the hero among the league's shop entries. If several entries sell him, the price
    // of the last one stays.
    static void UpdateUnowned(UIHeroData& hero, const std::vector<EntityId>& shopEntries, EntityId leagueId) {
        for (const EntityId id : shopEntries)
            if (const auto* entry = StaticDataManager::GetEntityComponent<GShopEntry>(id);
                entry && entry->item == hero.staticId)
                hero.offerPrice = PriceOf(*entry, leagueId);
        // This must follow the search, because a price found there keeps the hero from being
        // locked.
        hero.isLocked = !hero.isSoon && !hero.offerPrice;
    }

    void OnHeroSelected(EntityId heroId) {
        // Until the training is completed, only owned heroes can be opened. This also holds for
        // heroToShow_, which takes the same path.
        if (!Session().questManager()->IsTrainingCompleted() && !Cards().GetCardData(heroId)) return;
        // The card popup opens over this list, in a slot owned by this presenter. A skin chosen
        // there comes back through onEquipCard.
        ShowCardInfo(card_, Context(), heroId,
                     {.AllowSelection = true,
                      .AllowTry = true,
                      .SelectedSkinId = SkinOf(heroId),
                      .onEquipCard = [this, heroId](std::uint32_t skinId) { EquipHero(heroId, skinId); }});
    }

    void EquipHero(EntityId heroId, std::uint32_t skinId) {
        // The callback comes from another popup, perhaps when this list is no longer presented.
        if (!IsPresenting()) return;
        // The skin is remembered before the checks below, so the choice is kept even when the hero
        // can't be put into the deck.
        Session().prefsManager()->SetLastSkinForHero(skinId, heroId);
        const MetaDecksData* decks = Cards().GetDeckData();
        const std::optional<MetaCard> card = Cards().GetCardData(heroId);
        if (!decks || !card) return;
        const std::uint32_t deck = decks->activeDeck;
        // Hero and skin are each changed only if they differ from the active deck. Choosing the
        // current hero in his current skin therefore just closes the list.
        if (!Cards().IsCardInActiveDeck(heroId)) Cards().AddCardToDeck(card->slot, deck, 0);
        if (!Cards().IsCardActiveSkin(heroId, skinId)) Cards().EquipSkin(skinId, deck, {});
        Stop();
    }

    // Built once for each presenter. UpdateData changes only the player's part of each entry and
    // keeps ids and robot flags.
    std::vector<UIHeroData> uiHeroData_ = AllHeroes();
    EntityId heroToShow_;
    PopupSlot card_{*this};
};

void ShowHeroSelection(PopupSlot& slot, const ScreenContext& context, EntityId heroToShow) {
    slot.Show(std::make_shared<HeroSelectionPresenter>(context, heroToShow));
}

}  // namespace Korrund
