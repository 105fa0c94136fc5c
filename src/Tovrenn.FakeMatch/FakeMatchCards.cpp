// Playing cards: units in formation, and objects that fly in.

#include <algorithm>
#include <string>
#include <utility>

#include "Tovrenn.FakeMatch/EntityMachine.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.Match/model/IMatchFeed.h"
#include "Tovrenn.Match/model/MatchDeployment.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Match/model/PlacementTable.h"
#include "Tovrenn.StaticData/Deployments.h"
#include "Tovrenn.StaticData/Items.h"
#include "Tovrenn.StaticData/MatchSkills.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Json.h"

namespace Korrund {

std::vector<std::vector<Vec2>> FakeMatch::PlacementPositions;

void FakeMatch::LoadPlacementPositions(std::string_view json) {
    PlacementPositions = FromJson<PlacementTable>(json).Formations();
}

namespace {

// Place and time at which an object lands.
struct Landing {
    Vec2 from;
    // Match time at which the card is played; all action times are counted from here.
    float now;
    // Refers into the deployment's data, so a Landing is of no use once that data has been moved
    // away.
    std::vector<MatchDeployActionData>& actions;

    // Seconds of straight flight, or 0 without a positive speed. From (0, 20) to (0, 5) at speed
    // 10 it is 1.5.
    float Flight(Vec2 to, float speed) const { return speed > 0 ? (from - to).Length() / speed : 0; }
    void Add(Vec2 place, float start, float end) {
        MatchDeployActionData action;
        action.posX = place.x;
        action.posY = place.y;
        action.startTime = start;
        action.endTime = end;
        actions.push_back(action);
    }
};

void LandOnPoint(Landing& landing, const GMatchDeploySinglePoint& shape, Vec2 pos) {
    const float arrival = landing.now + landing.Flight(pos, shape.deploySpeed);
    landing.Add(pos, arrival, arrival);
}

// The line leads away from the player's own side.
void LandInLine(Landing& landing, const GMatchDeploySingleLine& shape, Vec2 pos, float forward) {
    // Both ends carry a point, hence one gap fewer than points; a single point gets spacing 0
    // instead of a division by zero. Length 6 with 4 points gives gaps of 2, and at speed 4 a
    // stepTime of 0.5.
    const float spacing = shape.numPoints > 1 ? shape.length / static_cast<float>(shape.numPoints - 1) : 0;
    const float stepTime = shape.deploySpeed > 0 ? spacing / shape.deploySpeed : 0;
    for (int i = 0; i < shape.numPoints; i++) {
        const Vec2 place{pos.x, pos.y + forward * (spacing * static_cast<float>(i))};
        // Each point has its own flight from the launch position. With those numbers, a team 0
        // card at (0, 5) covers y 5, 3, 1 and -1 with flights of 3.75, 4.25, 4.75 and 5.25
        // seconds, so each action ends as the next one starts.
        const float start = landing.now + landing.Flight(place, shape.deploySpeed);
        landing.Add(place, start, start + stepTime);
    }
}

void LandOnAreas(Landing& landing, const GMatchDeployMultiArea& shape, Vec2 pos, std::mt19937& random) {
    float delay = 0;
    for (const GMatchDeployMultiArea::PositionData& offset : shape.offsets) {
        // The upper 24 bits of the random number fit a float exactly, which keeps share below 1.
        const float share = static_cast<float>(random() >> 8) / static_cast<float>(1 << 24);
        // Delays add up over the offsets instead of each counting from the play of the card. With
        // limits 0.1 and 0.3 and shares of 0.5, the first two areas start after 0.2 and 0.4
        // seconds.
        delay += shape.minDelay + share * (shape.maxDelay - shape.minDelay);
        const Vec2 place = pos + Vec2{offset.x, offset.y};
        const float start = delay + landing.now;
        landing.Add(place, start, start + landing.Flight(place, shape.deploySpeed));
    }
}

}  // namespace

std::vector<MatchEntity*> FakeMatch::PlayCard(EntityId staticId, Vec2 pos, MatchPlayer& owner, bool seek, int level) {
    const Entity* entity = StaticDataManager::GetEntity(staticId);
    const auto* card = GetComponent<GCard>(entity);
    if (!card || !game_) return {};
    // Settled before the cast below, which would turn -1 into a huge unsigned level, and before
    // the modifier, which depends on it.
    if (level < 0) level = StaticDataManager::GetDefaultLevelForRarity(card->rarity);
    const float levelModifier = StaticDataManager::GetLevelModifierForRarity(level, card->rarity);
    const std::uint32_t unitLevel = static_cast<std::uint32_t>(level);
    // Told before anything is created, so the feed hears of the card ahead of its units, and also
    // when the card yields none.
    if (IMatchFeed* feed = game_->Feed()) feed->CardPlayed(owner, staticId, pos, tickData.mainTime);

    if (GetComponent<GMatchDeployBehaviour>(entity)) {
        if (MatchDeployment* deployment = CreateDeployment(staticId, pos, levelModifier, unitLevel, owner))
            deployment->ShowScene();
        return {};
    }
    const auto* object = StaticDataManager::GetEntityComponent<GMatchObj>(card->matchObj);
    if (!object) return {};

    const std::size_t count = static_cast<std::size_t>(std::max(card->objectCount, 0));
    std::vector<Vec2> offsets(count);
    // Only counts with a row in the table get a formation; others keep zero offsets and start
    // together at pos. The row replaces offsets entirely, so its length decides how many units are
    // made.
    if (count > 0 && count <= PlacementPositions.size()) offsets = PlacementPositions[count - 1];
    const float forward = owner.data.teamId ? 1 : -1;
    std::vector<MatchEntity*> units;
    for (const Vec2 offset : offsets) {
        // The formation is mirrored by team. With a collVolume of 0.5, offset (1, 1) at pos (0,
        // 10) gives (0.5, 9.5) for team 0 and (0.5, 10.5) for team 1.
        const Vec2 place = pos + Vec2{offset.x, offset.y * forward} * object->collVolume;
        MatchEntity* unit = CreateAndSpawnEntity(card->matchObj, place, levelModifier, unitLevel, owner);
        if (unit && !seek) SetSeekTarget(*unit, false);
        // A unit that could not be created stays in the list as null, so callers have to check
        // each entry.
        units.push_back(unit);
    }
    return units;
}

MatchDeployment* FakeMatch::CreateDeployment(EntityId staticId, Vec2 pos, float levelModifier, std::uint32_t level,
                                             MatchPlayer& owner) {
    const Entity* entity = StaticDataManager::GetEntity(staticId);
    const auto* card = GetComponent<GCard>(entity);
    const auto* behaviour = GetComponent<GMatchDeployBehaviour>(entity);
    if (!card || !behaviour || !game_) return nullptr;

    MatchDeploymentData data;
    data.assetId = data.behaviourAssetId = behaviour->sceneAssetId;
    data.playerId = owner.data.owner;
    data.startTime = matchTime();
    if (const auto* area = StaticDataManager::GetEntityComponent<GMatchAreaSkill>(card->matchEffect))
        data.volume = area->radii;
    Landing landing{owner.data.teamId ? EnemyDeployPosition : PlayerDeployPosition, matchTime(), data.actions};
    if (const auto* point = GetComponent<GMatchDeploySinglePoint>(entity)) {
        data.behaviour = "SinglePoint";
        LandOnPoint(landing, *point, pos);
    } else if (const auto* line = GetComponent<GMatchDeploySingleLine>(entity)) {
        data.behaviour = "SingleLine";
        LandInLine(landing, *line, pos, owner.data.teamId ? 1 : -1);
    } else if (const auto* areas = GetComponent<GMatchDeployMultiArea>(entity)) {
        data.behaviour = "MultiArea";
        LandOnAreas(landing, *areas, pos, random);
    } else {
        return nullptr;
    }

    for (const MatchDeployActionData& action : data.actions) {
        const Vec2 place{action.posX, action.posY};
        ActiveSkill effect;
        // Needed as arguments only; neither is read afterwards.
        float interval, cooldown;
        effect.skill = game_->Skills().GetSkillForStaticId(card->matchEffect, action.startTime, place, place, interval,
                                                           cooldown, levelModifier, level, false);
        if (effect.skill) {
            effect.skill->start = effect.skill->end = action.startTime;
            effect.owner = &owner;
            effect.targetPos = place;
            effect.validTargets = TargetTypes::Any();
            effect.levelModifier = levelModifier;
            effect.level = level;
            StartSkill(std::move(effect));
        }
        // One entry for each action, so a line of four points brings four spawns, each waiting for
        // its own start.
        if (IsSet(card->matchObj))
            activeSpawns_.push_back({action.startTime, card->matchObj, place, levelModifier, level, &owner});
    }
    // Worked out before data is moved into Setup below. A line with no points has no actions, and
    // taking the maximum of an empty range is undefined.
    const double end =
        data.actions.empty() ? 0 : std::ranges::max(data.actions, {}, &MatchDeployActionData::endTime).endTime;
    const auto deployment = std::make_shared<MatchDeployment>();
    deployment->Setup(*game_, entityCount++, std::move(data), pos);
    // The list holds a bare pointer, and the shared one here ends with this function, so the
    // deployment lives on only by what Setup stored.
    deployments_.push_back({end, deployment.get()});
    return deployment.get();
}

MatchDeployment* FakeMatch::CreateDeployment(std::string_view assetId, Vec2 pos, MatchPlayer& owner) {
    return CreateDeployment(GetDeploymentForAssetId(assetId), pos, 0, 0, owner);
}

EntityId FakeMatch::GetDeploymentForAssetId(std::string_view assetId) {
    // The name has to match exactly, upper and lower case included, unlike in
    // GetMatchEntityForAssetId.
    for (const Entity* entity : StaticDataManager::GetEntitiesPerTypes(
             {EntityType::DeploymentSingleLine, EntityType::DeploymentSinglePoint, EntityType::DeployMultiArea}))
        if (const auto* behaviour = GetComponent<GMatchDeployBehaviour>(entity);
            behaviour && behaviour->sceneAssetId == assetId)
            return entity->id;
    return NoEntity;
}

}  // namespace Korrund
