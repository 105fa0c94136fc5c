/*
 * Changes or removes the account of the calling player. Names and profiles are checked first and
 * written to the document of call.Me() afterwards, so a refused request leaves them as they were.
 * A later change of name is paid for in gems. Deletion checks the player's clan, logs the
 * connection out and removes the user last.
 */
#include <algorithm>

#include "Tovrenn.Contract/ClanRules.h"
#include "Tovrenn.Contract/Country.h"
#include "Tovrenn.Contract/requests/Account.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "clientdll/Connection.h"
#include "clientdll/ForbiddenWords.h"
#include "clientdll/Player.h"
#include "clientdll/Request.h"
#include "clientdll/User.h"
#include "clientdll/World.h"
#include "clientdll/clans/Members.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/population/LookUp.h"

namespace Korrund {
namespace {

constexpr std::size_t LongestTrackingData = 8192;  // bytes

// The first name is free.
Reply<> SetPlayerName(Call& call, const SetPlayerNameBody& body) {
    const std::string name = CleanText(body.name);
    // The limits are inclusive and apply to the cleaned name: a length of 2 is too short, 3 and 16
    // pass, 17 is too long.
    const int length = Utf16Length(name);
    if (length == 0) return Refused("ERROR_NAME_EMPTY");
    if (length < 3) return Refused("ERROR_NAME_SHORT");
    if (length > 16) return Refused("ERROR_NAME_LONG");
    if (!IsValidMessage(name, false, HasForbiddenWord)) return Refused("ERROR_NAME_FORBIDDEN");
    Player& me = call.Me();
    // Sending the current name again costs nothing.
    if (!me.document.name.empty() && me.document.name != name) {
        const int price = StaticDataManager::GetInitialTransaction()->nameChangePrice;
        if (me.document.gems < price) return Refused("ERROR_NAME_PRICE");
        // Gems are taken only after the last refusal, so a rejected name is free.
        Take(call.world, me, StaticDataManager::GemsId, price);
    }
    me.document.name = name;
    return Accepted();
}
REQUEST(SetPlayerName)

bool IsInBlackList(const std::string& text) {
    return HasForbiddenWord(text);
}
REQUEST(IsInBlackList)

Reply<> EditProfile(Call& call, const EditProfileBody& body) {
    PlayerDoc& me = call.Me().document;
    // The request names an avatar by its asset, while the document holds item ids, so each owned
    // id is looked up. An id without a GItem doesn't match.
    const bool isOwned = std::ranges::any_of(me.avatars, [&](const AvatarData& avatar) {
        const GItem* item = StaticDataManager::GetEntityComponent<GItem>(avatar.id);
        return item && item->assetId == body.avatar;
    });
    // The result of ParseEnum isn't used; the country is preset to Any, and Any is refused below.
    Country country = Country::Any;
    ParseEnum(body.country, country);
    const GInitialTransaction& economy = *StaticDataManager::GetInitialTransaction();
    const bool isOfTheBeta =
        me.created < economy.betaEndDate && std::ranges::count(economy.BetaAvatars, body.avatar, &GAvatar::Avatar);
    if (!(isOwned || isOfTheBeta) || country == Country::Any) return Refused();
    me.profile->avatar = body.avatar;
    me.profile->country = body.country;
    return Accepted();
}
REQUEST(EditProfile)

// The player has read the news of that version.
void ConfirmUsrVS(Call& call, const ConfirmUsrVSBody& body) {
    call.Me().document.usrvs = body.vs;
}
REQUEST(ConfirmUsrVS)

void SetTrackingData(Call& call, const RawJson& data) {
    // Exactly 8192 bytes still pass. Longer data is refused before the assignment, so the earlier
    // data stays.
    if (data.text.size() > LongestTrackingData) throw Refusal("the tracking data is too long");
    call.Me().tracking = data.text;
}
REQUEST(SetTrackingData)

// The game was paused or resumed. The connection stays open.
void AppStateChanged(Call&) {}
REQUEST(AppStateChanged)

// Deletes the player's account with all its data; the front end then shows a farewell. The only leader of a clan has to
// name another one first.
Reply<RPCBoolResult> DeleteMe(Call& call) {
    // These are copies, because the player's document must not be needed any more once the user is
    // removed.
    const std::string user = call.Me().document.loginid, dbid = call.Me().document.dbid;
    const Belonging place = BelongingOf(call.world, dbid);
    if (place.clan && !CanLeaveClan(LookUpClan(call.world, place.ClanId())->members, dbid))
        return RPCBoolResult{{"false"}};
    call.Phone().LogOut();
    RemoveUser(call.world, user);
    return Accepted();
}
REQUEST(DeleteMe)

}  // namespace
}  // namespace Korrund
