/*
 * Wraps the system's regcomp and regexec. A compiled expression is shared by the copies of a
 * LinkPattern and freed with the last of them.
 */
#include "Tovrenn.Runtime/ui/web/LinkPattern.h"

#include <regex.h>

#include "base/Error.h"

namespace Korrund {

struct LinkPattern::Compiled {
    explicit Compiled(const std::string& pattern) {
        const int fault = regcomp(&expression, pattern.c_str(), REG_EXTENDED | REG_NOSUB);
        if (!fault) return;
        char reason[200];
        regerror(fault, &expression, reason, sizeof reason);
        // The destructor doesn't run after a throwing constructor, so regfree isn't called for an
        // expression that failed to compile.
        throw Error("the pattern " + pattern + ": " + reason);
    }
    ~Compiled() { regfree(&expression); }
    Compiled(const Compiled&) = delete;

    regex_t expression;
};

LinkPattern::LinkPattern(const std::string& pattern) {
    if (!pattern.empty()) compiled_ = std::make_shared<Compiled>(pattern);
}

bool LinkPattern::Finds(const std::string& link) const {
    return compiled_ && regexec(&compiled_->expression, link.c_str(), 0, nullptr, 0) == 0;
}

}  // namespace Korrund
