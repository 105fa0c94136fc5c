/*
 * Sets up an offline match with its scene for the arena tests and lets them move time by hand. The
 * constructor loads data and content settings, creates a scene with a camera, and only then starts
 * the match and shows it; the destructor takes this down again, beginning with the match. Tests
 * load templates with Loaded(), place units with Stand(), advance with Frame() or Run(), and look
 * at the result through Out(). Much of the state is static, so only one such stage can exist at a
 * time.
 */
#pragma once

#include <gmock/gmock.h>

#include <map>
#include <thread>

#include "Corvane.Runtime/foundation/ResourcesLoader.h"
#include "Engine/Camera.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Content/AssetDependenciesResolver.h"
#include "Tovrenn.Content/ContentPools.h"
#include "Tovrenn.Content/Prefab.h"
#include "Tovrenn.FakeMatch/FakeMatch.h"
#include "Tovrenn.Match/arena/units/MatchEntityScene.h"
#include "Tovrenn.Match/arena/units/PooledEntityViews.h"
#include "Tovrenn.Match/model/MatchEntity.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "tests/Places.h"

namespace Korrund {

// An offline match with the game's own data and templates.
class StageTest : public testing::Test {
protected:
    static constexpr float frame = 1 / 60.0f;

    StageTest() {
        StaticDataManager::SetSource(StaticDataManager::FolderSource(Places::GameData()));
        StaticDataManager::InitFromFile(2);
        SceneFiles::SetFolder(Places::Content());
        // An empty builder, so the scene holds nothing but what is added here and by the tests.
        Scenes::SetBuilder([](Scene&) {});
        SceneObject& camera = Scenes::Load("stage", LoadMode::Replace).AddObject("camera");
        camera.Place().SetLocalRotation(Rotation::FromAngles({46.5f, 180, 0}));
        camera.Add<Corvane::Camera>();
        ContentInstancier::SetLoader(std::make_shared<ResourcesLoader>(Places::Content()));
        MatchGame::SetViewsOnScreen(&PooledEntityViews());
        match.emplace(true, false, false, false);
        MatchManager::Follow(match->Game());
        match->Game().ShowScene();
    }
    ~StageTest() override {
        // Ended by hand, since members are destroyed only after this body, when the data and
        // content that the match uses would already be reset. The optional makes this possible, as
        // well as the late start in the constructor.
        match.reset();
        MatchGame::SetViewsOnScreen(nullptr);
        ContentInstancier::Reset();
        Engine::Reset();
        MatchManager::Reset();
        StaticDataManager::Reset();
    }

    // Loads the content without letting time pass.
    static void AwaitContent() {
        // Frames of length 0 let finished loads be taken over while clocks stand still, and
        // yielding gives other threads time to load.
        while (ContentPools::IsLoading()) {
            Engine::Frame(0);
            std::this_thread::yield();
        }
    }
    static Prefab Loaded(std::string_view path) {
        const Prefab prefab(path);
        AwaitContent();
        return prefab;
    }
    void Frame() {
        // The rules move first, so the engine's frame shows their new state.
        match->Update(frame);
        Engine::Frame(frame);
    }
    void Run(double seconds) {
        // Rounded, because 0.5 s divided by the inexact float frame might come out just under 30
        // and lose a frame.
        for (long i = std::lround(seconds / frame); i > 0; i--) Frame();
    }
    // Shows a unit without adding it to the rules.
    MatchEntity& Stand(std::string_view assetId, bool enemy, Vec2 place) {
        // Waits for the template first, so the unit's view doesn't depend on how fast loading is.
        Loaded("units/" + std::string(assetId));
        MatchEntity& unit = *match->CreateEntity(assetId, match->Side(enemy));
        unit.forcePosition = true;
        unit.SetTransform(place, {0, 1}, true);
        return unit;
    }

    // All objects that are outside their pools, or only the instances of one template.
    static std::vector<SimplePoolableObject*> Out(std::string_view name = {}) {
        std::vector<SimplePoolableObject*> out;
        for (const auto& root : Scenes::Current().Roots()) root->CollectInChildren(out);
        // Inactive objects are those resting in a pool; they are in the scene too and have to be
        // sorted out.
        std::erase_if(out,
                      [&](auto* one) { return !one->Activated() || (!name.empty() && one->Object().Name() != name); });
        return out;
    }
    // Creates an object without a pool.
    template <class View>
    static View& Make() {
        View& view = Scenes::Current().AddObject("made").Add<View>();
        // Without a pool nobody else activates the view.
        view.Activate();
        return view;
    }

    std::optional<FakeMatch> match;
};

}  // namespace Korrund
