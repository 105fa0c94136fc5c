#pragma once

#include <memory>
#include <string>
#include <vector>

#include "Engine/Task.h"
#include "base/Fields.h"
#include "base/KeptFile.h"
#include "base/Signal.h"

namespace Corvane {

// The user who is signed in on this device. He is stored in identity.json; each world outside the data folder has a
// file of its own. The file of a token that the world doesn't know is renamed, not deleted. The client library creates
// the users and checks their tokens. Tasks end with its answer, or with "TIMEOUT".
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
    // With `refresh`, the servers check the token. If they don't know it, the device's other tokens are tried; if they
    // know none, the user is signed out.
    Task<std::string> GetToken(bool refresh);
    void SignOut();

private:
    struct Question;

    // Signs in with the first of the tokens that the servers know. An empty token creates a new user.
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
