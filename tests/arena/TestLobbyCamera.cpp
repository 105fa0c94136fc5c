/*
 * Checks the motion of scenery objects by placing one, adding a motion component, running frames
 * and comparing positions or axes in the world. Device tilt comes from Platform::Facts(), which
 * the tests overwrite and the fixture resets together with the engine.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "Engine/Engine.h"
#include "Engine/Platform.h"
#include "Engine/Scenes.h"
#include "Engine/Vectors.h"
#include "Tovrenn.Match/arena/field/LobbyCamera.h"
#include "Tovrenn.Match/arena/field/SceneMotion.h"

namespace Korrund {
namespace {

class LobbyScenery : public testing::Test {
protected:
    ~LobbyScenery() override {
        Engine::Reset();
        Platform::Reset();
    }
    static float Distance(Vec3 a, Vec3 b) { return (a - b).Length(); }

    SceneObject& object = Scenes::Current().AddObject("thing");
};

TEST_F(LobbyScenery, TheCameraTravelsInItsOwnPlaneWithThePagesAndTheTilt) {
    // The tilt counts from the attitude in which the device is held at the start, so this attitude
    // and the object's place are set before the camera is added.
    const Rotation held = Platform::Facts().attitude = Rotation::FromAngles({40, 10, 0});
    object.Place().SetPosition({5, 6, 7});
    object.Place().SetLocalRotation(Rotation::FromAngles({0, 180, 0}));
    auto& camera = object.Add<LobbyCamera>();
    // Completes the rotations below to unit length: 0.2 squared plus w squared is 1.
    const float w = std::sqrt(1 - 0.2f * 0.2f);
    const struct {
        float page;
        Rotation tilt;
        Vec3 place;
    } cases[] = {{0.5f, {}, {5, 6, 7}},
                 {0, {}, {55, 6, 7}},
                 {1, {}, {-45, 6, 7}},
                 {0.5f, {0, 0.2f, 0, w}, {4, 6, 7}},
                 {0.5f, {0.2f, 0, 0, w}, {5, 6.4f, 7}}};
    for (const auto& one : cases) {
        camera.SetHorizontalPosition(one.page);
        Platform::Facts().attitude = held * one.tilt;
        // A single frame has to reach the place, so there is no smoothing to wait for.
        Engine::Frame(0.02f);
        EXPECT_LT(Distance(object.Place().Position(), one.place), 0.01f) << one.place.x;
    }
    camera.RestoreDefault();
    EXPECT_LT(Distance(object.Place().Position(), {5, 6, 7}), 0.01f);
}

TEST_F(LobbyScenery, WhatFacesTheCameraDoesNotTurnWithItsParent) {
    object.Add<RotateOverTime>().rotation = {0, 90, 0};
    SceneObject& sign = object.AddChild("sign");
    sign.Add<FaceCamera>();
    // 50 frames of 0.02 make one second, a quarter turn, which takes the z axis of the parent to
    // x. One frame turns it by 1.8 degrees, or about 0.03, so the tolerance allows for one frame
    // more or less.
    for (int frame = 0; frame < 50; frame++) Engine::Frame(0.02f);
    EXPECT_LT(Distance(object.Place().World().z, {1, 0, 0}), 0.05f);
    EXPECT_LT(Distance(sign.Place().World().z, {0, 0, 1}), 0.05f);
}

}  // namespace
}  // namespace Korrund
