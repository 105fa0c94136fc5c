#include "base/Error.h"
#include "clientdll/Callbacks.h"
#include "clientdll/Library.h"
#include "clientdll/Request.h"

using namespace Korrund;

DllFlag SendJsonRPC(const char* name, const char* json) {
    return Guarded([&] { return name && TheConnection().Send(name, json ? json : ""); });
}

DllFlag LocalJsonRPC(const char* name, const char* json) {
    return Guarded([&] {
        const Request* request = name ? Request::Find(name) : nullptr;
        if (!request || !request->answerAtOnce)
            throw Corvane::Error(std::string(name ? name : "") + ": the library can't answer this at once");
        return request->answerAtOnce(json ? json : "");
    });
}

REGISTER(SetReciveJsonRPCFunction, DllRpcCallback, receive)
