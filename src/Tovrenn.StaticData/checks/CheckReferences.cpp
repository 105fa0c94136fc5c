// Checks that ids refer to an entity of the right kind, and that references form no circle.

#include <algorithm>
#include <map>
#include <string_view>

#include "Tovrenn.StaticData/Clans.h"
#include "Tovrenn.StaticData/ComponentTable.h"
#include "Tovrenn.StaticData/Deployments.h"
#include "Tovrenn.StaticData/Economy.h"
#include "Tovrenn.StaticData/Events.h"
#include "Tovrenn.StaticData/GoldMine.h"
#include "Tovrenn.StaticData/Mastery.h"
#include "Tovrenn.StaticData/MatchBuffs.h"
#include "Tovrenn.StaticData/Quests.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "Tovrenn.StaticData/WarPass.h"
#include "Tovrenn.StaticData/checks/Findings.h"
#include "base/TypeName.h"

namespace Korrund {
namespace {

// What an id may refer to: accepts decides whether an entity fits, and name tells in a finding
// what it lacks. With a null accepts, the member is no reference and EachId skips it.
struct Target {
    std::string_view name;
    bool (*accepts)(const Entity*);
};

// Makes the Target for component T. The lambda captures nothing, so it converts to the plain
// function pointer that Target holds.
template <class T>
constexpr Target A = {TypeName<T>(), [](const Entity* entity) { return GetComponent<T>(entity) != nullptr; }};

// Takes entities of all kinds, but the id must still exist: CheckReferences tests that before it
// calls accepts.
constexpr Target anything = {"entity", [](const Entity*) { return true; }};
constexpr Target noId = {"", nullptr};  // a number of 64 bits that is no id

// What each id must refer to: by the member's name, or by its record's and its own where the name has several meanings.
// A 64-bit member that isn't listed may refer to anything.
const std::map<std::string_view, Target> targets = {
    {"Achievement", A<GAchievement>},
    {"AISetup.entity", A<GMatchAiPVP>},
    {"ai", A<GMatchAi>},
    {"attackBuff", A<GMatchBuff>},
    {"aura", A<GMatchAura>},
    {"betaEndDate", noId},
    {"buff", A<GMatchBuff>},
    {"Buff", A<GMatchBuff>},
    {"card", A<GCard>},
    {"Card", A<GCard>},
    {"Card1", A<GCard>},
    {"Card2", A<GCard>},
    {"Card3", A<GCard>},
    {"Card4", A<GCard>},
    {"Card5", A<GCard>},
    {"Card6", A<GCard>},
    {"Card7", A<GCard>},
    {"Card8", A<GCard>},
    {"chest", A<GItem>},
    {"clanConfig", A<GClanConfig>},
    {"ClanLevelDef.level", A<GClanLevel>},
    {"dailyBonus", A<GDailyBonus>},
    {"dailyTournaments", A<GTournaments>},
    {"damageBuff", A<GMatchBuff>},
    {"deathEffect", A<GMatchSkill>},
    {"deathObj", A<GMatchObj>},
    {"defPass", A<GWarPass>},
    {"deployBehaviour", A<GMatchDeployBehaviour>},
    {"Emote", A<GItem>},
    {"end", noId},
    {"entry", A<GShopEntry>},
    {"event", A<GEvent>},
    {"Event", A<GEvent>},
    {"eventPlan", A<GEventPlanner>},
    {"fortuneChest", A<GShopEntry>},
    {"freeItem0", A<GItem>},
    {"freeItem1", A<GItem>},
    {"freeItem2", A<GItem>},
    {"freeReward", A<GItem>},
    {"fromMine", A<GGoldMine>},
    {"GDailyRewardFeature.reward", A<GDailyReward>},
    {"GEventTournament.rewards", A<GEventRewardRoad>},
    {"GEventTournament2vs2.rewards", A<GEventRewardRoad>},
    {"goldmine", A<GGoldMine>},
    {"goldMineCfg", A<GGoldMineConfig>},
    {"GWarPass.rewards", A<GWarPassRewards>},
    {"GWarPassRewards.chest", A<GWarChest>},
    {"hero", A<GCard>},
    {"Heroe", A<GCard>},
    {"idleBuff", A<GMatchBuff>},
    {"impactObj", A<GMatchObj>},
    {"item", A<GItem>},
    {"Item", A<GItem>},
    {"items", A<GItemCylce>},
    {"league", A<GMatchLeague>},
    {"League", A<GMatchLeague>},
    {"Level", A<GMatchPlayerLevel>},
    {"Map", A<GMatchMap>},
    {"mastery", A<GMatchMastery>},
    {"masteryCfg", A<GMatchMasteryConfig>},
    {"matchEffect", A<GMatchSkill>},
    {"matchMakeCfg", A<GMatchMakingConfig>},
    {"matchObj", A<GMatchObj>},
    {"matchSkin", A<GMatchSkin>},
    {"minHealthBuff", A<GMatchBuff>},
    {"moveBuff", A<GMatchBuff>},
    {"next", A<GQuest>},
    {"objAttackBuff", A<GMatchBuff>},
    {"objMoveBuff", A<GMatchBuff>},
    {"objSpeedBuff", A<GMatchBuff>},
    {"Offer", A<GShopSpecialOffer>},
    {"paidItem0", A<GItem>},
    {"paidItem1", A<GItem>},
    {"paidItem2", A<GItem>},
    {"pass", A<GWarPass>},
    {"player", A<GMatchPlayer>},
    {"pricePoolItem", A<GItem>},
    {"quest", A<GQuest>},
    {"Quest", A<GQuest>},
    {"Resource", A<GItem>},
    {"secondTower", A<GMatchObj>},
    {"ShopEntry", A<GShopEntry>},
    {"skillBuff", A<GMatchBuff>},
    {"skillEndBuff", A<GMatchBuff>},
    {"skillSlotMain", A<GMatchSkill>},
    {"skillSlotSecond", A<GMatchSkill>},
    {"skillStartBuff", A<GMatchBuff>},
    {"spawnObj", A<GMatchObj>},
    {"start", noId},
    {"starReward", A<GItem>},
    {"startReward", A<GItem>},
    {"targetBuff", A<GMatchBuff>},
    {"TimedOffer", A<GShopTimedOffer>},
    {"toMine", A<GGoldMine>},
    {"Tower", A<GItem>},
    {"towerA", A<GMatchObj>},
    {"towerB", A<GMatchObj>},
    {"type", noId},
    {"Unit.entity", A<GMatchObj>},
    {"usageBuff", A<GMatchBuff>},
    {"usageEffect", A<GMatchSkill>},
    {"warPassConfig", A<GWarPassConfig>},
    {"warumupEffect", A<GMatchSkill>},
    {"weeklyTournaments", A<GTournaments>},
};

// Looks for the record and member first, then for the member alone, so the longer key wins. The
// chest of GWarPassRewards must thus be a GWarChest, while that of WarChestLevel falls back to
// "chest" and must be a GItem.
Target TargetOf(const Type& type, const Field& field) {
    const auto own = targets.find(std::string(type.name) + "." + std::string(field.name));
    const auto known = own != targets.end() ? own : targets.find(field.name);
    return known != targets.end() ? known->second : anything;
}

// Calls visit(id, target, path) for every id that is set.
template <class Visit>
void EachId(const Entity& entity, Visit&& visit) {
    for (const auto& component : entity.Components)
        EachRecord(*component, [&](const Type& type, const void* record, const std::string& path) {
            for (const Field& field : type.fields) {
                // The type of the field must be tested before the cast below, which reads the
                // memory as an EntityId.
                if (field.type != TypeOf<EntityId>()) continue;
                const EntityId id = *static_cast<const EntityId*>(field.In(record));
                const Target target = TargetOf(type, field);
                // An id of 0 counts as not set, and a null accepts marks a number that is no id.
                if (id && target.accepts) visit(id, target, path + "." + std::string(field.name));
            }
        });
}

// True for components whose references a match follows.
bool ActsInMatch(const Entity& entity) {
    // Limits the search for circles: Circles neither starts at other entities nor passes through
    // them, so a circle that needs one of them isn't reported.
    return GetComponent<GMatchObj>(&entity) || GetComponent<GMatchSkill>(&entity) ||
           GetComponent<GMatchBuff>(&entity) || GetComponent<GMatchAura>(&entity);
}

// Searches depth first for references that lead back to where they came from. An entity is new, on
// the current way, or done; meeting one that is on the way means a circle. Use one object for the
// whole run, so that entities reached from several places are walked once.
class Circles {
public:
    explicit Circles(Findings& findings) : findings_(findings) {}

