/*
 * Turns opened links into requests that other code can pick up later. linkRoutes names a handler
 * for each kind of link: friend invitations go to a list, the promo, clan, player and deck links
 * to one stored text each, and both raise a signal after storing. A match to watch isn't stored;
 * it is sent at once or after the login.
 */
#include "Tovrenn.Runtime/lobby/managers/LinkRequests.h"

#include <algorithm>

#include "FirebaseWrapper.Runtime/LinkAttribute.h"
#include "Tovrenn.Contract/requests/Matches.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Runtime/core/KeptForTheRun.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/core/RequestedMatchType.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Korrund {

void LinkRequests::ToShow::SetTarget(std::string_view target) {
    target_.Set(target);
    Preferences::Save();
}

LinkRequests::LinkRequests() {
    // An unreadable list is logged, and the game goes on with no invitations.
    try {
        pendingInvites_ = FromJson<std::vector<std::string>>(DeviceKeys::PendingInvites.Get());
    } catch (const Error& error) {
        LOG_ERROR(std::string("The stored invitations can't be read: ") + error.what());
    }
}

LinkRequests& LinkRequests::Get() {
    return KeptForTheRun<LinkRequests>();
}

void LinkRequests::AddInvite(const std::string& id) {
    // A link opened twice keeps one entry and raises no second signal.
    if (std::ranges::count(pendingInvites_, id) > 0) return;
    pendingInvites_.push_back(id);
    StoreInvites();
    // Raised after storing, so that a listener may already call RemoveInvite.
    onFriendInvite();
}

void LinkRequests::RemoveInvite(const std::string& id) {
    if (std::erase(pendingInvites_, id) > 0) StoreInvites();
}

void LinkRequests::StoreInvites() const {
    DeviceKeys::PendingInvites.Set(ToJson(pendingInvites_));
    Preferences::Save();
}

namespace {

// For routes with one parameter. A link may contain a number where a text is expected.
std::optional<std::string> OnlyParameter(const Params& parameters) {
    if (parameters.Empty() || parameters.begin()->second.IsNull()) return std::nullopt;
    const Value& value = parameters.begin()->second;
    const auto* text = std::get_if<std::string>(&value);
    // A number 42 becomes the text "42".
    return text ? *text : ToJson(value);
}

// The template argument picks the member to fill, so one function serves four routes.
template <LinkRequests::ToShow LinkRequests::*kind>
void KeepToShow(const Params& parameters) {
    const std::optional<std::string> target = OnlyParameter(parameters);
    if (!target) return;
    LinkRequests::ToShow& toShow = LinkRequests::Get().*kind;
    toShow.SetTarget(*target);
    toShow.onRequest();
}

void AddFriend(const Params& parameters) {
    if (const std::optional<std::string> invitation = OnlyParameter(parameters))
        LinkRequests::Get().AddInvite(*invitation);
}

// Sent unchecked: the servers validate it, and refuse it during a match. While the game is starting, it waits for the
// login.
void RequestSpectate(const Params& parameters) {
    // Copies the parameters, because it may run long after the link was opened.
    const auto send = [parameters] {
        if (!PluginManager::IsPlayerLoggedIn()) return false;
        AwaitLinkedMatch();
        RPCManager::SendRPC(std::string(Requests::RequestSpectate.name), parameters);
        return true;
    };
    Subscription& waiting = LinkRequests::Get().spectate;
    // A newer link replaces one that still waits for the login.
    waiting = {};
    if (send()) return;
    // Tries again at each change of state until the player is logged in, then drops the
    // subscription.
    waiting = PluginManager::OnDllStateChanged().Connect([send, &waiting](const std::string&) {
        if (send()) waiting = {};
    });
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
