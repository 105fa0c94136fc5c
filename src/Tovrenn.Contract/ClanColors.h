#pragma once

#include "Tovrenn.Contract/ClanRecords.h"
#include "base/Geometry.h"

namespace Korrund {

Corvane::Color ClanColor(int index);  // of the palette; the first one for an invalid index

// Between a badge's symbol and its ground: 1 when they are equally bright, 21 for black on white.
double Contrast(const ClanLogoConfiguration& badge);
constexpr double LeastContrast = 2.5;  // of badges drawn by chance, which can be read even when they are small

}  // namespace Korrund
