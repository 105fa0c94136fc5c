/*
 * Starts, drives and ends the library for the front end, with one Connection at a time. AppStart
 * creates it, AppTrigger and AppPassTime drive it, and AppEnd closes and deletes it. Other exports
 * reach it through TheConnection, which throws before the start and after the end. A running
 * trigger may lead back into AppTrigger or AppEnd, so two flags in the shared Library make the
 * first do nothing and put the second off.
 */
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <utility>

#include "base/Build.h"
#include "base/Error.h"
#include "clientdll/Callbacks.h"
#include "clientdll/Command.h"
#include "clientdll/Library.h"

namespace Korrund {
namespace {

struct Library {
    std::unique_ptr<Connection> connection;
    bool inTrigger = false;
    bool endsAfterTrigger = false;
};

Library& TheLibrary() {
    static Library library;
    return library;
}

}  // namespace

Callbacks& TheCallbacks() {
    static Callbacks callbacks;
    return callbacks;
}

Connection& TheConnection() {
    if (!IsStarted()) throw Error("the library is not started");
    return *TheLibrary().connection;
}

bool IsStarted() {
    return TheLibrary().connection != nullptr;
}

void ReportError(const std::exception& error) {
    if (IsStarted()) TheConnection().ReportFault(error.what());
}

// The text stays in one static string, so the pointer holds only until the next call that returns
// text this way.
const char* Returned(std::string text) {
    static std::string returned;
    returned = std::move(text);
    return returned.c_str();
}

}  // namespace Korrund

using namespace Korrund;

DllFlag AppStart(const char* dataFolder) {
    return Guarded([&] {
        if (IsStarted() || !dataFolder) return false;
        const char* world = std::getenv("MIREVALE_WORLD");
        const auto folder =
            world && *world ? std::filesystem::path(world) : std::filesystem::path(dataFolder) / "world";
        TheLibrary().connection = std::make_unique<Connection>(folder);
        // Only the presence of the variable is tested, so any value counts, even an empty one.
        TheConnection().conditions.isVeteran = Corvane::IsDeveloperBuild() && std::getenv("MIREVALE_VETERAN");
        if (const char* latency = std::getenv("MIREVALE_LATENCY"))
            TheConnection().conditions.latency = NumberFrom(latency);
        return true;
    });
}

void AppTrigger() {
    Library& library = TheLibrary();
    if (!IsStarted() || library.inTrigger) return;
    library.inTrigger = true;
    try {
        TheConnection().Trigger();
    } catch (const std::exception& error) {
        // Guarded in its turn, since an exception from here would leave inTrigger set and pass out
        // of the exported function.
        Guarded([&] { TheConnection().BreakDown(error.what()); });
    }
    library.inTrigger = false;
    // inTrigger must be false by now, or AppEnd would only put itself off again.
    if (std::exchange(library.endsAfterTrigger, false)) AppEnd();
}

void AppPassTime(double seconds) {
    Guarded([&] { TheConnection().PassTime(seconds); });
}

void AppEnd() {
    Library& library = TheLibrary();
    if (library.inTrigger) {
        // Deleting the connection now would pull it from under the Trigger that is still running.
        library.endsAfterTrigger = true;
    } else if (library.connection) {
        Guarded([&] { library.connection->Close(); });
        library.connection.reset();
    }
}

const char* GetAppVersion() {
    return "(1.0.0) simulated servers";
}

const char* GetGDVersion() {
    return Guarded([] { return Returned(TheConnection().gameData.Version()); });
}

float GetCaughtUp() {
    return IsStarted() ? Guarded([] { return TheConnection().CaughtUp(); }) : 1;
}

DllFlag GetFrameStats(DllFrameStats* stats) {
    if (!stats || !IsStarted()) return false;
    try {
        // A latency of 0.25 becomes 250; a remaining fraction is cut off.
        stats->latency = static_cast<std::uint64_t>(1000 * TheConnection().conditions.latency);
        stats->utcOffset = TheConnection().ClockAhead();
        return true;
    } catch (const std::exception&) {
        // without a world there is no clock; AppTrigger has reported that, and this would do so in every frame
        return false;
    }
}
