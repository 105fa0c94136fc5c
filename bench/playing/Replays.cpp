// The cost of recording for the main thread during a match, compared with the same match without recording, and the
// memory used by the playback.

#include <benchmark/benchmark.h>

#include <ctime>

#include "Corvane.Recorder/RecordReader.h"
#include "Engine/Drawing/Drawing.h"
#include "Tovrenn.Match/model/MatchGame.h"
#include "Tovrenn.Match/scene/MatchRecording.h"
#include "Tovrenn.Runtime/core/IBattlelogManager.h"
#include "bench/Allocations.h"
#include "tests/runtime/Playing.h"

namespace Korrund {
namespace {

// Processor time of the calling thread, so sleeping and the work of other threads don't count. It
// must be called on the thread that is to be measured.
double MainThreadSeconds() {
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) / 1e9;
}

// A match of four bots in which nobody dies.
class RecordedMatch : Playing {
public:
    RecordedMatch() {
        Drawing::SetDryRun(true);
        SetUp();
        DllUtil::ExecDevConsoleCmd("seed 5");
        StartMatch("Ranked2vs2");
        Arrange("auto");
        // Sends six commands, from "health 0 hero 9000000" to "health 1 right 9000000", so that
        // the buildings outlast the measurement.
        for (const std::string team : {"0", "1"})
            for (const char* building : {" hero", " left", " right"}) Arrange("health " + team + building + " 9000000");
        EXPECT_TRUE(Opens<MatchWindow>());
    }
    ~RecordedMatch() override { Drawing::SetDryRun(false); }

    static double SecondsOf(int frames) {
        const double start = MainThreadSeconds();
        for (int frame = 0; frame < frames; frame++) Engine::Frame(1.0f / 60);
        return MainThreadSeconds() - start;
    }

    // Records the same last tick a thousand times without advancing the match, so the result
    // covers the recording and not the rules.
    static double AllocationsOfAThousandTicks() {
        const std::size_t before = Allocations();
        for (int i = 0; i < 1000; i++)
            MatchRecording::Record<MatchManager::OnMatchLogicTick>(MatchGame::Instance()->LastTick());
        return static_cast<double>(Allocations() - before);
    }

    // Assumes that the reader never has to wait for the disk.
    double MostHeldInPlayback() {
        // The path is fetched before the recording ends and the state is reset, while the match
        // can still be asked for its id.
        const std::string file =
            Session().battlelogManager()->GetReplayPathForMatchId(std::to_string(MatchGame::Instance()->Data.matchId));
        // The recording must be ended and fully written before the reader opens the file.
        RecorderManager::End();
        RecorderManager::WaitForDisk();
        PluginManager::TestState();
        RecordReader reader(file, MatchRecording::Map());
        std::size_t most = 0;
        MatchManager::SetIsReplaying(true);
        RecorderManager::SetReplayEnabled(false);
        // Plays in steps of 0.1 and samples the held amount after each successful one. The pause
        // gives the reader time to load ahead.
        for (; reader.Play(0.1f); std::this_thread::sleep_for(std::chrono::microseconds(200)))
            most = std::max(most, reader.Held());
        return static_cast<double>(most);
    }

private:
    void TestBody() override {}
};

// Frames with and without recording alternate, so that both are measured under the same conditions.
void AFrameThatIsRecorded(benchmark::State& state) {
    // Gives 500 × 10 = 5000 frames of each kind.
    constexpr int turns = 500, frames = 10;
    for (auto _ : state) {
        const RecordedMatch match;
        double recorded = 0, plain = 0;
        for (int turn = 0; turn < turns; turn++) {
            // Starting and cancelling lie outside the intervals that SecondsOf measures, so their
            // own cost isn't included.
            RecorderManager::Start();
            recorded += match.SecondsOf(frames);
            RecorderManager::CancelRecording();
            plain += match.SecondsOf(frames);
        }
        state.SetIterationTime(recorded / (turns * frames));
        // A value of 1.1 would mean that recording makes a frame 10% more expensive for the main
        // thread.
        state.counters["times an unrecorded one"] = recorded / plain;
    }
}
BENCHMARK(AFrameThatIsRecorded)->Iterations(1)->UseManualTime()->Unit(benchmark::kMicrosecond);

void MemoryOfAReplay(benchmark::State& state) {
    for (auto _ : state) {
        RecordedMatch match;
        // Plays 170 s of the match at 60 frames a second to fill the recording.
        match.SecondsOf(60 * 170);
        // Must come before the playback, which ends the recording.
        state.counters["allocations"] = match.AllocationsOfAThousandTicks();
        state.counters["KiB held in playback"] = match.MostHeldInPlayback() / 1024;
    }
}
BENCHMARK(MemoryOfAReplay)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace Korrund
