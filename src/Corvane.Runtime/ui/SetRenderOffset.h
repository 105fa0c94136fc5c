#pragma once

#include <vector>

#include "Engine/Canvas.h"
#include "base/Signal.h"

namespace Corvane {

class Renderer;

// For particles and other objects of the world within a view: its object and all below it are drawn right above the
// view's canvas, whatever its sorting order.
class SetRenderOffset : public Component {
public:
    int offset = 1;  // added to the canvas's sorting order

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
