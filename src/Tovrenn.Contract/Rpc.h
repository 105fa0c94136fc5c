#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Tovrenn.Contract/RPCResults.h"
#include "base/Fields.h"

// Requests of the front end, and messages that the servers send unasked. Each is declared once, in the header of its
// feature in requests/, and both sides are compiled against that:
//
//     namespace Requests {
//     inline constexpr Rpc<EditProfileBody> EditProfile{{.name = "EditProfile", .success = "Success"}};
//     }
//
// Tovrenn.Interop/Send.h sends a request, clientdll/Request.h handles it. A body or a result is a record with a field
// list, a text, a number or a list. An empty optional member of a body is left out.

namespace Korrund {

struct NoBody {
    FIELDS(NoBody)
};

// The blanks in the JSON text of a body. Some requests have always been written in a format of their own.
struct Blanks {
    std::string_view first = "";  // behind the opening bracket
    std::string_view afterColon = " ";
    std::string_view last = "";  // before the closing bracket
    std::string_view afterComma = " ";
    std::optional<std::string_view> afterFirstColon = {};  // if it differs from the others
};
inline constexpr Blanks CompactJson{.afterColon = "", .afterComma = ""};

// The `result` for a request that the servers can't read.
inline constexpr std::string_view GeneralRefusal = "FAILED";

struct RpcTerms {
    std::string_view name;
    // The `result` that means success: a word, "true" or a number. Without one, everything but the general refusal is a
    // success.
    std::optional<std::string_view> success = "SUCCEED";
    bool anyCase = false;        // the word may have any letter case
    bool allowMultiple = false;  // may be sent while another one of its name is pending
    bool isQuiet = false;        // a refusal shows no alert: the player has asked for nothing, or the screen reports it
    bool isAwaited = false;      // its screen stays as it is until the answer comes, so the player is told to wait
    Blanks blanks = {};
};

// A request with an answer.
template <class BodyType, class AnswerType = RPCResponse>
struct Rpc : RpcTerms {
    using Body = BodyType;
    using Answer = AnswerType;
};

// A request without an answer: its effect shows in the document, in a state or in a push. A refusal is pushed as
// "RequestRefused".
template <class BodyType>
struct RpcNotice {
    using Body = BodyType;
    std::string_view name;
    std::string_view refusedAs = {};  // another push that reports a refusal; empty: none
    bool isQuiet = false;             // as in RpcTerms
    Blanks blanks = {};
};

// A question that the library answers within the call, with true or false.
template <class BodyType>
struct RpcQuestion {
    using Body = BodyType;
    std::string_view name;
};

// A message that the servers send unasked.
template <class PayloadType = NoBody>
struct RpcPush {
    using Payload = PayloadType;
    std::string_view name;
};

struct RefusedRequest {
    std::string request;  // its name
    std::string result;   // the identifier of the error
    FIELDS(RefusedRequest, request, result)
};
namespace Pushes {
inline constexpr RpcPush<RefusedRequest> RequestRefused{"RequestRefused"};
}

// The name of a request's result: the request's name with "Result" appended, with three exceptions.
std::string ResultNameOf(std::string_view request);
std::string_view RequestNameOf(std::string_view result);  // empty when the name belongs to no result

std::string BodyText(const Type& type, const void* body, const Blanks& blanks);

template <class Body>
std::string BodyText(const Body& body, const Blanks& blanks = {}) {
    return BodyText(*TypeOf<Body>(), &body, blanks);
}

// The error identifier of a refusal; nothing after success. Throws an Error for invalid JSON or a missing `result`.
std::optional<std::string> RefusalIn(const RpcTerms& request, std::string_view answer);

}  // namespace Korrund
