/*
 * Tests three debugging aids: shapes drawn as lines, the list of allocated textures, and bug
 * reports sent over HTTP. The shape tests ask for a shape, run a frame and read back the line
 * commands of that frame. The report tests run a small HTTP server on its own thread, which notes
 * what it receives. The test thread turns frames until the sending routine has ended and only then
 * reads those notes.
 */
#include <httplib.h>

#include <fstream>
#include <thread>

#include "Corvane.Runtime/foundation/debugging/BugReporter.h"
#include "Corvane.Runtime/foundation/debugging/DebugExtension.h"
#include "Corvane.Runtime/foundation/debugging/DebugRenderInterface.h"
#include "Corvane.Runtime/foundation/debugging/Profiler.h"
#include "Engine/Scenes.h"
#include "base/Base64.h"
#include "base/Json.h"
#include "tests/StopServer.h"
#include "tests/foundation/FoundationTest.h"

namespace Corvane {
namespace {

// --- shapes

class Lines : public DebugRenderInterface {
public:
    void RenderBuffer() override { drawn = std::exchange(buffer, buffer); }
    std::vector<DrawLineCommand> drawn;
};

class DebugShapes : public FoundationTest {
protected:
    Lines& lines = Scenes::Persistent().AddObject("lines").Add<Lines>();
};

TEST_F(DebugShapes, AreDrawnForOneFrame) {
    const Vec3 middle{1, 2, 3};
    const float radius = 2;
    DebugExtension::DebugCircle(middle, radius, {0, 0, 0, 0});
    Frames(1);
    ASSERT_EQ(lines.drawn.size(), 91u);
    for (const auto& line : lines.drawn) {
        EXPECT_NEAR((line.end - middle).Length(), radius, 1e-4f);
        EXPECT_EQ(line.end.y, middle.y);
        EXPECT_EQ(line.color, Color());
    }
    DebugExtension::DebugWireSphere(middle, radius, {1, 0, 0, 1});
    Frames(1);
    EXPECT_EQ(lines.drawn.size(), 36u * 3);
    DebugExtension::DebugPoint(middle, 4, {1, 0, 0, 1});
    Frames(1);
    ASSERT_EQ(lines.drawn.size(), 3u);
    // The size is measured from tip to tip: with size 4 around y = 2 the line runs from 2 + 2 = 4
    // to 2 - 2 = 0.
    EXPECT_EQ(lines.drawn[0].start, (Vec3{1, 4, 3}));
    EXPECT_EQ(lines.drawn[0].end, (Vec3{1, 0, 3}));
    // Nothing was asked for since the last frame, so the point must not be drawn a second time.
    Frames(1);
    EXPECT_TRUE(lines.drawn.empty());
}

TEST_F(DebugShapes, GoToTheNewestInterface) {
    const Ref<Lines> old = &lines;
    Lines& newest = Scenes::Persistent().AddObject("newest").Add<Lines>();
    DebugExtension::DebugLine({}, {1, 1, 1}, {});
    Frames(1);
    EXPECT_EQ(newest.drawn.size(), 1u);
    // The Ref turns false once its component is gone, so the new interface replaces the old one
    // instead of drawing beside it.
    EXPECT_FALSE(old);
}

// --- memory

TEST(MemoryProfiler, ListsTheLargestTextureFirst) {
    const Texture small(Texture::Kind::Color, 64, 64, "small"), letters(Texture::Kind::Field, 3000, 3000, "letters"),
        twin(Texture::Kind::Field, 3000, 3000, "Leaves");
    const auto textures = Profiler::GetObjectAllocated<Texture>();
    // Other textures may be alive in the process, so the count and the total below are only
    // checked against lower bounds.
    ASSERT_GE(textures.size(), 3u);
    // Both large textures have the same size, so the name decides, although "letters" was created
    // first.
    EXPECT_EQ(textures[0].name, "Leaves");
    EXPECT_EQ(textures[1].name, "letters");
    EXPECT_EQ(textures[1].format, "R8");
    // R8 takes one byte per pixel: 3000 * 3000 = 9,000,000 bytes, which is 9 MB when a megabyte is
    // counted as 1,000,000 bytes.
    EXPECT_EQ(textures[1].size, 9000000);
    EXPECT_DOUBLE_EQ(textures[1].mb, 9);
    const auto dump = FromJson<Profiler::MemoryDump>(Profiler::GetMemoryData());
    EXPECT_EQ(dump.texturesCount, static_cast<int>(textures.size()));
    EXPECT_GE(dump.totalTexture, 18000000 + 64 * 64 * 4);
}

// --- bug reports

struct Sent {
    std::string key, title, description, project;
    std::vector<std::string> labels, assignees;
    std::vector<BugReporter::Attachement> files;
    FIELDS(Sent, key, title, description, project, labels, assignees, files)
};

class BugReports : public FoundationTest {
protected:
    BugReports() {
        relay_.Post("/report", [this](const httplib::Request& request, httplib::Response& answer) {
            report = request.body;
            answer.status = status;
        });
        relay_.Post("/upload", [this](const httplib::Request& request, httplib::Response& answer) {
            const auto file = request.get_file_value("file");
            upload = request.get_header_value("api-key") + " " + file.filename + " " + file.content;
            answer.status = status;
            answer.set_content("stored/7", "text/plain");
        });
        // With one request per connection, no idle connection is kept open that could delay
        // stopping the server.
        relay_.set_keep_alive_max_count(1);
        // Binding happens before the thread starts, so the port is known and url is complete
        // before a test sends anything.
        const int port = relay_.bind_to_any_port("127.0.0.1");
        thread_ = std::thread([this] { relay_.listen_after_bind(); });
        url = "http://127.0.0.1:" + std::to_string(port) + "/";
    }
    ~BugReports() override {
        // listen_after_bind returns only when the server stops, so the stop must come before the
        // join. Both must happen before the strings that the handlers write to are destroyed.
        StopServer(relay_);
        thread_.join();
    }
    void Run(Routine routine) {
        const RoutineHandle run = runner.StartRoutine(std::move(routine));
        // The answer comes from another thread, so the number of frames is not known beforehand.
        // The short sleep leaves the server time to work.
        while (run.Running()) {
            Frames(1);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

    class Runner : public Component {};
    Runner& runner = Scenes::Persistent().AddObject("runner").Add<Runner>();
    std::string url, report, upload;
    // Atomic because the test thread writes it and the server thread reads it.
    std::atomic<int> status = 200;

private:
    httplib::Server relay_;
    std::thread thread_;
};

TEST_F(BugReports, ReachTheRelayWithFactsPictureAndFiles) {
    const std::filesystem::path file = std::filesystem::temp_directory_path() / "bug \"report\".log";
    // The length 6 is given because a string built from the bare literal would end at its leading
    // zero byte. The stream is a temporary, so the file is closed before it is uploaded.
    std::ofstream(file) << "--" << std::string("\0two\r\n", 6);
    BugReporter reporter(url, "mirevale", {"Nell"});
    reporter.APIKEY = "secret";
    const auto picture = std::make_shared<Texture>(Texture::Kind::Color, 8, 8);
    BugReporter::BugReport bug = reporter.Report("A gate", "is open", picture);
    bug.SetSpec("deviceName", "mine");
    bug.SetSpec("level", "7");
    bug.repoStatus = "clean";
    Run(bug.UploadFile(file));
    EXPECT_EQ(upload, "secret bug %22report%22.log --" + std::string("\0two\r\n", 6));
    Run(bug.Send());
    std::filesystem::remove(file);

    const auto sent = FromJson<Sent>(report);
    EXPECT_EQ(sent.key + sent.title + sent.project + sent.labels.at(0) + sent.assignees.at(0),
              "secretA gatemirevalebugNell");
    EXPECT_TRUE(sent.description.starts_with("is open\n\nParam | Value\n --- | --- \nlanguage | "));
    // A spec that already exists is overwritten in its place, before deviceType, while the new
    // "level" goes to the end of the table.
    EXPECT_NE(sent.description.find("\ndeviceName | mine\ndeviceType"), std::string::npos);
    EXPECT_TRUE(sent.description.ends_with("\nlevel | 7\n\n```\nclean\n```"));
    ASSERT_EQ(sent.files.size(), 2u);
    // The picture comes first although the other file was uploaded before the report was sent.
    EXPECT_EQ(sent.files[0].name, "screenshot.jpg");
    const auto jpeg = DecodeBase64(sent.files[0].data).value();
    // A JPEG stream opens with the bytes 0xff and 0xd8, so 0xff << 8 | 0xd8 gives 0xffd8.
    EXPECT_EQ(jpeg.at(0) << 8 | jpeg.at(1), 0xffd8);
    EXPECT_EQ(sent.files[1].name, "stored/7");
    EXPECT_TRUE(sent.files[1].isUploaded);
    EXPECT_EQ(logged, "");
}

TEST_F(BugReports, ReportARelayThatRefusesThem) {
    status = 500;
    // The reporter is a temporary that is gone after this statement, so the report must not depend
    // on it when it is sent.
    BugReporter::BugReport bug = BugReporter(url, "mirevale", {}).Report("A gate", "is open", nullptr);
    Run(bug.UploadFile("/proc/self/cmdline"));
    EXPECT_TRUE(bug.files.empty());
    EXPECT_EQ(logged, "");
    Run(bug.Send());
    EXPECT_NE(logged, "");
    // The handler stores the body before the status 500 goes out, so the refused report can still
    // be read. Neither the null picture nor the refused upload leaves an entry in files.
    EXPECT_NE(report.find(R"("assignees":[],"files":[])"), std::string::npos);
}

}  // namespace

RECORD(Sent)

}  // namespace Corvane
