#pragma once

#include <string>
#include <vector>

#include "Engine/SceneObject.h"
#include "base/Signal.h"

namespace Corvane {

class TextDrawer;

// Lines and labels that developers want to see in the world, each for the frame in which it is asked for. At most one
// is in use: the newest, which the helpers of DebugExtension draw with.
class DebugRenderInterface : public Component {
public:
    static DebugRenderInterface& Registered();  // makes one when there is none

    void DrawLine(Vec3 start, Vec3 end, Color color) { buffer.push_back({start, end, color}); }
    void DrawRay(Vec3 start, Vec3 direction, Color color) { DrawLine(start, start + direction, color); }

    virtual void RenderBuffer();  // once a frame
    virtual void DrawText(Vec3 position, const std::string& text, Color color, int size);

    // Creation and drawing are a subclass's to extend; it calls these too.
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
