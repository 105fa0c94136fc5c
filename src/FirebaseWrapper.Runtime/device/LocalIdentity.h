#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Task.h"
#include "base/Fields.h"
#include "base/KeptFile.h"
#include "base/Signal.h"

namespace Corvane {

// Who is signed in on this device, kept in identity.json, or for a world outside the data folder in a file of that
// world's own. A key is never lost with its world: one that isn't known there is put aside. The users themselves live
// in the world behind the client library: it makes them, and tells whose a token is. Tasks end with the world's answer,
// or with "TIMEOUT".
class LocalIdentity : public std::enable_shared_from_this<LocalIdentity> {
public:
    struct User {
        std::string id;
        std::string token;  // authenticates the user at the game and at this service
        FIELDS(User, id, token)
    };

    LocalIdentity();

    const std::shared_ptr<const User>& CurrentUser() const { return user_; }  // null: not signed in
    Signal<> onStateChanged;                   // also sent when the same user signs in again
    bool WasLost() const { return wasLost_; }  // true when the file existed at this start and could not be read

    Task<std::string> SignIn(const std::string& token);  // an empty token creates a new user. Returns the user's token
    // With `refresh` the world looks whether it still holds. A user who is gone is signed out, unless the world knows
    // another one of this device.
    Task<std::string> GetToken(bool refresh);
    void SignOut();

private:
    struct Question;

    // The user is whose token the world knows first; an empty one makes a new user.
    Task<std::string> Ask(std::vector<std::string> tokens);
    void Try(const std::shared_ptr<Question>& question, std::vector<std::string> tokens,
             const std::shared_ptr<const User>& asker);
    void Keep(const User& user);
    void PutAside();

    KeptFile file_;
    bool wasLost_ = false;
    std::shared_ptr<const User> user_;
    Subscriptions questions_;
};

}  // namespace Corvane
