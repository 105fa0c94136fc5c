#pragma once

#include <string_view>

#include "Tovrenn.StaticData/Entity.h"

namespace Korrund {

// Both throw a Error whose text names the entity and the faulty member.
Entity ReadEntity(std::string_view json);
Root ReadRoot(std::string_view json);

}  // namespace Korrund
