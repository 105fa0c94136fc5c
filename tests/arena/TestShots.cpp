/*
 * Checks what is seen of skills: bullets, beams, bursts, chains and impacts. Some tests start a
 * single bullet or burst by hand, others give skills to units through UseSkill() and End(), and
 * the later ones let whole units fight by the rules of the match. Nearly everything is judged by
 * Out(), which finds the instances of an effect that are in use, so effects left over from one
 * case would spoil the next. That is why the loops let time pass or clear the match at their end.
 */
#include "Tovrenn.Match/arena/shots/MatchBulletScene.h"
#include "Tovrenn.Match/arena/shots/MatchEntityShot.h"
#include "Tovrenn.Match/arena/shots/MatchMultiBulletScene.h"
#include "Tovrenn.StaticData/Items.h"
#include "tests/arena/StageFixture.h"

namespace Korrund {
namespace {

using namespace std::string_literals;

class Shots : public StageTest {
protected:
    // Both times count from the current frame of the match, and hitsIn may be negative for a skill
    // that arrives too late. Without a target the shot goes to the destination x = 4, which the
    // bullet tests rely on. A target must be owned by a shared_ptr, as shared_from_this()
    // requires.
    std::shared_ptr<MatchSkillData> Skill(const char* assetId, double leavesIn, double hitsIn, MatchEntity* target,
                                          std::uint32_t salvos = 1) {
        Loaded(std::string("skills/") + assetId);
        auto skill = std::make_shared<MatchSkillData>();
        skill->assetId = assetId;
        skill->salve = 1;
        skill->maxSalves = salvos;
        skill->start = MatchManager::FrameTime() + leavesIn;
        skill->end = MatchManager::FrameTime() + hitsIn;
        skill->target = target ? target->shared_from_this() : nullptr;
        skill->dstPosX = 4;
        return skill;
    }
    // Ends the skill in slot 0, the one the tests use, at the current match time.
    static void End(MatchEntity& shooter, bool interrupted = false) {
        MatchSkillEndData end;
        end.time = MatchManager::FrameTime();
        end.interupted = interrupted;
        shooter.EndSkill(0, end);
    }
};

TEST_F(Shots, ABulletFliesItsCurveAndLandsWhenTheSkillEnds) {
    // The second skill should have hit three seconds ago. Its bullet must still fly, for 0.1
    // seconds, instead of jumping to its end.
    for (const auto& [hitsIn, flight] : {std::pair{1.0, 1.0}, {-3.0, 0.1}}) {
        auto& bullet = Make<MatchBulletScene>();
        bullet.path.heightCurve.keys = {{0, 0}, {0.5f, 1}, {1, 0}};
        bullet.impactFX = Loaded("effects/hit");
        bullet.Init(0, *Skill("spit", 0, hitsIn, nullptr), nullptr, nullptr, false);
        // Halfway the bullet has covered 2 of the 4 units and is at the peak of its height curve.
        Run(flight / 2);
        EXPECT_NEAR(bullet.Object().Place().Position().x, 2, 0.01);
        EXPECT_NEAR(bullet.Object().Place().Position().y, 4, 0.01);
        EXPECT_TRUE(Out("hit").empty());
        // The extra frame makes sure that the end of the flight has passed despite rounding.
        Run(flight / 2 + frame);
        ASSERT_EQ(Out("hit").size(), 1u);
        EXPECT_NEAR(Out("hit")[0]->Object().Place().Position().x, 4, 0.01);
        Run(0.4);
        EXPECT_TRUE(bullet.Activated()) << "its trail is still fading";
        // The bullet stays in use for between 0.4 and 0.55 seconds after the impact. The hit
        // effect has to go soon too, since the next pass expects none during its flight.
        Run(0.15);
        EXPECT_FALSE(bullet.Activated());
    }
}

TEST_F(Shots, ABulletDoesNotFollowItsTargetsFigureToItsNextUser) {
    MatchEntity& target = Stand("frog", true, {5, 0});
    Run(1);
    auto& bullet = Make<MatchBulletScene>();
    bullet.Init(0, *Skill("spit", 0, 1, &target), nullptr, &target, false);
    Run(0.3);
    // Hiding the first frog frees its figure, which the second frog can take over at x = -5. The
    // bullet must keep to the last place of its own target, x = 5, and not follow the figure
    // across the field.
    target.HideScene(true);
    Stand("frog", true, {-5, 0});
    Run(0.75);
    EXPECT_NEAR(bullet.Object().Place().Position().x, 5, 0.01);
}

TEST_F(Shots, OneBulletLeavesUnlessTheSkillIsBrokenOff) {
    MatchEntity &shooter = Stand("Rifleman", false, {0, 3}), &target = Stand("frog", true, {0, -15});
    Run(2);
    shooter.SetTarget(0, &target, 0);
    const struct {
        const char* what;
        double endsAfter;
        bool interrupted;
        std::size_t bullets;
    } cases[] = {{"while it still turns to its target", 0, false, 1},
                 {"on time", 0.3, false, 1},
                 {"before it would have left", 0.1, false, 0},
                 {"interrupted", 0.3, true, 0}};
    for (const auto& one : cases) {
        shooter.UseSkill(0, Skill("spit", one.endsAfter > 0 ? 0.2 : 0, 1.5, &target));
        Run(one.endsAfter);
        End(shooter, one.interrupted);
        // The skill hits 1.5 seconds after its start, so a bullet that has left is still in the
        // air here. The longer run below lets it land before the next case.
        Run(0.6);
        EXPECT_EQ(Out("spit").size(), one.bullets) << one.what;
        Run(2);
    }
}

TEST_F(Shots, ABeamLastsAsLongAsItsAttackAndGoesWithItsShooter) {
    MatchEntity& target = Stand("frog", true, {0, -15});
    for (const char* assetId : {"beacon", "battery"}) {  // the second one has a turret
        MatchEntity& shooter = Stand(assetId, false, {0, 3});
        shooter.SetTarget(0, &target, 0);
        Run(2);
        // Hiding the shooter has to come second, because it can't shoot again afterwards.
        for (const bool leaves : {false, true}) {
            // The first hit comes after 0.3 seconds, but the skill has 20 salvos. The beam must
            // therefore still be there after two seconds, and as a single one.
            shooter.UseSkill(0, Skill("beam", 0.1, 0.3, &target, 20));
            Run(2);
            EXPECT_EQ(Out("beam").size(), 1u) << assetId;
            leaves ? shooter.HideScene(true) : End(shooter, true);
            Run(0.5);
            EXPECT_TRUE(Out("beam").empty()) << assetId;
        }
    }
}

TEST_F(Shots, AViewThatComesDuringAFightJoinsIt) {
    MatchEntity& target = Stand("frog", true, {0, -15});
    for (const char* assetId : {"beacon", "battery"})
        for (const auto& [isFirstUse, hasEnded] : {std::pair{true, false}, {false, false}, {false, true}}) {
            // The trace joins the unit and both flags: "beacon10" is a beacon in its first use
            // whose skill has not ended.
            SCOPED_TRACE(assetId + std::to_string(isFirstUse) + std::to_string(hasEnded));
            MatchEntity& shooter = Stand(assetId, false, {0, 3});
            if (!isFirstUse) Run(0.1);
            // Target and skill reach the entity while it has no view. ShowScene() then has to
            // bring the new view up to date from what the entity knows, and must not revive a beam
            // whose skill has already ended.
            shooter.HideScene(true);
            shooter.SetTarget(0, &target, 0);
            shooter.UseSkill(0, Skill("beam", 0.1, 0.3, &target, 20));
            if (hasEnded) End(shooter, true);
            shooter.ShowScene();
            Run(2);
            EXPECT_TRUE(MatchEntityScene::Of(&shooter)->hasTarget);
            EXPECT_EQ(Out("beam").size(), hasEnded ? 0 : 1);
            // Clears the field, as a beam left here would be counted in the next round.
            shooter.HideScene(true);
            Run(0.5);
        }
}

TEST_F(Shots, ABurstKeepsItsIntervalAndTakesOnlyItsOwnBulletsAway) {
    auto& burst = Make<MatchMultiBulletScene>();
    burst.bullet = Loaded("effects/egg");
    burst.quantity = 3;
    burst.interval = 0.2f;
    burst.Init(0, *Skill("spit", 0, 0.5, nullptr, 3), nullptr, nullptr, false);
    // With an interval of 0.2 the bullets leave at 0, 0.2 and 0.4 seconds. So there is one at the
    // start and at 0.15, and there are three at 0.45.
    EXPECT_EQ(Out("egg").size(), 1u);
    Run(0.15);
    EXPECT_EQ(Out("egg").size(), 1u);
    Run(0.3);
    EXPECT_EQ(Out("egg").size(), 3u);
    while (Out("egg").size() == 3) Frame();

    // The loop above waits until one bullet of the burst has gone back. The pool may hand out that
    // same instance here, now to another user, and the burst must not take it away when it goes
    // into the pool itself.
    SimplePoolableObject* const anothers = burst.bullet.Take();
    burst.PutInPool();
    EXPECT_THAT(Out("egg"), testing::ElementsAre(anothers));
}

TEST_F(Shots, AShotArrivesWhenItsTargetFlashes) {
    const struct {
        const char *shooter, *skill, *seen;
    } cases[] = {{"Rifleman", "spit", "hit-wet"},   {"oldwatch", "pebble", "hit-stone"},
                 {"battery", "shell", "hit-shell"}, {"Vevoriro", "spawn", "hit-wet"},
                 {"wyrm", "surge", "hit-surge"},    {"eel", "spark", "spark"},
                 {"heron", "blow", "blow"}};
    for (const auto& one : cases) {
        // The content is loaded before the units appear, because the view of the target is used
        // right after its creation.
        for (const std::string& path : {"units/"s + one.shooter, "skills/"s + one.skill, "units/lotus"s}) Loaded(path);
        MatchEntity& target = *match->CreateAndSpawnEntity("lotus", {0, -2}, 0, 0, match->Side(true));
        match->CreateAndSpawnEntity(one.shooter, {0, 2}, 0, 0, match->Side(false));
        target.preventDie = true;
        std::vector<double> flashes, arrivals;
        const Subscription hits =
            MatchEntityScene::Of(&target)->GetUnitSprite()->onHit.Connect([&] { flashes.push_back(Clock::Time()); });
        // Gives up after 600 frames. Otherwise it runs on for 0.15 seconds after the fourth flash,
        // so that an effect which appears up to 0.11 seconds late is still recorded. The size is
        // tested first, so flashes[3] is read only when it exists.
        for (int i = 0; i < 10 * 60 && (flashes.size() < 4 || Clock::Time() < flashes[3] + 0.15); i++) {
            const std::size_t before = Out(one.seen).size();
            Frame();
            // An arrival is a frame after which more of the effects are in use than before it.
            if (Out(one.seen).size() > before) arrivals.push_back(Clock::Time());
        }
        // Must stop the test when it fails, since the loop below reads four flashes.
        ASSERT_GE(flashes.size(), 4u) << one.shooter;
        // Each flash needs an effect within 0.11 seconds before or after it. Extra arrivals are
        // allowed.
        for (std::size_t i = 0; i < 4; i++)
            EXPECT_THAT(arrivals, testing::Contains(testing::DoubleNear(flashes[i], 0.11))) << one.shooter << i;
        match->Clear();
        Run(2);
    }
}

TEST_F(Shots, AChainIsSeenJumpAfterJump) {
    for (const char* path : {"units/eel", "skills/spark", "units/lotus"}) Loaded(path);
    // Two targets close together let the chain jump on. They can't die, so it does not end early.
    for (const float x : {0.0f, 2.5f})
        match->CreateAndSpawnEntity("lotus", {x, -2}, 0, 0, match->Side(true))->preventDie = true;
    match->CreateAndSpawnEntity("eel", {0, 2}, 0, 0, match->Side(false));
    std::vector<double> seen;
    for (int i = 0; i < 5 * 60 && seen.size() < 3; i++) {
        Frame();
        std::vector<float> starts;
        // A spark counts once its start is active, so the number of starts tells how many jumps
        // can be seen so far.
        for (const auto* spark : Out("spark"))
            if (const auto* start = spark->Object().FindBelow("targettingStart"); start->IsActive())
                starts.push_back(start->Place().Position().z);
        if (starts.size() <= seen.size()) continue;
        seen.push_back(Clock::Time());
        // The eel stands at z = 2 and the targets at -2, so a start with z above 0 can only be
        // near the eel.
        EXPECT_GT(std::ranges::max(starts), 0) << "the first one leaves the eel";
    }
    // At most one time is noted per frame. Jumps that all appeared together would thus be about
    // one frame apart and fail the checks for 0.08 seconds.
    ASSERT_EQ(seen.size(), 3u);
    EXPECT_NEAR(seen[1] - seen[0], 0.08, 2 * frame);
    EXPECT_NEAR(seen[2] - seen[1], 0.08, 2 * frame);
}

// Each card fights against some enemies, with its content loaded in advance. Then all units die.
TEST_F(Shots, NoCardLoadsAnythingLaterOrLeavesAnythingBehind) {
    // Loads just what the dependency list of the card names and waits for it. Anything missing
    // from that list shows up later as loading during the fight.
    const auto preload = [](EntityId card) {
        for (const auto& loading :
             ContentInstancier::PreloadAssets(AssetDependenciesResolver::GetCardAssetDependencies(card)))
            loading->Run();
        AwaitContent();
    };
    for (const char* level : {"1", "2", "3", "4"}) Loaded("effects/mastery_badge_"s + level);  // loaded for every match
    const EntityId foe = StaticDataManager::GetEntityIdFromName("card_boar");
    preload(foe);
    for (const EntityId card : StaticDataManager::Cards()) {
        SCOPED_TRACE(StaticDataManager::GetEntityComponent<GCard>(card)->assetId);
        preload(card);
        match->PlayCard(foe, {0, -1.5f}, match->Side(true), true, -1);
        match->PlayCard(card, {0, 0.5f}, match->Side(false), true, -1);
        for (int i = 0; i < 4 * 60; i++) {
            Frame();
            // Checked after every frame, since a short load could be over by the end of the fight.
            ASSERT_FALSE(ContentPools::IsLoading());
        }
        for (int round = 0; round < 2; round++) {  // some units spawn others when they die
            // Goes through a copy, because killing units can change the list of the match. The
            // second round catches those that came from the deaths of the first.
            for (MatchEntity* entity : std::vector(match->entities())) match->Kill(*entity);
            Run(2);
        }
        // Without a name Out() returns the effects and figures of every kind, and none may still
        // be active.
        for (const auto* left : Out()) EXPECT_FALSE(left->Object().IsActive()) << left->Object().Name();
    }
}

}  // namespace
}  // namespace Korrund
