#pragma once

#include <memory>
#include <string>

namespace Korrund {

// A regular expression over addresses, as POSIX writes them: "^https://(club|chat)\.".
class LinkPattern {
public:
    LinkPattern() = default;                           // says nothing
    explicit LinkPattern(const std::string& pattern);  // throws an Error for one that is broken

    explicit operator bool() const { return compiled_ != nullptr; }
    bool Finds(const std::string& link) const;  // anywhere in it

private:
    struct Compiled;
    std::shared_ptr<const Compiled> compiled_;
};

}  // namespace Korrund
