#pragma once

#include <string_view>
#include <vector>

#include "Tovrenn.Contract/ClanRecords.h"
#include "base/Value.h"

// The player's situation in his clan, as the page shows it.

namespace Korrund {

ENUM(EClanStatus, InClan, NoClan, WaitingApproval, WaitingData, Ftue)
ENUM(EClanChestStatus, active, inactive, locked)

// The player's clan. Null until the servers have linked him to one and sent its data.
const ClanData* JoinedClan(const ClanStatusData* status);

struct ClanChestState {
    EClanChestStatus status = EClanChestStatus::locked;
    Time until;  // time at which the status ends
    // The following fields are set for an active chest.
    bool isEligible = false;
    int level = 0, maxLevel = 0;  // from 1
    int skulls = 0, skullMin = 0, skullMax = 0;
};
// Requires that `clan` has a `supply`.
ClanChestState ChestStateOf(const ClanProfilData& clan, const ClanMemberData& player, Time now);

// The reason why the player can't open the chest, a row of the table "gui". Empty when he has contributed enough.
struct ClanChestHint {
    std::string textId;
    std::vector<Value> args{};
};
std::optional<ClanChestHint> ChestHintFor(const ClanProfilData& clan, const ClanMemberData& player, Time now);

struct ClanTotals {
    int total = 0, online = 0;  // of the valid members, as the medals are
    int pending = 0;            // applicants and all others; only set for an owner or admin
    int medals = 0;
};
// Uses `playerMedals` instead of the medals in the player's member record, which may be outdated.
ClanTotals TotalsOf(const ClanData& clan, const ClanMemberData& player, int playerMedals);

bool IsClanAdmin(const ClanMemberData& member);

}  // namespace Korrund
