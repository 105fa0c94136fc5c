#include "Tovrenn.Interop/RPCAttribute.h"

#include "base/Error.h"

namespace Korrund {
namespace {

constinit const RPCAttribute* firstHandler = nullptr;  // ready before any handler registers itself

}  // namespace

RPCAttribute::RPCAttribute(std::string_view command, Callback callback) : RPCAttribute(command, callback, nullptr) {}
RPCAttribute::RPCAttribute(std::string_view command, CallbackSimple callback)
    : RPCAttribute(command, nullptr, callback) {}

RPCAttribute::RPCAttribute(std::string_view command, Callback callback, CallbackSimple simple)
    : command_(command), callback_(callback), simple_(simple), next_(firstHandler) {
    if (Find(command)) throw Corvane::Error("two functions handle " + std::string(command));
    firstHandler = this;
}

const RPCAttribute* RPCAttribute::Find(std::string_view command) {
    for (const RPCAttribute* handler = firstHandler; handler; handler = handler->next_)
        if (handler->command_ == command) return handler;
    return nullptr;
}

void RPCAttribute::Call(const std::string& json) const {
    callback_ ? callback_(json) : simple_();
}

}  // namespace Korrund
