#pragma once

#include "Engine/Drawing/Image.h"
#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"

namespace Korrund {

// A message with a picture of the reward.
class PopupReward : public PopupMessage {
public:
    Ref<Image> image;
    PARTS_FROM(PopupMessage, image)

    void SetImage(const SpritePtr& picture);  // null hides the picture
};

}  // namespace Korrund
