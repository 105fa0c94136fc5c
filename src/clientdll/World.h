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

// What the game's servers know and decide. It outlives the program in its folder, and several phones may share it.
class World {
public:
    using Clock = Corvane::Time (*)();

    explicit World(const std::filesystem::path& folder, Clock device = Corvane::Time::Now);
    ~World();

    // Everything that changes the world happens inside `work`. It is stored when `work` returns; when it throws,
    // nothing of it stays. False, with nothing done, while another phone is changing the world: try again in the next
    // frame.
    [[nodiscard]] bool Change(const std::function<void()>& work);
    bool ChangedByOthers() { return store_.ChangedByOthers(); }
    // Inside a change: a part that can fail alone. When `work` throws, the records are as they were before it.
    void Attempt(const std::function<void()>& work) { store_.Attempt(work); }

    // A feature's own records. They have a field list, and their table has their name: to rename one loses what is
    // stored.
    template <class Record>
    Table<Record>& All() {
        std::unique_ptr<TableBase>& table = TableOf(Record::RecordType);
        if (!table) table = std::make_unique<Table<Record>>(store_, std::string(Record::RecordType.name));
        return static_cast<Table<Record>&>(*table);
    }
    void RemoveFromAllTables(const std::string& key) { store_.RemoveFromAllTables(key); }

    // --- the servers' clock: ahead of SteadyTime() by what the commands have added, or moved only by Tick()
    Corvane::Time Now();
    void At(Corvane::Time then, const std::function<void()>& work);  // Now() is `then` meanwhile
    void SetClock(Corvane::Time now);
    void SetStep(double seconds);  // from now on each Tick moves the clock by that much; 0: no more
    void Tick();
    // From now on the clock moves only so, with a game that has a clock of its own. A step that is set goes over it.
    void Pass(double seconds);

    // --- chance, the same again for the same seed
    void Seed(std::uint64_t seed);
    std::uint32_t Random(std::uint32_t count);  // 0 to count - 1
    std::string RandomId();                     // 24 hexadecimal digits
    Chance Dice();                              // for many draws

    Store& MatchCourses();  // see MatchCourse

private:
    std::unique_ptr<TableBase>& TableOf(const Corvane::Type& type);
    // The device's clock, but it never runs back. After one that was set back it goes on at the usual pace, until that
    // clock has overtaken it.
    Corvane::Time SteadyTime();
    void RecallTime();  // what the world has reached, also through other phones
    void StoreTime();

    std::filesystem::path folder_;
    std::unique_ptr<Store> matchCourses_;  // opened by the first match
    Store store_;
    std::map<const Corvane::Type*, std::unique_ptr<TableBase>> tables_;
    std::optional<Corvane::Time> then_;
    const Clock device_;
    Corvane::Time steady_, shown_;  // SteadyTime() and the device's clock, when they were last read
    Table<ServerState> server_;
    bool changing_ = false;
    double step_ = 0;  // seconds
    bool followsGame_ = false;
    double passed_ = 0;      // seconds of the game that make no whole millisecond yet
    Corvane::Time stepped_;  // the clock while it steps or follows the game

public:
    ServerState& Server();
    Table<User> users;        // by login identifier
    Table<UserToken> tokens;  // by digest
    Table<Player> players;    // by Player::document.dbid, ranked by medals
};

}  // namespace Korrund
