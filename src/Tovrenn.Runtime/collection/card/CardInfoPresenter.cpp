/*
 * Runs the page of one card or hero: its level, copies, skins, statistics and the buttons to
 * select, upgrade, buy or try it. Opening connects the buttons, fills the page from the player's
 * data and then loads the description, which brings the statistics later. RefreshData is the
 * central step and runs again after popups that may have changed the card. When specific_ is set
 * the page shows given levels instead, and the owner's data is left out. The skin being shown is
 * kept in options_, from where the actions and the closing callback read it.
 */
#include "Tovrenn.Runtime/collection/card/CardInfoPresenter.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/Utilities.h"
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/collection/card/CardUpgradePresenter.h"
#include "Tovrenn.Runtime/collection/deck/CardRecord.h"
#include "Tovrenn.Runtime/collection/mastery/RewardStepData.h"
#include "Tovrenn.Runtime/collection/stats/TooltipStatsPresenter.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IShopManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/shop/Screens.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/PictureIn.h"
#include "Tovrenn.Runtime/ui/popups/TooltipPresenter.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Shop.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/stats/CardDescription.h"
#include "base/Format.h"

namespace Korrund {
namespace {

ShopPrice UpgradePriceOf(const MetaCard& card) {
    return {static_cast<int>(card.upgradeGoldAmount), Currency::Gold};
}

}  // namespace

// The remote setting is read once, while the base is built, so the choice of the view holds for
// this presenter's whole life.
CardInfoPresenter::CardInfoPresenter(const ScreenContext& context, EntityId cardId, CardInfoOptions options)
    : BlurPresenter(context, RemoteConfigManager::GetValue<bool>("feature_card_preview") ? "PopupCardInfoB" : ""),
      cardId_(cardId),
      card_(StaticDataManager::GetEntityComponent<GCard>(cardId)),
      options_(std::move(options)) {
    AddDependantOperation(ContentInstancier::GetAssetMap<CardMap>("cards", [this](auto map) { cardMap_ = map; }));
    AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>("stats", [this](auto map) { statsMap_ = map; }));
    AddDependantOperation(ContentInstancier::GetAssetMap<AssetMap>("heroes", [this](auto map) { heroesMap_ = map; }));
}

// The other constructor runs first with default options. Setting specific_ afterwards is early
// enough, as nothing reads it before the view opens.
CardInfoPresenter::CardInfoPresenter(const ScreenContext& context, EntityId cardId, SpecificLevel specific)
    : CardInfoPresenter(context, cardId, CardInfoOptions()) {
    specific_ = specific;
}

void CardInfoPresenter::OnViewOpened() {
    untilClosed += view->selectBtn->onClick.Connect([this] { Select(); });
    untilClosed += view->upgradeBtn->onClick.Connect([this] { Upgrade(); });
    untilClosed += view->buyBtn->onClick.Connect([this] { Buy(); });
    untilClosed +=
        view->tryBtn->onClick.Connect([this] { ShowTraining(training_, Context(), cardId_, SelectedSkinId()); });
    untilClosed += view->previousSkinBtn->onClick.Connect([this] { ShowSkin(selectedSkinIndex_ - 1); });
    untilClosed += view->nextSkinBtn->onClick.Connect([this] { ShowSkin(selectedSkinIndex_ + 1); });
    untilClosed += view->statList->onShowInfo.Connect([this](const CardStat& stat, Vec2 at) { OnShowInfo(stat, at); });
    untilClosed += view->heroLevelsBtn->onClick.Connect([this] { ShowMasteryRoad(); });
    // Not every view has this button, hence the test.
    if (view->infoBtn) untilClosed += view->infoBtn->onClick.Connect([this] { ShowDescription(); });

    view->cardImage->Unload();
    // No value means that the statistics haven't arrived; OnDescriptionReceived later sets a list,
    // which may be empty.
    view->SetCardStats(std::nullopt);
    // Both the refresh and the loading read card_, so neither may run without it.
    if (!card_) return OnDescriptionReceived(nullptr);
    RefreshData();
    cardDescriptionOperation_ = ContentInstancier::GetCardDescription(
        card_->assetId, WhileAlive([this](const std::shared_ptr<const CardDescription>& loaded) {
            OnDescriptionReceived(loaded.get());
        }));
    cardDescriptionOperation_->Run();
}

