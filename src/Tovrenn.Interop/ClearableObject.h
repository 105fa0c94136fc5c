#pragma once

#include "base/Fields.h"

namespace Korrund {

// Base of document records that the server can reset: reading {} or "clear": true sets all members to their defaults.
struct ClearableObject {
    bool clear = false;
    FIELDS(ClearableObject, clear)

    template <class Record>
    static void AfterRead(Record& record, bool wasEmpty) {
        if (wasEmpty || record.clear) record = Record();
    }
};

}  // namespace Korrund
