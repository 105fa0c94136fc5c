/*
 * Shows a match in a dry run of the drawing, so that the cost of preparing frames can be measured.
 * The constructor sets up the screen, the map's scene and the content loader before the match
 * shows itself; Frame then advances it. Most of this setup is static state that the destructor
 * resets, so two stages must not overlap, and the game must outlive its stage.
 */
#pragma once

#include <thread>

#include "Corvane.Runtime/foundation/ResourcesLoader.h"
#include "Engine/Drawing/Drawing.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "Engine/Screen.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Content/ContentPools.h"
#include "Tovrenn.Match/arena/units/PooledEntityViews.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "tests/Places.h"

namespace Korrund {

// Shows a match on a map, including the vertices for a device.
class Stage {
public:
    static constexpr int width = 1080, height = 1920;

    explicit Stage(MatchGame& game) : game_(game) {
        Screen::SetSize(width, height);
        Drawing::SetDryRun(true);
        SceneFiles::SetFolder(Places::Content());
        // Folder and builder must be set before the scene is loaded.
        Scenes::SetBuilder(SceneFiles::Build);
        Scenes::Load("heather", LoadMode::Replace);
        ContentInstancier::SetLoader(std::make_shared<ResourcesLoader>(Places::Content()));
        game.SetViews(&PooledEntityViews());
        MatchManager::Follow(game);
        game.ShowScene();
    }
    ~Stage() {
        // Hides the match while the scene and the content still exist; the resets below take them
        // away.
        game_.HideScene();
        Drawing::SetDryRun(false);
        ContentInstancier::Reset();
        Engine::Reset();
        MatchManager::Reset();
    }

    // Missing content is loaded before time advances again.
    void Frame(float seconds) {
        Engine::Frame(seconds);
        // Repeats frames of zero length until nothing is loading, so the call may take many frames
        // but advances the time only once. Yielding leaves the processor to other threads in
        // between.
        for (; ContentPools::IsLoading(); std::this_thread::yield()) Engine::Frame(0);
    }

private:
    MatchGame& game_;
};

}  // namespace Korrund
