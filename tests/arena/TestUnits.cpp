/*
 * Checks how units and towers look: the states of their figures, their motion, colours, places in
 * a crowd and what remains after death. Two ways of passing time matter here. Run() moves the
 * whole stage, while StatesOf() runs engine frames without the rules, so flags, health and clock
 * stay as a test has set them. SetClock() then gives the match a single tick where a test needs a
 * certain time. Views come from a pool, so several tests also check what a view keeps for its next
 * user.
 */
#include "Engine/Screen.h"
#include "Tovrenn.Match/arena/field/MatchSceneDesc.h"
#include "Tovrenn.Match/arena/figures/TowerRenderer.h"
#include "base/Error.h"
#include "tests/arena/StageFixture.h"

namespace Korrund {
namespace {

using enum EUnitState;
using testing::ElementsAre;

class UnitViews : public StageTest {
protected:
    // Waits 0.7 seconds, which is enough for the view to leave its Spawn state and stand in Idle.
    MatchEntityScene& Spawned(std::string_view assetId) {
        MatchEntityScene& view = *MatchEntityScene::Of(&Stand(assetId, false, {0, 0}));
        Run(0.7);
        return view;
    }
    // Returns the states of the view, which runs without the rules.
    static std::vector<EUnitState> StatesOf(const MatchEntityScene& view, float seconds) {
        std::vector<EUnitState> states;
        // Looks at the state after each frame and notes it only when it differs from the last one,
        // so the result is the order of states and not their length. The state from before the
        // call is not included. Any positive time gives at least one frame and thus one state,
        // which makes back() valid for callers.
        for (float t = 0; t < seconds; t += frame) {
            Engine::Frame(frame);
            if (states.empty() || states.back() != view.State()) states.push_back(view.State());
        }
        return states;
    }
    // With the default deltaTime of 0 the clock jumps to the given time.
    void SetClock(double time, float deltaTime = 0) {
        MatchTickData tick;
        tick.mainTime = time;
        tick.deltaTime = deltaTime;
        match->Game().Tick(tick);
    }
    static Color Shown(const MatchEntityScene& view) {
        return FigureShader::GetColor(*view.GetUnitSprite()->Renderers().front());
    }
};

TEST_F(UnitViews, AimShootAndStandDownByTheirFlags) {
    MatchEntityScene& view = Spawned("Rifleman");
    view.hasTarget = true;
    EXPECT_THAT(StatesOf(view, 0.3f), ElementsAre(IdleToTarget, IdleTarget));
    view.isShotting = true;
    EXPECT_THAT(StatesOf(view, 0.3f), ElementsAre(PreShot));
    view.hasShot = view.isSpecialShot = true;
    // One shot is shown once: the view returns to IdleTarget by itself, although the test does not
    // clear the flags of the shot.
    EXPECT_THAT(StatesOf(view, 0.5f), ElementsAre(SpecialShot, IdleTarget));
    view.isAttacking = true;
    EXPECT_THAT(StatesOf(view, 0.3f), ElementsAre(PreAttack, Attack));
    // Both flags drop at once, but the figure still finishes its attack before it turns away from
    // the target.
    view.isAttacking = view.hasTarget = false;
    EXPECT_THAT(StatesOf(view, 0.6f), ElementsAre(PostAttack, TargetToIdle, Idle));
}

TEST_F(UnitViews, WalkEvenlyBetweenTicksWithALoopForEachStretchOfGround) {
    constexpr float tick = 1 / 24.0f, speed = 2.3f;  // a frog makes two hops a second
    MatchEntityScene& view = Spawned("frog");
    view.GetEntity()->attr.speed = 1000;  // fast enough that no movement counts as a jump
    SetClock(view.MatchTime() + 1);
    float ticked = 0, last = 0, lastPhase = 0;
    int hops = 0;
    for (int i = 1; i <= 300; i++) {
        // Sends the ticks that are due by this frame. Each moves the frog by 2.3 / 24, about
        // 0.096, so a view that only took over the last position would stand still between ticks
        // and then jump.
        for (; ticked + tick <= static_cast<float>(i) * frame; ticked += tick) {
            view.SetWorldPosition({speed * ticked, 0, 0}, false);
            SetClock(view.MatchTime() + tick, tick);
        }
        Engine::Frame(frame);
        const float step = view.WorldPosition().x - std::exchange(last, view.WorldPosition().x);
        const float phase = view.mainSpritePlayer->NormalizedTime();
        // The phase of the animation rises during a loop and falls only when a new loop begins, so
        // a fall counts as a hop. std::exchange() returns the previous phase while it stores the
        // new one.
        const bool hopped = phase < std::exchange(lastPhase, phase);
        // The first 120 frames are left for the motion to settle. They still update the previous
        // position and phase above, so the first checked frame compares with its direct
        // predecessor.
        if (i <= 120) continue;
        ASSERT_NEAR(step, speed * frame, speed * frame * 0.1f) << "frame " << i;
        hops += hopped;
    }
    EXPECT_EQ(view.State(), Move);
    // 180 frames are counted, three seconds at two hops each. One hop more or less depends on
    // where the count begins.
    EXPECT_NEAR(hops, 6, 1);
}

TEST_F(UnitViews, ComposeColoursAndLeaveNoneToTheirNextUser) {
    MatchEntityScene& view = Spawned("frog");
    const ColorOperation twice{{2, 2, 2, 2}};
    // The same operation is added twice, but the colour must be 2 and not 4, with alpha staying at
    // 1. It is then removed as often as it was added.
    for (int i = 0; i < 2; i++) view.GetUnitSprite()->AddSpriteColorOperation(twice);
    EXPECT_EQ(Shown(view), (Color{2, 2, 2, 1}));
    for (int i = 0; i < 2; i++) view.GetUnitSprite()->RemoveSpriteColorOperation(twice);
    view.OnTakeDamage();
    EXPECT_GT(Shown(view).r, 0.9f);
    Run(0.2);
    EXPECT_EQ(Shown(view), FigureShader::neutral);

    // Leaves a mark on the view just before its unit dies, to see whether the next user inherits
    // it.
    view.SetIsInRangeCount(1);
    view.GetEntity()->Die(0);
    EXPECT_THAT(StatesOf(view, 1.1f), ElementsAre(Dead, Default));
    // Confirms that the new frog really gets the same view. With another one the checks below
    // would prove nothing.
    EXPECT_EQ(MatchEntityScene::Of(&Stand("frog", true, {1, 1})), &view);
    EXPECT_EQ(Shown(view), FigureShader::neutral);
    EXPECT_EQ(FigureShader::GetOutlineColor(*view.GetUnitSprite()->Renderers().front()), FigureShader::noOutline);
    EXPECT_THAT(StatesOf(view, 0.7f), ElementsAre(Spawn, Idle));
}

// At least half of each figure must be visible in a crowd.
TEST_F(UnitViews, StandApartInACrowdAndGoBackAfterIt) {
    std::vector<MatchEntity*> crowd;
    for (const char* id : {"boar", "heron", "frog", "tortoise", "goose", "hedgehog", "owl", "snake", "eel", "deer"}) {
        const auto number = static_cast<int>(crowd.size());
        // Places the units in rows of three, 0.9 apart, and on alternating sides: number 5 stands
        // at {1.8, 0.9}.
        crowd.push_back(
            &Stand(id, number % 2, {0.9f * static_cast<float>(number % 3), 0.9f * static_cast<float>(number / 3)}));
    }
    Run(3);
    std::vector<CrowdBody> bodies;
    for (const MatchEntity* unit : crowd) bodies.push_back(MatchEntityScene::Of(unit)->Body());
    constexpr int steps = 12;
    for (const CrowdBody& body : bodies) {
        int seen = 0;
        for (int i = 0; i < steps * steps; i++) {
            // Takes the centres of 12 by 12 fields over the body. The shares 0.5 to 11.5 become
            // -0.92 to 0.92 of its half size, so no point lies right on the edge.
            const Vec2 share{static_cast<float>(i % steps) + 0.5f, static_cast<float>(i / steps) + 0.5f};
            const Vec2 point = body.Middle() + body.half * (share * (2.0f / steps) - Vec2{1, 1});
            seen += std::ranges::none_of(bodies, [&](const CrowdBody& other) {
                const Vec2 way = point - other.Middle();
                // The body whose shifted foot is lower on the screen covers the other. The
                // comparison is strict, so a body never hides itself.
                const bool isBefore = other.foot.y + other.aside.y < body.foot.y + body.aside.y;
                return isBefore && std::abs(way.x) < other.half.x && std::abs(way.y) < other.half.y;
            });
        }
        EXPECT_GE(seen, steps * steps / 2) << body.view->GetEntity()->data.assetId;
    }

    MatchEntity& last = *crowd.back();
    // The crowd must have pushed this unit aside, or its return below would show nothing.
    EXPECT_NE(last.GetScenePosition(), last.worldPos());
    crowd.pop_back();
    // The last unit was taken off the list before, so it is now the only one standing and has to
    // go back to its real place.
    for (MatchEntity* unit : crowd) unit->HideScene(true);
    Run(6);
    EXPECT_LT((last.GetScenePosition() - last.worldPos()).Length(), 0.05f);
}

TEST_F(UnitViews, AFactoryShowsItsProductionsAheadOfTime) {
    MatchEntityScene& hive = *MatchEntityScene::Of(&Stand("hive", false, {0, 0}));
    // Production shows from about 1 and again from about 7, so it repeats every 6 seconds. The
    // ages just before and after pin both starts down.
    for (const auto& [age, state] : {std::pair{0.9, Idle}, {1.1, Produce}, {6.9, Idle}, {7.1, Produce}}) {
        // Lets the state of the previous age run out before the clock jumps.
        StatesOf(hive, 1);
        SetClock(hive.GetEntity()->data.lifeTime + age);
        EXPECT_EQ(StatesOf(hive, frame).back(), state) << age;
    }
}

TEST_F(UnitViews, ATowerCrumblesAndItsStumpStaysUntilTheMatchEnds) {
    MatchEntityScene& view = Spawned("SideTower01");
    MatchEntity& tower = *view.GetEntity();
    tower.attr.maxhealth = 100;
    // One limit lies between 65 and 67 percent and the other between 32 and 50. The last pair
    // raises the health again, so the stage must also be able to go back.
    for (const auto& [health, stage] : {std::pair{67, 0}, {65, 1}, {32, 2}, {50, 1}}) {
        tower.attr.health = health;
        Engine::Frame(frame);
        EXPECT_EQ(view.Object().GetInChildren<TowerRenderer>()->Stage(), stage) << health;
    }
    tower.Die(0);
    StatesOf(view, 3);
    // The tower's view has gone back, yet the stump is separate and stays. Only the end of the
    // match removes it.
    EXPECT_FALSE(view.Activated());
    EXPECT_EQ(Out("stump").size(), 1u);
    match.reset();
    EXPECT_EQ(Out("stump").size(), 0u);
}

TEST_F(UnitViews, AViewThatLoadsLateShowsAStumpForAFallenTower) {
    // Both places expect a side tower, but only the one at x = 5.5 gets one. ShowFallen() must put
    // a single stump at the empty place.
    for (const float x : {-5.5f, 5.5f}) {
        SceneObject& place = Scenes::Current().AddObject("place");
        place.Place().SetPosition({x, 0, 8.5f});
        place.Add<MatchSceneEntityDesc>().entityId = StaticDataManager::SideTower(0);
    }
    Stand("SideTower01", false, {5.5f, 8.5f});
    TowerStump::ShowFallen(match->Game());
    ASSERT_EQ(Out("stump").size(), 1u);
    EXPECT_EQ(Out("stump")[0]->Object().Place().Position().x, -5.5f);
}

TEST_F(UnitViews, AWithdrawnRequestIsNotAnsweredAndAnUnknownFigureIsNamed) {
    int answers = 0;
    // Giving up the returned handle withdraws the request before its content arrives. The callback
    // must then not run, and no figure may be taken for it.
    PooledEntityViews().Unit("duck", [&](IEntityView*) { answers++; }).reset();
    AwaitContent();
    EXPECT_EQ(answers, 0);
    EXPECT_THAT(Out("duck"), testing::IsEmpty());
    // HasSubstr() heeds case, so the message has to name the figure in lower case.
    EXPECT_THAT([] { FigureLook::Find("Gryphon"); }, testing::ThrowsMessage<Error>(testing::HasSubstr("gryphon")));
}

}  // namespace
}  // namespace Korrund
