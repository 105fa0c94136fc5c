#pragma once

#include <string_view>
#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"
#include "base/Value.h"

// How the player stands with his clan, as the page tells it.

namespace Korrund {

ENUM(EClanStatus, InClan, NoClan, WaitingApproval, WaitingData, Ftue)
ENUM(EClanChestStatus, active, inactive, locked)

// Null unless the servers have linked the player to a clan, and told of it.
const ClanData* JoinedClan(const ClanStatusData* status);

struct ClanChestState {
    EClanChestStatus status = EClanChestStatus::locked;
    Corvane::Time until;  // the end of that status
    // Of an active one:
    bool isEligible = false;
    int level = 0, maxLevel = 0;  // from 1
    int skulls = 0, skullMin = 0, skullMax = 0;
};
// The clan must have a `supply`.
ClanChestState ChestStateOf(const ClanProfilData& clan, const ClanMemberData& player, Corvane::Time now);

// Why the chest is closed to him: a row of the table "gui". None when he has given enough.
struct ClanChestHint {
    std::string textId;
    std::vector<Corvane::Value> args{};
};
std::optional<ClanChestHint> ChestHintFor(const ClanProfilData& clan, const ClanMemberData& player, Corvane::Time now);

struct ClanTotals {
    int total = 0, online = 0;  // of the valid members, as the medals
    int pending = 0;            // all others; only an owner or an admin is told
    int medals = 0;
};
// The player's own medals are newer than those in his member's record.
ClanTotals TotalsOf(const ClanData& clan, const ClanMemberData& player, int playerMedals);

bool IsClanAdmin(const ClanMemberData& member);

}  // namespace Korrund
