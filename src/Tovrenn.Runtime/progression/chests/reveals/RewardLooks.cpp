/*
 * Derives the frame, icon, colour, sound and amount of an item from its id and static data, and
 * computes where cards go on the screen. The functions keep no changing state, so they can be
 * called in any order. RevealSound and RevealColor read the same table row, which keeps an item's
 * sound and light in step.
 */
#include "Tovrenn.Runtime/progression/chests/reveals/RewardLooks.h"

#include <algorithm>
#include <cmath>

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Corvane.Runtime/ui/collect/LimitedCollector.h"
#include "Engine/Canvas.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Layout/LayoutGroup.h"
#include "Engine/Screen.h"
#include "Engine/ScreenPoint.h"
#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/ui/UIConfiguration.h"
#include "Tovrenn.StaticData/DataExtensions.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/Mastery.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

namespace {

struct RevealLook {
    const char* sound;
    Color color;
};

// The returned reference stays valid because the tables are static.
const RevealLook& RevealLookOf(EntityId id) {
    static constexpr RevealLook coins{"chest-coins", {1, 0.85f, 0.54f, 1}};
    static constexpr RevealLook byRarity[] = {{"flip-common", {0.89f, 0.93f, 0.71f, 1}},
                                              {"flip-rare", {0.45f, 0.72f, 1, 1}},
                                              {"flip-epic", {0.72f, 0.38f, 1, 1}},
                                              {"flip-unique", {1, 0.45f, 0.62f, 1}},
                                              {"flip-unique", {1, 0.78f, 0.29f, 1}}};
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(id);
    // Rarities outside the table use its nearest end: -1 gives the first row and 7 the last. The
    // upper bound 4 must change along with the number of rows.
    return card ? byRarity[std::clamp(card->rarity, 0, 4)] : coins;
}

}  // namespace

void ShowCardFace(const UIRewardItem& item, Image& face, Image& sign) {
    struct CurrencyFace {
        std::string_view assetId;
        const char *frame, *sign;
    };
    static constexpr CurrencyFace currencies[] = {{"gold", "card-frame/gold", "icon/gold"},
                                                  {"gems", "card-frame/gem", "icon/gem"},
                                                  {"herotoken", "card-frame/token", "icon/token"},
                                                  {"battletoken", "card-frame/lamp", "icon/lamp"},
                                                  {"ticket", "card-frame/token", "icon/ticket"},
                                                  {"medals", "card-frame/lamp", "icon/medal"},
                                                  {"xp", "card-frame/xp", "icon/xp"},
                                                  {"xpbooster", "card-frame/xp", "icon/xpbooster"},
                                                  {"stars_resource", "card-frame/gold", "icon/star"}};
    // Boosters share one row, whatever their own asset ids are.
    const std::string assetId = IsBooster(item.id) ? "xpbooster" : GetRewardAssetId(item.id);
    const auto currency = std::ranges::find(currencies, assetId, &CurrencyFace::assetId);
    // For an asset id without a row, `currency` is the end of the table and must not be read. The
    // sign is then hidden and the face falls back to "card-frame/xp".
    const bool isCurrency = currency != std::end(currencies);
    sign.Object().SetActive(isCurrency);
    if (isCurrency) sign.SetSprite(Pictures::Find(currency->sign));
    // A card without a sprite also gets a frame instead of an empty image.
    face.SetSprite(IsCard(item.id) && item.sprite ? item.sprite
                                                  : Pictures::Find(isCurrency ? currency->frame : "card-frame/xp"));
}

void ShowAmount(const UIRewardItem& item, Label& amount, LimitedCollector& copies) {
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(item.id);
    amount.SetText(card ? UIConfiguration::FormatCardQuantity(item.amount, GetRarity(*card))
                        : UIConfiguration::FormatQuantity(item.amount));
    // A `nextUpgrade` below 1 means that there is no next upgrade to count towards. With 50 and 12
    // owned copies, the gauge shows 12 against a limit of 50.
    copies.SetLimit(item.nextUpgrade < 1 ? LimitedCollector::Unlimited : item.nextUpgrade);
    copies.ShowValue(item.possessAmount);
}

void ShiftTowards(SceneObject& object, Vec2 screenPoint, float part) {
    const Camera* camera = Utilities::GetCanvas(object)->EventCamera();
    // The shift is measured in the parent's space. If the way is (200, -100), a `part` of 0.25
    // shifts by (50, -25). A point that can't be converted leaves the object at its own place.
    const Vec2 way = ScreenToElement(object.Parent()->Place(), screenPoint, camera).value_or(Vec2()) * part;
    object.Place().SetShift({way.x, way.y, 0});
}

Vec2 ScreenCentre() {
    return {static_cast<float>(Screen::Width()) / 2, static_cast<float>(Screen::Height()) / 2};
}

void FitCardGrid(SceneObject& grid, std::size_t cards) {
    // Beyond 15 cards the columns grow with the square root, which keeps the rows few: 20 cards
    // give sqrt(40) = 6.3, so 7 columns and 3 rows.
    const int many = static_cast<int>(std::ceil(std::sqrt(static_cast<double>(cards) * 2)));
    const int columns = cards <= 6 ? 3 : cards <= 8 ? 4 : cards <= 15 ? 5 : many;
    // `pitch` is the distance from one card to the next. Three columns give 325, and 86.5% of it
    // would be 281, so the width is capped at 272; five give 195 and a width of 169.
    const float pitch = 976.0f / static_cast<float>(columns), width = std::min(272.0f, pitch * 0.865f);
    GridGroup& cells = *grid.Get<GridGroup>();
    // Fewer cards than columns get only as many columns as there are cards, but keep the size
    // worked out for the full row. The lower bound keeps one column for an empty grid.
    cells.columns = std::clamp(static_cast<int>(cards), 1, columns);
    cells.cellSize = {width, width * 1.6f};
    // The gap between rows grows with the card, since the gauge has to fit in it.
    cells.spacing = {pitch - width, width * 0.38f};
    cells.Refresh();
}

const char* RevealSound(EntityId id) {
    return RevealLookOf(id).sound;
}

Color RevealColor(EntityId id) {
    return RevealLookOf(id).color;
}

std::vector<UIRewardItem> SampleRewardItems() {
    // Gold and up to five cards that aren't hero cards, in the order of the static data.
    std::vector<RewardItem> items{{.id = StaticDataManager::GoldId, .amount = 320}};
    for (const EntityId card : StaticDataManager::Cards())
        if (items.size() < 6 && !IsHeroCard(card)) items.push_back({.id = card, .amount = 12});
    // Default card data takes the place of a player's collection, so the samples need no session.
    const MetaCardsData none;
    return UIRewardItem::FromMetaRewards(items, &none);
}

}  // namespace Korrund
