/*
 * Feeds touch events to the engine's input and runs a frame of 0.02 s after each, so that the
 * engine has processed the event when the call returns.
 */
#pragma once

#include "Engine/Engine.h"
#include "Engine/Input/Input.h"

// Simulates a finger on the screen. Each step takes one frame.
struct Finger {
    using Vec2 = Corvane::Vec2;
    using Kind = Corvane::InputEvent::Kind;
    int id = 1;

    void Press(Vec2 point) const { Do(Kind::Press, point); }
    void Move(Vec2 point) const { Do(Kind::Move, point); }
    void Release(Vec2 point) const { Do(Kind::Release, point); }
    // Takes two frames, so press and release never share one.
    void Tap(Vec2 point) const {
        Press(point);
        Release(point);
    }

private:
    void Do(Kind kind, Vec2 point) const {
        Corvane::Input::Feed({.kind = kind, .pointer = id, .point = point});
        Corvane::Engine::Frame(0.02f);
    }
};
