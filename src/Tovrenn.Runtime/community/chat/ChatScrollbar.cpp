/*
 * Places a handle on its track from a value and a visible share, and turns a pointer's place back
 * into a value, which listeners get before the handle moves.
 */
#include "Tovrenn.Runtime/community/chat/ChatScrollbar.h"

#include <algorithm>

#include "Engine/SceneFile/Element.h"
#include "Engine/ScreenPoint.h"

namespace Korrund {

void ChatScrollbar::Show(float value, float size) {
    constexpr float smallest = 0.06f;  // smallest handle that a mouse can still grab
    size = std::max(size, smallest);
    if (value == value_ && size == size_) return;
    value_ = value, size_ = size;
    const float low = value * (1 - size);
    handle->SetActive(size < 1);
    handle->Place().SetAnchors({0, low}, {1, low + size});
}

void ChatScrollbar::OnDrag(PointerEvent& event) {
    const auto point = ScreenToElement(Object().Place(), event.position, event.pressHit.camera.Get());
    if (!point || size_ >= 1) return;
    const Rect track = Object().Place().GetRect();
    // The inverse of Show, for the handle's centre: at size 0.2, the track's middle gives (0.5 -
    // 0.1) / 0.8 = 0.5.
    const float value = std::clamp(((point->y - track.y) / track.height - size_ / 2) / (1 - size_), 0.0f, 1.0f);
    onValueChanged(value);
    Show(value, size_);
}

ELEMENT(ChatScrollbar);

}  // namespace Korrund
