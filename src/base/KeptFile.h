#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

#include "base/Namespaces.h"

namespace Corvane {

// A file with data that can't be restored: settings, the signed-in account. An unreadable file is never overwritten: it
// is renamed to "….unreadable", which replaces an older file of that name.
class KeptFile {
public:
    explicit KeptFile(std::filesystem::path path) : path_(std::move(path)) {}

    // Passes the text to `take`, which throws an Error when it is invalid. Without a file nothing happens; an
    // unreadable one is reported and renamed.
    void Read(const std::function<void(const std::string& text)>& take);
    // Like WriteFile, but only this device's user may read the file. Throws while an unreadable file can't be renamed.
    void Write(std::string_view contents);

    const std::filesystem::path& Path() const { return path_; }
    static std::filesystem::path Aside(const std::filesystem::path& path) { return path.string() + ".unreadable"; }

private:
    bool PutAside() const;

    std::filesystem::path path_;
    bool isInTheWay_ = false;
};

}  // namespace Corvane
