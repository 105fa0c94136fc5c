#pragma once

namespace Corvane {
class Scene;
}

namespace Korrund {

// A page with the widgets of the theme.
void BuildGallery(Corvane::Scene& scene);

}  // namespace Korrund
