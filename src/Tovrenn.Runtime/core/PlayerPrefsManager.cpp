#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"

#include <algorithm>
#include <filesystem>

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/Json.h"

namespace Korrund {

RECORD(PlayerSettings)
RECORD(QuestProgressState)
RECORD(SkinSetting)
RECORD(PlayerLocalData)

// The content of the preference file.
struct PlayerPrefsManager::Stored {
    std::optional<PlayerLocalData> localData;
    std::optional<PlayerSettings> settings;
    FIELDS(Stored, localData, settings)
};
RECORD(PlayerPrefsManager::Stored)

namespace {

PlayerSettings NewSettings() {
    PlayerSettings settings;
    settings.sound = settings.music = true;
    settings.language = PlayerPrefsManager::DefaultLanguage();
    return settings;
}

}  // namespace

PlayerPrefsManager::PlayerPrefsManager(const MetaPlayerData& defaultPlayerData, const MetaRewardsData& defaultRewards,
                                       std::uint32_t defaultFtueProgress) {
    if (IsPlainName(defaultPlayerData.playerId)) {
        file_.emplace(PlayerFolder(defaultPlayerData.playerId) + ".json");
        TakeOverOldFile(defaultPlayerData.playerId + ".json");
    } else {
        LOG_ERROR("the preferences of player \"" + defaultPlayerData.playerId + "\" can't be kept");
    }

    const std::optional<Stored> stored = Load();
    settings_ = stored && stored->settings ? *stored->settings : NewSettings();
    if (stored && stored->localData)
        local_ = *stored->localData;
    else
        local_.ftueProgress = defaultFtueProgress;
    if (!local_.playerData) local_.playerData = defaultPlayerData;
    if (!local_.rewardsData) local_.rewardsData = defaultRewards;
    if (!local_.emoteDeck) local_.emoteDeck = {"commando_angry", "commando_great", "commando_smile", "commando_taunt"};
    if (stored) return;

    settings_.personalizedAd = true;
    if (System::IsRunningGPGOnPC()) settings_.controlScheme = EControlScheme::mouse;
    Save();
}

std::string PlayerPrefsManager::PlayerFolder(const std::string& playerId) {
    if (!IsPlainName(playerId)) throw Error("\"" + playerId + "\" is not a valid player id");
    return "players/" + playerId;
}

void PlayerPrefsManager::DeletePlayer(const std::string& playerId) {
    const std::string folder = PlayerFolder(playerId);
    std::filesystem::remove(folder + ".json");
    std::filesystem::remove(KeptFile::Aside(folder + ".json"));
    // A folder of that name belongs to another player: "mira.json" is a valid id.
    if (std::filesystem::is_directory(folder)) std::filesystem::remove_all(folder);
}

// Older versions stored this file among the device's own files, where another file may have the same name.
void PlayerPrefsManager::TakeOverOldFile(const std::string& oldFile) const {
    std::error_code failure;
    if (std::filesystem::exists(file_->Path(), failure) || failure) return;
    const std::optional<std::string> text = ReadFile(oldFile);
    if (!text) return;
    try {
        const auto stored = FromJson<Stored>(*text);
        if (!stored.settings && !stored.localData) return;
        WriteFile(file_->Path(), *text);
        std::filesystem::remove(oldFile);
    } catch (const std::exception&) {  // the file isn't a player's preferences
    }
}

// Nothing when the file doesn't exist or can't be read.
std::optional<PlayerPrefsManager::Stored> PlayerPrefsManager::Load() {
    std::optional<Stored> stored;
    if (!file_) return stored;
    file_->Read([&](const std::string& text) {
        stored = FromJson<std::optional<Stored>>(text);
        if (!stored) throw Error("the file contains no preferences");
    });
    return stored;
}

bool PlayerPrefsManager::Save() {
    if (!file_) return false;
    try {
        file_->Write(ToJson(Stored{local_, settings_}));
        return true;
    } catch (const Error&) {
        return false;
    }
}

// --- languages

SystemLanguage PlayerPrefsManager::DefaultLanguage() {
    const SystemLanguage device = LanguageOfCode(System::GetLanguageLocaleCode());
    const auto chosen =
        static_cast<SystemLanguage>(Preferences::GetInt(DeviceKeys::DefaultLanguage.key, static_cast<int>(device)));
    return IsSupported(chosen) ? chosen : SystemLanguage::English;
}

std::span<const SystemLanguage> PlayerPrefsManager::SupportedLanguages() {
    using enum SystemLanguage;
    static constexpr SystemLanguage languages[] = {English,    German,  French,   Spanish, Russian, Italian,
                                                   Portuguese, Turkish, Japanese, Korean,  Arabic,  Hebrew};
    return languages;
}

bool PlayerPrefsManager::IsSupported(SystemLanguage language) {
    return std::ranges::count(SupportedLanguages(), language) > 0;
}

SystemLanguage PlayerPrefsManager::Language() const {
    return IsSupported(settings_.language) ? settings_.language : DefaultLanguage();
}

void PlayerPrefsManager::SetLanguage(SystemLanguage language) {
    settings_.language = language;
    DeviceKeys::DefaultLanguage.Set(static_cast<int>(language));
    Preferences::Save();
}

// --- heroes

void PlayerPrefsManager::SetHeroMasteryData(const HeroMasteryData& mastery) {
    const auto known = std::ranges::find(local_.heroMasteries, mastery.id, &HeroMasteryData::id);
    if (known != local_.heroMasteries.end()) {
        *known = mastery;
        return;
    }
    local_.heroMasteries.push_back(mastery);
    Save();
}

std::optional<HeroMasteryData> PlayerPrefsManager::GetHeroMasteryData(std::uint64_t cardId) const {
    const GCard* card = StaticDataManager::GetEntityComponent<GCard>(cardId);
    if (!card) return {};
    const auto known = std::ranges::find(local_.heroMasteries, card->matchObj, &HeroMasteryData::id);
    return known == local_.heroMasteries.end() ? std::nullopt : std::optional(*known);
}

void PlayerPrefsManager::SetHeroXp(std::uint64_t heroId, std::int32_t xp) {
    for (HeroMasteryData& mastery : local_.heroMasteries)
        if (mastery.id == heroId) mastery.xp = xp;
}

void PlayerPrefsManager::SetLastSkinForHero(std::uint64_t skinId, std::uint64_t cardId) {
    const auto known = std::ranges::find(local_.skinSettings, cardId, &SkinSetting::cardId);
    if (known != local_.skinSettings.end()) {
        known->skinId = skinId;
        return;
    }
    local_.skinSettings.push_back({cardId, skinId});
    Save();
}

std::uint64_t PlayerPrefsManager::GetLastSkinForHero(std::uint64_t cardId) const {
    const auto known = std::ranges::find(local_.skinSettings, cardId, &SkinSetting::cardId);
    return known == local_.skinSettings.end() ? NoSkin : known->skinId;
}

}  // namespace Korrund
