#pragma once

#include <vector>

#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/Rpc.h"

namespace Korrund {

struct ClanProfilData;

// A player's clan, as it is shown beside his name.
struct ClanSummary {
    std::string name;  // as stored; screens show Name()
    std::string badgecolor, badgeframeid, badgesymbolid;
    bool violent = false;
    FIELDS(ClanSummary, name, badgecolor, badgeframeid, badgesymbolid, violent)

    static ClanSummary Of(const ClanProfilData& clan);
    std::string Name() const;  // stars for a flagged clan, even if it is the player's own
};

struct ExtendedPlayerProfil {
    std::string id;
    std::string name;  // as stored; screens show Name()
    ProfilData profile;
    std::optional<ClanSummary> clan;
    bool violent = false;
    FIELDS(ExtendedPlayerProfil, id, name, profile, clan, violent)

    bool isPlayer = false;

    std::string Name() const;  // stars for a flagged player, unless he is the one who is logged in
};

struct RequestProfilesData {
    std::vector<std::string> ids;
    std::string id;    // the number of the request
    bool clan = true;  // include the players' clans
    FIELDS(RequestProfilesData, ids, id, clan)
};
struct ExtendedPlayerProfilResult : RPCResponse {
    std::vector<ExtendedPlayerProfil> data;
    FIELDS_FROM(ExtendedPlayerProfilResult, RPCResponse, data)
};

namespace Requests {

inline constexpr Rpc<RequestProfilesData, ExtendedPlayerProfilResult> BasicProfile{
    {.name = "BasicProfile", .success = std::nullopt, .allowMultiple = true, .isQuiet = true, .blanks = CompactJson}};

}  // namespace Requests
}  // namespace Korrund
