#pragma once

#include <algorithm>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "Tovrenn.Runtime/core/PlayerPreferences.h"
#include "base/KeptFile.h"
#include "base/Time.h"

namespace Korrund {

// One player's settings, and what he has already seen. Changes stay in memory until Save(). Preferences of the device
// are in DeviceKeys.
class PlayerPrefsManager {
    PlayerSettings settings_;
    PlayerLocalData local_;
    std::optional<KeptFile> file_;  // empty when saving is turned off

public:
    using Settings = PlayerSettings;
    using LocalData = PlayerLocalData;
    using QuestProgressState = Korrund::QuestProgressState;
    using SkinSetting = Korrund::SkinSetting;

    static constexpr std::uint64_t NoSkin = 0xFFFFFFFF;

    // Reads the player's file. The three arguments are the initial values of a new file.
    PlayerPrefsManager(const MetaPlayerData& defaultPlayerData, const MetaRewardsData& defaultRewards,
                       std::uint32_t defaultFtueProgress);

    // The folder for one player's data on this device; his preferences are in a file beside it. The id comes from the
    // server: if it isn't valid as a file name, this throws an Error.
    static std::string PlayerFolder(const std::string& playerId);
    static void DeletePlayer(const std::string& playerId);

    bool Save();  // false when the file can't be written; the next call tries again

    void StopSaving() { file_.reset(); }  // the account and its file were deleted

    // The language last chosen on this device, or else the system's; English when the game doesn't support that.
    static SystemLanguage DefaultLanguage();
    static std::span<const SystemLanguage> SupportedLanguages();  // in the order of the language list
    static bool IsSupported(SystemLanguage language);

    SystemLanguage Language() const;
    void SetLanguage(SystemLanguage language);  // also stores it as the device's language

#define KEPT_AS(Get, Set, member)         \
    const decltype(member)& Get() const { \
        return member;                    \
    }                                     \
    void Set(decltype(member) value) {    \
        member = std::move(value);        \
    }
#define KEPT(Name, member) KEPT_AS(Name, Set##Name, member)

    KEPT(LimitFPS, settings_.lowFps)
    KEPT(Sound, settings_.sound)
    KEPT(Music, settings_.music)
    KEPT(PersonalizedAd, settings_.personalizedAd)
    KEPT(ShowDamage, settings_.showDamage)
    KEPT(Replay, settings_.replay)
    KEPT(InviteURI, settings_.inviteUri)
    KEPT(TrainingDifficulty, settings_.trainingDifficulty)
    KEPT(ControlScheme, settings_.controlScheme)
    KEPT(ChatMuted, settings_.chatMuted)
    KEPT(LanguageFiltering, settings_.languageFiltering)
    KEPT(LastBattlepassScreen, settings_.lastBattlepassScreen)
    KEPT(Vibration, settings_.vibration)

