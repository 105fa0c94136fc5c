#pragma once

#include <string>

#include "base/Fields.h"

namespace Korrund {

// The usual result: "SUCCEED", or an error identifier.
struct RPCResponse {
    std::string result;
    FIELDS(RPCResponse, result)
};

struct IdRPCResponse : RPCResponse {
    std::string id;
    FIELDS_FROM(IdRPCResponse, RPCResponse, id)
};

// The result of requests that succeed with true. A refusal is false or, as with all others, an error identifier.
struct RPCBoolResult {
    RawJson result;
    FIELDS(RPCBoolResult, result)

    bool Succeeded() const { return result.text == "true"; }
};

struct RPCErrorResult : RPCBoolResult {
    std::string error;  // the error identifier, if the request was refused
    FIELDS_FROM(RPCErrorResult, RPCBoolResult, error)
};

// Pushed as "updatechatreact".
struct ChatReactionUpdate {
    std::string member;  // the clan member who reacted
    std::string msg;     // identifier of the chat message
    std::string id;      // identifier of the reaction
    FIELDS(ChatReactionUpdate, member, msg, id)
};

// Pushed as "updatechatmsg".
struct ChatMessageUpdate {
    std::string editor;  // the member who edited the message
    std::string msg;     // identifier of the chat message
    std::string text;    // the new text
    FIELDS(ChatMessageUpdate, editor, msg, text)
};

}  // namespace Korrund
