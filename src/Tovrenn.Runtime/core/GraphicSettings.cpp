/*
 * Manages the list of fallback fonts, the texts for mouse control and the screen's sleep. Each
 * font request tries a file, may download it, and falls back on an alternative. Downloads run as
 * routines that hand the request back to HandleFontRequest, so a first try and a retry take the
 * same path. The position in the fallback list sets the priority: requests append, while language
 * fonts and fonts chosen by name go to the front.
 */
#include "Tovrenn.Runtime/core/GraphicSettings.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Engine/Bundles/ZipEntry.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Text/Fonts.h"
#include "Engine/WebRequest.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/Text.h"

namespace Korrund {
namespace {

// The slash makes FindFont take this as a path, not as the name of a system font.
constexpr const char* boldFontFile = "./NotoSansCJK-Bold.ttc";  // in the data folder
// The count starts at 0 and a download starts while it is at most 5, so there are up to six
// attempts.
constexpr int mostFontRetries = 5;
constexpr float fontRetrySeconds = 5;

bool IsThere(const std::filesystem::path& file) {
    // An error while looking counts as "not there" instead of throwing.
    std::error_code unknown;
    return std::filesystem::exists(file, unknown);
}

// Written to a temporary file and renamed: an incomplete font file would never be replaced.
Routine DownloadFont(std::string cachePath, std::string url) {
    WebRequest request(std::move(url));
    request.Send();
    while (!request.IsDone()) co_await NextFrame();
    std::string problem = request.ErrorText();
    try {
        // Unpacking and writing can throw too; the handler turns that into the same kind of
        // problem as a failed request.
        if (problem.empty()) WriteFile(cachePath, ZipEntryEndingWith(request.Text(), ".ttc"));
    } catch (const Error& error) {
        problem = error.what();
    }
    if (problem.empty()) co_return;
    LOG("The typeface " + request.url + " couldn't be downloaded: " + problem);
    // Only a failure gets here, so the pause spaces out the retries and a success continues at
    // once.
    co_await Seconds(fontRetrySeconds);
}

void RemoveFont(const std::string& fontFile) {
    const std::vector<std::filesystem::path> fallbacks = Fonts::Fallbacks();
    // Goes from the back, so that a removal doesn't shift the indices still to be visited.
    for (std::size_t i = fallbacks.size(); i-- > 0;)
        if (fallbacks[i].string().ends_with(fontFile)) Fonts::RemoveFallback(i);
}

void LoadMouseTexts() {
    if (GraphicSettings::IsMouseControlled()) Localisation::LoadAlternativeTable("mouse", "gui");
}

}  // namespace

bool GraphicSettings::IsMouseControlled() {
    return System::IsRunningGPGOnPC();
}

void GraphicSettings::KeepBoldFont() {
    const std::filesystem::path original = ProgramFolder() / "fonts/pkgs" / boldFontFile;
    std::error_code isThereAlready;
    // Makes a link, not a copy. With an error code the call doesn't throw when the file already
    // exists.
    std::filesystem::create_symlink(original, boldFontFile, isThereAlready);
}

// This component is created before all labels, so it handles a change of language before they read their texts.
void GraphicSettings::Created() {
    AppPaused(false);
    InitilizeFonts();
    languageChange_ = Localisation::ListenLanguageChange(LoadMouseTexts);
    // The listener covers later changes only, so the current language needs this call.
    LoadMouseTexts();
}

void GraphicSettings::AppPaused(bool paused) {
    Window::KeepScreenAwake(!paused);
}

void GraphicSettings::Destroyed() {
    languageChange_.End();
    for (; insertedFonts_ > 0 && !Fonts::Fallbacks().empty(); insertedFonts_--) Fonts::RemoveFallback(0);
}

void GraphicSettings::InitilizeFonts() {
    systemFonts_ = Fonts::SystemFonts();
    std::string listed;
    for (const std::filesystem::path& font : systemFonts_) listed += (listed.empty() ? "" : "\n") + font.string();
    if (fontLog_ == FontLog::Written) LOG(listed);

    // A request can't contain another by value, so the alternative is held by pointer.
    const auto orElse = [](FontCreationRequest other) {
        return std::make_shared<FontCreationRequest>(std::move(other));
    };
    HandleFontRequest({"Roboto-Bold.ttf", 1, {}, orElse({"DroidSans-Bold.ttf"})});
    // The address is filled in only when the file is missing.
    HandleFontRequest(
        {boldFontFile, 1.1f, IsThere(boldFontFile) ? "" : FontPackUrl(), orElse({"NotoSansCJK-Regular.ttc", 1.1f})});
    HandleFontRequest({"NotoNaskhArabic-Bold.ttf", 1.3f});
    HandleFontRequest({"NotoSansHebrew-Bold.ttf"});
}

// Either starts a download, with the alternative in use meanwhile, or tries to load the font now.
// In the second case the alternative is removed on success and requested on failure. Alternatives
// are requests themselves, so they can be chained.
void GraphicSettings::HandleFontRequest(FontCreationRequest request) {
    const std::shared_ptr<FontCreationRequest> alternative = request.alternative;
    if (!request.url.empty() && !IsThere(request.fontFile)) {
        if (alternative) HandleFontRequest(*alternative);
        if (request.retryCount <= mostFontRetries) StartRoutine(DownloadAndHandle(std::move(request)));
        return;
    }
    const std::filesystem::path path = FindFont(request.fontFile);
    // The current size as index appends the font. One whose download ends late therefore comes
    // after those added in the meantime.
    const bool isCreated = !path.empty() && CreateFontFromPath(path, request.scale, Fonts::Fallbacks().size());
    if (alternative) isCreated ? RemoveFont(alternative->fontFile) : HandleFontRequest(*alternative);
}

Routine GraphicSettings::DownloadAndHandle(FontCreationRequest request) {
    co_await DownloadFont(request.fontFile, request.url);
    // Counts successes as well, which does no harm: the file then exists and HandleFontRequest
    // loads it without looking at the count.
    request.retryCount++;
    HandleFontRequest(std::move(request));
}

std::filesystem::path GraphicSettings::FindFont(const std::string& fontFile) const {
    // A path is returned as it is, without checking that the file exists; loading it reports the
    // problem.
    if (fontFile.find('/') != fontFile.npos) return fontFile;
    const auto found =
        std::ranges::find_if(systemFonts_, [&](const auto& path) { return path.string().ends_with(fontFile); });
    return found == systemFonts_.end() ? std::filesystem::path() : *found;
}

bool GraphicSettings::CreateFontFromPath(const std::filesystem::path& fontPath, float scale, std::size_t index) {
    if (fontLog_ == FontLog::Written) LOG("Loading dynamic fontfile: " + fontPath.string());
    try {
        Fonts::InsertFallback(index, fontPath, scale);
    } catch (const Error& error) {
        LOG_WARNING(error.what());
        // A font that can't be loaded isn't counted, and the caller can turn to an alternative.
        return false;
    }
    insertedFonts_++;
    return true;
}

void GraphicSettings::CreateFontFromName(const std::string& fontName, float scale) {
    LOG("Loading dynamic font named: " + fontName);
    // Compares the whole name without its extension: "Roboto-Bold" finds Roboto-Bold.ttf, but
    // "Roboto" doesn't.
    const auto found = std::ranges::find_if(systemFonts_, [&](const auto& path) { return path.stem() == fontName; });
    if (found != systemFonts_.end()) CreateFontFromPath(*found, scale, 0);
}

void GraphicSettings::LoadFontAsset(SystemLanguage language, const std::function<void()>& callback) {
    // Without this check the first call would remove every fallback, because any path ends with an
    // empty name.
    if (!languageFont_.empty()) RemoveFont(languageFont_);
    // A language whose enum name is Thai gets thai.ttf. The path is stored even if there is no
    // such file; removing it later then finds nothing.
    languageFont_ = ProgramFolder() / "content/fonts" / (LowerCase(EnumName(language)) + ".ttf");
    if (IsThere(languageFont_)) CreateFontFromPath(languageFont_, 1, 0);
    // Called in any case, also when the language has no font of its own.
    callback();
}

}  // namespace Korrund
