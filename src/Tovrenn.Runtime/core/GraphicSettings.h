#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "Engine/Component.h"
#include "Engine/Routine.h"
#include "Engine/SystemLanguage.h"
#include "base/Signal.h"

namespace Korrund {

// Sets up the device for the whole run: keeps the screen on, loads fallback fonts for scripts that the game's own fonts
// lack, and chooses texts that say "click" where there is a mouse.
class GraphicSettings : public Component {
public:
    struct FontCreationRequest {
        std::string fontFile;  // the name of a system font, or a path
        float scale = 1;
        std::string url{};  // zip archive with the font, downloaded when the file is missing
        std::shared_ptr<FontCreationRequest> alternative{};  // used when this font is missing, also during its download
        int retryCount = 0;
    };

    // Silent for tools that only need the fonts and must keep their output clean.
    enum class FontLog { Written, Silent };
    explicit GraphicSettings(FontLog fontLog = FontLog::Written) : fontLog_(fontLog) {}

    static bool IsMouseControlled();
    static constexpr bool IsHD() { return true; }
    static constexpr float GraphicScale() { return 1; }
    static std::string GetBundleVariant() { return {}; }

    // Stores the downloadable font in the data folder, as if an earlier run had downloaded it.
    static void KeepBoldFont();

    void HandleFontRequest(FontCreationRequest request);
    // These two are placed before all other fallbacks: a system font by its name ("Roboto-Bold"), and the font that the
    // current language has in content/fonts, if any. The latter replaces that of the previous language.
    void CreateFontFromName(const std::string& fontName, float scale);
    void LoadFontAsset(SystemLanguage language, const std::function<void()>& callback);

    void Created();
    void AppPaused(bool paused);
    void AppQuits() { AppPaused(true); }
    void Destroyed();

private:
    void InitilizeFonts();
    Routine DownloadAndHandle(FontCreationRequest request);
    bool CreateFontFromPath(const std::filesystem::path& fontPath, float scale, std::size_t index);
    std::filesystem::path FindFont(const std::string& fontFile) const;  // empty when there is no such font

    FontLog fontLog_;
    std::vector<std::filesystem::path> systemFonts_;
    std::size_t insertedFonts_ = 0;
    std::string languageFont_;
    Subscription languageChange_;
};

}  // namespace Korrund
