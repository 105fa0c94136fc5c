#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Time.h"

namespace Corvane {

// The library of a sign-in service on a phone.
class SocialService {
public:
    // Identifies the game to the services.
    struct WebClient {
        std::string id, secret;
    };
    // Options of a sign-in.
    struct Request {
        bool silent = false;                     // without asking the player
        bool wantsServerCode = false;            // instead of a token
        std::vector<std::string> permissions{};  // what the game may read of him
    };
    struct Token {
        std::string text;
        Time expires;
    };
    struct Answer {
        std::string error;  // error text of the service; empty after success
        bool isCancelled = false;
        std::optional<Token> token;
        std::string serverCode;  // can be used once; empty when the service had the sign-in stored
    };
    using Answered = std::function<void(const Answer& answer)>;

    // Wraps `answered` so that it is called exactly once: with the error "TIMEOUT" when the service doesn't answer. Not
    // for requests in which the player is asked.
    static Answered InTime(Answered answered);

    virtual ~SocialService() = default;
    // May fail. `onCovered` is called when the service's own screens begin and cease to cover the game.
    virtual void Start(Answered started, std::function<void(bool isCovered)> onCovered) = 0;
    virtual bool IsStarted() const = 0;
    virtual void CountLaunch() = 0;                          // reports a start of the game to the service
    void SignIn(const Request& request, Answered answered);  // a silent request has a time limit
    virtual void SignOut() = 0;
    virtual std::string User() const = 0;  // empty: not signed in
    virtual std::optional<Token> CurrentToken() const = 0;
    virtual void RefreshToken(Answered answered) = 0;

protected:
    virtual void Authenticate(const Request& request, Answered answered) = 0;
};

}  // namespace Corvane
