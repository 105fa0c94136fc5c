/*
 * Drives a callback once per frame from a coroutine; zero seconds skips the loop and its division.
 */
#include "Engine/Animation/Glide.h"

#include "Engine/Engine.h"

namespace Corvane {

Routine Glide(std::function<void(float part)> show, float seconds, Ease ease) {
    for (float time = 0; time < seconds; time += Clock::DeltaTime()) {
        show(Eased(ease, time / seconds));
        co_await NextFrame();
    }
    show(1);
}

}  // namespace Corvane
