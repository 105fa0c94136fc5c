/*
 * Turns objects in LateUpdate, either by a steady spin or by setting a fixed world direction again
 * each frame.
 */
#include "Tovrenn.Match/arena/field/SceneMotion.h"

#include "Engine/Camera.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Vectors.h"

namespace Korrund {

ELEMENT(RotateOverTime).Value("rotation", &RotateOverTime::rotation);
ELEMENT(FaceCamera);

void SetForward(SceneObject& object, Vec3 direction) {
    const Rotation parent = object.Parent() ? object.Parent()->Place().WorldRotation() : Rotation();
    // The parent's inverse cancels its rotation, so the result in the world is the wanted
    // direction however the parent is turned.
    object.Place().SetLocalRotation(Inverse(parent) * LookRotation(direction));
}

void RotateOverTime::LateUpdate() {
    Transform& place = Object().Place();
    place.SetLocalRotation(place.LocalRotation() * Rotation::FromAngles(rotation * Clock::DeltaTime()));
}

void FaceCamera::Created() {
    const Corvane::Camera* camera = Corvane::Camera::Seeing(Object());
    // Without a camera, the object keeps the direction that it has itself at creation.
    axis_ = (camera ? camera->Object() : Object()).Place().World().z;
}

}  // namespace Korrund
