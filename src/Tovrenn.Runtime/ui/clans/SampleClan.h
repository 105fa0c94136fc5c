/*
 * Builds one clan record with fixed values, of which the caller can choose only the name.
 */
#pragma once

#include "Tovrenn.Contract/ClanRecords.h"

namespace Korrund {

// Example data for fake presenters.
inline ClanProfilData SampleClan(std::string name = "Fen Lanterns") {
    ClanProfilData clan;
    clan.name = std::move(name);
    clan.description = "We play at dusk and fill the chest together. Be kind, and bring your frogs.";
    clan.badgeframeid = "pennant", clan.badgesymbolid = "lantern-flame", clan.badgecolor = "389";
    clan.country = "XS", clan.type = "Public";
    // ClanWidget shows these as 21/23 members and level 2, because it adds one to the stored
    // level.
    clan.members = 21, clan.maxmembers = 23, clan.medals = 48210, clan.requiredmedals = 400, clan.level = 1;
    return clan;
}

}  // namespace Korrund
