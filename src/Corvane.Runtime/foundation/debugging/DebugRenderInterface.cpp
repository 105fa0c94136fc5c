/*
 * Collects lines during a frame, draws them when the developer GUI's pass fires, and empties the
 * buffer at the end of the frame. Created claims the single registration that Registered hands
 * out, so the newest instance receives the lines. Labels go to a separate TextDrawer, made at the
 * first one.
 */
#include "Corvane.Runtime/foundation/debugging/DebugRenderInterface.h"

#include "Corvane.Runtime/foundation/debugging/TextDrawer.h"
#include "Engine/DeveloperGui/Gui.h"
#include "Engine/Routine.h"
#include "Engine/Scenes.h"

namespace Corvane {
namespace {

Ref<DebugRenderInterface> registeredInterface;

}  // namespace

DebugRenderInterface& DebugRenderInterface::Registered() {
    // Add must run Created, which fills registeredInterface, before the next line dereferences it.
    if (!registeredInterface) Scenes::Persistent().AddObject("RenderInterface").Add<DebugRenderInterface>();
    return *registeredInterface;
}

void DebugRenderInterface::Created() {
    if (registeredInterface) registeredInterface->Destroy();
    registeredInterface = this;
    Scenes::KeepAcrossLoads(Object());
    gizmos_ = Gui::Pass().Connect([this] { OnDrawGizmos(); });
}

void DebugRenderInterface::Started() {
    StartRoutine(ClearBuffer());
}

Routine DebugRenderInterface::ClearBuffer() {
    for (;;) {
        // Waiting first matters: clearing before the pass would lose the lines unseen.
        co_await EndOfFrame();
        buffer.clear();
    }
}

void DebugRenderInterface::RenderBuffer() {
    for (const DrawLineCommand& line : buffer) Gui::Line(line.start, line.end, line.color);
}

void DebugRenderInterface::DrawText(Vec3 position, const std::string& text, Color color, int size) {
    if (!textDrawer_) textDrawer_ = &Scenes::Persistent().AddObject("TextDrawer").Add<TextDrawer>();
    textDrawer_->Draw(position, text, color, size);
}

}  // namespace Corvane
