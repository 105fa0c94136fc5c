// The step that keeps what the player sees.

#include "Engine/Drawing/Drawing.h"
#include "Engine/Text/GlyphAtlas.h"
#include "game/Steps.h"

namespace Korrund {
namespace {

Corvane::Routine Shot(Step step) {
    const Corvane::GlyphAtlas::AtOnce letters;  // also those that are shown for the first time
    co_await Corvane::EndOfFrame();
    Corvane::Drawing::SavePicture(step.words[0]);
}
STEP("shot", 1, 1, Shot)

}  // namespace
}  // namespace Korrund
