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

// Sets the device up for the whole run: a screen that stays lit, typefaces for the scripts that the game's own lack,
// and texts that speak of clicks where there is a mouse.
class GraphicSettings : public Corvane::Component {
public:
    struct FontCreationRequest {
        std::string fontFile;  // the name of one of the system's, or a path
        float scale = 1;
        std::string url{};                                   // of a zip archive that has it, for a file that is missing
        std::shared_ptr<FontCreationRequest> alternative{};  // in its place, also while it is being downloaded
        int retryCount = 0;
    };

    // Tools that only need the typefaces keep their output free of them.
    enum class FontLog { Written, Silent };
    explicit GraphicSettings(FontLog fontLog = FontLog::Written) : fontLog_(fontLog) {}

    static bool IsMouseControlled();
    static constexpr bool IsHD() { return true; }
    static constexpr float GraphicScale() { return 1; }
    static std::string GetBundleVariant() { return {}; }

    // Leaves the typeface that is downloaded in the data folder, as an earlier run would have.
    static void KeepBoldFont();

    void HandleFontRequest(FontCreationRequest request);
    // These two come before all other fallbacks: one of the system's by its name, "Roboto-Bold"; and the one that a
    // language has in content/fonts, if any, in the place of the last language's.
    void CreateFontFromName(const std::string& fontName, float scale);
    void LoadFontAsset(Corvane::SystemLanguage language, const std::function<void()>& callback);

    void Created();
    void AppPaused(bool paused);
    void AppQuits() { AppPaused(true); }
    void Destroyed();

private:
    void InitilizeFonts();
    Corvane::Routine DownloadAndHandle(FontCreationRequest request);
    bool CreateFontFromPath(const std::filesystem::path& fontPath, float scale, std::size_t index);
    std::filesystem::path FindFont(const std::string& fontFile) const;  // empty: there is none

    FontLog fontLog_;
    std::vector<std::filesystem::path> systemFonts_;
    std::size_t insertedFonts_ = 0;
    std::string languageFont_;
    Corvane::Subscription languageChange_;
};

}  // namespace Korrund
