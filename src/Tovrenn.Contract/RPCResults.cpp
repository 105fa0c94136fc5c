/*
 * Holds the RECORD lines of the request results and chat updates.
 */
#include "Tovrenn.Contract/RPCResults.h"

namespace Korrund {

RECORD(RPCResponse)
RECORD(IdRPCResponse)
RECORD(RPCBoolResult)
RECORD(RPCErrorResult)
RECORD(ChatReactionUpdate)
RECORD(ChatMessageUpdate)

}  // namespace Korrund
