#pragma once

#include <string>

#include "Engine/Drawing/Texture.h"

namespace Corvane {

// The bytes of a JPEG file, which shows no transparency. `quality` is 1 to 100. Throws an Error.
std::string EncodeJpeg(const Picture& picture, int quality);

}  // namespace Corvane
