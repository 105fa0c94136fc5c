#pragma once

#include <string>

#include "base/Geometry.h"

namespace Corvane {

// A notification of the device: on this machine a banner over the running game. Scheduled ones are stored in
// notifications.json in the data folder.
struct Notification {
    std::string title, subtitle;
    std::string icon;  // name of a picture; empty: a bell
    Color color;       // colour of the icon
    double delay = 0;  // seconds from now; a negative delay is never shown

    static int Schedule(Notification notification);  // returns its id
    static void Cancel(int id);                      // does nothing when it was shown already

    static void CancelAll();
    // reads stored notifications at the start of the game; those that were due while it was closed are dropped
    static void TakeUpKept();

    static void Reset();  // for tests
};

}  // namespace Corvane
