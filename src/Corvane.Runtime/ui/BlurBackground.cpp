/*
 * Captures the screen, shows it behind a view, blurs and darkens it frame by frame, and later
 * fades it out. BlurBackdrop ties this to a view's life: opening takes the picture and hides the
 * other views, closing starts the fade, and disposing destroys the picture at once. After a close
 * the backdrop lets go of the background, which destroys itself when its fade ends.
 */
#include "Corvane.Runtime/ui/BlurBackground.h"

#include <algorithm>

#include "Corvane.Runtime/ui/BaseView.h"
#include "Corvane.Runtime/ui/Meant.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Engine.h"
#include "Engine/Routine.h"
#include "Engine/Scenes.h"
#include "base/Blend.h"

namespace Corvane {
namespace {

constexpr float blurSeconds = 0.5f;
constexpr int blurStrength = 3;  // blur passes for each frame, and their reach in pixels
constexpr Color dimmed{0.5f, 0.5f, 0.5f, 1};

}  // namespace

RawImage& AddPictureBehind(SceneObject& object, const SceneObject& view) {
    object.Place().AddRect();
    object.Place().Fill();
    auto& canvas = object.Add<Canvas>();
    canvas.overrideSorting = true;
    if (const Canvas* front = view.Get<Canvas>()) {
        canvas.mode = front->mode;
        canvas.camera = front->camera;
        canvas.sortingOrder = front->sortingOrder - 2;
    }
    auto& image = object.Add<RawImage>();
    image.raycastTarget = false;
    image.SetEnabled(false);  // switched on when there is a picture
    return image;
}

BlurBackground& BlurBackground::BlurBehind(SceneObject& view) {
    SceneObject& object = view.OwnScene().AddObject("BlurBackground");
    object.Add<Meant>().flaws = {Flaw::Unseen};  // a view may cover it completely
    auto& background = object.Add<BlurBackground>();
    background.image_ = &AddPictureBehind(object, view);
    background.screen_.emplace();
    background.StartRoutine(background.BlurIn());
    return background;
}

Routine BlurBackground::BlurIn() {
    // Without a captured picture the image stays switched off.
    if (!screen_->Picture()) co_return;
    image_->SetTexture(screen_->Picture());
    image_->SetEnabled(true);
    for (float time = 0; time < blurSeconds;) {
        time += Clock::DeltaTime();
        // Blurs the previous frame's result again and leaves it in the same texture, so the
        // softness builds up and the image needs no new texture.
        screen_->Blur(blurStrength, blurStrength);
        // The cap matters in the last step: with frames of 0.2 s the weights are 0.4, 0.8 and 1
        // instead of 1.2.
        image_->SetColor(Blend({}, dimmed, std::min(time / blurSeconds, 1.0f)));
        co_await EndOfFrame();
    }
}

void BlurBackground::FadeOut() {
    // BlurIn() may still be running and would overwrite the fading colour.
    Routines::StopAll(*this);
    StartRoutine(FadeAway());
}

Routine BlurBackground::FadeAway() {
    const Color from = image_->GetColor(), gone{from.r, from.g, from.b, 0};
    for (float time = 0; time < blurSeconds;) {
        time += Clock::RealDeltaTime();
        image_->SetColor(Blend(from, gone, std::min(time / blurSeconds, 1.0f)));
        co_await NextFrame();
    }
    Object().Destroy();
}

void BlurBackdrop::OnViewOpened(const Ref<IView>& view) {
    view->Hide();  // keeps the popup out of the picture that is blurred
    if (const auto* base = dynamic_cast<BaseView*>(view.Get()))
        background_ = &BlurBackground::BlurBehind(base->Object());
    view->Show();
    // Comes after the capture, or the views below would be missing from the picture.
    viewManager_.HideAllExcept(view);
}

void BlurBackdrop::OnViewClosed() {
    if (background_) background_->FadeOut();
    background_ = nullptr;
}

void BlurBackdrop::OnDisposing() {
    if (background_) background_->Object().Destroy();
    background_ = nullptr;
}

}  // namespace Corvane
