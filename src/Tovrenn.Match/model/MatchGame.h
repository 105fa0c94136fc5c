#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "Tovrenn.Match/model/MatchInstanceData.h"
#include "Tovrenn.Match/model/MatchSkillData.h"
#include "Tovrenn.Match/model/MatchStates.h"
#include "Tovrenn.Match/model/MatchTickData.h"
#include "base/Geometry.h"
#include "base/Signal.h"

namespace Korrund {

class IEntityViews;
class IMatchFeed;
class MatchDeployment;
class MatchEntity;
class MatchPlayer;
class MatchSpectator;
struct MatchSpectatorData;

// One match: its players, the entities on the field, its clock. Several may exist at once, independent of each other.
// It owns everything that was ever in it until it ends, so plain pointers into it stay valid until then.
class MatchGame {
public:
    explicit MatchGame(MatchInstanceData data = {});
    ~MatchGame();
    MatchGame(const MatchGame&) = delete;
    MatchGame& operator=(const MatchGame&) = delete;

    // The match on the screen. For screens only: other code gets its match passed.
    static MatchGame* Instance();
    static MatchGame& CreateMatchInstance(MatchInstanceData data);  // ends the previous match on the screen
    static void FreeInstance();
    static void SetViewsOnScreen(IEntityViews* views);  // for the match on the screen and all later ones

    const MatchInstanceData Data;
    EMatchState state = EMatchState::Lobby;
    EMatchCombatState combatMode = EMatchCombatState::Normal;

    void SetViews(IEntityViews* views) { views_ = views; }
    IEntityViews* Views() const { return views_; }
    void ReportTo(IMatchFeed* feed);  // reports to this feed from now on, beginning with the match itself; null ends it
    IMatchFeed* Feed() const { return feed_; }
    SkillRecords& Skills() { return skills_; }

    // The clock
    void Tick(const MatchTickData& tick);  // sets the time, sends onTick, then updates every entity
    void OnTickLogic(float deltaTime);     // only updates the entities; deltaTime is 0 while the match stands still
    const MatchTickData& LastTick() const { return tick_; }
    double FrameTime() const { return tick_.mainTime; }
    bool HasTicked() const { return hasTicked_; }

    Signal<> onTick;
    Signal<> onEnd;  // sent before anything is destroyed
    Signal<bool> onVisibilityChanged;
    Signal<MatchEntity&> onEntityAdded;
    Signal<MatchEntity&> onEntityVisible;  // sent when the entity's view has loaded, or when it has none
    Signal<MatchEntity&> onEntityRemoved;
    Signal<MatchEntity&> onEntityDie;
    Signal<MatchSpectator&> onSpectatorAdded;
    Signal<MatchSpectator&> onSpectatorRemoved;

    // Entities and deployments by their number in the match; null for 0 and unknown ones.
    const std::vector<MatchEntity*>& Entities() const { return entityList_; }  // the oldest first
    MatchEntity* FindEntity(std::uint64_t id) const;
    MatchEntity* FindEntityOverObjectId(std::uint64_t objectId) const;
    MatchDeployment* FindDeployment(std::uint64_t id) const;
    std::vector<MatchEntity*> GetMatchEntityByStaticId(EntityId staticId, bool isEnemy) const;
    std::vector<MatchEntity*> GetEnemyTowers() const;
    std::vector<MatchEntity*> GetPlayerTowers() const;
    MatchEntity* GetClosestTargetableEnemy(Vec2 position) const;
    bool IsTitan(const MatchEntity& entity) const;
    bool IsSideTower(const MatchEntity& entity) const;
    int GetTeamEntityCount(std::uint32_t teamId) const;

    // Players, in order of arrival. Team B is the local side: the human player's, or team 0 for spectators.
    const std::vector<MatchPlayer*>& GetPlayers() const { return players_; }
    int PlayerCount() const { return static_cast<int>(players_.size()); }
    MatchPlayer* HumanPlayer() const { return human_; }
    MatchEntity* HumanTitan() const;
    MatchPlayer* FindPlayerByCtrlId(std::uint64_t id) const;
    MatchPlayer* FindPlayerByOwnerId(std::uint64_t owner) const;
    std::vector<MatchPlayer*> GetTeam(std::uint32_t teamId) const;
    std::vector<MatchPlayer*> GetOpponantTeam() const;
    MatchPlayer* GetOpponantPlayer() const;
    MatchEntity* GetOpponantTitan() const;
    MatchPlayer* GetTeammate() const;
    bool IsTeamB(const MatchPlayer* player) const;
    bool IsTeamB(std::uint64_t owner) const;
    bool IsAlly(const MatchPlayer* player) const;

    MatchSpectator& AddSpectator(std::uint64_t id, MatchSpectatorData data);
    void RemSpectator(std::uint64_t id);
    MatchSpectator* FindSpectatorByCtrlId(std::uint64_t id) const;
    MatchSpectator* FindSpectatorByOwnerId(std::uint64_t owner) const;
    int GetSpectatorCount() const { return static_cast<int>(spectators_.size()); }

    // Whether it is shown
    void ShowScene();   // shows everything but the heroes
    void ShowHeroes();  // heroes are shown when the fight begins
    void HideScene();
    bool SceneIsVisible() const { return sceneIsVisible_; }

private:
    friend class MatchDeployment;
    friend class MatchEntity;
    friend class MatchPlayer;

    void RegisterPlayer(MatchPlayer& player);
    void UnregisterPlayer(MatchPlayer& player);
    void RegisterDeployment(MatchDeployment& deployment);
    void UnregisterDeployment(MatchDeployment& deployment);
    void RegisterEntity(MatchEntity& entity);
    void UnregisterEntity(MatchEntity& entity);
    void LoadView(MatchEntity& entity);
    void CleanUp();

    IEntityViews* views_ = nullptr;
    IMatchFeed* feed_ = nullptr;
    MatchTickData tick_;
    bool hasTicked_ = false;
    bool sceneIsVisible_ = false;

    std::vector<MatchPlayer*> players_;
    std::vector<MatchEntity*> entityList_;
    std::unordered_map<std::uint64_t, MatchEntity*> entities_;
    std::vector<MatchDeployment*> deployments_;
    std::vector<std::unique_ptr<MatchSpectator>> spectators_;
    std::vector<EntityId> sideTowers_;
    MatchPlayer* human_ = nullptr;
    SkillRecords skills_;

    // All players and entities that were ever in the match.
    std::vector<std::shared_ptr<MatchPlayer>> allPlayers_;
    std::vector<std::shared_ptr<MatchEntity>> allEntities_;
    std::vector<std::shared_ptr<MatchDeployment>> allDeployments_;
};

}  // namespace Korrund
