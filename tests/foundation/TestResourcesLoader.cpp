/*
 * Runs the loader against a small folder of real files that each test writes anew and deletes at
 * the end. Operations are driven by hand: Step returns true while work remains, and afterwards the
 * result or the error text is read. Scenes come from a builder that the test supplies, so no scene
 * files are needed.
 */
#include "Corvane.Runtime/foundation/ResourcesLoader.h"
#include "Engine/Loom.h"
#include "base/Files.h"
#include "tests/foundation/FoundationTest.h"

namespace Corvane {
namespace {

class ResourcesLoaderTest : public FoundationTest {
protected:
    ResourcesLoaderTest() {
        WriteFile(folder / "texts/b.txt", "two");
        WriteFile(folder / "texts/a.json", "one");
        WriteFile(folder / "other/unknown.zzz", "");
    }
    ~ResourcesLoaderTest() override { std::filesystem::remove_all(folder); }

    // Steps the load to its end on this thread and returns the text of the asset or, if it failed,
    // of the error, so that both outcomes can be compared as strings.
    std::string Load(const std::string& path, const std::string& name) {
        const Owned<AssetOperation> load = loader.LoadAssetAsync(path, name, 1);
        std::string answer;
        load->Then([&](const std::shared_ptr<Asset>& asset) { answer = dynamic_cast<TextAsset&>(*asset).text; },
                   [&](const Error& error) { answer = error.what(); });
        while (load->Step()) std::this_thread::yield();
        return answer;
    }

    // Must stand before the loader, which is built from it. The process id keeps test runs side by
    // side out of each other's files.
    const std::filesystem::path folder =
        std::filesystem::path(testing::TempDir()) / ("resources-" + std::to_string(getpid()));
    ResourcesLoader loader{folder};
};

TEST_F(ResourcesLoaderTest, AssetsAreFoundByNameWithoutExtension) {
    EXPECT_EQ(Load("texts", "a"), "one");
    EXPECT_EQ(Load("texts/b", ""), "two");
    EXPECT_EQ(Load("texts", "c"), "Error : Result is null");
    EXPECT_THAT(Load("other", "unknown"), testing::HasSubstr("unknown.zzz: no kind of asset"));
}

TEST_F(ResourcesLoaderTest, TheFileUnderscoreReplacesMissingFiles) {
    // The name asked for takes the place of each {name}; a file that exists, such as a.json, still
    // wins.
    WriteFile(folder / "texts/_.txt", "{name} and {name}");
    EXPECT_EQ(Load("texts/a", ""), "one");
    EXPECT_EQ(Load("texts/c", ""), "c and c");
}

TEST_F(ResourcesLoaderTest, AFolderIsReadInOneStep) {
    const Owned<AssetsOperation> all = loader.LoadAllAssetAsync("texts", 1);
    EXPECT_FALSE(all->Step());
    ASSERT_EQ(all->Result().size(), 2u);
    EXPECT_EQ(all->Result()[0]->name, "a");
    const Owned<AssetsOperation> none = loader.LoadAllAssetAsync("nowhere", 1);
    EXPECT_FALSE(none->Step());
    EXPECT_THAT(none->ErrorText(), testing::HasSubstr("nowhere"));
}

TEST_F(ResourcesLoaderTest, AnAdditiveSceneClosesWithItsOperation) {
    Scenes::SetBuilder([](Scene& scene) {
        if (scene.Name() == "missing") throw Error("no scene missing");
        scene.AddObject("root");
    });
    Owned<SceneOperation> lobby = loader.LoadScene("", "lobby", false, 1);
    Owned<SceneOperation> popup = loader.LoadSceneAsync("", "popup", true, 1);
    Owned<SceneOperation> missing = loader.LoadScene("", "missing", true, 1);
    EXPECT_FALSE(lobby->Step());
    EXPECT_TRUE(popup->Step());
    EXPECT_FALSE(popup->Step());
    EXPECT_FALSE(missing->Step());
    EXPECT_EQ(missing->ErrorText(), "no scene missing");
    EXPECT_EQ(popup->Result().Get(), Scenes::Find("popup"));
    // Dropping the operation closes the popup, loaded with true, but not the lobby, loaded with
    // false.
    lobby = nullptr;
    popup = nullptr;
    EXPECT_TRUE(Scenes::Find("lobby"));
    EXPECT_FALSE(Scenes::Find("popup"));
}

}  // namespace
}  // namespace Corvane
