#pragma once

#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Engine/Canvas.h"

namespace Corvane {

// An element that becomes transparent instead of being switched off, which is cheaper when it is needed again soon. It
// needs a canvas group or a canvas of its own.
class SimplePoolableUIObject : public SimplePoolableObject {
public:
    void Show() { SetShown(true); }
    void Hide() { SetShown(false); }

protected:
    virtual void Init();  // called once, before it is first shown
    void OnActivate() override;
    void OnDeactivate() override;

private:
    void SetShown(bool shown);

    Ref<Canvas> canvas_;
    Ref<CanvasGroup> group_;
    bool init_ = false;
};

}  // namespace Corvane
