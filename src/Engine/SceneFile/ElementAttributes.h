#pragma once

#include <functional>
#include <string_view>

namespace Corvane {

class SceneObject;

// What was registered as an ElementAttribute; null when nothing was.
const std::function<bool(SceneObject&, std::string_view)>* FindElementAttribute(std::string_view name);

}  // namespace Corvane