    KEPT_AS(activeQuests, SetActiveQuests, local_.activeQuestsList)
    KEPT_AS(questProgress, SetQuestProgress, local_.questProgress)
    KEPT_AS(starroad, SetStarroad, local_.starroad)
    KEPT(WarPassData, local_.warpassdata)
    KEPT(TopQuestData, local_.topQuestData)
    KEPT(FtueProgress, local_.ftueProgress)
    KEPT(LastCardGuid, local_.lastCardGuid)
    KEPT(LastEmoteGuid, local_.lastEmoteGuid)
    KEPT(LastSkinGuid, local_.lastSkinGuid)
    KEPT(LastTowerSkinGuid, local_.lastTowerSkinGuid)
    KEPT(LastEventOfferGuid, local_.lastEventOfferGuid)
    KEPT(LastSupplyID, local_.lastSupplyID)
    KEPT(LastSpecialOffers, local_.lastSpecialOffers)
    KEPT(LastNewSpecialOffer, local_.lastNewSpecialOffer)
    KEPT(LastChatMessageSeenTimestamp, local_.lastChatMessageSeenTimestamp)
    KEPT(LastFortuneChestGuid, local_.fortuneChestGuid)
    KEPT(CardInfoOpenOnPreview, local_.cardInfoOpenOnPreview)
    KEPT(LastSpectateMaxMedals, local_.lastSpectateMaxMedals)
    KEPT(LastSpectateMinMedals, local_.lastSpectateMinMedals)
    KEPT(LastClanLevel, local_.clanLevel)
    KEPT(LastClanId, local_.clanId)
    KEPT(LastPlayerContribution, local_.contribution)
    KEPT(LastBattlepassId, local_.lastBattlepassId)
    KEPT(BattlepassToAnnounce, local_.battlepassToAnnounce)
    KEPT(OpenEventData, local_.openEventData)
    KEPT(MatchPlayedSinceLastAd, local_.matchPlayedSinceLastAd)
    KEPT(UserWalletAddress, local_.userWalletAddress)
    KEPT(TryHero, local_.tryHero)
    KEPT(TrySkin, local_.trySkin)
    KEPT(TryOverLeagueInfo, local_.tryOverLeagueInfo)
    KEPT(IsTraining, local_.isTraining)
    KEPT(IsEventMatch, local_.isEventMatch)
#undef KEPT
#undef KEPT_AS

    const MetaPlayerData& PlayerData() const {
        return *local_.playerData;
    }
    MetaPlayerData& PlayerData() {
        return *local_.playerData;
    }
    void SetPlayerData(MetaPlayerData player) {
        local_.playerData = std::move(player);
    }
    const MetaRewardsData& RewardsData() const {
        return *local_.rewardsData;
    }
    void SetRewardsData(MetaRewardsData rewards) {
        local_.rewardsData = std::move(rewards);
    }
    const std::vector<std::string>& EmoteDeck() const {
        return *local_.emoteDeck;
    }
    void SetEmoteDeck(std::vector<std::string> emotes) {
        local_.emoteDeck = std::move(emotes);
    }

    // Both lists may be changed by screens.
    std::vector<QuestProgressState>& questProgress() {
        return local_.questProgress;
    }
    std::vector<std::string>& MineBotsShowHistory() {
        return local_.mineBotsShowHistory;
    }

    std::int32_t LastNewSpecialOfferTime() const {
        return static_cast<std::int32_t>(std::clamp<double>(local_.lastNewSpecialOfferTime, INT32_MIN, INT32_MAX));
    }
    void SetLastNewSpecialOfferTime(std::int32_t time) {
        local_.lastNewSpecialOfferTime = time;
    }
    Time LastWalletOfferTime() const {
        return Time::FromSeconds(local_.lastWalletOfferTime);
    }
    void SetLastWalletOfferTime(Time time) {
        local_.lastWalletOfferTime = time.Seconds();
    }
    Time LastSeenEventsTime() const {
        return Time::FromSeconds(local_.lastSeenEventsTimeStamp);
    }
    void SetLastSeenEventsTime(Time time) {
        local_.lastSeenEventsTimeStamp = time.Seconds();
    }

    // The mastery of a hero that was last shown. The first entry of a hero is saved at once.
    void SetHeroMasteryData(const HeroMasteryData& mastery);
    std::optional<HeroMasteryData> GetHeroMasteryData(std::uint64_t cardId) const;
    void SetHeroXp(std::uint64_t heroId, std::int32_t xp);  // `heroId`: the hero's match object

    // The skin that a hero wore last; NoSkin when none is known. The first entry of a hero is saved at once.
    void SetLastSkinForHero(std::uint64_t skinId, std::uint64_t cardId);
    std::uint64_t GetLastSkinForHero(std::uint64_t cardId) const;

private:
    struct Stored;
    std::optional<Stored> Load();
    void TakeOverOldFile(const std::string& oldFile) const;
};

}  // namespace Korrund
