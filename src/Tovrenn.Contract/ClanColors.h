#pragma once

#include "Tovrenn.Contract/ClanRecords.h"
#include "base/Geometry.h"

namespace Korrund {

Corvane::Color ClanColor(int index);  // of the palette; the first one for an invalid index

// Between a badge's symbol and its ground: 1 when they are equally bright, 21 for black on white.
double Contrast(const ClanLogoConfiguration& badge);

}  // namespace Korrund
