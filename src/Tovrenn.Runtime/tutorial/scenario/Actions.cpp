// The scenario's immediate actions, and its dialogs. They are only used by name in scene files.
#include "Engine/Drawing/Renderer.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchPlayer.h"
#include "Tovrenn.Runtime/tutorial/hints/DialogStep.h"
#include "Tovrenn.Runtime/tutorial/match/FakeMatchManager.h"
#include "Tovrenn.Runtime/tutorial/scenario/CardNames.h"

namespace Korrund {

ENUM(PlayerTeam, TeamA, TeamB)  // the player's team, the opponent's team

namespace {

// Sets all three switches on every run, so one that the scene file leaves out is turned off, not
// kept. With only showCards given as true, the cards appear but the hero can't be controlled.
class MakeInteractableAction : public IFakeMatchAction {
public:
    bool interactable = false, showCards = false, heroControl = false;

    void Execute(FakeMatchManager& manager) override {
        manager.ControlEnabled = heroControl;
        manager.SetShowCards(showCards);
        manager.SetInteractive(interactable);
    }
};

class MoveObjectAction : public IFakeMatchAction {
public:
    Vec3 targetPosition;
    Ref<SceneObject> objectToMove;

    void Execute(FakeMatchManager&) override {
        if (objectToMove) objectToMove->Place().SetPosition(targetPosition);
    }
};

class PlayCardAction : public IFakeMatchAction {
public:
    PlayerTeam team = PlayerTeam::TeamA;
    CardName cardId;
    int level = 1;                  // counted from 1; 0: the default level of the card's rarity
    Ref<SpriteRenderer> spriteRdr;  // marks the position while the scene is being edited
    bool seek = true, isCameraTarget = false;

    // Hides the marker, which is of use only while editing. The position itself comes from Here(),
    // so the marker may be missing.
    void Created() {
        if (spriteRdr) spriteRdr->SetEnabled(false);
    }
    void Execute(FakeMatchManager& manager) override {
        FakeMatch& match = *manager.Match();
        // Levels are passed counted from 0, so level 3 becomes 2. The 0 of the scene file becomes
        // -1, which asks for the default level, so it must not be clamped as in SpawnUnitAction.
        auto units = match.PlayCard(cardId.id, Here(), match.Side(team == PlayerTeam::TeamB), seek, level - 1);
        if (isCameraTarget) manager.SetCameraTarget(std::move(units));
    }
};

class SpawnUnitAction : public IFakeMatchAction {
public:
    PlayerTeam team = PlayerTeam::TeamA;
    UnitName entityId;
    unsigned level = 1;  // counted from 1
    int health = 0;      // 0: that of its level
    RarityMode rarity = RarityMode::Common;
    bool seek = true, isControllable = false, isCameraTarget = false, isHero = false, invulnerable = false;
    AreaType unlockAreaOnKill = AreaType::Null;

    void Execute(FakeMatchManager& manager) override {
        const bool enemy = team == PlayerTeam::TeamB;
        // The manager can replace the hero by another one, for either team. Units without isHero
        // keep the id of the scene file.
        const EntityId id = isHero && IsSet(manager.OverrideHeroId) ? manager.OverrideHeroId : entityId.id;
        // Must be set before spawning: the hero's view may be created at once and shows his badge.
        if (isHero && manager.OverrideMasteryLevel)
            manager.Match()->Side(enemy).data.masteryLvl = *manager.OverrideMasteryLevel;
        // Level 5 is passed as 4, and levels 0 and 1 both as 0. Without std::max, the unsigned 0 -
        // 1 would wrap round to a huge number.
        MatchEntity* entity =
            manager.CreateAndSpawnUnit(id, Here(), enemy, static_cast<int>(rarity), std::max(level, 1u) - 1);
        if (!entity) return;
        entity->preventDie = invulnerable;
        // Both values change together, so that the unit starts at full health: 500 gives 500 of
        // 500. Zero or less keeps the health of its level.
        if (health > 0) entity->attr.health = entity->attr.maxhealth = health;
        if (isControllable) manager.SetControlledEntity(*entity);
        // A unit that the player controls mustn't look for targets by itself, so isControllable
        // overrules seek.
        if (isControllable || !seek) manager.Match()->SetSeekTarget(*entity, false);
        if (unlockAreaOnKill != AreaType::Null) manager.SetAreaTarget(unlockAreaOnKill, *entity);
        if (isHero) enemy ? manager.SetVictoryTarget(*entity) : manager.SetDefeatTarget(*entity);
        if (isCameraTarget) manager.SetCameraTarget({entity});
    }
};

// Shows a speech bubble over the player's hero or over his opponent's.
class SayAction : public IFakeMatchAction {
public:
    std::string textLocId;
    bool controlledEntity = true;

