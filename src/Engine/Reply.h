#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <variant>

#include "Engine/Routine.h"
#include "base/Error.h"

namespace Corvane {

// Lets a routine wait for one of two callbacks:
//
//     Reply<std::string> token;
//     client->GetToken(token.Success(), token.Failure());
//     const std::string text = co_await token;  // throws the text that Failure() got
//
// A Reply<> waits for a callback whose arguments don't matter. Only the first call counts, and none after the routine's
// end.
template <class T = std::monostate>
class Reply {
public:
    auto Success() const {
        return [state = state_](const auto&... answer) {
            if (state->HasCome()) return;
            if constexpr (std::is_constructible_v<T, decltype(answer)...>)
                state->answer.emplace(answer...);
            else
                state->answer.emplace();
            state->wake();
        };
    }
    auto Failure() const {
        return [state = state_](const std::string& word) {
            if (state->HasCome()) return;
            state->failure = word;
            state->wake();
        };
    }

    bool await_ready() const { return state_->HasCome(); }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> handle) const {
        state_->wake = detail::Waker(*handle.promise().run);
    }
    const T& await_resume() const {
        if (state_->failure) throw Error(*state_->failure);
        return *state_->answer;
    }

private:
    struct State {
        std::optional<T> answer;
        std::optional<std::string> failure;
        std::function<void()> wake = [] {};  // resumes the routine that waits
        bool HasCome() const { return answer || failure; }
    };
    std::shared_ptr<State> state_ = std::make_shared<State>();
};

}  // namespace Corvane
