#include "FirebaseWrapper.Runtime/device/AdScreen.h"

#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/Input/Selectable.h"
#include "Engine/SceneObject.h"
#include "Engine/Text/Label.h"
#include "FirebaseWrapper.Runtime/device/DeviceCanvas.h"

namespace Corvane {
namespace {

Label& AddText(SceneObject& parent, const char* name, const char* style, float top, float height) {
    auto& label = AddFromTop(parent, name, 60, top, height).Add<Label>();
    label.SetStyle(TextStyle::Find(style));
    label.SetAlign(TextAlign::Center);
    label.raycastTarget = false;
    return label;
}

}  // namespace

void AdScreen::Show(int seconds, Ended ended) {
    AddDeviceCanvas("AdScreen").Add<AdScreen>(seconds, std::move(ended));
}

void AdScreen::Created() {
    SceneObject& ground = Object().AddChild("ground");
    ground.Place().Fill();
    ground.Add<Panel>().SetPlate({.top = Theme::FindColor("ink"), .bottom = Theme::FindColor("deep")});
    AddText(ground, "title", "d3", 700, 90).SetText("Advertisement");
    number_ = &AddText(ground, "seconds", "d1", 820, 180);

    SceneObject& skip = ground.AddChild("skipAd");
    skip.Place().SetAnchors({1, 1}, {1, 1});
    // Measured from the upper right corner: 104 by 104 units, 40 from the right edge and 120 below
    // the top.
    skip.Place().SetOffsets({-144, -224}, {-40, -120});
    skip.Add<Panel>().SetPlate(Theme::FindPlate("icon-button"));
    skipped_ = skip.Add<PlainButton>().onClick.Connect([this] { End(false); });
    SceneObject& cross = skip.AddChild("cross");
    cross.Place().SetSize({56, 56});
    auto& picture = cross.Add<Image>();
    picture.SetSprite(Pictures::Find("sign/x"));
    picture.raycastTarget = false;

    StartRoutine(CountDown());
}

Routine AdScreen::CountDown() {
    // With 3 seconds the label shows 3, 2 and 1 for a second each, never 0.
    for (; seconds_ > 0; seconds_--) {
        number_->SetText(std::to_string(seconds_));
        co_await RealSeconds(1);
    }
    End(true);
}

void AdScreen::End(bool watched) {
    Object().SetActive(false);
    Object().Destroy();
    // The callback is taken out of the member before it is called, so a second End() would find
    // none and report nothing.
    if (const Ended ended = std::exchange(ended_, nullptr)) ended(watched);
}

}  // namespace Corvane
