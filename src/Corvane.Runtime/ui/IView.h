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
    virtual bool ForceClose() = 0;  // at once, without motion; false when there was nothing to close
    virtual void Close() = 0;

    // Whether it is the topmost one.
    virtual void OnFocus() = 0;
    virtual void OnLostFocus() = 0;

    // Hidden it stays open, but isn't seen and lets pointers pass. Blocked it is seen and takes no input.
    virtual void Show() = 0;
    virtual void Block() = 0;
    virtual void Unblock(bool force) = 0;  // one request, or all
    virtual void Hide() = 0;

    virtual void Back() = 0;  // what the back key and a tap beside a popup ask for
    virtual std::string GetScreenName() const = 0;
    virtual bool IsOpened() const = 0;
    virtual bool IsValid() const = 0;  // false once its object is marked to go

    virtual int SortingOrder() const = 0;
    virtual void SetSortingOrder(int order) = 0;
    virtual Corvane::Camera* Camera() const = 0;
    virtual void SetCamera(Corvane::Camera* camera) = 0;
};

inline bool IsValid(const Ref<IView>& view) {
    return view && view->IsValid();
}

}  // namespace Corvane