void CardInfoPresenter::OnViewClosed() {
    // Page 0 is the preview. The choice is remembered only for the player's own pages and only if
    // the view has a preview, so other pages can't overwrite it.
    if (!specific_ && view && view->HasPreview())
        Session().prefsManager()->SetCardInfoOpenOnPreview(view->PageIndex() == 0);
}

void CardInfoPresenter::OnDisposing() {
    // Drops the loading before the base is disposed of.
    cardDescriptionOperation_ = nullptr;
    BlurPresenter::OnDisposing();
}

// --- owner of the card

bool CardInfoPresenter::IsHero() const {
    // Rarity alone tells heroes from other cards. card_ must not be null here.
    return static_cast<RarityMode>(card_->rarity) == RarityMode::Legendary;
}

std::optional<MetaCard> CardInfoPresenter::OwnedCard() const {
    // At given levels the card counts as not owned, which also turns off selecting, upgrading and
    // the number of copies.
    return specific_ ? std::nullopt : Session().cardManager()->GetCardData(cardId_);
}

// A hero's level is the player's level.
int CardInfoPresenter::Level() const {
    // The given level wins over everything. A hero gets the player's level even if he isn't owned
    // yet, while another card that isn't owned gets 0.
    if (specific_) return specific_->level;
    if (const MetaPlayerData* player = Session().playerManager()->GetPlayerData(); player && IsHero())
        return static_cast<int>(player->level);
    const std::optional<MetaCard> owned = OwnedCard();
    return owned ? owned->level : 0;
}

int CardInfoPresenter::MasteryLevel() const {
    if (specific_) return specific_->mastery;
    // Only an owned hero has mastery; for the rest the level is 0.
    return IsHero() && OwnedCard() ? Session().cardManager()->GetMasteryProgressForCard(cardId_).level : 0;
}

const AssetMap::ItemConfig* CardInfoPresenter::Config() const {
    // Callers must expect null: the card or the map for its kind may be absent.
    if (!card_) return nullptr;
    const AssetMap* map = IsHero() ? heroesMap_.get() : cardMap_.get();
    return map ? map->GetItemConfig(card_->assetId) : nullptr;
}

// --- contents

void CardInfoPresenter::RefreshData() {
    view->SetKind(static_cast<RarityMode>(card_->rarity),
                  cardMap_ ? cardMap_->GetColorForRarity(card_->rarity) : Color(), GetDisplayType(*card_),
                  card_->commandPoints);
    const MetaPlayerData* player = specific_ ? nullptr : Session().playerManager()->GetPlayerData();
    // Without the player's data only the kind of the card is shown, and the rest of the page stays
    // as it was.
    if (!specific_ && !player) return;
    view->SetCardLevel(Level());
    if (const AssetMap::ItemConfig* config = Config()) view->SetTexts(config->NameLocId(), config->DescLocId());

    validSkins_ = GetSkins();
    // ShowSkin writes the shown skin back to options_, so a refresh finds the same skin again in
    // the rebuilt list. If it is no longer there, the default look is shown.
    const auto worn = std::ranges::find(validSkins_, SelectedSkinId(), &HeroSkinWidget::SkinData::id);
    ShowSkin(worn == validSkins_.end() ? 0 : worn - validSkins_.begin());

    // A null player can only mean given levels here, since the other case has returned above.
    // Mastery is then shown without asking whether this player has unlocked it.
    if (IsHero())
        ShowHero(!player || StaticDataManager::IsMasteryHeroUnlocked(static_cast<int>(player->maxmedals)));
    else
        view->SetMastery({}, false);
    // At given levels this ends in ShowUnowned with a null player, so no offer is looked for and
    // no price appears.
    const std::optional<MetaCard> owned = OwnedCard();
    owned ? ShowOwned(*owned) : ShowUnowned(player);
}

void CardInfoPresenter::RefreshAfterPopup() {
    // The other popup may end when this one is no longer presented, and then there is no page to
    // refresh.
    if (!IsPresenting()) return;
    RefreshData();
    view->LoadStats();
}

