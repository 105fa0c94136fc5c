/*
 * Holds what a match knows about its players and spectators as plain records. The explicit
 * constructors fill them from the native library's structs, and FIELDS lists their members by
 * name. The name members keep the raw text, so screens have to go through the getters to get the
 * masked form.
 */
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "Tovrenn.StaticData/EntityId.h"
#include "base/Fields.h"

// Declared outside the namespace, where the native structs live; references to them need no more
// than this.
struct DllMatchPlayerData;
struct DllMatchSpectatorData;

namespace Korrund {

struct MatchPlayerData {
    std::string name;
    std::uint64_t owner = 0;
    std::uint32_t teamId = 0;
    // Links the player to his hero by objectId, not by the entity's number in the match.
    std::uint64_t titanObjId = 0;  // objectId of the hero
    EntityId aiId = 0;
    EntityId towerId = 0;  // tower skin
    bool isHuman = false;  // the player on this device
    bool isViolent = false;
    std::uint32_t medals = 0;
    std::string avatar;
    std::string country;
    std::string clanName;
    std::string clanBadgeFrameId;
    std::string clanBadgeSymbolId;
    std::string clanBadgeColorId;
    bool isClanViolent = false;
    // The size is fixed at nine; the native constructor copies exactly as many entries.
    std::array<EntityId, 9> cardPool{};
    std::uint32_t masteryLvl = 0;
    std::uint32_t level = 0;
    EntityId skinId = 0;
    std::uint32_t teamSlot = 0;

    MatchPlayerData() = default;
    explicit MatchPlayerData(const DllMatchPlayerData& native);

    // Displayed names: those of flagged players and clans are masked.
    std::string GetName() const;
    std::string GetClanName() const;

    // A new member has to be added here too, or the field list won't know it.
    FIELDS(MatchPlayerData, name, owner, teamId, titanObjId, aiId, towerId, isHuman, isViolent, medals, avatar, country,
           clanName, clanBadgeFrameId, clanBadgeSymbolId, clanBadgeColorId, isClanViolent, cardPool, masteryLvl, level,
           skinId, teamSlot)
};

struct MatchSpectatorData {
    std::string name;
    std::uint64_t owner = 0;
    bool isHuman = false;
    bool isViolent = false;

    MatchSpectatorData() = default;
    explicit MatchSpectatorData(const DllMatchSpectatorData& native);

    // Masks by isViolent alone; unlike for players, isHuman makes no exception.
    std::string GetName() const;

    FIELDS(MatchSpectatorData, name, owner, isHuman, isViolent)
};

}  // namespace Korrund
