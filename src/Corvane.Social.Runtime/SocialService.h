#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Time.h"

namespace Corvane {

// What a sign-in service's own library does on a phone.
class SocialService {
public:
    // The game, as the services know it.
    struct WebClient {
        std::string id, secret;
    };
    // What a sign-in is to bring, and how.
    struct Request {
        bool silent = false;                     // without asking the player
        bool wantsServerCode = false;            // in place of a token
        std::vector<std::string> permissions{};  // what the game may read of him
    };
    struct Token {
        std::string text;
        Time expires;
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
    virtual void CountLaunch() = 0;                          // the service counts how often the game is started
    void SignIn(const Request& request, Answered answered);  // a silent one is answered in time
    virtual void SignOut() = 0;
    virtual std::string User() const = 0;  // empty: nobody is signed in
    virtual std::optional<Token> CurrentToken() const = 0;
    virtual void RefreshToken(Answered answered) = 0;

protected:
    virtual void Authenticate(const Request& request, Answered answered) = 0;
};

}  // namespace Corvane