void CardInfoPresenter::ShowHero(bool hasMastery) {
    const std::string heroClass = card_->assetId + "_class";
    view->SetHeroClass(heroClass, PictureIn(statsMap_, heroClass));
    const int level = MasteryLevel();
    const MasteryBonuses bonuses = MasteryBonusesAt(cardId_, level);
    view->SetMastery({level, bonuses.damagePercent, bonuses.lifepointPercent}, hasMastery);
}

void CardInfoPresenter::ShowOwned(const MetaCard& card) {
    // An amount of 0 marks the last level, from which the number of copies has no limit to be
    // compared with.
    const bool hasNextLevel = card.upgradeCardAmount != 0;
    view->SetCopies(static_cast<int>(card.amount),
                    hasNextLevel ? static_cast<int>(card.upgradeCardAmount) : LimitedCollector::Unlimited);
    // This mark needs AllowSelection, whereas the upgrade button below depends on AllowUpgrade, so
    // either can appear without the other.
    view->IsUpgradable = options_.AllowSelection && HasCopiesForUpgrade(card);
    std::optional<PopupCardInfo::Upgrade> upgrade;
    // Heroes get no upgrade button because their level follows the player's.
    if (options_.AllowUpgrade && !IsHero() && hasNextLevel)
        upgrade = {UpgradePriceOf(card), static_cast<int>(card.upgradeXpAmount)};
    view->SetUpgrade(upgrade);
    view->SetBuyPrice(std::nullopt);
    view->tryBtn->Object().SetActive(options_.AllowTry && CanTrain());
}

// A hero on sale can be tried, even without AllowTry.
void CardInfoPresenter::ShowUnowned(const MetaPlayerData* player) {
    const std::optional<CardOffer> offer = player ? FindOffer(*player) : std::nullopt;
    view->SetCopies(0, 0);
    view->IsUpgradable = false;
    view->SetUpgrade(std::nullopt);
    view->SetBuyPrice(offer ? std::optional(offer->price) : std::nullopt);
    view->tryBtn->Object().SetActive(offer && CanTrain());
}

std::optional<CardOffer> CardInfoPresenter::FindOffer(const MetaPlayerData& player) const {
    // An offer passed by the opener replaces the search of the shop. If its id isn't set, the card
    // isn't for sale at all, whatever withShop says.
    if (options_.offer) return IsSet(options_.offer->id) ? options_.offer : std::nullopt;
    if (!options_.withShop) return std::nullopt;
    // The first entry that sells exactly this card wins, with the price for the player's league.
    for (const EntityId id : Session().shopManager()->GetShopEntriesForLeague(player.leagueId, "", true))
        if (const auto* entry = StaticDataManager::GetEntityComponent<GShopEntry>(id); entry && entry->item == cardId_)
            return CardOffer{id, PriceOf(*entry, player.leagueId)};
    return std::nullopt;
}

bool CardInfoPresenter::CanTrain() const {
    return IsHero() && Session().questManager()->IsTrainingCompleted();
}

// Without a description the popup opens with no statistics.
void CardInfoPresenter::OnDescriptionReceived(const CardDescription* description) {
    // The description can arrive after the popup has closed.
    if (!IsPresenting() || !view) return;
    // The statistics need both the description and the map of their pictures; if either is missing
    // the list is empty, but no longer absent.
    view->SetCardStats(description && statsMap_ ? NamedStats(*card_, description, *statsMap_)
                                                : std::vector<CardStat>());
    view->SetPreview(description ? description->preview : "",
                     !specific_ && Session().prefsManager()->CardInfoOpenOnPreview());
}

// --- skins

