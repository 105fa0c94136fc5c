#pragma once

#include <functional>
#include <optional>

#include "Corvane.Runtime/ui/pools/SimplePoolableUIMeshObject.h"
#include "Engine/Animation/Animator.h"
#include "Engine/Animation/Curve.h"
#include "Engine/Drawing/Image.h"

namespace Korrund {

// The chest of every screen: it rests, beckons, flies in and opens. A ChestAssetLoader brings it. Each kind is one line
// in content/ui/chests; how they move is in animators/ChestWidget.xml.
//
// A motion that is asked for while the chest is hidden starts when it is shown; of several, the last.
class ChestWidget : public Corvane::SimplePoolableUIMeshObject {
public:
    // The point of the screen from which it jumps or drops. Without one it comes from straight above.
    std::optional<Corvane::Vec2> sourcePos;
    // Over the time of a flight: how high above its straight way it is, as a part of that way; how far it has come.
    Corvane::Curve heightCurve, slideCurve;

    Corvane::Ref<Corvane::SceneObject> chest;   // what flies
    Corvane::Ref<Corvane::SceneObject> openFx;  // the light of the open chest
    Corvane::Ref<Corvane::Image> closedImage, openImage;
    PARTS(chest, openFx, closedImage, openImage)

    void Idle();                                     // shut and still
    void Highlight();                                // shut, and asks to be opened
    void Drop();                                     // falls into its place and bounces
    void Bump();                                     // a jolt, whatever else it does: something comes out
    void Jump(std::function<void()> callback = {});  // called when it is in its place
    void Open(std::function<void()> callback = {});  // called when the lid is up

    void OpenLid();
    void CloseLid();
    void SyncSourcePos();                 // puts it at sourcePos
    void SetColor(Corvane::Color color);  // until it goes back to its pool

    // From its animator.
    void OnJumping();
    void OnJumpCompleted();
    void OnFlightEnded();  // also when another motion cuts it short
    void OnOpened();
    MESSAGES(SyncSourcePos, OnJumpCompleted, OpenLid, CloseLid, OnOpened)

    void Update();

protected:
    void OnDeactivate() override;

private:
    Corvane::Animator& Motions() const { return *Object().Get<Corvane::Animator>(); }
    void Fire(int trigger);
    void PlaceChest(Corvane::Vec2 position);

    std::function<void()> jumpCallback_, openCallback_;
    Corvane::Vec2 localSrcPos_;
    std::optional<int> delayTrigger_;
};

}  // namespace Korrund
