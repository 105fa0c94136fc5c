/*
 * Checks when and where deployment views strike, by stepping frames and collecting the impact
 * effects that appear. Data() describes the strikes relative to the current match time, a view
 * gets them through SetData(), and ImpactsOf() runs until the view has deactivated itself. The
 * last two tests cover reuse: a view that is used twice, and a model whose view has already gone
 * back to its pool.
 */
#include "Tovrenn.Match/arena/deployments/MatchProjectileDeploymentScene.h"
#include "Tovrenn.Match/arena/field/ArenaLayout.h"
#include "Tovrenn.Match/model/MatchDeployment.h"
#include "Tovrenn.Match/model/MatchMap.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "tests/arena/StageFixture.h"

namespace Korrund {
namespace {

using testing::ElementsAre, testing::FloatNear, testing::Pair;

class Deployments : public StageTest {
protected:
    // The actions are at z = 1, 2, …
    static std::shared_ptr<MatchDeploymentData> Data(const char* behaviour, std::initializer_list<double> endsIn) {
        auto data = std::make_shared<MatchDeploymentData>();
        data->behaviour = behaviour;
        for (const double seconds : endsIn) {
            MatchDeployActionData& action = data->actions.emplace_back();
            // The size is taken after the action was added, so the first gets 1. It is the model's
            // y that becomes z in the scene.
            action.posY = static_cast<float>(data->actions.size());
            // Negative seconds give an action that is already over.
            action.startTime = action.endTime = MatchManager::FrameTime() + seconds;
        }
        return data;
    }
    template <class View>
    View& MakeWithImpact() {
        auto& view = Make<View>();
        view.impactFX = Loaded("effects/hit");
        return view;
    }
    // Time and z of each impact, until the view has gone.
    std::vector<std::pair<float, float>> ImpactsOf(MatchDeploymentScene& view) {
        std::vector<std::pair<float, float>> impacts;
        // Time starts at one frame because the first look comes after a frame. The limit of 5
        // seconds keeps a view that never ends from hanging the test.
        for (float time = frame; view.Activated() && time < 5; time += frame) {
            Frame();
            EXPECT_TRUE(std::isfinite(view.Object().Place().Position().Length()));
            for (SimplePoolableObject* impact : Out("hit")) {
                impacts.emplace_back(time, impact->Object().Place().Position().z);
                // Put back at once, so that an impact isn't counted again in the next frame.
                impact->PutInPool();
            }
        }
        EXPECT_FALSE(view.Activated());
        return impacts;
    }
    // Times may be off by one and a half frames, 25 ms, since impacts can only be seen at frame
    // ends; z has to match exactly.
    static auto At(float seconds, float z) { return Pair(FloatNear(seconds, 1.5f * frame), z); }
};

TEST_F(Deployments, ALineAndAreasStrikeEachPlaceAtItsTime) {
    auto& line = MakeWithImpact<MatchLineDeploymentScene>();
    // The offset brings each impact forward: 0.5 becomes 0.3.
    line.timeOffset = 0.2;
    line.SetData({0, 0, 9}, Data("SingleLine", {0.5, 0.7, 0.9}));
    EXPECT_THAT(ImpactsOf(line), ElementsAre(At(0.3f, 1), At(0.5f, 2), At(0.7f, 3)));

    // A view that doesn't stay moves from the first place to the last, z 1 to 2, while one that
    // stays keeps its spawn at 9. The impacts are the same in both cases.
    for (const bool stays : {false, true}) {
        auto& areas = MakeWithImpact<MatchMultiAreaDeploymentScene>();
        areas.stayAtSpawn = stays;
        areas.SetData({0, 0, 9}, Data("MultiArea", {0.5, 0.7}));
        EXPECT_EQ(areas.Object().Place().Position().z, stays ? 9 : 1);
        EXPECT_THAT(ImpactsOf(areas), ElementsAre(At(0.5f, 1), At(0.7f, 2)));
        EXPECT_NEAR(areas.Object().Place().Position().z, stays ? 9 : 2, 0.001);
    }
}

TEST_F(Deployments, ALineComesInFromTheEdgeOfItsOwner) {
    // The line takes its start from the field's edge, so a map has to be laid first.
    Scenes::Current().AddObject("field").Add<ArenaLayout>().Lay(*ArenaLayout::FindMap("moonpool"));
    for (const bool isEnemy : {false, true}) {
        auto& line = Make<MatchLineDeploymentScene>();
        const auto data = Data("SingleLine", {0.5});
        data->playerId = match->Side(isEnemy).data.owner;
        line.SetData({0, 0, 0}, data);
        EXPECT_EQ(line.path.source.z, isEnemy ? -20 : 20);
    }
}

// A line view given data that doesn't suit it strikes once at its spawn, z 9, instead of at the
// action's place. It keeps an end time that isn't past, such as 0.05, and otherwise takes 0.1 s,
// as for -1, for no actions or for an unknown behaviour.
TEST_F(Deployments, InvalidDeploymentsEndQuickly) {
    const struct {
        const char* behaviour;
        std::initializer_list<double> endsIn;
        float seconds;
    } cases[] = {{"SinglePoint", {0.05}, 0.05f},
                 {"SinglePoint", {-1}, 0.1f},
                 {"SinglePoint", {0}, 0},
                 {"SingleLine", {}, 0.1f},
                 {"Spiral", {3}, 0.1f}};
    for (const auto& one : cases) {
        auto& view = MakeWithImpact<MatchLineDeploymentScene>();
        view.SetData({0, 0, 9}, Data(one.behaviour, one.endsIn));
        EXPECT_THAT(ImpactsOf(view), ElementsAre(At(one.seconds, 9))) << one.behaviour;
    }
    // A single action is enough for areas, though: it strikes at its own place, z 1.
    auto& area = MakeWithImpact<MatchMultiAreaDeploymentScene>();
    area.SetData({0, 0, 9}, Data("MultiArea", {0.3}));
    EXPECT_THAT(ImpactsOf(area), ElementsAre(At(0.3f, 1)));
}

TEST_F(Deployments, ProjectilesKeepTheirIntervalEachTimeTheViewIsUsed) {
    auto& shower = Make<MatchMultiProjectileDeploymentScene>();
    shower.projectile = Loaded("deployment/cloudburst");
    shower.quantity = 3;
    shower.interval = 0.3f;
    // The second round must give the same counts, so the view may not carry its progress over.
    for (int use = 0; use < 2; use++) {
        shower.Activate();
        const auto data = Data("SinglePoint", {1});
        const double end = data->actions[0].endTime;
        shower.SetData({0, 0, 9}, data);
        // Projectiles start at 0, 0.3 and 0.6 s: one is out after 0.2 s, all three after 0.7 s.
        // The end moves back by 3 * 0.3 = 0.9 s to leave them time.
        Run(0.2);
        EXPECT_EQ(Out("cloudburst").size(), 1u);
        Run(0.5);
        EXPECT_EQ(Out("cloudburst").size(), 3u);
        EXPECT_NEAR(data->actions[0].endTime, end + 0.9, 0.001);
        // Runs past the extended end at 1.9 s, so nothing is left over for the next round.
        Run(2);
    }
}

TEST_F(Deployments, TheModelReleasesAViewThatHasReturnedToItsPool) {
    const Prefab cloud = Loaded("deployment/cloudburst");
    const auto deployment = std::make_shared<MatchDeployment>();
    MatchDeploymentData data = *Data("SinglePoint", {0.2});
    data.assetId = data.behaviourAssetId = "cloudburst";
    deployment->Setup(match->Game(), 99, data, {});
    ASSERT_TRUE(deployment->GetScene());
    Run(0.3);
    // The action ended at 0.2 s, so the view is back in its pool and may now be handed out to
    // someone else. Hiding the old deployment must not return that object a second time.
    SimplePoolableObject* const anothers = cloud.Take();
    deployment->HideScene(true);
    EXPECT_TRUE(anothers->Activated());
}

}  // namespace
}  // namespace Korrund
