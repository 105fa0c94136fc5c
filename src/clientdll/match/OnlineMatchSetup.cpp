// Sets up a match, and reports its present state.

#include <algorithm>
#include <map>

#include "Tovrenn.FakeMatch/Levels.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/MatchSkills.h"
#include "base/Error.h"
#include "base/Rounding.h"
#include "clientdll/match/MatchBot.h"
#include "clientdll/match/OnlineMatch.h"

namespace Korrund {
namespace {

constexpr std::uint32_t FirstEntity = 16;  // smaller ids belong to players; 0 means none
constexpr float WeightOfTower = 1e9f;      // so heavy that units spawned at the same place can't push a tower away

MatchMap LoadMap(EntityId id) {
    std::optional<MatchMap> map = MatchMap::Load(id);
    if (!map) throw Error("there is no map " + std::to_string(id));
    return std::move(*map);
}

Vec2 HomeOf(const MatchMap& map, std::size_t seat, std::size_t seats) {
    const auto spawn =
        std::ranges::find(map.Spawns, HomeOfHero(TeamOf(seat) == 0, seat / 2, seats > 2), &MatchMap::Spawn::Type);
    return spawn == map.Spawns.end() ? Vec2{} : Vec2{spawn->X, spawn->Y};
}

// Life and damage as the hero's page shows them.
void AddMastery(MatchEntity& hero, EntityId card, std::uint32_t masteryLevel) {
    std::map<int, float> bonuses = StaticDataManager::GetCumulativeOverrides(card, static_cast<int>(masteryLevel));
    const GMatchObj& object = *StaticDataManager::GetEntityComponent<GMatchObj>(hero.data.staticId);
    const auto mastered = [&](Attributes attribute, int base) {
        const float value =
            GetModifiedValue(object, attribute, hero.data.levelModifier, hero.data.level, static_cast<float>(base));
        return RoundToInt(value + value * bonuses[static_cast<int>(attribute)]);
    };
    hero.attr.health = hero.attr.maxhealth = mastered(Attributes::LifePoint, object.health);
    if (const auto* skill = StaticDataManager::GetEntityComponent<GMatchSkill>(object.skillSlotMain))
        hero.attr.damage = mastered(Attributes::MainDamage, skill->damage);
    hero.originalAttr = hero.attr.Copy();
}

}  // namespace

OnlineMatch::OnlineMatch(MatchRecord record)
    : record_(std::move(record)),
      event_(StaticDataManager::GetEntityComponent<GEvent>(record_.instance.eventId)),
      map_(LoadMap(record_.instance.mapId)),
      grid_(std::make_shared<WorldGrid>(map_)),
      game_(record_.instance),
      rules_(game_),
      zones_(map_, *grid_),
      sides_(record_.contestants.size()),
      timeLeft_(record_.Type() == EMatchType::Event ? EventCountdown : Countdown) {
    rules_.worldGrid = grid_;
    rules_.pathFindingEnabled = rules_.turnsGridForTeam0 = rules_.tellsBuffTimes = true;
    rules_.sideways = 1.5f;
    rules_.sidewaysUnseen = 4;  // who was sent at a tower doesn't turn to a fight in the middle
    rules_.stagger = 0.2f;
    rules_.entityCount = FirstEntity;
    rules_.random.seed(record_.seed);
    spawns_ = rules_.onEntitySpawn.Connect([this](MatchEntity& entity) {
        const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(entity.data.staticId);
        if (object && object->energyCostTick > 0)
            energySources_.push_back({&entity, Now() + entity.data.deployTime + object->energyCostTick});
    });
    for (std::size_t seat = 0; seat < sides_.size(); seat++) AddPlayer(seat);
    WriteTick();
    game_.Tick(rules_.tickData);
    for (std::size_t seat = 0; seat < sides_.size(); seat++) AddHero(seat);
    AddTowers();
}

OnlineMatch::~OnlineMatch() {
    game_.ReportTo(nullptr);
}

void OnlineMatch::AddPlayer(std::size_t seat) {
    const Contestant& contestant = record_.contestants[seat];
    MatchPlayerData data = contestant.data;
    data.teamId = TeamOf(seat);
    data.teamSlot = static_cast<std::uint32_t>(seat / 2);
    data.titanObjId = seat + 1;  // heroes come first
    std::ranges::transform(contestant.deck, data.cardPool.begin(), &DeckCard::id);

    Side& side = sides_[seat];
    side.player = std::make_shared<MatchPlayer>();
    side.player->Setup(game_, seat + 1, std::move(data));
    side.home = HomeOf(map_, seat, sides_.size());
    side.hand = Hand(std::span(contestant.deck).subspan(1), rules_.random);
    if (contestant.thinkTime)
        side.bot =
            std::make_unique<MatchBot>(*this, seat, *contestant.thinkTime, contestant.mistakes, contestant.isBold);
}

// Heroes and towers have the level of their player.
void OnlineMatch::AddHero(std::size_t seat) {
    const Contestant& contestant = record_.contestants[seat];
    const GCard& card = contestant.Hero();
    const std::uint32_t level = contestant.data.level;
    const float growth = StaticDataManager::GetLevelModifierForRarity(static_cast<int>(level), card.rarity);
    Side& side = sides_[seat];
    side.hero =
        rules_.CreateAndSpawnEntity(card.matchObj, side.home, growth, level, *side.player, contestant.data.skinId);
    side.post = side.home;
    AddMastery(*side.hero, contestant.deck[0].id, contestant.data.masteryLvl);
    rules_.SetSeekTarget(*side.hero, false);  // it stays where it was sent
}

void OnlineMatch::AddTowers() {
    for (const MatchMap::Standing& standing : map_.Entities) {
        // Each of two partners owns the tower in front of his hero.
        const bool isPartners = PartnerOf(standing.Team) && PartnerOf(standing.Team)->home.x * standing.X > 0;
        Side& side = sides_.at(standing.Team + (isPartners ? 2 : 0));
        const std::uint32_t level = side.player->data.level;
        const bool isSideTower = standing.Id == StaticDataManager::SideTower(0);
        const EntityId ofEvent = !event_ ? NoEntity : standing.Team ? event_->towerB : event_->towerA;
        const EntityId own = IsSet(ofEvent) ? ofEvent : StaticDataManager::SideTower(static_cast<int>(level));
        MatchEntity* tower = rules_.CreateAndSpawnEntity(
            isSideTower && IsSet(own) ? own : standing.Id, {standing.X, standing.Y},
            StaticDataManager::GetLevelModifierForRarity(static_cast<int>(level), 0), level, *side.player);
        if (!tower) continue;
        tower->data.weight = WeightOfTower;
        guards_.push_back({tower, standing.Opens});
        if (!isSideTower) continue;
        side.towers.push_back(tower);
        towers_[standing.Team].push_back(tower);
    }
}

void OnlineMatch::ReportTo(IOnlineMatchFeed* feed) {
    feed_ = feed;
    game_.ReportTo(feed);
    if (!feed) return;
    feed->Tick(game_);
    for (const Side& side : sides_) feed->AddPlayer(*side.player);
    for (const MatchEntity* entity : game_.Entities()) feed->ShowEntity(*entity);
    for (const MatchEntity* entity : game_.Entities())
        if (entity->MainTarget()) feed->TargetEntity(*entity, 0, Now());
    for (const Side& side : sides_)
        for (const MatchDeployment* deployment : side.player->deployments) feed->ShowDeployment(*deployment);
}

}  // namespace Korrund
