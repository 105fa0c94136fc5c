// A frame of the real game in a crowded match: units fight, die and are replaced, with health bars and damage numbers,
// while a finger drags a card. It includes the vertices for the device. The baseline is a tick of the rules alone.
#include "tests/runtime/Playing.h"

#include <benchmark/benchmark.h>

#include <chrono>

#include "Engine/Drawing/Drawing.h"
#include "Tovrenn.Match/scene/MatchManager.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/match/overlay/MatchUnitsView.h"
#include "bench/Allocations.h"
#include "bench/Battle.h"

namespace Korrund {
namespace {

constexpr int framesASecond = 60, warmSeconds = 20, measuredSeconds = 20;
constexpr float frameSeconds = 1.0f / framesASecond;

template <class Work>
double SecondsOf(const Work& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

template <class Work>
std::size_t AllocationsOf(const Work& work) {
    const std::size_t before = Allocations();
    work();
    return Allocations() - before;
}

// All times in this file are from the second that other programs disturbed least.
double SecondsOfATick(int units) {
    constexpr int ticksASecond = 24;
    double quickest = 1e9;
    {
        Battle battle(units);
        for (int second = 0; second < measuredSeconds; second++)
            quickest = std::min(quickest, SecondsOf([&] {
                                    for (int tick = 0; tick < ticksASecond; tick++) battle.match.Step();
                                }));
    }
    StaticDataManager::Reset();
    return quickest / ticksASecond;
}

class CrowdedMatch : Playing {
public:
    struct Spent {
        double seconds = 0;
        std::size_t allocations = 0;
        int drawCalls = 0, damageNumbers = 0, spawns = 0;
    } spent;

    CrowdedMatch() {
        Drawing::SetDryRun(true);
        SetUp();
        Session().prefsManager()->SetShowDamage(true);
        // The screens also work in their listeners for the library's reports. This is measured from a listener before
        // theirs to one after them.
        const Subscription entering = PluginManager::OnFrontEndStateChanged().Connect([this](const std::string& name) {
            if (name == "match") ListenToReports([this] { beforeReport_ = Allocations(); });
        });
        Enter("Training");
        ListenToReports([this] { spent.allocations += Allocations() - beforeReport_; });
        reports_ += MatchManager::onDamage().Connect([this](auto&&...) { spent.damageNumbers++; });
        reports_ += MatchGame::Instance()->onEntityVisible.Connect([this](auto&&...) { spent.spawns++; });
        for (const std::string team : {"0", "1"})
            for (const char* building : {" hero", " left", " right"}) Arrange("health " + team + building + " 9000000");
        Hold("frog frog frog frog frog", 10);
        Drag(0, {0, 8});
        pacing.End();  // PlayASecond() advances the world instead
    }
    ~CrowdedMatch() override { Drawing::SetDryRun(false); }

    void PlayASecond(int bars) {
        for (int frame = 0; frame < framesASecond; frame++) {
            if (frame % 6 == 0) Reinforce(bars);
            DllUtil::PassTime(frameSeconds);
            DllUtil::DllUpdate();  // runs the rules here, so that they aren't measured with the frame
            MoveFinger(frame);

            // The frame calls the library once more, which has no news but reads its database. These allocations aren't
            // the screens'.
            const std::size_t byLibrary = AllocationsOf(DllUtil::DllUpdate);
            spent.seconds +=
                SecondsOf([&] { spent.allocations += AllocationsOf([] { Engine::Frame(frameSeconds); }) - byLibrary; });
            spent.drawCalls = std::max(spent.drawCalls, Drawing::LastFrame().drawCalls);
        }
    }

    // Moves the finger ten times, and counts how often the preview isn't at the new place in the same frame.
    int LateGhosts() {
        int late = 0;
        for (int frame = 6; frame <= framesASecond; frame += 6) {
            const Vec3 before = Ghost();
            MoveFinger(frame);
            Engine::Frame(frameSeconds);
            const Vec3 shown = Ghost();
            Engine::Frame(frameSeconds);
            late += shown == before || shown != Ghost();
        }
        return late;
    }

    static int Bars() {
        const auto all = Scenes::FindComponent<MatchUnitsView>()->Object().GetAllInChildren<UnitInfo>();
        return static_cast<int>(std::ranges::count_if(
            all, [](const UnitInfo* info) { return info->GetEntity() && !info->Object().Get<UnitBar>()->IsHidden(); }));
    }

private:
    void TestBody() override {}

    template <class Listener>
    void ListenToReports(const Listener& listener) {
        MatchGame& match = *MatchGame::Instance();
        const auto listen = [&](auto&... signals) {
            ((reports_ += signals.Connect([listener](auto&&...) { listener(); })), ...);
        };
        listen(match.onEntityVisible, match.onEntityDie, match.onEntityRemoved, MatchManager::onTick(),
               MatchManager::onDamage(), MatchManager::onAreaDamage());
    }

    void Reinforce(int bars) {
        static constexpr const char* cards[] = {"heron", "owl", "frog", "snake", "goose", "eel", "hedgehog"};
        for (int missing = std::min(bars - Bars(), 12); missing > 0; missing--, put_++) {
            const int team = put_ % 2, x = put_ % 17 - 8, y = (team ? -1 : 1) * (2 + put_ / 17 % 10);
            Arrange("put " + std::string(cards[put_ / 2 % std::size(cards)]) + " " + std::to_string(team) + " " +
                    std::to_string(x) + " " + std::to_string(y));
        }
    }

    // Moves the card in a circle, once a second.
    void MoveFinger(int frame) const {
        const float turn = 6.2832f * static_cast<float>(frame) / framesASecond;
        const Vec2 point = OnScreen({6 * std::sin(turn), 8 + 2 * std::cos(turn)});
        Input::Feed({.kind = InputEvent::Kind::Move, .pointer = finger.id, .point = point});
    }
    Vec3 Ghost() const {
        if (!window->Placer(0)) throw std::runtime_error("the card has left the field");
        return window->Placer(0)->GetWorldPosition();
    }

    Subscriptions reports_;
    std::size_t beforeReport_ = 0;
    int put_ = 0;
};

void AFrameOfPlaying(benchmark::State& state) {
    const int units = static_cast<int>(state.range(0));
    const double tick = SecondsOfATick(units);
    for (auto _ : state) {
        CrowdedMatch match;
        for (const int size : {2 * units, units})  // a battle of twice the size fills the pools first
            for (int second = 0; second < warmSeconds; second++) match.PlayASecond(size);
        match.spent = {};
        double quickest = 1e9;
        for (int second = 0; second < measuredSeconds; second++) {
            match.PlayASecond(units);
            quickest = std::min(quickest, std::exchange(match.spent.seconds, 0) / framesASecond);
        }
        state.SetIterationTime(quickest);
        state.counters = {{"tick us", tick * 1e6},
                          {"ticks", quickest / tick},
                          {"bars", CrowdedMatch::Bars()},
                          {"draw calls", match.spent.drawCalls},
                          {"spawns", match.spent.spawns},
                          {"damage numbers", match.spent.damageNumbers},
                          {"allocations in 20 s", static_cast<double>(match.spent.allocations)}};
        state.counters["late ghosts"] = match.LateGhosts();
    }
}
BENCHMARK(AFrameOfPlaying)->Arg(200)->Iterations(1)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace Korrund
