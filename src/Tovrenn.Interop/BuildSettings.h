#pragma once

namespace Korrund {

// What differs from one build of the client to another.
struct BuildSettings {
    static constexpr const char* LoginUrl = "https://login.mirevale.example/game-login/";
};

}  // namespace Korrund
