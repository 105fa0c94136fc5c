#include "Tovrenn.Runtime/ui/ScreenBackground.h"

#include "Corvane.Runtime/ui/BaseView.h"
#include "Corvane.Runtime/ui/BlurBackground.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Routine.h"

namespace Korrund {

ScreenBackground& ScreenBackground::SetBehind(SceneObject& view, std::function<void()> shown) {
    SceneObject& object = view.AddChild("ScreenBackground");
    auto& background = object.Add<ScreenBackground>();
    background.image_ = &AddPictureBehind(object, view);
    background.StartRoutine(background.Capture(std::move(shown)));
    return background;
}

Routine ScreenBackground::Capture(std::function<void()> shown) {
    co_await EndOfFrame();
    BlurredScreen screen;
    screen.Blur(3, 3);
    co_await NextFrame();
    image_->SetTexture(screen.Picture());
    image_->SetEnabled(screen.Picture() != nullptr);
    shown();
}

void ScreenBackground::Release() {
    Object().SetActive(false);
    Object().Destroy();
}

void PopupBackdrop::OnViewOpened(const Ref<IView>& view) {
    auto* const popup = dynamic_cast<BaseView*>(view.Get());
    if (!popup) return;
    const auto* known = popup->Object().GetInChildren<ScreenBackground>();
    if (known && known->IsActive())
        return;     // another presenter shows this view, and everything below is hidden already
    popup->Hide();  // keeps the popup out of the picture that is blurred
    background_ = &ScreenBackground::SetBehind(popup->Object(), [this, view] {
        if (!presenter_.IsPresenting()) return;
        view->Show();
        viewManager_.HideAllExcept(view);
    });
}

void PopupBackdrop::OnViewClosed() {
    if (background_) background_->Release();
    background_ = nullptr;
}

}  // namespace Korrund
