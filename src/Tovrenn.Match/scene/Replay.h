#pragma once

#include <string>

namespace Korrund {

// A recorded match in place of the library's: its records go through MatchManager again, by the game's clock, so the
// time scale is the replay's speed.
class Replay {
public:
    // Plays at once up to where the match has its players, and from then on frame by frame. False, with nothing left of
    // it, when the file doesn't get so far.
    static bool PlayReplay(const std::string& path);
    static bool IsReplaying();  // the file isn't used up
    static void StopReplay();   // what has been played stays; the time scale is 1 again
    static void Abandon();      // nothing stays, if there is one
};

}  // namespace Korrund
