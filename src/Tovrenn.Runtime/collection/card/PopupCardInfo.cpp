/*
 * Fills the widgets of a card's or hero's page and arranges its preview and details pages. The
 * setters write to the widgets at once, and those for rarity, level and mastery also store their
 * value in levels_, which LoadStats() hands to the statistics list. SetKind() therefore comes
 * before SetCardLevel() and SetPreview(), which read the rarity, and before SetCopies(), whose
 * widget it can switch on again. The opening state holds the popup back until SetCardStats() has
 * delivered a list.
 */
#include "Tovrenn.Runtime/collection/card/PopupCardInfo.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/sound/SoundManager.h"
#include "Corvane.Runtime/ui/FakePresenter.h"
#include "Corvane.Runtime/ui/theme/ButtonFace.h"
#include "Tovrenn.Content/ContentPools.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.Runtime/ui/cards/CardViewRenderer.h"
#include "Tovrenn.Runtime/ui/rewards/RewardTile.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Format.h"

namespace Korrund {
namespace {

constexpr float statRowPitch = 120;  // two statistics share a row

void MixForPreview(bool isInFront) {
    if (auto* sounds = SoundManager::Instance())
        sounds->ApplySnapshot(isInFront ? "MatchPreview" : "Default", isInFront ? 0.5f : 2);
}

// The localised text is a pattern, and the formatted cost goes into its placeholder.
void WriteOn(Button& button, const char* textId, const ShopPrice& price) {
    button.Object().Get<ButtonFace>()->label->SetText(Format(
        Localisation::GetLocaleText("gui", textId), UIConfiguration::FormatCost(price.Quantity, price.Currency)));
}

}  // namespace

// Stands still until the statistics are there, then builds the rows once and lets the opening run.
class PopupCardInfo::Opening : public OpeningState {
    void Begin() override {
        OpeningState::Begin();
        View<PopupCardInfo>().statList->ClearWidgets();
        hasStats_ = false;
    }
    void Update(float seconds, const AnimatorState& played) override {
        // The optional is tested, not its size, so an empty list also counts as delivered and lets
        // the popup open.
        if (auto& view = View<PopupCardInfo>(); !hasStats_ && view.cardStats_) {
            hasStats_ = true;
            view.LoadStats();
        }
        // Falls through in the frame that built the rows, so no extra frame is lost.
        if (hasStats_) OpeningState::Update(seconds, played);
    }

