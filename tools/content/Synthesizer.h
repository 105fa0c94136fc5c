#pragma once

#include <string>
#include <vector>

namespace Corvane {

constexpr int soundRate = 44100;  // frames per second

// An instrument that is struck, plucked or dripping. Its tones fade out independently.
struct Instrument {
    struct Tone {
        double ratio = 1;  // relative to the note's frequency
        double level = 1;
        double seconds = 1;  // duration at middle C; higher notes are shorter, lower ones longer
    };
    std::vector<Tone> tones;
    double attack = 0.002;  // seconds
    double bend = 0;        // semitones from which the tone slides to its pitch at the beginning
    // A short noise around a frequency, like a finger on wood.
    double noiseHertz = 0, noiseLevel = 0, noiseSeconds = 0.02;
};

struct Note {
    const Instrument* instrument = nullptr;
    double start = 0;  // seconds
    double pitch = 0;  // semitones above middle C
    double level = 1;
    double pan = 0;  // -1 is left, 1 is right
};

// The left and the right channel.
struct Sound {
    std::vector<float> left, right;
};

// With `loopSeconds`, the sound's end continues at its beginning, so that it can be repeated seamlessly. Without, it
// lasts until it is silent. `room`: amount of echo, 0 to 1.
Sound Play(const std::vector<Note>& notes, double room, double loopSeconds = 0);

}  // namespace Corvane
