/*
 * Queues labels and draws them in the next GUI pass, converting world points to the main camera's
 * screen.
 */
#include "Corvane.Runtime/foundation/debugging/TextDrawer.h"

#include <utility>

#include "Engine/Camera.h"
#include "Engine/DeveloperGui/Gui.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

constexpr float labelWidth = 200, labelHeight = 100;  // pixels

}  // namespace

void TextDrawer::Created() {
    pass_ = Gui::Pass().Connect([this] { OnGUI(); });
}

void TextDrawer::OnGUI() {
    // Taken out before the camera check, so labels don't pile up while there is no camera.
    const auto texts = std::exchange(textToDraw_, {});
    const Camera* camera = Camera::Main();
    if (!camera) return LOG_ERROR("No camera to draw text");
    for (const DrawTextCommand& command : texts) {
        const Vec3 corner = camera->WorldToScreenPoint(command.position);
        // The rectangle ends at the point: y = 300 gives 200 to 300.
        Gui::Text(command.text, {corner.x, corner.y - labelHeight, labelWidth, labelHeight}, command.color,
                  static_cast<float>(command.size));
    }
}

}  // namespace Corvane
