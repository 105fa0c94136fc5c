#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "Tovrenn.StaticData/ComponentTable.h"
#include "Tovrenn.StaticData/Entity.h"

namespace Korrund {

struct EventPlanning;
struct GAchievement;
struct GCardUpgrade;
struct GClanConfig;
struct GClanLevel;
struct GClanSupply;
struct GInitialTransaction;
struct GMatchLeague;
struct GMatchMakeConfig;
struct GMatchMasteryConfig;
struct GMatchPlayerLevel;
struct GMatchServerSetup;
struct MasteryLevel;
struct MasteryLevelBadge;

// Where the game data comes from. The program sets it before the first look-up.
struct StaticDataSource {
    std::function<std::string(EntityId)> entity = {};  // one entity as JSON; empty when there is none
    // A file by its path, which is "gdata:" and a name for game data; nothing when there is none.
    std::function<std::optional<std::string>(const std::string& path)> file = {};
    // A displayed text, by table and key. Without this function the key is used.
    std::function<std::string(std::string_view table, std::string_view key)> text = {};
    // The value of an attribute at a card's level; by default GetFinalAttribute of LevelScaling.h.
    std::function<float(std::uint32_t initTransactionId, float baseVal, float baseMulti, float baseAbs, int cardLevel,
                        std::uint32_t rarity)>
        finalAttribute = {};
};

// The game's data: entities by id, and look-ups on them. Main thread only.
//
// Returned objects are read-only. They stay valid until the data is initialised for the second time after the look-up.
// Missing things are null, NoEntity or an empty list unless a comment says otherwise.
class StaticDataManager {
public:
    static void SetSource(StaticDataSource source);
    static StaticDataSource FolderSource(const std::string& folder);  // files only, from a folder of the disk
    static void Reset();                                              // for tests

    // When these throw, the old data stays; the error has one line that says what is wrong and where.
    static void Init(EntityId initTransactionId, EntityId matchServerId);  // entities are fetched when they are needed
    static void InitFromFile(EntityId defaultInitTransaction);             // reads all entities at once, from the files
    static void EnsureEditorInit();  // calls InitFromFile(2) unless data is loaded

    static const Entity* GetEntity(EntityId id);
    template <class T>
    static const T* GetEntityComponent(EntityId id) {
        return GetComponent<T>(GetEntity(id));
    }
    static std::optional<std::string> LoadJsonFileFromDll(const std::string& path);
    static std::string GetLocaleText(std::string_view table, std::string_view key);
    static float GetFinalAttribute(float baseVal, float baseMulti, float baseAbs, int cardLevel, std::uint32_t rarity);

    static EntityId TransationId();
    static EntityId MatchServerId();
    static std::span<const EntityId> Cards();
    static std::span<const EntityId> Leagues();  // from the lowest up
    static std::span<const Entity* const> Chests();
    static std::span<const std::string> MasterLootNames();

    // All game data, in the order in which it is read.
    static constexpr std::string_view staticDataFiles[] = {
        "achievements.json", "ais.json",    "auras.json",        "avatars.json", "buffs.json",     "cards.json",
        "chests.json",       "clans.json",  "emotes.json",       "events.json",  "factories.json", "heroes.json",
        "leagues.json",      "maps.json",   "playerlevels.json", "quests.json",  "setup.json",     "shop.json",
        "skills.json",       "towers.json", "units.json",        "warpass.json", "skins.json",     "tests.json"};

    static constexpr EntityId GoldId = 51;
    static constexpr EntityId GemsId = 112;
    static constexpr EntityId MedalsId = 113;
    static constexpr EntityId CommonChestId = 2897445642;
    static constexpr EntityId RareChestId = 4229021903;
    static constexpr EntityId EpicChestId = 1484973118;
    static constexpr EntityId LegendaryChestId = 3191829790;
    static constexpr EntityId BTokenId = 1876792814;
    static constexpr EntityId HTokenId = 2993683733;
    static constexpr std::string_view VIOLENT_CONTENT = "******";  // replaces violent texts of players

    // By type and name. Only entities that were read from files have a type.
    static std::span<const Entity* const> GetEntitiesPerType(EntityType type);
    static std::vector<const Entity*> GetEntitiesPerTypes(std::initializer_list<EntityType> types);
    static EntityId GetEntityIdFromName(std::string_view entityName);
    static const GAchievement* GetAchievementByName(std::string_view name);  // null when the data was read from files

    // Economy
    static const GInitialTransaction* GetInitialTransaction();
    static const GMatchServerSetup* GetSrvSetup();
    static double GetSeasonRewardRegistrationPeriodDuration();
    static double GetAdRewardCooldown();  // seconds
    static int GetAdRewardCap(std::string_view id);
    static EntityId GetResourcePerType(int index);
    static std::vector<EntityId> GetStartingDeck();
    static bool FtueExists(std::string_view name);
    static const GMatchMakeConfig* GetLeagueMatchMakeConfig(EntityId leagueId, EntityId eventId);

