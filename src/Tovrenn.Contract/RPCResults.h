#pragma once

#include <string>

#include "base/Fields.h"

namespace Korrund {

// The usual answer: "SUCCEED", or the identifier of an error.
struct RPCResponse {
    std::string result;
    FIELDS(RPCResponse, result)
};

struct IdRPCResponse : RPCResponse {
    std::string id;
    FIELDS_FROM(IdRPCResponse, RPCResponse, id)
};

// For requests that are answered with true. A refusal is false or, as with all others, the identifier of an error.
struct RPCBoolResult {
    Corvane::RawJson result;
    FIELDS(RPCBoolResult, result)

    bool Succeeded() const { return result.text == "true"; }
};

struct RPCErrorResult : RPCBoolResult {
    std::string error;  // its identifier, when the request didn't succeed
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
    std::string editor;  // who edited
    std::string msg;     // identifier of the chat message
    std::string text;    // the new one
    FIELDS(ChatMessageUpdate, editor, msg, text)
};

}  // namespace Korrund
