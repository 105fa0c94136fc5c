/*
 * Expands RECORD for the basic records and finds tags by exact comparison, case included.
 */
#include "Tovrenn.StaticData/Entity.h"

namespace Korrund {

RECORD(DataType)
RECORD(EntityComponent)
RECORD(GTag)
RECORD(GData)
RECORD(Entity)

bool GData::HasTag(std::string_view tag) const {
    for (const GTag& one : Tags)
        if (one.Tag == tag) return true;
    return false;
}

}  // namespace Korrund
