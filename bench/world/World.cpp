// The cost of the simulated world, compared with a start of the game.

#include <benchmark/benchmark.h>

#include <cstdlib>

#include "base/Files.h"
#include "clientdll/clans/Members.h"
#include "clientdll/match/SharedMatch.h"
#include "clientdll/population/LookUp.h"
#include "clientdll/population/Opponents.h"
#include "clientdll/population/Population.h"
#include "tests/clientdll/MatchPhone.h"
#include "tests/clientdll/OpenWorld.h"
#include "tests/clientdll/Phone.h"

namespace Korrund {
namespace {

// The baseline: starts the complete game in an existing world.
void StartToTheLobby(benchmark::State& state) {
    const OpenWorld::Folder folder;
    WriteFile(folder.path / "lobby.steps", "state lobby\n");
    const std::string command = (ProgramFolder() / "mirevale").string() + " --headless --fast --returning --data " +
                                folder.path.string() + " --steps " + (folder.path / "lobby.steps").string() +
                                " >/dev/null 2>&1";
    if (std::system(command.c_str()) != 0) return state.SkipWithError("the game doesn't start");
    for (auto _ : state) benchmark::DoNotOptimize(std::system(command.c_str()));
}
BENCHMARK(StartToTheLobby)->Unit(benchmark::kMillisecond)->UseRealTime();

// Measures only `work`, each time in a new world that was set up by `prepare`.
template <class Prepare, class Work>
void InNewWorlds(benchmark::State& state, Prepare prepare, Work work) {
    for (auto _ : state) {
        state.PauseTiming();
        auto open = std::make_unique<OpenWorld>();
        prepare(*open);
        state.ResumeTiming();
        work(*open);
        state.PauseTiming();
        open.reset();
        state.ResumeTiming();
    }
}

void People(OpenWorld& open) {
    open.Do([&] { Populate(open.world); });
}

void MakingThePopulation(benchmark::State& state) {
    InNewWorlds(
        state, [](OpenWorld&) {}, People);
}
BENCHMARK(MakingThePopulation)->Unit(benchmark::kMillisecond)->UseRealTime();

// As at a start of the game, no player's record is in memory yet.
void CatchingUpDays(benchmark::State& state) {
    InNewWorlds(state, People, [&](OpenWorld& open) {
        open.Do([&] {
            open.world.SetClock(open.world.Now().AddSeconds(static_cast<double>(state.range(0) * DaySeconds)));
        });
        World started(open.folder.path);
        benchmark::DoNotOptimize(started.Change([&] { CatchUpWorld(started); }));
    });
}
BENCHMARK(CatchingUpDays)->Arg(1)->Arg(30)->Arg(365)->Arg(7300)->Unit(benchmark::kMillisecond)->UseRealTime();

// A phone in the lobby of a world with this number of simulated players. Its clock doesn't run.
struct PhoneAmong {
    explicit PhoneAmong(std::int64_t inhabitants) {
        open.Do([&] { Populate(open.world, static_cast<int>(inhabitants)); });
        phone.LogIn("mira");
        phone.Command("step 0.0001");
        phone.Command("medals 1000");
        phone.Command("give Gems 2000000000");  // changing the name costs gems
    }

    OpenWorld open;
    Phone phone{open.folder.path};
};

void ARequestAmong(benchmark::State& state) {
    PhoneAmong among(state.range(0));
    int sent = 0;
    for (auto _ : state) {
        among.phone.Send("SetPlayerName", sent++ % 2 ? R"({"name": "Mira"})" : R"({"name": "Moss"})");
        among.phone.Frame();
        among.phone.told.clear();
    }
}
BENCHMARK(ARequestAmong)->Arg(1500)->Arg(15000)->Unit(benchmark::kMicrosecond);

// Compare with ARequestAmong, which uses the same player without a clan. The chat is full.
void AMessageInAClanOf(benchmark::State& state) {
    PhoneAmong among(1500);
    World& world = among.open.world;
    among.open.Do([&] {
        Clan& clan = world.All<Clan>().Add("clan");
        clan.profile.id = "clan";
        Admit(world, clan, among.open.PlayerOf("mira"), EClanMemberType::Owner);
        for (const std::string& dbid : world.players.KeysFrom(0, 1500))
            if (std::ssize(clan.members) < state.range(0) && !BelongingOf(world, dbid).clan)
                Admit(world, clan, *world.players.Find(dbid), EClanMemberType::Normal);
    });
    among.phone.Listen("/game/player");
    const auto write = [&] {
        among.phone.told.clear();
        among.phone.Send("AddMsgClan", R"("Good morning")");
        among.phone.Frame();
    };
    for (int message = 0; message < 50; message++) write();
    for (auto _ : state) write();
    state.counters["changes"] = static_cast<double>(
        std::ranges::count_if(among.phone.told, [](const std::string& line) { return line.starts_with("/game"); }));
}
BENCHMARK(AMessageInAClanOf)->Arg(1)->Arg(50)->Unit(benchmark::kMicrosecond);

// The request that reads most of the population: finds an opponent and reads his record.
void FindingAnOpponentAmong(benchmark::State& state) {
    PhoneAmong among(state.range(0));
    among.phone.End();
    World& world = among.open.world;
    for (auto _ : state)
        among.open.Do([&] {
            benchmark::DoNotOptimize(LookUpPlayer(world, ChooseOpponents(world, among.open.PlayerOf("mira"), 1)[0]));
        });
}
BENCHMARK(FindingAnOpponentAmong)->Arg(1500)->Arg(15000)->Unit(benchmark::kMicrosecond);

void AnIdleFrameAmong(benchmark::State& state) {
    PhoneAmong among(state.range(0));
    for (auto _ : state) among.phone.Frame();
}
BENCHMARK(AnIdleFrameAmong)->Arg(1500)->Arg(15000)->Unit(benchmark::kMicrosecond);

// A match of four bots in its last minute, which a phone has left.
struct LateMatch {
    LateMatch() {
        phone.Command("match watch ClanDuel2vs2");
        for (const std::string team : {"0", "1"})
            for (const char* building : {" hero", " left", " right"})
                phone.Command("match health " + team + building + " 9000000");
        phone.Command("match skip 140");
        phone.Until("MatchCombatMode Boost");
        Leave();
    }
    void Leave() {
        NATIVE_CALL(phone, RequestQuitMatch);
        phone.Until("proxy lobby");
    }

    OpenWorld open;
    MatchPhone phone{0.01, "Mira", open.folder.path};
};

// The baseline for the next benchmark.
void ComputingALateMatch(benchmark::State& state) {
    LateMatch late;
    World& world = late.open.world;
    world.ChangedByOthers();
    const MatchRecord record = *world.All<MatchRecord>().Peek(std::to_string(late.phone.matchId));
    for (auto _ : state) SharedMatch(world.MatchCourses(), record).RunTo({});  // up to the last sealed part
}
BENCHMARK(ComputingALateMatch)->Iterations(20)->Unit(benchmark::kMillisecond);

void JoiningALateMatch(benchmark::State& state) {
    LateMatch late;
    for (auto _ : state) {
        late.phone.Send("RequestSpectate", R"({"type":"Match","instance":)" + std::to_string(late.phone.matchId) + "}");
        if (late.phone.Until("proxy match") != "proxy match") return state.SkipWithError("the match is over");
        state.PauseTiming();
        late.Leave();
        state.ResumeTiming();
    }
}
BENCHMARK(JoiningALateMatch)->Iterations(20)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Korrund
