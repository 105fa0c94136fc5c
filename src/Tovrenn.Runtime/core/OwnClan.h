#pragma once

#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/core/ISession.h"

// The player's clan as the document has it, also while he has only applied. Null without a clan. The pointer is valid
// until the next frame.

namespace Korrund {

inline const ClanData* OwnClan(ISession& session) {
    const ClanStatusData* status = session.clanManager()->GetClan();
    return status && status->data && status->data->clan ? &*status->data : nullptr;
}

inline const ClanProfilData* OwnClanProfile(ISession& session) {
    const ClanData* clan = OwnClan(session);
    return clan ? &*clan->clan : nullptr;
}

}  // namespace Korrund
