#pragma once

#include <functional>

#include "Engine/Animation/Ease.h"
#include "Engine/Routine.h"

namespace Corvane {

// A short motion started by code: calls `show` each frame with the eased progress from 0 to 1. Ease::Back goes a little
// beyond 1.
Routine Glide(std::function<void(float part)> show, float seconds, Ease ease);

}  // namespace Corvane
