#pragma once

namespace Corvane {
class Scene;
class SceneObject;
}  // namespace Corvane

namespace Korrund {

// A page with the widgets of the theme.
void BuildGallery(Corvane::Scene& scene);
void AddGalleryTexts(Corvane::SceneObject& page);

}  // namespace Korrund
