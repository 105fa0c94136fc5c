/*
 * Turns the command line into one of several runs and the outcome into the exit status. Content
 * checks, data sheets, bot matches and careers return before a window exists. Otherwise main opens
 * the window, puts its objects into the persistent scene and leaves control to RunFrames until the
 * engine is asked to quit. The order in main matters: the working directory and the environment
 * are set before anything that may depend on them, and Ending is created right after the window,
 * so that its teardown follows both a normal end and an exception.
 */
#include <malloc.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "Corvane.Recorder/RecorderManager.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Corvane.Runtime/foundation/debugging/AuthoringView.h"
#include "Engine/Drawing/Drawing.h"
#include "Engine/Drawing/Window.h"
#include "Engine/Engine.h"
#include "Engine/Loom.h"
#include "Engine/Platform.h"
#include "Engine/Preferences.h"
#include "Engine/Random.h"
#include "Engine/Scenes.h"
#include "Engine/Sound/SoundDevice.h"
#include "Engine/WebRequest.h"
#include "Tovrenn.Content/ContentInstancier.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Files.h"
#include "game/Application.h"
#include "game/BotMatches.h"
#include "game/Careers.h"
#include "game/ContentCheck.h"
#include "game/Options.h"
#include "game/SceneViewer.h"
#include "game/StepsRunner.h"
#include "game/WindowSides.h"

namespace {

using namespace Korrund;
using Corvane::Engine;

constexpr float longestFrame = 0.25f;  // limit in seconds: after a stall the game continues instead of jumping ahead

// With fast set, each frame gets the same step without waiting for the clock, so the game runs as
// quickly as the processor allows. Otherwise frames follow real time, and frameSeconds isn't used.
void RunFrames(bool fast, float frameSeconds) {
    using Watch = std::chrono::steady_clock;
    Watch::time_point last = Watch::now();
    while (!Engine::QuitRequested()) {
        if (fast) {
            // Downloads and workers take real time. The game's clock stands still meanwhile, or time-outs would occur
            // at random.
            const bool waits = Corvane::WebRequest::RunningCount() + Corvane::Loom::WorkCount() > 0 ||
                               Corvane::RecorderManager::IsWaitingForDisk();
            // Both calls get the same step, so that the two clocks don't drift apart. Frames go on
            // while the game waits, but with a step of 0.
            DllUtil::PassTime(waits ? 0 : frameSeconds);
            Engine::Frame(waits ? 0 : frameSeconds);
            // Without this pause the loop would keep a processor core busy while only the disk,
            // the network or the workers can make progress.
            if (waits) std::this_thread::sleep_for(std::chrono::milliseconds(1));
            continue;
        }
        // Counts from the start of the last frame, so the work done since is part of the interval:
        // at 50 frames per second, 12 ms of work leave 8 ms of sleep. After a slower frame it
        // returns at once.
        std::this_thread::sleep_until(last +
                                      Watch::duration(std::chrono::seconds(1)) / Corvane::Clock::TargetFrameRate());
        const Watch::time_point now = Watch::now();
        // The step is the measured time, work and sleep together. A stall of 2 s is passed on as
        // 0.25 s.
        Engine::Frame(std::min(std::chrono::duration<float>(now - last).count(), longestFrame));
        last = now;
    }
}

// The sheet goes to stdout and the mistakes to stderr, so that a redirected sheet stays free of
// them. Both can be asked for in one run; the result is 1 only if the check finds a mistake.
int PrintForDesigners(const Options& options) {
    if (options.dataSheet) std::fputs(GameDataSheet().c_str(), stdout);
    if (!options.check) return 0;
    const std::vector<std::string> mistakes = CheckContent();
    for (const std::string& line : mistakes) std::fprintf(stderr, "%s\n", line.c_str());
    return mistakes.empty() ? 0 : 1;
}

// Without a file the reference is empty, which main tests before it asks for a status.
Corvane::Ref<StepsRunner> StartSteps(const std::filesystem::path& file) {
    if (file.empty()) return {};
    const std::optional<std::string> text = Corvane::ReadFile(file);
    if (!text) throw Corvane::Error("can't be read");
    return &Corvane::Scenes::Persistent().AddObject("Steps").Add<StepsRunner>(file.filename(), ParseSteps(*text));
}

// Destroys scenes before the window, which holds their textures, even when an error ends the program.
struct Ending {
    // An exception that leaves a destructor during unwinding ends the program at once, so the
    // steps run inside Guarded. Preferences are saved last, to include what the earlier steps
    // still change.
    ~Ending() {
        Corvane::Guarded([] {
            ContentInstancier::Reset();
            EndApplication();
            Corvane::SoundDevice::Close();
            Corvane::Window::Close();
            Corvane::Preferences::Save();
        });
    }
};

}  // namespace

