/*
 * Checks stored preferences and web requests against real files and a real HTTP server on this
 * machine. Each test has a temporary folder as its current directory, so relative names such as
 * preferences.json and answer land there. The server listens on a thread of its own, while the
 * test runs frames until a request is done.
 */
#include <gmock/gmock.h>
#include <httplib.h>

#include <thread>

#include "Engine/Engine.h"
#include "Engine/Preferences.h"
#include "Engine/WebRequest.h"
#include "base/DebugLogger.h"
#include "base/Files.h"
#include "tests/StopServer.h"

namespace Corvane {
namespace {

namespace fs = std::filesystem;

// Runs the test in a folder of its own, which is deleted afterwards.
class InFolder : public testing::Test {
protected:
    InFolder() {
        fs::create_directories(folder);
        fs::current_path(folder);
    }
    ~InFolder() override {
        // The way back comes first, so that the process doesn't stand in a folder that is being
        // deleted.
        fs::current_path(before);
        fs::remove_all(folder);
    }
    const fs::path before = fs::current_path();
    const fs::path folder = fs::temp_directory_path() / ("mirevale-test-" + std::to_string(getpid()));
};

class PreferencesTest : public InFolder {
protected:
    // Runs after InFolder has changed the folder, and the destructor runs before it changes back,
    // so values neither come from an earlier test nor stay for the next.
    PreferencesTest() { Preferences::Reset(); }
    ~PreferencesTest() override { Preferences::Reset(); }
};

TEST_F(PreferencesTest, OutlastTheProgram) {
    Preferences::SetInt("sound", 0);
    Preferences::SetText("name", "Mira \"M\"\n");
    Preferences::SetInt("gone", 3);
    Preferences::DeleteKey("gone");
    Preferences::Save();
    Preferences::SetInt("unsaved", 1);
    // Forgets what is in memory, so the values below come from the file. The key unsaved was set
    // after Save and is lost.
    Preferences::Reset();

    EXPECT_EQ(Preferences::GetInt("sound", 1), 0);
    EXPECT_EQ(Preferences::GetText("name"), "Mira \"M\"\n");
    // The key exists but holds a text, so the fallback counts.
    EXPECT_EQ(Preferences::GetInt("name", 7), 7);
    EXPECT_FALSE(Preferences::HasKey("gone") || Preferences::HasKey("unsaved"));
}

TEST_F(PreferencesTest, ADamagedFileIsReportedAndReplaced) {
    std::string reported;
    DebugLogger::AddExceptionHandler([&](const std::exception& exception) { reported = exception.what(); });
    WriteFile("preferences.json", "[{\"key\":");
    EXPECT_EQ(Preferences::GetInt("sound", 1), 1);
    EXPECT_THAT(reported, testing::StartsWith("preferences.json: "));
    EXPECT_EQ(ReadFile("preferences.json.unreadable"), "[{\"key\":");

    // A file that can't be opened may still be valid, so it must be kept.
    fs::remove("preferences.json.unreadable");
    // Makes preferences.json a folder, which can't be read as a file. It is moved aside with its
    // content, which leaves the name free for Save.
    WriteFile("preferences.json/inside", "kept");
    Preferences::Reset();
    Preferences::SetInt("sound", 0);
    Preferences::Save();
    EXPECT_EQ(reported, "preferences.json: can't be read");
    EXPECT_EQ(ReadFile("preferences.json.unreadable/inside"), "kept");
    // The handler refers to a local variable, so it must go before the test returns.
    DebugLogger::Reset();
}

TEST_F(PreferencesTest, AFailedSaveIsRepeatedWhenTheGameIsPaused) {
    Preferences::SetInt("sound", 0);
    // An empty folder with the file's name makes the first Save fail. Once it's gone, pausing
    // writes the value that is still waiting.
    fs::create_directory("preferences.json");
    EXPECT_NO_THROW(Preferences::Save());
    fs::remove("preferences.json");
    Engine::Pause(true);
    Preferences::Reset();
    EXPECT_EQ(Preferences::GetInt("sound", 1), 0);
}

class WebRequestTest : public InFolder {
protected:
    WebRequestTest() {
        server.set_keep_alive_max_count(1);  // lets the server stop at once
        server.Get("/text", [](const httplib::Request& request, httplib::Response& answer) {
            answer.set_header("X-Says", request.get_header_value("X-Asks"));
            answer.set_content("hello", "text/plain");
        });
        server.Post("/echo", [](const httplib::Request& request, httplib::Response& answer) {
            answer.set_content(request.body, "text/plain");
        });
        // Holds the answer back until the fixture ends, for requests that must time out or be
        // aborted.
        server.Get("/late", [this](const httplib::Request&, httplib::Response&) {
            while (!hasEnded) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        });
        // The port is bound before the thread starts, so the address is known at once.
        address = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1"));
        thread = std::thread([this] { server.listen_after_bind(); });
    }
    ~WebRequestTest() override {
        // Must come first: a waiting /late handler returns only when this is set, and the server's
        // thread has to end before join can return.
        hasEnded = true;
        StopServer(server);
        thread.join();
    }
    static void Finish(WebRequest& request) {
        request.Send();
        while (!request.IsDone()) {
            Engine::Frame(0.01f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }
    httplib::Server server;
    std::atomic<bool> hasEnded = false;
    std::thread thread;
    std::string address;
};

TEST_F(WebRequestTest, BringsTheAnswer) {
    WebRequest get(address + "/text");
    get.headers = {{"X-Asks", "who"}};
    Finish(get);
    EXPECT_EQ(get.Text(), "hello");
    EXPECT_EQ(get.ErrorText(), "");
    EXPECT_EQ(get.ResponseCode(), 200);
    EXPECT_EQ(get.ResponseHeader("x-says"), "who");
    EXPECT_EQ(get.Progress(), 1);

    WebRequest post(address + "/echo");
    post.method = "POST";
    post.body = "{\"a\":1}";
    Finish(post);
    EXPECT_EQ(post.Text(), post.body);

    WebRequest toFile(address + "/text");
    toFile.file = "answer";
    Finish(toFile);
    EXPECT_EQ(ReadFile("answer"), "hello");
    EXPECT_EQ(toFile.DownloadedBytes(), 5u);
}

TEST_F(WebRequestTest, SaysWhatWentWrong) {
    WebRequest missing(address + "/nothing");
    Finish(missing);
    EXPECT_EQ(missing.ResponseCode(), 404);
    EXPECT_THAT(missing.ErrorText(), testing::HasSubstr("404"));

    WebRequest late(address + "/late");
    late.timeout = 0.05;
    Finish(late);
    EXPECT_NE(late.ErrorText(), "");

    // A local address must fail and bring no content.
    WebRequest local("file:///etc/hostname");
    Finish(local);
    EXPECT_NE(local.ErrorText(), "");
    EXPECT_EQ(local.Text(), "");
}

TEST_F(WebRequestTest, AbortingLeavesNoFile) {
    WebRequest request(address + "/late");
    request.file = "part";
    request.Send();
    Engine::Frame(0.01f);
    EXPECT_TRUE(fs::exists("part"));
    EXPECT_EQ(WebRequest::RunningCount(), 1);
    // Takes effect at once: without another frame the request is done, its file is deleted and
    // it's no longer counted.
    request.Abort();
    EXPECT_TRUE(request.IsDone());
    EXPECT_FALSE(fs::exists("part"));
    EXPECT_EQ(WebRequest::RunningCount(), 0);
}

}  // namespace
}  // namespace Corvane
