#include "clientdll/World.h"

#include <utility>

#include "base/Repeatable.h"
#include "clientdll/Player.h"
#include "clientdll/ServerState.h"
#include "clientdll/User.h"

namespace Korrund {

World::World(const std::filesystem::path& folder)
    : folder_(folder),
      store_(folder),
      server_(store_, "server"),
      users(store_, "user"),
      tokens(store_, "token"),
      players(store_, "player") {}

World::~World() {
    try {
        SetStep(0);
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
        work();
        store_.Commit();
    } catch (...) {
        changing_ = false;
        store_.Rollback();
        throw;
    }
    changing_ = false;
    return true;
}

Store& World::MatchCourses() {
    if (!matchCourses_) matchCourses_ = std::make_unique<Store>(folder_ / "matches");
    return *matchCourses_;
}

ServerState& World::Server() {
    if (ServerState* state = server_.Find("state")) return *state;
    ServerState& state = server_.Add("state");
    state.random = Corvane::FreshSeed();
    return state;
}

std::unique_ptr<TableBase>& World::TableOf(const Corvane::Type& type) {
    return tables_[&type];
}

void World::At(Corvane::Time then, const std::function<void()>& work) {
    const std::optional<Corvane::Time> before = std::exchange(then_, then);
    try {
        work();
    } catch (...) {
        then_ = before;
        throw;
    }
    then_ = before;
}

Corvane::Time World::Now() {
    if (then_) return *then_;
    return step_ > 0 || followsGame_ ? stepped_ : Corvane::Time::Now().AddMilliseconds(Server().clockAhead);
}

void World::SetClock(Corvane::Time now) {
    stepped_ = now;
    Server().clockAhead = now - Corvane::Time::Now();
}

void World::SetStep(double seconds) {
    const Corvane::Time now = Now();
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
