#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "Tovrenn.Contract/Rpc.h"
#include "base/Json.h"
#include "clientdll/Refusal.h"

// A request of the front end is declared in Tovrenn.Contract/requests. Here one function of the same name answers it:
//
//     Reply<> SetPlayerName(Call& call, const SetPlayerNameBody& body)    an Rpc; Reply<Answer> for another answer
//     void ConfirmUsrVS(Call& call, const ConfirmUsrVSBody& body)         an RpcNotice
//     bool IsInBlackList(const std::string& text)                         an RpcQuestion
//     REQUEST(SetPlayerName)
//
// Leave the body out when nothing is read from it. What the function changes in the world is stored with its answer,
// and reaches the document by itself. When it refuses or throws, nothing of it stays, and the front end gets a refusal.

namespace Korrund {

class Connection;
class World;
struct Player;
struct RewardResult;

// The sender of a request: a phone, or a simulated player without one.
class Call {
public:
    explicit Call(Connection& phone);
    Call(World& world, std::string dbid) : world(world), player_(std::move(dbid)) {}

    World& world;

    Player& Me() const;         // throws an Error when nobody is logged in
    Connection& Phone() const;  // throws a Refusal for a player without a phone
    // Sends a push after the result: Push(Pushes::UnlockRewardFailed).
    template <class Payload>
    void Push(const RpcPush<Payload>& push, const std::type_identity_t<Payload>& payload = {}) const {
        Push(std::string(push.name), ToJson(payload));
    }
    void Push(std::string name, std::string json) const;
    // Reports the rewards that Give() has granted, as "ItemsResult". Call it last, and once.
    void Announce(const RewardResult& bundle) const;

private:
    Connection* phone_ = nullptr;
    std::string player_;  // the sender, when there is no phone
};

struct Accepted {};
struct Refused {
    explicit Refused(std::string_view error = GeneralRefusal) : error(error) {}
    std::string error;  // its identifier
};

// A result, ready to send.
struct Response {
    explicit Response(std::string json) : json(std::move(json)) {}
    explicit Response(const Refused& refused);
    std::string json;
    bool isRefusal = false;
};

// `return Accepted();`, `return Refused("ERROR_NAME_EMPTY");`, or the result itself. An empty `result` in it is
// replaced by the request's word for success.
template <class Answer = RPCResponse>
class Reply {
public:
    Reply(Accepted) {}
    Reply(Refused refused) : refused_(std::move(refused)) {}
    Reply(Answer answer) : answer_(std::move(answer)) {}

    Response To(const RpcTerms& request) && {
        if (refused_) return Response(*refused_);
        if constexpr (std::is_base_of_v<RPCResponse, Answer>) {
            if (answer_.result.empty()) answer_.result = request.success.value_or("");
        } else if constexpr (std::is_base_of_v<RPCBoolResult, Answer>) {
            if (answer_.result.text.empty()) answer_.result.text = "true";
        }
        Response response(ToJson(answer_));
        response.isRefusal = RefusalIn(request, response.json).has_value();
        return response;
    }

private:
    Answer answer_{};
    std::optional<Refused> refused_;
};

struct Request {
    std::string_view name;
    std::string_view refusedAs;  // for a notice: the push that reports a refusal
    bool isNotice = false, isQuiet = false;
    const Type* bodyType = nullptr;
    const RpcTerms* terms = nullptr;                                                   // set for requests with a result
    std::function<std::optional<Response>(Call& call, std::string_view body)> answer;  // returns nothing for a notice
    std::function<bool(std::string_view body)> answerAtOnce;

    template <class Body, class Answer, class... Read>
    Request(const Rpc<Body, Answer>& rpc, Reply<Answer> (*handler)(Call&, const Read&...))
        : name(rpc.name), bodyType(TypeOf<Body>()), terms(&rpc) {
        static_assert((std::is_same_v<Read, Body> && ...), "the request is declared with another body");
        answer = [&rpc, handler](Call& call, [[maybe_unused]] std::string_view body) {
            return handler(call, FromJson<Read>(body)...).To(rpc);
        };
        Register();
    }
    template <class Body, class... Read>
    Request(const RpcNotice<Body>& notice, void (*handler)(Call&, const Read&...))
        : name(notice.name),
          refusedAs(notice.refusedAs),
          isNotice(true),
          isQuiet(notice.isQuiet),
          bodyType(TypeOf<Body>()) {
        static_assert((std::is_same_v<Read, Body> && ...), "the request is declared with another body");
        answer = [handler](Call& call, [[maybe_unused]] std::string_view body) {
            handler(call, FromJson<Read>(body)...);
            return std::nullopt;
        };
        Register();
    }
    template <class Body>
    Request(const RpcQuestion<Body>& question, bool (*handler)(const Body&)) : name(question.name) {
        answerAtOnce = [handler](std::string_view body) { return handler(FromJson<Body>(body)); };
        Register();
    }

    static const Request* Find(std::string_view name);  // null for an unknown request
    static std::vector<const Request*> All();

    // Runs the request inside a change of the world. A refusal is thrown as a Refusal, so that the change is undone;
    // `response` is set in either case, unless another error is thrown or the request is a notice.
    void Run(Call& call, std::string_view body, std::optional<Response>& response) const;

private:
    void Register() const;
};

// Sends the request in a player's name, inside a change of the world and with the same checks as for a phone. Returns
// its result; nothing for an accepted notice. A refusal leaves the world as it was. An Error does so too, and is passed
// on to the caller.
std::optional<Response> ActAs(World& world, const std::string& dbid, std::string_view request, std::string_view body);

#define REQUEST(name) static const ::Korrund::Request request##name(::Korrund::Requests::name, name);

}  // namespace Korrund
