#pragma once

#include <string>
#include <vector>

namespace Corvane {

constexpr int soundRate = 44100;  // frames a second

// How something sounds that is struck, plucked or drips: tones that ring out, each on its own.
struct Instrument {
    struct Tone {
        double ratio = 1;  // to the note's frequency
        double level = 1;
        double seconds = 1;  // until it is gone, at middle C; higher notes are shorter, lower ones longer
    };
    std::vector<Tone> tones;
    double attack = 0.002;  // seconds
    double bend = 0;        // semitones from which it slides to its note, at once
    // A breath of noise around a frequency: the finger on the wood.
    double noiseHertz = 0, noiseLevel = 0, noiseSeconds = 0.02;
};

struct Note {
    const Instrument* instrument = nullptr;
    double start = 0;  // seconds
    double pitch = 0;  // semitones above middle C
    double level = 1;
    double pan = 0;  // -1 left, 1 right
};

// Left and right.
struct Sound {
    std::vector<float> left, right;
};

// With `loopSeconds`, what rings on at the end sounds on at the beginning: the sound can be repeated without a seam.
// Without, it lasts until it is silent. `room` is how much of it comes back from the walls, 0 to 1.
Sound Play(const std::vector<Note>& notes, double room, double loopSeconds = 0);

}  // namespace Corvane
