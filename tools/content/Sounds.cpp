/*
 * Renders sound recipes to Ogg files and brings the output folder in line with them. A digest of
 * each recipe is compared with the list left by the previous build, and only new or changed sounds
 * are synthesized, each in its own task. A rendered sound is brought to its level, repeated and
 * encoded in memory before it is written. The list is written after the sounds, so that it only
 * names finished ones. At the end, the JSON files are copied or joined, and whatever this run
 * didn't account for is deleted from the output folder.
 */
#include "content/Sounds.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <future>
#include <memory>
#include <set>

#include "Engine/Bundles/Md5.h"
#include "base/Error.h"
#include "base/Files.h"
#include "content/SoundRecipes.h"

namespace Corvane {
namespace {

namespace fs = std::filesystem;

// The volume of music is set by its average. An effect is as loud as its loudest tenth of a second: shorter sounds seem
// softer to the ear. Its peak is limited, because several effects sound at once.
constexpr double musicLevel = 0.09, highestMusicPeak = 0.8, effectLevel = 0.17, highestEffectPeak = 0.5;

// Moves a window over the sound, with `power` as the sum of squares inside it: each step adds the
// new frame and subtracts the one that drops out. For music, the window is the whole piece, so
// nothing drops out and the sum at the end counts.
void SetLevel(Sound& sound, const SoundRecipe& recipe) {
    const bool isMusic = recipe.loopSeconds > 0;
    const std::size_t stretch = isMusic ? sound.left.size() : soundRate / 10;
    // The tiny starting values avoid a division by zero for a silent sound.
    double peak = 1e-9, power = 0, highestPower = 1e-18;
    for (std::size_t i = 0; i < sound.left.size(); i++) {
        for (const auto* side : {&sound.left, &sound.right}) {
            const double frame = (*side)[i], gone = i < stretch ? 0 : (*side)[i - stretch];
            peak = std::max(peak, std::abs(frame));
            power += frame * frame - gone * gone;
        }
        highestPower = std::max(highestPower, power);
    }
    // The sum covers both channels, hence the 2. An effect of 0.05 seconds with a constant 0.2 has
    // 2205 * 2 * 0.04 = 176.4, and divided by 8820 its level is 0.141 instead of 0.2. It is
    // therefore scaled by 0.17 / 0.141 = 1.2, as the peak would allow 0.5 / 0.2 = 2.5.
    const double level = std::sqrt(highestPower / static_cast<double>(stretch * 2));
    const auto scale = static_cast<float>(std::min((isMusic ? musicLevel : effectLevel) / level * recipe.volume,
                                                   (isMusic ? highestMusicPeak : highestEffectPeak) / peak));
    for (auto* side : {&sound.left, &sound.right})
        for (float& frame : *side) frame *= scale;
}

// The copies follow each other without a fade, which relies on a sound rendered as a loop. Less
// than one round gives an empty sound.
Sound Repeated(const Sound& round, int rounds) {
    Sound all;
    for (int i = 0; i < rounds; i++) {
        all.left.insert(all.left.end(), round.left.begin(), round.left.end());
        all.right.insert(all.right.end(), round.right.begin(), round.right.end());
    }
    return all;
}

// Callbacks with which libsndfile writes to memory, always from the start to the end.
struct Memory {
    static std::string& Text(void* data) { return *static_cast<std::string*>(data); }
    static sf_count_t Size(void* data) { return std::ssize(Text(data)); }
    // Ignores the wanted position and reports the end, since Write can only append.
    static sf_count_t Seek(sf_count_t, int, void* data) { return Size(data); }
    static sf_count_t Read(void*, sf_count_t, void*) { return 0; }
    static sf_count_t Write(const void* bytes, sf_count_t count, void* data) {
        Text(data).append(static_cast<const char*>(bytes), static_cast<std::size_t>(count));
        return count;
    }
};

// Each Ogg stream has a random number. This replaces it by a fixed one, and updates the checksum of each page.
void FixStreamNumber(std::string& ogg) {
    constexpr std::size_t number = 14, checksum = 22, segmentCount = 26, segments = 27;
    for (std::size_t page = 0; page + segments < ogg.size();) {
        const auto byte = [&](std::size_t at) { return static_cast<unsigned char>(ogg[page + at]); };
        // A page is a header of 27 bytes, a table of segment lengths, and the segments. With the
        // lengths 255 and 10, it has 27 + 2 + 265 = 294 bytes, and the next page follows directly.
        std::size_t size = segments + byte(segmentCount);
        for (std::size_t i = 0; i < byte(segmentCount); i++) size += byte(segments + i);
        std::fill_n(ogg.begin() + static_cast<std::ptrdiff_t>(page + number), 4, '\1');
        // Ogg defines the checksum over the whole page with this field set to zero, so it is
        // cleared after the new number is in place and before the sum is taken.
        std::fill_n(ogg.begin() + static_cast<std::ptrdiff_t>(page + checksum), 4, '\0');
        std::uint32_t sum = 0;
        for (std::size_t i = 0; i < size; i++) {
            // The checksum takes the highest bit first, so each byte enters at the top. It has to
            // be unsigned, because a sign extension would disturb the other bits.
            sum ^= static_cast<std::uint32_t>(byte(i)) << 24;
            for (int bit = 0; bit < 8; bit++) sum = sum << 1 ^ (sum >> 31 ? 0x04c11db7u : 0);
        }
        // Stored with the lowest byte first.
        for (std::size_t i = 0; i < 4; i++) ogg[page + checksum + i] = static_cast<char>(sum >> (8 * i));
        page += size;
    }
}

// Joins the JSON lists of all files into one.
std::string JoinLists(const std::set<fs::path>& files) {
    std::string all;
    for (const fs::path& file : files) {
        const std::string text = ReadFile(file).value_or("");
        // Cuts off the outer brackets: [{"a":1},{"b":2}] becomes {"a":1},{"b":2}, which can be
        // joined by commas. An unreadable file counts as empty text and ends in the Error, as does
        // an empty list.
        const std::size_t begin = text.find('{'), end = text.rfind('}');
        if (begin == std::string::npos || end == std::string::npos) throw Error(file.string() + ": has no events");
        all += (all.empty() ? "" : ",\n") + text.substr(begin, end + 1 - begin);
    }
    return "[" + all + "]\n";
}

// Changes when anything audible changes.
std::string Digest(const SoundRecipe& recipe) {
    std::vector<double> numbers{recipe.room, recipe.volume, recipe.loopSeconds * recipe.rounds};
    if (recipe.loopSeconds <= 0) numbers.insert(numbers.end(), {effectLevel, highestEffectPeak});
    for (const Note& note : recipe.notes) {
        // The instrument's values are included instead of its address, which may differ between
        // runs. An edited instrument thus renews the sounds that use it.
        const Instrument& on = *note.instrument;
        numbers.insert(numbers.end(), {note.start, note.pitch, note.level, note.pan, on.attack, on.bend, on.noiseHertz,
                                       on.noiseLevel, on.noiseSeconds});
        for (const Instrument::Tone& tone : on.tones)
            numbers.insert(numbers.end(), {tone.ratio, tone.level, tone.seconds});
    }
    return Md5({reinterpret_cast<const char*>(numbers.data()), numbers.size() * sizeof(double)});
}

}  // namespace

std::string MakeOgg(const Sound& sound) {
    std::string ogg;
    // The fields are length, seek, read, write and position. As the text only grows at its end,
    // its length is also the position.
    SF_VIRTUAL_IO io{Memory::Size, Memory::Seek, Memory::Read, Memory::Write, Memory::Size};
    SF_INFO info{};
    info.samplerate = soundRate;
    info.channels = 2;
    info.format = SF_FORMAT_OGG | SF_FORMAT_VORBIS;
    std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file(sf_open_virtual(&io, SFM_WRITE, &info, &ogg), sf_close);
    if (!file) throw Error(sf_strerror(nullptr));
    // Has to be set before the first frames are written, because the encoder is set up with it.
    double quality = 0.5;
    sf_command(file.get(), SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    constexpr std::size_t block = 4096;
    std::vector<float> frames;
    for (std::size_t start = 0; start < sound.left.size(); start += block) {
        frames.clear();
        for (std::size_t i = start; i < std::min(start + block, sound.left.size()); i++) {
            frames.push_back(sound.left[i]);
            frames.push_back(sound.right[i]);
        }
        // This function counts single values and not frames, so a full block of 4096 frames is
        // passed as 8192.
        sf_write_float(file.get(), frames.data(), std::ssize(frames));
    }
    // Closing makes the encoder write its last pages into `ogg`. Only then is the text complete
    // for the new stream number.
    file.reset();
    FixStreamNumber(ogg);
    return ogg;
}

void MakeSounds(const fs::path& recipes, const fs::path& out) {
    std::set<fs::path> made;
    // Leaves a file with equal contents untouched, so its time of change stays too.
    const auto write = [&](const fs::path& file, const std::string& contents) {
        made.insert(file);
        if (ReadFile(file) != contents) WriteFile(file, contents);
    };
    // The tasks below refer to these recipes and instruments. `playing` is declared later and
    // destroyed earlier, and its futures wait for their tasks, so the recipes outlive them even
    // after an exception.
    const SoundRecipes all = ReadSoundRecipes(recipes);
    // Lies beside the output folder and not in it, where the last loop would delete it.
    const fs::path list = out.string() + ".played";  // delete this file after changing the synthesizer
    const std::string before = ReadFile(list).value_or("");
    std::string now;
    std::map<fs::path, std::future<std::string>> playing;
    for (const SoundRecipe& recipe : all.sounds) {
        const fs::path file = out / (recipe.name + ".ogg");
        const std::string line = Digest(recipe) + " " + recipe.name + "\n";
        now += line;
        // Noted here as well, because a skipped sound never reaches `write` and would be deleted
        // at the end.
        made.insert(file);
        if (before.find(line) != std::string::npos && fs::exists(file)) continue;
        playing[file] = std::async(std::launch::async, [&recipe] {
            Sound sound = Play(recipe.notes, recipe.room, recipe.loopSeconds);
            // One round is enough to find the level, as the repetitions are identical.
            SetLevel(sound, recipe);
            return MakeOgg(Repeated(sound, recipe.rounds));
        });
    }
    if (!playing.empty()) fs::remove(list);  // removed first, so that an interrupted build leaves no wrong list
    // get() waits for the task and passes on its exception. The list is already gone then, so the
    // next build renders all sounds again.
    for (auto& [file, ogg] : playing) write(file, ogg.get());
    WriteFile(list, now);
    std::set<fs::path> eventFiles;
    for (const auto& entry : fs::directory_iterator(recipes)) {
        if (entry.path().string().ends_with("events.json"))
            eventFiles.insert(entry.path());
        else if (entry.path().extension() == ".json")
            write(out / entry.path().filename(), ReadFile(entry.path()).value_or(""));
    }
    write(out / "events.json", JoinLists(eventFiles));
    // The folder belongs to this function alone: a file put there by other means doesn't survive.
    for (const auto& entry : fs::directory_iterator(out))
        if (!made.contains(entry.path())) fs::remove(entry.path());
}

}  // namespace Corvane
