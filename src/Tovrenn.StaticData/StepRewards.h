#pragma once

#include "Tovrenn.StaticData/Entity.h"

namespace Korrund {

// The rewards of a step of a pass or of a reward road: free ones, and those for players who have paid.
struct StepRewards {
    EntityId freeItem0 = 0;
    int freeCount0 = 0;
    EntityId freeItem1 = 0;
    int freeCount1 = 0;
    EntityId freeItem2 = 0;
    int freeCount2 = 0;
    EntityId paidItem0 = 0;
    int paidCount0 = 0;
    EntityId paidItem1 = 0;
    int paidCount1 = 0;
    EntityId paidItem2 = 0;
    int paidCount2 = 0;

    FIELDS(StepRewards, freeItem0, freeCount0, freeItem1, freeCount1, freeItem2, freeCount2, paidItem0, paidCount0,
           paidItem1, paidCount1, paidItem2, paidCount2)
};

}  // namespace Korrund
