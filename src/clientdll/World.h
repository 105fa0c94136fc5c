#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "base/Time.h"
#include "clientdll/Chance.h"
#include "clientdll/Store.h"
#include "clientdll/Table.h"

namespace Korrund {

struct Player;
struct ServerState;
struct User;
struct UserToken;

// The data and rules of the game's servers. It is stored in its folder, and several phones may share it.
class World {
public:
    using Clock = Time (*)();

    explicit World(const std::filesystem::path& folder, Clock device = Time::Now);
    ~World();

    // Makes changes to the world; all of them happen inside `work`. They are stored when `work` returns, and undone
    // when it throws. Returns false, without calling `work`, while another phone is changing the world: try again in
    // the next frame.
    [[nodiscard]] bool Change(const std::function<void()>& work);
    bool ChangedByOthers() { return store_.ChangedByOthers(); }
    // Inside a change: a part that can fail on its own. If `work` throws, the records are restored to their state
    // before it.
    void Attempt(const std::function<void()>& work) { store_.Attempt(work); }
    // True when a failed write has undone the whole change, and not only the attempt. What follows can't be stored
    // either, and Change() throws at its end.
    bool IsUndone() const { return !store_.HasTransaction(); }
    // The same as Attempt() for work whose failure must not stop the world: it is reported under that name.
    void Survive(std::string_view name, const std::function<void()>& work);
    bool isCareful = false;  // see LiveOn
    // For the log: faults of the program, and what players own but the game's data no longer has.
    std::function<void(const std::string&)> reportFault = [](const std::string&) {}, warn = reportFault;

    // The records of a feature, by type. The table has the type's name, so renaming the type loses the stored records.
    template <class Record>
    Table<Record>& All() {
        std::unique_ptr<TableBase>& table = TableOf(Record::RecordType);
        if (!table) table = std::make_unique<Table<Record>>(store_, std::string(Record::RecordType.name));
        return static_cast<Table<Record>&>(*table);
    }
    void RemoveFromAllTables(const std::string& key) { store_.RemoveFromAllTables(key); }

    // --- the servers' clock: ahead of SteadyTime() by what the commands have added, or moved only by Tick()
    Time Now();
    // The clock of running matches. It agrees with Now(), except that no change of a device's clock ever moves it.
    Time MatchTime();
    void At(Time then, const std::function<void()>& work);  // runs `work` with Now() set to `then`
    void SetClock(Time now);
    void SetStep(double seconds);  // each following Tick moves the clock by that much; 0 ends that
    void Tick();
    // From now on only these calls move the clock, for games with a simulated clock. A step that is set has priority.
    void Pass(double seconds);

    // --- random numbers, the same for the same seed
    void Seed(std::uint64_t seed);
    std::uint32_t Random(std::uint32_t count);  // 0 to count - 1
    std::string RandomId();                     // 24 hexadecimal digits
    Chance Dice();                              // a generator for many draws

    Store& MatchCourses();  // see MatchCourse

private:
    std::unique_ptr<TableBase>& TableOf(const Type& type);
    Time Present();  // Now(), also inside At()
    // The device's time, except that it never goes back: if the device's clock is set back, this time goes on at its
    // normal pace until the device's clock has overtaken it.
    Time SteadyTime();
    void RecallTime();  // restores the stored time, which other phones may have moved on
    void StoreTime();
    void SetMatchClock();

    std::filesystem::path folder_;
    std::unique_ptr<Store> matchCourses_;  // opened by the first match
    Store store_;
    std::map<const Type*, std::unique_ptr<TableBase>> tables_;
    std::optional<Time> then_;
    const Clock device_;
    Time steady_, shown_;  // the last values of SteadyTime() and of the device's clock
    Table<ServerState> server_;
    bool changing_ = false;
    double step_ = 0;  // seconds
    bool followsGame_ = false;
    double passed_ = 0;  // remainder of Pass() below a millisecond
    Time stepped_;       // the clock, while it is moved by Tick() or Pass()

public:
    ServerState& Server();
    Table<User> users;        // by their login identifier
    Table<UserToken> tokens;  // by digest
    Table<Player> players;    // by Player::document.dbid, ranked by medals
};

}  // namespace Korrund
