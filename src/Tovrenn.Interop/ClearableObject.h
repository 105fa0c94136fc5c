#pragma once

#include "base/Fields.h"

namespace Korrund {

// Base of document records that the server can empty in place: one that is read from {} or with "clear": true has all
// members at their defaults afterwards.
struct ClearableObject {
    bool clear = false;
    FIELDS(ClearableObject, clear)

    template <class Record>
    static void AfterRead(Record& record, bool wasEmpty) {
        if (wasEmpty || record.clear) record = Record();
    }
};

}  // namespace Korrund
