// How the active deck is passed on: into another of the player's decks, as a link, to his clan.
#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Tovrenn.Runtime/collection/deck/BattleDeckPresenter.h"
#include "Tovrenn.Runtime/collection/sharing/DeckCopy.h"
#include "Tovrenn.Runtime/collection/sharing/DeckTooltipPresenter.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"

namespace Korrund {

using Corvane::Localisation;

bool BattleDeckPresenter::IsDeckValidForSharing(std::span<const std::uint32_t> slots) {
    return slots.size() >= MetaDecksData::Deck().slots.size() && std::ranges::all_of(slots, [&](std::uint32_t slot) {
               return slot != MetaDecksData::NoCard && std::ranges::count(slots, slot) == 1;
           });
}

void BattleDeckPresenter::OnShareDeck(Corvane::Vec2 screenPosition) {
    const MetaDecksData* decks = Cards().GetDeckData();
    if (!decks || !IsDeckValidForSharing(decks->Active().slots))
        return FloatingAlert::ShowError(Localisation::GetLocaleText("gui", "lobby_deck_invalid"));
    tooltip_.Show(std::make_shared<DeckTooltipPresenter>(Views(), true, screenPosition),
                  [this](const DeckTooltipPresenter& chosen) {
                      if (chosen.SelectedDeck >= 0)
                          CopyDeckToDeckSlot(Cards(), ActiveDeck(), chosen.SelectedDeck);
                      else if (chosen.Clan)
                          OnShareDeckWithClan();
                      else if (chosen.Link)
                          OnShareDeckLink();
                  });
}

void BattleDeckPresenter::OnShareDeckLink() {
    Corvane::System::SendMessage(LINK_URL() + "/deck?deep_link_value=deck&deck=" + DeckText(ActiveDeck()),
                                 Localisation::GetLocaleText("gui", "share_deck_subject"),
                                 Localisation::GetLocaleText("gui", "share_deck_description"), {});
}

// No session has a clan manager yet, so nobody is a member.
void BattleDeckPresenter::OnShareDeckWithClan() {
    if (Session().playerManager()->GetPlayerData())
        FloatingAlert::ShowError(Localisation::GetLocaleText("gui", "lobby_not_clan_member"));
}

}  // namespace Korrund
