#pragma once

#include <string_view>

#include "Tovrenn.StaticData/Entity.h"

namespace Korrund {

// Both throw a Corvane::Error of one line that names the entity and the member that is wrong.
Entity ReadEntity(std::string_view json);
Root ReadRoot(std::string_view json);

}  // namespace Korrund
