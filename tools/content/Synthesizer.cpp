/*
 * Computes sounds from notes by adding decaying sine waves and filtered noise into two channels.
 * Each note is mixed into the same buffer, which has a fixed length for a loop and grows as needed
 * otherwise. Echo is added once to the finished mix, and a sound that doesn't loop is then
 * trimmed. The random numbers start from a fixed seed and run on from note to note, so equal input
 * in equal order gives the same result.
 */
#include "content/Synthesizer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <random>

namespace Corvane {
namespace {

constexpr double middleC = 261.63;
constexpr double silence = 0.0005;
constexpr double bendSeconds = 0.03;

double Hertz(double pitch) {
    return middleC * std::exp2(pitch / 12);
}

// The factor for each frame that reduces a sound to a thousandth in this time.
double FadePerFrame(double seconds) {
    // Multiplied once per frame, the factor reaches 0.001 after seconds * soundRate frames. For
    // one second it is about 0.99984.
    return std::pow(0.001, 1 / (seconds * soundRate));
}

// An echo for one channel: four delay lines side by side feed back into themselves, and two more
// in a row spread their sum into denser echoes. It keeps its state between calls, so the frames
// have to be passed in order.
class Room {
public:
    // `offset`: difference of the echoes between the two ears, in frames.
    explicit Room(std::size_t offset) {
        // No common factors, because the echoes would otherwise form a tone.
        constexpr std::array echoFrames{1409u, 1571u, 1693u, 1847u};
        constexpr std::array blurFrames{241u, 613u};
        for (std::size_t i = 0; i < echoes_.size(); i++) echoes_[i].frames.resize(echoFrames[i] + offset);
        for (std::size_t i = 0; i < blurs_.size(); i++) blurs_[i].frames.resize(blurFrames[i] + offset);
    }

    float Answer(float input) {
        float sum = 0;
        for (Line& echo : echoes_) {
            // This is the oldest frame of the line, written one full round ago. It is read first
            // and then overwritten with the new one; for 1409 frames, the echo returns after 32
            // milliseconds.
            float& frame = echo.Next();
            sum += frame;
            echo.soft = frame * 0.7f + echo.soft * 0.3f;  // walls absorb high tones faster
            // Feeding back less than the whole makes the echoes die out.
            frame = input + echo.soft * 0.8f;
        }
        for (Line& blur : blurs_) {
            float& frame = blur.Next();
            const float old = frame;
            frame = sum + old * 0.5f;
            sum = old - sum;
        }
        return sum * 0.25f;
    }

private:
    struct Line {
        std::vector<float> frames;
        std::size_t at = 0;
        float soft = 0;
        float& Next() { return frames[at = (at + 1) % frames.size()]; }
    };
    std::array<Line, 4> echoes_;
    std::array<Line, 2> blurs_;
};

class Player {
public:
    explicit Player(double loopSeconds) : loops_(loopSeconds > 0) {
        if (loops_) Resize(static_cast<std::size_t>(std::lround(loopSeconds * soundRate)));
    }

    void Play(const Note& note) {
        const Instrument& instrument = *note.instrument;
        // The duration falls with the root of the frequency: an octave higher lasts 0.71 times as
        // long, an octave lower 1.41 times.
        const double hertz = Hertz(note.pitch), length = std::sqrt(middleC / hertz);
        for (const Instrument::Tone& tone : instrument.tones) {
            // Frequencies above half the frame rate would fold back as wrong tones. The limit of
            // 17640 hertz keeps a distance from that.
            if (hertz * tone.ratio > soundRate * 0.4) continue;
            double phase = 0, bend = instrument.bend;
            // A thousandth in three times bendSeconds means a tenth after bendSeconds, as 0.1
            // cubed is 0.001.
            const double unbend = FadePerFrame(bendSeconds * 3);
            Ring(note, tone.level, tone.seconds * length, [&] {
                const double step = hertz * tone.ratio * (bend ? std::exp2(bend / 12) : 1) / soundRate;
                bend = std::abs(bend) > 0.01 ? bend * unbend : 0;
                // The phase is summed up instead of computed from the time, so a changing
                // frequency causes no jumps in the wave.
                phase += step;
                return std::sin(phase * 2 * std::numbers::pi);
            });
        }
        if (instrument.noiseLevel > 0) {
            // Filters white noise through a resonance.
            const double turn = 2 * std::numbers::pi * instrument.noiseHertz / soundRate, narrow = 0.9;
            // The last two results feed back into the next one, which favours frequencies near
            // noiseHertz. Unlike a tone, the noise has the same duration at every pitch.
            double last = 0, before = 0;
            Ring(note, instrument.noiseLevel, instrument.noiseSeconds, [&] {
                const double next =
                    noise_(dice_) * (1 - narrow) + 2 * narrow * std::cos(turn) * last - narrow * narrow * before;
                before = last;
                return last = next;
            });
        }
    }

