/*
 * Expands RECORD for the deployment records, PositionData ahead of the record that holds it.
 */
#include "Tovrenn.StaticData/Deployments.h"

namespace Korrund {

RECORD(GMatchDeployBehaviour)
RECORD(GMatchDeploySingleLine)
RECORD(GMatchDeploySinglePoint)
RECORD(GMatchDeployMultiArea::PositionData)
RECORD(GMatchDeployMultiArea)

}  // namespace Korrund
