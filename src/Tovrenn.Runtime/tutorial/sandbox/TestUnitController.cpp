// A test field for developers, on which every unit can be controlled by hand: ./play --view sandbox.
#include <algorithm>

#include "Corvane.Runtime/foundation/IAssetLoader.h"
#include "Engine/DeveloperGui/Gui.h"
#include "Engine/Engine.h"
#include "Engine/Input/Input.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Content/ContentPools.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/model/MatchDeployment.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/match/hud/FieldTap.h"
#include "Tovrenn.Runtime/match/overlay/MatchUnitsView.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Owned.h"

namespace Korrund {

namespace {

constexpr const char* toolTip =
    "shift click: select   d: damage   k: kill   s: spawn   b: buff\n"
    "right click: move   left click: attack (alt: second skill)   space: stop all movement";
constexpr const char* buffTooltip =
    "b: burn   f: fury   h: heal   p: poison   r: rush   s: slow\nt: stun   i: invisible   c: charge   x: none";

// The letters must match buffTooltip. speedFactor multiplies the entity's speed: with the 5 of `c`
// a speed of 3 becomes 15, the other buffs leave it as it is.
constexpr struct {
    char key;
    const char* assetId;
    float speedFactor = 1;
} buffKeys[] = {{'b', "burn"}, {'f', "fury_buff"}, {'h', "heal_buff"}, {'p', "poison"},         {'r', "rush_buff"},
                {'s', "slow"}, {'t', "stun"},      {'i', "invisible"}, {'c', "hattori_rush", 5}};

std::string AssetIdOf(const SceneObject& object) {
    // Copies in a scene may carry a suffix: "Rifleman (2)" gives "Rifleman". A name without a
    // space or bracket is used whole.
    return object.Name().substr(0, object.Name().find_first_of(" ("));
}

Vec2 ClickPoint() {
    // A pointer that isn't over the ground gives the default Vec3 instead of no result, so callers
    // get a point in either case.
    const Vec3 point = FieldTap::GroundUnder(Input::Position()).value_or(Vec3());
    return {point.x, point.z};
}

// Stands for a deployment. The object's name is the deployment's name.
class TestDeployment : public Component {};

// Turns its child figures into entities of one team. Selected entities follow the keys and the mouse.
class TestUnitController : public Component {
public:
    Ref<SceneObject> figures;
    Ref<SceneObject> selectionMark;  // a prototype
    Ref<Label> status;               // shows the state of the selected entities
    PARTS(figures, selectionMark, status)

    bool disableControl = false, showUnitInfo = true;
    bool cameraFollowSelection = false;  // off by default: the target would move away while the mouse button is held

    void Started();
    void Update();
    void Destroyed();

private:
    // A figure and the mark that shows its selection. The mark is copied when the figure is
    // selected and must be destroyed when it is deselected.
    struct Selected {
        Ref<SceneObject> object, mark;
    };

    void ShowUnitInfos(const Scene& scene);
    void CreateEntity(MatchEntityScene& view);
    void ToggleSelection(Vec2 point);
    std::vector<MatchEntity*> SelectedEntities() const;
    void Command();
    void BuffCommand();
    void Respawn();
    void Move(Vec2 point);
    void Attack(Vec2 point, bool alternative);
    void ShowSelection();

