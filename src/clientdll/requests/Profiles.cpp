#include "Tovrenn.Contract/requests/Profiles.h"

#include <set>

#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/clans/Members.h"

namespace Korrund {
namespace {

// Of those who exist, each once.
Reply<ExtendedPlayerProfilResult> BasicProfile(Call& call, const RequestProfilesData& body) {
    ExtendedPlayerProfilResult found;
    found.result = "Success";
    std::set<std::string> told;
    for (const std::string& id : body.ids) {
        const Player* player = call.world.players.Peek(id);
        if (!player || !told.insert(id).second) continue;
        const PlayerDoc& document = player->document;
        found.data.push_back({id, document.name, document.profile.value_or(ProfilData()), {}, player->violent});
        if (const Belonging belonging = BelongingOf(call.world, id); body.clan && belonging.IsValid())
            found.data.back().clan = ClanSummary::Of(belonging.clan->profile);
    }
    return found;
}
REQUEST(BasicProfile)

}  // namespace
}  // namespace Korrund