    Sound Finish(double room) {
        // Makes space for the echoes, which go on after the last note. Trim removes what stays
        // silent.
        if (!loops_) Resize(sound_.left.size() + static_cast<std::size_t>(room > 0 ? soundRate * 0.6 : 0));
        Furnish(sound_.left, room, 0);
        Furnish(sound_.right, room, 31);
        if (!loops_) Trim();
        // Moves the sound out, so a Player can finish only once.
        return std::move(sound_);
    }

private:
    template <class Wave>
    void Ring(const Note& note, double loudness, double seconds, Wave wave) {
        double level = loudness * note.level;
        const double fade = FadePerFrame(seconds), attack = note.instrument->attack * soundRate;
        // The squares of both factors add up to 1, which keeps the power equal at each position:
        // 0.71 on both sides in the middle, 1 and 0 at the far right.
        const auto right = static_cast<float>(std::sqrt((1 + note.pan) / 2));
        const auto left = static_cast<float>(std::sqrt((1 - note.pan) / 2));
        auto at = static_cast<std::size_t>(std::lround(note.start * soundRate));
        // Goes on during the attack even if the level is already below silence, so a short tone
        // still rises fully. `wave` has state and is called exactly once per frame.
        for (double frame = 0; frame < attack || level > silence; frame++, at++, level *= fade) {
            // In a loop, what goes beyond the end is added at the beginning. Otherwise the buffer
            // grows by a tenth of a second more than needed, so that not each frame resizes it.
            if (loops_)
                at %= sound_.left.size();
            else if (at >= sound_.left.size())
                Resize(at + soundRate / 10);
            const double rise = frame < attack ? 0.5 - 0.5 * std::cos(std::numbers::pi * frame / attack) : 1;
            const auto value = static_cast<float>(wave() * level * rise);
            sound_.left[at] += value * left;
            sound_.right[at] += value * right;
        }
    }

    // Keeps both channels equally long. New frames are zero, which Ring needs, as it adds to them.
    void Resize(std::size_t frames) {
        sound_.left.resize(frames);
        sound_.right.resize(frames);
    }

    void Furnish(std::vector<float>& side, double share, std::size_t offset) const {
        if (share <= 0) return;
        // For a loop, a first pass only fills the room with echoes and discards its answers; the
        // second pass then mixes them in.
        Room room(offset);
        if (loops_)
            for (const float frame : side) room.Answer(frame);  // a loop begins with the echoes of its end
        for (float& frame : side) frame += room.Answer(frame) * static_cast<float>(share);
    }

    // Cuts off the silent end, and fades it out to avoid a click.
    void Trim() {
        std::size_t end = sound_.left.size();
        const auto heard = [&](std::size_t i) {
            return std::max(std::abs(sound_.left[i]), std::abs(sound_.right[i])) > silence * 4;
        };
        while (end > 0 && !heard(end - 1)) end--;
        Resize(end);
        // The fade covers 20 milliseconds, or the whole sound if it is shorter. The last frame
        // becomes 0. For an empty sound the loop doesn't run, so nothing is divided by zero.
        const std::size_t fading = std::min<std::size_t>(end, soundRate / 50);
        for (std::size_t i = 0; i < fading; i++) {
            const float share = static_cast<float>(i) / static_cast<float>(fading);
            sound_.left[end - 1 - i] *= share;
            sound_.right[end - 1 - i] *= share;
        }
    }

    const bool loops_;
    Sound sound_;
    std::minstd_rand dice_{1};
    std::uniform_real_distribution<double> noise_{-1, 1};
};

}  // namespace

Sound Play(const std::vector<Note>& notes, double room, double loopSeconds) {
    Player player(loopSeconds);
    for (const Note& note : notes) player.Play(note);
    return player.Finish(room);
}

}  // namespace Corvane
