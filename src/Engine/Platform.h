#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>

#include "Engine/Matrix.h"
#include "base/Enum.h"
#include "base/Signal.h"

namespace Corvane {

ENUM(RuntimePlatform, Windows = 2, IPhonePlayer = 8, Android = 11, Linux = 13)

struct ScreenEdges {  // pixels
    int top = 0, bottom = 0, left = 0, right = 0;
};

// Facts about the device and the installed game. On this machine they come from environment variables; tests set what
// they need.
struct PlatformFacts {
    std::string applicationId = "com.korrund.mirevale";
    std::string version = "1.0.0";
    std::string language, country;  // "fr", "FR"; as the device's owner chose them
    std::string osVersion;
    std::string advertisingId;  // empty: the owner doesn't allow tracking
    int sdkLevel = 33;
    RuntimePlatform platform = RuntimePlatform::Android;  // this machine acts as a phone
    int rotation = 0;                                     // quarter turns
    std::optional<ScreenEdges> cutout;                    // insets of a notch
    int statusBarHeight = 0, navigationBarHeight = 0;     // pixels
    Rotation attitude;                                    // orientation of the device; this machine is at rest
    bool hasPermanentMenuKey = false;
    std::string manufacturer, model;
    // Answers of the manufacturer's own classes and properties; older systems report a notch only there.
    std::map<std::string, std::string> makerAnswers;
    int mediaVolume = 15;  // in steps, not as a fraction
    bool mediaMuted = false;
    std::set<std::string> features;
    std::map<std::string, int> packages;          // installed applications with their build numbers, this one too
    std::map<std::string, std::string> metaData;  // what the application's manifest declares
    bool hasServices = true;  // the device has services for sign-in, analytics and the like; older phones may lack them
};

struct SharedText {
    std::string message, subject, preview;  // the last two may be empty
};

// Actions of the operating system. On this machine links open in the browser, and a shared text goes to the clipboard.
struct PlatformActions {
    std::function<void(const std::string& url)> openUrl;
    // returns at once; the game regains the focus when the player is done
    std::function<void(const SharedText& text)> share;
    std::function<void(bool sticky)> hideSystemBars{};         // sticky: they hide again by themselves
    std::function<void()> moveToBackground{};                  // the game goes on running in its minimised window
    std::function<void()> vibrate{};                           // one short pulse
    std::function<void(const SharedText& text)> showShared{};  // on this machine: says what is in the clipboard now
};

class Platform {
public:
    static PlatformFacts& Facts();
    static PlatformActions& Actions();

    // Called when the player opens a mirevale://… link elsewhere. The last link is kept until there is a listener.
    static void OpenLink(const std::string& url);
    [[nodiscard]] static Subscription ListenLinks(std::function<void(const std::string& url)> handler);

    static Signal<>& OnLowMemory();  // the system is about to kill programs

    static void Reset();  // for tests
};

}  // namespace Corvane
