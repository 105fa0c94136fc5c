// The step that keeps what the player sees.

#include "Engine/Drawing/Drawing.h"
#include "Engine/Loom.h"
#include "game/Steps.h"

namespace Korrund {
namespace {

Corvane::Routine Shot(Step step) {
    co_await Corvane::EndOfFrame();
    // Letters that are shown for the first time come from workers.
    do co_await Corvane::NextFrame();
    while (Corvane::Loom::WorkCount() > 0);
    co_await Corvane::NextFrame();
    co_await Corvane::EndOfFrame();
    Corvane::Drawing::SavePicture(step.words[0]);
}
STEP("shot", 1, 1, Shot)

}  // namespace
}  // namespace Korrund
