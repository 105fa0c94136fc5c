// Checks times, prices, drops and the order of tables.

#include <algorithm>
#include <limits>
#include <set>

#include "Tovrenn.StaticData/Clans.h"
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

namespace Korrund {
namespace {

// Falls back to the number, so that a finding can also name an id without an entity.
std::string NameOf(EntityId id) {
    const Entity* entity = StaticDataManager::GetEntity(id);
    return entity ? entity->name : std::to_string(id);
}

// Collects the faults of one component.
class Promises {
public:
    Promises(const Entity& entity, Findings& findings) : entity_(entity), findings_(findings) {}

    // Records a finding and goes on, so one entity can collect several. The text is built even
    // when the condition holds, so its expression must not rely on what the condition tests, such
    // as a pointer that may be null.
    void Expect(bool holds, const std::string& otherwise) {
        if (!holds) findings_.Add(entity_, otherwise);
    }

    // Matches ignore these members: with a value in one of them, its author waits for an effect that never comes.
    void ExpectUnused(std::initializer_list<std::pair<const char*, bool>> members) {
        // The flag says that the member has a value, so it is negated here. Each member that is
        // set gets its own finding.
        for (const auto& [name, isSet] : members)
            Expect(!isSet, std::string("has a value that matches ignore (") + name + ")");
    }

