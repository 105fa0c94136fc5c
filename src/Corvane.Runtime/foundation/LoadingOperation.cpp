/*
 * Steps operations, along with those they depend on, towards one outcome and tells it to the
 * handlers. Run hands the operation to CoroutineHolder; each Step calls Update until SetDone, Fail
 * or Cancel sets done_, and SetDone passes the outcome to TellOutcome. Fault and cancellation are
 * read through the dependants, so trouble in one ends its parent at the next step at the latest.
 * Disposal passes down to the dependants.
 */
#include "Corvane.Runtime/foundation/LoadingOperation.h"

#include <algorithm>
#include <sstream>

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "base/DebugLogger.h"

namespace Corvane {

// An operation at 0.5 with one dependant at 1 gives (0.5 + 1) / 2 = 0.75. Its own share counts
// even if the dependants do all the work, so without the 1 that Update sets at the end the mean
// would stay below 1.
float LoadingOperation::Progress() const {
    float sum = progress_;
    for (const auto& dependant : dependants_) sum += dependant->Progress();
    return sum / static_cast<float>(dependants_.size() + 1);
}

bool LoadingOperation::IsFaulted() const {
    return !error_.empty() || std::any_of(dependants_.begin(), dependants_.end(),
                                          [](const auto& dependant) { return dependant->IsFaulted(); });
}

bool LoadingOperation::IsCancelled() const {
    return cancelled_ || std::any_of(dependants_.begin(), dependants_.end(),
                                     [](const auto& dependant) { return dependant->IsCancelled(); });
}

std::string LoadingOperation::ErrorText() const {
    for (const auto& dependant : dependants_) {
        const auto& operation = *dependant;
        if (operation.IsFaulted()) return TypeName(typeid(operation)) + ": " + operation.ErrorText();
    }
    return error_;
}

void LoadingOperation::Then(std::function<void()> success, std::function<void(const Error&)> failure) {
    handlers_.push_back({std::move(success), std::move(failure)});
    // Handlers told earlier have left the list, so a late call reaches just the new one.
    if (done_) TellOutcome();
}

void LoadingOperation::Run(std::function<void()> onDone) {
    if (!done_) return CoroutineHolder::ExecuteOperation(shared_from_this(), std::move(onDone));
    if (onDone) onDone();
}

bool LoadingOperation::Step() {
    if (done_) return false;
    // Keeps the operation alive if Update or a handler drops its last other owner.
    const auto self = shared_from_this();
    if (IsFaulted() || IsCancelled()) {
        SetDone();
        return false;
    }
    try {
        Update();
    } catch (const std::exception& exception) {
        // Once done, the outcome has been told, so a late exception is only logged. Before that it
        // becomes the error; an empty message gives way to the class name, because an empty error_
        // counts as no failure.
        if (done_)
            DebugLogger::LogException(exception);
        else
            Fail(*exception.what() ? exception.what() : TypeName(typeid(exception)));
    }
    return !done_;
}

bool LoadingOperation::UpdateDependantOperations() {
    bool running = false;
    for (std::size_t i = 0; i < dependants_.size(); i++)  // by index: a handler may dispose this operation meanwhile
        running |= dependants_[i]->Step();
    return running;
}

void LoadingOperation::Update() {
    if (!UpdateDependantOperations()) SetDone();
    if (done_) progress_ = 1;
}

bool LoadingOperation::Cancel() {
    if (done_) return cancelled_;
    const auto self = weak_from_this().lock();
    // Set before SetDone, whose handlers are chosen by IsCancelled. End comes after, so the
    // handlers run before the dependants are disposed.
    cancelled_ = true;
    SetDone();
    End();
    return true;
}

void LoadingOperation::Dispose() {
    const auto self = weak_from_this().lock();
    // Cancel calls End itself; disposed_ turns the second call into a no-op.
    if (!done_) Cancel();
    End();
}

void LoadingOperation::End() {
    if (std::exchange(disposed_, true)) return;
    cancelled_ = IsCancelled();  // stored, because the dependants that caused it are disposed below
    error_ = ErrorText();
    for (RoutineHandle& routine : std::exchange(routines_, {})) routine.Stop();
    OnDisposing();
}

void LoadingOperation::OnDisposing() {
    // The list is emptied first, so a call that leads back here finds nothing to dispose twice.
    for (const auto& dependant : std::exchange(dependants_, {})) dependant->Dispose();
}

void LoadingOperation::SetPriority(float priority) {
    if (priority <= priority_) return;
    priority_ = priority;
    for (const auto& dependant : dependants_) dependant->SetPriority(priority);
    OnIncreasePriority();
}

void LoadingOperation::AddDependantOperation(std::shared_ptr<LoadingOperation> operation) {
    // A second entry would be stepped twice in each step and counted twice in Progress.
    if (std::find(dependants_.begin(), dependants_.end(), operation) == dependants_.end())
        dependants_.push_back(std::move(operation));
}

void LoadingOperation::SetDone() {
    if (std::exchange(done_, true)) return;
    TellOutcome();
}

void LoadingOperation::Fail(std::string text) {
    error_ = std::move(text);
    SetDone();
}

void LoadingOperation::TellOutcome() {
    if (handlers_.empty()) return;
    const auto self = weak_from_this().lock();
    // Taken out before the calls: a handler that calls Then fills a fresh list, which is told at
    // once because done_ is already set.
    const std::vector<Handler> handlers = std::exchange(handlers_, {});
    const auto fail = [&](const Error& error) {
        for (const Handler& handler : handlers)
            if (handler.failure) Guarded(handler.failure, error);
    };
    // Cancellation goes before an error when both are present.
    if (IsCancelled()) return fail(Cancelled());
    if (IsFaulted()) return fail(Error("Error : " + ErrorText()));
    for (const Handler& handler : handlers)
        if (handler.success) Guarded(handler.success);
}

RoutineHandle LoadingOperation::StartRoutine(Routine routine) {
    // Drops the handles of finished routines, so that the list doesn't grow with each start.
    std::erase_if(routines_, [](const RoutineHandle& one) { return !one.Running(); });
    const auto keepAlive = [self = shared_from_this()] {};  // the routine may dispose the operation and go on using it
    return routines_.emplace_back(CoroutineHolder::ExecuteOperation(std::move(routine), keepAlive));
}

std::string LoadingOperation::ToString() const {
    const auto word = [](bool flag) { return flag ? "True" : "False"; };
    std::ostringstream text;
    text << FullTypeName(typeid(*this)) << ", Done: " << word(done_) << "\nProgress: " << Progress()
         << "\nIsFaulted: " << word(IsFaulted()) << "\nError: " << ErrorText() << "\nIsCancelled "
         << word(IsCancelled()) << "\nDependencies:\n";
    for (const auto& dependant : dependants_) text << dependant->ToString() << '\n';
    return std::move(text).str();
}

}  // namespace Corvane
