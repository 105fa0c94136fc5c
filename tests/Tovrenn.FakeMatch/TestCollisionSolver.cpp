/*
 * Checks how overlapping bodies are pushed apart, first for single pairs through Collide, then for
 * whole entities through CollisionSolver. Collide changes the positions of its two bodies in
 * place. The solver takes radius, weight and speed from the entities added to it and writes the
 * new positions back to them.
 */
#include <gtest/gtest.h>

#include <numbers>

#include "Tovrenn.FakeMatch/CollisionSolver.h"
#include "Tovrenn.FakeMatch/Separation.h"
#include "Tovrenn.FakeMatch/WorldGrid.h"
#include "Tovrenn.Match/model/MatchEntity.h"

namespace Korrund {
namespace {

TEST(Separation, TwoThatMoveGiveWayByWeight) {
    // The radii add up to 2 and the distance is 1.5, so 0.5 has to be shared out. Weight 3 against
    // 1 gives a a quarter, 0.125, and b the rest, 0.375.
    Body a{{1.5f, 0}, {0, 1}, 1, 3, 1}, b{{0, 0}, {0, 1}, 1, 1, 1};
    Collide(a, b);
    EXPECT_FLOAT_EQ(a.pos.x, 1.625f);
    EXPECT_FLOAT_EQ(b.pos.x, -0.375f);
    EXPECT_GE((a.pos - b.pos).Length(), 2);

    Body facing{{0, 0}, {1, 0}, 1, 1, 1}, ahead{{1.5f, 0}, {0, 1}, 1, 1, 1};
    Collide(ahead, facing);  // pushing it back would only return it to its old place
    EXPECT_FLOAT_EQ(facing.pos.x, 0);
    EXPECT_FLOAT_EQ(facing.pos.y, -0.25f);

    // At the same point there is no direction between the two, so they part along y. The overlap
    // is 2 and the weights are equal: 1 for each.
    Body first{{2, 2}, {0, 1}, 1, 1, 1}, second = first;
    Collide(first, second);
    EXPECT_FLOAT_EQ(first.pos.y, 1);
    EXPECT_FLOAT_EQ(second.pos.y, 3);
}

TEST(Separation, BodiesWithoutWeightOrRadiusDoNotCollide) {
    for (const auto& [radius, weight] : {std::pair{0.0f, 1.0f}, {1.0f, 0.0f}}) {
        Body a{{0, 0}, {0, 1}, 1, 1, 1}, b{{0.5f, 0}, {0, 1}, radius, weight, 1};
        // Both orders are tried, since either argument may be the one without radius or weight.
        Collide(a, b);
        Collide(b, a);
        EXPECT_EQ(a.pos, Vec2(0, 0));
        EXPECT_EQ(b.pos, Vec2(0.5f, 0));
    }
}

// A building at (0, 0), and a unit from below that faces the building directly, or more and more past it.
TEST(Separation, AUnitSlidesRoundABuildingOnTheSideItFaces) {
    // Degrees from straight up, and the slide to expect. The overlap is 2 - 1.5 = 0.5: facing the
    // centre turns all of it into a slide, 45 degrees none, and the sign follows the side that is
    // faced.
    const std::tuple<double, double> cases[] = {{0, 0.5}, {45, 0}, {20, 0.5 * 0.5977}, {-20, -0.5 * 0.5977}};
    for (const auto& [degrees, slide] : cases) {
        const double angle = degrees * std::numbers::pi / 180;
        Body building{{0, 0}, {0, 1}, 1, 1, 0};
        Body unit{{0, -1.5f}, {static_cast<float>(std::sin(angle)), static_cast<float>(std::cos(angle))}, 1, 1, 1};
        Collide(building, unit);
        EXPECT_EQ(building.pos, Vec2(0, 0));
        EXPECT_NEAR(unit.pos.Length(), 2, 1e-5) << degrees;
        // atan2 gives the angle from straight below the building; times the distance of 2 it is
        // the length of the arc.
        EXPECT_NEAR(2 * std::atan2(unit.pos.x, -unit.pos.y), slide, 1e-3) << degrees;
    }
}

TEST(CollisionSolver, HeavierEntitiesAreResolvedFirst) {
    MatchEntity light, heavy, late;
    for (MatchEntity* entity : {&light, &heavy, &late}) {
        entity->data.collisionVolume = 1;
        entity->data.weight = entity == &heavy ? 3 : 1;
        entity->attr.speed = 1;
        entity->dir = {0, 1};
    }
    CollisionSolver solver;
    for (MatchEntity* entity : {&light, &heavy, &late}) solver.AddEntity(*entity);
    solver.RemoveEntity(late);
    solver.SolveCollisions();  // both are at the same point: the first one moves back
    // light was added first, yet heavy takes the first place and moves back. Of the overlap of 2
    // it gets a quarter, light three quarters.
    EXPECT_FLOAT_EQ(heavy.pos.y, -0.5f);
    EXPECT_FLOAT_EQ(light.pos.y, 1.5f);
    EXPECT_EQ(late.pos, Vec2(0, 0));
}

TEST(CollisionSolver, NobodyIsPushedOffTheField) {
    const WorldGrid field(4, 4, {2, 2}, {-1, -1});
    MatchEntity giant, small;
    for (MatchEntity* entity : {&giant, &small}) {
        entity->data.collisionVolume = 1;
        entity->data.weight = entity == &giant ? 99 : 1;
        entity->attr.speed = 1;
    }
    CollisionSolver solver;
    for (MatchEntity* entity : {&giant, &small}) solver.AddEntity(*entity);
    // From 1.8 the push of 99% of 1.2 would lead to about 2.99, so it stops at the edge, 2.
    // Whoever already stands outside at 2.5 stays there.
    for (const auto& [from, to] : {std::pair{1.8f, 2.0f}, {2.5f, 2.5f}}) {  // others aren't pulled in
        giant.pos = {1, 0};
        small.pos = {from, 0};
        solver.SolveCollisions(&field);
        EXPECT_EQ(small.pos.x, to);
    }
}

}  // namespace
}  // namespace Korrund
