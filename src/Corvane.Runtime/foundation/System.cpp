/*
 * Answers questions about the device from the platform's facts and passes actions on to the
 * platform. What must last between calls is kept in one SystemState, made on first use and dropped
 * by Reset. SetStartDeviceTime has to run before Time can give the date, and it also starts the
 * routine that signals changes of the screen's size. SendMessage stores a callback and watches for
 * the game's return, upon which ComeBack cleans up and OnMessageSent runs the callback.
 */
#include "Corvane.Runtime/foundation/System.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>

#include "Corvane.Runtime/foundation/ApplicationFocusDelegate.h"
#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Corvane.Runtime/foundation/PcFeature.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Engine.h"
#include "Engine/Platform.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Engine/WebRequest.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Text.h"
#include "base/Time.h"

namespace Corvane {
namespace {

struct SystemState {
    double startDeviceTime = 0;  // device time at which the engine's real-time clock was zero
    Signal<> onScreenResized;
    // Empty when no callback is waiting.
    std::function<void()> messageSent;
    Ref<SceneObject> focusDelegate;  // set while the player sends a message in another application
    Subscriptions untilFocus;
};

std::unique_ptr<SystemState> systemState;

// The reference is valid only until Reset, so fetch it anew rather than keep it across frames.
SystemState& SystemNow() {
    if (!systemState) systemState = std::make_unique<SystemState>();
    return *systemState;
}

// Compares the size once per frame. The size at the start isn't signalled, and a change of width
// and height within the same frame gives one signal.
Routine WatchScreen() {
    std::pair<int, int> known(Screen::Width(), Screen::Height());
    for (;;) {
        const std::pair<int, int> now(Screen::Width(), Screen::Height());
        if (now != known) {
            known = now;
            SystemNow().onScreenResized();
        }
        co_await NextFrame();
    }
}

// The subscriptions end first, so that the second of the two signals, focus or resume, doesn't
// come here again. The callback runs last, when the state is cleared and it can already start
// another SendMessage.
void ComeBack() {
    SystemState& state = SystemNow();
    state.untilFocus.End();
    if (state.focusDelegate) state.focusDelegate->Destroy();
    state.focusDelegate = nullptr;
    System::OnMessageSent(false);
}

}  // namespace

void System::SetStartDeviceTime() {
    // Stores the difference of the two clocks: device time 1000 at real time 5 gives 995, so at
    // real time 65 Time returns 1060, even if the device's clock was changed in between.
    SystemNow().startDeviceTime = Corvane::Time::Now().Seconds() - Clock::RealTime();
    CoroutineHolder::ExecuteOperation(WatchScreen());
}

double System::Time() {
    return SystemNow().startDeviceTime + Clock::RealTime();
}

int System::ScreenWidth() {
    return Screen::Width();
}
int System::ScreenHeight() {
    return Screen::Height();
}
Signal<>& System::onScreenResized() {
    return SystemNow().onScreenResized;
}

ScreenSize System::GetScreenSize() {
    // Without a pixel density the size in units can't be computed.
    if (Screen::Dpi() <= 0) return ScreenSize::Unknown;
    const auto [shorter, longer] = std::minmax(Screen::Width(), Screen::Height());
    const float unit = Screen::Dpi() / 160;  // screen sizes are classified in units of 1/160 inch
    const float across = static_cast<float>(shorter) / unit, along = static_cast<float>(longer) / unit;
    // Both sides must reach their limits, and the largest class is tested first because a large
    // screen passes the smaller limits too. 360 by 640 units fails Large, which needs 480 across,
    // and is Normal.
    if (across >= 720 && along >= 960) return ScreenSize::XLarge;
    if (across >= 480 && along >= 640) return ScreenSize::Large;
    if (across >= 320 && along >= 470) return ScreenSize::Normal;
    return ScreenSize::Small;
}

int System::GetDeviceRotation() {
    return Platform::Facts().rotation;
}

std::string System::GetBuildNumber() {
    // The build number is the version code listed for the game's own package. That entry must
    // exist, as at() throws otherwise.
    return std::to_string(Platform::Facts().packages.at(Platform::Facts().applicationId));
}
std::string System::GetOSVersion() {
    return Platform::Facts().osVersion;
}
int System::GetSDKInt() {
    return Platform::Facts().sdkLevel;
}
bool System::IsRunningGPGOnPC() {
    return Platform::Facts().features.contains(PcFeature);
}

bool System::IsPackageInstalled(const std::string& packageName) {
    return Platform::Facts().packages.contains(packageName);
}
bool System::IsPackageVersion(const std::string& packageName, int versionCode) {
    const auto& packages = Platform::Facts().packages;
    const auto found = packages.find(packageName);
    return found != packages.end() && found->second >= versionCode;
}

std::vector<std::string> System::GetMetaKeys() {
    std::vector<std::string> keys;
    for (const auto& [key, value] : Platform::Facts().metaData) keys.push_back(key);
    if (keys.empty()) throw Error("The application's manifest has no meta-data");
    return keys;
}
std::string System::GetMetaData(const std::string& metaName) {
    const auto& metaData = Platform::Facts().metaData;
    if (metaData.empty()) throw Error("The application's manifest has no meta-data");
    const auto found = metaData.find(metaName);
    return found == metaData.end() ? std::string() : found->second;
}

float System::GetSystemVolume() {
    return static_cast<float>(GetAndroidSystemVolume());
}
int System::GetAndroidSystemVolume() {
    // A muted device reports step 0, whatever its volume setting.
    return Platform::Facts().mediaMuted ? 0 : Platform::Facts().mediaVolume;
}

std::string System::GetCountryCode() {
    return Platform::Facts().country;
}
std::string System::GetLanguageLocaleCode() {
    return Platform::Facts().language;
}
SystemLanguage System::GetLanguage() {
    const std::string code = LowerCase(GetLanguageLocaleCode());
    const SystemLanguage language = LanguageOfCode(code);
    // The error is only logged; callers still get Unknown and must be ready for it.
    if (language == SystemLanguage::Unknown) LOG_ERROR("No mapping found for code: " + code);
    return language;
}

void System::CopyToClipboard(const std::string& data) {
    Window::SetClipboard(data);
}

void System::SendMessage(const std::string& message, const std::string& subject, const std::string& preview,
                         std::function<void()> callback) {
    SystemState& state = SystemNow();
    state.messageSent = std::move(callback);
    // If an earlier message is still waiting, its object and subscriptions are used again, so the
    // return is handled once.
    if (!state.focusDelegate) {
        state.focusDelegate = &Scenes::Persistent().AddObject("FocusDelegate");
        auto& focus = state.focusDelegate->Add<ApplicationFocusDelegate>();
        state.untilFocus += focus.onApplicationFocus.Connect([](bool focused) {
            if (focused) ComeBack();
        });
        // Either signal can announce the return, focus gained or pause ended; the first one
        // counts.
        state.untilFocus += focus.onApplicationPause.Connect([](bool paused) {
            if (!paused) ComeBack();
        });
    }
    // Comes last, so that the callback and the subscriptions are in place before the other
    // application takes the focus.
    Platform::Actions().share({message, subject, preview});
}

void System::OnMessageSent(bool) {
    // The slot is emptied before the call, so a callback runs at most once and can store a new one
    // itself. The argument isn't used.
    if (const auto callback = std::exchange(SystemNow().messageSent, nullptr)) callback();
}

void System::OpenURL(const std::string& url) {
    const std::size_t end = url.find("://");
    const std::string scheme = LowerCase(url.substr(0, end));
    const bool hasHost = end != url.npos && end + 3 < url.size() && url.find_first_of("/?#", end + 3) != end + 3;
    if (hasHost && (scheme == "http" || scheme == "https"))
        Platform::Actions().openUrl(url);
    else
        LOG_WARNING("not a web address: " + url);
}

// Uses the game's own package id from the platform; the argument is ignored.
void System::OpenStore(const std::string&) {
    const auto seconds = std::lrint(static_cast<float>(Clock::RealTime()));  // half to even
    Platform::Actions().openUrl("market://details?id=" + Platform::Facts().applicationId +
                                "&time=" + std::to_string(seconds));
}

// The parameters are taken by value because the routine outlives the caller's statement;
// references could dangle after the first wait.
Routine System::GetURL(std::string url, std::function<void(const std::string&)> onSucceed,
                       std::function<void(const std::string&)> onError) {
    WebRequest request(std::move(url));
    request.Send();
    // The reference stays valid during the wait, since the request lives in the routine's own
    // frame.
    std::function<bool()> done = [&request] { return request.IsDone(); };
    co_await Until(std::move(done));
    // An empty error text means success. Either callback may be empty, and then that outcome
    // passes silently.
    if (request.ErrorText().empty()) {
        if (onSucceed) onSucceed(request.Text());
    } else if (onError) {
        onError(request.ErrorText());
    }
}

// Drops the time offset, the resize subscribers and a waiting callback without running it, as well
// as the stored insets. Time gives the date again only after another SetStartDeviceTime.
void System::Reset() {
    systemState.reset();
    ScreenInset::ForgetKnown();
}

}  // namespace Corvane
