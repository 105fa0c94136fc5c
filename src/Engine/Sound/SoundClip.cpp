/*
 * Decodes sound files into 16-bit samples and shares the clips by name. Find() returns a clip at
 * once while ReadSound() works on another thread; IsReady() later takes the samples over from the
 * future. Decode() does the reading for both this path and clips loaded as assets.
 */
#include "Engine/Sound/SoundClip.h"

#include <sndfile.h>

#include <algorithm>
#include <cstring>
#include <map>
#include <mutex>

#include "Engine/Bundles/AssetBundle.h"
#include "Engine/LoadedObjects.h"
#include "Engine/Sound/SoundDevice.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Files.h"

namespace Corvane {
namespace {

// libsndfile reads from memory through these.
struct Bytes {
    std::string_view all;
    sf_count_t at = 0;

    static Bytes& From(void* data) { return *static_cast<Bytes*>(data); }
    static sf_count_t Size(void* data) { return std::ssize(From(data).all); }
    static sf_count_t Tell(void* data) { return From(data).at; }
    static sf_count_t Seek(sf_count_t offset, int whence, void* data) {
        Bytes& bytes = From(data);
        const sf_count_t from = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? bytes.at : Size(data);
        // Keeping the position within the data means that Read() can't get a negative count.
        return bytes.at = std::clamp<sf_count_t>(from + offset, 0, Size(data));
    }
    static sf_count_t Read(void* target, sf_count_t count, void* data) {
        Bytes& bytes = From(data);
        // At the end this becomes 0, which tells libsndfile that nothing is left.
        count = std::min(count, Size(data) - bytes.at);
        std::memcpy(target, bytes.all.data() + bytes.at, static_cast<std::size_t>(count));
        bytes.at += count;
        return count;
    }
};

// The first extension that exists wins, in this order. An Error is logged here instead of
// travelling through the future to whoever asks IsReady().
SoundSamples ReadSound(const std::string& name) {
    try {
        for (const char* extension : {".ogg", ".wav", ".flac"})
            if (const auto bytes = ReadSoundFile(name + extension)) return SoundSamples::Decode(*bytes);
        LOG_WARNING("no sound " + name);
    } catch (const Error& error) {
        DebugLogger::LogException(Error("sound " + name + ": " + error.what()));
    }
    // Empty samples keep the default channel and rate, so Seconds() divides 0 by 44100 and gives
    // 0.
    return {};
}

std::shared_ptr<Asset> ReadClip(const std::filesystem::path&, std::string contents) {
    return std::make_shared<SoundClip>(SoundSamples::Decode(contents));
}
const Asset::Format ogg(".ogg", ReadClip), wav(".wav", ReadClip), flac(".flac", ReadClip);

}  // namespace

float SoundSamples::Seconds() const {
    // data counts the values of all channels: 176400 values in stereo at 44100 are 176400 / 88200
    // = 2 seconds.
    return static_cast<float>(data.size()) / static_cast<float>(channels * rate);
}

SoundSamples SoundSamples::Decode(std::string_view text) {
    Bytes bytes{text};
    SF_VIRTUAL_IO io{Bytes::Size, Bytes::Seek, Bytes::Read, nullptr, Bytes::Tell};
    SF_INFO info{};
    // libsndfile keeps the address of `bytes` until the file is closed. `bytes` is declared
    // earlier and so outlives the file.
    const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> file(sf_open_virtual(&io, SFM_READ, &info, &bytes), sf_close);
    if (!file) throw Error(sf_strerror(nullptr));
    if (info.channels < 1 || info.channels > 2) throw Error("a sound has one channel or two");
    constexpr sf_count_t longest = 48000 * 60 * 20;  // limit in frames; a damaged header may declare any length
    // Must come before the resize below, which takes memory for the declared length. The limit is
    // 57,600,000 frames, in stereo about 230 MB.
    if (info.frames < 0 || info.frames > longest) throw Error("the sound is too long");
    SoundSamples samples{info.channels, info.samplerate, {}};
    samples.data.resize(static_cast<std::size_t>(info.frames * info.channels));
    const sf_count_t read = sf_readf_short(file.get(), samples.data.data(), info.frames);
    // Cuts off the silent rest when the file holds fewer frames than its header declares.
    samples.data.resize(static_cast<std::size_t>(read * info.channels));
    return samples;
}

SoundClip::SoundClip(SoundSamples samples) : samples_(std::move(samples)) {
    LoadedObjects<SoundClip>::Add(*this);
}

SoundClip::SoundClip(std::future<SoundSamples> decoding) : decoding_(std::move(decoding)) {
    LoadedObjects<SoundClip>::Add(*this);
}

SoundClip::~SoundClip() {
    LoadedObjects<SoundClip>::Remove(*this);
    SoundDevice::Forget(*this);
}

std::filesystem::path& SoundClip::Folder() {
    static std::filesystem::path folder = ProgramFolder() / "content/sounds";
    return folder;
}

std::optional<std::string> ReadSoundFile(const std::string& name) {
    const std::string inBundle = "sounds/" + name;
    if (const auto bundle = AssetBundle::Holding(inBundle)) return bundle->Read(inBundle);
    return ReadFile(SoundClip::Folder() / name);
}

std::shared_ptr<SoundClip> SoundClip::Find(std::string_view name) {
    static std::mutex mutex;
    // Covers lookup and creation together, so two threads that ask for the same name get one clip
    // and decode it once.
    const std::lock_guard lock(mutex);
    // Weak pointers, so the map keeps no sound in memory. Once the last user lets go, the next
    // Find() decodes it again.
    static std::map<std::string, std::weak_ptr<SoundClip>, std::less<>> known;
    std::weak_ptr<SoundClip>& kept = known[std::string(name)];
    std::shared_ptr<SoundClip> clip = kept.lock();
    if (!clip) {
        // A future from std::async waits in its destructor: dropping a clip that is still being
        // decoded blocks until the thread is done.
        clip = std::make_shared<SoundClip>(std::async(std::launch::async, ReadSound, std::string(name)));
        clip->name = name;
        kept = clip;
    }
    return clip;
}

bool SoundClip::IsReady() const {
    // There is no valid future for a clip made from samples, nor after get() has been called once.
    if (!decoding_.valid()) return true;
    // Waiting for zero seconds only asks and doesn't block.
    if (decoding_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    // Only this call fills the samples, so Seconds() and Bytes() stay 0 until someone has asked
    // IsReady() after decoding.
    samples_ = decoding_.get();
    return true;
}

}  // namespace Corvane
