#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "Tovrenn.Contract/Rpc.h"
#include "Tovrenn.Interop/TrackedRequest.h"
#include "base/Signal.h"
#include "base/Value.h"

namespace Korrund {

// A request to the game servers that waits for its result.
struct RPCRequest : std::enable_shared_from_this<RPCRequest> {
    std::string rpc;   // its name
    std::string data;  // its JSON body
    std::function<void(const std::string& json)> callback;
    std::function<void()> onForgotten;  // called when its queue is cleared; may be empty
    std::string requestId;              // for the caller only: results are matched by name and order
    bool isAwaited = false;             // as in RpcTerms
    double RequestTime = 0;             // TrackedRequest::RealTime() when it was sent
    std::unique_ptr<TrackedRequest> trace;
    bool IsCompleted = false;  // or cancelled

    void Complete();
    void Cancel();
};

// Sends every request to the game servers, and receives every result and push. Requests and results have no numbers:
// the first result of a name belongs to the oldest request of that name.
//
// This class works with names and JSON texts. Features use the typed functions of Send.h.
class RPCManager {
public:
    using Callback = std::function<void(const std::string& json)>;

    // Returns false, without calling the callback, when the library refuses, or when a request of that name is still
    // pending and `allowMultiple` isn't set. A request without a callback never waits for another.
    static bool SendRPC(const std::string& rpcName, const std::string& jsonData, Callback callback = nullptr,
                        bool allowMultiple = false, const std::string& requestId = {});
    static bool SendRPC(const std::string& rpcName, const Params& data, Callback callback = nullptr,
                        bool allowMultiple = false, const std::string& requestId = {});
    static bool SendRequest(const std::shared_ptr<RPCRequest>& request, bool allowMultiple);
    static bool IsPending(std::string_view rpcName);
    static bool IsAnyAwaited();  // a pending request for whose answer the player waits

    static bool SendJsonRPC(const std::string& rpcName, const std::string& jsonData);  // expects no answer
    // the result arrives within the call
    static bool LocalJsonRPC(const std::string& rpcName, const std::string& jsonData);

    // Escapes `input` for a JSON text, without quotes.
    static std::string EscapeString(std::string_view input);

    // Drop pending requests without calling their callbacks.
    static void ClearQueueForRPC(const std::string& rpcName);
    static void ClearAllQueues();

    static Signal<const RPCRequest&>& onRPCWait();  // sent with the pending request that blocks a new one
    // sent with the name of a result without a handler
    static Signal<const std::string&>& onNotFoundRpcResult();

    // Sent when a request of the player fails, for whatever reason: before the request's own callback, and also when
    // its sender is gone.
    static Signal<const RefusedRequest&>& onRefused();
    static void ReportRefusal(const RefusedRequest& refused);  // sends onRefused(), and keeps it for TakeRefusal()
    // Returns the last refusal once, for the screen that shows it to the player. It is kept while there is none.
    static std::optional<RefusedRequest> TakeRefusal();

    static void Init();  // called automatically by the first use of any function above

    // Called by the library with each result and push (for handling a push see RPCAttribute.h). Returns true when there
    // was a request or handler for it.
    static bool OnReciveJsonRPC(const std::string& rpcName, const std::string& jsonData);
    static bool TryCallRPCResultFunction(const std::string& rpc, const std::string& json);

    static void Reset();  // for tests
};

}  // namespace Korrund
