/*
 * Fills the tiles of a hero and his cards from a deck whose place 0 is the hero, and reports taps
 * with the same index. Created connects the buttons, while onCardInfo is looked up at each tap, so
 * it can be set or replaced later.
 */
#include "Tovrenn.Runtime/community/profile/DeckTiles.h"

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

void DeckTiles::Created() {
    // The bound is inclusive because index 0 is the hero's button and index n belongs to cards[n -
    // 1].
    for (std::size_t index = 0; index <= cards.size(); index++) {
        taps_ += (index == 0 ? heroBtn : cards[index - 1]->button)->onClick.Connect([this, index] {
            if (onCardInfo) onCardInfo(index);
        });
    }
}

void DeckTiles::Show(std::span<const PublicCard> deck, const HeroData& portrait, bool showCardLevels) {
    heroBtn->Object().SetActive(portrait.sprite != nullptr);
    hero->SetHeroData(portrait);
    for (std::size_t index = 1; index <= cards.size(); index++) {
        ProfilCardWidget& tile = *cards[index - 1];
        // A place past the end of a short deck and a place without an entity are treated alike:
        // the tile is hidden.
        const bool isTaken = index < deck.size() && IsSet(deck[index].entity);
        tile.Object().SetActive(isTaken);
        if (isTaken) tile.SetCard(deck[index].entity, showCardLevels ? deck[index].level : -1);
    }
}

ELEMENT(DeckTiles);

std::vector<EntityId> CardIdsOf(std::span<const PublicCard> deck) {
    std::vector<EntityId> ids;
    for (const PublicCard& card : deck) ids.push_back(card.entity);
    return ids;
}

float DeckEnergy(std::span<const PublicCard> deck) {
    if (deck.size() < 2) return 0;
    float sum = 0;
    for (const PublicCard& card : deck.subspan(1))
        if (const GCard* data = StaticDataManager::GetEntityComponent<GCard>(card.entity))
            sum += static_cast<float>(data->commandPoints);
    // Costs of 3 and 4 beside a hero give 7 / 2 = 3.5. A card without GCard data adds 0 but still
    // counts in the divisor.
    return sum / static_cast<float>(deck.size() - 1);
}

}  // namespace Korrund
