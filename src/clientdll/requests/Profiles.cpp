/*
 * Answers questions about players' profiles, for phones and for the community pages. BasicProfile
 * builds short entries for a list of ids straight from the stored players. RequestProfile and
 * GetPlayer both go through LookUpPlayer and ProfileText, so a player's own profile and the public
 * page have the same JSON form.
 */
#include "Tovrenn.Contract/requests/Profiles.h"

#include <set>

#include "Tovrenn.Contract/requests/Account.h"
#include "clientdll/CommunityServer.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/clans/Members.h"
#include "clientdll/population/LookUp.h"

namespace Korrund {
namespace {

// Returns each existing player once.
Reply<ExtendedPlayerProfilResult> BasicProfile(Call& call, const RequestProfilesData& body) {
    ExtendedPlayerProfilResult found;
    found.result = "Success";
    std::set<std::string> told;
    for (const std::string& id : body.ids) {
        const Player* player = call.world.players.Peek(id);
        // The id is noted only if the player exists. For the ids a, x, a with x unknown, the
        // answer holds a single entry for a, and the result is still Success.
        if (!player || !told.insert(id).second) continue;
        const PlayerDoc& document = player->document;
        // A player without a stored profile is shown with a default one. The clan stays empty here
        // and is filled below if the phone asked for it and he has one.
        found.data.push_back({id, document.name, document.profile.value_or(ProfilData()), {}, player->violent});
        if (const Belonging belonging = BelongingOf(call.world, id); body.clan && belonging.IsValid())
            found.data.back().clan = ClanSummary::Of(belonging.clan->profile);
    }
    return found;
}
REQUEST(BasicProfile)

std::string ProfileText(const PublicPlayer& who) {
    // The inner braces fill the base part of PlayerProfilData, and the stats follow it. Designated
    // initializers must keep the order in which the fields are declared.
    return ToJson(PlayerProfilData{{.violent = who.violent,
                                    .name = who.name,
                                    .level = who.level,
                                    .medals = who.medals,
                                    .maxleagueid = who.maxleagueid,
                                    .cards = {who.cards.begin(), who.cards.end()},
                                    .heroes = who.heroes,
                                    .avatar = who.avatar,
                                    .web3avatar = who.web3avatar,
                                    .country = who.country,
                                    .clan = who.clan,
                                    .clanmember = who.clanmember},
                                   who.stats});
}

Reply<RawJson> RequestProfile(Call& call) {
    // The text is JSON already, hence RawJson. The value() throws if the lookup finds nobody,
    // whereas GetPlayer answers 404 for that.
    return RawJson{ProfileText(LookUpPlayer(call.world, call.Me().document.dbid).value())};
}
REQUEST(RequestProfile)

WebAnswer GetPlayer(World& world, const WebQuery& query) {
    const std::optional<PublicPlayer> player = LookUpPlayer(world, ValueIn(query, "id"));
    return player ? WebAnswer{200, ProfileText(*player)} : WebAnswer{404, "no such player"};
}
COMMUNITY_PAGE("/profile/getplayer", GetPlayer)

}  // namespace
}  // namespace Korrund