    void Follow(const Entity& entity) {
        // An entity still on the way isn't done yet, so this doesn't hide a circle from the test
        // below.
        if (done_[&entity]) return;
        // The circle begins where the entity already stands, not at the start of the way. If A
        // leads to B, B to C and C back to B, the text is "B → C → B" and the finding belongs to
        // B.
        if (const auto start = std::ranges::find(way_, &entity); start != way_.end()) {
            std::string circle;
            for (auto step = start; step != way_.end(); step++) circle += (*step)->name + " → ";
            return findings_.Add(entity, "leads back to itself: " + circle + entity.name);
        }
        way_.push_back(&entity);
        EachId(entity, [&](EntityId id, const Target&, const std::string&) {
            // Ids without an entity are passed over here; CheckReferences reports them.
            if (const Entity* next = StaticDataManager::GetEntity(id); next && ActsInMatch(*next)) Follow(*next);
        });
        // The entity leaves the way only after all its references were followed. Left on it, it
        // would make a second path to the same entity look like a circle.
        way_.pop_back();
        done_[&entity] = true;
    }

private:
    Findings& findings_;
    // The entities from the start of the search to the current one, in order. They are compared by
    // address.
    std::vector<const Entity*> way_;
    std::map<const Entity*, bool> done_;
};

}  // namespace

// Checks each id by itself and searches for circles in the same pass. The ids are resolved through
// StaticDataManager, so it must hold the data first.
void CheckReferences(const std::vector<const Entity*>& entities, Findings& findings) {
    Circles circles(findings);
    for (const Entity* entity : entities) {
        EachId(*entity, [&](EntityId id, const Target& target, const std::string& path) {
            const Entity* found = StaticDataManager::GetEntity(id);
            // A missing entity must be handled first, because the other branch reads its name.
            if (!found)
                findings.Add(*entity, path + ": there is no entity " + std::to_string(id));
            else if (!target.accepts(found))
                findings.Add(*entity, path + ": " + std::to_string(id) + " \"" + found->name + "\" has no " +
                                          std::string(target.name));
        });
        // Starting from every such entity also finds circles that no other entity leads to. What
        // was already walked returns at once.
        if (ActsInMatch(*entity)) circles.Follow(*entity);
    }
}

}  // namespace Korrund
