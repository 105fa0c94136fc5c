#include "Tovrenn.Runtime/lobby/managers/LinkRequests.h"

#include <algorithm>

#include "FirebaseWrapper.Runtime/LinkAttribute.h"
#include "Tovrenn.Contract/requests/Matches.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"

namespace Korrund {

LinkRequests& LinkRequests::Get() {
    return KeptForTheRun<LinkRequests>();
}

namespace {

// For routes with one parameter. A link may contain a number where a text is expected.
std::optional<std::string> OnlyParameter(const Params& parameters) {
    if (parameters.Empty() || parameters.begin()->second.IsNull()) return std::nullopt;
    const Value& value = parameters.begin()->second;
    const auto* text = std::get_if<std::string>(&value);
    return text ? *text : ToJson(value);
}

template <LinkRequests::ToShow LinkRequests::*kind>
void KeepToShow(const Params& parameters) {
    const std::optional<std::string> target = OnlyParameter(parameters);
    if (!target) return;
    LinkRequests::ToShow& toShow = LinkRequests::Get().*kind;
    toShow.target = *target;
    toShow.onRequest();
}

void AddFriend(const Params& parameters) {
    LinkRequests& links = LinkRequests::Get();
    const std::optional<std::string> invitation = OnlyParameter(parameters);
    if (!invitation || std::ranges::count(links.pendingInvites, *invitation) > 0) return;
    links.pendingInvites.push_back(*invitation);
    links.onFriendInvite();
}

// Sent at once and unchecked: the servers validate it.
void RequestSpectate(const Params& parameters) {
    RPCManager::SendRPC(std::string(Requests::RequestSpectate.name), parameters);
}

const LinkAttribute linkRoutes[] = {
    {"addfriend", {"inviteId"}, AddFriend},
    {"spectate",
     {"deep_link_value", "type", "id", "instance", "srvguid", "minmedals", "maxmedals", "pvponly"},
     RequestSpectate},
    {"clan", {"id"}, KeepToShow<&LinkRequests::clanProfil>},
    {"promo", {"code"}, KeepToShow<&LinkRequests::promoCode>},
    {"player", {"id"}, KeepToShow<&LinkRequests::playerProfil>},
    {"deck", {"deck"}, KeepToShow<&LinkRequests::deck>},
};

}  // namespace
}  // namespace Korrund
