/*
 * Runs a routine to its end within one call by resuming it in a loop. Noted wraps the routine and
 * first stores the current run through NoteRun, which gives the loop something to resume.
 */
#include "Tovrenn.Runtime/tutorial/sandbox/ExecuteIterator.h"

namespace Korrund {
namespace {

using Corvane::detail::RoutineRun;

// An awaiter that doesn't suspend: it only stores which routine is running.
struct NoteRun {
    explicit NoteRun(RoutineRun** run) : run(run) {}
    RoutineRun** run;

    bool await_ready() const { return false; }
    bool await_suspend(Routine::Handle handle) const {
        *run = handle.promise().run;
        return false;
    }
    void await_resume() const {}
};

Routine Noted(Routine routine, RoutineRun** run) {
    co_await NoteRun(run);
    co_await routine;
}

}  // namespace

void ExecuteIterator(Component& owner, Routine routine) {
    RoutineRun* run = nullptr;
    // StartRoutine has to run Noted as far as NoteRun before it returns, because the loop reads
    // `run` at once. `run` is a local variable, which is enough since the loop ends only with the
    // routine.
    const RoutineHandle handle = owner.StartRoutine(Noted(std::move(routine), &run));
    while (handle.Running()) run->Resume();
}

}  // namespace Korrund
