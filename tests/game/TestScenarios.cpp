/*
 * Plays matches that are scripted in XML or in scene files, and checks what a player would notice:
 * hands, tooltips, movement, scores and hints. The fixture keeps a viewer in the persistent scene;
 * Start builds a script into a scene, listens to its tooltips and returns when the fight is on.
 * From there Pass and Within move the game's clock by running frames, and the tests read the
 * match, its entities or the text gathered in `told`. Many scripts hold a trigger at matchTime 99
 * that isn't reached: while a trigger is left, a side without units hasn't lost.
 */
#include <gtest/gtest.h>

#include <thread>

#include "Corvane.Runtime/foundation/Localisation.h"
#include "Corvane.Runtime/rendering/grid/SimpleGridArea.h"
#include "Corvane.Runtime/ui/pools/SimplePoolableParticle.h"
#include "Engine/Camera.h"
#include "Engine/Engine.h"
#include "Engine/Input/Input.h"
#include "Engine/Loom.h"
#include "Engine/SceneFile/SceneDocuments.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Content/ContentPools.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Runtime/tutorial/hints/FtueDialogs.h"
#include "Tovrenn.Runtime/tutorial/hints/FtueMatchView.h"
#include "Tovrenn.Runtime/tutorial/hints/UIHighlighter.h"
#include "Tovrenn.Runtime/tutorial/match/TutorialManager.h"
#include "Tovrenn.Runtime/tutorial/sandbox/ExecuteIterator.h"
#include "Tovrenn.Runtime/ui/MatchPreview.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Files.h"
#include "game/SceneViewer.h"

namespace Korrund {
namespace {

// Scenes that run a match, with the game's own content.
class Scenarios : public testing::Test {
protected:
    Scenarios() {
        EXPECT_TRUE(Within(1, [&] { return viewer.IsReady(); }));
    }
    ~Scenarios() override {
        ContentInstancier::Reset();
        Engine::Reset();
        MatchGame::SetViewsOnScreen(nullptr);
        MatchManager::Reset();
        Localisation::Reset();
        StaticDataManager::Reset();
    }

    // The condition is asked before the first frame, so one that already holds costs no time. The
    // limit counts the game's clock, not real time: a wait of 1 second is some 25 frames of 0.04.
    // While background work is open, frames have no length, so slow loading doesn't use up the
    // limit.
    [[nodiscard]] static bool Within(double seconds, const std::function<bool()>& reached) {
        for (const double end = Clock::Time() + seconds; !reached();) {
            if (Clock::Time() > end) return false;
            Loom::WorkCount() > 0 ? (Engine::Frame(0), std::this_thread::yield()) : Engine::Frame(0.04f);
        }
        return true;
    }
    static void Pass(double seconds) {
        EXPECT_FALSE(Within(seconds, [] { return false; }));
    }
    static SceneObject& Build(Scene& scene, const std::string& xml) {
        SceneObject& root = scene.AddObject("made");
        // Keeps the object inactive until the recipe has added its parts, so that they wake
        // together in a finished tree. If the recipe throws, the object stays in the scene,
        // inactive.
        root.SetActive(false);
        SceneFiles::RecipeOf(SceneDocument::Parse("made.xml", xml))(root);
        root.SetActive(true);
        return root;
    }
    // `told` collects the ids of the scene's tooltips.
    FakeMatchManager& Start(const std::string& xml) {
        // The root element of the script has to be FakeMatchManager or a type derived from it,
        // such as TutorialManager. No frame runs before the listener below is connected, so the
        // tooltips of the first moment are heard too.
        FakeMatchManager& manager = *Build(viewer.Show("moonpool"), xml).Get<FakeMatchManager>();
        manager.ViewManager = &viewer.Views();
        listening = manager.onTooltip.Connect([this](const std::string& id) { told += id; });
        EXPECT_TRUE(Within(2, [&] { return manager.IsFighting() && manager.Match()->matchTime() > 0; }));
        return manager;
    }
    static std::string HandOf(const FakeMatchManager& manager) {
        std::string hand;
        for (const auto& card : manager.Deck()) hand += card->assetId + " ";
        return hand;
    }

