/*
 * Orders cards for the collection and supplies the text and icon of the headings. Comparer
 * combines the key of the chosen rule, which a subclass gives through SubComparer, with ownership,
 * lock state and id. The direction and the use of categories come from the attributes registered
 * at the end, so one subclass can serve several rules in a scene.
 */
#include "Tovrenn.Runtime/collection/deck/DeckComparer.h"

#include <sstream>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/collection/deck/CardRecord.h"
#include "Tovrenn.StaticData/Leagues.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

template <class Key>
int OrderOf(Key a, Key b) {
    return a < b ? -1 : b < a ? 1 : 0;
}

// The names must follow the numeric order of the enum, because its value is the index later.
// Whatever Find returns is appended, so the sprites after it keep their index.
void ReadCategorySprites(DeckComparer& comparer, const std::string& names) {
    std::istringstream words(names);
    for (std::string name; words >> name;) comparer.categorySprites.push_back(Pictures::Find(name));
}

}  // namespace

std::string DeckComparer::GetName() const {
    return Localisation::GetLocaleText("enum", "comparer_" + rule);
}

// Take two cards whose keys give -1. With descending order byKey is 1; with categories the result
// is 2, so the second card's category comes first whoever owns the cards. Without categories, an
// owned card against one that isn't owned gives OrderOf(false, true), which is -1, before the key
// is looked at.
int DeckComparer::Comparer(const MetaCard& a, const MetaCard& b) const {
    const int byKey = SubComparer(a, b) * (sortingPositive ? 1 : -1);
    if (splitCategory && byKey != 0) return 2 * byKey;
    for (const int order : {OrderOf(IsOwned(b), IsOwned(a)), OrderOf(a.locked, b.locked), byKey})
        if (order != 0) return order;
    // This tie-break ignores the direction, so equal cards keep ascending ids when the rule is
    // reversed.
    return OrderOf(a.staticId, b.staticId);
}

int DeckComparer::BaseComparer(const MetaCard& a, const MetaCard& b) const {
    return sortingPositive ? OrderOf(a.staticId, b.staticId) : OrderOf(b.staticId, a.staticId);
}

// With two sprites, index 2 gives null. A negative enum value becomes a huge index and gives null
// too.
SpritePtr DeckComparer::CategorySprite(std::size_t index) const {
    return index < categorySprites.size() ? categorySprites[index] : nullptr;
}

std::string ArenaComparer::GetCategoryName(const MetaCard& card) const {
    const GMatchLeague* league = StaticDataManager::GetLeagueForCard(card.staticId);
    return league ? Localisation::GetLocaleText("item", league->sceneAssetId + "_name")
                  : Localisation::GetLocaleText("gui", "deck_no_league");
}

// Cards whose elo values are equal count as one category, so they share a heading when
// splitCategory is set.
int ArenaComparer::SubComparer(const MetaCard& a, const MetaCard& b) const {
    return OrderOf(StaticDataManager::GetEloForCard(a.staticId), StaticDataManager::GetEloForCard(b.staticId));
}

int EnergyComparer::SubComparer(const MetaCard& a, const MetaCard& b) const {
    // The casts make this a signed comparison.
    return OrderOf(static_cast<std::int32_t>(a.cmdPoints), static_cast<std::int32_t>(b.cmdPoints));
}

int IndexComparer::SubComparer(const MetaCard& a, const MetaCard& b) const {
    return OrderOf(a.staticId, b.staticId);
}

int LevelComparer::SubComparer(const MetaCard& a, const MetaCard& b) const {
    return OrderOf(a.level, b.level);
}

std::string RarityComparer::GetCategoryName(const MetaCard& card) const {
    return Localisation::GetLocaleEnum(card.rarity);
}

SpritePtr RarityComparer::GetCategorySprite(const MetaCard& card) const {
    return CategorySprite(static_cast<std::size_t>(card.rarity));
}

int RarityComparer::SubComparer(const MetaCard& a, const MetaCard& b) const {
    return OrderOf(a.rarity, b.rarity);
}

std::string TypeComparer::GetCategoryName(const MetaCard& card) const {
    return Localisation::GetLocaleEnum(card.type);
}

SpritePtr TypeComparer::GetCategorySprite(const MetaCard& card) const {
    return CategorySprite(static_cast<std::size_t>(card.type));
}

int TypeComparer::SubComparer(const MetaCard& a, const MetaCard& b) const {
    return OrderOf(a.type, b.type);
}

ELEMENT(DeckComparer)
    .Value("rule", &DeckComparer::rule)
    .Value("buttonSprite",
           [](DeckComparer& comparer, const std::string& name) { comparer.buttonSprite = Pictures::Find(name); })
    .Value("categorySprites",
           [](DeckComparer& comparer, const std::string& names) { ReadCategorySprites(comparer, names); })
    .Value("splitCategory", &DeckComparer::splitCategory)
    .Value("sortingPositive", &DeckComparer::sortingPositive);
ELEMENT(ArenaComparer).Like("DeckComparer");
ELEMENT(EnergyComparer).Like("DeckComparer");
ELEMENT(IndexComparer).Like("DeckComparer");
ELEMENT(LevelComparer).Like("DeckComparer");
ELEMENT(RarityComparer).Like("DeckComparer");
ELEMENT(TypeComparer).Like("DeckComparer");

}  // namespace Korrund
