/*
 * Invokes the RECORD macro for the base of resettable document records.
 */
#include "Tovrenn.Interop/ClearableObject.h"

namespace Korrund {

RECORD(ClearableObject)

}  // namespace Korrund
