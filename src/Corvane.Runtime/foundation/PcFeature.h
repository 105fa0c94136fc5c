#pragma once

namespace Corvane {

// The feature that a phone declares which is emulated on a PC.
inline constexpr const char* PcFeature = "com.google.android.play.feature.HPE_EXPERIENCE";

}  // namespace Corvane
