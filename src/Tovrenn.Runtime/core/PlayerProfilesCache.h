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

// Name, avatar, country and clan badge of other players, kept as long as the game runs. One request is under way at a
// time; what is asked for meanwhile goes into the next.
class PlayerProfilesCache {
public:
    using Profiles = std::vector<ExtendedPlayerProfil>;

    static void SetPlayerId(const std::string& id);                           // at each login
    static const ExtendedPlayerProfil* GetPlayerProfil(std::string_view id);  // null when it isn't here

    // Calls back once with the profiles of `ids`, in their order: at once when all are here, else when the missing ones
    // have been asked for. Who is still unknown then is left out.
    static Corvane::Subscription RequestBasicProfiles(std::vector<std::string> ids,
                                                      std::function<void(const Profiles&)> callback);
    static Corvane::Subscription RequestBasicProfiles(std::vector<std::string> ids, std::function<void()> callback);

    static void PopulateCacheWithClan(const ClanData& clanData);
    static void UpdatePlayerProfil(const ClanMemberData& member, const ClanProfilData& clanProfile);

    static void Reset();  // for tests
};

}  // namespace Korrund
