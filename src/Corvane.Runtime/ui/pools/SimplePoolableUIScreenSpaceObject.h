#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"

namespace Corvane {

class CanvasGroup;
class Renderer;

// Sprites of the world among elements of the interface: they fade with the groups above them.
class SimplePoolableUIScreenSpaceObject : public SimplePoolableObject {
public:
    void SetAlpha(float alpha);
    void SetRenderingDepth(int depth);

    void ParentChanged();
    void LateUpdate() override;

private:
    std::vector<Ref<Renderer>>& Renderers();

    std::vector<Ref<Renderer>> renderers_;
    std::vector<Ref<CanvasGroup>> canvasGroups_;  // of this object and those above
    float lastValue_ = -1;
};

}  // namespace Corvane
