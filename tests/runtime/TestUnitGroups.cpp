/*
 * Watches how the overlay of a match merges, sizes and places the bars of units. The fixture
 * brings the game into a real match by console commands, takes the MatchUnitsView found there and
 * feeds it entities that the test owns. The tests then change health, place or owner directly on
 * these entities, let frames pass and read the outcome from the widgets. Tests about heroes and
 * towers clear the overlay first, so that the five grouped units do not stand in the way.
 */
#include "Engine/Drawing/Painter.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Runtime/match/hud/MatchWindow.h"
#include "Tovrenn.Runtime/match/overlay/MatchUnitsView.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

// Five units of one card in a match of their own, shown with the overlay of a real match.
class UnitGroups : public Journey {
protected:
    void SetUp() override {
        ASSERT_TRUE(Reach("lobby"));
        // Each command must leave the game in the match before the next one is given.
        for (const char* command : {"match start Training", "match rest", "match skip 7"})
            ASSERT_TRUE(DllUtil::ExecDevConsoleCmd(command) && Reach("match")) << command;
        ASSERT_TRUE(FramesUntil([] { return IsOpen<MatchUnitsView>(); }));
        view = Scenes::FindComponent<MatchUnitsView>();
        const auto owner = std::make_shared<MatchPlayer>();
        owner->Setup(match, 1, {});
        for (std::uint64_t i = 0; i < 5; i++) {
            MatchEntityData data;
            data.assetId = "frog", data.collisionVolume = 0.5f;
            MatchEntityAttributes attributes;
            // All five units have the same card, owner and health and are not moved, which is what
            // lets them start as one group.
            attributes.health = attributes.maxhealth = 1000;
            units.push_back(std::make_shared<MatchEntity>());
            units.back()->Setup(match, 10 + i, data, attributes);
            units.back()->player = owner;
            view->ShowUnit(*units.back());
        }
    }
    void TearDown() override {
        // The overlay may be missing, since TearDown also runs after a failed assertion in SetUp.
        // The infos are cleared here because the units they were made for are destroyed with the
        // fixture, right after this.
        if (view) view->ClearInfos();
    }
    // Counts the units whose own bar is visible. A group shows a single bar, so this is the number
    // of groups. The frame comes first because the overlay takes up changes of the entities only
    // while frames run.
    int Bars() {
        Engine::Frame(0.02f);
        return static_cast<int>(std::ranges::count_if(units, [&](const auto& unit) {
            const UnitInfo* info = view->InfoOf(*unit);
            return info && !info->Object().Get<UnitBar>()->IsHidden();
        }));
    }
    // The rectangle of a unit's widget, moved to where the widget lies in its parent, so that two
    // units can be compared. The unit must be shown already, as its info is dereferenced
    // unchecked.
    Rect Seen(const MatchEntity& entity) {
        const UnitInfo& info = *view->InfoOf(entity);
        const Vec3 place = info.Object().Place().LocalPosition();
        return info.Area().Moved({place.x, place.y});
    }

    MatchGame match;
    std::vector<std::shared_ptr<MatchEntity>> units;
    Ref<MatchUnitsView> view;
};

TEST_F(UnitGroups, ShareOneBarUntilTheyAreHurtDifferentlyOrPart) {
    EXPECT_EQ(Bars(), 1);
    units[0]->attr.health = 990;  // a difference of up to 2 % is ignored
    EXPECT_EQ(Bars(), 1);
    // 900 of 1000 is 10 % less than the others have, so this unit leaves the group.
    units[0]->attr.health = 900;
    EXPECT_EQ(Bars(), 2);
    // Units 1 and 2 go away together, units 3 and 4 stay: with the hurt unit 0 that makes three
    // bars.
    units[1]->pos = units[2]->pos = {9, 0};
    EXPECT_EQ(Bars(), 3) << "the hurt one, and two pairs";
}

