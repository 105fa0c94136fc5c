/*
 * Chooses what a row shows about another player, preferring the profile's values where they aren't
 * empty.
 */
#include "Tovrenn.Contract/LeaderboardData.h"

#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

RECORD(LeaderboardData)
RECORD(HallOfFameEntry)
RECORD(ClanHallOfFameEntry)
RECORD(FriendData)

std::string LeaderboardData::Name() const {
    // Comes before the check of the flag, so a flagged row without a name shows this placeholder.
    if (name.empty()) return "<NO_NAME>";
    return violent && !isPlayer ? std::string(StaticDataManager::VIOLENT_CONTENT) : name;
}

// The reference points into this record and is valid only as long as the chosen string.
const std::string& LeaderboardData::Country() const {
    return profile && !profile->country.empty() ? profile->country : country;
}

std::string LeaderboardData::Avatar() const {
    const std::string ofProfile = profile ? AvatarOf(profile->web3avatar, profile->avatar) : "";
    return ofProfile.empty() ? AvatarOf(web3avatar, avatar) : ofProfile;
}

bool LeaderboardData::IsInClan() const {
    return clan && clanmember && !clanmember->id.empty() && clanmember->State() == EClanMemberState::Valid;
}

}  // namespace Korrund
