/*
 * Follows a match through its events and sums it up as a hash, a few notable facts and, if wanted,
 * printed lines. The constructor registers the log with the match and subscribes to the manager's
 * events; from then on the match calls the entity methods below. Most of them feed Note, and some
 * also record when a unit last did something, which CheckPause judges when the unit is hidden or
 * the match ends. End must come last, as it prints the result and the finished hash.
 */
#include "game/MatchLog.h"

#include <cstdio>
#include <cstring>

#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Match/model/MatchResultData.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.StaticData/DataSheet.h"
#include "Tovrenn.StaticData/StaticDataManager.h"

namespace Korrund {
namespace {

constexpr double LongestPause = 25;  // seconds for which a moving unit may do nothing

// Side towers share one name. Other entities are called by their card, or by their asset id if no
// card belongs to them.
std::string UnitName(const MatchGame& match, const MatchEntity& entity) {
    if (match.IsSideTower(entity)) return "a lamp";
    const EntityId card = StaticDataManager::GetCardForMatchObject(entity.data.staticId);
    return IsSet(card) ? ItemName(card) : entity.data.assetId;
}

void Join(std::string& list, const std::string& name) {
    list += (list.empty() ? "" : " and ") + name;
}

}  // namespace

template <class... Numbers>
void MatchLog::Note(Numbers... numbers) {
    // Mixes the raw bytes of each number into the hash, from left to right. Order, value and type
    // all count: the same number passed as a wider type gives another hash, so changing a call to
    // Note makes runs incomparable with earlier ones.
    const auto add = [this](auto number) {
        unsigned char bytes[sizeof number];
        std::memcpy(bytes, &number, sizeof number);
        for (const unsigned char byte : bytes) hash_ = (hash_ ^ byte) * 1099511628211u;
    };
    (add(numbers), ...);
}

MatchLog::MatchLog(MatchGame& match, bool prints) : match_(match), prints_(prints) {
    match.ReportTo(this);
    if (prints) {
        std::string teams[2];
        // Team ids index an array of two, so they must be 0 or 1, and each player needs at least
        // one card in the pool.
        for (const MatchPlayer* player : match.GetPlayers())
            Join(teams[player->data.teamId], player->data.GetName() + " with " + ItemName(player->data.cardPool[0]));
        Print(teams[0] + " against " + teams[1]);
    }
    subscriptions_ += MatchManager::onStateChanged().Connect([this](EMatchState state) {
        Print("--- " + std::string(EnumName(state)));
        // The start of combat is the zero from which the fall of the first lamp is timed.
        if (state == EMatchState::Combat) fightStart_ = MatchManager::FrameTime();
    });
    subscriptions_ += match.onTick.Connect([this] { CountFighters(); });
    subscriptions_ += MatchManager::onMatchModeChanged().Connect([this](EMatchCombatState mode) {
        if (mode == EMatchCombatState::Overtime) turns_.hasOvertime = true;
        if (mode != EMatchCombatState::Normal) Print("--- " + std::string(EnumName(mode)));
    });
    subscriptions_ += MatchManager::onCardPlayed().Connect([this](std::uint64_t owner, EntityId card, Vec2 place) {
        // Noted before the player is looked up, so the hash counts the card even if no player is
        // found.
        Note(owner, card, place.x);
        const MatchPlayer* player = match_.FindPlayerByOwnerId(owner);
        if (player) Print(player->data.GetName() + " plays " + ItemName(card));
    });
}

MatchLog::~MatchLog() {
    // The match may already be gone, so its address is compared with the current one before it is
    // used.
    if (MatchGame::Instance() == &match_) match_.ReportTo(nullptr);
}

void MatchLog::Print(const std::string& line) const {
    // Whole seconds, rounded down: 125.9 is printed as 2:05.
    const int seconds = static_cast<int>(MatchManager::FrameTime());
    if (prints_) std::printf("%d:%02d  %s\n", seconds / 60, seconds % 60, line.c_str());
}

void MatchLog::CountFighters() {
    // Counts once a second although it is called at every tick: a count at 12.3 sets the next one
    // to 13. Living mobile units and aircraft are added to index 1 if x is above 0, otherwise to
    // index 0.
    if (match_.FrameTime() < countedSeconds_) return;
    countedSeconds_ = static_cast<int>(match_.FrameTime()) + 1;
    for (const MatchEntity* entity : match_.Entities())
        if (!entity->IsDead() && (entity->data.type == TargetType::Mobile || entity->data.type == TargetType::Aircraft))
            turns_.inLanes[entity->pos.x > 0]++;
}

// Reports a moving unit that has done nothing for too long.
void MatchLog::CheckPause(const MatchEntity& entity) {
    const auto last = lastDeeds_.find(entity.ctrlId);
    // The original speed is used, so a unit that is held or slowed at the moment still counts as
    // one that walks. Only the pause up to now is judged: after a last deed at 100, a check at 125
    // passes and one at 126 reports the unit.
    const bool walks = entity.originalAttr.speed > 0 && entity.data.type != TargetType::Titan;
    if (walks && last != lastDeeds_.end() && MatchManager::FrameTime() - last->second > LongestPause)
        stuck_.push_back(UnitName(match_, entity));
}

void MatchLog::End(const MatchResultData& result) {
    // Units still present have not been through HideEntity, so they are checked here, even when
    // nothing is printed.
    for (const MatchEntity* entity : match_.Entities()) CheckPause(*entity);
    if (!prints_) return;
    std::string winners;
    for (const MatchResultData::Player& player : result.players)
        if (player.teamId == result.winnerTeamId) Join(winners, player.GetName());
    const std::string outcome = winners.empty() ? "A draw"
                                                : winners + (result.players.size() > 2 ? " win" : " wins") +
                                                      (result.koWin ? " by knock-out" : "");
    // The index of the winning team, 1 or 0; the other team is 1 - first. If team 1 won, its stars
    // come first and those of team 0 second.
    const std::uint32_t first = result.winnerTeamId == 1;
    const int won = result.StarsOf(first), lost = result.StarsOf(1 - first);
    Print(outcome + ", " + std::to_string(won) + " : " + std::to_string(lost) + " after " +
          std::to_string(static_cast<int>(result.time)) + " s");
    std::printf("run %016llx\n", static_cast<unsigned long long>(hash_));
}

// --- what the front end is told

void MatchLog::ShowEntity(const MatchEntity& entity) {
    // Appearing counts as a deed, so the pause of a new unit is measured from here.
    lastDeeds_[entity.ctrlId] = MatchManager::FrameTime();
    Note(entity.ctrlId, entity.data.staticId, entity.pos.x, entity.pos.y);
}

void MatchLog::HideEntity(const MatchEntity& entity) {
    CheckPause(entity);
    Note(entity.ctrlId);
}

void MatchLog::DeathEntity(const MatchEntity& entity, double time) {
    Note(entity.ctrlId, time);
    // Kept for the first side tower that falls, with the seconds since combat began.
    if (!turns_.firstLamp && match_.IsSideTower(entity))
        turns_.firstLamp = {entity.player->data.teamId, time - fightStart_};
    // Only titans get into inDanger_, so this is how long a titan held out: in danger since 100
    // and dead at 112 gives 12.
    if (const auto since = inDanger_.find(entity.ctrlId); since != inDanger_.end())
        turns_.lastStand = time - since->second;
    if (prints_ && entity.player && entity.data.type != TargetType::Support)
        Print(entity.player->data.GetName() + " loses " + UnitName(match_, entity));
}

void MatchLog::TransformEntity(const MatchEntity& entity) {
    lastDeeds_[entity.ctrlId] = MatchManager::FrameTime();
    Note(entity.ctrlId, entity.pos.x, entity.pos.y, entity.dir.x, entity.dir.y);
}

void MatchLog::TargetEntity(const MatchEntity& entity, int slot, double time) {
    const MatchEntity* target = entity.GetTarget(slot);
    // No target is noted as 0, so losing a target changes the hash too.
    Note(entity.ctrlId, target ? target->ctrlId : 0, slot, time);
}

void MatchLog::UpdateAttributes(const MatchEntity& entity) {
    Note(entity.ctrlId, entity.attr.health, entity.attr.speed, entity.attr.buffs.size());
    if (!turns_.isLeftHurtFirst && match_.IsSideTower(entity) && entity.attr.health < entity.attr.maxhealth)
        turns_.isLeftHurtFirst = entity.pos.x > 0;
    if (entity.data.type != TargetType::Titan) return;
    // try_emplace keeps the time at which the danger began, however often attributes are updated.
    // Leaving danger erases it, so a later danger starts anew.
    if (entity.attr.IsInDanger())
        inDanger_.try_emplace(entity.ctrlId, match_.FrameTime());
    else
        inDanger_.erase(entity.ctrlId);
}

void MatchLog::UseSkill(const MatchEntity& entity, int slot, const MatchSkillData& skill) {
    // Using a skill counts as a deed, so a unit that stands and fights is not taken for a stuck
    // one.
    lastDeeds_[entity.ctrlId] = MatchManager::FrameTime();
    Note(entity.ctrlId, slot, skill.staticId, skill.salve, skill.value, skill.start, skill.end);
}

void MatchLog::EndSkill(const MatchEntity& entity, int slot, const MatchSkillEndData& end) {
    Note(entity.ctrlId, slot, end.time);
}

}  // namespace Korrund
