#include "clientdll/match/OnlineMatch.h"

#include <algorithm>
#include <cmath>

#include "Tovrenn.FakeMatch/WorldGrid.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchObjects.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Enum.h"
#include "base/Error.h"
#include "clientdll/match/MatchBot.h"

namespace Korrund {
namespace {

constexpr double TickTime = FakeMatch::TICK_TIME;
constexpr std::uint32_t FirstEntity = 16;  // numbers below are the players'; 0 is nobody
constexpr float WeightOfTower = 1e9f;      // whatever comes up under it: it stays where the map has it

MatchMap LoadMap(EntityId id) {
    std::optional<MatchMap> map = MatchMap::Load(id);
    if (!map) throw Corvane::Error("there is no map " + std::to_string(id));
    return std::move(*map);
}

Corvane::Vec2 Home(const MatchMap& map, std::uint32_t team) {
    const auto spawn =
        std::ranges::find(map.Spawns, team ? SpawnPointType::TeamA0 : SpawnPointType::TeamB0, &MatchMap::Spawn::Type);
    return spawn == map.Spawns.end() ? Corvane::Vec2{} : Corvane::Vec2{spawn->X, spawn->Y};
}

const GCard& HeroOf(const Contestant& contestant) {
    const auto* card = StaticDataManager::GetEntityComponent<GCard>(contestant.deck[0].id);
    if (!card || !StaticDataManager::GetEntityComponent<GMatchEntity>(card->matchObj))
        throw Corvane::Error(contestant.data.name + " has no hero");
    return *card;
}

}  // namespace

OnlineMatch::OnlineMatch(MatchInstanceData instance, std::vector<Contestant> contestants, std::uint32_t seed,
                         IOnlineMatchFeed& feed)
    : map_(LoadMap(instance.mapId)),
      grid_(std::make_shared<WorldGrid>(map_)),
      feed_(feed),
      game_(std::move(instance)),
      rules_(game_),
      zones_(map_, *grid_) {
    rules_.worldGrid = grid_;
    rules_.pathFindingEnabled = rules_.turnsGridForTeam0 = true;
    rules_.entityCount = FirstEntity;
    rules_.random.seed(seed);
    for (std::size_t i = 0; i < sides_.size(); i++) {
        Side& side = sides_[i];
        side.contestant = std::move(contestants.at(i));
        HeroOf(side.contestant);  // or there is no match
        side.hand = Hand(std::span(side.contestant.deck).subspan(1), rules_.random);
        side.player = std::make_shared<MatchPlayer>();
        if (side.contestant.thinkTime) side.bot = std::make_unique<MatchBot>(*this, i, *side.contestant.thinkTime);
    }
    spawns_ = rules_.onEntitySpawn.Connect([this](MatchEntity& entity) {
        const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(entity.data.staticId);
        if (object && object->energyCostTick > 0)
            energySources_.push_back({&entity, Now() + entity.data.deployTime + object->energyCostTick});
    });
}

OnlineMatch::~OnlineMatch() {
    game_.ReportTo(nullptr);
}

void OnlineMatch::Open() {
    game_.ReportTo(&feed_);
    WriteTick();
    game_.Tick(rules_.tickData);
    for (std::size_t i = 0; i < sides_.size(); i++) {
        MatchPlayerData data = sides_[i].contestant.data;
        data.teamId = static_cast<std::uint32_t>(i);
        data.titanObjId = i + 1;  // heroes come first
        std::ranges::transform(sides_[i].contestant.deck, data.cardPool.begin(), &DeckCard::id);
        sides_[i].player->Setup(game_, i + 1, std::move(data));
    }
    for (std::size_t i = 0; i < sides_.size(); i++) AddHero(i);
    AddTowers();
}

// Heroes and towers grow with their player, not with cards.
void OnlineMatch::AddHero(std::size_t i) {
    Side& side = sides_[i];
    const GCard& card = HeroOf(side.contestant);
    const std::uint32_t level = side.contestant.data.level;
    side.hero =
        rules_.CreateAndSpawnEntity(card.matchObj, Home(map_, static_cast<std::uint32_t>(i)),
                                    StaticDataManager::GetLevelModifierForRarity(static_cast<int>(level), card.rarity),
                                    level, *side.player, side.contestant.data.skinId);
    rules_.SetSeekTarget(*side.hero, false);  // it stays where it was sent
}

void OnlineMatch::AddTowers() {
    for (const MatchMap::Standing& standing : map_.Entities) {
        Side& side = sides_.at(standing.Team);
        const std::uint32_t level = side.contestant.data.level;
        const EntityId own = StaticDataManager::SideTower(static_cast<int>(level));
        const bool isSideTower = standing.Id == StaticDataManager::SideTower(0) && IsSet(own);
        MatchEntity* tower = rules_.CreateAndSpawnEntity(
            isSideTower ? own : standing.Id, {standing.X, standing.Y},
            StaticDataManager::GetLevelModifierForRarity(static_cast<int>(level), 0), level, *side.player);
        if (!tower) continue;
        tower->data.weight = WeightOfTower;
        if (isSideTower) side.towers.push_back(tower);
        guards_.push_back({tower, standing.Opens});
    }
}

// --- one tick

void OnlineMatch::Step() {
    if (outcome_) return;
    Advance();
    if (outcome_) return;
    if (game_.state == EMatchState::Combat) {
        GainEnergy();
        if (game_.combatMode == EMatchCombatState::Overtime) BurnLamps();
        for (Side& side : sides_)
            if (side.bot) side.bot->Think(TickTime);
        for (std::size_t i = 0; i < sides_.size(); i++)
            if (Standing(i) == 1) LeadToHero(i);
    }
    for (const auto& wish : std::exchange(asked_, {})) wish();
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
        Enter(EMatchCombatState::Normal);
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
    feed_.Notice("MatchState", Corvane::EnumName(state));
}

void OnlineMatch::Enter(EMatchCombatState mode) {
    game_.combatMode = mode;
    feed_.Notice("MatchCombatMode", Corvane::EnumName(mode));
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
        sides_.at(source.entity->player->data.teamId).hand.AddEnergy(static_cast<float>(object->energyCosts));
    }
}

