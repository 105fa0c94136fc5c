#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>

#include "base/Time.h"
#include "base/TypeName.h"
#include "clientdll/Store.h"
#include "clientdll/Table.h"

namespace Korrund {

struct Player;
struct ServerState;
struct User;
struct UserToken;

// What the game's servers know and decide. It outlives the program in its folder, and several phones may share it.
// A new kind of record is a struct with a field list and a table here.
class World {
public:
    explicit World(const std::filesystem::path& folder);
    ~World();

    // Everything that changes the world happens inside `work`. It is stored when `work` returns; when it throws,
    // nothing of it stays. False, with nothing done, while another phone is changing the world: try again in the next
    // frame.
    [[nodiscard]] bool Change(const std::function<void()>& work);
    bool ChangedByOthers() { return store_.ChangedByOthers(); }

    // --- the servers' clock: ahead of this device's by what the commands have added, or moved only by Tick()
    Corvane::Time Now();
    void SetClock(Corvane::Time now);
    void SetStep(double seconds);  // from now on each Tick moves the clock by that much; 0: no more
    void Tick();
    // From now on the clock moves only so, with a game that has a clock of its own. A step that is set goes over it.
    void Pass(double seconds);

    // --- chance, the same again for the same seed
    void Seed(std::uint64_t seed);
    std::uint32_t Random(std::uint32_t count);  // 0 to count - 1
    std::string RandomId();                     // 24 hexadecimal digits

    // The table of a feature's own records.
    template <class Record>
    Table<Record>& All() {
        std::shared_ptr<TableBase>& table = tables_[&Record::RecordType];
        if (!table) table = std::make_shared<Table<Record>>(store_, std::string(Corvane::TypeName<Record>()));
        return static_cast<Table<Record>&>(*table);
    }

    Store& MatchCourses();  // see MatchCourse

private:
    std::filesystem::path folder_;
    std::unique_ptr<Store> matchCourses_;  // opened by the first match
    std::map<const Corvane::Type*, std::shared_ptr<TableBase>> tables_;
    Store store_;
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
    Table<Player> players;    // by Player::document.dbid
};

}  // namespace Korrund
