/*
 * Reads a folder of XML files into instruments and sounds, and resolves musical notation into
 * notes with a start in seconds and a pitch in semitones. One reader goes through all files,
 * instruments.xml first, because a part can only use an instrument that has been read before it.
 * For each sound the reader first sets tempo, chords and transposition, and then expands the parts
 * with them. Notes point into the map of instruments, so they are only valid as long as the
 * SoundRecipes that own this map.
 */
#include "content/SoundRecipes.h"

#include <algorithm>
#include <pugixml.hpp>
#include <random>

#include "base/Error.h"
#include "content/Blanks.h"

namespace Corvane {
namespace {

constexpr int beatsInBar = 4;

// std::stod reports text without a number as invalid_argument and a number beyond double as
// out_of_range. Both derive from logic_error, so both become an Error here.
double Number(std::string_view text) {
    try {
        return std::stod(std::string(text));
    } catch (const std::logic_error&) {
        throw Error("\"" + std::string(text) + "\" is no number");
    }
}

// Gives at least one part: empty text yields one empty string, and "a:" yields "a" and "". After
// the last part, `at` becomes text.size() + 1, which ends the loop.
std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (std::size_t at = 0; at <= text.size(); at = std::min(text.find(separator, at), text.size()) + 1)
        parts.emplace_back(text.substr(at, text.find(separator, at) - at));
    return parts;
}

// Removes a note such as "F#" from the text, and returns its semitones above C.
int TakeLetter(std::string_view& text) {
    constexpr int semitones[] = {9, 11, 0, 2, 4, 5, 7};  // from A to G
    if (text.empty() || text[0] < 'A' || text[0] > 'G') throw Error("\"" + std::string(text) + "\" is no note");
    int pitch = semitones[text[0] - 'A'];
    text.remove_prefix(1);
    if (text.starts_with('#')) pitch++;
    if (text.starts_with('b')) pitch--;
    // The sign is removed only after both tests, so that at most one is taken. "Cb" gives -1, the
    // B below, without wrapping to 11.
    if (text.starts_with('#') || text.starts_with('b')) text.remove_prefix(1);
    return pitch;
}

// The n-th tone of a chord, counted upwards from its root: for "Dm", 1 is D, 2 is F, 3 is A, and 4 is D again.
double ChordTone(std::string_view chord, int number) {
    const int root = TakeLetter(chord);
    const int third = chord == "m" ? 3 : chord.empty() ? 4 : throw Error("a chord is major or minor (m)");
    const int tones[] = {0, third, 7};
    // Each group of three numbers climbs an octave. For "Am" and 5, the root is 9, (5 - 1) % 3
    // picks the third, 3, and (5 - 1) / 3 adds one octave: 9 + 3 + 12 = 24.
    return root + tones[(number - 1) % 3] + 12 * ((number - 1) / 3);
}

Instrument ReadInstrument(pugi::xml_node node) {
    Instrument instrument;
    for (const std::string& tone : Words(node.attribute("tones").value())) {
        const auto parts = Split(tone, ':');
        if (parts.size() != 3) throw Error("write ratio:level:seconds for a tone");
        instrument.tones.push_back({Number(parts[0]), Number(parts[1]), Number(parts[2])});
    }
    instrument.attack = node.attribute("attack").as_double(instrument.attack);
    instrument.bend = node.attribute("bend").as_double();
    // Without this attribute the noise level stays 0, and the synthesizer then skips the noise.
    if (const pugi::xml_attribute noise = node.attribute("noise")) {
        const auto parts = Split(noise.value(), ':');
        if (parts.size() != 3) throw Error("write hertz:level:seconds for noise");
        instrument.noiseHertz = Number(parts[0]);
        instrument.noiseLevel = Number(parts[1]);
        instrument.noiseSeconds = Number(parts[2]);
    }
    return instrument;
}

// Beat, transposition, chords and dice belong to the sound being read. ReadSound sets them before
// it calls ReadPart, which relies on them together with Pitch.
class SoundReader {
public:
    explicit SoundReader(SoundRecipes& recipes) : recipes_(recipes) {}

    void Read(pugi::xml_node node) {
        const std::string_view kind = node.name();
        if (kind == "instrument") {
            // A repeated name overwrites the instrument in its place in the map, so notes that
            // already point to it change too.
            recipes_.instruments[node.attribute("name").value()] = ReadInstrument(node);
        } else if (kind == "effect" || kind == "music") {
            ReadSound(node);
        } else if (node.type() == pugi::node_element) {
            throw Error("<" + std::string(kind) + "> is no instrument, effect or music");
        }
    }

private:
    void ReadSound(pugi::xml_node node) {
        // `like` names a sibling in the same file, from which this sound takes missing attributes
        // and all parts. This goes one level deep: a `like` of that sibling is not followed.
        // Without a match the node is null, and the defaults apply.
        const pugi::xml_node like = node.parent().find_child_by_attribute("name", node.attribute("like").value());
        const auto say = [&](const char* name) {
            return node.attribute(name) ? node.attribute(name) : like.attribute(name);
        };
        SoundRecipe& sound = recipes_.sounds.emplace_back();
        sound.name = node.attribute("name").value();
        // Starting anew for each sound keeps its random loudness independent of the sounds before
        // it. Otherwise, inserting one sound would alter all later ones.
        dice_.seed(1);
        sound.room = say("room").as_double();
        sound.volume = say("volume").as_double(1);
        sound.rounds = say("rounds").as_int(1);
        beat_ = 60 / say("tempo").as_double(60);
        // Read from the sound itself and not from `like`, so a variant has to state its own
        // transposition.
        raise_ = node.attribute("raise").as_double();
        chords_ = Words(say("chords").value());
        // Must be set before the parts are read, because ReadPart tells music from effects by it.
        // Eight chords at tempo 120 give 8 * 4 * 0.5 = 16 seconds.
        if (std::string_view(node.name()) == "music") sound.loopSeconds = BarCount() * beatsInBar * beat_;
        if (like)
            for (const pugi::xml_node part : like.children("play")) ReadPart(part, sound);
        for (const pugi::xml_node part : node.children("play")) ReadPart(part, sound);
    }

