/*
 * Loads a MusicObject by name and hands it to the MusicManager. The public methods differ only in
 * the manager's method that they pass to Load, which calls it when the loading ends.
 */
#include "Tovrenn.Content/BundleMusicPlayer.h"

#include "Corvane.Runtime/foundation/sound/MusicManager.h"
#include "Tovrenn.Content/ContentFolders.h"
#include "base/Text.h"

namespace Korrund {
namespace {

ContentInstancier::Loading Load(std::string_view name, const Ref<MusicManager>& manager, bool fade,
                                void (MusicManager::*play)(const MusicObjectPtr&, bool)) {
    auto loading = ContentInstancier::GetObject<MusicObject>(std::string(ContentFolders::music) + LowerCase(name),
                                                             [=](const MusicObjectPtr& music) {
                                                                 // The manager may be gone by the time the loading
                                                                 // ends, hence the test at this point. After a failed
                                                                 // loading, music is null and is passed on as it is.
                                                                 if (manager) (manager.Get()->*play)(music, fade);
                                                             });
    // GetObject leaves it to its caller to run the operation; without this call nothing would
    // load.
    loading->Run();
    return loading;
}

}  // namespace

ContentInstancier::Loading BundleMusicPlayer::PlayMusicLoop(std::string_view musicObjName, bool fade) const {
    return Load(musicObjName, musicManager_, fade, &MusicManager::PlayMusicLoop);
}
ContentInstancier::Loading BundleMusicPlayer::PlayMusicLoopNext(std::string_view musicObjName, bool fade) const {
    return Load(musicObjName, musicManager_, fade, &MusicManager::PlayMusicLoopNext);
}
ContentInstancier::Loading BundleMusicPlayer::PlayMusicOnce(std::string_view musicObjName, bool fade) const {
    return Load(musicObjName, musicManager_, fade, &MusicManager::PlayMusicOnce);
}

}  // namespace Korrund
