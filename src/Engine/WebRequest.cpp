/*
 * Runs web requests through one shared curl multi handle, without blocking the caller. Send() sets
 * up an easy handle and adds it, Step() drives all running handles, and the OnHeader and OnBody
 * callbacks collect the answer in the request's Transfer. Success, failure and abort all pass
 * through End(), which frees the curl handle but leaves the results readable for as long as the
 * WebRequest exists. No lock guards the multi handle or the running count, so Send(), Step() and
 * Abort() belong on one thread.
 */
#include "Engine/WebRequest.h"

#include <curl/curl.h>
#include <strings.h>

#include <cstdio>

#include "base/Error.h"
#include "base/Text.h"

namespace Corvane {

// The state of one transfer. `curl` is set only while it runs; End() clears it, so whatever must
// be known later has to be copied into the other fields first.
struct WebRequest::Transfer {
    CURL* curl = nullptr;
    curl_slist* headers = nullptr;
    std::FILE* file = nullptr;
    std::string error, text, statusLine;
    std::vector<std::pair<std::string, std::string>> responseHeaders;
    std::uint64_t received = 0;
    int code = 0;
    bool done = false;

    ~Transfer();
    void End(std::string why);
    std::int64_t Length() const;

    static std::size_t OnBody(char* data, std::size_t size, std::size_t count, void* transfer);
    static std::size_t OnHeader(char* data, std::size_t size, std::size_t count, void* transfer);
};

// The running transfers. Created with the first request.
class WebRequest::Transfers {
public:
    Transfers() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
    }
    ~Transfers() {
        curl_multi_cleanup(multi);
        curl_global_cleanup();
    }
    static Transfers& Get() {
        static Transfers transfers;
        return transfers;
    }

    CURLM* multi;
    // Static, so that Step() and RunningCount() can read it without setting up curl.
    static inline int running = 0;
};

WebRequest::Transfer::~Transfer() {
    // curl still holds pointers to this object, so a running transfer must be detached before the
    // memory goes.
    if (!done) End("Request aborted");
    // curl reads the header list without copying it, so it is freed only after End() has cleaned
    // up the handle.
    curl_slist_free_all(headers);
}

// An empty `why` means success. Call it once for each transfer, since it lowers the running count.
void WebRequest::Transfer::End(std::string why) {
    done = true;
    error = std::move(why);
    // fclose() writes out what is still buffered, so a full disk may show only here. An earlier
    // error is kept, as it is nearer to the cause.
    if (file && std::fclose(std::exchange(file, nullptr)) && error.empty()) error = "The file can't be written";
    // The handle must leave the multi handle before it is cleaned up.
    curl_multi_remove_handle(Transfers::Get().multi, curl);
    curl_easy_cleanup(std::exchange(curl, nullptr));
    Transfers::running--;
}

// Gives -1 while the server has announced no length, and after End().
std::int64_t WebRequest::Transfer::Length() const {
    curl_off_t length = -1;
    if (curl) curl_easy_getinfo(curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
    return length;
}

std::size_t WebRequest::Transfer::OnBody(char* data, std::size_t size, std::size_t count, void* to) {
    Transfer& transfer = *static_cast<Transfer*>(to);
    const std::size_t bytes = size * count;
    transfer.received += bytes;
    // a short write makes the library end the transfer
    if (transfer.file) return std::fwrite(data, 1, bytes, transfer.file);
    transfer.text.append(data, bytes);
    return bytes;
}

// curl calls this for each header line, and the data isn't null-terminated. "Content-Type:
// text/html\r\n" is stored as the pair "Content-Type" and "text/html"; the blank line after the
// headers has no colon and is skipped.
std::size_t WebRequest::Transfer::OnHeader(char* data, std::size_t size, std::size_t count, void* to) {
    Transfer& transfer = *static_cast<Transfer*>(to);
    std::string_view line(data, size * count);
    while (!line.empty() && (line.back() == '\n' || line.back() == '\r')) line.remove_suffix(1);
    if (line.starts_with("HTTP/")) {  // each redirect begins a new answer: only the last one counts
        transfer.statusLine = line;
        transfer.responseHeaders.clear();
    } else if (const std::size_t colon = line.find(':'); colon != std::string_view::npos) {
        const std::size_t value = line.find_first_not_of(' ', colon + 1);
        transfer.responseHeaders.emplace_back(line.substr(0, colon),
                                              value == std::string_view::npos ? "" : line.substr(value));
    }
    // Must be the full count, including the line end cut off above; curl takes another number as a
    // failure and stops the transfer.
    return size * count;
}

namespace {

// A part of the address, parsed as the transfer itself does. Empty when it is missing or the address is invalid.
std::string PartOf(const std::string& url, CURLUPart part) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parsed(curl_url(), curl_url_cleanup);
    char* text = nullptr;
    // Both calls return 0 on success. With no flags set, an address without a scheme is refused,
    // so the result is empty.
    if (curl_url_set(parsed.get(), CURLUPART_URL, url.c_str(), 0) || curl_url_get(parsed.get(), part, &text, 0))
        return {};
    const std::unique_ptr<char, decltype(&curl_free)> owned(text, curl_free);
    return text;
}

bool StaysHere(const std::string& url) {
    const std::string host = LowerCase(PartOf(url, CURLUPART_HOST));
    return host == "127.0.0.1" || host == "localhost" || host == "[::1]";
}

}  // namespace

WebRequest::WebRequest(std::string url) : url(std::move(url)) {}

WebRequest::~WebRequest() {
    // The destructor of Transfer would stop the transfer too, but only Abort() also deletes the
    // partial file.
    Abort();
}

