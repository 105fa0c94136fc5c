#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Namespaces.h"

namespace Corvane {

// One request to a web server. It runs beside the frames: send it, then ask in a later frame whether it is done, or
// let a routine wait Until it is. Destroying it ends it.
class WebRequest {
public:
    explicit WebRequest(std::string url);
    ~WebRequest();
    WebRequest(const WebRequest&) = delete;
    WebRequest& operator=(const WebRequest&) = delete;

    // What to send; set before Send().
    std::string url;  // http or https
    std::string method = "GET";
    std::string body;
    std::vector<std::pair<std::string, std::string>> headers;
    double timeout = 0;          // seconds for the whole request; 0: none
    std::filesystem::path file;  // writes the answer to this file instead of memory; Abort() deletes it

    // True when nobody else can read it: it goes by https, or doesn't leave this machine.
    bool IsPrivate() const;

    void Send();
    void Abort();

    bool IsDone() const;
    // Empty until it is done, and after success. An answer with a status of 400 or more is an error too.
    const std::string& ErrorText() const;
    int ResponseCode() const;  // 0 until the server answers
    std::string ResponseHeader(std::string_view name) const;
    const std::string& Text() const;
    std::uint64_t DownloadedBytes() const;
    float Progress() const;  // of the download, 0 to 1; 0 while its length is unknown

    static int RunningCount();

private:
    friend class Engine;
    struct Transfer;
    class Transfers;
    static void Step();  // once a frame

    std::unique_ptr<Transfer> transfer_;
};

}  // namespace Corvane
