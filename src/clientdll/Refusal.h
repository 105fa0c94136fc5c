#pragma once

#include "base/Error.h"

namespace Korrund {

// The rules say no: too little gold, no such slot. Nothing of the request stays and its sender gets its failure
// answer; unlike other errors it is nobody's fault, and no warning.
class Refusal : public Corvane::Error {
public:
    using Error::Error;
};

}  // namespace Korrund