    void Execute(FakeMatchManager& manager) override {
        // The speaker is looked up when the action runs, so the unit must have become the
        // controlled entity, or the win target, by then.
        manager.Say(controlledEntity ? manager.ControlledEntity() : manager.WinTarget(), textLocId);
    }
};

class SetMatchRunningAction : public IFakeMatchAction {
public:
    bool running = true;
    void Execute(FakeMatchManager& manager) override { running ? manager.Resume() : manager.Pause(); }
};

class TooltipAction : public IFakeMatchAction {
public:
    std::string id;
    void Execute(FakeMatchManager& manager) override { manager.ShowTooltip(id); }
};

class WinAction : public IFakeMatchAction {
public:
    void Execute(FakeMatchManager& manager) override { manager.Win(); }
};

// One step of the FtueDialogAction in its parent.
class DialogLine : public Component {
public:
    DialogStep step;
};

// The match is paused during the dialog.
class FtueDialogAction : public IFakeMatchAction {
public:
    Ref<IFakeMatchAction> nextAction;

    // Only opens the dialog; the rest happens in the callback. Actions that follow in the same
    // trigger don't wait for it, so whatever must come after the dialog belongs in nextAction.
    void Execute(FakeMatchManager& manager) override {
        std::vector<DialogStep> dialogs;
        for (const DialogLine* line : Object().GetAllInChildren<DialogLine>()) dialogs.push_back(line->step);
        // Remembers both switches, so that the dialog gives back what it found: if the player had
        // no control before, he gets none afterwards.
        const bool hadControl = std::exchange(manager.ControlEnabled, false), wasInteractive = manager.Interactive();
        manager.Pause();
        // The callback copies nextAction instead of capturing the action itself, but it holds the
        // manager by reference, so the manager must outlive the dialog.
        manager.ShowDialog(std::move(dialogs), [&manager, hadControl, wasInteractive, next = nextAction] {
            manager.Resume();
            manager.ControlEnabled = hadControl;
            manager.SetInteractive(wasInteractive);
            // Comes last, so that the next action finds the match running and its own changes to
            // the switches aren't overwritten by the restored ones.
            if (next) next->Execute(manager);
        });
    }
};

ELEMENT(MakeInteractableAction)
    .Value("interactable", &MakeInteractableAction::interactable)
    .Value("showCards", &MakeInteractableAction::showCards)
    .Value("heroControl", &MakeInteractableAction::heroControl);
ELEMENT(MoveObjectAction)
    .Value("targetPosition", &MoveObjectAction::targetPosition)
    .Value("objectToMove", &MoveObjectAction::objectToMove);
ELEMENT(PlayCardAction)
    .Value("team", &PlayCardAction::team)
    .Value("cardId", &PlayCardAction::cardId)
    .Value("level", &PlayCardAction::level)
    .Value("spriteRdr", &PlayCardAction::spriteRdr)
    .Value("seek", &PlayCardAction::seek)
    .Value("isCameraTarget", &PlayCardAction::isCameraTarget);
ELEMENT(SpawnUnitAction)
    .Value("team", &SpawnUnitAction::team)
    .Value("entityId", &SpawnUnitAction::entityId)
    .Value("level", &SpawnUnitAction::level)
    .Value("health", &SpawnUnitAction::health)
    .Value("rarity", &SpawnUnitAction::rarity)
    .Value("seek", &SpawnUnitAction::seek)
    .Value("isControllable", &SpawnUnitAction::isControllable)
    .Value("isCameraTarget", &SpawnUnitAction::isCameraTarget)
    .Value("isHero", &SpawnUnitAction::isHero)
    .Value("invulnerable", &SpawnUnitAction::invulnerable)
    .Value("unlockAreaOnKill", &SpawnUnitAction::unlockAreaOnKill);
ELEMENT(SayAction).Value("textLocId", &SayAction::textLocId).Value("controlledEntity", &SayAction::controlledEntity);
ELEMENT(SetMatchRunningAction).Value("running", &SetMatchRunningAction::running);
// Scene files write this field as tooltip, not as id.
ELEMENT(TooltipAction).Value("tooltip", &TooltipAction::id);
ELEMENT(WinAction);
// The ids of the sentences are separated by whitespace: "a b" gives two. Reading screenPos also
// sets setPosition, so that even the point 0, 0 differs from no point given.
ELEMENT(DialogLine)
    .Value("sentences", [](DialogLine& line, const std::string& ids) { line.step.sentences = WordsOf(ids); })
    .Value("character", [](DialogLine& line, const std::string& id) { line.step.character = id; })
    .Value("dialogType", [](DialogLine& line, EFTUEDialogType type) { line.step.dialogType = type; })
    .Value("screenPos",
           [](DialogLine& line, Vec2 point) { line.step.screenPos = point, line.step.setPosition = true; });
ELEMENT(FtueDialogAction).Value("nextAction", &FtueDialogAction::nextAction);

}  // namespace
}  // namespace Korrund
