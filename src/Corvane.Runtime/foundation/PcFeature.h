#pragma once

#include "base/Namespaces.h"

namespace Corvane {

// A system feature that is declared when Android games run on a PC.
inline constexpr const char* PcFeature = "com.google.android.play.feature.HPE_EXPERIENCE";

}  // namespace Corvane
