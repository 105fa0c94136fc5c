#pragma once

#include <functional>
#include <string>

#include "Engine/Ref.h"

namespace Corvane {

class Camera;

// The visible side of a screen or popup, as presenters and the view manager know it. Held as Ref<IView>.
class IView {
public:
    virtual ~IView() = default;

    // `onViewFinished` is called once, when the view has closed.
    virtual void Open(std::function<void()> onViewFinished) = 0;
    virtual bool ForceClose() = 0;  // closes at once, without animation; returns false when it was closed already
    virtual void Close() = 0;

    // Called when the view becomes the topmost one, and when it no longer is.
    virtual void OnFocus() = 0;
    virtual void OnLostFocus() = 0;

    // A hidden view stays open, but is invisible and lets pointers pass. A blocked view is visible and takes no input.
    virtual void Show() = 0;
    virtual void Block() = 0;
    virtual void Unblock(bool force) = 0;  // takes back one block request, or all with `force`
    virtual void Hide() = 0;

    virtual void Back() = 0;  // called by the back key and by a tap beside a popup
    virtual std::string GetScreenName() const = 0;
    virtual bool IsOpened() const = 0;
    virtual bool IsValid() const = 0;  // false once its object is marked for destruction

    virtual int SortingOrder() const = 0;
    virtual void SetSortingOrder(int order) = 0;
    virtual Corvane::Camera* Camera() const = 0;
    virtual void SetCamera(Corvane::Camera* camera) = 0;
};

inline bool IsValid(const Ref<IView>& view) {
    return view && view->IsValid();
}

}  // namespace Corvane
