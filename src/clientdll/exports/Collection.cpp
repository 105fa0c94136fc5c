// Upgrades and changes of decks. The call itself decides them; their changes are reported in the next frame.

#include "clientdll/economy/Collection.h"

#include "Tovrenn.Contract/clientdll.h"
#include "clientdll/Library.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"

using namespace Korrund;

namespace {

DllFlag DecideForMe(const std::function<void(Call&)>& work) {
    return Guarded([&] { return TheConnection().Decide(work); });
}

}  // namespace

DllFlag UpgradeMetaCard(std::uint32_t slot) {
    return DecideForMe([=](Call& call) { UpgradeCard(call.world, call.Me(), slot); });
}

DllFlag AddMetaCardToDeck(std::uint32_t slot, std::uint32_t deck, std::uint32_t position) {
    if (position >= std::size(DeckData::Positions)) return false;
    // deckIndex takes the position within the deck; the number of the deck goes to PutIntoDeck as
    // its own argument.
    const DataSetDeck::DataCard card{.cardSlot = slot, .deckIndex = position};
    // The card is captured by reference, which relies on Decide running the work before it
    // returns.
    return DecideForMe([&](Call& call) { PutIntoDeck(call.Me().document, deck, {&card, 1}); });
}

DllFlag SetMetaActiveDeck(std::uint32_t deck) {
    return DecideForMe([=](Call& call) {
        // The result isn't used: the call stands first so that an exception from it leaves the
        // active deck as it was.
        DeckNumber(call.Me().document, deck);
        call.Me().document.deck = static_cast<std::int32_t>(deck);
    });
}
