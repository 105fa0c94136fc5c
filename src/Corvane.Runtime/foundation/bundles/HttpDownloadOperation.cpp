/*
 * Transfers a bundle into a temporary file, checks it on a worker and renames it into the cache.
 * Update is a state machine driven by stepping: it waits out a pause, starts a request, follows
 * it, then follows the check. Retry clears the request and the check, which brings Update back to
 * the start with the next attempt. The downloader's running_ list, filled in Start, lets
 * operations give way to more urgent ones.
 */
#include "Corvane.Runtime/foundation/bundles/HttpDownloadOperation.h"

#include <fcntl.h>
#include <pthread.h>
#include <unistd.h>

#include <charconv>

#include "Engine/Bundles/Md5.h"
#include "Engine/Engine.h"
#include "Engine/Loom.h"
#include "Engine/WebRequest.h"

namespace Corvane {
namespace {

namespace fs = std::filesystem;

constexpr double pauseBetweenAttempts = 1;  // seconds

// Lowers the priority of this thread while the object lives.
class BackgroundWork {
public:
    explicit BackgroundWork(bool wanted) : wanted_(wanted) { Set(SCHED_BATCH); }
    // Sets the normal policy, whatever the thread had before.
    ~BackgroundWork() { Set(SCHED_OTHER); }

private:
    void Set(int policy) const {
        const sched_param none{};
        if (wanted_) pthread_setschedparam(pthread_self(), policy, &none);
    }
    const bool wanted_;
};

// Forces the data to disk before the rename, or a power cut could leave a cache file with its
// final name but missing contents.
void WriteToDisk(const fs::path& file) {
    const int handle = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    const bool isWritten = handle >= 0 && fsync(handle) == 0;
    // Taken before close, which may overwrite errno.
    const std::error_code error(errno, std::generic_category());
    if (handle >= 0) close(handle);
    if (!isWritten) throw fs::filesystem_error("can't be written", file, error);
}

// Moves the file into the cache if its digest is right; returns whether it was. Moving is atomic, so that the cache
// never holds a partial file.
bool CheckCRC(const fs::path& download, const fs::path& cache, const std::string& crc) {
    std::error_code ignored;
    try {
        if (!crc.empty() && Md5OfFile(download) != crc) {
            fs::remove(download, ignored);
            return false;
        }
        WriteToDisk(download);
        fs::rename(download, cache);
        return true;
    } catch (...) {
        fs::remove(download, ignored);
        throw;
    }
}

}  // namespace

HttpDownloadOperation::HttpDownloadOperation(std::shared_ptr<HttpAssetBundleDownloader> downloader,
                                             const std::string& bundleName, std::string crc, float priority)
    : assetBundleName(bundleName),
      downloader_(std::move(downloader)),
      crc_(std::move(crc)),
      cachePath_(downloader_->GetCachePathForBundle(bundleName, crc_)) {
    SetPriority(priority);
    SetResult(cachePath_);
    // Existence is proof enough, since files get this name only after their check. The result is
    // set before that, but counts only once the operation is done.
    if (!fs::exists(cachePath_)) return;
    SetProgress(1);
    SetDone();
}

HttpDownloadOperation::~HttpDownloadOperation() {
    // The list holds plain pointers, which would dangle otherwise.
    std::erase(downloader_->running_, this);
}

void HttpDownloadOperation::Dispose() {
    // The count starts at 1. With two callers, the first Dispose lowers it from 2 to 1 and leaves
    // the download running for the other.
    if (--usage_ <= 0) LoadingOperationOf::Dispose();
}

void HttpDownloadOperation::OnDisposing() {
    LoadingOperationOf::OnDisposing();
    downloader_->Unregister(*this);
    if (request_) request_->Abort();
}

bool HttpDownloadOperation::IsDownloading() const {
    return request_ && !request_->IsDone();
}

std::uint64_t HttpDownloadOperation::DownloadedBytes() const {
    return request_ ? request_->DownloadedBytes() : 0;
}

std::string HttpDownloadOperation::GetDownloadURL() const {
    const std::string file = crc_.empty() ? assetBundleName : assetBundleName + "." + crc_;
    // With two tries per mirror, retry counts 0 and 1 use the first mirror, 2 and 3 the second.
    // GetUrl wraps around after the last.
    return downloader_->GetUrl(retryCount_ / RetryPerUrl) + "/" + file;
}

void HttpDownloadOperation::Start() {
    // Shared by all operations, so no two attempts of this process write to the same temporary
    // file. That file lies beside the cache file, which keeps the rename within one folder.
    static unsigned attempts = 0;
    fs::create_directories(cachePath_.parent_path());
    downloadPath_ = cachePath_;
    downloadPath_ += "." + std::to_string(++attempts) + ".tmp";
    request_ = std::make_unique<WebRequest>(GetDownloadURL());
    request_->file = downloadPath_;
    request_->Send();
    downloader_->running_.push_back(this);
}

void HttpDownloadOperation::Update() {
    if (waitUntil_ > Clock::RealTime()) return;
    if (!request_) {
        // Priority is tested only before a transfer starts. The test also drops this operation's
        // previous attempt from running_, so Start doesn't list it twice.
        if (!HasPriority()) return;
        Start();
    }
    SetProgress(request_->Progress());
    // A missing or unreadable length leaves the size at 0.
    if (!totalSize_ && request_->ResponseCode() == 200) {
        const std::string length = request_->ResponseHeader("Content-Length");
        std::from_chars(length.data(), length.data() + length.size(), totalSize_);
    }
    if (!request_->IsDone()) return;
    if (!request_->ErrorText().empty()) return Retry(request_->ErrorText());
    // Started once and polled by later updates. The paths and digest are copied, so the worker
    // touches no member of this operation. Below priority 1 the check runs as background work.
    if (!check_)
        check_ = Loom::Run([download = downloadPath_, cache = cachePath_, crc = crc_, isUrgent = Priority() >= 1] {
            const BackgroundWork slowly(!isUrgent);
            return CheckCRC(download, cache, crc);
        });
    if (!check_->IsCompleted()) return;
    if (!check_->Result()) return Retry("CRCMismatchException");
    SetProgress(1);
    SetDone();
}

void HttpDownloadOperation::Retry(const std::string& error) {
    std::error_code ignored;
    fs::remove(downloadPath_, ignored);
    // Two mirrors allow 4 retries, thus 5 attempts in all; the last one goes to the first mirror
    // again.
    if (retryCount_ >= downloader_->Urls().size() * RetryPerUrl) return Fail(error);
    retryCount_++;
    totalSize_ = 0;
    waitUntil_ = Clock::RealTime() + pauseBetweenAttempts;
    // Without a request this no longer counts as downloading, so it holds up no others during the
    // pause.
    request_ = nullptr;
    check_.reset();
}

std::string HttpDownloadOperation::ToString() const {
    const auto word = [](bool flag) { return flag ? "True" : "False"; };
    // The index isn't wrapped: with two mirrors, retry 4 shows index 2 next to the address of the
    // first mirror.
    std::string text = "HttpDownloadOperation urlIndex:" + std::to_string(retryCount_ / RetryPerUrl) +
                       " url:" + GetDownloadURL() + " donwloadPath:" + downloadPath_.string() +
                       " cachePath:" + cachePath_.string() + "\n";
    if (request_)
        text += std::string("DownloadTask: ") + word(request_->IsDone()) +
                "\nDownloadTaskError: " + request_->ErrorText() + "\n";
    if (check_)
        text += std::string("CRCCompleted: ") + word(check_->IsCompleted()) +
                "\nCRCFaulted: " + word(check_->IsFaulted()) + "\n";
    return text + "AssetBundleDownloadOperation BundleName:" + assetBundleName + " CRC:" + crc_ +
           " Size:" + std::to_string(totalSize_) + " Downloaded:" + std::to_string(DownloadedBytes()) + "\n" +
           LoadingOperationOf::ToString();
}

}  // namespace Corvane
