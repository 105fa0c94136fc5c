#pragma once

#include "base/Fields.h"

namespace Korrund {

struct TimestampData {
    double epoch_time = 0;  // seconds since 1970 UTC
    FIELDS(TimestampData, epoch_time)
};

}  // namespace Korrund
