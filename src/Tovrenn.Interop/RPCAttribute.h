#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "Tovrenn.Contract/Rpc.h"
#include "base/Json.h"

namespace Korrund {

// Handles a push, or a result that belongs to no request. It stands beside its function and registers itself:
//
//     static const RPCAttribute pushMessage(Pushes::PushMessage, OnPushMessage);
//
// The function takes the payload or nothing. If it is registered by a mere name, it takes the JSON text.
class RPCAttribute {
public:
    using Callback = std::function<void(const std::string& json)>;
    using CallbackSimple = void (*)();

    RPCAttribute(std::string_view command, Callback callback);
    RPCAttribute(std::string_view command, CallbackSimple callback);
    RPCAttribute(const RpcPush<>& push, CallbackSimple callback) : RPCAttribute(push.name, callback) {}
    template <class Payload>
    RPCAttribute(const RpcPush<Payload>& push, void (*callback)(const Payload&))
        : RPCAttribute(push.name, [callback](const std::string& json) { callback(FromJson<Payload>(json)); }) {}

    static const RPCAttribute* Find(std::string_view command);  // null when there is no handler
    void Call(const std::string& json) const { callback_(json); }

private:
    std::string_view command_;
    Callback callback_;
    const RPCAttribute* next_;
};

}  // namespace Korrund
