#pragma once

#include "Engine/Drawing/Image.h"
#include "Tovrenn.Runtime/ui/popups/MessagePresenter.h"

namespace Korrund {

// A message with a picture of the reward.
class PopupReward : public PopupMessage {
public:
    Corvane::Ref<Corvane::Image> image;
    PARTS_FROM(PopupMessage, image)

    void SetImage(const Corvane::SpritePtr& picture);  // null hides the picture
};

}  // namespace Korrund
