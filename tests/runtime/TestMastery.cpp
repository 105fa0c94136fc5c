/*
 * Compares a hero's mastery road with what upgrading really gives, and checks how the road is laid
 * out and scrolled on screen. The first test works through the card manager without opening a
 * view; the others open HeroLevelsView through a PopupSlot and measure its objects. Row heights
 * are exact numbers, so a change to the spacing in the view has to be followed here.
 */
#include "Corvane.Runtime/ui/PopupSlot.h"
#include "Corvane.Runtime/ui/ViewManager.h"
#include "Tovrenn.Contract/PlayerDocRecords.h"
#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Runtime/collection/Screens.h"
#include "Tovrenn.Runtime/collection/mastery/HeroLevelsView.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/ISession.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/ScreenContext.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {
namespace {

// Hero takes the first card of the active deck, which therefore must not be empty.
class Mastery : public LobbyVisit {
protected:
    static EntityId Hero() { return Session().cardManager()->GetActiveDeck().front().staticId; }
    static float HeightOf(const SceneObject& object) { return object.Place().AnchoredPosition().y; }
    // Lists an object before its children, depth first. Two lists are equal only if the same
    // objects stand in the same order, which is how reuse of the rows is shown.
    static void Gather(SceneObject& object, std::vector<Ref<SceneObject>>& all) {
        all.emplace_back(&object);
        for (std::size_t i = 0; i < object.ChildCount(); i++) Gather(object.Child(i), all);
    }
};

TEST_F(Mastery, EveryLevelGivesWhatTheRoadShows) {
    DllUtil::ExecDevConsoleCmd("medals 3000");
    DllUtil::ExecDevConsoleCmd("give Gems 100000");
    DllUtil::ExecDevConsoleCmd("give card_volt 1");  // this hero's road has every kind of step, including emotes
    // Stays NoEntity if no card has this asset id.
    EntityId hero = NoEntity;
    for (const EntityId card : StaticDataManager::Cards())
        if (GetRewardAssetId(card) == "volt") hero = card;
    const std::vector<RewardStepData> road = MasteryRoadOf(hero);
    ASSERT_GT(road.size(), 10u);
    // Starts at 1 because no upgrade leads to the first step: the first upgrade is compared with
    // road[1], the second with road[2].
    for (std::size_t level = 1; level < road.size(); level++) {
        // Being empty means that the answer hasn't come yet, which differs from an answer without
        // rewards. The callback writes to this local by reference, so the loop waits for it before
        // going on.
        std::optional<std::vector<RewardStepData>> gained;
        Session().cardManager()->UpgradeHeroLevel(hero, true, [&](bool succeeded, const auto& rewards) {
            EXPECT_TRUE(succeeded) << level;
            gained = GetLevelUpRewards(rewards, Session().cardManager()->GetMasteryForCard(hero));
        });
        ASSERT_TRUE(FramesUntil([&] { return gained.has_value(); }));
        const RewardStepData& shown = road[level];
        ASSERT_EQ(gained->size(), 1u) << level;
        for (const RewardStepData& step : *gained) {
            EXPECT_EQ(step.rewardType, shown.rewardType) << level;
            EXPECT_EQ(step.rewardQuantity, shown.rewardQuantity) << level;
            EXPECT_EQ(step.rewardAssetId, shown.rewardAssetId) << level;
        }
    }
}

TEST_F(Mastery, OnlyAnOwnedHerosRoadHasAGapAndItsRowsAreReused) {
    PopupSlot slot;
    ShowHeroLevelsAt(slot, Context(), Hero(), 3);
    ASSERT_TRUE(Opens<HeroLevelsView>());
    HeroLevelsView& view = *Shown<HeroLevelsView>();
    Pass(1);
    EXPECT_FALSE(view.blocker->IsActive() || view.xpBoosterWidget->IsActive());
    // Steps are 300 apart and start at 300, so step 4 stands at 300 + 4 * 300 = 1500 when there is
    // no gap.
    EXPECT_EQ(HeightOf(view.steps.At(4).Object()), 1500);

    std::vector<Ref<SceneObject>> before, after;
    Gather(view.Object(), before);
    const std::vector<RewardStepData> road = MasteryRoadOf(Hero());
    // Sets the same road again, now as that of an owned hero at level 3. Step 3 stays at 1200, the
    // blocker takes the place at 1500, and step 4 moves up by one row to 1800.
    view.SetRoad(road, 3, true);
    Pass(1);
    Gather(view.Object(), after);
    EXPECT_TRUE(before == after);
    EXPECT_EQ(HeightOf(view.steps.At(3).Object()), 1200);
    EXPECT_EQ(HeightOf(*view.blocker), 1500);
    EXPECT_EQ(HeightOf(view.steps.At(4).Object()), 1800);
    // The extra row is the gap: a road of 12 steps gives 600 + 300 * 13 = 4500.
    EXPECT_EQ(view.stepParent->Place().GetRect().height, 600 + 300 * static_cast<float>(road.size() + 1));
}

TEST_F(Mastery, TheRoadCanOpenWithAScrollFromItsEndToItsStart) {
    PopupSlot slot;
    ShowHeroLevels(slot, Context(), Hero());
    ASSERT_TRUE(FramesUntil([] {
        const auto* road = Scenes::FindComponent<HeroLevelsView>();
        return road && road->IsOpened();
    }));
    HeroLevelsView& view = *Scenes::FindComponent<HeroLevelsView>();
    EXPECT_FALSE(view.ScrollThroughOnOpening);  // he has completed the guide
    // Set as soon as the view counts as opened and before another frame runs, so that the scroll
    // is seen from its beginning.
    view.ScrollThroughOnOpening = true;
    Pass(2.5f);
    // About half way at this point, hence the wide tolerance; the scroll ends at 0, the start of
    // the road. The view takes no input until it gets there.
    EXPECT_NEAR(view.scrollRect->NormalizedPosition().y, 0.5f, 0.1f);
    EXPECT_FALSE(view.Interactable());
    Pass(3);
    EXPECT_NEAR(view.scrollRect->NormalizedPosition().y, 0, 0.001f);
    EXPECT_TRUE(view.Interactable());
}

}  // namespace
}  // namespace Korrund