// Who only strikes buildings goes for the hero of a side that has none left, until it builds again.
void OnlineMatch::LeadToHero(std::size_t i) {
    MatchEntity& hero = *sides_[i].hero;
    for (MatchEntity* unit : rules_.entities()) {
        if (unit->player == sides_[i].player ||
            !std::ranges::equal(unit->data.targets, std::array{TargetType::Building}))
            continue;
        const bool isLed = unit->MainTarget() == &hero;
        const bool isWanted = hero.attr.targetable && !rules_.GetClosestTarget(*unit);
        if (isWanted && !isLed) rules_.Attack(*unit, hero, 0);
        if (!isWanted && isLed) rules_.StopAttack(*unit);
    }
}

void OnlineMatch::WriteTick() {
    MatchTickData& tick = rules_.tickData;
    tick.matchTime = std::max(timeLeft_, 0.0);
    tick.numMembersA = tick.numMembersB = 1;
    for (const bool isB : {false, true}) {
        const Side& side = sides_[isB];
        MatchTickMember& member = (isB ? tick.membersB : tick.membersA)[0];
        member.owner = side.contestant.data.owner;
        member.commandPoints = side.hand.Energy();
        member.online = true;
        for (int slot = 0; slot < Hand::Slots; slot++) {
            const DeckCard* card = side.hand.Card(slot);
            member.cards[static_cast<std::size_t>(slot)] = card ? card->id : 0;
        }
        if (side.contestant.data.isHuman) tick.commandPoints = member.commandPoints;
    }
}

// --- who has won

int OnlineMatch::Standing(std::size_t i) const {
    const Side& side = sides_[i];
    const auto stands = [](const MatchEntity* entity) { return !entity->IsDead(); };
    return static_cast<int>(std::ranges::count_if(side.towers, stands)) + stands(side.hero);
}

void OnlineMatch::OpenAreas() {
    std::erase_if(guards_, [this](const Guard& guard) {
        if (!guard.tower->IsDead()) return false;
        zones_.Open(guard.opens);
        return true;
    });
}

void OnlineMatch::Judge() {
    const bool fell[] = {sides_[0].hero->IsDead(), sides_[1].hero->IsDead()};
    if (fell[0] && fell[1]) return End(Draw, false);
    if (fell[0] || fell[1]) return End(fell[0], true);
    // Whoever falls behind in overtime has lost.
    if (game_.combatMode == EMatchCombatState::Overtime && Standing(0) != Standing(1))
        End(Standing(0) < Standing(1), false);
}

