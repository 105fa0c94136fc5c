#pragma once

#include <memory>

#include "base/Namespaces.h"

namespace Corvane {

class AssetBundleLoadManager;

// From now on all pictures (Engine/Drawing/Pictures.h) come from bundles: page "cards.png" from "pictures/cards". Their
// index lies in a bundle that is open now.
void OpenBundlePictures(std::shared_ptr<AssetBundleLoadManager> manager);

}  // namespace Corvane
