#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "Tovrenn.Interop/TrackedRequest.h"
#include "base/Signal.h"
#include "base/Value.h"

namespace Korrund {

struct RefusedRequest;

// A request to the game servers that waits for its answer.
struct RPCRequest : std::enable_shared_from_this<RPCRequest> {
    std::string rpc;   // its name
    std::string data;  // its JSON body
    std::function<void(const std::string& json)> callback;
    std::function<void()> onForgotten;  // when its queue is cleared; may be empty
    std::string requestId;              // for whoever asked; the answer is matched by name and order alone
    double RequestTime = 0;             // TrackedRequest::RealTime() when it was sent
    std::unique_ptr<TrackedRequest> trace;
    bool IsCompleted = false;  // or cancelled

    void Complete();
    void Cancel();
};

// Every request to the game servers goes through here, and every answer and push comes back through here. Requests and
// answers have no numbers: the first answer of a name belongs to the oldest request of that name.
//
// This is the road itself, with names and bodies as texts. Features use Send.h.
class RPCManager {
public:
    using Callback = std::function<void(const std::string& json)>;

    // False when the library refuses, or when a request of that name is still pending and `allowMultiple` isn't set;
    // the callback then isn't called. A request without a callback never waits for another.
    static bool SendRPC(const std::string& rpcName, const std::string& jsonData, Callback callback = nullptr,
                        bool allowMultiple = false, const std::string& requestId = {});
    static bool SendRPC(const std::string& rpcName, const Corvane::Params& data, Callback callback = nullptr,
                        bool allowMultiple = false, const std::string& requestId = {});
    static bool SendRequest(const std::shared_ptr<RPCRequest>& request, bool allowMultiple);
    static bool IsPending(std::string_view rpcName);

    static bool SendJsonRPC(const std::string& rpcName, const std::string& jsonData);   // expects no answer
    static bool LocalJsonRPC(const std::string& rpcName, const std::string& jsonData);  // answered at once

    // `input` as it stands between the quotes of a JSON text.
    static std::string EscapeString(std::string_view input);

    // Forget what is pending: no callback is called.
    static void ClearQueueForRPC(const std::string& rpcName);
    static void ClearAllQueues();

    static Corvane::Signal<const RPCRequest&>& onRPCWait();             // the pending request that held a new one up
    static Corvane::Signal<const std::string&>& onNotFoundRpcResult();  // the name of a result that nobody handled

    // A request that the player has made comes to nothing, for whatever reason. It is told before the request's own
    // callback, and also when its sender is gone.
    static Corvane::Signal<const RefusedRequest&>& onRefused();

    static void Init();  // the first use of anything above does it too

    // What the library calls with each result and push (see RPCAttribute.h for handling a push). True when it was for
    // somebody.
    static bool OnReciveJsonRPC(const std::string& rpcName, const std::string& jsonData);
    static bool TryCallRPCResultFunction(const std::string& rpc, const std::string& json);

    static void Reset();  // for tests
};

}  // namespace Korrund
