#pragma once

#include <functional>
#include <optional>

#include "Corvane.Runtime/ui/pools/SimplePoolableUIMeshObject.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Curve.h"
#include "Engine/Drawing/Image.h"

namespace Korrund {

// The chest used by all screens. It can rest, attract attention, fly in and open. It is created by a ChestAssetLoader.
// Each kind of chest is one line in content/ui/chests; the animations are in animators/ChestWidget.xml.
//
// An animation that is requested while the chest is hidden starts when it is shown. Only the last request counts.
class ChestWidget : public SimplePoolableUIMeshObject {
public:
    // Point of the screen from which the chest jumps or drops. Default: straight above its place.
    std::optional<Vec2> sourcePos;
    // Curves over the time of a flight. heightCurve: height above the straight path, as a fraction of its length.
    // slideCurve: the covered part of the path.
    Curve heightCurve, slideCurve;

    Ref<SceneObject> chest;   // the part that flies
    Ref<SceneObject> openFx;  // the light of the open chest
    Ref<Image> closedImage, openImage;
    PARTS(chest, openFx, closedImage, openImage)

    void Idle();       // closed, without animation
    void Highlight();  // closed, with an animation that invites the player to open it
    void Drop();       // falls into its place and bounces
    void Bump();       // shakes the chest when an item comes out, in addition to any other animation
    void Jump(std::function<void()> callback = {});  // `callback` is called when the chest has landed
    void Open(std::function<void()> callback = {});  // `callback` is called when the lid is open

    void OpenLid();
    void CloseLid();
    void SyncSourcePos();        // moves the chest to sourcePos
    void SetColor(Color color);  // lasts until the chest returns to its pool

    // Called by its animator.
    void OnJumping();
    void OnJumpCompleted();
    void OnFlightEnded();  // also called when another animation interrupts the flight
    void OnOpened();
    MESSAGES(SyncSourcePos, OnJumpCompleted, OpenLid, CloseLid, OnOpened)

    void Update();

protected:
    void OnDeactivate() override;

private:
    Animator& Motions() const { return *Object().Get<Animator>(); }
    void Fire(int trigger);
    void PlaceChest(Vec2 position);

    std::function<void()> jumpCallback_, openCallback_;
    Vec2 localSrcPos_;
    std::optional<int> delayTrigger_;
};

}  // namespace Korrund