    bool hasStats_ = false;
};

PopupCardInfo::StatePtr PopupCardInfo::GetOpeningState() {
    return std::make_unique<Opening>();
}

void PopupCardInfo::OnCreated() {
    // Must be read before SetCardStats() overwrites the same field with a larger height.
    overviewHeight_ = body->preferred.y;
    // A scene with scrollSnap must also have previewPage and previewBtn, because they are used
    // below without a check of their own.
    if (!scrollSnap) return;
    paging_ += scrollSnap->onPageSelected.Connect([this](IPage& page) { MixForPreview(&page == previewPage.Get()); });
    paging_ += previewBtn->onClick.Connect([this] { scrollSnap->SetPage<PreviewPage>(); });
}

void PopupCardInfo::Disabled() {
    // Puts the default mix back even if the popup goes away while the preview page is selected.
    MixForPreview(false);
}

// --- card

void PopupCardInfo::SetTexts(const std::string& nameId, const std::string& descriptionId) {
    cardName->Object().GetOrAdd<LocalizeText>().SetId("item", nameId);
    if (cardDescription) cardDescription->SetId("item", descriptionId);
}

void PopupCardInfo::SetKind(RarityMode mode, Color color, CardType type, int energy) {
    levels_.rarity = mode;
    rarity->SetId("enum", Localisation::GetLocaleEnumId(mode));
    cardType->SetId("enum", Localisation::GetLocaleEnumId(type));
    energyCost->SetText(Format("{0:N0}", energy));
    levelBg->SetSprite(CardLevelPlate(static_cast<int>(mode)));
    rarityGroup->SetColor(color);
    classGroup->SetColor(color);

    // Heroes show the class group, and other cards show rarity, energy and copies instead.
    const bool isHero = mode == RarityMode::Legendary;
    for (SceneObject* ofCards : {&rarityGroup->Object(), energyGroup.Get(), &copies->Object()})
        ofCards->SetActive(!isHero);
    classGroup->Object().SetActive(isHero);
}

void PopupCardInfo::SetCardLevel(int level) {
    levels_.level = level;
    // The rarity test comes first, so no maximum level is looked up for a hero, who gets the
    // normal text at every level.
    const bool isLast = levels_.rarity != RarityMode::Legendary &&
                        level >= StaticDataManager::GetCardMaxLevel(static_cast<int>(levels_.rarity));
    // Levels count from 0 but are shown from 1, so level 9 reads as 10.
    cardLevel->SetText(
        Format(Localisation::GetLocaleText("gui", isLast ? "card_level_max" : "cardinfo_level"), level + 1));
}

void PopupCardInfo::SetCopies(int possessed, int needed) {
    // A later call with another number doesn't show the copies again; SetKind() does that.
    if (needed == 0) return copies->Object().SetActive(false);
    copies->SetLimit(needed);
    copies->ShowValue(possessed);
}

void PopupCardInfo::SetHeroClass(const std::string& id, SpritePtr image) {
    heroClass->SetId("item", id);
    // The test must precede the move in the next line, which takes the sprite out of `image`.
    classImage->Object().SetActive(image != nullptr);
    classImage->SetSprite(std::move(image));
}

void PopupCardInfo::SetMastery(const Mastery& mastery, bool shown) {
    // Stored even if the group is hidden, because the statistics are computed from levels_.
    levels_.masteryLevel = mastery.level;
    heroLevelGroup->SetActive(shown);
    heroLevel->SetText(Format("{0:N0}", mastery.level + 1));
    damageBonus->SetText(BonusText(mastery.damageBonusPercent));
    lifepointBonus->SetText(BonusText(mastery.lifepointBonusPercent));
}

void PopupCardInfo::SetUpgrade(const std::optional<Upgrade>& upgrade) {
    upgradeBtn->Object().SetActive(upgrade.has_value());
    if (!upgrade) return;
    // IsUpgradable is read at this moment, so set it before this call. A button that can't be used
    // yet stays visible with its price, but grey.
    upgradeBtn->Object().Get<ButtonFace>()->SetGrey(!IsUpgradable);
    WriteOn(*upgradeBtn, "cardinfo_upgrade", upgrade->price);
    xpReward->SetText(UIConfiguration::FormatResource(upgrade->xpReward, 0));
}

void PopupCardInfo::SetBuyPrice(const std::optional<ShopPrice>& price) {
    // IsBuyable() reads this active state back, so hiding the button also changes its answer.
    buyBtn->Object().SetActive(price.has_value());
    if (price) WriteOn(*buyBtn, "cardinfo_buy", *price);
}

// --- statistics

void PopupCardInfo::SetCardStats(std::optional<std::vector<CardStat>> stats) {
    cardStats_ = std::move(stats);
    // An empty value means that the statistics are still awaited. The height stays as it is, and
    // an opening popup keeps waiting.
    if (!cardStats_) return;
    // Two valid statistics share a row and an odd one gets its own: 5 give (5 + 1) / 2 = 3 rows,
    // and 6 give 7 / 2 = 3 as well.
    const auto rows = (std::ranges::count_if(*cardStats_, &CardStat::isValid) + 1) / 2;
    // Starts from the stored height, not the current one, so repeated calls don't add up. Three
    // rows add 360.
    body->preferred.y = overviewHeight_ + statRowPitch * static_cast<float>(rows);
    body->Refresh();
}

// Uses IsUpgradable and levels_ as they are now. Once the popup is open, SetCardStats() doesn't
// rebuild the rows, so call this after a change. A next level of -1 stands for no upgrade to show.
void PopupCardInfo::LoadStats() {
    levels_.nextLevel = IsUpgradable ? levels_.level + 1 : -1;
    statList->LoadStats(cardStats_.value_or(std::vector<CardStat>()), levels_);
}

// --- pages

void PopupCardInfo::SetPreview(const std::string& scene, bool opensOnIt) {
    if (!scrollSnap) return;
    hasPreview_ = !scene.empty();
    previewPage->preview->SetPreview(ContentLoader(), scene);
    previewPage->Object().SetActive(hasPreview_);
    pageIndicator->SetActive(hasPreview_);
    // Legendary cards are heroes, whose mastery is shown there.
    previewBtn->Object().SetActive(hasPreview_ && levels_.rarity != RarityMode::Legendary);

    std::vector<HorizontalScrollSnap::Page> pages{detailsPage.Get()};
    if (hasPreview_) pages.insert(pages.begin(), previewPage.Get());
    scrollSnap->SetPages(std::move(pages));
    scrollSnap->SetInteractable(hasPreview_);
    // With a preview the details are page 1, and without one they move to page 0.
    scrollSnap->SetPage(hasPreview_ && !opensOnIt ? 1 : 0);

    // Until the popup has opened, the pages lie on top of each other.
    const bool showsPreview = hasPreview_ && opensOnIt;
    // One page enters and the other exits in either case, so that they don't both show.
    showsPreview ? previewPage->OnEnterScreen() : previewPage->OnExitScreen();
    showsPreview ? detailsPage->OnExitScreen() : detailsPage->OnEnterScreen();
}

// Sample data in the order the setters need, with SetKind() first. Its six valid statistics fill
// three rows.
FAKE_PRESENTER(PopupCardInfo, [](PopupCardInfo& view) {
    CardStat life;
    life.nameLocId = "LifePoint_name", life.picture = "stat/lifepoint";
    life.float_value = 640, life.baseMulti = 1, life.isValid = true;
    view.IsUpgradable = true;
    view.cardImage->LoadSkin("willow");
    view.SetTexts("willow_name", "willow_desc");
    view.SetKind(RarityMode::Rare, {0.3f, 0.6f, 1, 1}, CardType::Structure, 4);
    view.SetCardLevel(9);
    view.SetCopies(20, 20);
    view.SetUpgrade(PopupCardInfo::Upgrade{{400, Currency::Gold}, 25});
    view.selectBtn->Object().SetActive(true);
    view.SetCardStats(std::vector(6, life));
    view.SetPreview("willow", false);
})

}  // namespace Korrund
