/*
 * Runs small matches tick by tick and checks what the entities do: choosing targets, walking,
 * fighting, obeying orders, producing, healing and dying. A test adds its records first, then
 * calls Begin, which reads them and sets up both players, and only then puts entities on the
 * field. Time passes through Run or Step, and between the steps a test may change positions and
 * attributes directly, which the rules pick up in the next tick. Distances and times in the
 * expectations follow from the soldier of the fixture.
 */
#include <gmock/gmock.h>

#include "Tovrenn.FakeMatch/WorldGrid.h"
#include "tests/Tovrenn.FakeMatch/MatchFixture.h"

namespace Korrund {
namespace {

using testing::ElementsAre;

class EntityMachineTest : public RulesTest {};

TEST_F(EntityMachineTest, TimeGoesInWholeTicks) {
    Begin();
    // At 24 ticks per second, 0.1 s makes 2.4 ticks, so 2 are run and the rest is kept. With 0.03
    // s more it is 3.12, and after another second 27.12. A frame of 0 must not run a tick.
    const std::tuple<float, int> frames[] = {{0.1f, 2}, {0, 2}, {0.03f, 3}, {1, 27}};
    for (const auto& [frame, ticks] : frames) {
        match.Update(frame);
        EXPECT_NEAR(match.matchTime() * 24, ticks, 1e-3) << frame;
    }
}

TEST_F(EntityMachineTest, TheNearestIsTakenAndOfEqualOnesTheOldest) {
    AddSoldier(10);
    Add(20, "GMMO", R"("targetType":3,"targetable":true,"health":9)");  // flies, so soldiers can't reach it
    Begin();
    MatchEntity& soldier = Put(10, 0, {0, 0});
    // Two decoys at distance 1: one that the skill can't hit and one of the soldier's own side.
    // The two real candidates are both 3 away, so age decides.
    Put(20, 1, {0, 1});
    Put(10, 0, {0, 1});
    MatchEntity& first = Put(10, 1, {3, 0});
    Put(10, 1, {0, 3});
    EXPECT_EQ(match.GetClosestTarget(soldier), &first);
    first.attr.targetable = false;
    EXPECT_EQ(match.GetClosestTarget(soldier)->pos, Vec2(0, 3));
}

TEST_F(EntityMachineTest, AUnitKeepsToItsLaneUnlessItSeesWhomItDefendsAgainst) {
    AddSoldier(10);
    Begin();
    const struct {
        const char* what;
        float sideways;
        Vec2 foe;
        // True if he walks straight on towards the foe at (4, -8). Turning to the other foe would
        // change his x, or in the last case increase his y.
        bool goesAhead;
    } cases[] = {{"without lanes", 1, {-2, 0}, false},
                 {"in the pond", 2, {-2, 0}, true},
                 {"in his half, and seen", 2, {0, 3}, false},
                 {"in his half, in the other lane", 2, {-3, 3}, true},
                 {"in his half, far behind him", 2, {4, 9}, true}};
    for (const auto& one : cases) {
        match.sideways = match.sidewaysUnseen = one.sideways;
        MatchEntity& soldier = Put(10, 0, {4, 2});
        Put(10, 1, one.foe);
        Put(10, 1, {4, -8});
        Run(1);
        EXPECT_EQ(soldier.pos.x == 4 && soldier.pos.y < 2, one.goesAhead) << one.what;
        // The field has to be empty for the next case, or the foes of this one would still attract
        // the new soldier.
        match.Clear();
    }
}

TEST_F(EntityMachineTest, TwoUnitsFightUntilOneDiesAndLeavesAnObject) {
    AddSoldier(10);
    AddSoldier(11, R"(,"deathObj":12,"deathObjCount":2)");
    AddSoldier(12);
    Begin();
    MatchEntity& strong = Put(10, 0, {0, 6});
    // Two hits are enough for a health of 100, while the other one needs ten, so the winner is
    // certain.
    strong.attr.damage = 50;
    MatchEntity& weak = Put(11, 1, {0, 0});
    std::vector<EntityId> gone;
    const auto removed = match.onEntityRemoved.Connect([&](MatchEntity& e) { gone.push_back(e.data.staticId); });
    // The limit of 200 ticks ends the test if the two never meet. They start 6 apart, beyond their
    // sight of 5, so they have to walk first.
    for (int i = 0; i < 200 && !weak.IsDead(); i++) match.Step();
    EXPECT_THAT(gone, ElementsAre(11));
    // The dead one no longer counts; these are the two objects that it left.
    EXPECT_EQ(match.GetTeamEntityCount(1), 2);
    EXPECT_LT(strong.attr.health, 100);
    Run(0.1);
    EXPECT_TRUE(strong.MainTarget() && strong.MainTarget()->data.staticId == 12);
}

TEST_F(EntityMachineTest, EverySalvoHitsAndIsReported) {
    struct Feed : IMatchFeed {
        std::string log;
        void UseSkill(const MatchEntity&, int, const MatchSkillData& skill) override {
            log += "use" + std::to_string(skill.salve) + ' ';
            EXPECT_NEAR(skill.end - skill.start, 0.25, 1e-6);
        }
        void EndSkill(const MatchEntity&, int, const MatchSkillEndData&) override { log += "end "; }
        std::uint32_t damage = 0;
        void ResultSkill(const MatchEntity&, int, const MatchSkillData& skill) override {
            damage += skill.value;
            EXPECT_EQ(skill.skinId, 77u);
        }
    } feed;
    // The record now has coolDown twice, and the later value must win: with 60 s there is a single
    // use within the 3 s of the run. Three salves of 10 damage add up to 30.
    AddSoldier(10, "", R"(,"salves":3,"salveInterval":250,"coolDown":60000)");
    Add(20, "GMST", R"("targetType":2,"targetable":true,"health":100,"collVolume":1,"viewVolume":1)");
    Begin();
    Put(20, 1, {0, 0});
    MatchEntity& soldier = Put(10, 0, {0, 2});
    // Set on the entity after it was made; the reports of its skill have to carry it.
    soldier.data.skinId = 77;
    std::vector<Actions> actions;
    const auto listening = match.ListenEntityActions(soldier, [&](Actions action) { actions.push_back(action); });
    game.ReportTo(&feed);
    Run(3);
    // feed is a local variable and is destroyed before the game of the fixture, so it has to be
    // detached here.
    game.ReportTo(nullptr);
    EXPECT_EQ(feed.log, "use1 use2 use3 end ");
    EXPECT_EQ(feed.damage, 30u);
    EXPECT_THAT(actions, ElementsAre(Actions::StartSkill, Actions::NextSalve, Actions::NextSalve, Actions::StopSkill));
}

TEST_F(EntityMachineTest, ASkillGoesOnUntilItsTargetIsDead) {
    // 20 salves at 0.1 s last 2 s. The test takes 0.5 s in all, so the attack can't have ended by
    // itself, and the foe can't have died of the damage before Kill.
    AddSoldier(10, "", R"(,"salves":20,"salveInterval":100)");
    Begin();
    MatchEntity& soldier = Put(10, 0, {0, 0});
    MatchEntity& foe = Put(10, 1, {0, 1});
    match.SetAutoAttack(foe, false);
    Run(0.2);
    foe.pos = {0, 9};  // out of sight
    Run(0.1);
    // Out of sight the target is dropped, but the skill that has begun goes on and takes the same
    // foe again when he returns.
    EXPECT_FALSE(soldier.MainTarget());
    EXPECT_TRUE(match.IsAttacking(soldier));
    foe.pos = {0, 1};
    Run(0.1);
    EXPECT_EQ(soldier.MainTarget(), &foe);
    match.Kill(foe);
    Run(0.1);
    EXPECT_FALSE(match.IsAttacking(soldier));
}

TEST_F(EntityMachineTest, OrdersHavePriorityOverAUnitsOwnBehaviour) {
    AddSoldier(10);
    Begin();
    MatchEntity& soldier = Put(10, 0, {0, 0});
    MatchEntity& near = Put(10, 1, {1, 0});
    MatchEntity& far = Put(10, 1, {9, 0});
    near.attr.speed = far.attr.speed = soldier.attr.speed = 2;
    match.SetAutoAttack(near, false);
    match.SetAutoAttack(far, false);
    // At speed 2 the way of 4 takes two seconds. After one he is still walking and ignores the foe
    // beside him; after the second he is free to choose a target.
    match.Move(soldier, Vec2{0, 4}, true);
    Run(1);
    EXPECT_FALSE(soldier.MainTarget());
    Run(1);
    EXPECT_EQ(soldier.MainTarget(), &near);
    match.Attack(soldier, far, 0);
    Run(1);
    // An order to attack also beats the choice of the nearest, and it reaches beyond his sight.
    EXPECT_EQ(soldier.MainTarget(), &far);
    match.StopAttack(soldier);
    Run(0.1);
    EXPECT_NE(soldier.MainTarget(), &far);
}

TEST_F(EntityMachineTest, WhoIsHeldAfterwardsGoesOnToWhereHeWasSent) {
    AddSoldier(10);
    Begin();
    MatchEntity& soldier = Put(10, 0, {0, 0});
    match.SetAutoAttack(Put(10, 1, {1, 0}), false);
    match.Move(soldier, Vec2{0, 4}, true);
    Run(1);
    soldier.attr.silent = true;
    const Vec2 held = soldier.pos;
    match.Move(soldier, Vec2{0, -4}, true);  // an order that comes meanwhile counts, too
    Run(1);
    // Compared exactly: whoever is held must not drift at all.
    EXPECT_EQ(soldier.pos, held);
    soldier.attr.silent = false;
    Run(2);
    // Two seconds at speed 1 bring him about 2 nearer to (0, -4). The order isn't completed yet,
    // so he still takes no target.
    EXPECT_LT(soldier.pos.y, held.y - 1);
    EXPECT_FALSE(soldier.MainTarget());
}

TEST_F(EntityMachineTest, ABuildingGivesBackTheCellsThatItTook) {
    AddSoldier(10);
    Add(20, "GMST", R"("spawnBlockVol":1,"collVolume":1,"targetType":2,"health":10,"maxLifeTime":1)");
    Add(21, "GMST", R"("spawnBlockVol":1,"collVolume":1,"targetType":2,"health":10)");
    Begin();
    // The grid has to be there before the buildings, because they take their cells when they are
    // put down.
    match.worldGrid = std::make_shared<WorldGrid>(10, 10, Vec2{5, 5}, Vec2{-1, -1});
    const WorldGrid& grid = *match.worldGrid;
    MatchEntity& first = Put(20, 0, {0, 0});
    MatchEntity& second = Put(21, 0, {0.5f, 0.5f});  // takes no cells of its own, because the buildings overlap
    const WorldGrid::Cell cell = grid.GetGridPos({1, 1});
    EXPECT_FALSE(grid.IsFree(cell.row, cell.col, 1, 1));
    Run(0.5);  // the two buildings push each other apart
    match.Kill(second);
    // The first building still stands, so the death of the second must not free the cells that
    // both cover.
    EXPECT_FALSE(grid.IsFree(cell.row, cell.col, 1, 1));
    Run(1);
    EXPECT_TRUE(first.IsDead());
    // Lifetime 1 has passed by now. The building was pushed aside meanwhile, yet it must free the
    // cells it took at first, not those under its last position.
    EXPECT_TRUE(grid.IsFree(0, 0, 10, 10));
}

TEST_F(EntityMachineTest, AMedkitHealsWoundedUnitsThatTouchIt) {
    AddSoldier(10);
    Add(20, "GMCO",
        R"("attribute":1,"value":30,"targetType":4,"health":1,"viewVolume":0.5,"gMatchTargetTable":[{"type":1}])");
    Begin();
    // The radii of 0.5 and 0.5 add up to 1, just the distance, which doesn't count as touching
    // yet.
    MatchEntity& soldier = Put(10, 0, {1, 0});
    MatchEntity& medkit = Put(20, 0, {0, 0});
    soldier.attr.health = 50;
    Run(0.2);
    EXPECT_FALSE(medkit.IsDead());  // still exactly at the limit
    soldier.attr.health = 100;
    // Now they touch, but a unit in full health doesn't use the medkit up.
    soldier.pos = {0.9f, 0};
    Run(0.2);
    EXPECT_FALSE(medkit.IsDead());
    soldier.attr.health = 90;
    Run(0.1);
    EXPECT_TRUE(medkit.IsDead());
    // 90 + 30 is cut off at the full health of 100.
    EXPECT_EQ(soldier.attr.health, 100);
}

TEST_F(EntityMachineTest, AtAHigherLevelAMedkitStaysLongerAndHealsMore) {
    AddSoldier(10);
    Add(20, "GMCO",
        R"("attribute":1,"value":20,"maxLifeTime":2,"health":100,"viewVolume":0.5,"gMatchTargetTable":[{"type":1}],
           "gMatchObjAttributes":[{"attribute":1,"absolute":5},{"attribute":18,"absolute":1}])");
    Begin();
    // Level 3 adds three times the absolute values: the lifetime becomes 2 + 3 * 1 = 5, so it is
    // still there at 4.5, and the healing 20 + 3 * 5 = 35, which takes a health of 10 to 45.
    MatchEntity& medkit = *match.CreateAndSpawnEntity(20, {0, 0}, 0.1f, 3, match.Side(0));
    Run(4.5);
    EXPECT_FALSE(medkit.IsDead());
    Put(10, 0, {0, 0}).attr.health = 10;
    Run(0.1);
    EXPECT_TRUE(medkit.IsDead());
    EXPECT_EQ(match.entities().front()->attr.health, 45);
}

TEST_F(EntityMachineTest, AFactoryProducesAndWearsOut) {
    AddSoldier(10);
    Add(20, "GFAC", R"("spawnStart":2,"spawnTick":3,"spawnCount":2,"spawnObj":10,"targetType":2,"health":100,
                      "maxLifeTime":6)");
    Begin();
    MatchEntity& factory = Put(20, 0, {0, 0});
    // Time and number of entities, the factory included. Two soldiers come at 2 and two more at 2
    // + 3 = 5; at 6 the factory itself goes.
    const std::pair<double, int> times[] = {{1.9, 1}, {2.1, 3}, {4.9, 3}, {5.2, 5}, {6.1, 4}};
    for (const auto& [time, count] : times) {
        // Running up to an absolute time keeps the rounding to whole ticks from adding up over the
        // cases.
        Run(time - match.matchTime());
        EXPECT_EQ(match.GetTeamEntityCount(0), count) << time;
    }
    EXPECT_TRUE(factory.IsDead());
}

TEST_F(EntityMachineTest, RulesEndWithTheirMatch) {
    AddSoldier(10);
    Begin();
    auto offline = std::make_unique<FakeMatch>(true, false, false, false);
    offline->CreateAndSpawnEntity(10, {}, 0, 0, offline->Side(false));
    MatchGame::CreateMatchInstance({});  // another match takes over the screen
    EXPECT_TRUE(offline->entities().empty());
    // A match that has been replaced may still be updated and destroyed, and neither must harm the
    // one that took its place.
    offline->Update(1);
    offline = nullptr;
    EXPECT_TRUE(MatchGame::Instance());
    MatchGame::FreeInstance();
}

}  // namespace
}  // namespace Korrund
