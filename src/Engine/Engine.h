#pragma once

#include "base/Signal.h"

namespace Corvane {

// The frame loop. One frame does, in this order: actions that other threads have queued · input and pointer events ·
// first-frame hooks · updates · routines · animators · late updates · layout · notice before drawing · developer
// windows · drawing · end-of-frame routines · destruction of what was marked.
class Engine {
public:
    // `seconds` is the real time since the last frame; the game clock runs by it times the time scale.
    static void Frame(float seconds);
    // Sent when layout is done: the last chance to change what this frame shows.
    static Signal<>& BeforeDrawing();

    // Notices of the operating system, passed on to all components that handle them.
    static void Pause(bool paused);
    static void Focus(bool focused);
    static void Quit();  // asks the program to end after this frame
    static bool QuitRequested();
    // ignores Quit(), for tests that tap at random; the system can still end the program
    static void RefuseToQuit(bool refuses);

    // Destroys every scene and forgets all state.
    static void Reset();
};

// The game's clocks, in seconds.
class Clock {
public:
    static double Time();          // game time: stands while the time scale is 0
    static double RealTime();      // since the start of the program
    static float DeltaTime();      // game time since the last frame
    static float RealDeltaTime();  // real time since the last frame
    static int FrameCount();
    static float TimeScale();
    static void SetTimeScale(float scale);
    static int TargetFrameRate();  // frames per second that the program aims at
    static void SetTargetFrameRate(int framesPerSecond);
};

}  // namespace Corvane
