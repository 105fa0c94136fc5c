#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "Engine/SystemLanguage.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "base/Enum.h"
#include "base/Fields.h"

// The preference file of one player, as it lies on the device: its names can't change any more. What a file lacks keeps
// the default given here.

namespace Korrund {

// How cards are played.
ENUM(EControlScheme, dragAndDrop = 1, selectAndPlay, mouse, dragOrTap)

struct PlayerSettings {
    bool lowFps = false, sound = false, music = false, personalizedAd = false, showDamage = false, replay = false;
    Corvane::SystemLanguage language{};
    std::string inviteUri;
    std::int32_t trainingDifficulty = 1;
    EControlScheme controlScheme = EControlScheme::dragAndDrop;
    bool chatMuted = false;
    bool languageFiltering = true;
    std::int32_t lastBattlepassScreen = 0;
    bool vibration = true;
    FIELDS(PlayerSettings, lowFps, sound, music, personalizedAd, showDamage, replay, language, inviteUri,
           trainingDifficulty, controlScheme, chatMuted, languageFiltering, lastBattlepassScreen, vibration)
};

struct QuestProgressState {
    std::string guid;
    std::int32_t progress = 0;
    FIELDS(QuestProgressState, guid, progress)
};

struct SkinSetting {
    std::uint64_t cardId = 0, skinId = 0;
    FIELDS(SkinSetting, cardId, skinId)
};

// What the screens showed last: they begin with it and move on to what holds now.
struct PlayerLocalData {
    std::vector<HeroMasteryData> heroMasteries;
    std::optional<MetaPlayerData> playerData;  // only a file may lack these two
    std::optional<MetaRewardsData> rewardsData;
    std::vector<QuestList> activeQuestsList;
    std::vector<QuestProgressState> questProgress;
    QuestData starroad;
    WarPassData warpassdata;
    TopQuestData topQuestData;
    std::uint32_t ftueProgress = 0;
    std::string lastCardGuid, lastEmoteGuid, lastSkinGuid, lastTowerSkinGuid, lastEventOfferGuid, lastSupplyID;
    std::vector<std::string> lastSpecialOffers;
    std::string lastNewSpecialOffer;
    double lastNewSpecialOfferTime = 0;
    double lastChatMessageSeenTimestamp = 0;
    std::string fortuneChestGuid;
    bool cardInfoOpenOnPreview = false;
    std::int32_t lastSpectateMaxMedals = -1, lastSpectateMinMedals = -1;  // -1 is no bound
    std::vector<SkinSetting> skinSettings;
    std::int32_t clanLevel = 0;
    std::string clanId;
    std::int32_t contribution = 0;
    std::optional<std::vector<std::string>> emoteDeck;  // only a file may lack it
    std::string lastBattlepassId;
    double lastSeenEventsTimeStamp = 0;  // seconds since 1970 UTC
    EventData openEventData;
    std::int32_t matchPlayedSinceLastAd = 0;
    std::string userWalletAddress;
    std::vector<std::string> mineBotsShowHistory;
    std::uint64_t tryHero = 0, trySkin = 0;
    bool tryOverLeagueInfo = false, isTraining = false, isEventMatch = false;
    FIELDS(PlayerLocalData, heroMasteries, playerData, rewardsData, activeQuestsList, questProgress, starroad,
           warpassdata, topQuestData, ftueProgress, lastCardGuid, lastEmoteGuid, lastSkinGuid, lastTowerSkinGuid,
           lastEventOfferGuid, lastSupplyID, lastSpecialOffers, lastNewSpecialOffer, lastNewSpecialOfferTime,
           lastChatMessageSeenTimestamp, fortuneChestGuid, cardInfoOpenOnPreview, lastSpectateMaxMedals,
           lastSpectateMinMedals, skinSettings, clanLevel, clanId, contribution, emoteDeck, lastBattlepassId,
           lastSeenEventsTimeStamp, openEventData, matchPlayedSinceLastAd, userWalletAddress, mineBotsShowHistory,
           tryHero, trySkin, tryOverLeagueInfo, isTraining, isEventMatch)
};

}  // namespace Korrund
