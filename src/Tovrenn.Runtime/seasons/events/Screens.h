#pragma once

#include <functional>
#include <string>

#include "base/Namespaces.h"

namespace Corvane {
class PopupSlot;
}

// The screens of timed events that other features may open.

namespace Korrund {

class ScreenContext;
struct EventInstance;

// Shows the rules of the event with that asset id.
void ShowEventInfo(PopupSlot& slot, const ScreenContext& context, const std::string& assetId);
// The same with the event's picture and name, for an event that has just begun.
void ShowNewEvent(PopupSlot& slot, const ScreenContext& context, const std::string& assetId,
                  std::function<void()> closed);

// Sells a ticket for its price or for a video. Does nothing when the event sells no tickets. With `onEventPass`, the
// popup also has a button for the event's pass; `onEventPass` is called after the popup has closed.
void ShowEventTickets(PopupSlot& slot, const ScreenContext& context, const EventInstance& event,
                      std::function<void()> onEventPass = {});
void ShowEventTicketsReward(PopupSlot& slot, const ScreenContext& context, int tickets);  // closes by itself
void ShowEventPass(PopupSlot& slot, const ScreenContext& context, const EventInstance& event);

void ShowEventLeaderboard(PopupSlot& slot, const ScreenContext& context, const EventInstance& event);

}  // namespace Korrund
