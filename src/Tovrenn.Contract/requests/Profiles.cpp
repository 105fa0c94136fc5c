/*
 * Shortens a clan's record for display and passes stored names through Masked when they are read,
 * so the stored text itself stays unmasked.
 */
#include "Tovrenn.Contract/requests/Profiles.h"

#include "Tovrenn.Contract/ClanRecords.h"

namespace Korrund {

RECORD(ClanSummary)
RECORD(ExtendedPlayerProfil)
RECORD(RequestProfilesData)
RECORD(ExtendedPlayerProfilResult)

ClanSummary ClanSummary::Of(const ClanProfilData& clan) {
    // Filled by position: the order must follow ClanSummary's members.
    return {clan.name, clan.badgecolor, clan.badgeframeid, clan.badgesymbolid, clan.violent};
}

std::string ClanSummary::Name() const {
    return Masked(name, violent);
}

std::string ExtendedPlayerProfil::Name() const {
    return Masked(name, violent && !isPlayer);
}

}  // namespace Korrund
