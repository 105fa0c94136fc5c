#include "clientdll/match/OnlineMatch.h"

#include <algorithm>
#include <cmath>

#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Enum.h"
#include "clientdll/match/MatchBot.h"
#include "clientdll/match/MatchNumbers.h"

namespace Korrund {
namespace {

constexpr double TickTime = FakeMatch::TICK_TIME;

}  // namespace

// --- one tick

void OnlineMatch::Step() {
    if (outcome_) return;
    tick_++;
    Advance();
    if (outcome_) return;
    if (game_.state == EMatchState::Combat) {
        GainEnergy();
        if (event_) RunEventActions();
        if (game_.combatMode == EMatchCombatState::Overtime) BurnLamps();
        for (Side& side : sides_)
            if (side.bot) side.bot->Think(TickTime);
        for (const std::uint32_t team : {0, 1})
            if (!HasTowers(team)) LeadToHeroes(team);
        for (Side& side : sides_) {
            if (side.hero->IsDead()) continue;
            KeepPost(side);
            Recover(side);
        }
    }
    for (const MatchOrder& order : std::exchange(orders_, {})) CarryOut(order);
    WriteTick();
    rules_.Step();
    OpenAreas();
    Judge();
}

void OnlineMatch::Advance() {
    if (game_.state == EMatchState::Lobby) return Enter(EMatchState::Counter);
    timeLeft_ -= TickTime;
    if (game_.state == EMatchState::Counter) {
        if (timeLeft_ > 0) return;
        combatStart_ = Now();
        timeLeft_ = Normal + Boost;
        Enter(EMatchState::Combat);
    } else if (game_.combatMode == EMatchCombatState::Normal) {
        if (timeLeft_ <= Boost) Enter(EMatchCombatState::Boost);
    } else if (timeLeft_ <= 0) {
        if (game_.combatMode == EMatchCombatState::Overtime) return End(Draw, false);
        if (Standing(0) != Standing(1)) return End(Standing(0) < Standing(1), false);
        timeLeft_ = nextBurn_ = Overtime;
        Enter(EMatchCombatState::Overtime);
    }
}

void OnlineMatch::Enter(EMatchState state) {
    game_.state = state;
    if (feed_) feed_->Notice("MatchState", EnumName(state));
}

void OnlineMatch::Enter(EMatchCombatState mode) {
    game_.combatMode = mode;
    if (feed_) feed_->Notice("MatchCombatMode", EnumName(mode));
}

void OnlineMatch::GainEnergy() {
    const GInitialTransaction* economy = StaticDataManager::GetInitialTransaction();
    const double point = economy && economy->commandPointTick > 0 ? economy->commandPointTick / 1000.0 : 1;
    const double speed = game_.combatMode == EMatchCombatState::Normal ? 1 : 2;
    for (Side& side : sides_) side.hand.AddEnergy(static_cast<float>(TickTime * speed / point));

    std::erase_if(energySources_, [](const EnergySource& source) { return source.entity->IsDead(); });
    for (EnergySource& source : energySources_) {
        if (source.next > Now()) continue;
        const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(source.entity->data.staticId);
        source.next += object->energyCostTick;
        Side& owner = *std::ranges::find(sides_, source.entity->player, &Side::player);
        owner.hand.AddEnergy(static_cast<float>(object->energyCosts));
    }
}

// An event's units appear in one team's half, and the next time at the same places in the other half. If they appeared
// in both at once, they would only fight each other. The teams take turns at being first.
void OnlineMatch::RunEventActions() {
    if (Now() - combatStart_ < ActionInterval * (actionRounds_ + 1)) return;
    const int round = actionRounds_++, pair = round / 2;
    const std::uint32_t team = (round + pair) % 2;
    const Side& side = sides_[team + static_cast<std::size_t>(pair) * 2 % sides_.size()];  // partners get them in turn
    if (round % 2 == 0) actionPlaces_.clear();
    std::size_t next = 0;
    const int level = StaticDataManager::GetDefaultLevelForRarity(0);
    const float growth = StaticDataManager::GetLevelModifierForRarity(level, 0);
    for (const EventAction& action : event_->actions) {
        const auto* spawn = StaticDataManager::GetEntityComponent<GMatchActionSpawnUnit>(action.behaviour);
        if (!spawn) continue;
        for (const GMatchActionSpawnUnit::Unit& unit : spawn->units) {
            if (next == actionPlaces_.size()) {
                const int row = grid_->NumRows() / 2 - 2 - static_cast<int>(Random()() % 4);  // in front of the towers
                const int col = 1 + static_cast<int>(Random()() % static_cast<unsigned>(grid_->NumCols() - 2));
                actionPlaces_.push_back(grid_->GetPosition({row, col}));
            }
            rules_.CreateAndSpawnEntity(unit.entity, actionPlaces_[next++] * (team ? -1.0f : 1.0f), growth,
                                        static_cast<std::uint32_t>(level), *side.player);
        }
    }
}

// Units that attack buildings only go for a team's hero while it has no building left.
void OnlineMatch::LeadToHeroes(std::uint32_t team) {
    for (MatchEntity* unit : rules_.entities()) {
        if (unit->player->data.teamId == team ||
            !std::ranges::equal(unit->data.targets, std::array{TargetType::Building}))
            continue;
        TargetTypes heroes;
        heroes.Add(TargetType::Titan);
        MatchEntity* hero =
            rules_.GetClosestTarget(*unit) ? nullptr : rules_.GetClosestTarget(unit->pos, 1 - team, heroes, nullptr);
        const MatchEntity* target = unit->MainTarget();
        const bool isLed = target && target->titanAttr;
        if (hero && (!isLed || !target->attr.targetable)) rules_.Attack(*unit, *hero, 0);
        if (!hero && isLed) rules_.StopAttack(*unit);
    }
}

// A hero fights whom he sees, but doesn't run after him: a player who has sent him home finds him there. Ordered to
// attack a foe in his own half, he drives him out, and goes back to where he stood. If that was in the other half, he
// stays.
void OnlineMatch::KeepPost(Side& side) {
    constexpr float jostle = 0.3f;  // a crowd moves him about so far
    constexpr double patience = 0.7;
    MatchEntity& hero = *side.hero;
    const MatchTitanAttributes& order = *hero.titanAttr;
    const bool attacks = order.state == MatchTitanAttributes::Attacks, chases = rules_.IsChasing(hero);
    const bool isBlocked = attacks && chases && (hero.pos - side.post).Length() <= jostle;
    side.blockedFor = isBlocked ? side.blockedFor + TickTime : 0;
    if (side.sentAt && (chases || order.state == 0)) {  // the one in his way is dead, or out of reach
        MatchEntity* foe = game_.FindEntityOverObjectId(std::exchange(side.sentAt, 0));
        return foe && !foe->IsDead() ? rules_.Attack(hero, *foe, 0) : rules_.StopAttack(hero);
    }
    if (attacks) {
        if (!isBlocked) side.post = hero.pos;
        if (side.returnsTo && chases && !side.IsAtHome(hero.MainTarget()->pos))
            rules_.Move(hero, side.IsAtHome(*side.returnsTo) ? *side.returnsTo : hero.pos, true);
        else if (side.blockedFor >= patience)
            FightThrough(side);
        return;
    }
    side.returnsTo.reset();
    if (order.state == MatchTitanAttributes::Walks)
        side.post = {order.targetPosX, order.targetPosY};
    else if (chases && (hero.pos - side.post).Length() > ServerNumbers<MatchNumbers>().heroFollows)
        rules_.Move(hero, side.post, true);
}

// A hero whom a crowd keeps from the foe that he was sent at strikes the nearest one of them, and then goes on.
void OnlineMatch::FightThrough(Side& side) {
    MatchEntity& hero = *side.hero;
    MatchEntity* nearest = rules_.GetClosestTarget(hero);
    if (!nearest || (nearest->pos - hero.pos).Length() > hero.attr.maxSkillRange + nearest->data.viewVolume) return;
    if (!side.sentAt) side.sentAt = hero.titanAttr->targetId;
    rules_.Attack(hero, *nearest, 0);
}

void OnlineMatch::Recover(Side& side) {
    const MatchNumbers& numbers = ServerNumbers<MatchNumbers>();
    MatchEntity& hero = *side.hero;
    if (rules_.IsAttacking(hero) || hero.attr.health < side.heroHealth) side.recoversAt = Now() + numbers.heroRests;
    if (Now() >= side.recoversAt && hero.attr.health < hero.attr.maxhealth) {
        side.recoversAt = Now() + 1;
        const auto gain = static_cast<std::int32_t>(static_cast<float>(hero.attr.maxhealth) * numbers.heroRecovers);
        SetHealth(hero, std::min(hero.attr.health + gain, hero.attr.maxhealth));
    }
    side.heroHealth = hero.attr.health;
}

void OnlineMatch::WriteTick() {
    MatchTickData& tick = rules_.tickData;
    tick.matchTime = std::max(timeLeft_, 0.0);
    tick.numMembersA = tick.numMembersB = static_cast<std::uint32_t>(sides_.size() / 2);
    for (const Side& side : sides_) {
        const MatchPlayerData& player = side.player->data;
        MatchTickMember& member = (player.teamId ? tick.membersB : tick.membersA)[player.teamSlot];
        member.owner = player.owner;
        member.commandPoints = side.hand.Energy();
        member.online = true;
        for (int slot = 0; slot < Hand::Slots; slot++) {
            const DeckCard* card = side.hand.Card(slot);
            member.cards[static_cast<std::size_t>(slot)] = card ? card->id : 0;
        }
    }
}

std::uint64_t OnlineMatch::Hash() const {
    std::string bytes;
    const auto add = [&](auto... numbers) {
        (bytes.append(reinterpret_cast<const char*>(&numbers), sizeof numbers), ...);
    };
    add(tick_, std::mt19937(rules_.random)(), rules_.entityCount);
    for (const Side& side : sides_) add(side.hand.Energy(), side.played);
    for (const MatchEntity* entity : game_.Entities())
        add(entity->ctrlId, entity->data.staticId, entity->pos, entity->dir, entity->attr.health);
    return std::hash<std::string>()(bytes);
}

// --- who has won

int OnlineMatch::Side::Standing() const {
    const auto stands = [](const MatchEntity* entity) { return !entity->IsDead(); };
    return static_cast<int>(std::ranges::count_if(towers, stands)) + stands(hero);
}

int OnlineMatch::Standing(std::uint32_t team) const {
    const Side* partner = PartnerOf(team);
    return sides_[team].Standing() + (partner ? partner->Standing() : 0);
}

bool OnlineMatch::HasTowers(std::uint32_t team) const {
    return !std::ranges::all_of(towers_[team], &MatchEntity::IsDead);
}

MatchEntity* OnlineMatch::StandingHero(std::uint32_t team) const {
    for (std::size_t seat = team; seat < sides_.size(); seat += 2)
        if (!sides_[seat].hero->IsDead()) return sides_[seat].hero;
    return nullptr;
}

void OnlineMatch::OpenAreas() {
    std::erase_if(guards_, [this](const Guard& guard) {
        if (!guard.tower->IsDead()) return false;
        zones_.Open(guard.opens);
        return true;
    });
}

void OnlineMatch::Judge() {
    const bool fell[] = {!StandingHero(0), !StandingHero(1)};
    if (fell[0] && fell[1]) return End(Draw, false);
    if (fell[0] || fell[1]) return End(fell[0], true);
    // In overtime, the team that falls behind has lost.
    if (game_.combatMode == EMatchCombatState::Overtime && Standing(0) != Standing(1))
        End(Standing(0) < Standing(1), false);
}

// The weakest one goes out first, and with it the match is decided. Once all are out, the heroes tire, but slowly,
// because they fight as well.
void OnlineMatch::BurnLamps() {
    constexpr double step = 0.5;
    if (timeLeft_ > nextBurn_) return;
    nextBurn_ = timeLeft_ - step;
    const auto burn = [this](MatchEntity& entity, double duration) {
        const auto burnt = static_cast<std::int32_t>(std::ceil(entity.attr.maxhealth * step / duration));
        SetHealth(entity, entity.attr.health - burnt);
    };
    if (!HasTowers(0) && !HasTowers(1))
        for (const Side& side : sides_) burn(*side.hero, 3 * Overtime);
    for (const std::vector<MatchEntity*>& towers : towers_)
        for (MatchEntity* tower : towers) burn(*tower, Overtime);
}

void OnlineMatch::SetHealth(MatchEntity& entity, std::int32_t health) {
    if (entity.IsDead()) return;
    entity.attr.health = std::max(health, 0);
    entity.attr.maxhealth = std::max(entity.attr.maxhealth, health);
    entity.AttributesChanged();
    if (health <= 0) rules_.Kill(entity);
}

void OnlineMatch::End(std::uint32_t winner, bool isKo) {
    if (!outcome_) outcome_ = {winner, isKo, game_.state == EMatchState::Combat ? Now() - combatStart_ : 0};
}

}  // namespace Korrund
