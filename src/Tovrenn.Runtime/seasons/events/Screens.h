#pragma once

#include <functional>
#include <string>

namespace Corvane {
class PopupSlot;
}

// What other features may open of timed events.

namespace Korrund {

class ScreenContext;
struct EventInstance;

// The rules of the event with that asset id.
void ShowEventInfo(Corvane::PopupSlot& slot, const ScreenContext& context, const std::string& assetId);
// The same under its picture and name, for one that has just begun.
void ShowNewEvent(Corvane::PopupSlot& slot, const ScreenContext& context, const std::string& assetId,
                  std::function<void()> closed);

// A ticket for its price or for a video; nothing opens when the event sells none. With `onEventPass` the popup also
// leads to the event's pass: that is called when it has closed.
void ShowEventTickets(Corvane::PopupSlot& slot, const ScreenContext& context, const EventInstance& event,
                      std::function<void()> onEventPass = {});
void ShowEventTicketsReward(Corvane::PopupSlot& slot, const ScreenContext& context, int tickets);  // closes by itself
void ShowEventPass(Corvane::PopupSlot& slot, const ScreenContext& context, const EventInstance& event);

void ShowEventLeaderboard(Corvane::PopupSlot& slot, const ScreenContext& context, const EventInstance& event);

}  // namespace Korrund
