/*
 * Keeps the requests by name and runs them for a phone or for a player without one. Run turns a
 * refusal, thrown or returned, into a response and an exception: the response is for the sender,
 * the exception makes the surrounding change be undone. ActAs supplies that change itself and
 * swallows the refusal.
 */
#include "clientdll/Request.h"

#include <map>

#include "Tovrenn.Contract/requests/Rewards.h"
#include "base/Error.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Connection.h"
#include "clientdll/Player.h"
#include "clientdll/Pushes.h"
#include "clientdll/World.h"

namespace Korrund {
namespace {

// The keys only view the names, so their characters must outlive the map. Its order makes All()
// return the requests sorted by name.
std::map<std::string_view, const Request*>& AllRequests() {
    static std::map<std::string_view, const Request*> requests;
    return requests;
}

}  // namespace

Response::Response(const Refused& refused) : json(ToJson(RPCResponse{refused.error})), isRefusal(true) {}

void Request::Register() const {
    if (!AllRequests().emplace(name, this).second) throw Error("two requests are called " + std::string(name));
}

const Request* Request::Find(std::string_view name) {
    const auto found = AllRequests().find(name);
    return found == AllRequests().end() ? nullptr : found->second;
}

std::vector<const Request*> Request::All() {
    std::vector<const Request*> all;
    for (const auto& [name, request] : AllRequests()) all.push_back(request);
    return all;
}

void Request::Run(Call& call, std::string_view body, std::optional<Response>& response) const {
    try {
        response = answer(call, body);
    } catch (const Refusal& refusal) {
        response = Response(refusal.identifier.empty() ? Refused() : Refused(refusal.identifier));
        // Thrown on after `response` is set, so that the caller can undo the change and still has
        // the answer.
        throw;
    }
    // A handler may return a refusal instead of throwing it; that must undo its changes as well.
    if (response && response->isRefusal) throw Refusal(response->json);
}

std::optional<Response> ActAs(World& world, const std::string& dbid, std::string_view name, std::string_view body) {
    const Request* request = Request::Find(name);
    // Questions set only answerAtOnce, so they count as unknown here.
    if (!request || !request->answer) throw Error("unknown request: " + std::string(name));
    Call call(world, dbid);
    // Done before the attempt, so a refusal doesn't undo it.
    CatchUpPlayer(world, call.Me());
    std::optional<Response> response;
    try {
        world.Attempt([&] { request->Run(call, body, response); });
    } catch (const Refusal&) {  // `response` holds the refusal
    }
    return response;
}

// --- the context of a request

Call::Call(Connection& phone) : world(phone.Servers()), phone_(&phone) {}

Player& Call::Me() const {
    if (Player* player = phone_ ? phone_->Me() : world.players.Find(player_)) return *player;
    throw Error("no player is logged in");
}

Connection& Call::Phone() const {
    if (!phone_) throw Refusal("this request needs a real phone");
    return *phone_;
}

void Call::Push(std::string name, std::string json) const {
    // Without a phone the push goes through PushTo, which stores nothing for inhabitants.
    phone_ ? phone_->Push(std::move(name), std::move(json)) : PushTo(world, player_, std::move(name), std::move(json));
}

void Call::Announce(const RewardResult& bundle) const {
    Push(Pushes::ItemsResult, {bundle});
}

}  // namespace Korrund
