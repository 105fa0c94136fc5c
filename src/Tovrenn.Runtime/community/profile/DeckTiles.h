#pragma once

#include <span>

#include "Tovrenn.Contract/PlayerProfilData.h"
#include "Tovrenn.Runtime/ui/cards/ProfilCardWidget.h"
#include "Tovrenn.Runtime/ui/heroes/HeroPortraitWidget.h"

namespace Korrund {

// A player's deck: his hero and eight cards, each in its place.
class DeckTiles : public Component {
public:
    std::function<void(std::size_t index)> onCardInfo;  // `index` in the deck; the hero is 0

    Ref<Button> heroBtn;
    Ref<HeroPortraitWidget> hero;
    std::vector<Ref<ProfilCardWidget>> cards;
    PARTS(heroBtn, hero, cards)

    void Show(std::span<const PublicCard> deck, const HeroData& portrait, bool showCardLevels);

    void Created();

private:
    Subscriptions taps_;
};

std::vector<EntityId> CardIdsOf(std::span<const PublicCard> deck);
float DeckEnergy(std::span<const PublicCard> deck);  // average energy of all cards except the hero; 0 without cards

}  // namespace Korrund
