/*
 * Plays the steps in one routine and turns whatever stops them early into a failure. An exception
 * thrown by a step comes back to Run through co_await, while those that reach the logger's sink
 * wait in a locked record until Update or AppQuits collects them. Both ways lead to Fail, which
 * sets the flag behind the exit status, names the current step and quits. The time limit works
 * apart from all this, through a signal.
 */
#include "game/StepsRunner.h"

#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <memory>
#include <mutex>

#include "Engine/Drawing/Drawing.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Engine.h"
#include "base/DebugLogger.h"
#include "game/inspect/Selector.h"

namespace Korrund {
namespace {

// Exceptions that reached the sink, from any thread. Handlers can't be removed from the sink, so this outlives the
// runner.
struct Unhandled {
    std::mutex mutex;
    std::string first;
    std::vector<std::string> expected;  // texts of exceptions that are expected

    // Empties the record as it reads it, so an exception is reported once and the next one can be
    // stored.
    std::string Take() {
        const std::lock_guard lock(mutex);
        return std::exchange(first, {});
    }
} unhandled;

const auto programStart = std::chrono::steady_clock::now();

double SecondsSinceStart() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - programStart).count();
}

}  // namespace

// Drops what was recorded before the steps began, and adds the handler before Run starts, so that
// the first step is covered too. The handler captures nothing of the runner.
void StepsRunner::Created() {
    unhandled.Take();
    DebugLogger::AddExceptionHandler([](const std::exception& exception) {
        const std::lock_guard lock(unhandled.mutex);
        const std::string_view text = exception.what();
        // A part of the exception's text is enough to match.
        for (const std::string& words : unhandled.expected)
            if (text.find(words) != text.npos) return;
        if (unhandled.first.empty()) unhandled.first = text;
    });
    running_ = StartRoutine(Run());
}

void StepsRunner::Expect(const std::string& words) {
    const std::lock_guard lock(unhandled.mutex);
    unhandled.expected.push_back(words);
}

void StepsRunner::LimitTime(unsigned seconds) {
    // The handler may interrupt the program anywhere, even inside printf or malloc, so it uses
    // only write and _exit, which are allowed in a signal handler. It must be set before the
    // alarm: by default SIGALRM kills the process without this message.
    std::signal(SIGALRM, [](int) {
        constexpr std::string_view line = "the journey's time is up (--limit)\n";
        [[maybe_unused]] const auto written = write(STDERR_FILENO, line.data(), line.size());
        _exit(1);
    });
    alarm(seconds);
}

void StepsRunner::Update() {
    if (FailsByException()) running_.Stop();
}

void StepsRunner::AppQuits() {
    if (failed_ || FailsByException()) return;
    // The game may end during the step before "ends".
    const auto is = [&](std::size_t index, const char* text) {
        return index < steps_.size() && steps_[index].text == text;
    };
    // With the steps "tap X" and "ends", a quit during the tap finds current_ at 0 and "ends" at
    // 1, so it passes. After the last step current_ equals the number of steps, which passes too.
    if (current_ < steps_.size() && !is(current_, "quit") && !is(current_, "ends") && !is(current_ + 1, "ends"))
        Fail("the game has ended");
}

bool StepsRunner::FailsByException() {
    // Takes the text even after a failure, but the first reason stays the reported one.
    if (const std::string reason = unhandled.Take(); !reason.empty() && !failed_) Fail("unhandled: " + reason);
    return failed_;
}

Routine StepsRunner::Run() {
    std::string reason;
    try {
        for (; current_ < steps_.size() && !Engine::QuitRequested(); current_++) {
            const Step& step = steps_[current_];
            std::printf("%6.2f %s:%d: %s\n", SecondsSinceStart(), file_.c_str(), step.line, step.text.c_str());
            Selector::NoteNames();
            co_await StepCommand::Of(step).run(step);
        }
    } catch (const std::exception& exception) {
        reason = exception.what();
    }
    reason.empty() ? Engine::Quit() : Fail(reason);
}

void StepsRunner::Fail(const std::string& reason) {
    // Set before Quit, so that AppQuits returns at once and reports no second failure.
    failed_ = true;
    std::string place = file_;
    if (current_ < steps_.size()) place += ":" + std::to_string(steps_[current_].line) + ": " + steps_[current_].text;
    std::fprintf(stderr, "%s: %s\n", place.c_str(), reason.c_str());
    Engine::RefuseToQuit(false);
    Engine::Quit();  // even if the screenshot can't be saved
    if (Window::IsOpen()) {
        Drawing::SavePicture("failed.png");
        std::fprintf(stderr, "what the player saw: %s\n", std::filesystem::absolute("failed.png").c_str());
    }
}

}  // namespace Korrund
