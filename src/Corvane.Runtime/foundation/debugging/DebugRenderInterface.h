#pragma once

#include <string>
#include <vector>

#include "Engine/SceneObject.h"
#include "base/Signal.h"

namespace Corvane {

class TextDrawer;

// Lines and labels that developers draw in the world, for one frame each. DebugExtension draws with the newest
// instance.
class DebugRenderInterface : public Component {
public:
    static DebugRenderInterface& Registered();  // creates one when there is none

    void DrawLine(Vec3 start, Vec3 end, Color color) { buffer.push_back({start, end, color}); }
    void DrawRay(Vec3 start, Vec3 direction, Color color) { DrawLine(start, start + direction, color); }

    virtual void RenderBuffer();  // once a frame
    virtual void DrawText(Vec3 position, const std::string& text, Color color, int size);

    // Overrides must call these too.
    virtual void Created();
    virtual void OnDrawGizmos() { RenderBuffer(); }
    void Started();
    void Destroyed() { gizmos_.End(); }

protected:
    struct DrawLineCommand {
        Vec3 start, end;
        Color color;
    };
    std::vector<DrawLineCommand> buffer;

private:
    Routine ClearBuffer();

    Ref<TextDrawer> textDrawer_;
    Subscription gizmos_;
};

}  // namespace Corvane
