#include "FirebaseWrapper.Runtime/device/Notification.h"

#include <algorithm>
#include <set>

#include "Corvane.Runtime/foundation/System.h"
#include "Engine/Canvas.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Drawing/Theme.h"
#include "Engine/Engine.h"
#include "Engine/Loom.h"
#include "Engine/Routine.h"
#include "Engine/SceneObject.h"
#include "Engine/Text/Label.h"
#include "FirebaseWrapper.Runtime/device/DeviceCanvas.h"

namespace Corvane {
namespace {

constexpr float bannerHeight = 168, bannerMargin = 36;  // units
constexpr double slideSeconds = 0.25, readingSeconds = 4;

class NotificationBanner : public Component {
public:
    explicit NotificationBanner(float way) : way_(way) {}
    void Created() {
        Show(0);
        StartRoutine(SlideThrough());
    }

private:
    // 0: above the screen, 1: in its place.
    void Show(double share) { Object().Place().SetShift({0, way_ * static_cast<float>(1 - share), 0}); }

    Routine SlideThrough() {
        co_await Slide(0, 1);
        co_await RealSeconds(readingSeconds);
        co_await Slide(1, 0);
        Object().Parent()->Destroy();
    }
    Routine Slide(double from, double to) {
        const double start = Clock::RealTime();
        for (double part = 0; part < 1;) {
            co_await NextFrame();
            part = std::min((Clock::RealTime() - start) / slideSeconds, 1.0);
            Show(from + (to - from) * part);
        }
    }

    const float way_;
};

void AddText(SceneObject& banner, std::string name, const char* style, const char* color, const std::string& text,
             float top, float height) {
    SceneObject& object = AddFromTop(banner, std::move(name), 30, top, height);
    object.Place().SetOffsets(object.Place().OffsetMin() + Vec2{100, 0}, object.Place().OffsetMax());
    auto& label = object.Add<Label>();
    label.SetStyle(TextStyle::Find(style));
    label.SetColor(Theme::FindColor(color));
    label.SetFit(TextFit::Cut);
    label.SetPlainText(text);
}

void ShowBanner(const Notification& notification) {
    static Ref<SceneObject> shown;
    if (shown) shown->Destroy();  // the newest counts
    SceneObject& root = AddDeviceCanvas("Notification");
    shown = &root;
    root.Add<CanvasGroup>().blocksRaycasts = false;
    const float notch = System::GetScreenSafeArea().y / root.Get<Canvas>()->scaleFactor;
    SceneObject& banner = AddFromTop(root, "banner", bannerMargin, notch + bannerMargin, bannerHeight);
    banner.Add<Panel>().SetPlate(Theme::FindPlate("row.paper"));

    SceneObject& icon = banner.AddChild("icon");
    icon.Place().SetAnchors({0, 0.5f}, {0, 0.5f});
    icon.Place().SetOffsets({30, -40}, {110, 40});
    auto& picture = icon.Add<Image>();
    picture.SetSprite(Pictures::Find(Pictures::Has(notification.icon) ? notification.icon : "sign/ringing-bell"));
    picture.SetColor(notification.color);

    AddText(banner, "title", "row.paper", "on-paper", notification.title, 18, 48);
    AddText(banner, "text", "t3", "on-paper-2", notification.subtitle, 66, 84);
    banner.Add<NotificationBanner>(notch + bannerMargin + bannerHeight + 20);
}

struct Scheduled {
    std::set<int> waiting;
    int lastId = 0;
} scheduled;

}  // namespace

int Notification::Schedule(Notification notification) {
    const int id = ++scheduled.lastId;
    scheduled.waiting.insert(id);
    const auto delay = static_cast<float>(notification.delay);
    const auto show = [id, notification = std::move(notification)] {
        if (scheduled.waiting.erase(id)) ShowBanner(notification);
    };
    if (delay > 0)
        Loom::QueueOnMainThread(show, delay);
    else
        show();
    return id;
}

void Notification::Cancel(int id) {
    scheduled.waiting.erase(id);
}

void Notification::Reset() {
    scheduled = {};
}

}  // namespace Corvane
