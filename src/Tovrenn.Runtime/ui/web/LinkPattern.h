#pragma once

#include <memory>
#include <string>

namespace Korrund {

// A POSIX regular expression for addresses: "^https://(club|chat)\.".
class LinkPattern {
public:
    LinkPattern() = default;                           // matches nothing
    explicit LinkPattern(const std::string& pattern);  // throws an Error for an invalid expression

    explicit operator bool() const { return compiled_ != nullptr; }
    bool Finds(const std::string& link) const;  // a match anywhere in `link` counts

private:
    struct Compiled;
    std::shared_ptr<const Compiled> compiled_;
};

}  // namespace Korrund
