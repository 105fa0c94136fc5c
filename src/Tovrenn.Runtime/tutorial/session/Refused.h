#pragma once

#include "base/Error.h"

// Ends the declaration of a manager's operation that there is no doing without the servers. No screen of the tutorial
// leads to one.
#define REFUSED                                                              \
    override {                                                               \
        throw Corvane::Error("The method or operation is not implemented."); \
    }
