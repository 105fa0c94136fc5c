#pragma once

#include "Corvane.Runtime/ui/RequestViewOperation.h"
#include "base/Owned.h"

namespace Korrund {

class LoadingScreen;

// Shows the loading screen while one state of the front end replaces another and no presenter shows it. It lies below
// all presented views.
class LoadingCover {
public:
    void Hold(IViewManager& views);                     // keeps the screen in its state, open or closed
    void Show(IViewManager& views, float progression);  // `progression`: 0 to 1
    void LeadToBattle();                                // the held screen looks so until it is shown again
    void Close();                                       // closes the loading screen
    void Release() { request_ = nullptr; }              // leaves the screen open for the next presenter

private:
    LoadingScreen* Screen() const;

    Owned<RequestViewOperation> request_;
};

}  // namespace Korrund
