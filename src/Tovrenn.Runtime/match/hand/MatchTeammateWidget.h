#pragma once

#include "Tovrenn.Runtime/match/MatchPlayerDisplay.h"
#include "Tovrenn.Runtime/match/hand/InGameCard.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"

namespace Korrund {

// The teammate's hand and energy, and his selected card.
class MatchTeammateWidget : public Component {
public:
    using Cards = std::array<std::optional<MatchCardData>, 4>;

    Ref<SceneObject> panel;  // visible while the teammate has cards
    Ref<Label> playerName, playerClanName, energy;
    Ref<ClanSymbol> playerClanLogo;
    std::vector<Ref<InGameCard>> deck;
    PARTS(panel, playerName, playerClanName, energy, playerClanLogo, deck)

    void SetPlayer(const MatchPlayerDisplay& player);
    const Cards& CardsData() const { return cardsData_; }
    void SetCardsData(const Cards& cards);
    void SetCommandPoints(float points);
    void SelectCard(int slot);  // -1 selects none
    void UnselectCard(int slot);

private:
    InGameCard* CardAt(int slot) const;

    Cards cardsData_;
    int selectedCardSlot_ = -1, lastEnergyStep_ = -1;
};

}  // namespace Korrund
