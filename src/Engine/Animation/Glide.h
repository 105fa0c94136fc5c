#pragma once

#include <functional>

#include "Engine/Animation/Ease.h"
#include "Engine/Routine.h"

namespace Corvane {

// A short motion that code starts: shows every part of the way, from 0 to 1. Ease::Back goes a little beyond.
Routine Glide(std::function<void(float part)> show, float seconds, Ease ease);

}  // namespace Corvane
