#include "clientdll/Request.h"

#include <map>

#include "base/Error.h"

namespace Korrund {
namespace {

std::map<std::string_view, const Request*>& Registered() {
    static std::map<std::string_view, const Request*> requests;
    return requests;
}

}  // namespace

Response::Response(const Refused& refused) : json(Corvane::ToJson(RPCResponse{refused.error})), isRefusal(true) {}

void Request::Register() const {
    if (!Registered().emplace(name, this).second) throw Corvane::Error("two requests are called " + std::string(name));
}

const Request* Request::Find(std::string_view name) {
    const auto found = Registered().find(name);
    return found == Registered().end() ? nullptr : found->second;
}

}  // namespace Korrund
