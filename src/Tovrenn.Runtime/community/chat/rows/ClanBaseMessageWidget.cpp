/*
 * Takes a pooled row of the chat from activation through filling to its entrance. A row starts
 * culled; SetMessageData stores the events and lets the subclass fill it, and SetCulled later
 * notices when it comes into view.
 */
#include "Tovrenn.Runtime/community/chat/rows/ClanBaseMessageWidget.h"

#include <cmath>

#include "Corvane.Runtime/foundation/Utilities.h"
#include "Engine/Layout/Layout.h"
#include "Engine/SceneFile/Element.h"

namespace Korrund {
namespace {

constexpr const char* NewMessageEvent = "onNewMessage";

}  // namespace

bool ClanBaseMessageWidget::SetMessageData(const ClanMessage& message, ChatEvents& events) {
    events_ = &events;
    // Must precede Fill(), or a reused row would still raise events for its previous message.
    taps_.End();
    return Fill(message);
}

void ClanBaseMessageWidget::OnActivate() {
    culled_ = true;  // until the list has placed the row
    IsNew = false;
    SimplePoolableObject::OnActivate();
}

void ClanBaseMessageWidget::SetCulled(bool culled) {
    Object().SetActive(!culled);
    // Goes on only when a culled row becomes visible, so a repeated call has no further effect.
    if (std::exchange(culled_, culled) == culled || culled) return;
    OnVisible();
    if (std::exchange(IsNew, false)) VisualEvent(Object(), NewMessageEvent).Execute();
}

// The second rebuild fits the children to the measured height, which is rounded up: 41.2 becomes
// 42.
int ClanBaseMessageWidget::ComputePreferedHeight() {
    Layout::Rebuild(Object());
    const float height = std::ceil(Layout::Measure(Object(), Axis::Vertical).preferred);
    Object().Place().SetSize({Object().Place().GetRect().width, height});
    Layout::Rebuild(Object());
    return static_cast<int>(height);
}

std::vector<std::string> ClanBaseMessageWidget::GetEventNames() const {
    return {NewMessageEvent};
}

void ClanBaseMessageWidget::WireWithPoint(Button& button, Signal<ChatEvents::MessageId, Vec2> ChatEvents::*event,
                                          std::string id) {
    // The position is read at the tap, since the row can have moved after Fill().
    OnTap(button, [=, this, &button] { (events_->*event)(id, Utilities::GetScreenPosition(button.Object())); });
}

void ClanBaseMessageWidget::OnTap(Button& button, std::function<void()> raise) {
    taps_ += button.onClick.Connect([this, raise = std::move(raise)] {
        events_->onTapped();
        raise();
    });
}

ELEMENT(ClanBaseMessageWidget);

}  // namespace Korrund
