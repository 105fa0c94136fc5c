#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "Engine/Component.h"
#include "Tovrenn.Match/model/MatchCardData.h"
#include "Tovrenn.Match/model/MatchDeploymentData.h"
#include "Tovrenn.Match/model/MatchEntityData.h"
#include "Tovrenn.Match/model/MatchInstanceData.h"
#include "Tovrenn.Match/model/MatchPlayerData.h"
#include "Tovrenn.Match/model/MatchResultData.h"
#include "Tovrenn.Match/model/MatchSkillData.h"
#include "Tovrenn.Match/model/MatchStates.h"
#include "Tovrenn.Match/model/MatchTickData.h"
#include "base/Geometry.h"
#include "base/Signal.h"

namespace Korrund {

class MatchEntity;
class MatchGame;
class MatchPlayer;

// Connects the native library's match with the one on the screen (MatchGame): reports of the library change the model
// and are announced here, orders of the player go to the library. There is one match at a time, so everything is
// static. The component stands in the match's scene and clears the match's state when that is unloaded.
class MatchManager : public Component {
public:
    using Hand = std::array<std::optional<MatchCardData>, 5>;  // the last card is the next one

    static void SetupDll();  // call it before the library starts

    // Uses that match's clock from now on. Called by the code that starts an offline match.
    static void Follow(MatchGame& game);

    // --- how the match stands
    static EMatchState MatchState();
    static EMatchCombatState MatchMode();
    static const std::optional<MatchResultData>& MatchResult();  // result of the finished match
    static bool HasTicked();                                     // since the start of this match
    static double FrameTime();                                   // the match's clock
    static double MatchTimer();                                  // remaining seconds of the phase
    static float CommandPoints();                                // the player's energy
    static const Hand& CardsData();
    static float BottomPlayerCommandPoints();
    static float TopPlayerCommandPoints();
    static std::vector<EntityId> TeammateCards(std::uint64_t owner);  // empty unless that player is a teammate
    static float TeammateCommandPoints(std::uint64_t owner);
    // Writes the energy of each member of the team (0 or 1) to the index of his owner id.
    static void GetTeamCommandPoints(std::uint32_t teamId, std::span<float> cmdPoints,
                                     std::span<const std::uint64_t> owners);

    static bool IsReplaying();
    static void SetIsReplaying(bool replaying);
    static void CleanUpMatchAfterReplay();
    static void SetMatchInResultState();

    // --- orders of the player; they return false when the library refuses
    static bool MatchPlayCard(int slot, Vec2 place);
    static bool RequestQuitMatch();
    static bool FinishMatchResult(std::uint32_t stateSwitch);  // 1: back to the lobby, 0: on to the next match
    static bool GetMatchSpawnGridData(int slot, std::span<std::uint8_t> cells, std::span<std::uint8_t> areas);
    static bool RecordAndSendMessage(const std::string& text);
    static void HeroMove(Vec3 point);
    static void HeroMove(const MatchEntity& entity);
    static void HeroAttack(const MatchEntity& entity);
    static void ForwardToTeam(std::span<const std::uint8_t> bytes);
    static void RecordPlaceCard(int slot, float x, float y);  // called while the player drags the card
    static void RecordStopPlacingCard(int slot);

    // --- what is told
    static Signal<EMatchState>& onStateChanged();
    static Signal<EMatchCombatState>& onMatchModeChanged();  // also sent when the mode stays the same
    static Signal<>& onTick();
    static Signal<>& onCardDeckUpdate();
    static Signal<MatchEntity&>& onHideEntity();
    static Signal<std::uint32_t, MatchEntity&>& onDamage();
    static Signal<Vec3, float>& onAreaDamage();
    static Signal<MatchPlayer&, const std::string&>& onMessage();
    static Signal<std::uint64_t, EntityId, Vec2>& onCardPlayed();  // sent with owner, card and (x, 0)
    static Signal<int, Vec2>& onPlaceCard();                       // sent in replays
    static Signal<int>& onHideCard();
    static Signal<const std::vector<std::uint8_t>&>& onTeamMessage();
    static Signal<Vec3>& onHeroOrderMove();
    static Signal<MatchEntity&>& onHeroOrderMoveTarget();
    static Signal<MatchEntity&>& onHeroOrderAttack();

    // --- events of the match, as records: reports of the library arrive here, are recorded, and arrive again in a
    // replay
    static void OnMatchCallback(const std::string& type, const std::string& param);
    static void SetMatchResult(std::optional<MatchResultData> result);
    static void SetCardsData(const Hand& cards);
    static void OnMatchLogicTick(const MatchTickData& tick);
    static void OnMatchShowInstance(std::uint64_t id, const MatchInstanceData& data);
    static void OnMatchHideInstance(std::uint64_t id);
    static void OnMatchAddPlayer(std::uint64_t id, const MatchPlayerData& data);
    static void OnMatchRemPlayer(std::uint64_t id);
    static void OnMatchAddSpectator(std::uint64_t id, const MatchSpectatorData& data);
    static void OnMatchRemSpectator(std::uint64_t id);
    static void OnMatchShowDeployment(std::uint64_t id, const MatchDeploymentData& data, float px, float py);
    static void OnMatchHideDeployment(std::uint64_t id);
    static void OnMatchShowEntity(std::uint64_t id, const MatchEntityData& data,
                                  const std::optional<MatchEntityAttributes>& attributes,
                                  const std::optional<MatchTitanAttributes>& titan, float px, float py, float dx,
                                  float dy);
    static void OnMatchSignificantTransformEntity(std::uint64_t id, std::uint32_t packed);
    static void OnMatchHideEntity(std::uint64_t id);
    static void OnMatchDeathEntity(std::uint64_t id, double time);
    static void OnMatchTargetEntity(std::uint64_t id, std::uint64_t target, std::uint8_t slot, double time);
    static void OnMatchUseSkillEntity(std::uint64_t id, std::uint64_t target, std::uint8_t slot,
                                      const MatchSkillData& skill);
    static void OnMatchEndSkillEntity(std::uint64_t id, std::uint8_t slot, const MatchSkillEndData& end);
    static void OnMatchResultSkillEntity(std::uint64_t id, std::uint8_t slot, const MatchSkillResultData& result);
    static void OnMatchChainSkillEntity(std::uint64_t id, std::uint64_t target, std::uint8_t slot,
                                        const MatchSkillData& skill);
    static void OnMatchImpactAreaSkill(float px, float py, float radii, const MatchSkillResultData& result);
    static void OnMatchAttrUpdateEntity(std::uint64_t id, const MatchEntityAttributes& attributes,
                                        const std::optional<MatchTitanAttributes>& titan);
    static void OnMatchReciveChatMsg(std::uint64_t id, const std::string& text);
    static void OnTeamMessage(const std::string& text);
    static void OnHeroMove(float x, float z);
    static void OnHeroMoveTarget(std::uint64_t id);
    static void OnHeroAttack(std::uint64_t id);

    void Created();
    void Destroyed();
    static void Reset();  // for tests

private:
    static void SetState(EMatchState state);
    static void ReadCards();
    friend struct NativeMatch;

    int match_ = 0;  // number of the match that this component was made for
};

}  // namespace Korrund
