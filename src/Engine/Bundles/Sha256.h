#pragma once

#include <string>
#include <string_view>

#include "base/Namespaces.h"

namespace Corvane {

std::string Sha256(std::string_view contents);  // 64 lower-case hexadecimal digits

}  // namespace Corvane