bool WebRequest::IsPrivate() const {
    return PartOf(url, CURLUPART_SCHEME) == "https" || StaysHere(url);
}

void WebRequest::Send() {
    // `transfer_` is never cleared, so a request can't be sent again even after it failed or was
    // aborted.
    if (transfer_) throw Error("WebRequest::Send() was called twice");
    CURLM* multi = Transfers::Get().multi;
    transfer_ = std::make_unique<Transfer>();
    Transfer& transfer = *transfer_;
    CURL* curl = transfer.curl = curl_easy_init();
    // Counted before the file is opened, because the failure path below goes through End(), which
    // counts down.
    Transfers::running++;
    if (!file.empty() && !(transfer.file = std::fopen(file.c_str(), "wb")))
        return transfer.End("The file can't be written");

    // Lets Step() find the Transfer from the bare curl handle. The object lives on the heap and
    // doesn't move.
    curl_easy_setopt(curl, CURLOPT_PRIVATE, &transfer);
    curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    // a proxy would look for this machine's addresses elsewhere
    if (StaysHere(url)) curl_easy_setopt(curl, CURLOPT_PROXY, "");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    // A request over https must not be redirected to an unencrypted address.
    if (SameIgnoringCase(url.substr(0, 6), "https:")) curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, "https");
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 20L);
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    // curl wants milliseconds: 2.5 becomes 2500. 0 stays 0, which means no limit to curl as well.
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, static_cast<long>(timeout * 1000));
    // bytes a second, and for how long, until a silent server counts as gone
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, 60L);  // seconds
    if (!body.empty()) {
        // The explicit size lets the body contain zero bytes. curl doesn't copy the data, so
        // `body` must stay unchanged until the request is done.
        curl_easy_setopt(curl, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
        curl_easy_setopt(curl, CURLOPT_POSTFIELDS, body.c_str());
    }
    // Setting a body makes curl choose POST; this puts the wanted method back, even a GET with a
    // body.
    if (method != "GET" || !body.empty()) curl_easy_setopt(curl, CURLOPT_CUSTOMREQUEST, method.c_str());
    for (const auto& [name, value] : headers)
        transfer.headers = curl_slist_append(transfer.headers, (name + ": " + value).c_str());
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, transfer.headers);
    curl_easy_setopt(curl, CURLOPT_WRITEFUNCTION, &Transfer::OnBody);
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(curl, CURLOPT_HEADERFUNCTION, &Transfer::OnHeader);
    curl_easy_setopt(curl, CURLOPT_HEADERDATA, &transfer);
    // Only registers the transfer; it moves on when Step() runs.
    curl_multi_add_handle(multi, curl);
}

void WebRequest::Abort() {
    // A request that has ended keeps its file, even if it ended with an error.
    if (!transfer_ || transfer_->done) return;
    transfer_->End("Request aborted");
    if (!file.empty()) {
        // Abort() runs in the destructor, so a failed removal must not throw.
        std::error_code ignored;
        std::filesystem::remove(file, ignored);
    }
}

void WebRequest::Step() {
    if (!Transfers::running) return;
    CURLM* multi = Transfers::Get().multi;
    int ignored = 0;
    curl_multi_perform(multi, &ignored);
    while (const CURLMsg* message = curl_multi_info_read(multi, &ignored)) {
        if (message->msg != CURLMSG_DONE) continue;
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        // Read before End(), which frees the handle.
        long code = 0;
        curl_easy_getinfo(message->easy_handle, CURLINFO_RESPONSE_CODE, &code);
        transfer->code = static_cast<int>(code);
        // A result other than CURLE_OK means that the transfer itself broke. An answer such as 404
        // arrives as CURLE_OK, and its status line, for instance "HTTP/1.1 404 Not Found", becomes
        // the error text.
        if (message->data.result != CURLE_OK)
            transfer->End(curl_easy_strerror(message->data.result));
        else
            transfer->End(code >= 400 ? transfer->statusLine : "");
    }
}

bool WebRequest::IsDone() const {
    return transfer_ && transfer_->done;
}

const std::string& WebRequest::ErrorText() const {
    static const std::string none;
    return transfer_ ? transfer_->error : none;
}

int WebRequest::ResponseCode() const {
    // After the end the code saved by Step() counts. Abort() saves none, so an aborted request
    // reports 0.
    if (!transfer_ || !transfer_->curl) return transfer_ ? transfer_->code : 0;
    long code = 0;
    curl_easy_getinfo(transfer_->curl, CURLINFO_RESPONSE_CODE, &code);
    return static_cast<int>(code);
}

// Ignores case and returns the first match. A missing header and an empty one look the same.
std::string WebRequest::ResponseHeader(std::string_view name) const {
    if (transfer_)
        for (const auto& [known, value] : transfer_->responseHeaders)
            if (known.size() == name.size() && strncasecmp(known.data(), name.data(), name.size()) == 0) return value;
    return {};
}

const std::string& WebRequest::Text() const {
    static const std::string none;
    return transfer_ ? transfer_->text : none;
}

std::uint64_t WebRequest::DownloadedBytes() const {
    return transfer_ ? transfer_->received : 0;
}

float WebRequest::Progress() const {
    if (!transfer_) return 0;
    // Success counts as 1 even if the length was never known; a failed request falls back to 0.
    if (transfer_->done) return transfer_->error.empty() ? 1 : 0;
    const std::int64_t length = transfer_->Length();
    return length > 0 ? static_cast<float>(static_cast<double>(transfer_->received) / static_cast<double>(length)) : 0;
}

int WebRequest::RunningCount() {
    return Transfers::running;
}

}  // namespace Corvane
