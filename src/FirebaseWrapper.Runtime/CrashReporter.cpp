/*
 * Writes errors and their context to the "crash" service log while collection is enabled. The
 * entries pass through Keep, which drops them while it is off; custom keys are also held in memory
 * and written once it is turned on. ListenToExceptions connects Report to the logger's exceptions
 * and ReportAndEnd to the end of the program.
 */
#include "FirebaseWrapper.Runtime/CrashReporter.h"

#include <atomic>
#include <map>
#include <mutex>
#include <string>
#include <utility>

#include "FirebaseWrapper.Runtime/device/ServiceLog.h"
#include "base/DebugLogger.h"

namespace Corvane {
namespace {

std::atomic<bool> collectsCrashes = false;
bool listensToExceptions = false;
std::terminate_handler endProgram = nullptr;

struct {
    std::mutex mutex;
    std::map<std::string, std::string, std::less<>> values;
} customKeys;

void Keep(const std::string& entry) {
    if (collectsCrashes) ServiceLog::Write("crash", entry);
}

void ReportAndEnd() {
    try {
        // Rethrowing is the way to learn the type of the current exception. If the program ends
        // without one, nothing is written.
        if (const std::exception_ptr thrown = std::current_exception()) std::rethrow_exception(thrown);
    } catch (const std::exception& exception) {
        Keep(std::string("fatal: ") + exception.what());
    } catch (...) {
        Keep("fatal: something that is no exception was thrown");
    }
    endProgram();
}

}  // namespace

void CrashReporter::SetCollectionEnabled(bool enabled) {
    // Goes on only when collection turns from off to on, so enabling it twice doesn't write the
    // held keys again.
    if (collectsCrashes.exchange(enabled) || !enabled) return;
    const std::lock_guard lock(customKeys.mutex);
    for (const auto& [key, value] : customKeys.values) Keep(key + " = " + value);
}

void CrashReporter::SetUserId(std::string_view userId) {
    Keep("user id = " + std::string(userId));
}

void CrashReporter::SetCustomKey(std::string_view key, std::string_view value) {
    const std::lock_guard lock(customKeys.mutex);
    customKeys.values.insert_or_assign(std::string(key), std::string(value));
    Keep(std::string(key) + " = " + std::string(value));
}

void CrashReporter::Log(std::string_view text) {
    Keep("log: " + std::string(text));
}

void CrashReporter::Report(const std::exception& exception) {
    Keep(std::string("exception: ") + exception.what());
}

void CrashReporter::ListenToExceptions() {
    // A second registration would store ReportAndEnd as its own successor in endProgram, and it
    // would call itself without end.
    if (std::exchange(listensToExceptions, true)) return;
    DebugLogger::AddExceptionHandler(Report);
    endProgram = std::set_terminate(ReportAndEnd);
}

void CrashReporter::Reset() {
    if (std::exchange(listensToExceptions, false)) std::set_terminate(endProgram);
    collectsCrashes = false;
    customKeys.values.clear();
}

}  // namespace Corvane
