#include "FirebaseWrapper.Runtime/device/LocalIdentity.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Engine/Bundles/Md5.h"
#include "Tovrenn.Contract/requests/Account.h"
#include "Tovrenn.Interop/Send.h"
#include "base/Error.h"
#include "base/Files.h"
#include "base/Json.h"

namespace Corvane {

RECORD(LocalIdentity::User)

namespace {

constexpr double secondsToAnswer = 15;

// Error numbers, by which the game finds their texts.
constexpr int unreachable = 1, refused = 2, notKept = 3, unknown = 4;

std::string FileNamedAfter(const std::string& text) {
    return "identity-" + Md5(text).substr(0, 12) + ".json";
}

// Each world has its own users, so this device keeps one file for each world.
std::filesystem::path IdentityFile() {
    using std::filesystem::weakly_canonical;
    const char* other = std::getenv("MIREVALE_WORLD");
    if (!other || !*other) return "identity.json";
    const std::filesystem::path world = weakly_canonical(std::filesystem::absolute(other) / "world.db");
    if (world == weakly_canonical(std::filesystem::absolute("Data/world/world.db"))) return "identity.json";
    return FileNamedAfter(world.string());
}

// The tokens in this device's other identity files: those of other worlds, and those that PutAside() has renamed.
std::vector<std::string> OtherTokens(const std::filesystem::path& own) {
    std::vector<std::string> tokens;
    std::error_code unreadable;
    for (const auto& entry : std::filesystem::directory_iterator(".", unreadable)) {
        const std::string name = entry.path().filename();
        if (name == own || !name.starts_with("identity") || !name.ends_with(".json")) continue;
        try {
            const std::string token = FromJson<LocalIdentity::User>(ReadFile(entry.path()).value_or("")).token;
            if (!token.empty()) tokens.push_back(token);
        } catch (const Error&) {  // an unreadable file contains no token
        }
    }
    std::ranges::sort(tokens);
    return tokens;
}

}  // namespace

// Ends its task even if the answer never comes, because a new login drops all requests.
struct LocalIdentity::Question {
    TaskSource<std::string> answer;

    void Fail(int code, const std::string& reason) const {
        answer.SetException(std::make_exception_ptr(SignInError(code, reason)));
    }
    ~Question() { answer.SetCancelled(); }
};

LocalIdentity::LocalIdentity() : file_(IdentityFile()) {
    std::error_code unknown;
    const bool wasThere = std::filesystem::exists(file_.Path(), unknown);
    file_.Read([this](const std::string& text) {
        auto user = std::make_shared<const User>(FromJson<User>(text));
        if (user->id.empty() || user->token.empty()) throw Error("the file contains no user");
        user_ = std::move(user);
    });
    wasLost_ = wasThere && !user_;
}

void LocalIdentity::Keep(const User& user) {
    file_.Write(ToJson(user));
}

// Without a token, it first tries those of the other files, because the world's folder may have been moved. The empty
// one at the end creates a new user.
Task<std::string> LocalIdentity::SignIn(const std::string& token) {
    if (!token.empty()) return Ask({token});
    std::vector<std::string> tokens = OtherTokens(file_.Path());
    tokens.emplace_back();
    return Ask(std::move(tokens));
}

Task<std::string> LocalIdentity::Ask(std::vector<std::string> tokens) {
    const auto question = std::make_shared<Question>();
    const bool isTheUsers = user_ && user_->token == tokens.front();
    Try(question, std::move(tokens), isTheUsers ? user_ : nullptr);
    CoroutineHolder::Yield(RealSeconds(secondsToAnswer), [asked = std::weak_ptr(question)] {
        if (const auto silent = asked.lock()) silent->Fail(unreachable, "TIMEOUT");
    });
    return question->answer.GetTask();
}

void LocalIdentity::Try(const std::shared_ptr<Question>& question, std::vector<std::string> tokens,
                        const std::shared_ptr<const User>& asker) {
    const std::string token = tokens.front();
    tokens.erase(tokens.begin());
    auto answered = [question, others = std::move(tokens), asker,
                     this](const Korrund::Outcome<Korrund::SignInAnswer>& outcome) {
        if (outcome.kind == Korrund::Verdict::Forgotten) return;
        if (outcome.kind == Korrund::Verdict::NotSent)
            return question->Fail(unreachable, "The sign-in service can't be reached");
        const auto self = shared_from_this();  // keeps the object alive: a callback may release the last reference
        // too late: the caller was told of a time-out, and expects no change of the user
        if (question->answer.GetTask().IsCompleted()) return;
        // The player has signed out meanwhile, or has signed in as another user.
        if (asker && user_ != asker) return question->Fail(refused, "The user has changed");
        if (!outcome) {
            const bool isUnknown = outcome.error == "UNKNOWN_TOKEN";
            if (isUnknown && !others.empty()) return Try(question, others, asker);
            if (!isUnknown || !asker) return question->Fail(refused, outcome.error);
            try {
                PutAside();
            } catch (const std::exception& error) {  // otherwise a new player's file would replace this one
                return question->Fail(notKept, error.what());
            }
            user_ = nullptr;
            onStateChanged();
            return question->Fail(unknown, outcome.error);
        }
        const Korrund::SignInAnswer& answer = outcome.answer;
        if (!user_ || user_->id != answer.user || user_->token != answer.token) {
            auto user = std::make_shared<const User>(User{answer.user, answer.token});
            try {
                if (asker) PutAside();
                Keep(*user);
            } catch (const std::exception& error) {
                // The sign-in fails if it can't be stored, because the user would be lost at the next start.
                return question->Fail(notKept, error.what());
            }
            user_ = std::move(user);
        }
        onStateChanged();
        question->answer.SetResult(answer.token);
    };
    questions_ += Korrund::Send(Korrund::Requests::SignIn, {token}, std::move(answered));
}

Task<std::string> LocalIdentity::GetToken(bool refresh) {
    if (user_ && refresh) {
        std::vector<std::string> tokens = OtherTokens(file_.Path());
        tokens.insert(tokens.begin(), user_->token);
        return Ask(std::move(tokens));
    }
    const Question question;
    if (user_)
        question.answer.SetResult(user_->token);
    else
        question.Fail(refused, "Nobody is signed in");
    return question.answer.GetTask();
}

// Renames the file of a user whom the world doesn't know. His world may come back; SignIn() and GetToken() then find
// his token in the renamed file.
void LocalIdentity::PutAside() {
    std::error_code failure;
    std::filesystem::rename(file_.Path(), FileNamedAfter(user_->token), failure);
    if (failure && failure != std::errc::no_such_file_or_directory)
        throw Error(file_.Path().string() + ": can't be put aside: " + failure.message());
}

void LocalIdentity::SignOut() {
    if (!user_) return;
    std::filesystem::remove(file_.Path());
    user_ = nullptr;
    onStateChanged();
}

}  // namespace Corvane
