/*
 * Checks how settings, the server notice and data listeners behave while a fake library runs and
 * after it ends. Values written by the library and by the program can be read from both sides, and
 * a remote configuration takes precedence once it runs. Each test restarts the library first,
 * because these classes are used through static functions. The remote source consists of lambdas
 * over local variables, so a test changes its answers by assigning to them.
 */
#include <gmock/gmock.h>

#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/Native.h"
#include "Tovrenn.Interop/ServerStatus.h"
#include "Tovrenn.Interop/SettingsManager.h"
#include "tests/Tovrenn.Interop/FakeLibrary.h"

namespace Korrund {
namespace {

using testing::ElementsAre;

// Reads a key through NATIVE(GetKeyValue) instead of SettingsManager; the two can differ, as with
// the login address below.
std::string Read(const char* key) {
    return NATIVE(GetKeyValue)(key);
}

TEST(Settings, RemoteConfigurationOverridesWhatWasWritten) {
    RestartLibrary();
    SettingsManager::SetupDll();
    std::map<std::string, std::string> defaults, remote{{"b", "remote"}};
    bool runs = false;
    SettingsManager::SetRemoteConfig(
        {[&] { return runs; },
         [&](const std::string& key) { return remote.contains(key) ? remote[key] : defaults[key]; },
         [&](const std::string& key, const std::string& value) { defaults[key] = value; }});
    library.write("a", "1");
    library.write("b", "2");
    // Until the remote configuration runs, the written values count, even for "b", which it
    // overrides. A key that was never written reads as empty.
    EXPECT_EQ(Read("a") + Read("b") + Read("never"), "12");
    runs = true;
    EXPECT_EQ(Read("a") + Read("b"), "1remote");
    library.write("a", "3");
    EXPECT_EQ(Read("a"), "3");

    remote["client_shop_tab"] = "gems";
    // "shop" and "tab" make the key client_shop_tab. A remote value for it wins over SetValue;
    // once that is cleared, GetValue returns what the library writes under the full key.
    SettingsManager::SetValue("shop", "tab", "cards");
    EXPECT_EQ(SettingsManager::GetValue("shop", "tab", ""), "gems");
    remote.clear();
    library.write("client_shop_tab", "offers");
    EXPECT_EQ(SettingsManager::GetValue("shop", "tab", ""), "offers");
}

TEST(Settings, TheLibraryIgnoresAStoredLoginAddress) {
    RestartLibrary();
    SettingsManager::SetupDll();
    EXPECT_EQ(SettingsManager::GetValue("gameclient", "loginurl", ""), BuildSettings::LoginUrl);
    // This changes what GetValue returns, but a read under the full key still gives the built-in
    // address. After DllEnd the stored value is no longer returned and the caller's default takes
    // its place.
    SettingsManager::SetValue("gameclient", "loginurl", "http://test/");
    EXPECT_EQ(SettingsManager::GetValue("gameclient", "loginurl", ""), "http://test/");
    EXPECT_EQ(Read("client_gameclient_loginurl"), BuildSettings::LoginUrl);
    DllUtil::DllEnd();
    EXPECT_EQ(SettingsManager::GetValue("gameclient", "loginurl", "default"), "default");
}

TEST(ServerStatus, AMalformedNoticeLeavesTheLastOne) {
    RestartLibrary();
    std::string notice = "?";
    SettingsManager::SetRemoteConfig({[] { return true; }, [&](const std::string&) { return notice; }, {}});
    // "?" can't be parsed and no notice came before it, so there is none to keep. The empty text
    // further down is no notice either, but by then the Maintenance notice has to remain.
    ServerStatus::UpdateServerStatus([](const auto& status) { EXPECT_FALSE(status); });
    notice = R"({"status":"Maintenance","start":0,"end":3600000})";
    ServerStatus::UpdateServerStatus([](const auto&) {});
    notice = "";
    ServerStatus::UpdateServerStatus([](const auto& status) {
        ASSERT_TRUE(status);
        EXPECT_TRUE(status->IsMaintenance());
        // The notice counts in milliseconds: 3600000 becomes 3600 seconds.
        EXPECT_EQ(status->GetMaintenanceUTCEnd(), Time::FromSeconds(3600));
    });
}

TEST(DllUtil, StartsOnceAndListensOnlyMeanwhile) {
    RestartLibrary();
    DllUtil::DllStart();
    EXPECT_EQ(DllUtil::GetVersion(), "1.2.3");
    std::string heard;
    const auto listen = [&](std::string_view key, std::string_view value, bool existed) {
        heard += std::string(key) + "=" + std::string(value) + (existed ? " " : "+ ");
    };
    {
        const auto one = DllUtil::AddListenerToData("/a", listen);
        const auto two = DllUtil::AddListenerToData("/a", listen);
        // A change at /a/b reaches both listeners on the parent path /a. The final 0 arrives as
        // `existed` being false, which `listen` marks with "+".
        library.changed("/a", "/a/b", "1", 0);
    }
    EXPECT_EQ(heard, "/a/b=1+ /a/b=1+ ");
    DllUtil::DllEnd();
    EXPECT_FALSE(DllUtil::AddListenerToData("/a", listen));
    // Two listeners on one path share a single registration, which ends with their scope and
    // before AppEnd. The attempt after DllEnd leaves no call behind.
    EXPECT_THAT(library.calls, ElementsAre("listen /a", "leave /a", "AppEnd"));
}

}  // namespace
}  // namespace Korrund
