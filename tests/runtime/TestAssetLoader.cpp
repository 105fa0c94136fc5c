/*
 * Checks that an asset loader shows only what was asked for last, whatever order the answers come
 * in. The tests hold the answers back and deliver them by hand: through Delivery for the general
 * loader, and through a stored callback for the one that borrows objects from a pool.
 */
#include <gmock/gmock.h>

#include "Engine/Engine.h"
#include "Engine/Scenes.h"
#include "Tovrenn.Runtime/ui/InstanceAssetLoader.h"

namespace Korrund {
namespace {

using Text = std::shared_ptr<std::string>;

// Finishes only when a test calls Bring or Fail, since Update does nothing. The result is set
// before the operation is marked as done.
struct Delivery : LoadingOperationOf<Text> {
    void Update() override {}
    void Bring(const std::string& text) {
        SetResult(std::make_shared<std::string>(text));
        SetDone();
    }
    using LoadingOperation::Fail;
};

struct Loader : AssetLoader<Text> {
    // In the order of the requests, so that a test can answer them in any order.
    std::vector<std::shared_ptr<Delivery>> deliveries;
    std::vector<std::string> log;

    std::shared_ptr<Operation> Load(const std::string&) override {
        return deliveries.emplace_back(std::make_shared<Delivery>());
    }
    void InitializeAsset(const Text& text) override { log.push_back("show " + *text); }
    void DisposeAsset(const Text& text) override { log.push_back("drop " + *text); }
};

TEST(AssetLoader, ShowsOnlyTheNewestRequest) {
    auto& object = Scenes::Persistent().AddObject("loader");
    auto& loader = object.Add<Loader>();
    loader.loading = &object.AddChild("loading");
    std::string answers;
    const auto answer = [&](const Text& text) { answers += text ? *text + " " : "nothing "; };

    loader.LoadAsset("a", answer);
    loader.LoadAsset("b", answer);
    EXPECT_TRUE(loader.loading->IsActive());
    loader.deliveries[0]->Bring("a");
    loader.deliveries[1]->Bring("b");
    EXPECT_TRUE(loader.Loaded());
    EXPECT_FALSE(loader.loading->IsActive());

    loader.LoadAsset("c", answer);
    loader.deliveries[2]->Fail("not there");
    EXPECT_FALSE(loader.Loaded());
    EXPECT_FALSE(loader.loading->IsActive());
    loader.LoadAsset("", answer);
    EXPECT_TRUE(loader.Loaded());
    // The replaced request "a" gets no answer. The failed "c" and the empty name both answer with
    // null, and the empty name still counts as loaded.
    EXPECT_EQ(answers, "b nothing nothing ");
    EXPECT_THAT(loader.log, testing::ElementsAre("show b", "drop b"));
    Engine::Reset();
}

// Holds just the latest callback, so the test takes the first one out before it asks again.
ContentInstancier::PooledCallback waiting;

TEST(AssetLoader, GivesObjectsBackToTheirPool) {
    struct Emotes : InstanceAssetLoader {
        Emotes()
            : InstanceAssetLoader([](std::string_view, ContentInstancier::PooledCallback callback) {
                  waiting = std::move(callback);
                  return std::make_shared<CancellationToken>();
              }) {}
    };
    auto& scene = Scenes::Persistent();
    auto& loader = scene.AddObject("loader").Add<Emotes>();
    int returned = 0;
    const auto make = [&] {
        auto& item = scene.AddObject("emote").Add<SimplePoolableObject>();
        item.push = [&](SimplePoolableObject&) { returned++; };
        item.Activate();
        return &item;
    };
    loader.LoadAsset("laugh");
    const auto first = std::exchange(waiting, nullptr);
    loader.LoadAsset("cry");
    first(make());  // too late: a newer request has replaced it
    EXPECT_EQ(returned, 1);
    auto* cry = make();
    waiting(cry);
    EXPECT_EQ(cry->Object().Parent(), &loader.Object());
    // Returns the object in use: the late first one made the count 1, and this one makes it 2.
    loader.Unload();
    EXPECT_EQ(returned, 2);
    // This global outlives the test, so the callback is dropped before the reset removes the
    // loader.
    waiting = nullptr;
    Engine::Reset();
}

}  // namespace
}  // namespace Korrund
