/*
 * Shows notifications as banners that slide in from above, at once or after a delay. Schedule()
 * puts a delayed one in a waiting list, writes the list to a file and starts a timer. The timer
 * shows its banner only if the id is still in the list, so cancelling just removes the id.
 * TakeUpKept() reads the file again and starts new timers for what is still to come.
 */
#include "FirebaseWrapper.Runtime/device/Notification.h"

#include <algorithm>
#include <vector>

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
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/Json.h"
#include "base/Time.h"

namespace Corvane {

struct KeptNotification {
    int id = 0;
    // A point in time, not a delay, so the time left can be worked out after a restart.
    std::int64_t due = 0;  // milliseconds since 1970
    std::string title, subtitle, icon;
    std::vector<float> color;  // red, green, blue
    FIELDS(KeptNotification, id, due, title, subtitle, icon, color)
};
RECORD(KeptNotification)

namespace {

constexpr float bannerHeight = 168, bannerMargin = 36;  // units
constexpr double slideSeconds = 0.25, readingSeconds = 4;

class NotificationBanner : public Component {
public:
    // `way` is the distance in units by which the banner must move up to be out of sight.
    explicit NotificationBanner(float way) : way_(way) {}
    void Created() {
        Show(0);
        StartRoutine(SlideThrough());
    }

private:
    // 0: above the screen, 1: at its final place.
    void Show(double share) { Object().Place().SetShift({0, way_ * static_cast<float>(1 - share), 0}); }

    Routine SlideThrough() {
        co_await Slide(0, 1);
        co_await RealSeconds(readingSeconds);
        co_await Slide(1, 0);
        // The parent is the canvas from ShowBanner(); removing only the banner would leave that
        // canvas behind.
        Object().Parent()->Destroy();
    }
    Routine Slide(double from, double to) {
        const double start = Clock::RealTime();
        for (double part = 0; part < 1;) {
            co_await NextFrame();
            // The limit of 1 makes the last step land exactly on `to`, even after a slow frame.
            // After 0.1 of the 0.25 seconds, part is 0.4: the share is 0.4 on the way in and 0.6
            // on the way out.
            part = std::min((Clock::RealTime() - start) / slideSeconds, 1.0);
            Show(from + (to - from) * part);
        }
    }

    const float way_;
};

void AddText(SceneObject& banner, std::string name, const char* style, const char* color, const std::string& text,
             float top, float height) {
    SceneObject& object = AddFromTop(banner, std::move(name), 30, top, height);
    // Moves only the left edge, to 130, which keeps the text clear of the icon that ends at 110.
    object.Place().SetOffsets(object.Place().OffsetMin() + Vec2{100, 0}, object.Place().OffsetMax());
    auto& label = object.Add<Label>();
    label.SetStyle(TextStyle::Find(style));
    label.SetColor(Theme::FindColor(color));
    label.SetFit(TextFit::Cut);
    label.SetPlainText(text);
}

void ShowBanner(const Notification& notification) {
    static Ref<SceneObject> shown;
    if (shown) shown->Destroy();  // a new banner replaces the present one
    SceneObject& root = AddDeviceCanvas("Notification");
    shown = &root;
    // Touches go through the banner to the game below.
    root.Add<CanvasGroup>().blocksRaycasts = false;
    // Divided by the canvas's scale to get units like the margins: 90 at a scale of 1.5 gives 60.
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
    // The upper gap, the height and 20 more: with a notch of 60 that is 60 + 36 + 168 + 20 = 284,
    // which puts the lower edge 20 above the screen.
    banner.Add<NotificationBanner>(notch + bannerMargin + bannerHeight + 20);
}

constexpr const char* scheduleFile = "notifications.json";

struct Scheduled {
    std::vector<KeptNotification> waiting;
    int lastId = 0;
} scheduled;

void KeepSchedule() {
    try {
        WriteFile(scheduleFile, ToJson(scheduled.waiting));
    } catch (const Error& error) {
        LOG_WARNING(error.what());
    }
}

// Returns whether the id was still waiting. The file is written only if the list has changed.
bool TakeFromSchedule(int id) {
    const bool wasWaiting = std::erase_if(scheduled.waiting, [id](const auto& kept) { return kept.id == id; }) > 0;
    if (wasWaiting) KeepSchedule();
    return wasWaiting;
}

void ShowLater(int id, Notification notification) {
    const auto delay = static_cast<float>(notification.delay);
    const auto show = [id, notification = std::move(notification)] {
        // Timers are not stopped by a cancellation; they run out, find no id here and do nothing.
        // Removing the id first also keeps the banner from coming again after a restart.
        if (TakeFromSchedule(id)) ShowBanner(notification);
    };
    Loom::QueueOnMainThread(show, delay);
}

}  // namespace

int Notification::Schedule(Notification notification) {
    const int id = ++scheduled.lastId;
    if (notification.delay == 0) ShowBanner(notification);
    // Only a positive delay goes on to the list and the file.
    if (notification.delay <= 0) return id;
    // These names refer into `notification`, so they must be used before it is moved into
    // ShowLater().
    const auto& [title, subtitle, icon, color, delay] = notification;
    scheduled.waiting.push_back(
        {id, Time::Now().AddSeconds(delay).milliseconds, title, subtitle, icon, {color.r, color.g, color.b}});
    KeepSchedule();
    ShowLater(id, std::move(notification));
    return id;
}

void Notification::Cancel(int id) {
    TakeFromSchedule(id);
}

void Notification::CancelAll() {
    // The list is emptied before KeepSchedule() writes it, so the file ends up empty too.
    if (!std::exchange(scheduled.waiting, {}).empty()) KeepSchedule();
}

void Notification::TakeUpKept() {
    try {
        // Replaces the waiting list, so this belongs before the first Schedule(). A missing file
        // counts as an empty list.
        scheduled.waiting = FromJson<std::vector<KeptNotification>>(ReadFile(scheduleFile).value_or("[]"));
    } catch (const Error& error) {
        DebugLogger::LogException(Error(std::string(scheduleFile) + ": " + error.what()));
    }
    const Time now = Time::Now();
    // What came due while the game wasn't running is dropped without a banner.
    if (std::erase_if(scheduled.waiting, [now](const auto& kept) { return kept.due <= now.milliseconds; }) > 0)
        KeepSchedule();
    for (KeptNotification& kept : scheduled.waiting) {
        // New ids continue after the highest kept one; otherwise Cancel() could hit two
        // notifications with the same id.
        scheduled.lastId = std::max(scheduled.lastId, kept.id);
        // Fills a colour that is too short with zeros, so the three indexes below exist.
        kept.color.resize(3);
        // The rest of the delay: scheduled for 60 seconds and taken up after 20, it has 40 left.
        const double delay = Time{kept.due}.Seconds() - now.Seconds();
        ShowLater(kept.id,
                  {kept.title, kept.subtitle, kept.icon, {kept.color[0], kept.color[1], kept.color[2], 1}, delay});
    }
}

void Notification::Reset() {
    scheduled = {};
}

}  // namespace Corvane
