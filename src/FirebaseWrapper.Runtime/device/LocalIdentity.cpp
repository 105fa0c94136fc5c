#include "FirebaseWrapper.Runtime/device/LocalIdentity.h"

#include <filesystem>

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Interop/RPCResults.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Corvane {

struct SignInAnswer : Korrund::RPCResponse {
    std::string user, token;
    FIELDS_FROM(SignInAnswer, Korrund::RPCResponse, user, token)
};
RECORD(SignInAnswer)
RECORD(LocalIdentity::User)

namespace {

constexpr double secondsToAnswer = 15;

// Numbers of errors, by which the game finds their texts.
constexpr int unreachable = 1, refused = 2, notKept = 3;

// Ends its task also when the answer never comes: a new login forgets all requests.
struct Question {
    TaskSource<std::string> answer;

    void Fail(int code, const std::string& reason) const {
        answer.SetException(std::make_exception_ptr(SignInError(code, reason)));
    }
    ~Question() { answer.SetCancelled(); }
};

}  // namespace

LocalIdentity::LocalIdentity() {
    file_.Read([this](const std::string& text) {
        auto user = std::make_shared<const User>(FromJson<User>(text));
        if (user->id.empty() || user->token.empty()) throw Error("holds no user");
        user_ = std::move(user);
    });
}

void LocalIdentity::Keep(const User& user) {
    using std::filesystem::perms;
    file_.Write(ToJson(user));
    std::filesystem::permissions(file_.Path(), perms::owner_read | perms::owner_write);
}

Task<std::string> LocalIdentity::SignIn(const std::string& token) {
    return Ask(token, false);
}

Task<std::string> LocalIdentity::Ask(const std::string& token, bool isRefresh) {
    const auto question = std::make_shared<Question>();
    auto answered = [question, token, isRefresh, weak = weak_from_this()](const std::string& json) {
        const auto self = weak.lock();
        if (!self || question->answer.GetTask().IsCompleted()) return;  // too late: nobody reckons with another user
        const bool isTheUsers = self->user_ && self->user_->token == token;
        // Who has signed out meanwhile, or in as somebody else, stays so.
        if (isRefresh && !isTheUsers) return question->Fail(refused, "The user has changed");
        const auto answer = FromJson<SignInAnswer>(json);
        if (answer.result == "SUCCEED") {
            if (!self->user_ || self->user_->id != answer.user || self->user_->token != answer.token) {
                auto user = std::make_shared<const User>(User{answer.user, answer.token});
                try {
                    self->Keep(*user);
                } catch (const std::exception& error) {
                    // Who could not be found again after a restart is better not signed in.
                    return question->Fail(notKept, error.what());
                }
                self->user_ = std::move(user);
            }
            self->onStateChanged();
            question->answer.SetResult(answer.token);
            return;
        }
        if (answer.result == "UNKNOWN_TOKEN" && isTheUsers) self->SignOut();
        question->Fail(refused, answer.result);
    };
    const bool sent = Korrund::RPCManager::SendRPC("SignIn", Params{{"token", token}}, std::move(answered), true);
    if (!sent) question->Fail(unreachable, "The sign-in service can't be reached");
    CoroutineHolder::Yield(RealSeconds(secondsToAnswer), [asked = std::weak_ptr(question)] {
        if (const auto silent = asked.lock()) silent->Fail(unreachable, "TIMEOUT");
    });
    return question->answer.GetTask();
}

Task<std::string> LocalIdentity::GetToken(bool refresh) {
    if (user_ && refresh) return Ask(user_->token, true);
    const Question question;
    if (user_)
        question.answer.SetResult(user_->token);
    else
        question.Fail(refused, "Nobody is signed in");
    return question.answer.GetTask();
}

void LocalIdentity::SignOut() {
    if (!user_) return;
    std::filesystem::remove(file_.Path());
    user_ = nullptr;
    onStateChanged();
}

}  // namespace Corvane
