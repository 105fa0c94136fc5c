// Applies the records of a match's events to the model.

#include <memory>
#include <utility>

#include "Tovrenn.Contract/requests/Matches.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Interop/TrackedRequest.h"
#include "Tovrenn.Match/model/MatchDeployment.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Match/scene/BridgeState.h"
#include "Tovrenn.Match/scene/MatchRecording.h"
#include "Tovrenn.StaticData/Maps.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/DebugLogger.h"

namespace Korrund {
namespace {

// Put into the kept tick when a match is hidden, so that a reader of the tick before the next
// match has ticked finds 5 and not what was left in the finished match.
constexpr float EnergyAtStart = 5;

// Works on a copy from the match's Skills(), since the record passed in is const and has already
// been recorded as it came. A null target is valid and means no target. A target must be owned by
// a shared_ptr for shared_from_this, which holds for entities made in OnMatchShowEntity.
std::shared_ptr<MatchSkillData> WithTarget(const MatchEntity& user, const MatchSkillData& skill, MatchEntity* target) {
    auto record = user.Match()->Skills().Copy(skill);
    record->target = target ? target->shared_from_this() : nullptr;
    return record;
}

}  // namespace

// --- phases

void MatchManager::OnMatchCallback(const std::string& type, const std::string& param) {
    // Recording comes before every check, so a report that has no effect now is in the file too,
    // and a replay decides about it by the same code.
    MatchRecording::Record<OnMatchCallback>(type, param);
    BridgeState& state = Bridge();
    if (type == "MatchState") {
        EMatchState next;
        // A word that is no known phase changes nothing, and next must not be read then.
        if (!ParseEnum(param, next)) return;
        // The result is stored before listeners are notified.
        if (next == EMatchState::Result && !state.isReplaying) {
            // Only a live match asks the library. A replay gets its result from the SetMatchResult
            // record instead. If the read fails, nullopt is stored, so that a missing result can't
            // be mistaken for one full of zeros.
            const auto native = std::make_unique<DllMatchResultData>();
            SetMatchResult(NATIVE(GetMatchResultData)(native.get()) ? std::optional<MatchResultData>(*native)
                                                                    : std::nullopt);
            // The match was over when it was shown, or before its fight. The part that was recorded before the phone
            // slept is kept.
            if (state.state < EMatchState::Combat) RecorderManager::CancelRecording();
        }
        SetState(next);
    } else if (type == "MatchPlayer") {
        // The cards are not read here but in NativeMatch::OnTick, which clears the flag; several
        // updates between two ticks cost one read.
        if (param == "CardDeckUpdate") state.shouldUpdateCards = true;
    } else if (type == "MatchCombatMode" && ParseEnum(param, state.mode)) {
        // The bridge holds the mode even when there is no game yet, and Follow copies it into the
        // next one.
        if (MatchGame* game = MatchGame::Instance()) game->combatMode = state.mode;
        state.onMatchModeChanged(state.mode);
    }
}

// The match the phase belongs to is noted before the early return. If match 1 ended in Result and
// match 2 reports Result as well, stateOf goes from 1 to 2 although no listener is called.
void MatchManager::SetState(EMatchState next) {
    BridgeState& state = Bridge();
    state.stateOf = state.matches;
    if (next == state.state) return;
    // Match requests still in the queue are dropped on a change to a phase other than the fight. A
    // repeated report of the same phase has returned above and leaves the queue alone.
    if (next != EMatchState::Combat) RPCManager::ClearQueueForRPC(std::string(Requests::MatchRPC.name));
    state.state = next;
    // Both copies of the phase are up to date before the signal, so a listener may read either.
    if (MatchGame* game = MatchGame::Instance()) game->state = next;
    state.onStateChanged(next);
}

void MatchManager::SetMatchInResultState() {
    SetState(EMatchState::Result);
}

void MatchManager::SetMatchResult(std::optional<MatchResultData> result) {
    // Has to stay above the move, which takes the value out of result.
    MatchRecording::Record<SetMatchResult>(result);
    Bridge().result = std::move(result);
}

void MatchManager::SetCardsData(const Hand& cards) {
    MatchRecording::Record<SetCardsData>(cards);
    // Stored first, because the signal carries no cards and its listeners have to get them from
    // the bridge.
    Bridge().cards = cards;
    Bridge().onCardDeckUpdate();
}

namespace {

// The kept tick is also what NativeMatch::OnTick builds the next one on, so it has to be stored
// for every tick, with or without a game.
void KeepTick(const MatchTickData& tick) {
    BridgeState& state = Bridge();
    state.tick = tick;
    state.hasTicked = true;
    state.onTick();
}

}  // namespace

// With a game, the bridge gets the tick by way of the game's onTick, which Follow connected to
// KeepTick. Calling KeepTick here as well would notify the listeners twice.
void MatchManager::OnMatchLogicTick(const MatchTickData& tick) {
    MatchRecording::Record<OnMatchLogicTick>(tick);
    if (MatchGame* game = MatchGame::Instance())
        game->Tick(tick);
    else
        KeepTick(tick);
}

// Makes the bridge ready for a new match. Raising matches leaves stateOf behind until the next
// SetState, so a phase left over from the match before can be told from a reported one: after
// match 1, matches is 2 and stateOf still 1. The phase and mode known so far are handed to the
// game.
void MatchManager::Follow(MatchGame& game) {
    BridgeState& state = Bridge();
    state.matches++;
    state.hasTicked = false;
    state.cards.reset();
    game.state = state.state;
    game.combatMode = state.mode;
    // The lambda holds only a reference, which is enough because it is called by a signal of that
    // same game. The assignment replaces the connection to the previous game.
    state.ticks = game.onTick.Connect([&game] { KeepTick(game.LastTick()); });
}

// --- the match and who is in it

void MatchManager::OnMatchShowInstance(std::uint64_t id, const MatchInstanceData& data) {
    // Started before the first Record, so that the creation of the match is in the file. Without
    // that record a replay would have no game for the later ones to act on.
    RecorderManager::Start();
    MatchRecording::Record<OnMatchShowInstance>(id, data);
    TrackedRequest::ResetStats();
    Follow(MatchGame::CreateMatchInstance(data));
}

void MatchManager::OnMatchHideInstance(std::uint64_t id) {
    MatchRecording::Record<OnMatchHideInstance>(id);
    MatchGame::FreeInstance();
    Bridge().tick.commandPoints = EnergyAtStart;
    // Comes last, so that the record of the hiding still belongs to the recording.
    RecorderManager::End();
}

void MatchManager::CleanUpMatchAfterReplay() {
    // The id goes only into the record; there is one instance, and it is freed without an id, so 0
    // will do.
    OnMatchHideInstance(0);
}

void MatchManager::OnMatchAddPlayer(std::uint64_t id, const MatchPlayerData& data) {
    MatchRecording::Record<OnMatchAddPlayer>(id, data);
    // Nothing here holds on to the player: it lives on only because Setup passes it to the game.
    if (MatchGame* game = MatchGame::Instance()) std::make_shared<MatchPlayer>()->Setup(*game, id, data);
}

void MatchManager::OnMatchRemPlayer(std::uint64_t id) {
    MatchRecording::Record<OnMatchRemPlayer>(id);
    MatchGame* game = MatchGame::Instance();
    // This id is the one the player was added with, whereas entities name their player by the
    // owner id.
    if (MatchPlayer* player = game ? game->FindPlayerByCtrlId(id) : nullptr) player->Discard();
}

void MatchManager::OnMatchAddSpectator(std::uint64_t id, const MatchSpectatorData& data) {
    MatchRecording::Record<OnMatchAddSpectator>(id, data);
    if (MatchGame* game = MatchGame::Instance()) game->AddSpectator(id, data);
}

void MatchManager::OnMatchRemSpectator(std::uint64_t id) {
    MatchRecording::Record<OnMatchRemSpectator>(id);
    if (MatchGame* game = MatchGame::Instance()) game->RemSpectator(id);
}

void MatchManager::OnMatchShowDeployment(std::uint64_t id, const MatchDeploymentData& data, float px, float py) {
    MatchRecording::Record<OnMatchShowDeployment>(id, data, px, py);
    if (MatchGame* game = MatchGame::Instance())
        std::make_shared<MatchDeployment>()->Setup(*game, id, data, Vec2{px, py});
}

void MatchManager::OnMatchHideDeployment(std::uint64_t id) {
    MatchRecording::Record<OnMatchHideDeployment>(id);
    MatchGame* game = MatchGame::Instance();
    if (MatchDeployment* deployment = game ? game->FindDeployment(id) : nullptr) deployment->Discard();
}

// --- entities

void MatchManager::OnMatchShowEntity(std::uint64_t id, const MatchEntityData& data,
                                     const std::optional<MatchEntityAttributes>& attributes,
                                     const std::optional<MatchTitanAttributes>& titan, float px, float py, float dx,
                                     float dy) {
    MatchRecording::Record<OnMatchShowEntity>(id, data, attributes, titan, px, py, dx, dy);
    MatchGame* game = MatchGame::Instance();
    if (!game) return;
    if (!game->FindPlayerByOwnerId(data.playerId)) {  // a damaged replay; the views need the entity's player
        LOG_WARNING("Match entity with an unknown player: " + data.assetId);
        return;
    }
    const auto entity = std::make_shared<MatchEntity>();
    // Placed before Setup, so that whatever Setup sets off finds the entity where it belongs.
    entity->SetTransform({px, py}, {dx, dy}, true);
    entity->Setup(*game, id, data, attributes.value_or(MatchEntityAttributes()));
    if (titan) entity->UpdateTitanAttributes(*titan);
}

void MatchManager::OnMatchSignificantTransformEntity(std::uint64_t id, std::uint32_t packed) {
    MatchRecording::Record<OnMatchSignificantTransformEntity>(id, packed);
    // A replay gets the same packed value as the live match, so both show the same rounded
    // position.
    if (MatchEntity* entity = FindEntity(id)) entity->SetPackedTransform(packed);
}

void MatchManager::OnMatchHideEntity(std::uint64_t id) {
    MatchRecording::Record<OnMatchHideEntity>(id);
    MatchEntity* entity = FindEntity(id);
    if (!entity) return;
    // Listeners are told first, while the entity is still part of the match; after Discard the
    // pointer must not be used.
    Bridge().onHideEntity(*entity);
    entity->Discard();
}

void MatchManager::OnMatchDeathEntity(std::uint64_t id, double time) {
    MatchRecording::Record<OnMatchDeathEntity>(id, time);
    MatchEntity* entity = FindEntity(id);
    if (!entity) return;
    entity->Die(time);
    MatchPlayer* player = entity->player.get();
    // Only the death of the player's own hero goes on from here; for other units Die was all.
    if (!player || entity->data.objectId != player->data.titanObjId) return;
    // When a team has lost its last hero, its towers go out.
    MatchGame& game = *MatchGame::Instance();
    for (const MatchPlayer* other : game.GetTeam(player->data.teamId)) {
        // The player's own hero is skipped, as it has just died, and a teammate whose hero isn't
        // found counts as having none. In a team of two, the first death finds the other hero
        // alive and returns; the second finds none and goes on. A team of one goes on at once.
        const MatchEntity* hero = other == player ? nullptr : game.FindEntityOverObjectId(other->data.titanObjId);
        if (hero && !hero->IsDead()) return;
    }
    player->KillRemainingUnits(time, StaticDataManager::SideTower(0));
}

void MatchManager::OnMatchAttrUpdateEntity(std::uint64_t id, const MatchEntityAttributes& attributes,
                                           const std::optional<MatchTitanAttributes>& titan) {
    MatchRecording::Record<OnMatchAttrUpdateEntity>(id, attributes, titan);
    MatchEntity* entity = FindEntity(id);
    if (!entity) return;
    entity->UpdateAttributes(attributes);
    // Without titan values the entity keeps those it had.
    if (titan) entity->UpdateTitanAttributes(*titan);
}

// --- fights

void MatchManager::OnMatchTargetEntity(std::uint64_t id, std::uint64_t target, std::uint8_t slot, double time) {
    MatchRecording::Record<OnMatchTargetEntity>(id, target, slot, time);
    if (MatchEntity* entity = FindEntity(id)) entity->SetTarget(slot, FindEntity(target), time);
}

void MatchManager::OnMatchUseSkillEntity(std::uint64_t id, std::uint64_t target, std::uint8_t slot,
                                         const MatchSkillData& skill) {
    MatchRecording::Record<OnMatchUseSkillEntity>(id, target, slot, skill);
    MatchEntity* entity = FindEntity(id);
    // A skill that ended more than 1 ago is not shown: at a frame time of 100, an end of 99.2
    // passes and 98.9 doesn't. This keeps late reports from starting effects that are long over.
    if (entity && skill.end >= FrameTime() - 1) entity->UseSkill(slot, WithTarget(*entity, skill, FindEntity(target)));
}

void MatchManager::OnMatchEndSkillEntity(std::uint64_t id, std::uint8_t slot, const MatchSkillEndData& end) {
    MatchRecording::Record<OnMatchEndSkillEntity>(id, slot, end);
    if (MatchEntity* entity = FindEntity(id)) entity->EndSkill(slot, end);
}

void MatchManager::OnMatchResultSkillEntity(std::uint64_t id, std::uint8_t slot, const MatchSkillResultData& result) {
    MatchRecording::Record<OnMatchResultSkillEntity>(id, slot, result);
    MatchEntity* entity = FindEntity(id);
    // An entity that is in no scene takes no damage here, and onDamage isn't sent for it either.
    if (!entity || !entity->GetScene()) return;
    const auto* skin =
        IsSet(result.skinId) ? StaticDataManager::GetEntityComponent<GMatchSkin>(result.skinId) : nullptr;
    // The effect of the skin wins if the skin is known and names one; otherwise the asset of the
    // result is used.
    entity->TakeDamage(slot, skin && !skin->fxId.empty() ? skin->fxId : result.assetId, result.value);
    Bridge().onDamage(result.value, *entity);
}

void MatchManager::OnMatchChainSkillEntity(std::uint64_t id, std::uint64_t target, std::uint8_t slot,
                                           const MatchSkillData& skill) {
    MatchRecording::Record<OnMatchChainSkillEntity>(id, target, slot, skill);
    MatchEntity* next = FindEntity(target);
    // The next target is passed twice, inside the copied record and by itself, and may be null in
    // both. Unlike a used skill, a chained one isn't dropped for its age.
    if (MatchEntity* entity = FindEntity(id)) entity->ChainSkill(slot, WithTarget(*entity, skill, next), next);
}

void MatchManager::OnMatchImpactAreaSkill(float px, float py, float radii, const MatchSkillResultData& result) {
    MatchRecording::Record<OnMatchImpactAreaSkill>(px, py, radii, result);
    // The flat position becomes a point on the ground, with the second coordinate as depth: 3 and
    // 7 give {3, 0, 7}. An impact with the value 0 raises no signal.
    if (result.value != 0) Bridge().onAreaDamage({px, 0, py}, radii);
}

}  // namespace Korrund
