#include <gmock/gmock.h>
#include <unistd.h>
#include <zip.h>

#include <fstream>

#include "Engine/Bundles/BundleLists.h"
#include "Engine/Bundles/Md5.h"
#include "base/Files.h"
#include "base/Json.h"
#include "content/Bundles.h"

namespace Corvane {
namespace {

namespace fs = std::filesystem;

std::string ReadPacked(const fs::path& bundle, const char* name) {
    zip* archive = zip_open(bundle.c_str(), ZIP_RDONLY, nullptr);
    if (!archive) return "no archive";
    std::string text(10000, '\0');
    zip_file* file = zip_fopen(archive, name, 0);
    text.resize(file ? static_cast<std::size_t>(zip_fread(file, text.data(), text.size())) : 0);
    if (file) zip_fclose(file);
    zip_discard(archive);
    return text;
}

TEST(Packing, ContentIsWhereTheGameLooksForIt) {
    const fs::path folder = fs::path(testing::TempDir()) / ("packing-" + std::to_string(getpid())),
                   out = folder / "out";
    const auto write = [&](const char* file, const char* text) { WriteFile(folder / file, text); };
    write("pictures/index.json", R"({"pages": [{"file": "icons.png"}, {"file": "cards.png"}, {"file": "sky.png"}],
        "pictures": [{"name": "icon/gem", "page": 0}, {"name": "card/frog", "page": 1}, {"name": "sky", "page": 2}]})");
    for (const char* page : {"pictures/icons.png", "pictures/cards.png", "pictures/sky.png"}) write(page, page);
    write("content/templates/all.xml", R"(<Templates><template name="Big"><Gem/></template>
        <template name="Gem" picture="icon/gem"><Image picture="{picture}"/></template></Templates>)");
    write("content/scenes/PopupGems.xml", R"(<PopupGems><Big/><Image picture="Sky"/></PopupGems>)");
    write("content/scenes/login.xml", "<Login/>");
    write("content/ui/descriptions/Frog.json", "{}");
    write("content/texts/english/gui.xml", "<t/>");
    write("content/texts/arabic/gallery.xml", "<t/>");
    write("content/data/cards.json", "{}");
    write("content/data/placement.json", "{}");
    write("content/ui/README.md", "");
    write("sounds/tap.ogg", "tap");

    const BundleSources sources{folder / "content", folder / "pictures", folder / "sounds", {"texts", "pictures/sky"}};
    PackBundles(sources, out);
    const fs::path local = out / "AssetBundles/Android";
    EXPECT_EQ(
        ReadFile(local / "includedBundles.txt"),
        "content/placement\npictures/cards\npictures/icons\nui/descriptions/frog\nui/shared\nui/windows/popupgems\n");
    EXPECT_EQ(ReadFile(out / "bundlePriority.txt"), "texts/english\npictures/sky\n");
    EXPECT_EQ(ReadPacked(local / "ui/shared.bundle", "scenes/login.xml"), "<Login/>");
    EXPECT_EQ(ReadPacked(local / "ui/shared.bundle", "sounds/tap.ogg"), "tap");

    const auto manifest =
        FromJson<AssetBundleManifest>(ReadPacked(local / "Android.bundle", "AssetBundleManifest.json"));
    ASSERT_TRUE(manifest.Find("ui/windows/popupgems"));
    EXPECT_THAT(manifest.Find("ui/windows/popupgems")->dependencies,
                testing::ElementsAre("pictures/icons", "pictures/sky", "ui/shared"));

    for (const BundleMeta& meta : FromJson<BundleMetaWrapper>(*ReadFile(local / "metas.json")).metas) {
        fs::path file = local / (meta.bundleName + ".bundle");
        if (!fs::exists(file)) file = out / "mirror/Android/1" / (meta.bundleName + "." + meta.crc);
        EXPECT_EQ(Md5OfFile(file), meta.crc) << file;
        EXPECT_EQ(fs::file_size(file), meta.size);
    }

    // Packs again after one change: only that bundle is written, and removed content is deleted.
    const auto before = fs::last_write_time(local / "ui/shared.bundle") - std::chrono::hours(1);
    for (const auto& entry : fs::recursive_directory_iterator(out)) fs::last_write_time(entry, before);
    write("content/ui/descriptions/Frog.json", R"({"a": 1})");
    fs::remove(folder / "content/scenes/PopupGems.xml");
    PackBundles(sources, out);
    std::vector<std::string> written;
    for (const auto& entry : fs::recursive_directory_iterator(out))
        if (entry.is_regular_file() && entry.last_write_time() != before) written.push_back(entry.path().filename());
    EXPECT_THAT(written,
                testing::UnorderedElementsAre("frog.bundle", "Android.bundle", "metas.json", "includedBundles.txt"));
    EXPECT_FALSE(fs::exists(local / "ui/windows/popupgems.bundle"));
    fs::remove_all(folder);
}

}  // namespace
}  // namespace Corvane
