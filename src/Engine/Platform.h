#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>

#include "base/Signal.h"

namespace Corvane {

// What the operating system says of the device and of the installed game. Where a phone would be asked, this machine's
// environment answers. A test sets what it needs.
struct PlatformFacts {
    std::string applicationId = "com.korrund.mirevale";
    std::string language, country;  // "fr", "FR"; as the device's owner chose them
    std::string osVersion;
    int sdkLevel = 33;
    int rotation = 0;      // quarter turns
    int mediaVolume = 15;  // steps, not a fraction
    bool mediaMuted = false;
    std::set<std::string> features;
    std::map<std::string, int> packages;          // installed applications with their build numbers, this one too
    std::map<std::string, std::string> metaData;  // what the application's manifest declares
};

struct SharedText {
    std::string message, subject, preview;  // the last two may be empty
};

// What the operating system does for the game. On this machine links open in the browser, and a shared text goes to the
// clipboard.
struct PlatformActions {
    std::function<void(const std::string& url)> openUrl;
    std::function<void(const SharedText& text)> share;  // the game has the focus again when the player is done
};

class Platform {
public:
    static PlatformFacts& Facts();
    static PlatformActions& Actions();

    // A link that the player opened elsewhere and that leads into the game: mirevale://…
    static Signal<const std::string&>& onLink();

    static void Reset();  // for tests
};

}  // namespace Corvane
