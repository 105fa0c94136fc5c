#pragma once

#include <string>

namespace Korrund {

// Plays a recorded match instead of the library's: its records go through MatchManager again, timed by the game's
// clock, so the time scale is the replay's speed.
class Replay {
public:
    // Plays at once up to the point at which the match has its players, and from then on frame by frame. Returns false,
    // after cleaning up, when the file doesn't get so far.
    static bool PlayReplay(const std::string& path);
    static bool IsReplaying();  // true while the file has records left
    static void StopReplay();   // keeps the match as it stands, and resets the time scale
    static void Abandon();      // removes a replayed match, if there is one
};

}  // namespace Korrund
