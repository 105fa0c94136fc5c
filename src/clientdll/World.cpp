#include "clientdll/World.h"

#include <time.h>

#include <algorithm>
#include <utility>

#include "base/Files.h"
#include "base/Repeatable.h"
#include "clientdll/CatchUp.h"
#include "clientdll/Player.h"
#include "clientdll/Refusal.h"
#include "clientdll/ServerState.h"
#include "clientdll/User.h"

namespace Korrund {
namespace {

// Milliseconds since the machine was started: the same for all its phones. It counts on while the machine sleeps, and
// can't be set.
std::int64_t Uptime() {
    timespec time{};
    clock_gettime(CLOCK_BOOTTIME, &time);
    return std::int64_t{time.tv_sec} * 1000 + time.tv_nsec / 1'000'000;
}

// Differs after each start of the machine.
std::string BootId() {
    return ReadFile("/proc/sys/kernel/random/boot_id").value_or("unknown");
}

}  // namespace

World::World(const std::filesystem::path& folder, Clock device)
    : folder_(folder),
      store_(folder),
      device_(device),
      server_(store_, "server"),
      users(store_, "user"),
      tokens(store_, "token"),
      players(store_, "player") {
    shown_ = Server().steadyTime ? Time{Server().deviceTime} : device_();
    RecallTime();
}

World::~World() {
    try {
        if (step_ > 0 || followsGame_) SetStep(0);
    } catch (const std::exception&) {
        // The clock then starts again where it was last stored.
    }
}

bool World::Change(const std::function<void()>& work) {
    if (changing_) {
        work();
        return true;
    }
    if (!store_.Begin()) return false;
    changing_ = true;
    try {
        RecallTime();
        SetMatchClock();
        work();
        StoreTime();
        store_.Commit();
    } catch (...) {
        changing_ = false;
        store_.Rollback();
        throw;
    }
    changing_ = false;
    return true;
}

void World::Survive(std::string_view name, const std::function<void()>& work) {
    try {
        Attempt(work);
    } catch (const Refusal&) {  // what was planned is no longer allowed
    } catch (const std::exception& error) {
        if (IsUndone()) throw;
        reportFault(std::string(name) + ": " + error.what());
    }
}

Store& World::MatchCourses() {
    if (!matchCourses_) matchCourses_ = std::make_unique<Store>(folder_ / "matches");
    return *matchCourses_;
}

ServerState& World::Server() {
    if (ServerState* state = server_.Find("state")) return *state;
    ServerState& state = server_.Add("state");
    state.random = FreshSeed();
    return state;
}

std::unique_ptr<TableBase>& World::TableOf(const Type& type) {
    return tables_[&type];
}

void World::At(Time then, const std::function<void()>& work) {
    const std::optional<Time> before = std::exchange(then_, then);
    try {
        work();
    } catch (...) {
        then_ = before;
        throw;
    }
    then_ = before;
}

Time World::SteadyTime() {
    const Time shown = device_();
    const std::int64_t passed = std::max<std::int64_t>(shown - std::exchange(shown_, shown), 0);
    return steady_ = shown >= steady_ ? shown : steady_.AddMilliseconds(passed);
}

void World::RecallTime() {
    const ServerState& server = Server();
    // Worlds of earlier builds have stored no time; theirs is derived from their last recurring work.
    const std::int64_t known =
        server.steadyTime ? server.steadyTime : LivedUntil(*this).milliseconds - server.clockAhead;
    steady_ = std::max(steady_, {known});
}

// Stores the time once a second at most, because every change makes other phones read the database again.
void World::StoreTime() {
    if (step_ > 0) return;  // nothing depends on the device's time
    const Time now = SteadyTime();
    if (now - Time{Server().steadyTime} < 1000) return;
    Server().steadyTime = now.milliseconds;
    Server().deviceTime = shown_.milliseconds;
}

// Sets it for a new world, and again when the machine was started anew.
void World::SetMatchClock() {
    const std::string boot = BootId();
    if (std::exchange(Server().boot, boot) != boot) Server().matchClock = SteadyTime().milliseconds - Uptime();
}

Time World::MatchTime() {
    const Time present =
        step_ > 0 || followsGame_ ? stepped_ : Time{Uptime() + Server().matchClock + Server().clockAhead};
    return then_ ? present.AddMilliseconds(*then_ - Present()) : present;
}

Time World::Now() {
    return then_ ? *then_ : Present();
}

Time World::Present() {
    return step_ > 0 || followsGame_ ? stepped_ : SteadyTime().AddMilliseconds(Server().clockAhead);
}

void World::SetClock(Time now) {
    stepped_ = now;
    Server().clockAhead = now - SteadyTime();
}

void World::SetStep(double seconds) {
    const Time now = Now();
    if (!Change([&] { SetClock(now); })) return;
    step_ = seconds;
}

void World::Tick() {
    if (step_ > 0) stepped_ = stepped_.AddSeconds(step_);
}

void World::Pass(double seconds) {
    stepped_ = Now();
    followsGame_ = true;
    if (step_ > 0) return;
    passed_ += seconds;
    const auto milliseconds = static_cast<std::int64_t>(passed_ * 1000);
    passed_ -= static_cast<double>(milliseconds) / 1000;
    stepped_ = stepped_.AddMilliseconds(milliseconds);
}

void World::Seed(std::uint64_t seed) {
    Server().random = seed;
}

Chance World::Dice() {
    Chance chance{Server().random};
    const std::uint64_t drawn = chance.Bits();
    Server().random = chance.state;
    return {drawn};
}

std::uint32_t World::Random(std::uint32_t count) {
    return static_cast<std::uint32_t>(((Dice().state >> 32) * count) >> 32);
}

std::string World::RandomId() {
    return Dice().Id();
}

}  // namespace Korrund
