#pragma once

#include <string_view>

#include "Engine/Ref.h"
#include "Tovrenn.Content/ContentInstancier.h"

namespace Corvane {
class MusicManager;
}

namespace Korrund {

// Plays music by its name, in any case: as soon as it is loaded, which begins at once.
class BundleMusicPlayer {
public:
    explicit BundleMusicPlayer(Corvane::Ref<Corvane::MusicManager> musicManager)
        : musicManager_(std::move(musicManager)) {}

    // Disposing what these answer gives up on music that hasn't begun.
    ContentInstancier::Loading PlayMusicLoop(std::string_view musicObjName, bool fade) const;
    ContentInstancier::Loading PlayMusicLoopNext(std::string_view musicObjName, bool fade) const;
    ContentInstancier::Loading PlayMusicOnce(std::string_view musicObjName, bool fade) const;

private:
    Corvane::Ref<Corvane::MusicManager> musicManager_;
};

}  // namespace Korrund
