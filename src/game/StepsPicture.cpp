// The step that keeps what the player sees.

#include "Engine/Drawing/Drawing.h"
#include "game/Steps.h"

namespace Korrund {
namespace {

Corvane::Routine Shot(Step step) {
    co_await Corvane::EndOfFrame();
    Corvane::Drawing::SavePicture(step.words[0]);
}
STEP("shot", 1, 1, Shot)

}  // namespace
}  // namespace Korrund
