#include <algorithm>

#include "Tovrenn.Contract/requests/Collection.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"

namespace Korrund {
namespace {

constexpr std::size_t EmotePlaces = 8;

Reply<> EditEmoteDeck(Call& call, const std::vector<std::uint64_t>& deck) {
    PlayerDoc& me = call.Me().document;
    const auto isOwned = [&](std::uint64_t id) { return std::ranges::count(me.emotes, id, &EmoteData::id) > 0; };
    if (deck.size() > EmotePlaces || !std::ranges::all_of(deck, isOwned)) return Refused();
    me.emotedeck = deck;
    return Accepted();
}
REQUEST(EditEmoteDeck)

}  // namespace
}  // namespace Korrund
