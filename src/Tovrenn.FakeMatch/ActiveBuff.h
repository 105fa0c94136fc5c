#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "Tovrenn.Match/model/MatchEntityData.h"
#include "Tovrenn.StaticData/Enums.h"

namespace Korrund {

class FakeMatch;
class MatchEntity;
struct GMatchAttributesBuff;
struct GMatchBuff;
struct GMatchBuffAttribute;
struct GMatchChargeBuff;
struct GMatchDropBuff;
struct GMatchEventTickBuff;
struct GMatchStateBuff;

// A buff on its carrier. It may drop objects, change attributes over time or with the carrier's actions, and add a
// second buff while the carrier walks.
class ActiveBuff : public std::enable_shared_from_this<ActiveBuff> {
public:
    MatchEntity* target = nullptr;
    EntityId staticId = 0;

    ActiveBuff() { rows_.reserve(4); }

    // A self-managed buff ends after its lifetime or with its carrier; other buffs are stopped by their owner.
    void Start(FakeMatch& match, MatchEntity& carrier, EntityId id, float levelModifier, std::uint32_t level,
               bool selfManaged);
    void Update();
    void Stop();  // further calls do nothing
    void OnAction(Actions action);

private:
    void UpdateDropBuff();
    bool TellsNextDrop() const;  // true when its badge shows the time until the next drop
    void UpdateAttributeBuff();
    void UpdateSpeedBuff();
    void UpdateChargeBuff();
    void SpawnObjects(EntityId object, int count, float distance, std::vector<MatchEntity*>* spawned);
    void ApplyTick(const GMatchBuffAttribute& row, std::size_t tick);
    void ResetBuffedAttributes();
    std::vector<MatchEntityBuff>::iterator FindBadge();
    void StartCooldown(float seconds);
    float Scale(BuffAttribute attribute, float value) const;

    FakeMatch* match_ = nullptr;
    const GMatchBuff* buff_ = nullptr;
    const GMatchDropBuff* dropBuff_ = nullptr;
    const GMatchStateBuff* stateBuff_ = nullptr;
    const GMatchAttributesBuff* attributeBuff_ = nullptr;
    const GMatchEventTickBuff* eventTickBuff_ = nullptr;
    const GMatchChargeBuff* chargeBuff_ = nullptr;  // null in offline matches, which have no rule for it
    bool isRunning_ = false;
    bool selfManaged_ = false;
    float levelModifier_ = 0;
    std::uint32_t level_ = 0;
    float startTime_ = 0;
    float lifeTime_ = 0;
    int spawnTickCount_ = 0;
    float lastSpawnTime_ = 0;
    std::vector<MatchEntity*> lastSpawnedEntities_;
    struct RowState {
        std::size_t nextTick = 0;
        float lastTime = 0;
    };
    std::vector<RowState> rows_;  // state of attributeBuff_'s rows
    int currentTick_ = -1;        // tick of eventTickBuff_
    float lastRunexecTime_ = 0;
    MatchEntityBuff badge_;
    std::shared_ptr<ActiveBuff> speedBuff_;
    std::shared_ptr<ActiveBuff> skillBuff_;  // for the blow after a run-up
    bool isRunningUp_ = false;
};

}  // namespace Korrund
