#pragma once

#include <string>
#include <string_view>

namespace Korrund {

// Handles a push, or a result that answers no request. It stands beside its function and registers itself:
//
//     static const RPCAttribute adRewarded("AdRewarded", OnAdRewarded);
//
// The function takes the JSON text or nothing.
class RPCAttribute {
public:
    using Callback = void (*)(const std::string& json);
    using CallbackSimple = void (*)();

    RPCAttribute(std::string_view command, Callback callback);
    RPCAttribute(std::string_view command, CallbackSimple callback);

    static const RPCAttribute* Find(std::string_view command);  // null when nobody handles it
    void Call(const std::string& json) const;

private:
    RPCAttribute(std::string_view command, Callback callback, CallbackSimple simple);

    std::string_view command_;
    Callback callback_;
    CallbackSimple simple_;
    const RPCAttribute* next_;
};

}  // namespace Korrund
