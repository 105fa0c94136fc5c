// The step that reads what is on the screen.

#include "Engine/Canvas.h"
#include "Engine/Scenes.h"
#include "Engine/Text/InputField.h"
#include "Engine/Text/Label.h"
#include "base/Error.h"
#include "game/Steps.h"

namespace Korrund {
namespace {

using namespace Corvane;

// A graphic that is active can still be invisible, so its depth and the alpha of its canvas group
// count too.
bool IsSeen(const Graphic& graphic) {
    return graphic.IsActive() && graphic.Depth() >= 0 && CanvasGroup::Of(graphic.Object()).alpha > 0;
}

// Finds the text as a part, with the same capitals: "Play" also matches "Play again", but not
// "PLAY". Words split over two labels aren't found.
bool IsTextSeen(const std::string& text) {
    for (const auto& scene : Scenes::Open())
        for (const auto& root : scene->Roots()) {
            for (const Label* label : root->GetAllInChildren<Label>())
                if (IsSeen(*label) && label->ShownText().find(text) != std::string::npos) return true;
            for (const InputField* field : root->GetAllInChildren<InputField>())
                if (IsSeen(*field) && field->Text().find(text) != std::string::npos) return true;
        }
    return false;
}

// Looks once and fails at once, so text that appears a moment later counts as unseen.
Routine See(Step step) {
    if (!IsTextSeen(step.words[0])) throw Error("it isn't seen");
    co_return;
}
STEP("see", 1, 1, See)

}  // namespace
}  // namespace Korrund
