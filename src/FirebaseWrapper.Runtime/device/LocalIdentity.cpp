#include "FirebaseWrapper.Runtime/device/LocalIdentity.h"

#include <cstdlib>
#include <filesystem>

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Engine/Bundles/Md5.h"
#include "Tovrenn.Contract/requests/Account.h"
#include "Tovrenn.Interop/Send.h"
#include "base/Error.h"
#include "base/Json.h"

namespace Corvane {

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

// A world knows only its own users, and who is unknown is signed out: one file for all would lose the account's key.
std::filesystem::path IdentityFile() {
    using std::filesystem::weakly_canonical;
    const char* other = std::getenv("MIREVALE_WORLD");
    if (!other || !*other) return "identity.json";
    const std::filesystem::path world = weakly_canonical(std::filesystem::absolute(other) / "world.db");
    if (world == weakly_canonical(std::filesystem::absolute("Data/world/world.db"))) return "identity.json";
    return "identity-" + Md5(world.string()).substr(0, 12) + ".json";
}

}  // namespace

LocalIdentity::LocalIdentity() : file_(IdentityFile()) {
    std::error_code unknown;
    const bool wasThere = std::filesystem::exists(file_.Path(), unknown);
    file_.Read([this](const std::string& text) {
        auto user = std::make_shared<const User>(FromJson<User>(text));
        if (user->id.empty() || user->token.empty()) throw Error("holds no user");
        user_ = std::move(user);
    });
    wasLost_ = wasThere && !user_;
}

void LocalIdentity::Keep(const User& user) {
    file_.Write(ToJson(user));
}

Task<std::string> LocalIdentity::SignIn(const std::string& token) {
    return Ask(token, false);
}

Task<std::string> LocalIdentity::Ask(const std::string& token, bool isRefresh) {
    const auto question = std::make_shared<Question>();
    auto answered = [question, token, isRefresh, this](const Korrund::Outcome<Korrund::SignInAnswer>& outcome) {
        if (outcome.kind == Korrund::Verdict::Forgotten) return;
        if (outcome.kind == Korrund::Verdict::NotSent)
            return question->Fail(unreachable, "The sign-in service can't be reached");
        const auto self = shared_from_this();                  // who hears of the answer may let go of it
        if (question->answer.GetTask().IsCompleted()) return;  // too late: nobody reckons with another user
        const bool isTheUsers = user_ && user_->token == token;
        // Who has signed out meanwhile, or in as somebody else, stays so.
        if (isRefresh && !isTheUsers) return question->Fail(refused, "The user has changed");
        const Korrund::SignInAnswer& answer = outcome.answer;
        if (outcome) {
            if (!user_ || user_->id != answer.user || user_->token != answer.token) {
                auto user = std::make_shared<const User>(User{answer.user, answer.token});
                try {
                    Keep(*user);
                } catch (const std::exception& error) {
                    // Who could not be found again after a restart is better not signed in.
                    return question->Fail(notKept, error.what());
                }
                user_ = std::move(user);
            }
            onStateChanged();
            question->answer.SetResult(answer.token);
            return;
        }
        if (outcome.error == "UNKNOWN_TOKEN" && isTheUsers) SignOut();
        question->Fail(refused, outcome.error);
    };
    questions_ += Korrund::Send(Korrund::Requests::SignIn, {token}, std::move(answered));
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
