/*
 * Drives the match simulation through buffs, auras, weapons, chains and cards and compares the
 * units' state with worked-out numbers. A test registers its static data as JSON under numeric
 * ids, then calls Begin(), places units and alternates Run(seconds) with checks, so an expected
 * value belongs to one point of simulated time. Many pauses end shortly before or after a tick or
 * an expiry; changing one of them shifts all later checks of that test.
 */
#include <gmock/gmock.h>

#include "Tovrenn.FakeMatch/ActiveBuff.h"
#include "tests/Tovrenn.FakeMatch/MatchFixture.h"

namespace Korrund {
namespace {

using testing::ElementsAre;

class SkillsAndBuffs : public RulesTest {
protected:
    // A unit that doesn't move or fight.
    MatchEntity& PutDummy(int side, Vec2 pos) {
        // Uses static id 10, so a test has to register that id before it calls this.
        MatchEntity& dummy = Put(10, side, pos);
        match.SetAutoAttack(dummy, false);
        return dummy;
    }
};

TEST_F(SkillsAndBuffs, BuffsStackEndAndGiveBackWhatTheyChanged) {
    AddSoldier(10);
    // The table holds one tick, which goes to the first buff. The second finds none and changes
    // nothing, so two buffs give a speed of 0.5 and not 0.25, and the speed is back at 1 while the
    // second is still there.
    Add(30, "GatB", R"("assetId":"slow","stackSize":2,"lifeTime":2,
        "gMatchBuffAttributes":[{"attribute":3,"gMatchBuffTicks":[{"finalmul":0.5}]}])");
    Begin();
    MatchEntity& dummy = PutDummy(0, {0, 0});
    Run(0.1);
    EXPECT_TRUE(match.ApplyBuff(dummy, 30, 0, 0, true));
    const auto second = match.ApplyBuff(dummy, 30, 0, 0, false);
    // Two buffs fill the stackSize of 2, so a third is refused and the list stays as it is.
    EXPECT_FALSE(match.ApplyBuff(dummy, 30, 0, 0, true));
    EXPECT_EQ(dummy.attr.buffs.size(), 2u);
    EXPECT_EQ(dummy.attr.buffs[0].staticId, 30u);
    Run(0.1);
    EXPECT_EQ(dummy.attr.speed, 0.5f);
    // The buffs are now 1.9 seconds old, just below the lifeTime of 2; the next 0.1 seconds end
    // the first one.
    Run(1.8);
    EXPECT_EQ(dummy.attr.buffs.size(), 2u);
    Run(0.1);
    EXPECT_EQ(dummy.attr.buffs.size(), 1u);  // the other buff only ends with its owner
    EXPECT_EQ(dummy.attr.speed, 1);
    second->Stop();
    // The handle outlives its buff, so stopping again must change nothing.
    second->Stop();
    EXPECT_TRUE(dummy.attr.buffs.empty());
}

TEST_F(SkillsAndBuffs, EachUnitHasItsOwnBuffsAfterItsDeployment) {
    AddSoldier(10, R"(,"deployTime":1,"Buffs":[{"Buff":30}])");
    Add(30, "GatB", R"("assetId":"brave","stackSize":1)");
    Begin();
    // Each round runs 1.05 seconds, just past the deployTime of 1, and then kills its soldier, the
    // newest entity. The rounds thus begin at ever later match times, up to about 210 seconds, and
    // a failure prints the time at which the buff was missing or doubled.
    for (int i = 0; i < 200; i++) {
        const MatchEntity& soldier = Put(10, 0, {0, 0});
        Run(1.05);
        ASSERT_EQ(soldier.attr.buffs.size(), 1u) << match.matchTime();
        match.Kill(*match.entities().back());
    }
}

TEST_F(SkillsAndBuffs, PoisonTicksAndKillsUnlessItsTargetIsInvulnerable) {
    AddSoldier(10);
    Add(30, "GatB", R"("stackSize":1,"lifeTime":60,"gMatchBuffAttributes":[
        {"attribute":1,"looped":true,"gMatchBuffTicks":[{"value":-30,"finalmul":1,"time":0.5}]}])");
    Begin();
    MatchEntity& dummy = PutDummy(0, {0, 0});
    MatchEntity& hero = PutDummy(0, {9, 0});
    hero.preventDie = true;
    Run(0.1);
    match.ApplyBuff(dummy, 30, 0, 0, true);
    match.ApplyBuff(hero, 30, 0, 0, true);
    // Ticks at 0.5, 1 and 1.5 seconds take 30 each: 100 - 90 = 10. The fourth, at 2 seconds, is
    // the deadly one, but preventDie keeps the hero alive.
    Run(1.6);
    EXPECT_EQ(dummy.attr.health, 10);
    Run(0.5);
    EXPECT_TRUE(dummy.IsDead());
    EXPECT_FALSE(hero.IsDead());
}

TEST_F(SkillsAndBuffs, ABuffCountsWhatItsCarrierDoes) {
    AddSoldier(10);
    Add(30, "GEtB", R"("stackSize":1,"incObjActions":[{"action":2}],"maxObjActions":3,"cooldownObjActions":1,
        "gMatchBuffAttributes":[{"attribute":5,"gMatchBuffTicks":[{"finalmul":2},{"finalmul":3}]}])");
    Begin();
    MatchEntity& dummy = PutDummy(0, {0, 0});
    Run(0.1);
    const auto buff = match.ApplyBuff(dummy, 30, 0, 0, false);
    // Only StartSkill counts. The first start gives 10 * 2 = 20, the second 10 * 3 = 30 and not
    // 60, and the third keeps 30. The fourth exceeds maxObjActions and drops the damage to 10. The
    // next comes 0.5 seconds later, within the cooldown of 1, and has no effect; after another 0.6
    // seconds the count begins anew with 20.
    const std::tuple<Actions, double, int> steps[] = {
        {Actions::StartSkill, 0, 20},   {Actions::StopSkill, 0, 20},    {Actions::StartSkill, 0, 30},
        {Actions::StartSkill, 0, 30},  // the third buff has no tick
        {Actions::StartSkill, 0.5, 10}, {Actions::StartSkill, 0.6, 10}, {Actions::StartSkill, 0, 20}};
    for (const auto& [action, pause, damage] : steps) {
        buff->OnAction(action);
        EXPECT_EQ(dummy.attr.damage, damage);
        // The pause comes after the check, so it delays the following step and not its own.
        Run(pause);
    }
}

TEST_F(SkillsAndBuffs, ASpawningBuffWaitsUntilItsLastUnitIsDead) {
    AddSoldier(10);
    Add(30, "GBdr", R"("assetId":"nest","stackSize":1,"spawnStart":1,"spawnTick":2,"spawnCount":1,"spawnObj":10,
        "dropMode":2,"spawnObjTickBinding":true,"deathObj":10,"deathObjCount":2)");
    Begin();
    MatchEntity& dummy = PutDummy(0, {0, 0});
    Run(0.1);
    const auto buff = match.ApplyBuff(dummy, 30, 0, 0, false);
    // The first unit appears one second after the buff: none at 0.9, one at 1.1. The next would be
    // due two seconds later, but five more seconds bring none, because spawnObjTickBinding holds
    // the tick while the spawned unit lives.
    const std::tuple<double, int> times[] = {{0.9, 1}, {0.2, 2}, {5, 2}};
    for (const auto& [pause, count] : times) {
        Run(pause);
        EXPECT_EQ(match.GetTeamEntityCount(0), count);
    }
    // The newest entity is the spawned unit. Its death starts the spawnTick of 2 seconds: nothing
    // after 1.8, a new unit after 2.1.
    match.Kill(*match.entities().back());
    Run(1.8);
    EXPECT_EQ(match.GetTeamEntityCount(0), 1);
    Run(0.3);
    EXPECT_EQ(match.GetTeamEntityCount(0), 2);
    // Ending the buff leaves its two deathObj units at once, without another Run(): 2 + 2 = 4.
    buff->Stop();
    EXPECT_EQ(match.GetTeamEntityCount(0), 4);
}

TEST_F(SkillsAndBuffs, ABuffMayRaiseTheSpeedWhileAUnitWalks) {
    AddSoldier(10);
    Add(30, "GBsb", R"("stackSize":1,"objSpeedBuff":31)");
    Add(31, "GatB", R"("stackSize":1,"gMatchBuffAttributes":[{"attribute":3,"gMatchBuffTicks":[{"finalmul":2}]}])");
    Begin();
    MatchEntity& dummy = PutDummy(0, {0, 0});
    Run(0.1);
    match.ApplyBuff(dummy, 30, 0, 0, false);
    Run(0.5);
    EXPECT_EQ(dummy.attr.speed, 1);
    match.Move(dummy, Vec2{0, 4}, false);
    // The walk must still be under way after one second and over after four, since the raised
    // speed lasts only as long as the unit moves.
    Run(1);
    EXPECT_EQ(dummy.attr.speed, 2);
    Run(3);
    EXPECT_EQ(dummy.attr.speed, 1);
}

TEST_F(SkillsAndBuffs, ARunUpMakesTheNextBlowAStrongOne) {
    AddSoldier(10, R"(,"Buffs":[{"Buff":30}])");
    AddSoldier(11);
    Add(30, "GCAB", R"("assetId":"charge","stackSize":1,"cooldown":1.5,"skillBuff":31)");
    Add(31, "GatB", R"("stackSize":1,"gMatchBuffAttributes":[{"attribute":5,"gMatchBuffTicks":[{"finalmul":2}]}])");
    match.tellsBuffTimes = true;
    Begin();
    const MatchEntity& boar = Put(10, 0, {0, 0});
    Run(1);
    EXPECT_EQ(boar.attr.damage, 10);
    ASSERT_EQ(boar.attr.buffs.size(), 1u);
    EXPECT_NEAR(boar.attr.buffs[0].cooldownEnd, 1.5, 0.1);
    Run(1);
    EXPECT_EQ(boar.attr.damage, 20);
    MatchEntity& foe = Put(11, 1, {0, 2});
    match.SetAutoAttack(foe, false);
    // The first blow takes the doubled 20 and uses up the run-up; the others take the plain 10.
    // Each pause of 0.9 seconds has to contain exactly one blow.
    for (const int health : {80, 70, 60}) {
        Run(0.9);
        EXPECT_EQ(foe.attr.health, health);
    }
}

TEST_F(SkillsAndBuffs, AWeaponMayCostLifeAndLeaveSomethingWhereItHits) {
    AddSoldier(10, "", R"(,"salves":1,"consumeHealth":0.4,"impactObj":11,"impactObjCount":2)");
    Add(11, "GMEN", R"("targetType":4,"health":10)");
    Add(20, "GMST", R"("targetType":2,"targetable":true,"health":100,"collVolume":1,"viewVolume":1)");
    Begin();
    MatchEntity& building = Put(20, 1, {0, 0});
    MatchEntity& soldier = Put(10, 0, {0, 2});
    Run(0.5);
    EXPECT_EQ(soldier.attr.health, 60);
    EXPECT_EQ(match.GetTeamEntityCount(0), 3);
    EXPECT_EQ(match.entities().back()->pos, building.pos);
    // A blow costs the soldier 0.4 of 100 health, so it goes 60, 20, dead. The third blow still
    // hits before its price kills the soldier, hence 100 - 3 * 10 = 70 for the building.
    Run(2);
    EXPECT_TRUE(soldier.IsDead());
    EXPECT_EQ(building.attr.health, 70);
}

TEST_F(SkillsAndBuffs, AnAuraHoldsThoseWhoAreInIt) {
    AddSoldier(10);
    Add(30, "GatB", R"("assetId":"shielded","stackSize":1)");
    Add(40, "GAUR", R"("useRange":2,"updateTime":0.1,"Buffs":[{"Buff":30}],"gMatchTargetTable":[{"type":1}])");
    Add(50, "GMEN", R"("aura":40,"targetType":5,"health":10)");
    Begin();
    MatchEntity& totem = Put(50, 0, {0, 0});
    MatchEntity& dummy = PutDummy(0, {0, 2});
    MatchEntity& foe = PutDummy(1, {0, -2});
    // Both dummies are exactly useRange away from the totem, which still counts as inside; only
    // the one on the totem's side gets the buff.
    Run(0.5);
    EXPECT_EQ(dummy.attr.buffs.size(), 1u);
    EXPECT_TRUE(foe.attr.buffs.empty());
    dummy.pos = {0, 3};
    Run(0.2);
    EXPECT_TRUE(dummy.attr.buffs.empty());
    dummy.pos = {0, 2};
    Run(0.2);
    Put(50, 0, {0, 1});  // a second totem: the buff doesn't stack, but stays when the first totem dies
    Run(0.5);
    EXPECT_EQ(dummy.attr.buffs.size(), 1u);
    match.Kill(totem);
    Run(0.2);
    EXPECT_EQ(dummy.attr.buffs.size(), 1u);
    // The newest entity is the second totem. With no aura left the buff goes at once, whereas
    // leaving the range takes effect with an aura update, which needs a Run().
    match.Kill(*match.entities().back());
    EXPECT_TRUE(dummy.attr.buffs.empty());
}

TEST_F(SkillsAndBuffs, AChainJumpsOnAsOftenAsItsTableTells) {
    Add(10, "GMMO", R"("health":100,"targetable":true,"targetType":1)");
    Add(20, "GMMO", R"("health":100,"skillSlotMain":21,"viewDistance":9,"targetType":2)");
    // Each modifier multiplies the damage of the previous hit: 40, 40 * 0.5 = 20, 20 * 0.25 = 5.
    // Three entries make three hits. The units stand 1.5 apart and the radius is 2, so a jump
    // reaches only direct neighbours; the last one returns to the first unit, which ends at 100 -
    // 40 - 5 = 55.
    Add(21, "GMCA", R"("damage":40,"salves":1,"coolDown":60000,"maxUseRange":3,"radii":2,
        "gMatchTargetTable":[{"type":1}],"gMatchChainTable":[{"mofifier":1},{"mofifier":0.5},{"mofifier":0.25}])");
    Begin();
    Put(20, 0, {0, 0});
    std::vector<MatchEntity*> row;
    for (int i = 0; i < 5; i++) row.push_back(&Put(10, 1, {2 + 1.5f * static_cast<float>(i), 0}));
    row.push_back(&Put(10, 1, {0, 9}));
    Run(1);
    std::vector<int> health;
    for (const MatchEntity* unit : row) health.push_back(unit->attr.health);
    EXPECT_THAT(health, ElementsAre(55, 80, 100, 100, 100, 100));  // damage of 40, 20, and 5 on the way back
}

TEST_F(SkillsAndBuffs, UnitsOfACardStandMirroredForTheOtherSide) {
    AddSoldier(10);
    Add(60, "GCAR", R"("matchObj":10,"objectCount":2)");
    Begin();
    // Offsets count in halves: (1, 1) moves the first unit by 0.5 in x for both sides, and by -0.5
    // or +0.5 in y depending on the side.
    FakeMatch::PlacementPositions = {{}, {{1, 1}, {-1, 1}}};
    for (const auto& [side, y] : {std::pair{0, 4.5f}, {1, 5.5f}}) {
        const auto units = match.PlayCard(60, {2, 5}, match.Side(side), true, 0);
        ASSERT_EQ(units.size(), 2u);
        EXPECT_EQ(units[0]->pos, Vec2(2.5f, y));
    }
    // The positions are static and would reach later tests. Without them all units of the card
    // stand on the given point.
    FakeMatch::PlacementPositions.clear();
    EXPECT_EQ(match.PlayCard(60, {}, match.Side(false), true, 0)[1]->pos, Vec2(0, 0));
}

TEST_F(SkillsAndBuffs, DeploymentsComeFromTheirOwnSide) {
    AddSoldier(10);
    Add(61, "GMAR", R"("damage":30,"salves":1,"radii":1,"gMatchTargetTable":[{"type":1}])");
    // The text closes the card's own object and opens a second one, so one id carries two records.
    Add(70, "GCAR", R"("matchEffect":61},{"Rtti":1196249968,"deploySpeed":10)");
    Add(71, "GCAR", R"("matchEffect":61},{"Rtti":1196249964,"deploySpeed":10,"length":6,"numPoints":4)");
    Add(72, "GCAR", R"("matchEffect":61},{"Rtti":1196249964,"deploySpeed":0,"length":6,"numPoints":1)");
    Begin();
    MatchEntity& foe = PutDummy(1, {0, 0});
    MatchEntity& own = PutDummy(0, {0.2f, 0});
    int places = 0;
    // Counts every impact, including those that hit nobody.
    const auto listening = match.onAreaDamage.Connect([&](Vec2, float) { places++; });
    match.PlayCard(70, {0, 0}, match.Side(false), true, 0);
    Run(1.9);
    EXPECT_EQ(foe.attr.health, 100);
    Run(0.2);
    EXPECT_EQ(foe.attr.health, 70);
    EXPECT_EQ(own.attr.health, 100);
    EXPECT_EQ(places, 1);
    // Four points share the length of 6, so they lie 6 / 3 = 2 apart. With a radius of 1 only the
    // one at y = 0 reaches the foe, which loses 30 once.
    match.PlayCard(71, {0, 6}, match.Side(false), true, 0);  // impacts at y = 6, 4, 2 and 0
    Run(2.5);
    EXPECT_EQ(foe.attr.health, 40);
    EXPECT_EQ(places, 5);
    // A single point leaves no gaps to divide the length by, and a speed of 0 no flight to time;
    // there must still be one impact, and at once.
    match.PlayCard(72, {5, 5}, match.Side(false), true, 0);
    Run(0.1);
    EXPECT_EQ(places, 6);
    EXPECT_EQ(match.entities().size(), 2u);  // spells leave no entities behind
}

}  // namespace
}  // namespace Korrund
