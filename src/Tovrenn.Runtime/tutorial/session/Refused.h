#pragma once

#include "base/Error.h"

// Ends the declaration of a manager's function that needs the servers. No screen of the tutorial calls these functions.
#define REFUSED                                                              \
    override {                                                               \
        throw Corvane::Error("The method or operation is not implemented."); \
    }
