/*
 * Builds MusicObjects from the JSON of a .music file or from a bare clip name in a scene file.
 */
#include "Corvane.Runtime/foundation/sound/MusicObject.h"

#include "base/Fields.h"
#include "base/Json.h"

namespace Corvane {
namespace {

// Holds the clip as a name, as the file does; ReadMusic looks up the sound.
struct MusicRecord {
    std::string clip, track;
    float volume = 1;
    FIELDS(MusicRecord, clip, track, volume)
};

std::shared_ptr<Asset> ReadMusic(const std::filesystem::path&, std::string contents) {
    const auto record = FromJson<MusicRecord>(contents);
    auto music = std::make_shared<MusicObject>();
    music->clip = SoundClip::Find(record.clip);
    music->track = record.track;
    music->volume = record.volume;
    return music;
}
const Asset::Format format(".music", ReadMusic);

}  // namespace

RECORD(MusicRecord)

bool FromText(std::string_view text, MusicObjectPtr& music) {
    // Only the clip comes from the text; the empty track stands for "Master" and the volume stays
    // 1.
    auto made = std::make_shared<MusicObject>();
    made->clip = SoundClip::Find(text);
    music = std::move(made);
    return true;  // the text is accepted, because a missing sound must not stop a screen
}

}  // namespace Corvane