std::vector<HeroSkinWidget::SkinData> CardInfoPresenter::GetSkins() const {
    // The first element is the default look, or at given levels the skin that was passed in. If
    // the id has no item, the card's own picture is used, so the list is never empty.
    const EntityId firstId = specific_ ? specific_->skinId : ICardManager::NoSkin;
    const GItem* first = StaticDataManager::GetEntityComponent<GItem>(firstId);
    std::vector<HeroSkinWidget::SkinData> skins{
        {static_cast<std::uint32_t>(firstId), "", first ? first->assetId : card_->assetId, 0}};
    if (specific_) return skins;
    // The player's skins for other cards are passed over, and so are ids without skin data.
    for (const SkinData& owned : Session().playerManager()->GetSkins())
        if (const auto* skin = StaticDataManager::GetEntityComponent<GCardSkin>(owned.id);
            skin && skin->card == cardId_)
            skins.push_back({static_cast<std::uint32_t>(owned.id), "", skin->assetId, skin->rarity});
    return skins;
}

void CardInfoPresenter::ShowSkin(std::ptrdiff_t index) {
    const std::ptrdiff_t last = std::ssize(validSkins_) - 1;
    // With three skins an index of 3 becomes 2 and -1 becomes 0, so the arrow buttons may pass the
    // neighbour's index unchecked. The list must have been filled by RefreshData, as the clamp
    // needs at least one skin.
    selectedSkinIndex_ = std::clamp<std::ptrdiff_t>(index, 0, last);
    const HeroSkinWidget::SkinData& skin = validSkins_[static_cast<std::size_t>(selectedSkinIndex_)];
    options_.SelectedSkinId = skin.id;
    view->cardImage->LoadSkin(skin.assetId);
    view->skinName->SetId("item", selectedSkinIndex_ == 0 ? "" : skin.assetId + "_name");

    // Null when the card can't be selected here or isn't owned; the button below is then hidden.
    ICardManager* cards = options_.AllowSelection && OwnedCard() ? Session().cardManager() : nullptr;
    // A card that is already in the deck can still be selected to change its skin. The button
    // disappears only if the card is in the active deck and already wears this skin.
    view->selectBtn->Object().SetActive(
        cards && !(cards->IsCardInActiveDeck(cardId_) && cards->IsCardActiveSkin(cardId_, skin.id)));
    view->previousSkinBtn->Object().SetActive(selectedSkinIndex_ > 0);
    view->nextSkinBtn->Object().SetActive(selectedSkinIndex_ < last);
    view->skinPortrait->Object().SetActive(last > 0);
    // The default look was stored with rarity 0, so it isn't marked as a skin.
    if (last > 0)
        view->skinPortrait->SetHeroData(
            HeroData{.sprite = PictureIn(heroesMap_, skin.assetId), .isSkin = skin.rarity > 0, .id = skin.id});
}

// --- the player's actions

void CardInfoPresenter::Select() {
    const auto self =
        shared_from_this();  // keeps this presenter alive: onEquipCard may open another popup in its place
    if (options_.onEquipCard) options_.onEquipCard(SelectedSkinId());
    Stop();
}

void CardInfoPresenter::Buy() {
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    // The offer is looked up again at the click instead of being kept from the last refresh, so it
    // matches the player's current league.
    const std::optional<CardOffer> offer = player ? FindOffer(*player) : std::nullopt;
    if (!offer) return;
    // A purchase that fails or is cancelled leaves the page open.
    const auto reveal = [this](bool bought) {
        if (!bought) return;
        ShowNewHero(purchase_.RevealSlot(), Context(), card_->assetId, false);
        Stop();
    };
    purchase_.Start({.entry = offer->id, .price = offer->price, .done = reveal}, view.Get());
}

void CardInfoPresenter::Upgrade() {
    const std::optional<MetaCard> card = OwnedCard();
    if (!card) return;
    // With enough copies only gold can be missing, and WhenAffordable deals with that before the
    // upgrade starts. The handler copies the card, because the local one is gone by then.
    if (card->amount >= card->upgradeCardAmount)
        return WhenAffordable(shortage_, Context(), UpgradePriceOf(*card), [this, card] { StartUpgrade(*card); });
    // Can't wrap below zero, as the branch above took the cases with enough copies. With 7 of 10
    // copies 3 are missing, and the plural text is chosen.
    const std::uint32_t missing = card->upgradeCardAmount - card->amount;
    FloatingAlert::ShowError(
        Format(Localisation::GetLocaleText("gui", missing > 1 ? "cardinfo_notenoughcards" : "cardinfo_notenoughcard"),
               missing));
}

