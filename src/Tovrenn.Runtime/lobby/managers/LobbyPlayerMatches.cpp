/*
 * Sends the requests that put the player into a match or let them watch one. The spectate variants
 * differ only in the body they fill; all of them go through Spectate, which stores the body as the
 * last request before sending it. ContinueSpectate sends that stored request, so it can also be
 * called later to repeat it, and ShouldContinueSpectate tells whether the stored kind is suited to
 * that.
 */
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/RequestedMatchType.h"
#include "Tovrenn.Runtime/lobby/managers/LobbyPlayer.h"
#include "base/TypeName.h"

namespace Korrund {
namespace {

RequestSpectateBody Spectating(std::string type, std::optional<std::string> id = {}) {
    RequestSpectateBody body;
    body.type = std::move(type);
    body.id = std::move(id);
    return body;
}

// typeid is applied to the object, not the pointer, so this names the concrete view class and not
// IView. The text is empty when no view is active.
std::string ActiveViewType() {
    const IView* view = PluginManager::Instance()->gameInitialization->viewManager->ActiveView().Get();
    return view ? std::string(TypeName(typeid(*view))) : "";
}

}  // namespace

bool LobbyPlayer::PlayRankedMatch() {
    SetRequestedMatchType(ERequestedMatchType::Ranking);
    return NATIVE(PlayMatch)();
}

bool LobbyPlayer::StartAIMatch() {
    return Send(Requests::OptInKiMatch);
}

bool LobbyPlayer::RequestRank2Vs2() {
    return Send(Requests::Request2Vs2);
}

void LobbyPlayer::StartTraining(std::uint64_t heroId, std::uint32_t skinId, int difficultyIndex, Done callback) {
    RequestTrainingBody body;
    body.diff = difficultyIndex;
    // An id of 0 means no choice: the field is then left as the new body had it.
    if (heroId != 0) body.hero = heroId;
    if (skinId != 0) body.skin = skinId;
    SetRequestedMatchType(ERequestedMatchType::Training);
    sender_.Try(Requests::RequestTraining, body, std::move(callback));
}

bool LobbyPlayer::SpectateMatches(int minMedals, int maxMedals) {
    RequestSpectateBody body = Spectating("Random");
    // A bound of 0 or less isn't set. With 0 and 3000, only maxmedals is filled in.
    if (minMedals > 0) body.minmedals = minMedals;
    if (maxMedals > 0) body.maxmedals = maxMedals;
    body.pvponly = true;
    return Spectate(std::move(body));
}

bool LobbyPlayer::SpectateMatch(std::uint64_t instanceId, const std::string& srvguid) {
    RequestSpectateBody body = Spectating("Match");
    body.instance = instanceId;
    body.srvguid = srvguid;
    // Read before the request goes out, so it names the view from which spectating was asked for.
    lastSpectateViewType_ = ActiveViewType();
    return Spectate(std::move(body));
}

bool LobbyPlayer::SpectatePlayer(const std::string& playerId) {
    return Spectate(Spectating("Player", playerId));
}

bool LobbyPlayer::SpectateClan(const std::string& clanId) {
    return Spectate(Spectating("Clan", clanId));
}

bool LobbyPlayer::Spectate(RequestSpectateBody body) {
    SetRequestedMatchType(ERequestedMatchType::Spectate);
    // Must come before the next line, which moves the body away.
    lastSpectateData_ = ParamsFromJson(BodyText(body));
    lastSpectate_ = std::move(body);
    return ContinueSpectate();
}

bool LobbyPlayer::ContinueSpectate() {
    // False, with nothing sent, until a first Spectate has stored a request.
    return lastSpectate_ && Send(Requests::RequestSpectate, *lastSpectate_);
}

bool LobbyPlayer::ShouldContinueSpectate() {
    // A "Match" request is tied to one instance, while the other kinds name none and can be sent
    // again for another match.
    return lastSpectate_ && lastSpectate_->type != "Match";
}

}  // namespace Korrund
