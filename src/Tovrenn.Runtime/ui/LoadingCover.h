#pragma once

#include "Corvane.Runtime/ui/RequestViewOperation.h"
#include "base/Owned.h"

namespace Korrund {

class LoadingScreen;

// The loading screen while one state of the front end hands over to the next and nobody presents it. It lies below all
// that is presented.
class LoadingCover {
public:
    void Hold(Corvane::IViewManager& views);                     // the screen stays as it is, open or not
    void Show(Corvane::IViewManager& views, float progression);  // 0 to 1
    void Close();                                                // the screen goes
    void Release() { request_ = nullptr; }                       // it stays for who presents it next

private:
    LoadingScreen* Screen() const;

    Corvane::Owned<Corvane::RequestViewOperation> request_;
};

}  // namespace Korrund
