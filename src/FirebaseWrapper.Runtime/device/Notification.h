#pragma once

#include <string>

#include "base/Geometry.h"

namespace Corvane {

// A notice that the device shows the player: here a banner over the game, while the game runs. Those that wait are kept
// in the data folder, in notifications.json.
struct Notification {
    std::string title, subtitle;
    std::string icon;  // the picture of that name; without one a bell
    Color color;       // of the icon
    double delay = 0;  // seconds from now; one for the past is never shown

    static int Schedule(Notification notification);  // its id
    static void Cancel(int id);                      // nothing happens when it has been shown already

    static void CancelAll();
    static void TakeUpKept();  // at the start of the game; what became due while it was closed is never shown

    static void Reset();  // for tests
};

}  // namespace Corvane
