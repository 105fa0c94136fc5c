#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

namespace Corvane {

// Registers a target for links into the game. It stands beside its handler and names the parameters that this reads:
//
//     static const LinkAttribute spectate(
//         "spectate", {"type", "id", "instance", "srvguid", "minmedals", "maxmedals", "pvponly"}, RequestSpectate);
//
// Links come from outside, so parameters that aren't listed are dropped.
class LinkAttribute {
public:
    using Handler = void (*)(const Params& parameters);

    LinkAttribute(std::string_view path, std::initializer_list<std::string_view> parameters, Handler handler);

    std::string_view Path() const { return path_; }
    void Call(const Params& parameters) const;

    static const std::vector<const LinkAttribute*>& All();  // in the order of their registration

private:
    std::string_view path_;
    std::vector<std::string_view> parameters_;
    Handler handler_;
};

}  // namespace Corvane
