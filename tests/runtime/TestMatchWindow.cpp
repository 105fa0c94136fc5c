/*
 * Checks the match window during play: cards that wait for energy, ghosts that follow the finger,
 * highlights, scores, the partner's input and the joystick. Apart from one plain calculation, the
 * tests enter a match, fill the hand, act with a simulated finger and let time pass before they
 * look at the result. Positions on the field are given as x and y and turned into screen points
 * for the finger. Steps without a pause between them check what must happen within the same frame.
 */
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/InputSynchronizationMessage.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Runtime/match/hud/MatchPresenter.h"
#include "Tovrenn.Runtime/match/overlay/MatchUnitsView.h"
#include "tests/runtime/Playing.h"

namespace Korrund {
namespace {

// Compares the asset id and ignores the side, so units of both players are found. The result is
// empty if there are none, which is why callers check the size or use at(0).
std::vector<MatchEntity*> OnTheField(const std::string& assetId) {
    std::vector<MatchEntity*> found;
    for (MatchEntity* entity : MatchGame::Instance()->Entities())
        if (entity->data.assetId == assetId) found.push_back(entity);
    return found;
}

TEST(WaitingForEnergy, IsWorthItForLessThanTwoSeconds) {
    using enum EMatchCombatState;
    // The expected delay is the time to gain the missing energy plus 0.15. Normal gains 1 per
    // second here, so 1.8 gives 1.95; Boost and Overtime gain 2, so 1.8 gives 0.9 + 0.15 = 1.05.
    // The limit applies to the time without the addition: 2 in Normal and 4 in Boost both take
    // exactly 2 seconds and are refused, with a delay of 0.
    const struct {
        float missing;
        EMatchCombatState mode;
        std::optional<float> delay;
    } cases[] = {{1.8f, Normal, 1.95f}, {1.8f, Boost, 1.05f}, {3.8f, Overtime, 2.05f}, {2, Normal, {}}, {4, Boost, {}}};
    for (const auto& one : cases) {
        const CardPlay play = MatchPresenter::WaitForEnergy(one.missing, 1, one.mode);
        EXPECT_EQ(play.result, one.delay ? SpawnCardResult::soonEnoughEnergy : SpawnCardResult::notEnoughEnergy);
        EXPECT_NEAR(play.delay, one.delay.value_or(0), 1e-5) << one.missing;
    }
}

TEST_F(Playing, ACardThatWaitsAndIsPlayedAgainLeavesTheNextOneInTheHand) {
    ASSERT_NO_FATAL_FAILURE(Enter("Training"));
    Hold("heron frog frog frog eel", 2);
    Pass(1);
    Drop(0, {3.5f, 4.5f});
    ASSERT_TRUE(window->Placer(0)) << "it waits";
    Hold("heron", 10);  // an update of the hand shows the card again
    ASSERT_TRUE(OnTheField("heron").empty());
    // The second drop is on the other side of the field, so the sign of x tells which of the two
    // was carried out.
    Drop(0, {-3.5f, 4.5f});
    Pass(3);
    ASSERT_EQ(OnTheField("heron").size(), 1u);
    EXPECT_LT(OnTheField("heron")[0]->pos.x, 0);
    // Had both drops been played, a second card would have left the hand; slot 0 must hold the
    // eel, the next after the four shown.
    EXPECT_EQ(window->GetCardSlot(0)->GetData()->assetId, "eel");
    EXPECT_FALSE(window->Placer(0));
}

TEST_F(Playing, ACardWhoseEnergyIsSpentMeanwhileComesBack) {
    ASSERT_NO_FATAL_FAILURE(Enter("Training"));
    Hold("heron", 2);
    Pass(1);
    Drop(0, {3.5f, 4.5f});
    ASSERT_TRUE(window->GetCardSlot(0)->IsLocked());
    // The waiting card can no longer be paid for, so its placer must go, the alert must appear and
    // the slot must be unlocked again.
    Arrange("energy 0");
    ASSERT_TRUE(FramesUntil([&] { return !window->Placer(0); }));
    EXPECT_TRUE(window->alert->IsActiveSelf());
    EXPECT_FALSE(window->GetCardSlot(0)->IsLocked());
}

TEST_F(Playing, TheGhostFollowsInTheSameFrameAndKeepsToAllowedCells) {
    ASSERT_NO_FATAL_FAILURE(Enter("Training"));
    Hold("heron", 10);
    Drag(0, {3.5f, 4.5f});
    // The second target lies on the enemy's half, at y -6.5; the ghost keeps the column and stops
    // at y 1.5.
    for (const auto& [to, ghost] :
         {std::pair<Vec2, Vec2>{{-2.5f, 6.5f}, {-2.5f, 6.5f}}, {{0.5f, -6.5f}, {0.5f, 1.5f}}}) {
        finger.Move(OnScreen(to));
        // Read without a frame in between, so a ghost that moved one frame late would fail. The
        // field's y is z in the world.
        const Vec3 stands = window->Placer(0)->GetWorldPosition();
        EXPECT_LT((Vec2{stands.x, stands.z} - ghost).Length(), 0.01f) << stands.x << " " << stands.z;
    }
}

TEST_F(Playing, ASpellLightsTheEnemiesThatItWouldStrike) {
    MatchCardData::RegisterPlacementType("flood", EPlacementType::LineOfEffect);  // in no deck, so it must be set here
    ASSERT_NO_FATAL_FAILURE(Enter("Training"));
    Hold("cloudburst flood", 10);
    Arrange("put beacon 1 0.5 -4.5");
    Arrange("put hive 0 0.5 -1.5");
    Pass(2);
    const auto lit = [](const char* unit) { return MatchEntityScene::Of(OnTheField(unit).at(0))->IsInRangeCount(); };
    const struct {
        int slot;
        Vec2 at;
        int count;
    } cases[] = {{0, {0.5f, -3.5f}, 1}, {0, {0.5f, 2.5f}, 0}, {1, {0.5f, 2.5f}, 1}, {1, {0.5f, -9.5f}, 0}};
    // The beacon of side 1 stands at y -4.5. The cloudburst in slot 0 reaches it from -3.5 but not
    // from 2.5, while the flood in slot 1 strikes it from 2.5 but not from -9.5. The hive is the
    // player's own and must stay unlit.
    for (const auto& one : cases) {
        Drag(one.slot, one.at);
        EXPECT_EQ(lit("beacon"), one.count) << one.slot << " at " << one.at.y;
        EXPECT_EQ(lit("hive"), 0);
        // Letting go down here puts the card back, so the next case finds the same hand.
        finger.Move({540, 100});
        finger.Release({540, 100});
        Pass(0.6);
        EXPECT_EQ(lit("beacon"), 0);
    }
}

TEST_F(Playing, AnEnemyWarnsWhileItCouldHitWhatIsBeingPlaced) {
    ASSERT_NO_FATAL_FAILURE(Enter("Training"));
    Hold("heron cloudburst", 10);
    Arrange("put beacon 1 0.5 -1.5");
    Pass(2);
    const UnitInfo* info = Shown<MatchUnitsView>()->InfoOf(*OnTheField("beacon").at(0));
    // Reads the bar anew at each call, because the warning changes while the finger moves.
    const auto warns = [info] { return info->Object().Get<UnitBar>()->Shown().alertsRange; };
    Drag(0, {0.5f, 9.5f});
    EXPECT_FALSE(warns());
    finger.Move(OnScreen({0.5f, 2.5f}));
    EXPECT_TRUE(warns());
    finger.Move({540, 100});
    finger.Release({540, 100});
    Pass(0.6);
    Drag(1, {0.5f, 2.5f});
    EXPECT_FALSE(warns()) << "a spell can't be hit";
}

TEST_F(Playing, WithoutServersAreasOpenAsTheirGuardsFall) {
    ASSERT_NO_FATAL_FAILURE(Enter("Training"));
    GameGrid& grid = window->playableArea->Grid();
    // The first check closes the enemy's half except behind fallen guards, the second closes
    // obstacles. In the second case only the left guard stands, so the right front opens, and the
    // obstacle is open too because its check is off. Without the first check, the guard in the
    // list no longer matters.
    const struct {
        bool enemyAreaCheck, lvlAreaCheck;
        std::vector<AreaType> guarded;
        std::string open;  // own half, in front of the left tower, in front of the right tower, far end, obstacle
    } cases[] = {{true, true, {AreaType::TeamA1, AreaType::TeamA2}, "10000"},
                 {true, false, {AreaType::TeamA1}, "10101"},
                 {false, true, {AreaType::TeamA1}, "11110"}};
    for (const auto& one : cases) {
        grid.SetUpBlockedArea(one.enemyAreaCheck, one.lvlAreaCheck, one.guarded);
        std::string open;
        for (const auto& [row, col] : {std::pair{5, 5}, {20, 3}, {20, 14}, {28, 9}, {0, 0}})
            open += grid.cells.at(static_cast<std::size_t>(row * grid.NumCols() + col)) ? '1' : '0';
        EXPECT_EQ(open, one.open);
    }
}

TEST_F(Playing, APlayerWhoJoinsLateSeesTheFallenTowers) {
    // The changes are handed to Enter instead of being arranged afterwards, so the board must work
    // out the score from the state it finds: two losses of side 1 and one of side 0.
    ASSERT_NO_FATAL_FAILURE(Enter("Ranked2vs2", {"health 1 left 0", "health 1 hero 0", "health 0 right 0", "skip 3"}));
    EXPECT_EQ(window->board->PlayerScore(), 2);
    EXPECT_EQ(window->board->OpponantScore(), 1);
}

TEST_F(Playing, AStarThatSetsOffWhileAnotherIsCountedIsCountedToo) {
    ASSERT_NO_FATAL_FAILURE(Enter("Training"));
    MatchBoard& board = *window->board;
    board.ScorePlayerFrom({540, 1200}, false);
    // The first star has raised the target but may still be counting up, so the second must add to
    // the target and not to the number on display.
    ASSERT_TRUE(FramesUntil([&] { return board.playerScore->GetTargetValue() == 1; }));
    board.ScorePlayerFrom({540, 1200}, false);
    Pass(2);
    EXPECT_EQ(board.PlayerScore(), 2);
}

TEST_F(Playing, ThePartnersGhostIsSeenOnHisCell) {
    ASSERT_NO_FATAL_FAILURE(Enter("Ranked2vs2"));
    Hold("heron", 10);
    Drag(0, {3.5f, 4.5f});
    // The partner's message uses the cell of the player's own ghost, so the screen position to
    // expect is known.
    const GridCell cell = window->Placer(0)->GetGridPosition();
    InputSynchronizationMessage message{.selectedSlot = 2};
    message.placers[2] = {1, cell.col, cell.row};
    MatchManager::onTeamMessage()(message.Encode());
    Pass(0.1);
    // The player's own placer is active as well; the partner's was added last.
    const auto* ghost = dynamic_cast<CardPlacer*>(InGamePlacer::ActivePlacers().back().Get());
    ASSERT_TRUE(ghost);
    EXPECT_LT((Utilities::GetScreenPosition(ghost->collSurface->Object()) - OnScreen({3.5f, 4.5f})).Length(), 2);
    EXPECT_TRUE(window->teammateWidget->deck[2]->Selected());

    window->teammateWidget->SetCardsData({});
    MatchManager::onTeamMessage()(message.Encode());
    EXPECT_EQ(InGamePlacer::ActivePlacers().size(), 1u) << "a slot without a card has none";
}

TEST_F(Playing, TheJoystickLeadsTheHeroUnlessACardIsSelected) {
    ASSERT_NO_FATAL_FAILURE(Enter("Training"));
    window->SetHeroControlScheme(EHeroControlScheme::joystick);
    Pass(0.1);
    Vec2 told;
    const Subscription telling = window->onDirectHeroMovement.Connect([&](Vec2 value) { told = value; });
    const Vec2 knob = Utilities::GetScreenPosition(window->onScreenStick->Object());
    // Pushes the stick with a second finger, so that the first can hold a card meanwhile. The
    // value is read before the release, which must bring it back to zero.
    const auto push = [&](Vec2 way) {
        const Finger thumb{2};
        thumb.Press(knob);
        thumb.Move(knob + way / 2);
        thumb.Move(knob + way);
        const Vec2 held = told;
        thumb.Release(knob + way);
        EXPECT_EQ(told, Vec2());
        return held;
    };
    // The push is 500 long, so (-300, 400) becomes the direction (-0.6, 0.8).
    EXPECT_LT((push({-300, 400}) - Vec2{-0.6f, 0.8f}).Length(), 0.01f);
    Drag(0, {3.5f, 4.5f});
    EXPECT_EQ(push({-300, 400}), Vec2());
}

}  // namespace
}  // namespace Korrund
