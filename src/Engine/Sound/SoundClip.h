#pragma once

#include <cstdint>
#include <future>
#include <optional>
#include <string_view>
#include <vector>

#include "Engine/Asset.h"

namespace Corvane {

struct SoundSamples {
    int channels = 1, rate = 44100;
    std::vector<std::int16_t> data;  // interleaved: left, right, left, right

    float Seconds() const;
    // Reads the bytes of a .wav, .ogg or .flac file. Throws an Error.
    static SoundSamples Decode(std::string_view bytes);
};

// A recorded sound, whole in memory. Shared by those who play it.
class SoundClip : public Asset {
public:
    explicit SoundClip(SoundSamples samples);
    explicit SoundClip(std::future<SoundSamples> decoding);
    ~SoundClip() override;

    // The folder of all sounds, mixers and events, used where no open bundle has them. The default is content/sounds
    // beside the program.
    static std::filesystem::path& Folder();
    // Finds a sound by its file name. It is decoded on another thread; a source that plays it earlier starts when it is
    // ready. A missing one is silent, with a warning. May be called from any thread.
    static std::shared_ptr<SoundClip> Find(std::string_view name);

    bool IsReady() const;
    float Seconds() const { return samples_.Seconds(); }  // 0 until it is ready
    std::size_t Bytes() const { return samples_.data.size() * sizeof samples_.data[0]; }

private:
    friend class SoundDevice;
    mutable std::future<SoundSamples> decoding_;
    mutable SoundSamples samples_;
    mutable unsigned buffer_ = 0;  // handle of the sound device
};

// "tap.ogg", "events.json": from an open bundle, or else from the folder.
std::optional<std::string> ReadSoundFile(const std::string& name);

using SoundClipPtr = std::shared_ptr<SoundClip>;

}  // namespace Corvane
