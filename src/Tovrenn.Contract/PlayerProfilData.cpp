/*
 * Holds the RECORD lines of the public profile types and derives a favorite and clan membership
 * from their data.
 */
#include "Tovrenn.Contract/PlayerProfilData.h"

#include <algorithm>

namespace Korrund {

RECORD(PublicCard)
RECORD(CardCount)
RECORD(PlayerProfilData::PlayerData)
RECORD(PlayerProfilData::StatsData)
RECORD(PlayerProfilData)

EntityId FavoriteOf(std::span<const CardCount> counts) {
    const auto most = std::ranges::max_element(counts, {}, &CardCount::amount);
    // An empty span gives end(), which must be ruled out before the amount is read.
    return most != counts.end() && most->amount > 0 ? most->entity : 0;
}

bool PlayerProfilData::PlayerData::IsInClan() const {
    return clan && clanmember && !clanmember->id.empty() && clanmember->state == EnumName(EClanMemberState::Valid);
}

}  // namespace Korrund