    // Levels of the player, from 0
    static int GetMaxPlayerLevel();
    static std::uint32_t GetXpRequieredForPlayerLevel(int playerLevel);
    static EntityId SideTower(int playerLevel);

    // Cards. Rarity 4 is a hero: heroes have no upgrades.
    static const GCardUpgrade* GetCardUpgrade(int level);
    static int GetCardUpgradeAmount(EntityId cardId, int level);
    static int GetCardUpgradeGoldAmount(EntityId cardId, int level);
    static int GetCardUpgradeXpAmount(EntityId cardId, int level);
    static int GetCardMaxLevel(int rarity);
    static int GetCardCollectionSize();
    static int GetHeroCollectionSize();
    static float GetLevelModifierForRarity(int level, int rarity);
    static int GetDefaultLevelForRarity(int rarity);
    static EntityId GetCardForMatchObject(EntityId unitId);
    static EntityId GetLeagueIdForCard(EntityId cardId);
    static const GMatchLeague* GetLeagueForCard(EntityId cardId);
    static int GetEloForCard(EntityId cardId);

    // Leagues
    static EntityId GetLeagueForMedals(int medals);
    static int GetMedalForLeague(EntityId league);
    static int GetMinMedalForLeague(EntityId leagueId);
    static EntityId GetNextLeague(EntityId leagueId);
    static EntityId GetPreviousLeague(EntityId leagueId);
    static std::vector<EntityId> GetSeasonLeagues();
    static EntityId GetFirstSeasonLeagueId();
    static std::vector<EntityId> GetLeagueCards(EntityId league);
    static std::vector<std::string> GetLeagueMaps(EntityId league);
    static EntityId GetLeagueIdForShopEntry(EntityId shopEntryId);
    static std::span<const EntityId> GetTutorialLeagues();  // there are none today
    static EntityId FirstTutorialLeague();
    static bool IsTutorialLeague(EntityId leagueId);
    static std::uint32_t GetFtueIndexFromLeagueId(EntityId league);

    // Chests
    static const Entity* GetChestByName(std::string_view name);
    static EntityId GetChestForLeague(EntityId baseChestId, EntityId leagueId);
    static EntityId GetWarpassChestForMedals(EntityId baseChestId, EntityId leagueId);
    static EntityId GetWarpassChestForMedals(EntityId baseChestId, int medals);
    static EntityId GetChestLeague(EntityId chestId);
    static std::vector<const Entity*> GetMasterLoot(std::string_view ext);
    static EntityId ChestMapper(std::string_view rarity);
    static EntityId MineBotMapper(std::string_view rarity);

    // Clans
    struct XpRange {
        int min, max;
        bool operator==(const XpRange&) const = default;
    };
    struct ClanChest {
        int level;
        const GClanSupply* supply;
    };
    static const GClanConfig* GetClanConfig();
    static int GetClanLevel(int xp);
    static int GetClanMaxMembers(int xp);
    static int GetClanChestMaxLevel(int xp);
    static XpRange GetXpRangeForClanLevel(int level);
    static int GetClanChestLevelForSkulls(int skullCount, int xp);
    static EntityId GetClanChestBaseChestId(int skullCount, int xp);
    static int GetClanChestRequieredSkulls(int level);
    static int GetClanChestRequieredMemberMinSkulls(int level);
    static ClanChest GetClanChestByRewardId(EntityId rewardId);  // its level is -1 when there is none
    static int GetRequieredClanLevelForSupply(int supplyLevel);
    static std::span<const GClanSupply> GetClanBaseChestsIds();
    static std::map<std::string, int> GetBadgeFramesUnlockLevel();
    static std::map<std::string, int> GetBadgeSymbolsUnlockLevel();
    static float GetClanChestDuration();  // seconds, as the next two
    static float GetClanChestCooldown();
    static float GetClanChestLockDuration();
    // The chest that this number of skulls has reached, or with `next` the following one. Levels go up to `maxLevel`.
    static ClanChest GetClanChestDataForSkulls(int skulls, int maxLevel, bool next);

    // Mastery of heroes
    static const GMatchMasteryConfig* GetHeroMatchMasteryConfig();
    static EntityId GetHeroMasteyLeagueUnlock();
    static bool IsMasteryHeroUnlocked(int maxMedals);
    static int GetXpPerGems();
    static int GetRequieredXpForMasterLevel(int level);
    static std::span<const MasteryLevel> GetHeroMasteryLevels();
    static std::span<const MasteryLevelBadge> GetHeroMasteryBadgesFromTitanId(EntityId titanId);
    static std::span<const MasteryLevelBadge> GetHeroMasteryBadges(EntityId cardId);
    static std::map<int, float> GetCumulativeOverrides(EntityId cardId, int level);  // by Attributes

    // Events
    static std::span<const EventPlanning> GetEventPlanner();
};

}  // namespace Korrund
