/*
 * Handles what a phone sends around and during a match: taking bots, searching a ranked 2vs2,
 * starting a training, and steering the hero or writing to the partner. The first three work on
 * the phone's search or prepare a match, while MatchRPC and TeamRPC need the phone's running match
 * and do nothing without one.
 */
#include "Tovrenn.Contract/requests/Matches.h"

#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Base64.h"
#include "clientdll/Connection.h"
#include "clientdll/Request.h"
#include "clientdll/World.h"
#include "clientdll/economy/Collection.h"
#include "clientdll/match/Contestants.h"
#include "clientdll/match/MatchSearch.h"
#include "clientdll/match/Matches.h"
#include "clientdll/match/PhoneMatch.h"

namespace Korrund {
namespace {

// Measured on the Base64 text as it arrives, so 256 characters carry at most 192 bytes.
constexpr std::size_t LongestTeamMessage = 256;  // characters; a full hand over the field takes 32

// The player accepts a bot instead of waiting longer.
void OptInKiMatch(Call& call) {
    TakeBots(call.Phone());
}
REQUEST(OptInKiMatch)

void Request2Vs2(Call& call) {
    Require(SearchMatch(call.Phone(), {EMatchType::Ranked2vs2}), "PlayerBusy");
}
REQUEST(Request2Vs2)

Reply<> RequestTraining(Call& call, const RequestTrainingBody& body) {
    // Every hero can be tried in each of his skins, owned or not.
    const EntityId hero = body.hero.value_or(0), skinId = body.skin.value_or(0);
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(hero);
    const auto* skin = StaticDataManager::GetEntityComponent<GCardSkin>(skinId);
    // Hero 0 means that none was named, which is allowed; a named one has to be a card that is a
    // hero.
    if (IsSet(hero) && (!card || !IsHero(*card))) return Refused();
    Contestant me = MakeContestant(call.world, call.Me(), hero);
    // Compared with the first card of the finished deck, not with the requested hero, so that a
    // skin is also checked when no hero was named.
    if (IsSet(skinId) && (!skin || skin->card != me.deck[0].id)) return Refused();
    if (IsSet(skinId)) me.data.skinId = skinId;
    // The contestant and the difficulty are captured as copies, so the function doesn't depend on
    // this call's local variables when it runs. The skin must therefore be set before this line.
    const bool isAccepted = PrepareMatch(call.Phone(), [&world = call.world, me, difficulty = body.diff] {
        StartMatch(world, {{EMatchType::Training}, {{{me}, {MakeTrainer(world, difficulty, me)}}}});
    });
    if (!isAccepted) return Refused();
    return Accepted();
}
REQUEST(RequestTraining)

Reply<MatchRPCResult> MatchRPC(Call& call, const MatchRPCBody& body) {
    PhoneMatch* match = call.Phone().match.get();
    if (match && body.rpc == MatchRPCBody::Move && body.posx && body.posy)
        return MatchRPCResult{match->MoveHero({*body.posx, *body.posy})};
    // A move that lacks a coordinate also ends here and yields false, because its rpc isn't
    // Attack.
    return MatchRPCResult{match && body.rpc == MatchRPCBody::Attack && body.id && match->AttackWithHero(*body.id)};
}
REQUEST(MatchRPC)

void TeamRPC(Call& call, const TeamRPCBody& body) {
    PhoneMatch* match = call.Phone().match.get();
    // A text that is too long or no Base64 is dropped without an answer; a valid one is passed on
    // still encoded.
    if (match && body.msg.size() <= LongestTeamMessage && DecodeBase64(body.msg)) match->TellPartner(body.msg);
}
REQUEST(TeamRPC)

}  // namespace
}  // namespace Korrund
