#include "clientdll/match/NativeFeed.h"

#include <cmath>

#include "Tovrenn.Contract/requests/Matches.h"
#include "Tovrenn.Match/model/InputSynchronizationMessage.h"
#include "Tovrenn.Match/model/MatchDeployment.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "base/Base64.h"
#include "base/Enum.h"
#include "clientdll/Callbacks.h"

namespace Korrund {
namespace {

template <class Callback, class... Arguments>
void Tell(Callback callback, Arguments... arguments) {
    if (callback) callback(arguments...);
}

std::uint64_t IdOf(const std::shared_ptr<MatchEntity>& entity) {
    return entity ? entity->ctrlId : 0;
}

// Rounded to what a bar can show, and never up. Further digits would make up a tenth of each replay.
float ToldEnergy(float energy) {
    constexpr float steps = 256;
    return std::floor(energy * steps) / steps;
}

DllMatchTickMember Native(const MatchTickMember& member, bool isAway) {
    DllMatchTickMember native{};
    native.owner = member.owner;
    native.commandPoints = ToldEnergy(member.commandPoints);
    for (std::size_t i = 0; i < member.cards.size(); i++) native.cards[i] = member.cards[i];
    native.online = member.online && !isAway;
    return native;
}

}  // namespace

NativeFeed::NativeFeed(const OnlineMatch& match, std::optional<std::size_t> seat) : match_(match), seat_(seat) {}

// --- the match

void NativeFeed::ShowInstance(const MatchGame& game) {
    const MatchInstanceData& data = game.Data;
    Tell(TheCallbacks().match.showInstance, data.matchId,
         DllMatchInstanceData{data.mapId, data.leagueId, data.type.c_str(), data.optInKi, data.matchId, data.eventId,
                              data.eventGuid.c_str()});
}

void NativeFeed::HideInstance(const MatchGame& game) {
    Tell(TheCallbacks().match.hideInstance, game.Data.matchId);
}

void NativeFeed::Tick(const MatchGame& game) {
    const MatchTickData& tick = game.LastTick();
    now_ = tick.mainTime;
    const std::string state(EnumName(game.state));
    const std::string mode(EnumName(game.combatMode));
    DllMatchTickData native{};
    native.commandPoints = seat_ ? ToldEnergy(match_.Sides()[*seat_].hand.Energy()) : 0;
    // Single precision is enough for all listeners. More digits would make up a twentieth of each replay.
    native.mainTime = static_cast<float>(tick.mainTime);
    native.matchTime = static_cast<float>(tick.matchTime);
    native.state = state.c_str();
    native.combatMode = mode.c_str();
    native.numMembersA = tick.numMembersA;
    native.numMembersB = tick.numMembersB;
    for (std::size_t i = 0; i < tick.membersA.size(); i++) {
        (IsTurned() ? native.membersB : native.membersA)[i] = Native(tick.membersA[i], away_[2 * i]);
        (IsTurned() ? native.membersA : native.membersB)[i] = Native(tick.membersB[i], away_[2 * i + 1]);
    }
    Tell(TheCallbacks().match.logicTick, native);
}

void NativeFeed::Notice(std::string_view type, std::string_view param) {
    Tell(TheCallbacks().match.notice, std::string(type).c_str(), std::string(param).c_str());
}

// --- players

void NativeFeed::AddPlayer(const MatchPlayer& player) {
    DllMatchPlayerData native = NativePlayer(player.data);
    native.isHuman = IsLocal(player);
    Tell(TheCallbacks().match.addPlayer, player.ctrlId, native);
}

void NativeFeed::RemPlayer(const MatchPlayer& player) {
    Tell(TheCallbacks().match.remPlayer, player.ctrlId);
}

void NativeFeed::AddSpectator(std::uint64_t id, const MatchSpectatorData& spectator) {
    Tell(TheCallbacks().match.addSpectator, id,
         DllMatchSpectatorData{spectator.name.c_str(), spectator.owner, spectator.isHuman, spectator.isViolent});
}

void NativeFeed::RemSpectator(std::uint64_t id) {
    Tell(TheCallbacks().match.remSpectator, id);
}

// A hero can always be given a destination and a target.
void NativeFeed::PlayerOrders(const MatchPlayer& player) {
    DllMatchPlayerOrders orders{};
    orders.numOrders = 2;
    orders.orders[0].rpcId = 1;
    orders.orders[1].rpcId = 2;
    Tell(TheCallbacks().match.playerOrders, player.ctrlId, orders);
}

void NativeFeed::Message(const MatchPlayer& from, std::string_view text) {
    if (IsLocal(from)) return;  // his own message was shown when he sent it
    Tell(TheCallbacks().match.chatMessage, from.ctrlId, std::string(text).c_str());
}

void NativeFeed::HandChanged(const MatchPlayer& player) {
    if (IsLocal(player)) Notice("MatchPlayer", "CardDeckUpdate");
}

void NativeFeed::TeamMessage(const MatchPlayer& to, std::string_view text) {
    if (IsLocal(to)) Tell(TheCallbacks().receive, std::string(Pushes::TeamMsg.name).c_str(), std::string(text).c_str());
}

// Uses the format of messages between partners' phones.
void NativeFeed::Aim(const MatchPlayer& to, int slot, WorldGrid::Cell cell) {
    const WorldGrid& grid = match_.Grid();
    cell = grid.GetGridPos(Turn(grid.GetPosition(cell)));
    InputSynchronizationMessage message;
    message.selectedSlot = slot;
    if (slot >= 0) message.placers.at(static_cast<std::size_t>(slot)) = {1, cell.col, cell.row};
    TeamMessage(to, EncodeBase64(message.Encode()));
}

void NativeFeed::CardPlayed(const MatchPlayer& player, EntityId card, Vec2 place, double time) {
    place = Turn(place);
    Tell(TheCallbacks().match.cardPlayed, player.data.owner, card, place.x, place.y, time);
}

// --- deployments and entities

void NativeFeed::ShowDeployment(const MatchDeployment& deployment) {
    const MatchDeploymentData& data = *deployment.data;
    DllMatchDeploymentData native{};
    native.assetId = data.assetId.c_str();
    native.playerId = data.playerId;
    native.objectId = data.objectId;
    native.volume = data.volume;
    native.startTime = data.startTime;
    native.behaviour = data.behaviour.c_str();
    native.behaviourAssetId = data.behaviourAssetId.c_str();
    for (const MatchDeployActionData& action : data.actions) {
        if (native.actionCount == std::size(native.actions)) break;
        const Vec2 landing = Turn({action.posX, action.posY});
        native.actions[native.actionCount++] = {landing.x, landing.y, action.startTime, action.endTime};
    }
    const Vec2 place = Turn(deployment.pos);
    Tell(TheCallbacks().match.showDeployment, deployment.ctrlId, native, place.x, place.y);
}

void NativeFeed::HideDeployment(const MatchDeployment& deployment) {
    Tell(TheCallbacks().match.hideDeployment, deployment.ctrlId);
}

void NativeFeed::ShowEntity(const MatchEntity& entity) {
    const MatchEntityData& data = entity.data;
    const Vec2 place = Turn(entity.pos), direction = Turn(entity.dir);
    Tell(TheCallbacks().match.showEntity, entity.ctrlId,
         DllMatchEntityData{data.assetId.c_str(), data.staticId, data.playerId, data.objectId, data.level,
                            data.viewVolume, data.lifeTime, data.maxLifeTime, data.spawnLockTime, data.targetable,
                            data.skinId},
         place.x, place.y, direction.x, direction.y);
}

void NativeFeed::HideEntity(const MatchEntity& entity) {
    Tell(TheCallbacks().match.hideEntity, entity.ctrlId);
}

void NativeFeed::DeathEntity(const MatchEntity& entity, double time) {
    Tell(TheCallbacks().match.deathEntity, entity.ctrlId, time);
}

void NativeFeed::TransformEntity(const MatchEntity& entity) {
    const Vec2 place = Turn(entity.pos), direction = Turn(entity.dir);
    Tell(TheCallbacks().match.transformEntity, entity.ctrlId, place.x, place.y, direction.x, direction.y);
}

void NativeFeed::TargetEntity(const MatchEntity& entity, int slot, double time) {
    const MatchEntity* target = entity.GetTarget(slot);
    Tell(TheCallbacks().match.targetEntity, entity.ctrlId, target ? target->ctrlId : 0, static_cast<std::uint8_t>(slot),
         time);
}

void NativeFeed::UpdateAttributes(const MatchEntity& entity) {
    if (TheCallbacks().match.attrUpdateEntity)
        TheCallbacks().match.attrUpdateEntity(entity.ctrlId, NativeAttributes(entity));
}

// After this notice, the front end requests the hero's own attributes.
void NativeFeed::UpdateTitanAttributes(const MatchEntity& entity) {
    UpdateAttributes(entity);
}

// --- skills

DllMatchSkillData NativeFeed::NativeSkill(const MatchSkillData& skill) const {
    const Vec2 goal = Turn({skill.dstPosX, skill.dstPosY});
    return {skill.assetId.c_str(), skill.staticId, skill.salve, skill.maxSalves, skill.value,
            skill.start,           skill.end,      goal.x,      goal.y,          skill.skinId};
}

void NativeFeed::UseSkill(const MatchEntity& entity, int slot, const MatchSkillData& skill) {
    Tell(TheCallbacks().match.useSkillEntity, entity.ctrlId, IdOf(skill.target), static_cast<std::uint8_t>(slot),
         NativeSkill(skill));
}

void NativeFeed::EndSkill(const MatchEntity& entity, int slot, const MatchSkillEndData& end) {
    Tell(TheCallbacks().match.endSkillEntity, entity.ctrlId, static_cast<std::uint8_t>(slot),
         DllMatchSkillEndData{end.assetId.c_str(), end.staticId, end.time, end.interupted});
}

void NativeFeed::ChainSkill(const MatchEntity& entity, int slot, const MatchSkillData& skill) {
    Tell(TheCallbacks().match.chainSkillEntity, entity.ctrlId, IdOf(skill.target), static_cast<std::uint8_t>(slot),
         NativeSkill(skill));
}

void NativeFeed::ResultSkill(const MatchEntity& entity, int slot, const MatchSkillData& skill) {
    Tell(TheCallbacks().match.resultSkillEntity, entity.ctrlId, static_cast<std::uint8_t>(slot),
         DllMatchSkillResultData{skill.assetId.c_str(), skill.value, now_, skill.skinId});
}

void NativeFeed::ImpactArea(Vec2 place, float radius, const MatchSkillData& skill) {
    place = Turn(place);
    Tell(TheCallbacks().match.impactAreaSkill, place.x, place.y, radius,
         DllMatchSkillResultData{skill.assetId.c_str(), skill.value, skill.end, skill.skinId});
}

}  // namespace Korrund