    // Requires strictly rising values, so equal neighbours are reported too: 0, 10, 10, 5 gives
    // findings for [2] and [3]. Tables with no row or one row pass. The column must be declared in
    // Row itself, since a pointer to an inherited member has the type of the base and Row couldn't
    // be deduced.
    template <class Row>
    void ExpectAscending(const std::vector<Row>& rows, int Row::*column, const std::string& name) {
        for (std::size_t i = 1; i < rows.size(); i++)
            Expect(rows[i - 1].*column < rows[i].*column,
                   name + "[" + std::to_string(i) + "] isn't above the one before");
    }

private:
    // Both are references, so the entity and the findings must outlive this object. CheckNumbers
    // makes a new one for each entity.
    const Entity& entity_;
    Findings& findings_;
};

// Checks the object together with its main skill, because some faults show only when the two are
// compared. The casts and the lookup give null for an object of another kind or without such a
// skill, and the conditions then let it pass.
void CheckObject(const GMatchObj& object, Promises& promises) {
    promises.Expect(object.health > 0, "has no health");
    // The tick matters only for an object that has energyCosts.
    promises.Expect(!object.energyCosts || object.energyCostTick > 0, "gives energy every 0 s (energyCostTick)");
    // Negating both sides turns them into bools: either both are set or neither is.
    promises.Expect(!object.deathObj == !object.deathObjCount, "deathObj and deathObjCount don't fit");
    if (const auto* factory = dynamic_cast<const GMatchFactory*>(&object))
        promises.Expect(factory->spawnTick > 0 && factory->spawnCount > 0 && factory->spawnObj, "sends out nothing");
    const auto* mobile = dynamic_cast<const GMatchMobile*>(&object);
    // A speed of 0 is allowed here; the last check of this function treats such an object as one
    // that stands still.
    promises.Expect(!mobile || mobile->speed >= 0, "walks backwards (speed)");
    const auto* skill = StaticDataManager::GetEntityComponent<GMatchSkill>(object.skillSlotMain);
    // One of the two times is enough to keep strikes apart.
    promises.Expect(!skill || skill->coolDown > 0 || skill->salveInterval > 0,
                    "strikes every 0 s (coolDown of its skill)");
    promises.Expect(!skill || skill->minUseRange <= object.viewDistance,
                    "sees nothing that its skill can hit: viewDistance is below minUseRange");
    // An object that moves can close the distance to a target it sees; one that stands still
    // can't. With viewDistance 8 and maxUseRange 6, a speed of 2 passes and a speed of 0 is
    // reported.
    promises.Expect(!skill || (mobile && mobile->speed > 0) || object.viewDistance <= skill->maxUseRange,
                    "can't move, but aims at targets that its skill doesn't reach (viewDistance, maxUseRange)");
}

// Checks what the skill says about itself. How its ranges fit the object that uses it is left to
// CheckObject.
void CheckSkill(const GMatchSkill& skill, Promises& promises) {
    // The interval lies between salves, so a skill with fewer than two needs none.
    promises.Expect(skill.salves < 2 || skill.salveInterval > 0, "fires all salves at once (salveInterval)");
    promises.Expect(skill.minUseRange <= skill.maxUseRange, "minUseRange is above maxUseRange");
    promises.Expect(!skill.impactObj == !skill.impactObjCount, "impactObj and impactObjCount don't fit");
    // Null for skills that aren't area skills, which therefore need no radii.
    const auto* area = dynamic_cast<const GMatchAreaSkill*>(&skill);
    promises.Expect(!area || area->radii > 0, "hits an area without size (radii)");
    promises.ExpectUnused({{"usageBuff", skill.usageBuff},
                           {"usageEffect", skill.usageEffect},
                           {"targetModifier", !skill.targetModifier.empty()}});
    // Damage is the one attribute that may grow; a row for another one is reported by its name.
    for (const GMatchSkillAttribute& row : skill.gMatchSkillAttributes)
        promises.Expect(row.attribute == SkillAttribute::Damage,
                        "grows in " + std::string(EnumName(row.attribute)) + ", which matches ignore");
}

// Checks what all buffs share, then what each kind adds. The kinds are tested with separate ifs
// rather than a chain, so a buff that matches more than one of them goes through the checks of
// each.
void CheckBuff(const GMatchBuff& buff, Promises& promises) {
    using enum Attributes;
    // The attributes that a buff may change. A change of an attribute outside this list is
    // reported below, so the list must keep step with what matches apply.
    constexpr Attributes changeable[] = {Health,          Speed,           ViewDistance, MainDamage,
                                         MainMinDistance, MainMaxDistance, Targetable,   Silent};
    promises.Expect(buff.stackSize > 0, "never starts (stackSize)");
    promises.ExpectUnused(
        {{"targetModifier", !buff.targetModifier.empty()}, {"durationModifier", !buff.durationModifier.empty()}});
    if (const auto* charge = dynamic_cast<const GMatchChargeBuff*>(&buff))
        promises.ExpectUnused({{"targetBuff", charge->targetBuff}, {"moveBuff", charge->moveBuff}});
    if (const auto* state = dynamic_cast<const GMatchStateBuff*>(&buff))
        promises.ExpectUnused({{"objAttackBuff", state->objAttackBuff},
                               {"objMoveBuff", state->objMoveBuff},
                               {"skillStartBuff", state->skillStartBuff},
                               {"skillEndBuff", state->skillEndBuff},
                               {"minHealthRange", state->minHealthRange != 0},
                               {"minHealthBuff", state->minHealthBuff},
                               {"deathEffect", state->deathEffect},
                               {"zeroSpeedBuffTime", state->zeroSpeedBuffTime != 0}});
    if (const auto* drop = dynamic_cast<const GMatchDropBuff*>(&buff)) {
        // The tick and the count are needed only when there is something to spawn; a buff that
        // just drops deathObj passes without them.
        promises.Expect(!drop->spawnObj || (drop->spawnTick > 0 && drop->spawnCount > 0),
                        "drops nothing (spawnTick, spawnCount)");
        promises.Expect(!drop->deathObj == !drop->deathObjCount, "deathObj and deathObjCount don't fit");
    }
    if (const auto* changes = dynamic_cast<const GMatchAttributesBuff*>(&buff))
        for (const GMatchBuffAttribute& change : changes->gMatchBuffAttributes) {
            // Adds up the ticks of this one change, so ticks of 0.5 and 0.25 make 0.75. Single
            // ticks without time are fine as long as a looped change takes some time in total.
            float time = 0;
            for (const GMatchBuffTick& tick : change.gMatchBuffTicks) time += tick.time;
            promises.Expect(std::ranges::count(changeable, change.attribute) > 0,
                            "changes " + std::string(EnumName(change.attribute)) + ", which matches ignore");
            promises.Expect(!change.gMatchBuffTicks.empty(), "changes an attribute by nothing (gMatchBuffTicks)");
            // An empty list also has a time of 0, so a looped change without ticks gets this
            // finding as well as the one before.
            promises.Expect(!change.looped || time > 0, "repeats ticks that take no time");
        }
}

// Checks the values of the card by themselves; CheckUse looks at its surroundings.
void CheckCard(const GCard& card, Promises& promises) {
    // These are the same numbers that CheckCycleChest uses as indexes of its table of drops.
    promises.Expect(card.rarity >= 0 && card.rarity <= 4, "has an unknown rarity");
    // Rarity 4 is exempt from the energy cost. For the others both ends count: 1 and 10 pass, 0
    // and 11 don't.
    promises.Expect(card.rarity == 4 || (card.commandPoints > 0 && card.commandPoints <= 10),
                    "must cost 1 to 10 energy (commandPoints)");
    promises.Expect(card.matchObj || card.matchEffect, "does nothing (matchObj, matchEffect)");
    promises.Expect(!card.matchObj || card.objectCount > 0, "puts down no object (objectCount)");
}

// Checks that players can get the card, and that its spell reaches the field.
void CheckUse(const Entity& entity, const GCard& card, Promises& promises) {
    // A component of a derived behaviour is meant too, so the base type is asked for. Cards
    // without an effect need none.
    promises.Expect(!card.matchEffect || GetComponent<GMatchDeployBehaviour>(&entity),
                    "has an effect that never lands: it lacks a component such as GMatchDeploySinglePoint");
    promises.Expect(std::ranges::count(StaticDataManager::Cards(), entity.id) > 0,
                    "is hidden from players and bots: AvailCards in setup.json lacks it");
    // May be null, so it is tested before InitalCards is read. Without it, a league is the only
    // source left for the card.
    const GInitialTransaction* economy = StaticDataManager::GetInitialTransaction();
    promises.Expect(IsSet(StaticDataManager::GetLeagueIdForCard(entity.id)) ||
                        (economy && std::ranges::count(economy->InitalCards, entity.id, &CardObj::Card) > 0),
                    "no player ever gets it: neither a league in leagues.json nor InitalCards in setup.json has it");
}

// Checks that each league also has the cards of the one below, so that players in it still get copies of them.
void CheckPools(Findings& findings) {
    // The pool of the league visited before, and null for the first one. Comparing neighbours is
    // enough: if each pool holds the one below, the highest holds them all. With pools {1, 2} and
    // {1, 3}, the second league is reported for lacking 2. Leagues() must therefore list them from
    // the lowest up.
    const GItemCylce* below = nullptr;
    for (const EntityId id : StaticDataManager::Leagues()) {
        const Entity* league = StaticDataManager::GetEntity(id);
        const auto* pool = GetComponent<GItemCylce>(league);
        if (below && pool)
            for (const DropTable& row : below->Items)
                if (!std::ranges::count(pool->Items, row.Item, &DropTable::Item))
                    findings.Add(*league, "lacks " + NameOf(row.Item) + " of the league below (gItemCylce)");
        // A league without a pool leaves null here, so the next league isn't compared with
        // anything.
        below = pool;
    }
}

// Checks the drops of each rarity: number and size of stacks.
void CheckCycleChest(const GCycleChest& chest, Promises& promises) {
    // The index of a row is the rarity: it is compared with the rarity of cards and cast to
    // RarityMode below. A row in another place would check the wrong cards. The columns are number
    // of stacks, smallest and largest stack.
    const int drops[][3] = {{chest.NormalDrops, chest.NormalMin, chest.NormalMax},
                            {chest.RareDrops, chest.RareMin, chest.RareMax},
                            {chest.EpicDrops, chest.EpicMin, chest.EpicMax},
                            {chest.UniqueDrops, chest.UniqueMin, chest.UniqueMax},
                            {chest.LegendaryDrops, chest.LegendaryMin, chest.LegendaryMax}};
    // The rarities of the cards in the pool. Items that aren't cards add nothing to it.
    std::set<int> offered;
    // A chest without a pool draws from the player's league, whose pool holds at least the cards of the first league.
    const EntityId pool = IsSet(chest.items) ? chest.items : StaticDataManager::GetLeagueForMedals(0);
    if (const auto* cycle = StaticDataManager::GetEntityComponent<GItemCylce>(pool))
        for (const DropTable& row : cycle->Items)
            if (const auto* card = StaticDataManager::GetEntityComponent<GCard>(row.Item)) offered.insert(card->rarity);
    for (int rarity = 0; rarity < 5; rarity++) {
        const auto& [count, min, max] = drops[rarity];
        // A rarity that isn't dropped may have any sizes, and the pool needs no card of it.
        if (!count) continue;
        const std::string name(EnumName(static_cast<RarityMode>(rarity)));
        // A fixed size is fine, so 5 to 5 passes, while 0 to 5 and 6 to 5 are reported.
        promises.Expect(min > 0 && min <= max, name + " cards: " + std::to_string(min) + " to " + std::to_string(max));
        promises.Expect(offered.contains(rarity), "drops " + name + " cards, but its items hold none");
    }
}

// Checks the setup of new players, energy and card levels.
void CheckEconomy(const GInitialTransaction& economy, Promises& promises) {
    promises.Expect(economy.commandPointTick > 0, "energy never comes (commandPointTick)");
    // A deck has eight cards, Card1 to Card8. This counts rows and doesn't ask whether they
    // differ.
    promises.Expect(economy.InitalCards.size() >= 8, "new players have no whole deck (InitalCards)");
    promises.Expect(!economy.gCardLevels.empty() && !economy.gCardUpgrades.empty(), "has no levels for cards");
    // insert reports through second whether the card was new. A card that stands there three times
    // gives two findings.
    std::set<EntityId> cards;
    for (const CardObj& row : economy.AvailCards)
        promises.Expect(cards.insert(row.Card).second,
                        "card " + std::to_string(row.Card) + " stands in AvailCards twice");
    // Stops before rarity 4, so that one isn't asked for a last level.
    for (int rarity = 0; rarity < 4; rarity++)
        promises.Expect(StaticDataManager::GetCardMaxLevel(rarity) > 0,
                        std::string(EnumName(static_cast<RarityMode>(rarity))) + " cards have no last level");
}

// Checks that the leagues and the rows of bots both cover the medals from 0 up.
void CheckServerSetup(const GMatchServerSetup& setup, Promises& promises) {
    promises.ExpectAscending(setup.Leagues, &LeagueObj::Progress, "Leagues");
    // Regress may equal Progress, but not exceed it.
    for (const LeagueObj& row : setup.Leagues)
        promises.Expect(row.Regress <= row.Progress,
                        "league " + std::to_string(row.League) + ": Regress is above Progress");
    // The test for an empty table must come first, since front() needs a row.
    promises.Expect(setup.Leagues.empty() || setup.Leagues.front().Progress == 0,
                    "Leagues doesn't begin with 0 medals");

    // Wider than int, because a last row up to the maximum of int makes this one more than an int
    // can hold.
    std::int64_t medals = 0;  // bots must follow for this number
    // Captures medals by reference and so compares with its value at the time of the call. A row
    // that starts later leaves a gap, one that starts earlier overlaps; both are reported.
    const auto expectBots = [&](std::int64_t from) {
        promises.Expect(medals == from, "AiPvps has no bots for " + std::to_string(medals) + " medals, or two rows");
    };
    // The rows must stand in ascending order. Rows 0 to 99 and 150 to 300 give a finding for 100
    // medals. The count then goes on from 301, so one gap isn't reported again at the next row.
    for (const AISetup& row : setup.AiPvps) {
        expectBots(row.minMedals);
        medals = std::int64_t{row.maxMedals} + 1;
    }
    // The last row must end at the maximum of int, so that no number of medals is left out. An
    // empty table fails here, with 0 medals.
    expectBots(std::int64_t{std::numeric_limits<int>::max()} + 1);
}

// Checks that tables of steps rise, choosing them by the kind of component. Code that walks such a
// table until the first step not reached, as GWarPassRewards::GetStepInfo does, would stop too
// early in one out of order.
void CheckSteps(const EntityComponent& component, Promises& promises) {
    if (const auto* pass = dynamic_cast<const GWarPassRewards*>(&component)) {
        promises.Expect(!pass->rewards.empty(), "has no steps");
        promises.ExpectAscending(pass->rewards, &WarPassReward::tokens, "rewards");
    } else if (const auto* chest = dynamic_cast<const GWarChest*>(&component)) {
        // These tokens count from the last step of the pass, so they are compared with each other
        // and not with the steps.
        promises.ExpectAscending(chest->levels, &WarChestLevel::tokens, "levels");
    } else if (const auto* road = dynamic_cast<const GEventRewardRoad*>(&component)) {
        promises.ExpectAscending(road->rewards, &EventReward::points, "rewards");
    } else if (const auto* season = dynamic_cast<const GMatchSeasonLeague*>(&component)) {
        promises.ExpectAscending(season->gMatchSeasonRewards, &GMatchSeasonReward::medals, "gMatchSeasonRewards");
        promises.ExpectAscending(season->gMatchSeasonResets, &GMatchSeasonReset::medals, "gMatchSeasonResets");
        promises.ExpectAscending(season->pricePoolRanks, &PricePoolRank::Rank, "pricePoolRanks");
        // Giving away exactly the whole pool is allowed.
        promises.Expect(season->GetPrizePoolSize() <= season->pricePoolTotal, "gives away more than the pool holds");
    } else if (const auto* clans = dynamic_cast<const GClanConfig*>(&component)) {
        promises.Expect(!clans->levels.empty() && !clans->supplies.empty(), "has no levels or no supplies");
        promises.ExpectAscending(clans->levels, &ClanLevelDef::xp, "levels");
        promises.ExpectAscending(clans->supplies, &GClanSupply::requiredDogtags, "supplies");
    } else if (const auto* mastery = dynamic_cast<const GMatchMastery*>(&component)) {
        promises.ExpectAscending(mastery->Overides, &MasteryLevelOverride::lvl, "Overides");
    }
}

// Checks the kinds of component that need just a condition or two. Kinds not named here pass
// without a finding.
void CheckOthers(const EntityComponent& component, Promises& promises) {
    if (const auto* aura = dynamic_cast<const GMatchAura*>(&component)) {
        promises.Expect(aura->updateTime > 0, "works every 0 s (updateTime)");
        promises.Expect(!aura->Buffs.empty(), "has no effect (Buffs)");
    } else if (const auto* line = dynamic_cast<const GMatchDeploySingleLine*>(&component)) {
        promises.Expect(line->numPoints > 0, "drops nothing (numPoints)");
    } else if (const auto* areas = dynamic_cast<const GMatchDeployMultiArea*>(&component)) {
        // Equal delays are allowed; the offsets must not be empty.
        promises.Expect(!areas->offsets.empty() && areas->minDelay <= areas->maxDelay,
                        "drops nothing, or minDelay is above maxDelay");
    } else if (const auto* entry = dynamic_cast<const GShopEntry*>(&component)) {
        promises.Expect(entry->item && entry->amount > 0, "sells nothing");
        // The table is optional. With it, the item must have a GCard.
        promises.Expect(!entry->leagueOffsetTable || StaticDataManager::GetEntityComponent<GCard>(entry->item),
                        "has a price for each league, which only cards have (leagueOffsetTable)");
        const ShopPrice price = PriceOf(*entry, NoEntity);
        promises.Expect(price.Quantity >= 0, "has a price below 0");
        // An entry that costs 0 needs no currency, so an unknown one is reported only when there
        // is something to pay.
        promises.Expect(!price.Quantity || price.Currency != Currency::unknown,
                        "there is no currency \"" + entry->resource + "\"");
    } else if (const auto* mine = dynamic_cast<const GGoldMine*>(&component)) {
        // Mines for which IsEmpty() holds are exempt from both checks.
        promises.Expect(mine->IsEmpty() || (mine->farmTime >= 1 && mine->maxAmount > 0),
                        "never gives anything (farmTime, maxAmount)");
        promises.Expect(mine->IsEmpty() || mine->GetLifetime() > 0,
                        "has no lifetime (the tag max_mining_time:MILLISECONDS)");
    } else if (const auto* ai = dynamic_cast<const GMatchAi*>(&component)) {
        promises.Expect(!ai->CardDecks.empty(), "has no deck (CardDecks)");
    } else if (const auto* quest = dynamic_cast<const GQuest*>(&component)) {
        promises.Expect(quest->actionCount > 0, "is finished without any action (actionCount)");
    }
}

// Checks kinds of rows that several components have.
void CheckRows(const EntityComponent& component, Promises& promises) {
    // Visits the records of the component and picks them by type, so a row is checked wherever a
    // component holds it. Types are compared by the address of their RecordType. That test must
    // come before the static_cast, since a void pointer doesn't know what it points to.
    EachRecord(component, [&](const Type& type, const void* record, const std::string& path) {
        const auto expect = [&](bool holds) {
            promises.Expect(holds, path + " gives nothing, or more at least than at most");
        };
        if (&type == &DropTable::RecordType) {
            expect(static_cast<const DropTable*>(record)->Item != 0);
        } else if (&type == &AmountTable::RecordType) {
            const auto& row = *static_cast<const AmountTable*>(record);
            expect(row.Item && row.amount > 0);
        } else if (&type == &RangeData::RecordType) {
            const auto& row = *static_cast<const RangeData*>(record);
            // The minimum may be 0 here, unlike in WeightData below: 0 to 3 passes as RangeData
            // and fails as WeightData.
            expect(row.Item && row.max > 0 && row.min >= 0 && row.min <= row.max);
        } else if (&type == &WeightData::RecordType) {
            const auto& row = *static_cast<const WeightData*>(record);
            expect(row.Item && row.minAmount > 0 && row.minAmount <= row.maxAmount);
        } else if (&type == &EventPlanning::RecordType) {
            const auto& row = *static_cast<const EventPlanning*>(record);
            // An event that starts and ends at the same time is reported too.
            promises.Expect(row.start < row.end, path + " ends before it starts");
        } else if (&type == &CardDecks::RecordType) {
            const auto cards = static_cast<const CardDecks*>(record)->AsArray();
            // A set keeps one of equal cards, so it is smaller than the array when a card repeats.
            promises.Expect(std::set(cards.begin(), cards.end()).size() == cards.size(), path + " has a card twice");
        }
    });
}

}  // namespace

// Runs the checks that fit each entity, then those that concern the data as a whole. Many checks
// look up other entities, so StaticDataManager must hold the data before this is called.
void CheckNumbers(const std::vector<const Entity*>& entities, Findings& findings) {
    for (const Entity* entity : entities) {
        Promises promises(*entity, findings);
        if (const auto* object = GetComponent<GMatchObj>(entity)) CheckObject(*object, promises);
        if (const auto* skill = GetComponent<GMatchSkill>(entity)) CheckSkill(*skill, promises);
        if (const auto* buff = GetComponent<GMatchBuff>(entity)) CheckBuff(*buff, promises);
        if (const auto* card = GetComponent<GCard>(entity)) {
            CheckCard(*card, promises);
            CheckUse(*entity, *card, promises);
        }
        if (const auto* chest = GetComponent<GCycleChest>(entity)) CheckCycleChest(*chest, promises);
        if (const auto* economy = GetComponent<GInitialTransaction>(entity)) CheckEconomy(*economy, promises);
        if (const auto* setup = GetComponent<GMatchServerSetup>(entity)) CheckServerSetup(*setup, promises);
        // The checks above ask for one kind of component; these three go through all components
        // and choose by type themselves.
        for (const auto& component : entity->Components) {
            CheckSteps(*component, promises);
            CheckOthers(*component, promises);
            CheckRows(*component, promises);
        }
    }
    // Stands outside the loop because it compares leagues with each other and needs to run just
    // once.
    CheckPools(findings);
    // The code needs these entities.
    using Data = StaticDataManager;
    // An entity with one of these ids isn't enough, it must have a GItem. The finding names no
    // entity, as there is none to blame.
    for (const EntityId id : {Data::GoldId, Data::GemsId, Data::MedalsId, Data::CommonChestId, Data::RareChestId,
                              Data::EpicChestId, Data::LegendaryChestId, Data::BTokenId, Data::HTokenId})
        if (!Data::GetEntityComponent<GItem>(id)) findings.Add("there is no item " + std::to_string(id));
}

}  // namespace Korrund
