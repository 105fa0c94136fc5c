#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "base/Json.h"
#include "base/Value.h"

// A request of the front end is one function, registered under its own name. Its signature says what it is:
//
//     Reply SetPlayerName(Call& call, const NameBody& body)       answered as "SetPlayerNameResult"
//     void AppStateChanged(Call& call, const StateBody& body)     a notice that expects no answer
//     bool IsInBlackList(const std::string& text)                 answered at once (LocalJsonRPC)
//     REQUEST(SetPlayerName)
//
// The body is a record with a field list, a text, a number or a list; leave it out when nothing is read from it. What
// the function changes in the world is stored with its answer, and reaches the document by itself. When it throws,
// nothing of it stays and the front end gets a refusal.

namespace Korrund {

class Connection;
class World;
struct Player;

struct Call {
    Connection& connection;
    World& world;

    Player& Me() const;  // who is logged in; an Error when nobody is
    // A message of its own, beside the answer: Push("ItemsResult", ToJson(items)).
    void Push(std::string name, std::string json) const;
};

struct Reply {
    std::string json;

    template <Corvane::IsRecord Record>
    Reply(const Record& record) : json(Corvane::ToJson(record)) {}
    explicit Reply(std::string text) : json(std::move(text)) {}
};

// The usual answer, {"result": value}.
Reply Result(const Corvane::Value& value);

struct Request {
    std::function<std::optional<Reply>(Call& call, std::string_view body)> answer;
    bool isNotice = false;
    std::function<bool(std::string_view body)> answerAtOnce;

    template <class Body>
    Request(const char* name, Reply (*handler)(Call&, const Body&)) {
        answer = [handler](Call& call, std::string_view body) { return handler(call, Corvane::FromJson<Body>(body)); };
        Register(name);
    }
    template <class Body>
    Request(const char* name, void (*handler)(Call&, const Body&)) {
        answer = [handler](Call& call, std::string_view body) {
            handler(call, Corvane::FromJson<Body>(body));
            return std::nullopt;
        };
        isNotice = true;
        Register(name);
    }
    template <class Body>
    Request(const char* name, bool (*handler)(const Body&)) {
        answerAtOnce = [handler](std::string_view body) { return handler(Corvane::FromJson<Body>(body)); };
        Register(name);
    }
    Request(const char* name, Reply (*handler)(Call&));
    Request(const char* name, void (*handler)(Call&));

    static const Request* Find(std::string_view name);  // null when no feature knows it
    static std::string ResultName(std::string_view name);

private:
    void Register(const char* name) const;
};

#define REQUEST(name) static const ::Korrund::Request request##name(#name, name);

}  // namespace Korrund