    std::unique_ptr<FakeMatch> fakeMatch_;
    // The target of attacks by hand, moved to the mouse. It is created by fakeMatch_, so it must
    // not be used after that is reset.
    MatchEntity* dummyEntity_ = nullptr;
    std::vector<Selected> selection_;
    Owned<SceneOperation> operation_;
    Subscriptions subscriptions_;
    // buffMode_ sends the keys to BuffCommand until a buff is chosen or the mode is left.
    // isAttacking_ lasts from the click to the release of the button.
    bool buffMode_ = false, isAttacking_ = false;
};

void TestUnitController::Started() {
    Clock::SetTargetFrameRate(60);
    StaticDataManager::EnsureEditorInit();
    fakeMatch_ = std::make_unique<FakeMatch>(true, false, false, false);
    // The match and the scene for pools are set before the handler below is connected, because
    // that handler creates and spawns entities.
    MatchManager::Follow(fakeMatch_->Game());
    ContentPools::SetMatchScene(&Object().OwnScene());
    subscriptions_ += MatchEntityScene::onEntitySceneCreated().Connect([this](MatchEntityScene& view) {
        // Only figures without an entity get one here. Views elsewhere, such as the dummy's, are
        // left alone.
        if (!view.GetEntity() && view.Object().IsAtOrBelow(*figures)) CreateEntity(view);
    });
    subscriptions_ += Gui::Pass().Connect([this] {
        // The text grows with the screen: a width of 900 gives a height of 75 for the box and 20
        // for the letters.
        const auto width = static_cast<float>(Screen::Width());
        if (!disableControl) Gui::Text(buffMode_ ? buffTooltip : toolTip, {10, 0, width, width / 12}, {}, width / 45);
    });

    // Stands on the other side than the figures, which CreateEntity puts on Side(true), so that
    // they have an opponent to attack.
    dummyEntity_ = fakeMatch_->CreateEntity("Rifleman", fakeMatch_->Side(false));
    dummyEntity_->forcePosition = dummyEntity_->preventDie = true;
    dummyEntity_->SetSceneData(&Object().AddChild("DummyEntity").Add<MatchEntityScene>());

    if (!showUnitInfo) return;
    operation_ = ContentLoader().LoadSceneAsync("ui/windows/matchunitsview", "MatchUnitsView", true, 1);
    operation_->Then([this](const Ref<Scene>& scene) { ShowUnitInfos(*scene); });
    operation_->Run();
}

void TestUnitController::Destroyed() {
    // The handlers use the match, so they end before it is destroyed.
    subscriptions_.End();
    operation_ = nullptr;
    fakeMatch_.reset();
}

void TestUnitController::ShowUnitInfos(const Scene& scene) {
    const Ref<MatchUnitsView> view = scene.FindComponent<MatchUnitsView>();
    view->Open({});
    // Loading takes time, so entities may have spawned before the view was there. Later ones
    // arrive through the signals.
    for (MatchEntity* entity : fakeMatch_->entities()) view->ShowUnit(*entity);
    subscriptions_ += fakeMatch_->onEntitySpawn.Connect([view](MatchEntity& entity) {
        // The view belongs to a loaded scene and can be gone before the match is, hence the check
        // in both handlers.
        if (view) view->ShowUnit(entity);
    });
    subscriptions_ += fakeMatch_->onEntityRemoved.Connect([view](MatchEntity& entity) {
        if (view) view->RemoveUnit(entity);
    });
}

// The asset id may also be that of a hero's or tower's skin.
void TestUnitController::CreateEntity(MatchEntityScene& view) {
    MatchEntity* entity = fakeMatch_->CreateEntity(AssetIdOf(view.Object()), fakeMatch_->Side(true));
    // A name from which the match can't make an entity leaves the figure as it is. It can still be
    // selected, but commands pass it by.
    if (!entity) return;
    const Vec3 place = view.Object().Place().Position();
    // The world's z is the field's y: a figure at (2, 0, 7) starts at (2, 7).
    entity->SetTransform({place.x, place.z}, {0, 1}, false);
    view.Activate();
    // The scene is attached before Spawn, so that handlers of onEntitySpawn get an entity that
    // already has one.
    entity->SetSceneData(&view);
    fakeMatch_->Spawn(*entity);
}

// --- selection

void TestUnitController::ToggleSelection(Vec2 point) {
    SceneObject* nearest = nullptr;
    // Also the limit of a hit: with figures at distances of 1.5 and 0.8 the second is taken, and
    // one at exactly 2 counts as a miss.
    float least = 2;  // cells
    for (std::size_t i = 0; i < figures->ChildCount(); i++) {
        const Vec3 place = figures->Child(i).Place().Position();
        if (const float distance = (Vec2{place.x, place.z} - point).Length(); distance < least)
            nearest = &figures->Child(i), least = distance;
    }
    const auto isMeant = [&](const Selected& one) {
        return !nearest || one.object == nearest;
    };  // a miss deselects all
    // The marks have to be destroyed before the entries are erased, since only the entries refer
    // to them.
    for (const Selected& one : selection_)
        if (isMeant(one)) one.mark->Destroy();
    // If nothing was erased although a figure was hit, it wasn't selected yet and is added. A
    // click on a selected figure removes just that one.
    if (std::erase_if(selection_, isMeant) == 0 && nearest)
        selection_.push_back({nearest, &MakeCopy(*selectionMark, &Object())});
}

std::vector<MatchEntity*> TestUnitController::SelectedEntities() const {
    std::vector<MatchEntity*> entities;
    // Figures without a view or an entity are left out, so the result can be shorter than the
    // selection.
    for (const Selected& one : selection_)
        if (const auto* view = one.object->Get<MatchEntityScene>(); view && view->GetEntity())
            entities.push_back(view->GetEntity());
    return entities;
}

void TestUnitController::ShowSelection() {
    std::string text;
    for (const Selected& one : selection_) {
        one.mark->SetActive(true);
        one.mark->Place().SetPosition(one.object->Place().Position());
        text += (text.empty() ? "" : ";  ") + AssetIdOf(*one.object);
        const auto* view = one.object->Get<MatchEntityScene>();
        if (!view) continue;
        const MatchEntity* entity = view->GetEntity();
        if (!entity || entity->IsDead()) {
            text += " is dead";
            continue;
        }
        text += view->isMoving ? " walks" : entity->MainTarget() || entity->GetTarget(1) ? " attacks" : " stands";
        // Lists only buffs with id 0, the kind that BuffCommand adds. A figure's part may read
        // "Rifleman walks, burn".
        for (const MatchEntityBuff& buff : entity->attr.buffs)
            if (buff.staticId == 0) text += ", " + buff.assetId;
    }
    // This runs each frame, so the label is changed only when its text differs.
    if (text != status->Text()) status->SetPlainText(text);
}

// --- commands

void TestUnitController::Update() {
    if (disableControl || !fakeMatch_->HasGame()) return;
    // One of the two handlers runs per frame. The key b opens the buff mode and also means burn
    // there, so the press that opens the mode can't choose burn at the same time.
    buffMode_ ? BuffCommand() : Command();
    // Comes after the commands, so that this step of the match already includes them.
    fakeMatch_->Update(Clock::DeltaTime());
    ShowSelection();
}

void TestUnitController::Command() {
    // At most one command runs per frame, and the first that applies wins: with d and k pressed
    // together there is only damage.
    if (Input::KeyPressed(KeyOf('d'))) {
        for (MatchEntity* entity : SelectedEntities()) entity->TakeDamage(0, "", 1);
    } else if (Input::KeyPressed(KeyOf('k'))) {
        for (MatchEntity* entity : SelectedEntities()) fakeMatch_->Kill(*entity);
    } else if (Input::KeyPressed(KeyOf('s'))) {
        Respawn();
    } else if (Input::RightClicked()) {
        Move(ClickPoint());
    } else if (Input::WasPressed()) {
        // Shift selects, so it never starts an attack. Alt is passed on as the choice of the
        // second skill.
        Input::LastPress().shift ? ToggleSelection(ClickPoint()) : Attack(ClickPoint(), Input::LastPress().alt);
    } else if (isAttacking_ && !Input::IsPressed()) {
        isAttacking_ = false;
        for (MatchEntity* entity : SelectedEntities()) fakeMatch_->StopAttack(*entity);
    } else if (isAttacking_ && !cameraFollowSelection) {
        // Moves the target with the mouse while the button is held. This branch hides those below,
        // so space and b do nothing during such an attack.
        dummyEntity_->SetTransform(ClickPoint(), {0, 1}, true);
    } else if (Input::KeyPressed(KeyOf(' '))) {
        fakeMatch_->StopAllUnits();
    } else if (Input::KeyPressed(KeyOf('b'))) {
        buffMode_ = true;
    }
}

void TestUnitController::BuffCommand() {
    const auto* chosen =
        std::ranges::find_if(buffKeys, [](const auto& one) { return Input::KeyPressed(KeyOf(one.key)); });
    // `chosen` may be the end of the table and is read only after `clears` is ruled out. If x is
    // pressed together with a buff's key, x wins.
    const bool adds = chosen != std::end(buffKeys), clears = Input::KeyPressed(KeyOf('x'));
    // The mode ends with a buff, with x or with the back key. Other keys leave it on.
    buffMode_ = !adds && !clears && !Input::BackPressed();
    if (!adds && !clears) return;
    for (MatchEntity* entity : SelectedEntities()) {
        // These buffs have no id. Only one buff with the same id is shown, so the new one replaces the old one.
        std::erase_if(entity->attr.buffs, [&](const MatchEntityBuff& buff) { return clears || buff.staticId == 0; });
        entity->AttributesChanged();
        if (clears) continue;
        MatchEntityBuff& buff = entity->attr.buffs.emplace_back();
        buff.assetId = chosen->assetId;
        buff.startTime = fakeMatch_->matchTime();
        // The buff ends 5 after its start, in the match's own time: from 12 it lasts until 17.
        buff.endTime = buff.startTime + 5;
        entity->attr.speed *= chosen->speedFactor;
        entity->AttributesChanged();
    }
}

void TestUnitController::Respawn() {
    // All old entities are killed before new ones are made. The second loop goes through the
    // selection instead of the entities, so figures whose entity is already gone come back too.
    for (MatchEntity* entity : SelectedEntities()) {
        entity->HideScene(true);
        fakeMatch_->Kill(*entity);
    }
    for (const Selected& one : selection_)
        if (auto* view = one.object->Get<MatchEntityScene>()) {
            view->PutInPool();  // it may still be playing its death
            CreateEntity(*view);
        }
}

void TestUnitController::Move(Vec2 point) {
    for (MatchEntity* entity : SelectedEntities()) {
        fakeMatch_->StopAttack(*entity);
        const Vec2 way = point - entity->pos;
        // A click on the entity's own place has no direction, and dividing by its length would
        // fail. Otherwise the length becomes 1: a way of (3, 4) gives (0.6, 0.8).
        entity->dir = way.Length() < 0.00001f ? Vec2() : way / way.Length();
        fakeMatch_->Move(*entity, point, true);
    }
}

void TestUnitController::Attack(Vec2 point, bool alternative) {
    isAttacking_ = true;
    // The dummy is brought to the point first, so that the attacks start towards the click and not
    // towards its former place.
    dummyEntity_->SetTransform(point, {0, 1}, true);
    for (MatchEntity* entity : SelectedEntities()) fakeMatch_->Attack(*entity, *dummyEntity_, alternative ? 1 : 0);
    // Deployments are created at the point. Here `alternative` chooses the side instead of the
    // skill: a plain click gives them to the dummy's side, alt to that of the figures.
    for (const Selected& one : selection_)
        if (one.object->Get<TestDeployment>())
            if (auto* made = fakeMatch_->CreateDeployment(AssetIdOf(*one.object), point, fakeMatch_->Side(alternative)))
                made->ShowScene();
}

ELEMENT(TestDeployment);
ELEMENT(TestUnitController)
    .Value("disableControl", &TestUnitController::disableControl)
    .Value("showUnitInfo", &TestUnitController::showUnitInfo)
    .Value("cameraFollowSelection", &TestUnitController::cameraFollowSelection);

}  // namespace
}  // namespace Korrund
