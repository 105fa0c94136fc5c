/*
 * Checks how content is requested, loaded, pooled and handed to callbacks, mostly against a loader
 * that lives in memory. The operations of that loader stay unfinished while its holds flag is set,
 * so a test can place further requests, a cancellation or a scene change between the start of a
 * load and its end. Loads advance through Engine::Frame or through Step on the returned operation.
 * Callbacks write into the fixture, and the loader's list of paths shows how often content was
 * really asked for. ContentInstancier, the scenes and the engine keep global state, so the fixture
 * sets it up and resets it around each test.
 */
#include "Tovrenn.Content/ContentInstancier.h"

#include <gmock/gmock.h>

#include <thread>

#include "Corvane.Runtime/foundation/ResourcesLoader.h"
#include "Corvane.Runtime/foundation/sound/MusicManager.h"
#include "Corvane.Runtime/ui/pools/SimplePoolableObject.h"
#include "Engine/Drawing/Image.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Engine.h"
#include "Engine/SceneFile/ObjectTemplate.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Content/AssetDependency.h"
#include "Tovrenn.Content/AssetMap.h"
#include "Tovrenn.Content/BundleMusicPlayer.h"
#include "Tovrenn.Content/EventDescription.h"
#include "base/DebugLogger.h"
#include "tests/Places.h"

namespace Korrund {
namespace {

using testing::ElementsAre;

class HeldLoader;

// Stays unfinished until Update reaches SetDone. It keeps a reference to its loader, so the loader
// has to outlive it.
struct HeldOperation : AssetOperation {
    HeldOperation(HeldLoader& loader, std::string path) : loader(loader), path(std::move(path)) {}
    void Update() override;
    HeldLoader& loader;
    const std::string path;
};

// A loader that delivers its content when the test asks for it.
class HeldLoader : public IAssetLoader {
public:
    std::map<std::string, std::shared_ptr<Asset>> content;
    // Paths in the order of the requests. Its size tells a new load from one that was shared or
    // served from a pool.
    std::vector<std::string> asked;
    bool holds = true;

    bool Has(const std::string& path) override { return content.contains(path); }
    std::shared_ptr<AssetOperation> LoadAssetAsync(const std::string& path, const std::string&, float) override {
        asked.push_back(path);
        return std::make_shared<HeldOperation>(*this, path);
    }
    std::shared_ptr<AssetsOperation> LoadAllAssetAsync(const std::string&, float) override { return {}; }
    std::shared_ptr<SceneOperation> LoadScene(const std::string&, const std::string&, bool, int) override { return {}; }
    std::shared_ptr<SceneOperation> LoadSceneAsync(const std::string&, const std::string&, bool, int) override {
        return {};
    }
};

void HeldOperation::Update() {
    if (loader.holds) return;
    // For an unknown path, operator[] adds an empty pointer, so the result is null and the error
    // is set. SetDone follows in both cases, or a failed load would stay pending.
    SetResult(loader.content[path]);
    if (!Result()) SetError("there is none");
    SetDone();
}

class Content : public testing::Test {
protected:
    Content() {
        Scenes::SetBuilder([](Scene&) {});
        Scenes::Load("lobby", LoadMode::Replace);
        ContentInstancier::SetLoader(loader);
        // The id frog exists as a unit and as a buff. A template names its instance after its
        // path, which shows where an instance came from. Capturing the bare pointer works because
        // string literals live as long as the program.
        for (const char* path : {"prefabs/match/units/frog", "prefabs/match/buffs/frog", "prefabs/match/units/duck"})
            loader->content[path] = std::make_shared<ObjectTemplate>(
                [path](SceneObject& object) { object.Add<SimplePoolableObject>().Object().SetName(path); });
    }
    ~Content() override {
        // The destructor's body runs before the members are destroyed, so the loader and the list
        // of results still exist during both resets.
        ContentInstancier::Reset();
        Engine::Reset();
    }

    // Stores under that name whether content has arrived.
    ContentInstancier::PooledCallback Note(const std::string& name) {
        // The callback captures this, so it must not run after the fixture is gone. Each call
        // overwrites last, with null too.
        return [this, name](SimplePoolableObject* object) {
            got.push_back(name + (object ? "" : " nothing"));
            last = object;
        };
    }
    // holds stays false afterwards, so a load that begins later can finish at its first Update,
    // unless a test sets the flag again.
    void Arrive() {
        loader->holds = false;
        Engine::Frame(0.1f);
        Engine::Frame(0.1f);
    }

