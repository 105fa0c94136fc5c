#pragma once

#include <vector>

#include "Engine/Canvas.h"
#include "base/Signal.h"

namespace Corvane {

class Renderer;

// For particles and other things of the world that stand in a view: everything from its object down is drawn right
// above the view's canvas, wherever that goes.
class SetRenderOffset : public Component {
public:
    int offset = 1;  // sorting orders above the canvas

    void Enabled();
    void Disabled() { beforeDrawing_.End(); }
    void ParentChanged();

private:
    void Collect();
    void Refresh();

    Ref<Canvas> canvas_;
    std::vector<Ref<Renderer>> renderers_;
    Subscription beforeDrawing_;
};

}  // namespace Corvane
