/*
 * Shows the teammate's name, clan, cards and energy, and marks the card he has selected. The
 * setters write straight to the parts; the selected slot and the last whole energy step are
 * remembered, so that the old selection can be removed and an unchanged number is not written
 * again.
 */
#include "Tovrenn.Runtime/match/hand/MatchTeammateWidget.h"

#include "Engine/SceneFile/Element.h"
#include "Tovrenn.Runtime/match/hand/EnergyBar.h"

namespace Korrund {

void MatchTeammateWidget::SetPlayer(const MatchPlayerDisplay& player) {
    playerName->SetPlainText(player.name);
    playerClanName->SetPlainText(player.clanName);
    playerClanName->Object().SetActive(!player.clanName.empty());
    player.ShowBadgeOn(*playerClanLogo);
}

void MatchTeammateWidget::SetCardsData(const Cards& cards) {
    cardsData_ = cards;
    panel->SetActive(std::ranges::any_of(cards, [](const auto& card) { return card.has_value(); }));
    for (std::size_t slot = 0; slot < deck.size(); slot++) deck[slot]->SetCardData(cards.at(slot));
}

void MatchTeammateWidget::SetCommandPoints(float points) {
    const float available = std::clamp(points, 0.0f, EnergyBar::Capacity);
    for (const auto& card : deck)
        if (card->IsActive()) card->UpdateState(available);
    const int step = static_cast<int>(available);
    // Only whole points are shown: going from 6.4 to 6.9 leaves the label alone. The initial -1
    // can't occur after clamping, so the first call writes.
    if (std::exchange(lastEnergyStep_, step) != step) energy->SetText(std::to_string(step));
}

InGameCard* MatchTeammateWidget::CardAt(int slot) const {
    return slot >= 0 && slot < std::ssize(deck) ? deck[static_cast<std::size_t>(slot)].Get() : nullptr;
}

void MatchTeammateWidget::SelectCard(int slot) {
    // With -1 only this line has an effect, since CardAt returns null for it.
    if (slot != selectedCardSlot_) UnselectCard(selectedCardSlot_);
    if (InGameCard* card = CardAt(slot)) {
        card->SetSelected(true);
        selectedCardSlot_ = slot;
    }
}

void MatchTeammateWidget::UnselectCard(int slot) {
    if (InGameCard* card = CardAt(slot)) {
        card->SetSelected(false);
        selectedCardSlot_ = -1;
    }
}

ELEMENT(MatchTeammateWidget);

}  // namespace Korrund