    SceneViewer& viewer = Scenes::Persistent().AddObject("viewer").Add<SceneViewer>("replay");
    std::string told;
    Subscription listening;
};

TEST_F(Scenarios, CardsCostEnergyAndComeRound) {
    FakeMatchManager& manager = Start(R"(<FakeMatchManager playerDeck="frog tea duck boar cloudburst crow"
        startingCommandPts="6.5" commandPtsPerSec="0"><MatchTimeTrigger matchTime="99"/></FakeMatchManager>)");
    EXPECT_EQ(manager.OnPlayCard(0, {}).result, SpawnCardResult::success);
    EXPECT_EQ(manager.OnPlayCard(1, {}).result, SpawnCardResult::success);
    // Four cards can be played and the fifth is the next to come. Playing frog from slot 0 brings
    // cloudburst there and crow up as the next; playing tea from slot 1 brings crow there and
    // frog, which has gone to the end of the queue, up as the next.
    EXPECT_EQ(HandOf(manager), "cloudburst crow duck boar frog ");
    const CardPlay dear = manager.OnPlayCard(3, {});
    EXPECT_EQ(dear.result, SpawnCardResult::soonEnoughEnergy);
    EXPECT_NEAR(dear.delay, 1.6f, 1e-5);
    EXPECT_EQ(manager.OnAutoPlaceCard(0).result, SpawnCardResult::invalidPosition);  // a spell needs an enemy
    for (const int slot : {-1, 5}) EXPECT_EQ(manager.OnPlayCard(slot, {}).result, SpawnCardResult::invalidSlot);

    FakeDeck deck(manager.playerDeck);  // cards that are in the hand aren't drawn again
    // Slot 0 gets cloudburst, crow, frog and cloudburst again, with crow as the next, while tea,
    // duck and boar stay in the other slots and out of the draw.
    for (int i = 0; i < 4; i++) deck.Replace(0);
    EXPECT_EQ(deck.At(0)->assetId + " " + deck.At(4)->assetId, "cloudburst crow");
}

TEST_F(Scenarios, TriggersFireNewestFirstAndRepeatAsTold) {
    FakeMatchManager& manager = Start(R"(<FakeMatchManager>
        <MatchTimeTrigger><TooltipAction tooltip="a"/><Friend cardId="hedgehog" position="0 0 2"/></MatchTimeTrigger>
        <MatchTimeTrigger><TooltipAction tooltip="b"/></MatchTimeTrigger>
        <MatchRepeatTimeTrigger time="7" maxExecution="2"><TooltipAction tooltip="+"/><Foe cardId="puffcap"/></MatchRepeatTimeTrigger>
        <EntityDeadTrigger entityId="puffcap" enemy="true" repeat="true"><TooltipAction tooltip="-"/></EntityDeadTrigger>
        <EntityDeadTrigger entityId="puffcap"><TooltipAction tooltip="own"/></EntityDeadTrigger>
        <NoEntityOfTypeTrigger entityId="crow"><TooltipAction tooltip="unasked"/></NoEntityOfTypeTrigger>
        </FakeMatchManager>)");
    Pass(30);
    // b comes before a although its trigger is later in the script. The repeating trigger runs at
    // 7 and 14 and then stops at its two executions; each time its puffcap dies before the next
    // event. The trigger without `enemy` ignores the foe's death, and a missing crow that was
    // never there sets nothing off.
    EXPECT_EQ(told, "ba+-+-");
    EXPECT_TRUE(manager.IsFighting());  // triggers are left, so the team without units hasn't lost yet
}

TEST_F(Scenarios, NothingOutlivesItsMatch) {
    FakeMatchManager& manager = Start(R"(<TutorialManager><Scenario>
        <MatchTimeTrigger>
          <Foe cardId="frog"/>
          <SequenceAction><DelayedAction delay="3" action="late"/></SequenceAction>
        </MatchTimeTrigger>
        <MatchTimeTrigger matchTime="1">
          <FtueDialogAction nextAction="late"><PlopSays sentences="training00_walk"/></FtueDialogAction>
        </MatchTimeTrigger>
        <EntityDeadTrigger entityId="frog" enemy="true"><TooltipAction tooltip="dead"/></EntityDeadTrigger>
        <TooltipAction name="late" tooltip="late"/></Scenario></TutorialManager>)");
    // By now the delayed action still has some time to wait and the dialog of matchTime 1 has
    // stopped the match, so both are open when the manager is disabled.
    Pass(2);
    ASSERT_FALSE(manager.IsRunning());
    manager.SetEnabled(false);
    Pass(15);
    EXPECT_EQ(Scenes::FindComponent<FtueDialogs>(), nullptr);

    const Subscription states = manager.onStateChanged.Connect([this](auto state) { told += EnumName(state); });
    manager.SetEnabled(true);
    ASSERT_TRUE(Within(1, [&] { return manager.Match()->matchTime() > 0.2f; }));
    EXPECT_EQ(told, "InitializationRunning");
    // This is the frog of the new run, which the first trigger has put in again; a single `dead`
    // shows that the triggers of the first run are gone.
    manager.Match()->Kill(*manager.Match()->entities().front());
    Pass(0.2);
    EXPECT_EQ(told, "InitializationRunningdead");
}

TEST_F(Scenarios, BothHeroesFallingIsALossAndAListenerMayUnloadTheScene) {
    const Ref<FakeMatchManager> manager = &Start(R"(<TutorialManager><MatchTimeTrigger>
        <SpawnUnitAction entityId="Vevoriro" isControllable="true" isHero="true" position="0 0 9"/>
        <SpawnUnitAction entityId="commando" team="TeamB" isHero="true" position="0 0 -9"/>
        </MatchTimeTrigger></TutorialManager>)");
    // Runs inside the manager's own signal and takes away the scene that holds the manager. The
    // result is read first, as the manager may be gone after the unloading.
    const Subscription states = manager->onStateChanged.Connect([&](EFakeMatchState) {
        const FakeMatchResult result = manager->GetMatchResult();
        told = std::to_string(result.playerScore) + ":" + std::to_string(result.opponantScore);
        Scenes::Unload(manager->Object().OwnScene());
    });
    // Both targets fall with no frame between them, the one that would win first, and the outcome
    // is still 0:3.
    manager->Match()->Kill(*manager->WinTarget());
    manager->Match()->Kill(*manager->DefeatTarget());
    Pass(1);
    EXPECT_EQ(told, "0:3");
    EXPECT_FALSE(manager);
    EXPECT_EQ(MatchGame::Instance(), nullptr);
}

TEST_F(Scenarios, TheHeroEntersAnAreaByJoystickAndTheCameraFollowsHim) {
    FakeMatchManager& manager = Start(R"(<FakeMatchManager heroControlScheme="joystick">
        <MoveTarget name="flag"/>
        <MatchTimeTrigger>
          <SpawnUnitAction entityId="Vevoriro" isControllable="true" isCameraTarget="true"/>
        </MatchTimeTrigger>
        <AreaTrigger add="SimpleGridArea" min="-5.5 0 -1.5" max="-3.5 0 1.5">
          <TooltipAction tooltip="there"/><MoveObjectAction objectToMove="flag" targetPosition="1 2 3"/>
        </AreaTrigger><MatchTimeTrigger matchTime="99"/></FakeMatchManager>)");
    const MatchEntity& hero = *manager.ControlledEntity();
    Pass(2);
    EXPECT_EQ(told, "");
    // The condition pushes the stick each time it is asked, so before each frame, as a held thumb
    // does. The hero comes from the side of greater x: a push of 1 to the right takes him to
    // smaller x.
    ASSERT_TRUE(Within(5, [&] {
        Scenes::FindComponent<MatchWindow>()->onDirectHeroMovement({1, 0});
        return told == "there";
    }));
    EXPECT_NEAR(hero.pos.x, -3.1, 0.11);  // the edge of the first cell
    EXPECT_EQ(manager.Object().FindBelow("flag")->Place().Position(), (Vec3{1, 2, 3}));
    Pass(8);
    EXPECT_NEAR(Camera::Main()->Object().Place().Position().x, hero.pos.x, 0.05);
}

TEST_F(Scenarios, ATrainingTakesTapsOnlyWhenAndWhereItAllowsThem) {
    auto& manager = dynamic_cast<TutorialManager&>(Start(R"(<TutorialManager>
        <SimpleGridArea min="2 0 2" max="6 0 8"/>
        <MatchTimeTrigger><SpawnUnitAction entityId="Vevoriro" isControllable="true" position="0 0 5"/></MatchTimeTrigger>
        <MatchTimeTrigger matchTime="99"/></TutorialManager>)"));
    // Taps the screen where the point (x, 0, 5) appears, and gives the hero 6 seconds to get
    // there. He starts at x 0, so an ignored tap to 4 or -3 leaves him farther than 1 from the
    // goal.
    const auto walksTo = [&](float x) {
        const Vec3 point = Camera::Main()->WorldToScreenPoint({x, 0, 5});
        Scenes::FindComponent<MatchWindow>()->onClickBattleField({point.x, point.y});
        Pass(6);
        return std::abs(manager.ControlledEntity()->pos.x - x) < 1;  // the hero stops when his body touches the point
    };
    Pass(2);
    EXPECT_FALSE(walksTo(4));
    manager.ControlEnabled = true;
    manager.SetPlayableArea(manager.Object().GetInChildren<SimpleGridArea>());
    EXPECT_FALSE(walksTo(-3));
    EXPECT_TRUE(walksTo(4));
    manager.ClearPlayArea();
    EXPECT_TRUE(walksTo(-3));
}

TEST_F(Scenarios, ATapIsAWayToGoUnlessItHitsWhatTheHeroCanAttack) {
    FakeMatchManager& manager = Start(R"(<FakeMatchManager>
        <MatchTimeTrigger><SpawnUnitAction entityId="commando" isControllable="true" position="0 0 9"/></MatchTimeTrigger>
        <MatchTimeTrigger matchTime="0.1"><Foe cardId="heron" position="3 0 -2"/><Foe cardId="crow" position="-3 0 -2"/></MatchTimeTrigger>
        <MatchTimeTrigger matchTime="99"/></FakeMatchManager>)");
    Pass(0.5);
    const MatchEntity& hero = *manager.ControlledEntity();
    const auto orderAt = [&](const MatchEntity& foe, Vec2 beside) {
        const Vec2 point = MatchEntityScene::Of(&foe)->ScreenRect().Center() + beside;
        // y is turned over, as the tap counts it from the opposite edge: on a screen 1000 high,
        // 300 becomes 700.
        Scenes::FindComponent<MatchWindow>()->onClickBattleField(
            {point.x, static_cast<float>(Screen::Height()) - point.y});
        return hero.titanAttr->state;
    };
    const MatchEntity &heron = *manager.Match()->entities().at(1), &flying = *manager.Match()->entities().at(2);
    // On a screen 1080 wide a finger is 30, so a tap 15 beside the heron's edge still hits it and
    // one 60 beside it is a place to walk to.
    const float reach = MatchEntityScene::Of(&heron)->ScreenRect().width / 2, finger = Screen::Width() / 36.0f;
    EXPECT_EQ(orderAt(heron, {}), MatchTitanAttributes::Attacks);
    EXPECT_EQ(orderAt(flying, {}), MatchTitanAttributes::Walks);
    EXPECT_EQ(orderAt(heron, {reach + finger / 2, 0}), MatchTitanAttributes::Attacks);
    EXPECT_EQ(orderAt(heron, {reach + finger * 2, 0}), MatchTitanAttributes::Walks);
}

// Damage to an area also hits units that can't be attacked, so these have more health than any attack takes.
TEST_F(Scenarios, ATotemOutlastsTheBlowsThatFallBesideIt) {
    FakeMatchManager& manager = Start(R"(<FakeMatchManager><MatchTimeTrigger>
        <Friend cardId="willow" position="0.5 0 0"/><Friend cardId="shoebill"/><Foe cardId="hedgehog" position="0 0 -2"/>
        </MatchTimeTrigger><MatchTimeTrigger matchTime="99"/></FakeMatchManager>)");
    const MatchEntity& willow = *manager.Match()->entities().at(0);
    EXPECT_TRUE(Within(25, [&] { return willow.IsDead(); }));
    EXPECT_GT(willow.DeathTime(), 17);
}

TEST_F(Scenarios, AnUnknownNameIsAMistakeInItsLine) {
    for (const char* element : {"<Foe cardId='toad'/>", "<SpawnUnitAction entityId='cloudburst'/>"}) try {
            Build(Scenes::Current(), std::string("<Object>\n") + element + "</Object>");
            ADD_FAILURE() << element;
        } catch (const Error& error) {
            EXPECT_TRUE(std::string(error.what()).starts_with("made.xml:2: ")) << error.what();
        }
}

// --- previews

TEST_F(Scenarios, EveryPreviewPlaysAllItsScenariosAndStartsOver) {
    int previews = 0;
    for (const auto& file : std::filesystem::directory_iterator(ProgramFolder() / "content/scenes/previews")) {
        auto& manager = *viewer.Show(file.path().stem()).FindComponent<FakeMatchManager>();
        int loaded = 0;
        listening = manager.onScenarioLoaded.Connect([&](const std::string&) { loaded++; });
        // The first load counts as 1, so 2 means that the first scenario has ended. With three
        // scenarios the loop waits for 2, 3 and 4, and the fourth load is the first scenario
        // again.
        for (std::size_t next = 2; next < manager.Object().GetAllInChildren<Scenario>().size() + 2; next++) {
            const double start = Clock::Time();
            EXPECT_TRUE(Within(25, [&] { return std::cmp_equal(loaded, next); })) << file << " doesn't end";
            EXPECT_GT(Clock::Time() - start, 4.5) << file << " is over before anything is seen";
        }
        previews++;
    }
    EXPECT_GT(previews, 0);
}

TEST_F(Scenarios, APreviewKeepsToItsSceneAndGivesWayToAnOnlineMatch) {
    auto& preview =
        *Build(viewer.Show("moonpool"), "<Object add='Canvas'><PreviewWindow/></Object>").GetInChildren<MatchPreview>();
    const Camera* arena = Camera::Main();
    for (const char* name : {"frog", "owl", "boar"}) {
        // The frog has half a second to load; owl and boar follow with no frame between them, so
        // the owl's loading is overtaken at once.
        preview.SetPreview(ContentLoader(), name);
        if (name[0] == 'f') Pass(0.5);
    }
    ASSERT_TRUE(Within(1, [] { return Scenes::Find("boar"); }));
    EXPECT_FALSE(Scenes::Find("frog") || Scenes::Find("owl"));
    auto& manager = *Scenes::Find("boar")->FindComponent<FakeMatchManager>();
    manager.ViewManager = &viewer.Views();
    Pass(1);
    const SceneObject& boar = MatchEntityScene::Of(manager.Match()->entities().at(0))->Object();
    EXPECT_EQ(Camera::Main(), arena);
    EXPECT_FALSE(arena->Sees(boar));
    EXPECT_TRUE(Camera::Seeing(boar)->Sees(boar));
    EXPECT_FALSE(Camera::Seeing(boar)->Sees(arena->Object()));

    // The preview has to yield while another match is the instance. Switching it off and on
    // mustn't free that match or start a new one of its own.
    const MatchGame* online = &MatchGame::CreateMatchInstance({});
    Pass(30);
    preview.SetEnabled(false), preview.SetEnabled(true);
    EXPECT_EQ(manager.Match(), nullptr);
    EXPECT_EQ(MatchGame::Instance(), online);
    MatchGame::FreeInstance();
    EXPECT_TRUE(Within(1, [&] { return manager.IsFighting(); }));
}

TEST_F(Scenarios, TheLotusShowsEachDropThatItMakes) {
    auto& manager = *viewer.Show("lotus").FindComponent<FakeMatchManager>();
    const auto showsDew = [&] {
        const auto* drop = Scenes::FindComponent<SimplePoolableParticle>();
        return drop && drop->Activated();
    };
    for (const double due : {10.0, 19.0}) {
        ASSERT_TRUE(Within(7, showsDew));
        EXPECT_NEAR(manager.Match()->matchTime(), due, 0.4);
        // The drop has to vanish first, or the next round would find it again.
        EXPECT_TRUE(Within(3, [&] { return !showsDew(); }));
    }
}

// --- the sandbox

TEST_F(Scenarios, TheSandboxDeploysForTheOtherSideWhileAltIsHeld) {
    const SceneObject& figures = *viewer.Show("sandbox").FindComponent<MatchEntityScene>()->Object().Parent();
    // Press and release get a frame or two each, so that they count as separate steps. The keys
    // are held for the press alone.
    const auto click = [](Vec3 place, bool shift, bool alt) {
        const Vec3 point = Camera::Main()->WorldToScreenPoint(place);
        Input::Feed({.kind = InputEvent::Kind::Press, .point = {point.x, point.y}, .shift = shift, .alt = alt});
        Pass(0.05);
        Input::Feed({.kind = InputEvent::Kind::Release, .point = {point.x, point.y}});
        Pass(0.05);
    };
    const auto ducksOf = [](bool enemy) {
        return std::ranges::count_if(FakeMatch::Instance()->entities(), [=](const MatchEntity* entity) {
            return entity->data.assetId == "duck" && entity->player->IsEnemy() == enemy;
        });
    };
    Pass(0.2);
    for (std::size_t i = 0; i < figures.ChildCount(); i++)  // also figures with a single skill or none
        click(figures.Child(i).Place().Position(), true, false);
    const auto before = ducksOf(true);
    click({0, 0, 20}, false, true);
    EXPECT_TRUE(Within(3, [&] { return ducksOf(true) == before + 4; }));
    EXPECT_EQ(ducksOf(false), 0);
    click({0, 0, 20}, false, false);
    EXPECT_TRUE(Within(3, [&] { return ducksOf(false) > 0; }));
}

// --- hints

TEST_F(Scenarios, TheFingerStandsAboveItsTargetAndOutlivesIt) {
    Scene& scene = viewer.Show("UIHighlighter");
    auto& guide = *scene.FindComponent<UIHighlighter>();
    SceneObject& button = Build(scene, R"(<Object add="Canvas" sortingOrder="30">
        <Object add="Canvas OffsetSortingOrder" offset="2" left="300" bottom="400" width="100" height="60"/></Object>)")
                              .Child(0);
    guide.Highlight(button);
    Pass(0.1);
    // The button lies at 30 + 2 = 32, and the finger goes 6 above it.
    EXPECT_EQ(guide.finger->Order(), 38);
    EXPECT_NEAR((guide.GetFingerPosition() - Vec2{350, 430}).Length(), 0, 0.5);
    button.Destroy();
    Pass(0.1);
    EXPECT_FALSE(guide.IsPointing() || guide.finger->IsActive());
}

TEST_F(Scenarios, FogSettlesAndAMarkGoesWithItsEntity) {
    FakeMatchManager& manager = Start(R"(<TutorialManager><MatchTimeTrigger><Foe cardId="boar"/></MatchTimeTrigger>
        <MatchTimeTrigger matchTime="99"/></TutorialManager>)");
    auto& hints = *Scenes::FindComponent<FtueMatchView>();
    hints.SetFogTo(0);
    for (int frame = 1; frame <= 21; frame++) {
        Engine::Frame(0.01f);
        // After 20 frames of 0.01 seconds the fog doesn't have its full height yet and after 21 it
        // does, so it takes a little over 0.2 seconds.
        EXPECT_EQ(hints.fog->Place().GetRect().height == hints.Object().Place().GetRect().height, frame == 21) << frame;
    }
    MatchEntity& boar = *manager.Match()->entities().at(0);
    const SimplePoolableObject& mark = hints.HighlightEntity(boar);
    EXPECT_TRUE(mark.Activated());
    boar.attr.health = 0;
    // Writing the health tells nobody; this call does, and the mark goes without waiting for a
    // frame.
    boar.AttributesChanged();
    EXPECT_FALSE(mark.Activated());
}

// Waits, runs itself once more if asked to, and adds 1 at the end. With `nests` the inner run adds
// the first 1 and the outer the second, so 2 needs both waits to be passed. `count` has to outlive
// the routine.
Routine Count(int* count, bool nests) {
    co_await Seconds(100);
    if (nests) co_await Count(count, false);
    ++*count;
}

TEST_F(Scenarios, ARoutineCanBeRunToItsEndAtOnce) {
    int count = 0;
    ExecuteIterator(viewer, Count(&count, true));
    EXPECT_EQ(count, 2);
}

}  // namespace
}  // namespace Korrund
