/*
 * Tells from MIREVALE_PLAYERS, at compile time, which build this is.
 */
#include "base/Build.h"

namespace Corvane {

bool IsDeveloperBuild() {
    return !MIREVALE_PLAYERS;
}

}  // namespace Corvane
