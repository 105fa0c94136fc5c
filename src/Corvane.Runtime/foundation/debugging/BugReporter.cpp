/*
 * Builds a bug report from texts, device facts and attachments and posts it to a relay as JSON.
 * Report fills in the defaults and sends nothing, so the caller can still change the report.
 * UploadFile transfers a large file ahead of it and records the relay's answer as an attachment,
 * so it has to finish before Send for the file to be included. Both routines wait for their
 * request without blocking the game.
 */
#include "Corvane.Runtime/foundation/debugging/BugReporter.h"

#include <algorithm>

#include "Corvane.Runtime/foundation/System.h"
#include "Engine/DeviceInfo.h"
#include "Engine/Drawing/Jpeg.h"
#include "Engine/Platform.h"
#include "Engine/WebRequest.h"
#include "base/Base64.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/Json.h"

namespace Corvane {
namespace {

constexpr int screenshotQuality = 50;

// The body of the request that Send makes. The description here already includes the table of
// facts.
struct BugReportData {
    std::string key, title, description, project;
    std::vector<std::string> labels, assignees;
    std::vector<BugReporter::Attachement> files;
    FIELDS(BugReportData, key, title, description, project, labels, assignees, files)
};

// JSON text can't hold raw bytes, hence Base64.
std::string JpegOf(const Texture& texture) {
    const std::string jpeg = EncodeJpeg({texture.Width(), texture.Height(), texture.Read()}, screenshotQuality);
    return EncodeBase64({reinterpret_cast<const std::uint8_t*>(jpeg.data()), jpeg.size()});
}

// Puts a form with one file into the request. The boundary must not occur in the file.
void SetFormFile(WebRequest& request, const std::string& fileName, const std::string& bytes) {
    // Grows until the file doesn't contain it. The text has 14 characters, so a first clash gives
    // "----bug-report14" and a second appends 16. It ends at the latest when the boundary is
    // longer than the file.
    std::string boundary = "----bug-report";
    while (bytes.find(boundary) != bytes.npos) boundary += std::to_string(boundary.size());
    std::string name;
    // A quote or line break would end the quoted name or the header line early. The name a"b.log
    // is sent as a%22b.log.
    for (const char c : fileName) name += c == '"' ? "%22" : c == '\r' ? "%0D" : c == '\n' ? "%0A" : std::string(1, c);
    request.headers.emplace_back("Content-Type", "multipart/form-data; boundary=" + boundary);
    // The empty line ends the part's headers. The line break after the bytes belongs to the
    // boundary, not to the file, and the two final dashes close the form.
    request.body = "--" + boundary + "\r\nContent-Disposition: form-data; name=\"file\"; filename=\"" + name +
                   "\"\r\nContent-Type: application/octet-stream\r\n\r\n" + bytes + "\r\n--" + boundary + "--\r\n";
}

}  // namespace

BugReporter::BugReport BugReporter::Report(std::string title, std::string description,
                                           const TexturePtr& screenshot) const {
    BugReport report(URL, project, GetSpecs());
    report.key = APIKEY;
    report.title = std::move(title);
    report.description = std::move(description);
    report.labels = {"bug"};
    report.assignees = defaultAssignees;
    // Without a screenshot the report simply has no attachment yet.
    if (screenshot) report.AttachData("screenshot.jpg", JpegOf(*screenshot), true);
    return report;
}

BugReporter::Specs BugReporter::GetSpecs() {
    const DeviceInfo device = DeviceInfo::Read();
    // The order here is the order of the rows in the report's table.
    return {{"language", std::string(EnumName(System::GetLanguage()))},
            {"deviceModel", device.model},
            {"deviceName", device.name},
            {"deviceType", device.type},
            {"graphicsDeviceName", device.graphicsName},
            {"graphicsDeviceVendor", device.graphicsVendor},
            {"graphicsDeviceMemory", std::to_string(device.graphicsMemory)},
            {"graphicsDeviceVersion", device.graphicsVersion},
            {"operatingSystem", device.operatingSystem},
            {"operatingSystemFamily", device.operatingSystemFamily},
            {"systemMemorySize", std::to_string(device.systemMemory)},
            {"buildNumber", System::GetBuildNumber()},
            {"version", Platform::Facts().version},
            {"engineVersion", device.engineVersion}};
}

void BugReporter::BugReport::AttachData(std::string fileName, std::string rawData, bool isBinary) {
    // Stores the data unchanged, so the caller encodes binary data as Base64 first, as Report does
    // with the screenshot.
    files.push_back({std::move(fileName), std::move(rawData), isBinary, false});
}

void BugReporter::BugReport::SetSpec(const std::string& name, std::string value) {
    // A known name keeps its row and gets the new value; an unknown one is added at the end.
    const auto known = std::ranges::find(specs, name, &Specs::value_type::first);
    if (known != specs.end())
        known->second = std::move(value);
    else
        specs.emplace_back(name, std::move(value));
}

// Takes the path by value, because a reference could dangle once the coroutine is suspended. An
// unreadable file throws, while an empty file or a failed request is logged and leaves the report
// as it was.
Routine BugReporter::BugReport::UploadFile(std::filesystem::path filePath) {
    const auto bytes = ReadFile(filePath);
    if (!bytes) throw Error("can't read " + filePath.string());
    if (bytes->empty()) {
        LOG_ERROR("File is empty: " + filePath.string());
        co_return;
    }
    // The address is joined without a separator, so url has to end with a slash.
    WebRequest request(url + "upload");
    request.method = "POST";
    request.headers.emplace_back("api-key", key);
    SetFormFile(request, filePath.filename().string(), *bytes);
    request.Send();
    // Refers to the local request, which lives in the coroutine's frame for the whole wait.
    std::function<bool()> isDone = [&request] { return request.IsDone(); };
    Until answered(std::move(isDone));
    co_await answered;
    if (!request.ErrorText().empty()) {
        LOG_ERROR("Http has error: " + request.ErrorText());
        co_return;
    }
    LOG(request.Text());
    // The relay's answer becomes the attachment's name. The data stays empty, as the relay has the
    // contents already.
    files.push_back({request.Text(), {}, true, true});
}

std::string BugReporter::BugReport::DescriptionWithFacts() const {
    // Markdown needs the blank line before the table. Each fact becomes a row such as "version |
    // 1.2".
    std::string text = description + "\n\nParam | Value\n --- | --- \n";
    for (const auto& [name, value] : specs) text += name + " | " + value + "\n";
    if (!repoStatus.empty()) text += "\n```\n" + repoStatus + "\n```";
    return text;
}

Routine BugReporter::BugReport::Send() {
    WebRequest request(url + "report");
    request.method = "POST";
    request.headers.emplace_back("Content-Type", "application/json");
    // Copies the report as it is now; later changes don't reach this request. The table is added
    // to a copy of the description, so sending again doesn't repeat it.
    request.body = ToJson(BugReportData{key, title, DescriptionWithFacts(), project, labels, assignees, files});
    request.Send();
    std::function<bool()> isDone = [&request] { return request.IsDone(); };
    Until answered(std::move(isDone));
    co_await answered;
    // A failure here throws, unlike in UploadFile, because without this request no report has been
    // filed.
    if (!request.ErrorText().empty()) throw Error(request.ErrorText());
}

RECORD(BugReporter::Attachement)
RECORD(BugReportData)

}  // namespace Corvane