    const std::shared_ptr<HeldLoader> loader = std::make_shared<HeldLoader>();
    std::vector<std::string> got;
    SimplePoolableObject* last = nullptr;
};

TEST_F(Content, RequestsDuringALoadWaitForIt) {
    EXPECT_TRUE(ContentInstancier::InstanceUnitByID("Frog", Note("first")));
    EXPECT_TRUE(ContentInstancier::InstanceUnitByID("frog", Note("second")));
    // Ids are put into lower case, so "Frog" and "frog" share one load.
    EXPECT_THAT(loader->asked, ElementsAre("prefabs/match/units/frog"));
    EXPECT_TRUE(got.empty());
    Arrive();
    EXPECT_THAT(got, ElementsAre("first", "second"));
    // A null return means that nothing is left to wait for: the callback has already run inside
    // the call, as the count of 3 shows.
    EXPECT_FALSE(ContentInstancier::InstanceUnitByID("frog", Note("at once")));
    EXPECT_EQ(got.size(), 3u);
    // The same id in another folder is different content.
    ContentInstancier::InstanceBuffByID("frog", Note("buff"));
    Arrive();
    EXPECT_EQ(last->Object().Name(), "prefabs/match/buffs/frog");
}

TEST_F(Content, ACancelledRequestGetsNoInstance) {
    const auto alone = ContentInstancier::InstanceUnitByID("frog", Note("alone"));
    const auto gone = ContentInstancier::InstanceUnitByID("duck", Note("gone"));
    ContentInstancier::InstanceUnitByID("duck", Note("stays"));
    alone->Cancel();
    gone->Cancel();
    Arrive();
    // For the duck, one of two requests is cancelled, and the other still gets its instance from
    // the shared load.
    EXPECT_THAT(got, ElementsAre("alone nothing", "gone nothing", "stays"));
    ContentInstancier::InstanceUnitByID("frog", Note("again"));
    // Frog and duck make two loads. The third is the frog again, since its cancelled request left
    // no pool behind that could serve this one.
    EXPECT_EQ(loader->asked.size(), 3u);
}

TEST_F(Content, MissingContentIsTriedAgainWhenItIsAskedForAgain) {
    ContentInstancier::InstanceUnitByID("nobody", Note("nobody"));
    Arrive();
    EXPECT_THAT(got, ElementsAre("nobody nothing"));
    // The loader no longer holds, so this second attempt fails within the call and returns null.
    // The failure wasn't remembered, hence two entries in asked.
    EXPECT_FALSE(ContentInstancier::InstanceUnitByID("nobody", Note("nobody")));
    EXPECT_EQ(loader->asked.size(), 2u);
}

TEST_F(Content, FiveAreLoadedAtATime) {
    // None of these seven paths has content, so every callback gets null and still counts in got.
    // A failed load has to make room for the next, or the last two would not be asked for.
    for (int i = 0; i < 7; i++) ContentInstancier::InstanceSkillByID(std::to_string(i), Note(std::to_string(i)));
    EXPECT_EQ(loader->asked.size(), 5u);
    Arrive();
    Arrive();
    EXPECT_EQ(loader->asked.size(), 7u);
    EXPECT_EQ(got.size(), 7u);
}

TEST_F(Content, PoolsGoWithTheirScene) {
    loader->holds = false;
    ContentInstancier::InstanceUnitByID("frog", Note("lobby"));
    // A Ref turns false when its object is destroyed, whereas the raw pointer in last would
    // dangle.
    const Ref<SimplePoolableObject> old = last;
    Scenes::Load("match", LoadMode::Replace);
    ContentInstancier::InstanceUnitByID("frog", Note("match"));  // the old pool is destroyed at the end of the frame
    const Ref<SimplePoolableObject> fresh = last;
    Engine::Frame(0.1f);
    EXPECT_FALSE(old);
    ASSERT_TRUE(fresh);
    EXPECT_EQ(fresh->Object().OwnScene().Name(), "match");
    ContentInstancier::InstanceUnitByID("frog", Note("match"));
    // Three requests but two loads, one for each scene: the last request is served by the pool of
    // the new scene.
    EXPECT_EQ(loader->asked.size(), 2u);
}

TEST_F(Content, ACallbackMayChangeTheScene) {
    ContentInstancier::InstanceUnitByID("frog", [&](SimplePoolableObject*) {
        // Holding again keeps the nested request pending, so it is still waiting when control
        // returns to the load that is just handing out its results. The second request was made
        // for the lobby, which is gone by then, so it gets nothing.
        loader->holds = true;
        Scenes::Load("match", LoadMode::Replace);
        ContentInstancier::InstanceUnitByID("frog", Note("match"));
    });
    ContentInstancier::InstanceUnitByID("frog", Note("lobby"));
    Arrive();
    Arrive();
    EXPECT_THAT(got, ElementsAre("lobby nothing", "match"));
}

TEST_F(Content, WhatIsPreloadedIsThereAtOnce) {
    using enum AssetDependency::EAssetType;
    loader->holds = false;
    // The two entries differ in the case of the id, so they become one operation. The amount of
    // the first counts: 3 objects are made, not 8 or 11.
    const auto operations = ContentInstancier::PreloadAssets({{1, "Frog", Unit, 3}, {2, "frog", Unit, 8}});
    ASSERT_EQ(operations.size(), 1u);
    EXPECT_FALSE(operations[0]->Step());
    EXPECT_FALSE(ContentInstancier::InstanceUnitByID("frog", Note("unit")));
    EXPECT_THAT(got, ElementsAre("unit"));
    std::size_t made = 0;
    // The instance handed out above is one of the three, so taking it from the pool made no
    // fourth.
    for (const auto& root : Scenes::Current().Roots()) made += root->Get<SimplePoolableObject>() != nullptr;
    EXPECT_EQ(made, 3u);
}

TEST_F(Content, TablesAreReadFromJson) {
    loader->holds = false;
    loader->content["ui/assetmaps/cards"] = std::make_shared<TextAsset>(
        R"({"rarityColors":["#ff0000"],"items":[{"id":"Frog","picture":"x"}],"folders":["hero","card"]})");
    loader->content["ui/events/damaged"] = std::make_shared<TextAsset>("{");
    std::shared_ptr<const CardMap> map;
    const auto cards =
        ContentInstancier::GetAssetMap<CardMap>("Cards", [&](std::shared_ptr<const CardMap> found) { map = found; });
    cards->Step();
    ASSERT_TRUE(map);
    EXPECT_EQ(map->GetItemConfig("Frog")->picture, "x");
    // Hedgehog has no entry under items. Its picture is formed from a folder of the table and the
    // id in lower case.
    EXPECT_EQ(map->GetItemConfig("Hedgehog")->picture, "card/hedgehog");
    EXPECT_FALSE(map->GetItemConfig("nobody"));
    EXPECT_FALSE(map->GetItemConfig(""));
    EXPECT_EQ(map->GetColorForRarity(0), (Color{1, 0, 0, 1}));
    // An index outside the table gives opaque black, and a table without frames gives null.
    EXPECT_EQ(map->GetColorForRarity(-1), (Color{0, 0, 0, 1}));
    EXPECT_FALSE(map->GetFrameForRarity(0));

    int calls = 0;
    const auto damaged = ContentInstancier::GetEventDescription(
        "damaged", [&](const std::shared_ptr<const EventDescription>& found) { calls += !found; });
    damaged->Step();
    EXPECT_EQ(calls, 1);
}

TEST_F(Content, MusicPlaysWhenItHasArrived) {
    const auto music = std::make_shared<MusicObject>();
    music->clip = std::make_shared<SoundClip>(SoundSamples{1, 8000, std::vector<std::int16_t>(8000)});
    loader->content["audio/objects/music/lobby"] = music;
    auto& manager = Scenes::Persistent().AddObject("music").Add<MusicManager>();
    // The player is a temporary, so the load has to finish without it. The manager sits in the
    // persistent scene and is still there when the clip arrives.
    const auto loading = BundleMusicPlayer(&manager).PlayMusicLoop("Lobby", false);
    BundleMusicPlayer(&manager).PlayMusicLoopNext("missing", false);
    EXPECT_FALSE(manager.IsPlaying());
    Arrive();
    EXPECT_TRUE(manager.IsPlaying());
    // "missing" has no content, so it must not leave an entry in the queue.
    EXPECT_EQ(manager.MusicQueueLength(), 0u);
}

TEST_F(Content, NewObjectsComeIntoTheCurrentScene) {
    loader->holds = false;
    SceneObject* made = nullptr;
    const auto loading =
        ContentInstancier::GetInstance("prefabs/match/units/frog", [&](SceneObject* object) { made = object; });
    loading->Step();
    ASSERT_TRUE(made);
    EXPECT_TRUE(made->IsActive());
    EXPECT_EQ(made->OwnScene().Name(), "lobby");
    ContentInstancier::GetSpecialOffer("MixedCase", {})->Step();
    ContentInstancier::GetCardImage("MixedCase", {})->Step();
    // Special offers keep the case of their id, while card images are put into lower case.
    EXPECT_THAT(loader->asked, ElementsAre(testing::_, "ui/specialoffers/MixedCase", "ui/images/mixedcase"));
}

TEST_F(Content, EveryCardHasItsPicture) {
    ContentInstancier::SetLoader(std::make_shared<ResourcesLoader>(Places::Content()));
    for (const char* id : {"Rifleman", "Vevoriro", "tower_moon"}) {
        // Step returns true while the load goes on, and the thread yields in between because
        // ResourcesLoader may need time for real files. The assertion on image has to stop the
        // test, as the lines after it dereference the pointer.
        const Image* image = nullptr;
        const auto loading = ContentInstancier::GetCardImage(
            id, [&](SceneObject* object) { image = object ? object->Get<Image>() : nullptr; });
        while (loading->Step()) std::this_thread::yield();
        ASSERT_TRUE(image) << id;
        EXPECT_TRUE(Pictures::Has("card/" + std::string(id))) << id;
        EXPECT_TRUE(image->GetSprite()) << id;
    }
}

}  // namespace
}  // namespace Korrund
