#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Corvane.Runtime/foundation/ScreenInset.h"
#include "Engine/Routine.h"
#include "Engine/SystemLanguage.h"
#include "base/Enum.h"
#include "base/Signal.h"

namespace Corvane {

ENUM(ScreenSize, Small = 1, Normal, Large, XLarge, Unknown)

// What the game asks of the device and its operating system.
class System {
public:
    using ScreenInset = Corvane::ScreenInset;

    // Starts the clock and the watch over the screen's size. Called once, when the first scene has loaded.
    static void SetStartDeviceTime();

    // Seconds since 1970-01-01 UTC. It goes on evenly also when somebody sets the device's clock.
    static double Time();

    static int ScreenWidth();  // pixels
    static int ScreenHeight();
    static Signal<>& onScreenResized();
    static ScreenSize GetScreenSize();
    static int GetDeviceRotation();  // quarter turns, 0 to 3
    static ScreenOrientation GetOrientation();

    // The part of the screen that no notch, rounded corner or bar covers. From the upper left corner, y down.
    static Rect GetScreenSafeArea();
    static ScreenInset GetAndroidInsets();  // asks the device each time
    static ScreenInset GetDefaultInset();   // the status bar, on the edge that is the top now
    static int GetStatusBarHeight();
    static int GetNavigationBarHeight();
    static void HideSystemUI();

    static std::string GetBuildNumber();
    static std::string GetOSVersion();
    static int GetSDKInt();
    static bool IsRunningGPGOnPC();  // the phone is emulated on a PC: there is a mouse and a keyboard
    static bool IsPackageInstalled(const std::string& packageName);
    static bool IsPackageVersion(const std::string& packageName, int versionCode);  // that one or a later one
    // What the application's manifest declares. A missing value is empty; a manifest without any is an Error.
    static std::vector<std::string> GetMetaKeys();
    static std::string GetMetaData(const std::string& metaName);

    static float GetSystemVolume();  // a step of the device's media volume, not a fraction
    static int GetAndroidSystemVolume();

    static std::string GetCountryCode();         // "FR"
    static std::string GetLanguageLocaleCode();  // "fr"
    static SystemLanguage GetLanguage();

    static void CopyToClipboard(const std::string& data);

    // Lets the player send a text with another application. The callback runs when the game has the focus again; while
    // that is awaited, a new call replaces it. `subject` and `preview` may be empty.
    static void SendMessage(const std::string& message, const std::string& subject, const std::string& preview,
                            std::function<void()> callback);
    static void OnMessageSent(bool sent);

    // A page in the browser, or in the application that shows it. Links come from texts and servers: anything but http
    // and https is refused.
    static void OpenURL(const std::string& url);
    static void OpenStore(const std::string& iosAppId);  // the game's page; the id counts on other systems only
    static void RequestReview() {}                       // this system has none
    static void CheckLastVersion(const std::function<void()>& /*callback*/) {}  // never answers

    // One web request; exactly one of the two is called, with the answer or with what went wrong.
    static Routine GetURL(std::string url, std::function<void(const std::string& text)> onSucceed,
                          std::function<void(const std::string& error)> onError);

    static void Reset();  // for tests
};

}  // namespace Corvane
