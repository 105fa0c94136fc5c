/*
 * Implements small scene components that load a scene, move or turn their object each frame, or
 * show the version, and registers them as scene elements.
 */
#include "Tovrenn.Runtime/core/SceneScripts.h"

#include "Corvane.Runtime/foundation/System.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Scenes.h"
#include "Engine/Text/Label.h"
#include "Tovrenn.Interop/DllUtil.h"

namespace Korrund {

void ChangeScene::GoToScene(std::string name) {
    Scenes::Load(name, LoadMode::Replace);
}

void MoveItem::Update() {
    const Vec3 from = Object().Place().Position();
    Object().Place().SetPosition({from.x + speed.x * Clock::DeltaTime(), from.y + speed.y * Clock::DeltaTime(), 0});
}

void Rotate::Update() {
    // Unit scale and no offset leave a pure rotation matrix, whose axes can be read back below.
    const auto axes = [](Rotation rotation) { return Place({}, rotation, {1, 1, 1}); };
    // Scaled by the frame time: 90 degrees a second over 0.02 seconds turns 1.8 degrees.
    const auto turn = Rotation::FromAngles(rotationSpeed * Clock::DeltaTime());
    const Matrix turned = axes(Object().Place().LocalRotation()) * axes(turn);
    Object().Place().SetLocalRotation(Rotation::FromAxes(turned.x, turned.y, turned.z));
}

void SetVersion::Update() {
    const std::string& version = DllUtil::VersionStr();
    if (version.empty()) return;
    if (auto* label = Object().Get<Label>()) label->SetPlainText(version + " (" + System::GetBuildNumber() + ")");
    // Reached only once the version is known, even if there is no label; it ends the polling.
    SetEnabled(false);
}

ELEMENT(ChangeScene);
ELEMENT(MoveItem).Value("speed", &MoveItem::speed);
ELEMENT(Rotate).Value("rotationSpeed", &Rotate::rotationSpeed);
ELEMENT(SetVersion);

}  // namespace Korrund
