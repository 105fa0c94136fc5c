#pragma once

#include <cstdint>

// The interface between the front end and the native client library. The front end looks each function up by its name
// at the first call (Tovrenn.Interop/Native.h); only the library defines them.
//
// Texts are NUL-terminated UTF-8 and belong to the side that passes them: copy them before the call or callback
// returns. A missing value is an empty text, never null. A flag is a 32-bit integer. Records are packed. Callbacks are
// made on the main thread, from inside AppTrigger, and stay registered for the whole run.

using DllFlag = std::int32_t;

#pragma GCC visibility push(default)
extern "C" {

struct [[gnu::packed]] DllPointData {
    float point[3];
    float size;
};
struct [[gnu::packed]] DllLineData {
    float start[3];
    float end[3];
};
struct [[gnu::packed]] DllSphereData {
    float point[3];
    float radii;
};
struct [[gnu::packed]] DllTextBuffer {
    std::uint32_t size;
    const char* buffer;
};
struct [[gnu::packed]] DllFrameStats {
    std::uint64_t latency;   // milliseconds
    std::int64_t utcOffset;  // milliseconds from the device's clock to the server's
};
struct DllColor {
    float r, g, b, a;
};
static_assert(sizeof(DllPointData) == 16 && sizeof(DllLineData) == 24 && sizeof(DllSphereData) == 16);
static_assert(sizeof(DllTextBuffer) == 12 && sizeof(DllFrameStats) == 16);

using DllTextCallback = void (*)(const char* text);
using DllStateCallback = void (*)(const char* newState, const char* previousState);
using DllPointsCallback = void (*)(const DllPointData* points, std::uint32_t count, DllColor color);
using DllLinesCallback = void (*)(const DllLineData* lines, std::uint32_t count, DllColor color);
using DllSpheresCallback = void (*)(const DllSphereData* spheres, std::uint32_t count, DllColor color, DllFlag flat);
using DllConsoleCommandCallback = DllFlag (*)(const char* name, const char* description);
// `path` is the one that was listened to, `key` the full path of the changed node, `value` its new JSON text ("null"
// when it was removed); `existed` is 0 when this change created the node.
using DllDocumentCallback = void (*)(const char* path, const char* key, const char* value, std::uint32_t existed);
using DllRpcCallback = DllFlag (*)(const char* name, const char* json);
using DllWriteValueCallback = DllFlag (*)(const char* key, const char* value);
using DllReadValueCallback = char* (*)(const char* key);  // made with malloc; the library frees it

// --- the library's life
// The world of simulated servers (players, clans, matches) is kept in the folder that the environment names as
// MIREVALE_WORLD, else in "world" inside the data folder. Phones with different data folders may share one.
// Where the environment has MIREVALE_VETERAN, a developer build starts as after the command "veteran".
// MIREVALE_LATENCY has the seconds that requests take at first.
DllFlag AppStart(const char* dataFolder);
void AppTrigger();  // called once a frame; due results, notices and changes are reported within the call
// For a game that runs faster or slower than real time: after the first call, only these calls move the world's clock.
void AppPassTime(double seconds);
void AppEnd();
const char* GetAppVersion();  // "(1.2.3) …"
const char* GetGDVersion();
DllFlag GetFrameStats(DllFrameStats* stats);
// After a long absence the servers first catch up with it. Returns how far they are, 0 to 1; until 1 they answer
// nothing.
float GetCaughtUp();
// The address of the simulated web servers on this machine: "http://127.0.0.1:4711/". Valid before AppStart, too.
const char* LocalServices();

// --- states
void SetErrorStateFunction(DllStateCallback callback);
void SetProxyStateFunction(DllStateCallback callback);
void SetStartStateFunction(DllStateCallback callback);
const char* GetErrorResult();
void RequestError(const char* errorType);

// --- logs, debug drawing, developer console
void SetErrorFunction(DllTextCallback callback);
void SetWarningFunction(DllTextCallback callback);
void SetDebugLogFunction(DllTextCallback callback);
void SetConsoleLogFunction(DllTextCallback callback);
void SetDebugPointsFunction(DllPointsCallback callback);
void SetDebugLinesFunction(DllLinesCallback callback);
void SetDebugSpheresFunction(DllSpheresCallback callback);
DllFlag SetupDevConsole();
DllFlag ExecDevConsoleCmd(const char* command);
void SetDevConsoleAddCmdFunction(DllConsoleCommandCallback callback);

// --- login
DllFlag EnterLoginScreen();
// In developer builds the console command "token USER" makes a new user of that name, or takes the one that exists, and
// prints a token for it: the next AppTrigger gives it to the console log.
DllFlag UserTokenLogin(const char* userToken, const char* trackingData);
DllFlag UserIdLogin(const char* userId, const char* trackingData);  // developer builds only
void SetLoginStateFunction(DllStateCallback callback);

// --- what the player owns

struct [[gnu::packed]] DllMetaPlayerData {
    const char *loginId, *playerId, *name;
    std::uint64_t owner;
    std::uint32_t level, xp, gold, gems, medals, maxmedals, stars;
    std::uint32_t prevLevelXp, nextLevelXp;  // experience at which the level begins and ends; the last level ends at 0
    std::uint32_t initId, leagueId, towerId, isViolent;
};
struct [[gnu::packed]] DllMetaCardData {
    const char* assetId;
    std::uint64_t staticId;
    std::uint32_t level, rarity, amount, slot, cmdPoints;
    std::uint32_t upgradeCardAmount, upgradeGoldAmount, upgradeXpAmount;  // 0 when there is no next level
    std::uint32_t isNew;
};
struct [[gnu::packed]] DllMetaCardsData {
    DllMetaCardData cards[255];  // by slot
    std::uint32_t numCards;
};
struct [[gnu::packed]] DllMetaDeckData {
    std::uint32_t cardSlots[9];  // the hero first; 0xFFFFFFFF for an empty position
};
struct [[gnu::packed]] DllMetaDecksData {
    DllMetaDeckData decks[5];
    std::uint32_t activeDeck;
};
struct [[gnu::packed]] DllMetaRewardData {  // a chest slot
    const char* assetId;                    // empty for an empty slot
    std::uint64_t staticId;
    std::uint64_t creationDate;  // when its timer started, in milliseconds since 1970
    float consumeCooldown;       // seconds
    std::uint32_t isLocked, isPremium;
};
struct [[gnu::packed]] DllMetaRewardsData {
    DllMetaRewardData rewards[6];  // four of won matches, the free chest, the star chest
};
static_assert(sizeof(DllMetaPlayerData) == 84 && sizeof(DllMetaCardData) == 52 && sizeof(DllMetaCardsData) == 13264);
static_assert(sizeof(DllMetaDecksData) == 184 && sizeof(DllMetaRewardData) == 36 && sizeof(DllMetaRewardsData) == 216);

// `type` is "MetaPlayer"; `param` names the data to read again. Order within a frame: "CardsUpdate", the changes of the
// document, "PlayerUpdate", "DecksUpdate", "RewardsUpdate", then results and pushes.
using DllMetaCallback = void (*)(const char* type, const char* param);

void SetMetaCallbackFunction(DllMetaCallback callback);
DllFlag GetMetaPlayerInfo(DllMetaPlayerData* player);  // all four return 0 when nobody is logged in
DllFlag GetMetaPlayerCards(DllMetaCardsData* cards);
DllFlag GetMetaPlayerDecks(DllMetaDecksData* decks);
DllFlag GetMetaPlayerRewards(DllMetaRewardsData* rewards);
DllFlag UnlockMetaReward(std::uint32_t slot);   // starts a chest's timer; the result arrives as a push
DllFlag ConsumeMetaReward(std::uint32_t slot);  // opens a chest; its contents arrive as a push
DllFlag UpgradeMetaCard(std::uint32_t slot);
DllFlag AddMetaCardToDeck(std::uint32_t slot, std::uint32_t deck, std::uint32_t position);
DllFlag SetMetaActiveDeck(std::uint32_t deck);
// A JSON list of ids. `onlyValid`: only entries that the player could buy if he had the money.
const char* GetShopEntries(std::uint64_t leagueId, std::uint32_t onlyValid, const char* filterJson);

// --- matches
// Times are seconds of the match's clock, lists are as long as their number says.

struct [[gnu::packed]] DllCardData {  // a card of the hand
    const char* assetId;
    std::uint64_t staticId;
    std::uint32_t commandPoints, level, rarity;
    double lifeTime;
    float colVolume, effectRadius;
    std::uint32_t effectMode;
};
struct [[gnu::packed]] DllMatchEntityBuff {
    const char* assetId;
    double startTime, endTime, cooldownStart, cooldownEnd;
    std::uint64_t staticId;
};
struct [[gnu::packed]] DllMatchEntityAttributes {
    std::int32_t maxhealth, health, armor, damage, stateIdx;
    float cooldown, speed, viewDist, minSkillRange, maxSkillRange;
    std::uint32_t numBuffs;
    DllMatchEntityBuff buffs[6];
    std::int32_t targetable;
};
struct [[gnu::packed]] DllMatchTitanAttributes {
    std::uint32_t state;
    std::uint64_t targetId;
    float targetPosX, targetPosY;
};
struct [[gnu::packed]] DllMatchEntityData {
    const char* assetId;
    std::uint64_t staticId, playerId, objectId;
    std::uint32_t level;
    float viewVolume;
    double lifeTime, maxLifeTime, spawnLockTime;
    std::uint32_t targetable;
    std::uint64_t skinId;
};
struct [[gnu::packed]] DllMatchSkillData {
    const char* assetId;
    std::uint64_t staticId;
    std::uint32_t salve, maxSalves, value;
    double start, end;
    float dstPosX, dstPosY;
    std::uint64_t skinId;
};
struct [[gnu::packed]] DllMatchSkillEndData {
    const char* assetId;
    std::uint64_t staticId;
    double time;
    std::uint32_t isInterupted;
};
struct [[gnu::packed]] DllMatchSkillResultData {
    const char* assetId;
    std::uint32_t value;
    double time;
    std::uint64_t skinId;
};
struct [[gnu::packed]] DllMatchDeployActionData {
    float posX, posY;
    double startTime, endTime;
};
struct [[gnu::packed]] DllMatchDeploymentData {
    const char* assetId;
    std::uint64_t playerId, objectId;
    float volume;
    double startTime;
    const char *behaviour, *behaviourAssetId;
    std::uint32_t actionCount;
    DllMatchDeployActionData actions[32];
};
struct [[gnu::packed]] DllMatchTickMember {
    std::uint64_t owner;
    float commandPoints;
    std::uint64_t cards[4];
    std::uint32_t online;
};
struct [[gnu::packed]] DllMatchTickData {  // team A is the local side
    float commandPoints;
    double mainTime, matchTime;
    const char *state, *combatMode;
    std::uint32_t numMembersA;
    DllMatchTickMember membersA[2];
    std::uint32_t numMembersB;
    DllMatchTickMember membersB[2];
};
struct [[gnu::packed]] DllMatchPlayerData {  // isHuman: the local player
    const char* name;
    std::uint64_t owner;
    std::uint32_t teamId;
    std::uint64_t titanId;
    std::uint32_t isHuman, medals;
    std::uint64_t leagueId, aiId;
    const char *avatar, *country, *clanName, *clanBadgeColor, *clanBadgeFrame, *clanBadgeSymbol;
    std::uint64_t cardPool[9];
    std::uint32_t towerId, isViolent, clanIsViolent, masteryLvl, level;
    std::uint64_t skinId;
    std::uint32_t teamSlot;
};
struct [[gnu::packed]] DllMatchSpectatorData {
    const char* name;
    std::uint64_t owner;
    std::uint32_t isHuman, isViolent;
};
struct [[gnu::packed]] DllMatchPlayerOrder {
    std::uint32_t rpcId;
    double cooldownTime, cooldownLength;
    std::uint32_t blockedByEnemyArea;
};
struct [[gnu::packed]] DllMatchPlayerOrders {
    std::uint32_t numOrders;
    DllMatchPlayerOrder orders[4];
};
struct [[gnu::packed]] DllMatchInstanceData {
    std::uint64_t mapId, leagueId;
    const char* type;
    std::uint32_t optInKi;
    std::uint64_t matchId, eventId;
    const char* eventGuid;
};
struct [[gnu::packed]] DllMatchResultCard {
    std::uint64_t staticId;
    std::uint32_t level, count;
};
struct [[gnu::packed]] DllMatchResultReward {
    const char* assetId;
    std::uint64_t staticId;
    std::uint32_t amount;
};
struct [[gnu::packed]] DllMatchResultPlayer {
    const char* name;
    std::uint32_t teamId, isHuman, towers;
    std::int32_t medals;
    std::uint64_t titanId;
    std::int32_t bonusMedals;
    std::uint32_t baseMedals;
    const char *avatar, *country, *clanName, *clanBadgeColor, *clanBadgeFrame, *clanBadgeSymbol;
    std::uint32_t isViolent, clanIsViolent;
    std::uint64_t skinId;
    std::uint32_t masteryLvl, level;
    DllMatchResultCard cards[9];
};
struct [[gnu::packed]] DllMatchResultData {
    DllMatchResultPlayer players[4];
    DllMatchResultReward rewards[2];
    std::uint32_t numPlayers, numRewards, winnerTeamId;
    double time;
    std::uint32_t koWin;
    std::uint64_t matchId;
    const char* matchType;
    std::uint32_t optInKi, masteryXp, masteryXpBoost;
    std::uint64_t eventId;
    const char* eventGuid;
    std::uint32_t flawlessWin;
};
static_assert(sizeof(DllCardData) == 48 && sizeof(DllMatchEntityBuff) == 48 && sizeof(DllMatchEntityAttributes) == 336);
static_assert(sizeof(DllMatchTitanAttributes) == 20 && sizeof(DllMatchEntityData) == 76 &&
              sizeof(DllMatchSkillData) == 60);
static_assert(sizeof(DllMatchSkillEndData) == 28 && sizeof(DllMatchSkillResultData) == 28 &&
              sizeof(DllMatchDeployActionData) == 24);
static_assert(sizeof(DllMatchDeploymentData) == 824 && sizeof(DllMatchTickMember) == 48 &&
              sizeof(DllMatchTickData) == 236);
static_assert(sizeof(DllMatchPlayerData) == 204 && sizeof(DllMatchSpectatorData) == 24 &&
              sizeof(DllMatchPlayerOrder) == 24);
static_assert(sizeof(DllMatchPlayerOrders) == 100 && sizeof(DllMatchInstanceData) == 52 &&
              sizeof(DllMatchResultCard) == 16);
static_assert(sizeof(DllMatchResultReward) == 20 && sizeof(DllMatchResultPlayer) == 256 &&
              sizeof(DllMatchResultData) == 1136);

using DllMatchObjectCallback = void (*)(std::uint64_t id);
using DllMatchCallback = void (*)(const char* type, const char* param);
using DllMatchLogicTickCallback = void (*)(DllMatchTickData tick);
using DllMatchAddPlayerCallback = void (*)(std::uint64_t id, DllMatchPlayerData player);
using DllMatchAddSpectatorCallback = void (*)(std::uint64_t id, DllMatchSpectatorData spectator);
using DllMatchPlayerOrdersCallback = void (*)(std::uint64_t id, DllMatchPlayerOrders orders);
using DllMatchShowInstanceCallback = void (*)(std::uint64_t id, DllMatchInstanceData instance);
using DllMatchShowDeploymentCallback = void (*)(std::uint64_t id, DllMatchDeploymentData deployment, float px,
                                                float py);
using DllMatchShowEntityCallback = void (*)(std::uint64_t id, DllMatchEntityData entity, float px, float py, float dx,
                                            float dy);
using DllMatchTransformEntityCallback = void (*)(std::uint64_t id, float px, float py, float dx, float dy);
using DllMatchDeathEntityCallback = void (*)(std::uint64_t id, double time);
using DllMatchTargetEntityCallback = void (*)(std::uint64_t id, std::uint64_t target, std::uint8_t slot, double time);
using DllMatchSkillCallback = void (*)(std::uint64_t id, std::uint64_t target, std::uint8_t slot,
                                       DllMatchSkillData skill);
using DllMatchEndSkillEntityCallback = void (*)(std::uint64_t id, std::uint8_t slot, DllMatchSkillEndData end);
using DllMatchResultSkillEntityCallback = void (*)(std::uint64_t id, std::uint8_t slot, DllMatchSkillResultData result);
using DllMatchImpactAreaSkillCallback = void (*)(float px, float py, float radii, DllMatchSkillResultData result);
using DllMatchAttrUpdateEntityCallback = void (*)(std::uint64_t id, DllMatchEntityAttributes attributes);
using DllMatchReciveChatMsgCallback = void (*)(std::uint64_t id, const char* text);
using DllMatchCardPlayedCallback = void (*)(std::uint64_t owner, std::uint64_t card, float px, float py, double time);

void SetMatchCallbackFunction(DllMatchCallback callback);
void SetMatchLogicTickFunction(DllMatchLogicTickCallback callback);
void SetMatchAddPlayerFunction(DllMatchAddPlayerCallback callback);
void SetMatchRemPlayerFunction(DllMatchObjectCallback callback);
void SetMatchAddSpectatorFunction(DllMatchAddSpectatorCallback callback);
void SetMatchRemSpectatorFunction(DllMatchObjectCallback callback);
void SetMatchPlayerOrdersFunction(DllMatchPlayerOrdersCallback callback);
void SetMatchShowInstanceFunction(DllMatchShowInstanceCallback callback);
void SetMatchHideInstanceFunction(DllMatchObjectCallback callback);
void SetMatchShowDeploymentFunction(DllMatchShowDeploymentCallback callback);
void SetMatchHideDeploymentFunction(DllMatchObjectCallback callback);
void SetMatchShowEntityFunction(DllMatchShowEntityCallback callback);
void SetMatchTransformEntityFunction(DllMatchTransformEntityCallback callback);
void SetMatchHideEntityFunction(DllMatchObjectCallback callback);
void SetMatchDeathEntityFunction(DllMatchDeathEntityCallback callback);
void SetMatchTargetEntityFunction(DllMatchTargetEntityCallback callback);
void SetMatchUseSkillEntityFunction(DllMatchSkillCallback callback);
void SetMatchEndSkillEntityFunction(DllMatchEndSkillEntityCallback callback);
void SetMatchResultSkillEntityFunction(DllMatchResultSkillEntityCallback callback);
void SetMatchChainSkillEntityFunction(DllMatchSkillCallback callback);
void SetMatchImpactAreaSkillFunction(DllMatchImpactAreaSkillCallback callback);
void SetMatchAttrUpdateEntityFunction(DllMatchAttrUpdateEntityCallback callback);
void SetMatchReciveChatMsgFunction(DllMatchReciveChatMsgCallback callback);
void SetMatchCardPlayedFunction(DllMatchCardPlayedCallback callback);

DllFlag PlayMatch();                                   // reported as the state "requestmatch", then "match"
DllFlag RequestQuitMatch();                            // cancels the search, or gives the match up
DllFlag FinishMatchResult(std::uint32_t stateSwitch);  // 1: back to the lobby
DllFlag MatchPlayCard(std::uint8_t slot, float px, float py);
DllFlag MatchChatMsg(const char* text);
DllFlag GetCardData(std::uint8_t slot, DllCardData* card);  // returns 0 for an empty slot
DllFlag GetMatchSpawnGridData(std::uint8_t slot, std::uint8_t* cells, std::int32_t cellCount, std::uint8_t* areas,
                              std::int32_t areaCount);
// Both can be called within the callback that announces the entity.
DllFlag GetMatchEntityAttr(std::uint64_t id, DllMatchEntityAttributes* attributes);
DllFlag GetMatchTitanAttr(std::uint64_t id, DllMatchTitanAttributes* attributes);
DllFlag GetMatchResultData(DllMatchResultData* result);

// --- requests
DllFlag SendJsonRPC(const char* name, const char* json);
DllFlag LocalJsonRPC(const char* name, const char* json);  // the result arrives within the call
void SetReciveJsonRPCFunction(DllRpcCallback callback);

// --- the document
const char* JsonDocFind(const char* path);
const char* JsonDocFindInArray(const char* path, const char* member);
DllFlag JsonDocSet(const char* path, const char* json, std::uint32_t* alreadyExists);
DllFlag JsonDocErease(const char* path);
DllFlag JsonDocAddListener(const char* path, DllDocumentCallback callback);
void JsonDocRemListener(const char* path, DllDocumentCallback callback);

// --- game data
const char* JsonGetEntity(std::uint64_t id);
const char* JsonGetEntityComponent(std::uint64_t id, const char* component);
DllFlag LoadTextFile(const char* path, DllTextBuffer* text);
// The value of an attribute in a match at a card's level, counted from 0.
float GetFinalAttribute(std::uint32_t initTransactionId, float baseVal, float baseMulti, float baseAbs,
                        std::int32_t cardLevel, std::uint32_t rarity);

// --- settings that the front end stores for the library
void SetWriteKeyValueFunction(DllWriteValueCallback callback);
void SetReadKeyValueFunction(DllReadValueCallback callback);
const char* GetKeyValue(const char* key);

}  // extern "C"
#pragma GCC visibility pop
