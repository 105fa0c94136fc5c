/*
 * Tests which source decides a remote value: the defaults given to Init, the service's own values,
 * or remote-config.json in the working folder, which wins over both. Write replaces that file, and
 * Run gives the manager time to notice it, so the tests can change values while the game runs.
 */
#include "FirebaseWrapper.Runtime/RemoteConfigManager.h"
#include "ServicesTest.h"
#include "base/Error.h"

namespace Corvane {
namespace {

using Remote = RemoteConfigManager;
using testing::ElementsAre;

class RemoteConfig : public ServicesTest {
protected:
    // The result is read as soon as Remote::Init returns, so a later answer would count as a
    // failure.
    bool Init(Params defaults) {
        bool succeeded = false;
        Remote::Init(std::move(defaults), [&](bool answer) { succeeded = answer; });
        return succeeded;
    }
    // Sets a new modification time each time, because a file system may give two quick writes the same one.
    void Write(std::string_view json) {
        WriteFile("remote-config.json", json);
        std::filesystem::last_write_time(
            "remote-config.json", std::filesystem::file_time_type::clock::now() + std::chrono::seconds(++writes_));
    }

private:
    int writes_ = 0;
};

TEST_F(RemoteConfig, AFlagSwitchesInTheRunningGame) {
    EXPECT_FALSE(Remote::GetValue<bool>("news"));
    Write(R"({"matches": 7, "own": "text"})");
    ASSERT_TRUE(Init({{"news", true}, {"matches", 5}, {"page", "home"}}));
    EXPECT_TRUE(Remote::GetValue<bool>("news"));
    // The file's 7 beats the default 5, and own can be read although no default names it.
    EXPECT_EQ(Remote::GetValue<int>("matches"), 7);
    EXPECT_EQ(Remote::GetValue<std::string>("own"), "text");
    EXPECT_EQ(Remote::GetValue<std::string>("unknown"), "");
    // A missing key gives an empty value, but "home" can't become an int and throws.
    EXPECT_THROW(Remote::GetValue<int>("page"), Error);

    std::vector<std::string> updated;
    const Subscription listening =
        Remote::onValuesUpdated().Connect([&](const std::vector<std::string>& keys) { updated = keys; });
    Write(R"({"matches": 7, "news": "false"})");
    Run(1);
    EXPECT_FALSE(Remote::GetValue<bool>("news"));
    // Lists what differs: news went from true to false, and own is no longer in the file. The
    // unchanged 7 isn't reported.
    EXPECT_THAT(updated, ElementsAre("news", "own"));

    // Invalid input changes nothing: a broken file, or a value of another type.
    Write(R"({"news": tr)");
    Run(1);
    EXPECT_FALSE(Remote::GetValue<bool>("news"));
    Write(R"({"news": "perhaps", "matches": [1]})");
    Run(1);
    // This file is well-formed and replaces the last good one, but neither value fits its type.
    // The defaults, true and 5, count again instead of false and 7.
    EXPECT_TRUE(Remote::GetValue<bool>("news"));
    EXPECT_EQ(Remote::GetValue<int>("matches"), 5);
}

TEST_F(RemoteConfig, TheDevicesFileOverridesTheServiceAndTheBuild) {
    Write(R"({"feature_spectate": false})");
    ASSERT_TRUE(Init({{"feature_newsfeed", false}, {"feature_spectate", true}, {"feature_replay", true}}));
    // The default is false and the file doesn't mention it, so this true comes from the service.
    EXPECT_TRUE(Remote::GetValue<bool>("feature_newsfeed"));
    EXPECT_FALSE(Remote::GetValue<bool>("feature_spectate"));
    EXPECT_TRUE(Remote::GetValue<bool>("feature_replay"));
}

TEST_F(RemoteConfig, TheServicesOwnValuesCountAtEveryStart) {
    for (int start = 0; start < 2; start++) {
        ASSERT_TRUE(Init({{"feature_newsfeed", false}}));
        EXPECT_TRUE(Remote::GetValue<bool>("feature_newsfeed")) << start;
        Restart();
    }
}

TEST_F(RemoteConfig, OnlyDefaultsThatWereReplacedOutliveTheirBuild) {
    ASSERT_TRUE(Init({{"page", "old"}, {"limit", 3}}));
    Remote::SetDefaultValue("limit", 4);
    // A second Init in the same run succeeds but doesn't replace the defaults.
    EXPECT_TRUE(Init({{"page", "ignored"}}));
    EXPECT_EQ(Remote::GetValue<std::string>("page"), "old");

    Restart();
    ASSERT_TRUE(Init({{"page", "new"}, {"limit", 3}}));
    EXPECT_EQ(Remote::GetValue<std::string>("page"), "new");
    // After the restart the new build's page counts, while the 4 from SetDefaultValue outlives the
    // restart and beats the build's 3.
    EXPECT_EQ(Remote::GetValue<int>("limit"), 4);
}

}  // namespace
}  // namespace Corvane
