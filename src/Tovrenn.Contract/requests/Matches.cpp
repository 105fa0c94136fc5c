/*
 * Applies RECORD to the training, spectating, hero-order and team-message types.
 */
#include "Tovrenn.Contract/requests/Matches.h"

namespace Korrund {

RECORD(RequestTrainingBody)
RECORD(RequestSpectateBody)
RECORD(MatchRPCBody)
RECORD(MatchRPCResult)
RECORD(TeamRPCBody)

}  // namespace Korrund