TEST_F(UnitGroups, ABarIsAsLongAsTheHealthThatIsLeft) {
    const Color red{1, 0, 0};
    UnitBar& bar = view->Object().AddChild("bar").Add<UnitBar>();
    for (const float health : {1.0f, 0.5f}) {
        UnitBar::Look look;
        look.width = 60, look.side = red, look.health = health;
        bar.Show(look);
        Painting painting;
        Painter painter(painting);
        bar.Paint(painter);
        // Starts at the left end of a bar 60 wide around zero, so a bar without any red would
        // count as empty. Full health must reach 30, half health 0.
        float right = -30;
        for (const Painting::Piece& piece : painting.Pieces()) {
            const auto* corners = reinterpret_cast<const PictureVertex*>(painting.Vertices(piece));
            // Each quad has four corners. Only those in the colour of the side count, which leaves
            // out the other parts of the bar.
            for (const PictureVertex& corner : std::span(corners, static_cast<std::size_t>(4 * piece.quads)))
                if (corner.color == Pack(red)) right = std::max(right, corner.point.x);
        }
        EXPECT_NEAR(right, -30 + 60 * health, 1);
    }
}

TEST_F(UnitGroups, TheBarOfATowerIsClearOfAHeroBesideIt) {
    view->ClearInfos();
    MatchEntity &hero = *units[0], &tower = *units[1];
    // Owners are borrowed from the running match, because the test needs one player of each side.
    const std::vector<MatchEntity*> field = MatchGame::Instance()->Entities();
    const auto mine = std::ranges::find_if(field, [](const MatchEntity* entity) { return !entity->player->IsEnemy(); });
    const auto theirs =
        std::ranges::find_if(field, [](const MatchEntity* entity) { return entity->player->IsEnemy(); });
    ASSERT_TRUE(mine != field.end() && theirs != field.end());
    hero.player = (*mine)->player;
    view->ShowHero(hero);
    // Forty frames of 0.02 seconds give the widgets 0.8 seconds to come to rest before they are
    // measured.
    const auto settle = [&](float z) {
        hero.pos = {0, z};
        for (int frame = 0; frame < 40; frame++) Engine::Frame(0.02f);
    };
    tower.player = (*mine)->player;
    view->ShowTower(tower);
    for (const float inFront : {1.5f, 2.0f, 2.5f, 3.0f}) {
        settle(inFront);
        EXPECT_GE(Seen(tower).y, Seen(hero).Top() - 1) << inFront;
    }
    // The tower is taken out before its owner changes and then shown anew, so its widget is made
    // for the enemy's side.
    view->RemoveUnit(tower);
    tower.player = (*theirs)->player;
    view->ShowTower(tower);
    for (const float behind : {-0.5f, -1.0f, -2.0f}) {
        settle(behind);
        EXPECT_LE(Seen(tower).Top(), Seen(hero).y + 1) << behind;
    }
}

TEST_F(UnitGroups, TheBarsOfFightingHeroesStayApartAndBelowWhatStandsAtTheTop) {
    const SceneObject& watchers = *Scenes::FindComponent<MatchWindow>()->board->spectatorCount->Object().Parent();
    view->ClearInfos();
    for (const auto& hero : {units[0], units[1]}) view->ShowHero(*hero);
    for (const float z : {0.0f, -14.0f, -16.0f})
        for (int frame = 0; frame < 100; frame++) {
            // The heroes swap their order in depth with every frame, as fighting units do when
            // they push each other. Bars that were placed by that order alone would jump.
            const float jostle = frame % 2 ? 0.02f : -0.02f;
            units[0]->pos = {-0.5f, z + jostle}, units[1]->pos = {0.5f, z - jostle};
            Engine::Frame(0.02f);
            // The first 50 frames let the bars settle; the other 50 must each hold the limits.
            if (frame < 50) continue;
            const Rect first = Seen(*units[0]), second = Seen(*units[1]);
            ASSERT_LT(first.IntersectWith(second).height, 3) << z;
            // The lower edge of the spectator display, converted into the overlay's own
            // coordinates, since the two belong to different parents.
            const float foot = watchers.Place().RectSeenFrom(view->Object().Place().World().Inverse()).y;
            ASSERT_LE(std::max(first.Top(), second.Top()), foot) << z;
        }
}

TEST_F(UnitGroups, AWidgetThatIsUsedAgainBelongsToNoGroup) {
    EXPECT_EQ(Bars(), 1);
    for (std::size_t i = 0; i < 4; i++) {
        view->RemoveUnit(*units[i]);
        // Different life times keep the returning units from joining a group again. Four of them
        // and the untouched fifth give five bars; a widget that still remembered its old group
        // would stay hidden.
        units[i]->data.lifeTime = 1.0 + static_cast<double>(i);
        view->ShowUnit(*units[i]);
    }
    EXPECT_EQ(Bars(), 5);
}

}  // namespace
}  // namespace Korrund
