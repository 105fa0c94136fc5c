/*
 * Shows the player document through the player interface and writes name and profile edits back to
 * it. Edits are answered before the function returns, and other code announces changed resources
 * through onPlayerChanged.
 */
#include "Tovrenn.Runtime/tutorial/session/LocalPlayer.h"

#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {

// Refills the one data_ member and returns its address, so the next call overwrites what an
// earlier caller still holds.
const MetaPlayerData* LocalPlayer::GetPlayerData() {
    const auto count = [](auto value) { return static_cast<std::uint32_t>(value); };
    data_.playerId = document_.dbid;
    data_.name = document_.name;
    data_.avatar = document_.profile->avatar;
    data_.web3avatar = document_.profile->web3avatar;
    data_.country = document_.profile->country;
    data_.gold = count(document_.gold);
    data_.gems = count(document_.gems);
    data_.heroTokens = count(document_.herotoken);
    data_.medals = count(document_.medals);
    data_.maxmedals = count(document_.maxmedals);
    data_.level = count(document_.level);
    data_.xp = count(document_.xp);
    // The two thresholds enclose the current level: at level 4 they are the values for levels 4
    // and 5.
    data_.prevLevelXp = StaticDataManager::GetXpRequieredForPlayerLevel(document_.level);
    data_.nextLevelXp = StaticDataManager::GetXpRequieredForPlayerLevel(document_.level + 1);
    data_.initId = count(document_.initId);
    data_.leagueId = count(document_.leagueid);
    return &data_;
}

void LocalPlayer::SetPlayerName(const std::string& name, Answer error) {
    document_.name = name;
    if (error) error("");
    onPlayerChanged();
}

void LocalPlayer::EditProfil(const std::string& countryCode, const std::string& avatarId, Done callback) {
    document_.profile->country = countryCode;
    document_.profile->avatar = avatarId;
    if (callback) callback(true);
}

Subscription LocalPlayer::ListenPlayerChanges(Listener callback) {
    return onPlayerChanged.Connect(std::move(callback));
}

// emplace destroys the previous signal, so only the latest refresh is connected.
Subscription LocalPlayer::SetTopbarRefresh(Listener refresh) {
    return onTopBarRefresh_.emplace().Connect(std::move(refresh));
}

void LocalPlayer::RequestRefreshingTopBar() {
    // Does nothing until a refresh has been set.
    if (onTopBarRefresh_) (*onTopBarRefresh_)();
}

}  // namespace Korrund
