#pragma once

#include <string_view>

#include "Engine/Ref.h"
#include "Tovrenn.Content/ContentInstancier.h"

namespace Corvane {
class MusicManager;
}

namespace Korrund {

// Plays music by its name, in any letter case. Loading begins at once; the music starts when it is loaded.
class BundleMusicPlayer {
public:
    explicit BundleMusicPlayer(Ref<MusicManager> musicManager) : musicManager_(std::move(musicManager)) {}

    // Disposing the returned operation cancels music that hasn't begun.
    ContentInstancier::Loading PlayMusicLoop(std::string_view musicObjName, bool fade) const;
    ContentInstancier::Loading PlayMusicLoopNext(std::string_view musicObjName, bool fade) const;
    ContentInstancier::Loading PlayMusicOnce(std::string_view musicObjName, bool fade) const;

private:
    Ref<MusicManager> musicManager_;
};

}  // namespace Korrund
