#include "Tovrenn.Interop/RPCAttribute.h"

#include "base/Error.h"

namespace Korrund {
namespace {

constinit const RPCAttribute* firstHandler = nullptr;  // constinit: must be ready before the first static registration

}  // namespace

RPCAttribute::RPCAttribute(std::string_view command, CallbackSimple callback)
    : RPCAttribute(command, [callback](const std::string&) { callback(); }) {}

RPCAttribute::RPCAttribute(std::string_view command, Callback callback)
    : command_(command), callback_(std::move(callback)), next_(firstHandler) {
    if (Find(command)) throw Error("two functions handle " + std::string(command));
    firstHandler = this;
}

const RPCAttribute* RPCAttribute::Find(std::string_view command) {
    for (const RPCAttribute* handler = firstHandler; handler; handler = handler->next_)
        if (handler->command_ == command) return handler;
    return nullptr;
}

}  // namespace Korrund
