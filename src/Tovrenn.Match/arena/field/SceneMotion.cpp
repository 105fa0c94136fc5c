#include "Tovrenn.Match/arena/field/SceneMotion.h"

#include "Engine/Camera.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/Element.h"
#include "Engine/Vectors.h"

namespace Korrund {

using Corvane::Rotation;

ELEMENT(RotateOverTime).Value("rotation", &RotateOverTime::rotation);
ELEMENT(FaceCamera);

void SetForward(Corvane::SceneObject& object, Corvane::Vec3 direction) {
    const Rotation parent = object.Parent() ? object.Parent()->Place().WorldRotation() : Rotation();
    object.Place().SetLocalRotation(Inverse(parent) * Corvane::LookRotation(direction));
}

void RotateOverTime::LateUpdate() {
    Corvane::Transform& place = Object().Place();
    place.SetLocalRotation(place.LocalRotation() * Rotation::FromAngles(rotation * Corvane::Clock::DeltaTime()));
}

void FaceCamera::Created() {
    const Corvane::Camera* camera = Corvane::Camera::Seeing(Object());
    axis_ = (camera ? camera->Object() : Object()).Place().World().z;
}

}  // namespace Korrund
