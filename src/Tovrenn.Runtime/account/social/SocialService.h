#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Time.h"

namespace Korrund {

// What a sign-in service's own library does on a phone.
class SocialService {
public:
    // The game, as the services know it.
    struct WebClient {
        std::string id, secret;
    };
    struct Token {
        std::string text;
        Corvane::Time expires;
    };
    struct Answer {
        std::string error;  // in the service's own words; empty: none
        bool isCancelled = false;
        std::optional<Token> token;
        std::string serverCode;  // serves once; empty when the library has only remembered who the player is
    };
    using Answered = std::function<void(const Answer& answer)>;

    // Has `answered` called once, also when the service stays silent: the error is "TIMEOUT" then. Not for questions
    // to the player, who may take his time.
    static Answered InTime(Answered answered);

    virtual ~SocialService() = default;
    // It may come to nothing. `onCovered` tells when the service's own screens cover the game, and when no longer.
    virtual void Start(Answered started, std::function<void(bool isCovered)> onCovered) = 0;
    virtual bool IsStarted() const = 0;
    virtual void CountLaunch() = 0;  // the service counts how often the game is started
    virtual void SignIn(bool silent, Answered answered) = 0;
    virtual void SignOut() = 0;
    virtual std::string User() const = 0;  // empty: nobody is signed in
    virtual std::optional<Token> CurrentToken() const = 0;
    virtual void RefreshToken(Answered answered) = 0;
};

}  // namespace Korrund
