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

// What the operating system says of the device and of the installed game. Where a phone would be asked, this machine's
// environment answers. A test sets what it needs.
struct PlatformFacts {
    std::string applicationId = "com.korrund.mirevale";
    std::string version = "1.0.0";
    std::string language, country;  // "fr", "FR"; as the device's owner chose them
    std::string osVersion;
    std::string advertisingId;  // empty: the owner doesn't want to be recognised
    int sdkLevel = 33;
    RuntimePlatform platform = RuntimePlatform::Android;  // this machine plays a phone
    int rotation = 0;                                     // quarter turns
    std::optional<ScreenEdges> cutout;                    // what a notch takes from each edge
    int statusBarHeight = 0, navigationBarHeight = 0;     // pixels
    Rotation attitude;                                    // how it is held; this machine is at rest
    bool hasPermanentMenuKey = false;
    std::string manufacturer, model;
    // What the maker's own classes and properties answer; an older system knows of a notch only from there.
    std::map<std::string, std::string> makerAnswers;
    int mediaVolume = 15;  // steps, not a fraction
    bool mediaMuted = false;
    std::set<std::string> features;
    std::map<std::string, int> packages;          // installed applications with their build numbers, this one too
    std::map<std::string, std::string> metaData;  // what the application's manifest declares
    bool hasServices = true;                      // for signing in, measuring and the like; older phones may lack them
};

struct SharedText {
    std::string message, subject, preview;  // the last two may be empty
};

// What the operating system does for the game. On this machine links open in the browser, and a shared text goes to the
// clipboard.
struct PlatformActions {
    std::function<void(const std::string& url)> openUrl;
    std::function<void(const SharedText& text)> share;  // the game has the focus again when the player is done
    std::function<void(bool sticky)> hideSystemBars{};  // sticky: they hide again by themselves
    std::function<void()> moveToBackground{};           // the game goes on running: its window is minimised
    std::function<void()> vibrate{};                    // once, shortly
};

class Platform {
public:
    static PlatformFacts& Facts();
    static PlatformActions& Actions();

    // The player opened a link elsewhere that leads into the game: mirevale://… The last one waits for who listens.
    static void OpenLink(const std::string& url);
    [[nodiscard]] static Subscription ListenLinks(std::function<void(const std::string& url)> handler);

    static Signal<>& OnLowMemory();  // the system is about to end programs

    static void Reset();  // for tests
};

}  // namespace Corvane
