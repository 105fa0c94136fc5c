/*
 * Turns the names in scene files into ids and throws on an unknown one. The readers for a card and
 * for a unit share one lookup; the list reader splits its text and hands each word to the card
 * reader.
 */
#include "Tovrenn.Runtime/tutorial/scenario/CardNames.h"

#include <iterator>
#include <sstream>

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "base/Text.h"

namespace Korrund {
namespace {

// Asset ids of cards are tried first, ignoring case; only then is the text looked up as an
// entity's name.
EntityId IdNamed(std::string_view text) {
    for (const EntityId id : StaticDataManager::Cards())
        if (const auto* card = StaticDataManager::GetEntityComponent<GCard>(id))
            if (SameIgnoringCase(card->assetId, text)) return id;
    return StaticDataManager::GetEntityIdFromName(text);
}

}  // namespace

bool FromText(std::string_view text, CardName& card) {
    card.id = IdNamed(text);
    if (!StaticDataManager::GetEntityComponent<GCard>(card.id)) throw Error("no card " + std::string(text));
    return true;
}

bool FromText(std::string_view text, UnitName& unit) {
    unit.id = IdNamed(text);
    // A card stands for the unit it brings; an id that is no card is kept.
    if (const auto* card = StaticDataManager::GetEntityComponent<GCard>(unit.id)) unit.id = card->matchObj;
    if (!StaticDataManager::GetEntityComponent<GMatchEntity>(unit.id))
        throw Error("the game's data has no unit " + std::string(text));
    return true;
}

// Adds to the ids already in the list and keeps duplicates.
bool FromText(std::string_view text, CardList& cards) {
    for (const std::string& word : WordsOf(text))
        if (CardName card; FromText(word, card)) cards.ids.push_back(card.id);
    return true;
}

std::vector<std::string> WordsOf(std::string_view list) {
    std::istringstream words{std::string(list)};
    return {std::istream_iterator<std::string>(words), {}};
}

}  // namespace Korrund
