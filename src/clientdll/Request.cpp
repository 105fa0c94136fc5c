#include "clientdll/Request.h"

#include <map>

#include "base/Error.h"

namespace Korrund {
namespace {

std::map<std::string, Request, std::less<>>& Requests() {
    static std::map<std::string, Request, std::less<>> requests;
    return requests;
}

}  // namespace

Reply Result(const Corvane::Value& value) {
    return Reply("{\"result\":" + ToJson(value) + "}");
}

Request::Request(const char* name, Reply (*handler)(Call&)) {
    answer = [handler](Call& call, std::string_view) { return handler(call); };
    Register(name);
}

Request::Request(const char* name, void (*handler)(Call&)) {
    answer = [handler](Call& call, std::string_view) {
        handler(call);
        return std::nullopt;
    };
    isNotice = true;
    Register(name);
}

void Request::Register(const char* name) const {
    if (!Requests().emplace(name, *this).second) throw Corvane::Error(std::string("two requests are called ") + name);
}

const Request* Request::Find(std::string_view name) {
    const auto found = Requests().find(name);
    return found == Requests().end() ? nullptr : &found->second;
}

std::string Request::ResultName(std::string_view name) {
    if (name == "DeleteMail") return "DelMailResult";
    if (name == "RequestProfile") return "ProfileResult";
    if (name == "RequestTraining") return "RequestMatchResult";
    return std::string(name) + "Result";
}

}  // namespace Korrund
