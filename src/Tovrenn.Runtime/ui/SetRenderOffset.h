#pragma once

#include <optional>
#include <vector>

#include "Engine/Component.h"
#include "base/Signal.h"

namespace Corvane {
class Canvas;
class Renderer;
}  // namespace Corvane

namespace Korrund {

// Keeps figures and particles below it just in front of the canvas that they stand in, whatever order that gets.
class SetRenderOffset : public Corvane::Component {
public:
    int offset = 1;

    void Enabled();
    void Disabled() { beforeDrawing_.End(); }
    void ParentChanged();

private:
    void Collect();
    void UpdateSorting();

    Corvane::Ref<Corvane::Canvas> parentCanvas_;
    std::vector<Corvane::Ref<Corvane::Renderer>> renderers_;
    std::optional<int> lastOrder_;
    Corvane::Subscription beforeDrawing_;
};

}  // namespace Korrund