    int BarCount() const { return std::max(1, static_cast<int>(chords_.size())); }

    void ReadPart(pugi::xml_node node, SoundRecipe& sound) {
        // The address of the found instrument goes into the notes. A std::map doesn't move its
        // elements when others are added.
        const auto instrument = recipes_.instruments.find(node.attribute("instrument").value());
        if (instrument == recipes_.instruments.end())
            throw Error(sound.name + ": no instrument " + node.attribute("instrument").value());
        const std::vector<std::string> pattern = Words(node.attribute("notes").value());
        if (pattern.empty()) throw Error(sound.name + ": a part without notes");
        const double step = node.attribute("step").as_double(1);
        const double level = node.attribute("volume").as_double(1), pan = node.attribute("pan").as_double();
        const int octave = node.attribute("octave").as_int(4);

        // An effect plays its pattern once. In music, the end is replaced below, and the pattern
        // repeats until the last bar is full.
        double start = node.attribute("at").as_double(), end = start + step * static_cast<double>(pattern.size());
        if (sound.loopSeconds > 0) {
            const auto bars = Split(node.attribute("bars").as_string("1"), '-');
            // Bars count from 1 and the last is included: "3-4" covers beats 8 to 16. A single "3"
            // is both front and back, and covers 8 to 12.
            start += (Number(bars.front()) - 1) * beatsInBar;
            end = (node.attribute("bars") ? Number(bars.back()) : BarCount()) * beatsInBar;
        }
        std::uniform_real_distribution<double> human(0.85, 1);
        std::size_t next = 0;
        // The sum of many steps is rounded. Ten steps of 0.1 stay just below 1, and without the
        // margin an eleventh note would sound.
        for (double beat = start; beat < end - 0.001; beat += step) {
            // The position also advances for a rest, so "." takes up a step like a note.
            const std::string& together = pattern[next++ % pattern.size()];
            if (together == ".") continue;
            for (const std::string& one : Split(together, '+'))
                sound.notes.push_back(
                    {&instrument->second, beat * beat_, Pitch(one, beat, octave) + raise_, level * human(dice_), pan});
        }
    }

    // `note` is a note with its octave ("F#4"), or the number of a tone in the bar's chord.
    double Pitch(std::string_view note, double beat, int octave) const {
        if (note[0] >= '1' && note[0] <= '9') {
            if (chords_.empty()) throw Error("numbers are tones of chords, and there are none");
            // The small addition puts a beat such as 7.9999999 into the bar that begins at 8.
            // Chords start over when the beats go beyond the last one.
            const std::string& chord = chords_[static_cast<std::size_t>(beat / beatsInBar + 0.001) % chords_.size()];
            return ChordTone(chord, static_cast<int>(Number(note))) + 12 * (octave - 4);
        }
        // TakeLetter shortens `note`, so it has to run before Number reads the octave that
        // remains. "A3" gives 9 + 12 * (3 - 4) = -3. The part's `octave` only affects chord tones.
        const int letter = TakeLetter(note);
        return letter + 12 * (Number(note) - 4);
    }

    SoundRecipes& recipes_;
    std::minstd_rand dice_{1};
    double beat_ = 1, raise_ = 0;  // length of a beat in seconds, transposition in semitones
    std::vector<std::string> chords_;
};

}  // namespace

SoundRecipes ReadSoundRecipes(const std::filesystem::path& folder) {
    SoundRecipes recipes;
    SoundReader reader(recipes);
    std::vector<std::filesystem::path> files{folder / "instruments.xml"};  // first: all files use its instruments
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.path().extension() == ".xml" && entry.path() != files.front()) files.push_back(entry.path());
    // The order of a directory is unspecified; sorting makes the order of the sounds repeatable.
    // The first entry stays out of it, because it holds the instruments.
    std::sort(files.begin() + 1, files.end());
    for (const std::filesystem::path& file : files) {
        pugi::xml_document document;
        if (const auto read = document.load_file(file.c_str()); !read)
            throw Error(file.string() + ": " + read.description());
        try {
            for (const pugi::xml_node node : document.first_child().children()) reader.Read(node);
        } catch (const Error& error) {
            throw Error(file.string() + ": " + error.what());
        }
    }
    return recipes;
}

}  // namespace Corvane
