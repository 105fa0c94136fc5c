#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "base/Fields.h"

namespace Korrund {

// A game account as the account server knows it. An empty identifier means that no such identity is linked.
struct PlayerProfil {
    std::string name;
    std::int32_t medals = 0;
    std::int32_t level = 0;  // counted from 0
    std::string facebookId, gamecenterId, appleId;
    std::string gpgsId;    // of the service "google"
    std::string gpgsv2Id;  // of the service "gpgs"
    std::string msId;
    std::string id;  // identifies the account
    std::int32_t playtime = 0;
    FIELDS(PlayerProfil, name, medals, level, facebookId, gamecenterId, appleId, gpgsId, gpgsv2Id, msId, id, playtime)

    std::string ToString() const;                                              // for logs
    static std::shared_ptr<const PlayerProfil> Read(const std::string& json);  // null when `json` isn't a profile
};

}  // namespace Korrund