// The popup stays open only if the card can be upgraded again.
void CardInfoPresenter::StartUpgrade(const MetaCard& card) {
    // Copied so that the new popup has its own list, reduced to valid statistics that grow with
    // the level. It is empty if the description hasn't arrived.
    std::vector<CardStat> raised = view->CardStats().value_or(std::vector<CardStat>());
    std::erase_if(raised, [](const CardStat& stat) { return !stat.isValid || !stat.IsUpgradable(); });
    upgrade_.Show(std::make_shared<CardUpgradePresenter>(Context(), card, std::move(raised)),
                  [this] { RefreshAfterPopup(); });
    // The copies for this upgrade and the one after it are added. If they cost 10 and 20, a player
    // with 25 copies has too few for both and the page closes; with 30 it stays.
    const auto afterThat = static_cast<std::uint32_t>(StaticDataManager::GetCardUpgradeAmount(cardId_, card.level + 1));
    if (card.amount < card.upgradeCardAmount + afterThat) Stop();
}

void CardInfoPresenter::ShowMasteryRoad() {
    // Given levels are only displayed, so there is nothing to refresh afterwards.
    if (specific_) return ShowHeroLevelsAt(masteryRoad_, Context(), cardId_, specific_->mastery);
    ShowHeroLevels(masteryRoad_, Context(), cardId_, [this] { RefreshAfterPopup(); });
}

void CardInfoPresenter::ShowDescription() {
    const AssetMap::ItemConfig* config = Config();
    if (!config) return;
    // Reached only through a click on infoBtn, so the button exists here although it is optional
    // in the view.
    tooltip_.Show(std::make_shared<TooltipPresenter>(
        Views(), TooltipData{.locTable = "item",
                             .locId = config->DescLocId(),
                             .position = Utilities::GetScreenPosition(view->infoBtn->Object()),
                             .offset = {0, 40},
                             .preferedDimension = {1000, 0},
                             .orientation = TooltipOrientation::top}));
}

void CardInfoPresenter::OnShowInfo(const CardStat& stat, Vec2 position) {
    if (stat.substats.empty()) return;
    // Substats may run at another level than the card. At level 5 with an offset of 2 they use 7,
    // and the title says 8, because shown levels are one higher than the stored ones.
    const int level = Level() + stat.substatLevelOffset;
    std::string title = stat.substatName.empty() ? "" : Localisation::GetLocaleText("stat", stat.substatName);
    if (stat.IsUpgradable()) title += Format(Localisation::GetLocaleText("gui", "cardinfo_unitlevel"), level + 1);
    const std::optional<MetaCard> owned = OwnedCard();
    // nextLevel equals level unless the player has the copies for an upgrade, so no gain is shown
    // otherwise.
    const StatLevels levels{.rarity = static_cast<RarityMode>(stat.subrarity),
                            .masteryLevel = MasteryLevel(),
                            .level = level,
                            .nextLevel = owned && HasCopiesForUpgrade(*owned) ? level + 1 : level};
    tooltip_.Show(std::make_shared<TooltipStatsPresenter>(Views(), std::move(title), stat.substats, levels, position));
}

void ShowCardInfo(PopupSlot& slot, const ScreenContext& context, EntityId cardId, CardInfoOptions options,
                  std::function<void(std::uint32_t skinId)> closed) {
    // The callback gets the skin that was last shown, even if the player only looked at it and
    // didn't select it.
    slot.Show(std::make_shared<CardInfoPresenter>(context, cardId, std::move(options)),
              [closed = std::move(closed)](CardInfoPresenter& shown) {
                  if (closed) closed(shown.SelectedSkinId());
              });
}

void ShowCardAtLevel(PopupSlot& slot, const ScreenContext& context, EntityId cardId, int level, int masteryLevel,
                     EntityId skinId) {
    // No closing callback is passed, as this page leaves nothing for its opener to apply.
    slot.Show(std::make_shared<CardInfoPresenter>(context, cardId,
                                                  CardInfoPresenter::SpecificLevel{level, masteryLevel, skinId}));
}

}  // namespace Korrund
