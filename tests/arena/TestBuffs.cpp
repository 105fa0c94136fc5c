/*
 * Shows buffs on units that stand still, and checks the tint of the figure and the place of the
 * signs. Show() takes a buff from its pool and ties it to a unit; returning it to the pool has to
 * undo its effect by the next frame.
 */
#include "Tovrenn.Match/arena/buffs/MatchBuffComponents.h"
#include "tests/arena/StageFixture.h"

namespace Korrund {
namespace {

class Buffs : public StageTest {
protected:
    static MatchBuffScene& Show(const char* assetId, MatchEntity& entity) {
        MatchBuffScene& buff = *Loaded(std::string("buffs/") + assetId).Take<MatchBuffScene>();
        // The buff gets a shared pointer, so the entity must already be owned by one.
        buff.Setup(entity.shared_from_this(), 0, 0);
        return buff;
    }
    static Color ColorOf(const MatchEntity& entity) {
        return FigureShader::GetColor(*MatchEntityScene::Of(&entity)->GetUnitSprite()->Renderers().front());
    }
};

TEST_F(Buffs, ATintWaitsForItsFigureCyclesAndLeavesWithTheBuff) {
    MatchEntity& frog = Stand("frog", false, {});
    // The buff begins while there is no figure to tint; it must pick the figure up once it is
    // shown again.
    frog.HideScene(true);
    MatchBuffScene& buff = Show("burning", frog);
    auto& tint = *buff.Object().GetInChildren<MatchBuffAnimatedColor>();
    tint.color = {0.2f, 0.5f, 0.5f, 1}, tint.secondColor = {0.8f, 0.5f, 0.5f, 1};
    // The curve rises from 0 to 1 in 2 seconds and then starts over, so red goes from 0.2 to 0.8,
    // that is by 0.3 per second. With the clock at 1.5 it is 0.65, at 2.5 it is back at 0.35.
    tint.anim.keys = {{0, 0}, {2, 1}};
    Run(0.5);
    frog.ShowScene();
    for (const double seconds : {1.0, 1.0}) {
        Run(seconds);
        // The phase follows the global clock, not the moment the buff began or the figure
        // appeared.
        EXPECT_NEAR(ColorOf(frog).r, 0.2 + 0.3 * std::fmod(Clock::Time(), 2), 0.02);
    }
    buff.ReturnToPool();
    Frame();
    EXPECT_EQ(ColorOf(frog), FigureShader::neutral);
}

TEST_F(Buffs, SignsStandBelowEachOtherAndCloseUp) {
    // The second owl carries a single buff and so gives the height of the topmost sign to compare
    // with.
    MatchEntity &owl = Stand("owl", false, {}), &other = Stand("owl", false, {4, 0});
    MatchBuffScene &first = Show("hurry", owl), &second = Show("hushed", owl), &others = Show("hurry", other);
    const auto height = [](MatchBuffScene& buff) {
        return buff.Object().GetInChildren<MatchBuffAnchor>()->Object().Place().Position().y;
    };
    Frame();
    EXPECT_EQ(height(first), height(others));
    EXPECT_LT(height(second), height(first) - 0.3f);
    first.ReturnToPool();
    Frame();
    // The remaining sign has to move up to the top place once the first is gone.
    EXPECT_EQ(height(second), height(others));
}

}  // namespace
}  // namespace Korrund