int main(int argc, char** argv) {
    // Returns the memory of pictures to the system. Otherwise glibc adds it to the heaps of the threads that decode
    // them, which grow by half a gigabyte in an hour.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    std::setvbuf(stdout, nullptr, _IOLBF, 0);  // lines are seen at once, also in a file
    int status = 0;
    const std::optional<Options> options = Options::Parse(argc, argv, status);
    if (!options) return status;
    try {
        // Comes first because current_path throws if the folder doesn't exist. A folder that is
        // already there is no error.
        std::filesystem::create_directories(options->data);
        std::filesystem::current_path(options->data);
        // Read by the client library, too.
        if (!options->world.empty()) setenv("MIREVALE_WORLD", options->world.c_str(), 1);
        if (!options->content.empty()) setenv("MIREVALE_CONTENT", options->content.c_str(), 1);
        if (options->dataSheet || options->check) return PrintForDesigners(*options);
        if (!options->botMatch.empty()) return PlayBotMatches(*options);
        if (options->careers > 0) {
            PlayCareers(*options);
            return 0;
        }
        // The last argument 0 keeps a latency that the environment already sets, whereas the 1
        // above lets the options win.
        if (!options->steps.empty()) setenv("MIREVALE_LATENCY", "0.1", 0);  // a journey sees screens wait
        // A fixed seed, so that fast runs start with the same random sequence.
        if (options->fast) Corvane::Random::Seed(1);
        Corvane::RemoveStaleTemporaries(".");
        if (options->returning) RememberPlayer();
        if (!options->link.empty()) Corvane::Platform::OpenLink(options->link);
        if (!options->language.empty()) Corvane::Platform::Facts().language = options->language;
        if (!options->steps.empty()) StepsRunner::LimitTime(options->limit);
        Corvane::Window::Open({.width = options->width, .height = options->height, .headless = options->headless});
        Corvane::Drawing::SetOnlyOnRequest(options->headless);
        // Destroyed in reverse order of declaration: the reference in steps goes first, then this
        // closes everything.
        const Ending ending;
        if (!options->headless) Corvane::SoundDevice::Open();
        if (options->authoring) Corvane::AuthoringView::SwitchOn();
        if (options->view.empty())
            StartApplication();
        else
            Corvane::Scenes::Persistent().AddObject("SceneViewer").Add<SceneViewer>(options->view);
        Corvane::Scenes::Persistent().AddObject("WindowSides").Add<WindowSides>();
        const Corvane::Ref<StepsRunner> steps = StartSteps(options->steps);
        Corvane::System::SetStartDeviceTime();
        RunFrames(options->fast, 1.0f / static_cast<float>(options->frameRate));
        // Has to be read inside the block, because the runner lives in a scene that Ending
        // destroys.
        if (steps) status = steps->Status();
    } catch (const std::exception& exception) {
        // Unwinding is over by now, so if Ending existed, it has already done its work.
        std::fprintf(stderr, "mirevale: %s\n", exception.what());
        return 1;
    }
    return status;
}
