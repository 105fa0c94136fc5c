#include <httplib.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <zip.h>

#include <csignal>
#include <fstream>

#include "Corvane.Runtime/foundation/bundles/AssetBundleLoadingOperation.h"
#include "Corvane.Runtime/foundation/bundles/AssetBundleManager.h"
#include "Corvane.Runtime/foundation/bundles/BackgroundDownloader.h"
#include "Corvane.Runtime/foundation/bundles/HttpDownloadOperation.h"
#include "Engine/Bundles/Md5.h"
#include "Engine/SceneFile/SceneFiles.h"
#include "Engine/Scenes.h"
#include "base/Files.h"
#include "tests/StopServer.h"
#include "tests/foundation/FoundationTest.h"

namespace Corvane {
namespace {

namespace fs = std::filesystem;

using Files = std::vector<std::pair<std::string, std::string>>;

void Pack(const fs::path& bundle, const Files& files) {
    fs::create_directories(bundle.parent_path());
    zip* archive = zip_open(bundle.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (const auto& [name, text] : files) {
        zip_source* source = zip_source_buffer(archive, text.data(), text.size(), 0);
        zip_file_add(archive, name.c_str(), source, 0);
    }
    ASSERT_EQ(zip_close(archive), 0);
}

// Two mirrors, "/a" and "/b", with prepared responses.
class Mirrors {
public:
    Mirrors() {
        server_.Get("/(a|b)/(.*)", [this](const httplib::Request& request, httplib::Response& answer) {
            Answer(request.matches[1], request.matches[2], answer);
        });
        server_.set_keep_alive_max_count(1);
        port_ = server_.bind_to_any_port("127.0.0.1");
        thread_ = std::thread([this] { server_.listen_after_bind(); });
    }
    ~Mirrors() {
        isHeld = false;
        StopServer(server_);
        thread_.join();
    }
    std::vector<std::string> Urls() const {
        const std::string address = "http://127.0.0.1:" + std::to_string(port_);
        return {address + "/a", address + "/b"};
    }
    std::string TakeLog() {
        const std::lock_guard lock(mutex_);
        return std::exchange(log_, {});
    }

    fs::path folder = "mirror";
    // The next responses: (e)rror, (c)ut off, (d)amaged, (.) correct. The last one is repeated.
    std::string plan = ".";
    std::atomic<bool> isHeld = false;  // true: downloads stop in the middle of a file

private:
    void Answer(const std::string& mirror, const std::string& file, httplib::Response& answer) {
        const std::lock_guard lock(mutex_);
        log_ += mirror;
        const char how = plan.front();
        if (plan.size() > 1) plan.erase(0, 1);
        std::string contents = ReadFile(folder / file).value_or("");
        if (how == 'e' || contents.empty()) {
            answer.status = contents.empty() ? 404 : 503;
            return;
        }
        if (how == 'd') contents[contents.size() / 2] ^= 1;
        const std::size_t size = contents.size();
        answer.set_content_provider(size, "application/octet-stream",
                                    [this, how, contents](std::size_t from, std::size_t, httplib::DataSink& sink) {
                                        const std::size_t half = contents.size() / 2;
                                        if (from == 0) return sink.write(contents.data(), half);
                                        while (isHeld) std::this_thread::sleep_for(std::chrono::milliseconds(1));
                                        if (how == 'c') return false;
                                        return sink.write(contents.data() + from, contents.size() - from);
                                    });
    }

    httplib::Server server_;
    std::mutex mutex_;
    std::string log_;
    int port_ = 0;
    std::thread thread_;
};

class Bundles : public FoundationTest {
protected:
    Bundles() {
        fs::create_directories(folder);
        fs::current_path(folder);
    }
    ~Bundles() override {
        Engine::Reset();
        AssetBundle::Reset();
        fs::current_path("/");
        fs::remove_all(folder);
    }

    void Include(const std::string& name, const Files& files, std::vector<std::string> dependencies = {}) {
        Pack("local/" + name + ".bundle", files);
        manifest.bundles.push_back({name, "", std::move(dependencies)});
        included.push_back(name);
    }
    void Offer(const std::string& name, const Files& files) {
        Pack("mirror/packed", files);
        const std::string crc = Md5OfFile("mirror/packed");
        metas.push_back({name, crc, fs::file_size("mirror/packed")});
        manifest.bundles.push_back({name, "", {}});
        fs::create_directories(fs::path("mirror/" + name).parent_path());
        fs::rename("mirror/packed", "mirror/" + name + "." + crc);
    }
    // Creates the catalogue of a game that has just started.
    AssetBundleManager Start() {
        downloader = std::make_shared<HttpAssetBundleDownloader>(mirrors.Urls());
        return AssetBundleManager(
            std::make_shared<AssetBundleLoadManager>(downloader, manifest, "local", "", included, metas));
    }

    static void Frame(float seconds = 0.5f) {
        Engine::Frame(seconds);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    template <class Condition>
    [[nodiscard]] static bool Await(const Condition& condition) {
        for (int frame = 0; frame < 5000; frame++) {
            if (condition()) return true;
            Frame();
        }
        return false;
    }
    std::string Load(AssetBundleManager& loader, const std::string& path, const std::string& name = {}) {
        const Owned<AssetOperation> load = loader.LoadAssetAsync(path, name, 1);
        load->Run();
        if (!Await([&] { return load->Done(); })) return "never done";
        if (load->IsFaulted()) return load->ErrorText();
        const auto* text = dynamic_cast<const TextAsset*>(load->Result().get());
        return text ? text->text : "nothing";
    }
    static std::vector<std::string> CachedFiles() {
        std::vector<std::string> files;
        std::error_code none;
        for (const auto& entry : fs::recursive_directory_iterator("AssetBundles", none))
            if (entry.is_regular_file()) files.push_back(fs::relative(entry.path(), "AssetBundles"));
        std::ranges::sort(files);
        return files;
    }

    const fs::path folder = fs::path(testing::TempDir()) / ("bundles-" + std::to_string(getpid()));
    Mirrors mirrors;
    AssetBundleManifest manifest;
    std::vector<std::string> included;
    std::vector<BundleMeta> metas;
    std::shared_ptr<HttpAssetBundleDownloader> downloader;
};

TEST_F(Bundles, TheExactNameComesFirst) {
    for (const char* name : {"old/cards", "cards", "ui/heroes.hd", "ui/_", "other/hats"})
        Include(name, {{"x.txt", name}, {"_.txt", "common {name}"}});
    AssetBundleManager loader = Start();
    const auto final = [&](const char* name) { return loader.LoadManager()->GetFinalBundleName(name); };
    EXPECT_EQ(final("cards"), "cards");
    EXPECT_EQ(final("hats"), "other/hats");
    EXPECT_EQ(final("ui/boots"), "ui/_");
    EXPECT_EQ(final("nowhere/boots"), "nowhere/boots");
    EXPECT_EQ(Load(loader, "UI/Boots"), "common boots");
    EXPECT_THAT(Load(loader, "nowhere/boots"), testing::HasSubstr("can't be opened"));
    EXPECT_EQ(mirrors.TakeLog(), "");
}

TEST_F(Bundles, ABundleIsOpenAsLongAsItIsUsed) {
    Include("shared", {{"templates/all.xml", "<Templates><template name=\"Box\"><Object/></template></Templates>"}});
    Include("ui/windows/chest", {{"scenes/Chest.xml", "<Object><Box name=\"lid\"/></Object>"}}, {"shared"});
    Include("ui/other", {{"a.txt", "A"}, {"b.txt", "B"}}, {"shared"});
    SceneFiles::SetFolder({});
    Scenes::SetBuilder(SceneFiles::Build);
    AssetBundleManager loader = Start();
    const auto isOpen = [](const char* file) { return AssetBundle::Holding(file) != nullptr; };

    Owned<SceneOperation> chest = loader.LoadSceneAsync("ui/windows/chest", "Chest", true, 1);
    Owned<AssetsOperation> other = loader.LoadAllAssetAsync("ui/other", 1);
    chest->Run();
    other->Run();
    ASSERT_TRUE(Await([&] { return chest->Done() && other->Done(); }));
    ASSERT_TRUE(chest->Result()) << chest->ErrorText();
    EXPECT_TRUE(chest->Result()->Roots().front()->FindBelow("lid"));
    EXPECT_EQ(other->Result().size(), 2u);

    chest = nullptr;
    EXPECT_TRUE(isOpen("scenes/Chest.xml"));  // closed at the end of the frame
    Frame();
    EXPECT_FALSE(isOpen("scenes/Chest.xml"));
    EXPECT_TRUE(isOpen("templates/all.xml"));
    other = nullptr;
    EXPECT_FALSE(isOpen("templates/all.xml"));
}

TEST_F(Bundles, IncompleteFilesFromMirrorsAreNeverUsed) {
    struct {
        const char *plan, *asked, *outcome;
    } cases[] = {{".", "a", "frog"},
                 {"c.", "aa", "frog"},
                 {"ed.", "aab", "frog"},
                 {"dcec.", "aabba", "frog"},
                 {"e", "aabba", "HTTP/1.1 503"},
                 {"c", "aabba", "Transferred a partial file"},
                 {"d", "aabba", "CRCMismatchException"}};
    Offer("cards/frog", {{"frog.txt", "frog"}});
    for (const auto& one : cases) {
        mirrors.plan = one.plan;
        AssetBundleManager loader = Start();
        EXPECT_THAT(Load(loader, "cards/frog"), testing::HasSubstr(one.outcome)) << one.plan;
        EXPECT_EQ(mirrors.TakeLog(), one.asked) << one.plan;
        EXPECT_EQ(CachedFiles().size(), one.outcome == std::string("frog") ? 1u : 0u) << one.plan;

        mirrors.plan = ".";  // the next attempt succeeds, and needs no mirror if the file was complete
        EXPECT_EQ(Load(loader, "cards/frog"), "frog") << one.plan;
        EXPECT_EQ(CachedFiles(), std::vector{"cards/frog." + metas[0].crc});
        fs::remove_all("AssetBundles");
        mirrors.TakeLog();
    }
}

TEST_F(Bundles, ACachedFileThatWasDamagedIsDownloadedAnew) {
    Offer("cards/frog", {{"frog.txt", "frog"}});
    AssetBundleManager loader = Start();
    EXPECT_EQ(Load(loader, "cards/frog"), "frog");
    const fs::path file = downloader->GetCachePathForBundle("cards/frog", metas[0].crc);
    fs::resize_file(file, 30);
    EXPECT_EQ(Load(loader, "cards/frog"), "frog");
    EXPECT_EQ(mirrors.TakeLog(), "aa");

    std::string contents = *ReadFile(file);
    contents[contents.rfind("frog.txt")] = 'd';  // damages the list of names
    WriteFile(file, contents);
    EXPECT_EQ(Load(loader, "cards/frog"), "frog");

    // The archive can be opened, but its content was changed.
    contents = *ReadFile(file);
    contents.replace(contents.find("frog", contents.find("frog.txt") + 1), 4, "toad");
    WriteFile(file, contents);
    EXPECT_THAT(Load(loader, "cards/frog"), testing::HasSubstr("frog.txt is damaged"));
    EXPECT_EQ(Load(loader, "cards/frog"), "frog");
}

TEST_F(Bundles, AFullDiskLeavesNothingBehind) {
    Offer("cards/frog", {{"frog.txt", std::string(100000, 'q')}, {"random.txt", std::string(300, 'r')}});
    AssetBundleManager loader = Start();
    rlimit usual;
    getrlimit(RLIMIT_FSIZE, &usual);
    const rlimit full{100, usual.rlim_max};
    const auto before = signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &full);
    const std::string outcome = Load(loader, "cards/frog");
    setrlimit(RLIMIT_FSIZE, &usual);
    signal(SIGXFSZ, before);
    EXPECT_THAT(outcome, testing::HasSubstr("HttpDownloadOperation"));
    EXPECT_TRUE(CachedFiles().empty());
    EXPECT_EQ(Load(loader, "cards/frog", "random"), std::string(300, 'r'));
}

TEST_F(Bundles, WhatAScreenNeedsGoesBeforeTheBackground) {
    for (const char* name : {"a", "b", "c", "d", "e", "screen"}) Offer(name, {{"x.txt", name}});
    AssetBundleManager loader = Start();
    BackgroundDownloader background(loader.LoadManager(), {"a", "b", "c", "d", "e"});
    int completed = 0;
    background.onDownloaded = [&] { completed++; };

    // Background downloads wait while a screen is loading a file, and continue when the screen cancels it.
    mirrors.isHeld = true;
    Owned<AssetOperation> screen = loader.LoadAssetAsync("screen", "", 1);
    screen->Run();
    ASSERT_TRUE(Await([&] { return mirrors.TakeLog() == "a"; }));
    background.StartDownloads();
    for (int i = 0; i < 20; i++) Frame();
    EXPECT_EQ(mirrors.TakeLog(), "");
    screen = nullptr;
    ASSERT_TRUE(Await([&] { return mirrors.TakeLog().size() > 0; }));
    EXPECT_EQ(background.State(), BackgroundDownloader::Estate::started);
    mirrors.isHeld = false;

    ASSERT_TRUE(Await([&] { return completed > 0; }));
    EXPECT_EQ(CachedFiles().size(), 5u);
    EXPECT_EQ(background.Progress(), 1);
    EXPECT_EQ(background.DownloadedBytes(), background.TotalBytes());
    EXPECT_EQ(completed, 1);
}

TEST_F(Bundles, ARetriedDownloadSurvivesTheFailedOne) {
    Offer("a", {{"x.txt", "A"}});
    AssetBundleManager loader = Start();
    mirrors.plan = "e";
    Owned<HttpDownloadOperation> failed = downloader->DownloadBundle("a", metas[0].crc, 1);
    failed->Run();
    ASSERT_TRUE(Await([&] { return failed->Done(); }));
    mirrors.plan = ".";
    const Owned<HttpDownloadOperation> next = downloader->DownloadBundle("a", metas[0].crc, 1);
    failed = nullptr;
    const Owned<HttpDownloadOperation> shared = downloader->DownloadBundle("a", metas[0].crc, 1);
    EXPECT_EQ(next.Get(), shared.Get());
}

// After the game was killed during a download, it downloads the rest at the next start.
TEST_F(Bundles, AKilledDownloadIsBegunAnew) {
    std::string noise;  // large enough to be written to disk before it is complete
    for (unsigned i = 0; i < 50000; i++) noise += std::to_string(i * 2654435761u);
    Offer("a", {{"x.txt", noise}});
    mirrors.isHeld = true;
    const pid_t game = fork();
    if (game == 0) {
        AssetBundleManager loader = Start();
        const auto load = loader.LoadAssetAsync("a", "", 1);
        load->Run();
        while (true) Frame();
    }
    const bool begun =
        Await([] { return CachedFiles().size() == 1 && fs::file_size("AssetBundles/" + CachedFiles()[0]) > 0; });
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
    mirrors.isHeld = false;
    ASSERT_TRUE(begun);
    EXPECT_THAT(CachedFiles()[0], testing::EndsWith(".tmp"));
    AssetBundleManager loader = Start();
    EXPECT_EQ(Load(loader, "a"), noise);
}

}  // namespace
}  // namespace Corvane
