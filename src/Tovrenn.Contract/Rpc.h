#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "Tovrenn.Contract/RPCResults.h"
#include "base/Fields.h"

// What the front end may ask of the servers, and what they tell it unasked. Each is declared once, in the header of its
// feature in requests/, and both sides are compiled against that:
//
//     namespace Requests {
//     inline constexpr Rpc<EditProfileBody> EditProfile{{.name = "EditProfile", .success = "Success"}};
//     }
//
// Tovrenn.Interop/Send.h sends it, clientdll/Request.h answers it. A body or an answer is a record with a field list, a
// text, a number or a list. An optional member of a body that has no value is left out.

namespace Korrund {

struct NoBody {
    FIELDS(NoBody)
};

// The blanks in the text of a body, for the requests that have always been written in a way of their own.
struct Blanks {
    std::string_view first = "";  // behind the opening bracket
    std::string_view afterColon = " ";
    std::string_view last = "";  // before the closing bracket
    std::string_view afterComma = " ";
};
inline constexpr Blanks CompactJson{.afterColon = "", .afterComma = ""};

// What the servers answer as `result` to a request that they can't make sense of.
inline constexpr std::string_view GeneralRefusal = "FAILED";

struct RpcTerms {
    std::string_view name;
    // The `result` of an answer that says yes: a word, "true" or a number. Without one, every answer says yes but the
    // general refusal.
    std::optional<std::string_view> success = "SUCCEED";
    bool anyCase = false;        // of that word
    bool allowMultiple = false;  // it is sent although another of its name still waits for its answer
    bool isQuiet = false;  // no alert tells of a refusal: the player hasn't asked for it, or the screen itself says it
    Blanks blanks = {};
};

// A request with an answer.
template <class BodyType, class AnswerType = RPCResponse>
struct Rpc : RpcTerms {
    using Body = BodyType;
    using Answer = AnswerType;
};

// A request without an answer: what comes of it is seen in the document, in a state or in a push. A refusal is pushed
// as "RequestRefused".
template <class BodyType>
struct RpcNotice {
    using Body = BodyType;
    std::string_view name;
    std::string_view refusedAs = {};  // a push of its own that follows
    bool isQuiet = false;             // as in RpcTerms
    Blanks blanks = {};
};

// A question that the library answers itself, at once, with yes or no.
template <class BodyType>
struct RpcQuestion {
    using Body = BodyType;
    std::string_view name;
};

// A message of the servers that answers no request.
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

// An answer is named as its request with "Result" behind, but for three.
std::string ResultNameOf(std::string_view request);
std::string_view RequestNameOf(std::string_view result);  // empty when no request is answered so

std::string BodyText(const Corvane::Type& type, const void* body, const Blanks& blanks);

template <class Body>
std::string BodyText(const Body& body, const Blanks& blanks = {}) {
    return BodyText(*Corvane::TypeOf<Body>(), &body, blanks);
}

// The identifier of the error when the answer says no. Throws an Error when it is no JSON, or lacks its `result`.
std::optional<std::string> RefusalIn(const RpcTerms& request, std::string_view answer);

}  // namespace Korrund