// The weakest one goes out first, and with it the match is decided.
void OnlineMatch::BurnLamps() {
    constexpr double step = 0.5;
    if (timeLeft_ > nextBurn_) return;
    nextBurn_ = timeLeft_ - step;
    for (const Side& side : sides_)
        for (MatchEntity* tower : side.towers) {
            if (tower->IsDead()) continue;
            tower->attr.health -= static_cast<std::int32_t>(std::ceil(tower->attr.maxhealth * step / Overtime));
            tower->AttributesChanged();
            if (tower->attr.health <= 0) rules_.Kill(*tower);
        }
}

void OnlineMatch::End(std::uint32_t winner, bool isKo) {
    if (!outcome_) outcome_ = {winner, isKo, game_.state == EMatchState::Combat ? Now() - combatStart_ : 0};
}

// --- what players ask for

bool OnlineMatch::PlayCard(std::size_t i, int slot, Corvane::Vec2 place) {
    Side& side = sides_.at(i);
    const DeckCard* held = slot < Hand::Slots ? side.hand.Card(slot) : nullptr;
    const auto* card = held ? StaticDataManager::GetEntityComponent<GCard>(held->id) : nullptr;
    if (!card || outcome_ || game_.state != EMatchState::Combat || !std::isfinite(place.x) || !std::isfinite(place.y) ||
        side.hand.Energy() < static_cast<float>(card->commandPoints))
        return false;
    std::optional<Corvane::Vec2> landing = zones_.Nearest(*card, static_cast<std::uint32_t>(i), place);
    if (!landing) return false;
    if (card->snapGridCenter) landing = grid_->GetPosition(grid_->GetGridPos(*landing));

    const DeckCard played = *held;
    side.played[static_cast<std::size_t>(std::ranges::find(side.contestant.deck, played.id, &DeckCard::id) -
                                         side.contestant.deck.begin())]++;
    side.hand.AddEnergy(static_cast<float>(-card->commandPoints));
    side.hand.Play(slot);
    asked_.push_back([this, &side, played, place = *landing] {
        if (side.contestant.data.isHuman) feed_.Notice("MatchPlayer", "CardDeckUpdate");
        rules_.PlayCard(played.id, place, *side.player, true, static_cast<int>(played.level));
    });
    return true;
}

bool OnlineMatch::MoveHero(std::size_t i, Corvane::Vec2 place) {
    if (outcome_ || game_.state != EMatchState::Combat || !std::isfinite(place.x) || !std::isfinite(place.y))
        return false;
    const float halfWidth = static_cast<float>(map_.Grid.Cols) * map_.Grid.CellSize / 2;
    const float halfLength = static_cast<float>(map_.Grid.Rows) * map_.Grid.CellSize / 2;
    place = {std::clamp(place.x, -halfWidth, halfWidth), std::clamp(place.y, -halfLength, halfLength)};
    asked_.push_back([this, &side = sides_.at(i), place] { rules_.Move(*side.hero, place, true); });
    return true;
}

bool OnlineMatch::AttackWithHero(std::size_t i, std::uint64_t objectId) {
    MatchEntity* target = game_.FindEntityOverObjectId(objectId);
    Side& side = sides_.at(i);
    if (outcome_ || game_.state != EMatchState::Combat || !target || target->player == side.player ||
        !std::ranges::count(side.hero->data.targets, target->data.type))
        return false;
    asked_.push_back([this, &side, target] {
        if (target->IsDead()) return;
        rules_.Stop(*side.hero);  // he doesn't walk to the end of an earlier order first
        rules_.Attack(*side.hero, *target, 0);
    });
    return true;
}

void OnlineMatch::GiveUp(std::size_t side) {
    End(1 - static_cast<std::uint32_t>(side), false);
}

void OnlineMatch::Say(std::size_t i, std::string_view text) {
    asked_.push_back([this, i, text = std::string(text)] {
        if (!sides_[i].contestant.data.isHuman) feed_.Message(*sides_[i].player, text);  // he sees his own at once
        if (MatchBot* other = sides_[1 - i].bot.get()) other->Hear(text);
    });
}

}  // namespace Korrund
