#pragma once

#include <functional>
#include <string_view>

namespace Corvane {

class SceneObject;

// The handler of a registered ElementAttribute; null when there is none of that name.
const std::function<bool(SceneObject&, std::string_view)>* FindElementAttribute(std::string_view name);

}  // namespace Corvane
