#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

namespace Corvane {

// A file with what can't be had again: settings, who is signed in. One that can't be read or understood is never
// written over: it stays on the device as "….unreadable", until the next such one takes that name.
class KeptFile {
public:
    explicit KeptFile(std::filesystem::path path) : path_(std::move(path)) {}

    // Hands the text to `take`, which throws an Error when it makes no sense of it. Without a file nothing happens; an
    // unreadable one is reported and put aside.
    void Read(const std::function<void(const std::string& text)>& take);
    // As WriteFile, for this device's user alone to read. It also throws for as long as an unreadable file can't be put
    // aside.
    void Write(std::string_view contents);

    const std::filesystem::path& Path() const { return path_; }
    static std::filesystem::path Aside(const std::filesystem::path& path) { return path.string() + ".unreadable"; }

private:
    bool PutAside() const;

    std::filesystem::path path_;
    bool isInTheWay_ = false;
};

}  // namespace Corvane
