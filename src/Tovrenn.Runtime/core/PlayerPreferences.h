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

// The format of a player's preference file on the device. The names are part of the stored format and can't change. A
// missing field gets the default given here.

namespace Korrund {

// How cards are played.
ENUM(EControlScheme, dragAndDrop = 1, selectAndPlay, mouse, dragOrTap)

struct PlayerSettings {
    bool lowFps = false, sound = false, music = false, personalizedAd = false, showDamage = false, replay = false;
    SystemLanguage language{};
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

// The values that the screens showed last. Screens start from these and animate to the current ones.
struct PlayerLocalData {
    std::vector<HeroMasteryData> heroMasteries;
    std::optional<MetaPlayerData> playerData;  // these two are always set, but may be missing in an old file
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
    double lastWalletOfferTime = 0;  // when it was last announced, seconds since 1970 UTC
    double lastChatMessageSeenTimestamp = 0;
    std::string fortuneChestGuid;
    bool cardInfoOpenOnPreview = false;
    std::int32_t lastSpectateMaxMedals = -1, lastSpectateMinMedals = -1;  // -1 means no limit
    std::vector<SkinSetting> skinSettings;
    std::int32_t clanLevel = 0;
    std::string clanId;
    std::int32_t contribution = 0;
    std::optional<std::vector<std::string>> emoteDeck;  // always set, but may be missing in an old file
    std::string lastBattlepassId, battlepassToAnnounce;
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
           lastWalletOfferTime, lastChatMessageSeenTimestamp, fortuneChestGuid, cardInfoOpenOnPreview,
           lastSpectateMaxMedals, lastSpectateMinMedals, skinSettings, clanLevel, clanId, contribution, emoteDeck,
           lastBattlepassId, battlepassToAnnounce, lastSeenEventsTimeStamp, openEventData, matchPlayedSinceLastAd,
           userWalletAddress, mineBotsShowHistory, tryHero, trySkin, tryOverLeagueInfo, isTraining, isEventMatch)
};

}  // namespace Korrund
