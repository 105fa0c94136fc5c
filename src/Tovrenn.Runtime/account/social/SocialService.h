#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Time.h"

namespace Korrund {

// What a sign-in service's own library does on a phone.
class SocialService {
public:
    enum class Outcome { Success, Cancelled, Failed };
    using Answer = std::function<void(Outcome)>;
    struct Token {
        std::string text;
        Corvane::Time expires;
    };

    virtual ~SocialService() = default;
    virtual void Start(std::function<void()> done) = 0;  // it may come to nothing
    virtual bool IsStarted() const = 0;
    virtual void SignIn(bool silent, Answer answer) = 0;
    virtual void SignOut() = 0;
    virtual std::string User() const = 0;  // empty: nobody is signed in
    virtual std::optional<Token> CurrentToken() const = 0;
    virtual void RefreshToken(Answer answer) = 0;
};

}  // namespace Korrund
