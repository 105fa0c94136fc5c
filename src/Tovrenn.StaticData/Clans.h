#pragma once

#include <string>
#include <vector>

#include "Tovrenn.StaticData/Entity.h"

namespace Korrund {

// A clan level ends at this much experience.
struct ClanLevelDef {
    int xp = 0;
    EntityId level = 0;  // GClanLevel

    FIELDS(ClanLevelDef, xp, level)
};

// A level of the clan's chest, reached with this many skulls.
struct GClanSupply {
    int requiredDogtags = 0;
    int minUserDogtags = 0;  // what a member must contribute for his share, in a clan whose level is this row
    int clanXpReward = 0;
    EntityId chest = 0;

    FIELDS(GClanSupply, requiredDogtags, minUserDogtags, clanXpReward, chest)
};

// Times are in seconds.
struct GClanConfig : GData {
    float supplyDropCooldown = 0;
    float supplyDropDuration = 0;
    float supplyLockDuration = 0;
    std::vector<ClanLevelDef> levels;
    std::vector<GClanSupply> supplies;

    FIELDS_FROM(GClanConfig, GData, supplyDropCooldown, supplyDropDuration, supplyLockDuration, levels, supplies)
};

struct BadgeSymbolEntry {
    std::string BadgeSymbol;

    FIELDS(BadgeSymbolEntry, BadgeSymbol)
};

struct BadgeFrameEntry {
    std::string BadgeFrame;

    FIELDS(BadgeFrameEntry, BadgeFrame)
};

struct GClanLevel : GData {
    int maxMembers = 0;
    int maxSupplyDrops = 0;
    std::vector<BadgeSymbolEntry> badgeSymbols;
    std::vector<BadgeFrameEntry> badgeFrames;

    FIELDS_FROM(GClanLevel, GData, maxMembers, maxSupplyDrops, badgeSymbols, badgeFrames)
};

}  // namespace Korrund
