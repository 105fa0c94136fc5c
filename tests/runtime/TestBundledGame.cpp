/*
 * Starts the whole application in an empty temporary folder and lets it download its content from
 * a folder named by an environment variable. The fixture prepares the folder and the variable
 * before a test starts the application, and afterwards resets the global managers so that the next
 * test finds none of their state. Everything is awaited by running frames, since downloads take
 * real time. The last test needs no application and only checks how download addresses are formed.
 */
#include <gmock/gmock.h>

#include <cstdlib>
#include <filesystem>
#include <thread>

#include "Corvane.Runtime/foundation/bundles/BackgroundDownloader.h"
#include "Corvane.Runtime/foundation/sound/MusicManager.h"
#include "Engine/Drawing/Pictures.h"
#include "Engine/Engine.h"
#include "FirebaseWrapper.Runtime/AppManager.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Runtime/account/AccountManager.h"
#include "Tovrenn.Runtime/core/BundleInitialisation.h"
#include "Tovrenn.Runtime/core/GameInitialization.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "Tovrenn.Runtime/ui/FloatingAlert.h"
#include "Tovrenn.Runtime/ui/SetBackgroundDownload.h"
#include "base/Files.h"
#include "game/Application.h"
#include "tests/Places.h"

namespace Korrund {
namespace {

namespace fs = std::filesystem;

// The front end of a game that was installed with little content.
class BundledGame : public testing::Test {
protected:
    // The tests use relative paths, so the working folder has to be changed first. The variable
    // has to be set before StartApplication.
    BundledGame() {
        fs::create_directories(folder);
        fs::current_path(folder);
        setenv("MIREVALE_CONTENT", Places::ContentToDownload().c_str(), 1);
    }
    ~BundledGame() override {
        ContentInstancier::Reset();
        AppManager::Reset();
        Engine::Reset();
        AccountManager::Reset();
        // The pictures were opened from the downloaded content, which is about to be deleted, so
        // they are opened from the program's own folder again.
        Pictures::Open(ProgramFolder() / "content/pictures");
        unsetenv("MIREVALE_CONTENT");
        // The folder is left before it is removed, so that the process doesn't stay in a folder
        // that is gone.
        fs::current_path("/");
        fs::remove_all(folder);
    }
    template <class Condition>
    [[nodiscard]] static bool Await(const Condition& condition) {
        // At most 400 seconds of game time (20000 × 0.02), but at least 20 seconds of real time,
        // because the pause of a millisecond gives the downloads a chance to proceed.
        for (int frame = 0; frame < 20000; frame++) {
            if (condition()) return true;
            Engine::Frame(0.02f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return false;
    }

    // The process id keeps test runs that happen at the same time out of each other's folder.
    const fs::path folder = fs::temp_directory_path() / ("mirevale-bundled-" + std::to_string(getpid()));
};

TEST_F(BundledGame, DownloadsWhatAScreenNeedsAndThenTheRest) {
    // A file of another build and a download that broke off. Both must lie there before the start,
    // which has to clear them away.
    WriteFile("AssetBundles/ui/old.0123", "of an earlier build");
    WriteFile("AssetBundles/texts/english.0123.7.tmp", "half a fi");
    // With a remembered player the start leads to the lobby. The next test goes without one and
    // arrives at the intro.
    RememberPlayer();
    StartApplication();
    ASSERT_TRUE(Await([] { return PluginManager::MachineState() == "lobby"; }));
    const GameInitialization& game = *PluginManager::Instance()->gameInitialization;
    EXPECT_FALSE(fs::exists("AssetBundles/ui/old.0123") || fs::exists("AssetBundles/texts/english.0123.7.tmp"));

    EXPECT_TRUE(Await([&] { return game.musicManager->IsPlaying(); }));

    // The display of the download is put together by hand, so its text, gauge and fill must be
    // wired before the next frame runs.
    SceneObject& label = Scenes::Persistent().AddObject("download");
    auto& status = label.Add<SetBackgroundDownload>();
    status.text = &label.AddChild("text").Add<Label>();
    status.filler = &label.AddChild("filler").Add<Gauge>();
    status.filler->fill = &label.AddChild("fill").Add<Panel>();

    // Asks for a screen while the rest is still being downloaded, and so needs its bundles out of
    // turn.
    const Owned<SceneOperation> screen = game.assetLoader->LoadSceneAsync("ui/windows/gallery", "Gallery", true, 1);
    screen->Run();
    ASSERT_TRUE(Await([&] { return screen->Done(); }));
    EXPECT_TRUE(screen->Result()) << screen->ErrorText();
    EXPECT_TRUE(Await([] { return Pictures::IsReady("icon/gem"); }));
    EXPECT_THAT(status.text->Text(), testing::MatchesRegex("[0-9.]+/[0-9.]+mb"));

    // The display hides itself at the end of the download. That is why its text is read before
    // this point.
    ASSERT_TRUE(Await([&] { return !label.IsActive(); }));
    EXPECT_EQ(game.backgroundDownloader->State(), BackgroundDownloader::Estate::completed);
}

TEST_F(BundledGame, NamesMissingContentAndStartsWhenItHasArrived) {
    const fs::path metas = "AssetBundles/Android/metas.json";
    fs::copy(Places::ContentToDownload(), "content", fs::copy_options::recursive);
    fs::remove("content" / metas);
    // Replaces the value set by the fixture with a copy that lacks one file, leaving the shared
    // content untouched. The path is absolute, so it doesn't depend on the working folder.
    setenv("MIREVALE_CONTENT", fs::absolute("content").c_str(), 1);
    StartApplication();
    const auto alert = [] { return Scenes::FindComponent<FloatingAlert>(); };
    ASSERT_TRUE(Await([&] { return alert() && alert()->messageAnimation->Object().IsActive(); }));
    EXPECT_THAT(alert()->message->Text(), testing::HasSubstr("metas.json: can't be read"));
    EXPECT_EQ(PluginManager::MachineState(), "configuration");

    // Nothing is pressed or restarted here: the application must try again by itself once the file
    // is there.
    fs::copy(Places::ContentToDownload() / metas, "content" / metas);
    EXPECT_TRUE(Await([] { return PluginManager::MachineState() == "intro"; }));
}

TEST_F(BundledGame, MirrorsAreFoundByTheRulesOfAddresses) {
    // The end of an address is replaced from its last slash on. With a final slash "AssetBundles/"
    // is kept, without it "AssetBundles" is dropped, and a query such as "?y=/z" never counts as
    // part of the path.
    const std::pair<const char*, const char*> cases[] = {
        {"https://a.example/AssetBundles/", "https://a.example/AssetBundles/Android/1"},
        {"https://a.example/AssetBundles", "https://a.example/Android/1"},
        {"https://a.example", "https://a.example/Android/1"},
        {"https://a.example/x/?y=/z", "https://a.example/x/Android/1"},
    };
    for (const auto& [base, url] : cases) EXPECT_EQ(BundleInitialisation::GetDownloadUrl(base), url);
    // A text that is no full address leads to the local server, whose port may differ from run to
    // run.
    EXPECT_THAT(BundleInitialisation::GetDownloadUrl("nowhere"),
                testing::MatchesRegex("http://127.0.0.1:[0-9]+/storage/AssetBundles/Android/1"));
}

}  // namespace
}  // namespace Korrund
