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

// Queries and actions of the device and its operating system.
class System {
public:
    using ScreenInset = Corvane::ScreenInset;

    // Starts the clock and the observation of the screen's size. Called once, when the first scene has loaded.
    static void SetStartDeviceTime();

    // Seconds since 1970-01-01 UTC. Changes of the device's clock during the run don't affect it.
    static double Time();

    static int ScreenWidth();  // pixels
    static int ScreenHeight();
    static Signal<>& onScreenResized();
    static ScreenSize GetScreenSize();
    static int GetDeviceRotation();  // quarter turns, 0 to 3
    static ScreenOrientation GetOrientation();

    // The part of the screen that no notch, rounded corner or bar covers. From the upper left corner, y down.
    static Rect GetScreenSafeArea();
    static ScreenInset GetAndroidInsets();  // queries the device each time
    static ScreenInset GetDefaultInset();   // the height of the status bar, on the edge that is now at the top
    static int GetStatusBarHeight();
    static int GetNavigationBarHeight();
    static void HideSystemUI();

    static std::string GetBuildNumber();
    static std::string GetOSVersion();
    static int GetSDKInt();
    static bool IsRunningGPGOnPC();  // true when the phone is emulated on a PC, with mouse and keyboard
    static bool IsPackageInstalled(const std::string& packageName);
    // true when the package is installed in this version or a later one
    static bool IsPackageVersion(const std::string& packageName, int versionCode);
    // Values from the application's manifest. A missing value is empty; a manifest without any is an Error.
    static std::vector<std::string> GetMetaKeys();
    static std::string GetMetaData(const std::string& metaName);

    static float GetSystemVolume();  // a step of the device's volume control, not a fraction
    static int GetAndroidSystemVolume();

    static std::string GetCountryCode();         // "FR"
    static std::string GetLanguageLocaleCode();  // "fr"
    static SystemLanguage GetLanguage();

    static void CopyToClipboard(const std::string& data);

    // Opens another application in which the player can send the text. The callback runs when the game has the focus
    // again; a new call replaces a waiting callback. `subject` and `preview` may be empty.
    static void SendMessage(const std::string& message, const std::string& subject, const std::string& preview,
                            std::function<void()> callback);
    static void OnMessageSent(bool sent);

    // Opens a page in the browser, or in the application that handles it. Links come from texts and servers, so only
    // http and https are allowed.
    static void OpenURL(const std::string& url);
    // opens the game's page in the store; the id is used on other systems only
    static void OpenStore(const std::string& iosAppId);
    static void RequestReview() {}                                              // this system has no such request
    static void CheckLastVersion(const std::function<void()>& /*callback*/) {}  // never calls back on this system

    // Sends one web request and calls exactly one of the two, with the answer or with an error text.
    static Routine GetURL(std::string url, std::function<void(const std::string& text)> onSucceed,
                          std::function<void(const std::string& error)> onError);

    static void Reset();  // for tests
};

}  // namespace Corvane
