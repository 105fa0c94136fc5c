// Sharing the active deck: copying it to another of the player's decks, as a link, or with his clan.
#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Tovrenn.Contract/ClanPayloads.h"
#include "Tovrenn.Runtime/collection/deck/BattleDeckPresenter.h"
#include "Tovrenn.Runtime/collection/sharing/DeckCopy.h"
#include "Tovrenn.Runtime/collection/sharing/DeckTooltipPresenter.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"

namespace Korrund {

// Nothing is offered unless the deck data exists and the active deck passes the check, so the
// handlers below start from a deck that was valid when the tooltip opened.
void BattleDeckPresenter::OnShareDeck(Vec2 screenPosition) {
    const MetaDecksData* decks = Cards().GetDeckData();
    if (!decks || !IsDeckValidForSharing(decks->Active().slots))
        return FloatingAlert::ShowError(Localisation::GetLocaleText("gui", "lobby_deck_invalid"));
    // The order of the tests decides. A deck index of 0 or more wins over the two flags, so a
    // negative index must stand for no chosen deck. If no choice is set, nothing happens.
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

// The deck travels as text inside the query of the link, so the receiver needs no access to this
// player's data.
void BattleDeckPresenter::OnShareDeckLink() {
    System::SendMessage(LINK_URL() + "/deck?deep_link_value=deck&deck=" + DeckText(ActiveDeck()),
                        Localisation::GetLocaleText("gui", "share_deck_subject"),
                        Localisation::GetLocaleText("gui", "share_deck_description"), {});
}

void BattleDeckPresenter::OnShareDeckWithClan() {
    const MetaPlayerData* player = Session().playerManager()->GetPlayerData();
    // Missing player data ends the call silently, while a missing or invalid membership below is
    // reported to the player.
    if (!player) return;
    IClanManager& clans = *Session().clanManager();
    const ClanMemberData* me = clans.GetMemberProfil(player->playerId);
    if (!me || me->State() != EClanMemberState::Valid)
        return FloatingAlert::ShowError(Localisation::GetLocaleText("gui", "lobby_not_clan_member"));
    ClanUserDeck deck;
    // The cast keeps the low 32 bits, so an id must be below 4294967296 to arrive unchanged.
    for (const EntityId card : ActiveDeck()) deck.slots.push_back(static_cast<std::uint32_t>(card));
    // An empty error means success. The handler captures nothing, so it doesn't depend on this
    // presenter.
    untilClosed += clans.SendMessage(ChatTextOf(deck), [](const std::string& error) {
        if (error.empty()) FloatingAlert::ShowValidation(Localisation::GetLocaleText("gui", "lobby_clan_deck_shared"));
    });
}

}  // namespace Korrund
