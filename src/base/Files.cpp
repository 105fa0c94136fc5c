/*
 * Reads whole files, replaces files in one step and removes what interrupted writes leave behind.
 * Both public writers go through Write, which fills a temporary file, flushes it and renames it
 * over the target. RemoveStaleTemporaries recognises such files by the name that TemporaryBeside
 * builds, so the two must change together.
 */
#include "base/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <fstream>
#include <sstream>

#include "base/Error.h"
#include "base/PrivateFile.h"

namespace Corvane {

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
    std::error_code error;
    if (!std::filesystem::is_regular_file(path, error)) return std::nullopt;
    std::ifstream file(path, std::ios::binary);
    if (!file) return std::nullopt;
    std::ostringstream contents;
    contents << file.rdbuf();
    // An empty file sets the fail bit of contents, not the bad bit of file, so it gives an empty
    // text rather than nothing.
    if (file.bad()) return std::nullopt;
    return std::move(contents).str();
}

namespace {

void Write(const std::filesystem::path& path, std::string_view contents, mode_t permissions) {
    std::error_code ignored;
    // A failure here is ignored because open then fails too and reports it.
    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path(), ignored);
    const std::filesystem::path temporary = TemporaryBeside(path);

    const auto fail = [&](const char* what) {
        // Copied before remove, which can change errno.
        const std::string reason = std::strerror(errno);
        std::filesystem::remove(temporary, ignored);
        throw Error(path.string() + ": " + what + ": " + reason);
    };
    const int file = open(temporary.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, permissions);
    if (file < 0) fail("can't be created");
    const auto failWriting = [&] {
        const int reason = errno;
        close(file);
        errno = reason;
        fail("can't be written");
    };
    std::string_view rest = contents;
    while (!rest.empty()) {
        // write may take only a part, so the loop goes on with the rest.
        const ssize_t written = write(file, rest.data(), rest.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) failWriting();
        rest.remove_prefix(static_cast<std::size_t>(written));
    }
    // The contents must reach the disk before the rename, or a crash could leave the target's name
    // on an incomplete file.
    if (fsync(file) != 0 && errno != EINVAL) failWriting();  // EINVAL: this file system doesn't support fsync
    if (close(file) != 0) fail("can't be written");
    if (std::rename(temporary.c_str(), path.c_str()) != 0) fail("can't be replaced");
}

}  // namespace

void WriteFile(const std::filesystem::path& path, std::string_view contents) {
    Write(path, contents, 0644);
}

void WritePrivateFile(const std::filesystem::path& path, std::string_view contents) {
    Write(path, contents, 0600);
}

std::filesystem::path TemporaryBeside(const std::filesystem::path& path) {
    static std::atomic<unsigned> count{0};
    // The process number keeps programs apart, and the counter the calls within one: a.json can
    // become a.json.4711-0.tmp.
    return path.string() + "." + std::to_string(getpid()) + "-" + std::to_string(count++) + ".tmp";
}

void RemoveStaleTemporaries(const std::filesystem::path& folder) {
    namespace fs = std::filesystem;
    std::error_code failure, ignored;
    fs::recursive_directory_iterator entry(folder, fs::directory_options::skip_permission_denied, failure);
    for (; !failure && entry != fs::end(entry); entry.increment(failure)) {
        const fs::path& file = entry->path();
        int writer = 0;
        unsigned count = 0;
        // For a.json.4711-0.tmp the stem ends in .4711-0, which gives writer 4711. A .tmp file
        // without such a pair of numbers is left alone.
        if (file.extension() != ".tmp" ||
            std::sscanf(file.stem().extension().c_str(), ".%9d-%9u", &writer, &count) != 2)
            continue;
        // Signal 0 only tests whether the process exists. An error such as EPERM means that it
        // runs under another user, so its file stays.
        if (writer > 0 && kill(writer, 0) != 0 && errno == ESRCH) fs::remove(file, ignored);
    }
}

std::filesystem::path ProgramFolder() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path();
}

bool IsPlainName(std::string_view name) {
    if (name.empty() || name == "." || name == ".." || name.size() > 200) return false;
    // The cast matters where char is signed: the bytes of UTF-8 letters would be negative there
    // and count as below 0x20.
    for (const char c : name)
        if (c == '/' || c == '\\' || static_cast<unsigned char>(c) < 0x20 || c == 0x7f) return false;
    return true;
}

}  // namespace Corvane
