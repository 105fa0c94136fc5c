#pragma once

#include "Tovrenn.Runtime/match/MatchPlayerDisplay.h"
#include "Tovrenn.Runtime/match/hand/InGameCard.h"
#include "Tovrenn.Runtime/ui/clans/ClanSymbol.h"

namespace Korrund {

// The partner's hand and energy, and the card that he has selected.
class MatchTeammateWidget : public Corvane::Component {
public:
    using Cards = std::array<std::optional<MatchCardData>, 4>;

    Corvane::Ref<Corvane::SceneObject> panel;  // shown while he has cards
    Corvane::Ref<Corvane::Label> playerName, playerClanName, energy;
    Corvane::Ref<ClanSymbol> playerClanLogo;
    std::vector<Corvane::Ref<InGameCard>> deck;
    PARTS(panel, playerName, playerClanName, energy, playerClanLogo, deck)

    void SetPlayer(const MatchPlayerDisplay& player);
    const Cards& CardsData() const { return cardsData_; }
    void SetCardsData(const Cards& cards);
    void SetCommandPoints(float points);
    void SelectCard(int slot);  // -1: none
    void UnselectCard(int slot);

private:
    InGameCard* CardAt(int slot) const;

    Cards cardsData_;
    int selectedCardSlot_ = -1, lastEnergyStep_ = -1;
};

}  // namespace Korrund
