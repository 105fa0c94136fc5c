#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Tovrenn.Contract/requests/Profiles.h"
#include "base/Signal.h"

namespace Korrund {

struct ClanData;
struct ClanMemberData;
struct ClanProfilData;

// Caches name, avatar, country and clan badge of other players for the whole run. Only one request runs at a time;
// profiles requested meanwhile go into the next one.
class PlayerProfilesCache {
public:
    using Profiles = std::vector<ExtendedPlayerProfil>;

    static void SetPlayerId(const std::string& id);                           // called at each login
    static const ExtendedPlayerProfil* GetPlayerProfil(std::string_view id);  // null when the profile isn't cached

    // Calls back once with the profiles of `ids`, in that order: at once when all are cached, otherwise after a request
    // for the missing ones. Players that the servers don't know are left out.
    static Subscription RequestBasicProfiles(std::vector<std::string> ids,
                                             std::function<void(const Profiles&)> callback);
    static Subscription RequestBasicProfiles(std::vector<std::string> ids, std::function<void()> callback);

    static void PopulateCacheWithClan(const ClanData& clanData);
    static void UpdatePlayerProfil(const ClanMemberData& member, const ClanProfilData& clanProfile);

    static void Reset();  // for tests
};

}  // namespace Korrund
