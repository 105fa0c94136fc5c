#include "Tovrenn.Contract/requests/Profiles.h"

#include "Tovrenn.Contract/ClanRecords.h"

namespace Korrund {

RECORD(ClanSummary)
RECORD(ExtendedPlayerProfil)
RECORD(RequestProfilesData)
RECORD(ExtendedPlayerProfilResult)

std::string ClanSummary::Name() const {
    return Masked(name, violent);
}

std::string ExtendedPlayerProfil::Name() const {
    return Masked(name, violent && !isPlayer);
}

}  // namespace Korrund
