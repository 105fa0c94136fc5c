/*
 * Keeps one state for the whole process with the device's facts, the system's actions and the
 * signals for links and low memory. It is built at the first access, when the environment and the
 * system's release file are read, and lives until Reset(). Callers get references into it and may
 * replace facts and actions there. Links go straight to the listeners, or wait in the state until
 * the first one connects.
 */
#include "Engine/Platform.h"

#include <SDL.h>

#include <cstdlib>
#include <memory>
#include <sstream>

#include "Engine/Drawing/Window.h"
#include "Engine/Engine.h"
#include "Engine/Loom.h"
#include "Engine/SystemLanguage.h"
#include "base/DebugLogger.h"
#include "base/Files.h"

namespace Corvane {
namespace {

constexpr int buildNumber = 1;  // increases with each release

// "fr_FR.UTF-8", "fr" or "C" from the variables that programs on this system go by, the strongest first.
std::string LocaleText() {
    // A variable that is set but empty counts as missing, and the next one is tried.
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* value = std::getenv(name); value && *value) return value;
    return {};
}

std::string OsVersion() {
    std::istringstream lines(ReadFile("/etc/os-release").value_or(""));
    for (std::string line; std::getline(lines, line);)
        if (line.starts_with("VERSION_ID=")) {
            // VERSION_ID="22.04" becomes 22.04.
            line.erase(0, line.find('=') + 1);
            std::erase(line, '"');
            return line;
        }
    return {};
}

PlatformFacts FactsOfThisMachine() {
    PlatformFacts facts;
    std::string locale = LocaleText();
    // Cuts off the encoding and the variant: "fr_FR.UTF-8" becomes "fr_FR" and gives "fr" and
    // "FR". A plain "fr" keeps the country "US", and "C" fits neither form and gives "en" and
    // "US".
    locale = locale.substr(0, locale.find_first_of(".@"));
    const bool hasCountry = locale.size() == 5 && locale[2] == '_';
    facts.language = hasCountry || locale.size() == 2 ? locale.substr(0, 2) : "en";
    facts.country = hasCountry ? locale.substr(3, 2) : "US";
    facts.osVersion = OsVersion();
    facts.packages[facts.applicationId] = buildNumber;
    return facts;
}

void OpenInBrowser(const std::string& url) {
    LOG("opening in the browser: " + url);
    const char* display = SDL_GetCurrentVideoDriver();
    // SDL names no driver until its video part has been started.
    if (!display || std::string_view(display) == "offscreen") return;  // no window is shown
    if (SDL_OpenURL(url.c_str()) != 0) LOG_WARNING(std::string("the address can't be opened: ") + SDL_GetError());
}

void ShareByClipboard(const SharedText& text) {
    LOG("shares " + text.message);
    Window::SetClipboard(text.message);
    if (const auto& show = Platform::Actions().showShared) show(text);
    // Queued, so the focus returns at the start of the next frame, after the caller of share has
    // gone on.
    Loom::QueueOnMainThread([] { Engine::Focus(true); });
}

struct PlatformState {
    PlatformFacts facts = FactsOfThisMachine();
    // The order must follow the members of PlatformActions. The last one, showShared, stays empty,
    // which is why ShareByClipboard() tests it.
    PlatformActions actions{OpenInBrowser, ShareByClipboard, [](bool) {}, Window::Minimise,
                            [] {}};  // a window has no bars to hide
    Signal<const std::string&> onLink;
    std::string waitingLink;
    Signal<> onLowMemory;
};

std::unique_ptr<PlatformState> platform;

// Builds the state anew after Reset(), so references from Facts(), Actions() or OnLowMemory() must
// not be kept across a reset.
PlatformState& OnThisMachine() {
    if (!platform) platform = std::make_unique<PlatformState>();
    return *platform;
}

}  // namespace

PlatformFacts& Platform::Facts() {
    return OnThisMachine().facts;
}
PlatformActions& Platform::Actions() {
    return OnThisMachine().actions;
}

void Platform::OpenLink(const std::string& url) {
    PlatformState& machine = OnThisMachine();
    if (machine.onLink.Empty())
        machine.waitingLink = url;
    else
        machine.onLink(url);
}

Subscription Platform::ListenLinks(std::function<void(const std::string& url)> handler) {
    PlatformState& machine = OnThisMachine();
    // The handler is connected first, because the waiting link is sent through the signal. It can
    // therefore run before the caller holds the subscription. Emptying waitingLink before the call
    // means that the link is delivered once, even if the handler calls ListenLinks() itself.
    Subscription listening = machine.onLink.Connect(std::move(handler));
    if (const std::string link = std::exchange(machine.waitingLink, {}); !link.empty()) machine.onLink(link);
    return listening;
}

Signal<>& Platform::OnLowMemory() {
    return OnThisMachine().onLowMemory;
}

void Platform::Reset() {
    platform.reset();
}

SystemLanguage LanguageOfCode(std::string_view code) {
    static constexpr std::pair<std::string_view, SystemLanguage> languages[] = {
        {"pt", SystemLanguage::Portuguese}, {"es", SystemLanguage::Spanish}, {"ru", SystemLanguage::Russian},
        {"it", SystemLanguage::Italian},    {"fr", SystemLanguage::French},  {"en", SystemLanguage::English},
        {"tr", SystemLanguage::Turkish},    {"ar", SystemLanguage::Arabic},  {"ja", SystemLanguage::Japanese},
        {"ko", SystemLanguage::Korean},     {"zh", SystemLanguage::Chinese}, {"de", SystemLanguage::German},
        {"he", SystemLanguage::Hebrew}};
    for (const auto& [known, language] : languages)
        if (code.size() == 2 && (code[0] | 0x20) == known[0] && (code[1] | 0x20) == known[1]) return language;
    return SystemLanguage::Unknown;
}

}  // namespace Corvane
