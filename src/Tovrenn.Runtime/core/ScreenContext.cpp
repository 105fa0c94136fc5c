/*
 * Turns a missing session into an Error instead of a null dereference.
 */
#include "Tovrenn.Runtime/core/ScreenContext.h"

#include "base/Error.h"

namespace Korrund {

ISession& ScreenContext::Session() const {
    if (!session_) throw Error("This screen was opened without a session");
    return *session_;
}

}  // namespace Korrund
