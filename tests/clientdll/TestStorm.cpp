// Two players of one world do at random whatever a phone can send, and more: all requests with bodies drawn from their
// declarations, orders in battles, accounts deleted, weeks that pass, games that end and start again. Afterwards the
// world must be whole. A new request or record takes part by itself.

#include <gtest/gtest.h>
#include <sqlite3.h>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

#include <deque>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "base/Json.h"
#include "base/Repeatable.h"
#include "base/Text.h"
#include "clientdll/Chance.h"
#include "clientdll/Request.h"
#include "clientdll/Table.h"
#include "tests/clientdll/Phone.h"

using namespace Korrund;
using Corvane::Kind;

namespace {

// While it is set, all clocks of this process show that time, in milliseconds since 1970.
std::int64_t standingClock = 0;

}  // namespace

// The linker takes this definition before the one in the C library, so the phones' code in this
// process reads it too. The clock's id makes no difference while the time stands.
// 1'796'115'600'250 ms become 1'796'115'600 s and 250'000'000 ns.
extern "C" int clock_gettime(clockid_t clock, timespec* time) noexcept {
    // Goes straight to the kernel, because the library's function of this name is now this one and
    // would call itself forever.
    if (!standingClock) return static_cast<int>(syscall(SYS_clock_gettime, clock, time));
    *time = {standingClock / 1000, standingClock % 1000 * 1'000'000};
    return 0;
}

namespace {

using Json = nlohmann::json;

// Draws bodies of requests from their declarations: honest ones, with values that players have seen in their documents
// and in answers, and wild ones with extreme values.
class Bodies {
public:
    // Shares the storm's generator, so that bodies and actions come from one sequence that the
    // seed decides.
    explicit Bodies(Chance& chance) : chance_(chance) {}

    // Remembers texts and numbers by their member's name, and an id also by the name of what has it:
    // {"clan": {"id": "…"}, "members": [{"id": "…"}]} tells a "clan" and a "member".
    void Learn(const Json& json, const std::string& name, const std::string& owner = {}) {
        // The current name becomes the owner of the members. For {"clan": {"id": "x"}} the last
        // call is Learn("x", "id", "clan"), which files "x" under "clan".
        if (json.is_object())
            for (const auto& [member, value] : json.items()) Learn(value, Corvane::LowerCase(member), name);
        // Takes one "s" off the end: "members" gives each element the name "member", which then
        // owns the ids inside. Elements that are plain values are filed under the singular too.
        if (json.is_array())
            for (const Json& element : json) Learn(element, name.substr(0, name.size() - name.ends_with('s')), owner);
        // Objects and arrays end here, after their content has been learned. Fractions, booleans,
        // null and a discarded parse aren't remembered.
        if (!json.is_string() && !json.is_number_integer()) return;
        // Stays JSON with its quotes, so it can be pasted into a body as it is. Broken UTF-8 is
        // replaced, where the default would throw.
        const std::string value = json.dump(-1, ' ', false, Json::error_handler_t::replace);
        if (value.size() > 100) return;
        // Kept apart, so that Integer finds nothing in its memory but whole numbers.
        Seen& seen = json.is_string() ? texts_ : numbers_;
        Remember(seen[IsId(name) ? owner : name], value);
        Remember(seen[""], value);
    }

    // Wildness is decided once for a whole body. About 70% of the bodies are thus honest
    // throughout and get past the reading, to the work behind it. The request's name goes down to
    // all members as a second hint for the memory.
    std::string Draw(const Request& request) {
        isWild_ = chance_.Happens(0.3);
        return Value(*request.bodyType, Corvane::LowerCase(request.name), "");
    }

private:
    using Seen = std::map<std::string, std::vector<std::string>>;  // JSON by the member's name; all of them under ""

    // Expects names in lower case, as Learn makes them. "mapid" isn't an id here and keeps its own
    // name.
    static bool IsId(const std::string& name) {
        return name == "id" || name.ends_with("dbid") || name.ends_with("uid");
    }

    // Holds at most 32 values. After that a new one takes a random place, so old ones fade out bit
    // by bit. Duplicates stay and are drawn more often.
    void Remember(std::vector<std::string>& values, const std::string& value) {
        constexpr std::size_t most = 32;
        if (values.size() < most)
            values.push_back(value);
        else
            values[chance_.Below(most)] = value;
    }

    // Of a member with that name, or of one that the name or the request's name contains: "mapid" may be a "map".
    std::string FromMemory(const Seen& seen, const std::string& request, const std::string& name) {
        // In the other 30% a name that is known falls through to the wider search, so a value also
        // turns up where it doesn't quite belong.
        if (const auto same = seen.find(name); same != seen.end() && chance_.Happens(0.7))
            return chance_.OneOf(same->second);
        // All members whose name is part of this name are gathered. If there are none, the first
        // in alphabetical order that is part of the request's name will do. The length above 2
        // keeps out "", which every name contains, and short ones such as "id".
        std::vector<const std::vector<std::string>*> similar;
        for (const std::string& place : {name, request})
            for (const auto& [member, values] : seen)
                if (similar.empty() || place == name)
                    if (member.size() > 2 && place.find(member) != place.npos) similar.push_back(&values);
        if (!similar.empty() && chance_.Happens(0.8)) return chance_.OneOf(*chance_.OneOf(similar));
        // Once something has been learned, "" has a value. Storm's constructor teaches texts and
        // numbers before the first body is drawn, so Text doesn't get the empty result, which
        // wouldn't be JSON.
        const auto any = seen.find("");
        return any == seen.end() ? "" : chance_.OneOf(any->second);
    }

    // Follows the declaration down through lists and records and returns JSON. The name must be in
    // lower case, like the names in the memory.
    std::string Value(const Corvane::Type& type, const std::string& request, const std::string& name) {
        constexpr std::array strange = {"null", "[]", "{}", "\"\"", "-1", "1e300", "true"};
        // Comes before the switch, so it can strike at any depth, even in place of the whole body.
        // What comes out often doesn't fit the declared type, and IsExpected lets the warning
        // about that pass.
        if (isWild_ && chance_.Happens(0.02)) return chance_.OneOf(strange);
        switch (type.kind) {
            // Whether an optional member is there at all has been decided in Record.
            case Kind::Optional:
                return Value(*type.element, request, name);
            case Kind::Bool:
                return chance_.Happens(0.5) ? "true" : "false";
            case Kind::Integer:
                return Integer(type, request, name);
            case Kind::Float:
                return Float();
            case Kind::Enum:
                return '"' + std::string(chance_.OneOf(type.values).name) + '"';
            case Kind::Text:
                return Text(request, name);
            // Any JSON would do here, so it gets an object with one member of the same name.
            case Kind::RawJson:
                return "{\"" + name + "\":" + Text(request, name) + "}";
            case Kind::List:
                return List(type, request, name);
            case Kind::Record:
                return Record(type, request);
        }
        return "null";
    }

    std::string Integer(const Corvane::Type& type, const std::string& request, const std::string& name) {
        // Shifts 64 ones down to the bits of the type. Signed with 4 bytes: 64 - 32 + 1 = 33,
        // which leaves 2^31 - 1. Unsigned with 1 byte: 56, which leaves 255.
        const std::uint64_t largest = ~std::uint64_t{} >> (64 - 8 * type.size + type.isSigned);
        // With the minus sign this is one above the smallest number of the type, for example -127
        // for a signed byte.
        if (isWild_ && chance_.Happens(0.3))
            return (type.isSigned && chance_.Happens(0.5) ? "-" : "") + std::to_string(largest);
        const std::string known = chance_.Happens(0.6) ? FromMemory(numbers_, request, name) : "";
        // Below 19 characters std::stoull can't overflow, and the order of the conditions keeps
        // the empty text away from it. A map 501 doesn't fit an unsigned byte, so a small number
        // is drawn instead.
        const bool fits = !known.empty() && known[0] != '-' && known.size() < 19 && std::stoull(known) <= largest;
        return fits ? known : std::to_string(chance_.Between(type.isSigned ? -1 : 0, 4));
    }

    // Wild numbers lie at the edge of a float's range, or, like 1e-40, below its smallest normal
    // value. Honest ones go in halves, so a drawn 7 becomes "3.500000".
    std::string Float() {
        constexpr std::array extreme = {"3.4028234e38", "-3.4028234e38", "1e-40", "1000000"};
        return isWild_ ? chance_.OneOf(extreme) : std::to_string(chance_.Between(-40, 40) / 2.0);
    }

    std::string Text(const std::string& request, const std::string& name) {
        // The raw strings keep the backslashes, so it is the reader of the body that turns them
        // into characters: a zero byte, and a text of invisible characters. The others hold signs
        // that have a meaning in formats, SQL and paths.
        constexpr std::array strange = {R"("")", R"("\u0000")", R"("\u200b\u202e\u200b")", R"("%s'--")", R"("../..")"};
        if (isWild_ && chance_.Happens(0.1)) return '"' + std::string(5000, 'x') + '"';
        if (isWild_ && chance_.Happens(0.3)) return chance_.OneOf(strange);
        return FromMemory(texts_, request, name);
    }

    std::string List(const Corvane::Type& type, const std::string& request, const std::string& name) {
        std::string elements;
        // A wild list has 100 elements, and a list in a list multiplies that. The comma follows
        // each element but the last, at i = 1.
        for (int i = isWild_ ? 100 : chance_.Between(0, 9); i > 0; i--)
            elements += Value(*type.element, request, name) + (i > 1 ? "," : "");
        return "[" + elements + "]";
    }

    std::string Record(const Corvane::Type& type, const std::string& request) {
        std::string members;
        for (const Corvane::Field& field : type.fields) {
            // Required members are always written. Optional ones are missing in 40% of the cases,
            // independently of each other.
            if (field.type->kind == Kind::Optional && chance_.Happens(0.4)) continue;
            // The body gets the name as it is declared. The lower case serves the memory alone.
            members += (members.empty() ? "\"" : ",\"") + std::string(field.name) +
                       "\":" + Value(*field.type, request, Corvane::LowerCase(field.name));
        }
        return "{" + members + "}";
    }

    Chance& chance_;
    bool isWild_ = false;
    Seen texts_, numbers_;
};

// A world's file, read without the library.
class WorldFile {
public:
    // A failure to open isn't reported here. It shows in the first Ask, as a row that holds the
    // error.
    explicit WorldFile(const std::filesystem::path& file) { sqlite3_open(file.c_str(), &file_); }
    ~WorldFile() { sqlite3_close(file_); }

    using Row = std::vector<std::string>;
    // Gives all rows as texts, with NULL as an empty one. If the question fails, the answer is a
    // single row with the question and the error, so a check that expects no rows fails as well
    // instead of passing unnoticed.
    std::vector<Row> Ask(const std::string& question) {
        std::vector<Row> rows;
        // SQLite calls this once for each row. It captures nothing, as it must turn into a plain C
        // function pointer, so the rows come in through the void pointer. Any result but 0 would
        // break off the question.
        const auto take = [](void* to, int count, char** values, char**) {
            Row& row = static_cast<std::vector<Row>*>(to)->emplace_back();
            for (int i = 0; i < count; i++) row.emplace_back(values[i] ? values[i] : "");
            return 0;
        };
        char* error = nullptr;
        if (sqlite3_exec(file_, question.c_str(), take, &rows, &error) != SQLITE_OK) rows = {{question, error}};
        return rows;
    }

private:
    sqlite3* file_ = nullptr;
};

// One world with its two players. Blow repeats a round: both act, time passes, both phones run a
// frame, and what they were told sets the players' states and feeds the memory of bodies_. The
// first fault ends it. It changes the clock and the environment of the whole process, so each
// storm needs a process of its own.
class Storm {
public:
    // An odd seed makes players who readily delete accounts and leave clans, an even one players
    // who seldom do. Seeds that follow each other thus cover both.
    Storm(std::uint64_t seed, const std::filesystem::path& course)
        : course_(course), chance_{seed}, ending_(seed % 2 ? 0.5 : 0.05) {
        // From here on time moves in Pass and Reach alone, so the speed of the machine doesn't
        // change the course.
        standingClock = 1'796'115'600'000;  // 1 December 2026
        // Replaces a shift that the caller's environment may hold.
        setenv("MIREVALE_CLOCK_SHIFT", "0", 1);
        setenv("MIREVALE_SEED", std::to_string(seed).c_str(), 1);
        // What no document tells.
        bodies_.Learn(Json::parse(R"({"wallet": "0x00112233445566778899aabbccddeeff00112233", "resource": "Gold",
            "action": ["inv-accept", "kick-member", "ban-member", "change-member"], "data": ["Owner", "Admin", "Normal"],
            "type": ["Random", "Match", "Player", "Clan", "Public", "Private", "chest", "card"], "rpc": [1, 2, 3],
            "country": "DE", "badgeframeid": "round", "badgesymbolid": "frog", "badgecolor": "3A0", "map": [501, 502]})"),
                      "");
        // The first phone makes the world, and the second gets its folder. The new person is
        // already counted, hence "> 1". The reference holds just for its round, as the next
        // emplace_back may move the people.
        for (const char* user : {"mira", "theo"}) {
            Person& person = people_.emplace_back();
            person.user = user;
            person.phone = std::make_unique<Phone>(people_.size() > 1 ? people_[0].phone->folder / "world" : "");
            person.phone->FollowMatches();
            person.phone->Start();
        }
    }

    // Both act before either phone runs its frame, so their requests can cross. The step is a
    // member because the course notes it with each entry.
    bool Blow(int steps) {
        for (step_ = 1; step_ <= steps && fault_.empty(); step_++) {
            for (Person& person : people_) Act(person);
            Pass();
            for (Person& person : people_) {
                person.phone->Frame();
                Listen(person);
            }
            // 1500 steps are checked at 500, 1000 and 1500. Steps after the last multiple of 500
            // go unchecked, and a storm of fewer than 500 checks nothing but what the phones tell.
            if (step_ % 500 == 0) CheckWorld(), CheckPlayers();
        }
        if (!fault_.empty()) course_ << "FAULT: " << fault_ << std::endl;
        return fault_.empty();
    }

private:
    // The state is what the phone last told after "start" or "proxy", except for "intro",
    // "authenticating" and "error", which the storm also sets itself. The dbid is kept here
    // because it is still needed when the account is gone.
    struct Person {
        std::string user;
        std::unique_ptr<Phone> phone;
        std::string state = "intro";
        std::string dbid{};
    };

    void Note(const Person& person, const std::string& what) {
        // std::endl writes each line out at once. The process may crash, and it leaves through
        // _exit, which wouldn't flush the stream.
        course_ << step_ << " " << person.user << " " << person.state << ": " << what.substr(0, 400) << std::endl;
    }
    // Keeps the first fault, as later ones may be mere consequences of it.
    void Fail(const std::string& fault) {
        if (fault_.empty()) fault_ = fault;
    }

    // The next step from the start to the lobby; false when he is logged in.
    bool LogIn(Person& person, const std::string& user) {
        if (person.state == "intro" || person.state == "error") {
            NATIVE_CALL(*person.phone, EnterLoginScreen);
        } else if (person.state == "login") {
            Note(person, "logs in as " + user);
            // Set by hand, so that the next steps wait for the answer instead of logging in again.
            person.state = "authenticating";
            NATIVE_CALL(*person.phone, UserIdLogin, user.c_str(), "{}");
        } else {
            // While the answer is awaited this is true, and Act does nothing else. In any later
            // state it is false.
            return person.state == "authenticating";
        }
        return true;
    }

    // Gives him what he would need weeks for.
    void Begin(Person& person) {
        // The document is JSON, and parsing takes the quotes off the id, which goes into questions
        // to the database later.
        person.dbid = Json::parse(person.phone->Doc("/game/player/dbid"));
        for (const char* line : {"premium", "give HeroTokens 3000", "give Gold 5000", "give Gems 900",
                                 "give Experience 900", "medals 900", "search 1"})
            if (chance_.Happens(0.7)) person.phone->Command(line);
    }

    void Act(Person& person) {
        Phone& phone = *person.phone;
        // One login in ten draws from both users, so the two phones can be in the same account at
        // once.
        if (LogIn(person, chance_.Happens(0.1) ? chance_.OneOf(people_).user : person.user)) return;
        if (chance_.Happens(0.01)) {
            Note(person, "starts the game again");
            // Ends the game in whatever state it is, also amid a battle or with requests under
            // way. The world's file stays.
            phone.End();
            phone.Start();
            person.state = "intro";
        } else if (chance_.Happens(0.1)) {
            const std::string line = chance_.OneOf(Luck);
            Note(person, line);
            phone.Command(line);
        } else if (chance_.Happens(person.state == "match" ? 0.5 : 0.1)) {
            Play(person);
        } else {
            Send(person, *chance_.OneOf(requests_));
        }
    }

    void Send(Person& person, const Request& request) {
        if (!request.answer) return;
        // DeleteMe and LeaveClan are drawn as often as other requests. Without this brake accounts
        // and clans would hardly live long enough for anything to happen to them.
        if ((request.name == "DeleteMe" || request.name == "LeaveClan") && !chance_.Happens(ending_)) return;
        const std::string body = bodies_.Draw(request);
        Note(person, std::string(request.name) + " " + body);
        person.phone->Send(std::string(request.name), body);
    }

    void Play(Person& person) {
        Phone& phone = *person.phone;
        // Half steps from -10 to 10 and from -20 to 20. The field is 18 by 32 with its middle at 0
        // 0, so some orders fall outside.
        const float x = static_cast<float>(chance_.Between(-20, 20)) / 2,
                    y = static_cast<float>(chance_.Between(-40, 40)) / 2;
        // Outside a battle the draw is 0 or 1: search, or quit and finish. In a battle 4 of 8
        // draws play a card.
        switch (chance_.Below(person.state == "match" ? 8 : 2)) {
            case 0:
                Note(person, "PlayMatch");
                NATIVE_CALL(phone, PlayMatch);
                break;
            case 1:
                Note(person, "RequestQuitMatch, FinishMatchResult");
                // In a battle he gives up in one case of ten, otherwise few would reach their end.
                // Elsewhere the call ends a search.
                if (person.state != "match" || chance_.Happens(0.1)) NATIVE_CALL(phone, RequestQuitMatch);
                NATIVE_CALL(phone, FinishMatchResult, 1u);
                break;
            case 2:
            case 3:
                return Send(person, *Request::Find("MatchRPC"));
            default: {
                const auto slot = static_cast<std::uint8_t>(chance_.Below(6));
                Note(person,
                     "plays card " + std::to_string(slot) + " at " + std::to_string(x) + " " + std::to_string(y));
                NATIVE_CALL(phone, MatchPlayCard, slot, x, y);
            }
        }
    }

    void Pass() {
        std::int64_t seconds = 0;
        // 20 seconds to five and a half hours. The rarer draw below replaces it with 25 hours, 8
        // days or 46 days, which carries the world across days and weeks.
        if (chance_.Happens(0.02)) seconds = chance_.OneOf(std::array{20, 60, 600, 3600, 20'000});
        if (chance_.Happens(0.002)) seconds = chance_.OneOf(std::array{90'000, 700'000, 4'000'000});
        if (seconds) course_ << step_ << " " << seconds << " seconds pass" << std::endl;
        standingClock += seconds * 1000 + chance_.Between(100, 800);
    }

    void Listen(Person& person) {
        // Empties the phone's list before going through it. The commands in Begin can add lines
        // meanwhile, and those wait for the next call.
        for (const std::string& line : std::exchange(person.phone->told, {})) {
            const std::size_t blank = line.find(' ');
            // "proxy lobby" gives "proxy" and "lobby". Without a blank the rest is empty: the
            // minimum is then the last index, and one more is the end.
            const std::string word = line.substr(0, blank), rest = line.substr(std::min(blank, line.size() - 1) + 1);
            // Must come before the next line, which overwrites "authenticating". The first proxy
            // after a login means that he is in.
            if (person.state == "authenticating" && word == "proxy") Begin(person);
            if (word == "start" || word == "proxy") person.state = rest;
            if (word == "error") person.state = "error";
            // The whole line must match, as a refused deletion leaves the account, which
            // CheckWorld must not look for among the deleted.
            if (line == R"(DeleteMeResult {"result":true})") person.state = "intro", deleted_.insert(person.dbid);
            if (word.ends_with("Result") || word == "RequestRefused") Note(person, line.substr(0, 80));
            if (word == "fault" || (word == "warning" && !IsExpected(rest))) Fail(line);
            // A text that isn't JSON gives a discarded value instead of an exception, and Learn
            // passes over that.
            if (word.ends_with("Result")) bodies_.Learn(Json::parse(rest, nullptr, false), Corvane::LowerCase(word));
        }
        if (person.state == "lobby" && chance_.Happens(0.05))
            bodies_.Learn(Json::parse(person.phone->Doc("/game/player"), nullptr, false), "");
    }

    // Opens the file anew for each question. Both phones keep their world in the first one's
    // folder.
    std::vector<WorldFile::Row> Ask(const std::string& question) {
        return WorldFile(people_[0].phone->folder / "world/world.db").Ask(question);
    }

    // The servers couldn't read a body, or the other phone has just deleted the account.
    static bool IsExpected(const std::string& warning) {
        // The text before the colon must name a request. "DeleteMe: no player is logged in"
        // passes, while the same complaint from elsewhere is a fault.
        return Request::Find(warning.substr(0, warning.find(':'))) &&
               (warning.find(" is not a ") != warning.npos || warning.ends_with(": no player is logged in"));
    }

    void CheckWorld() {
        // SQLite answers a single row "ok" for a sound file. Anything else, a failed question
        // included, differs from it.
        if (const auto rows = Ask("PRAGMA integrity_check"); rows != std::vector<WorldFile::Row>{{"ok"}})
            Fail("the database is damaged: " + rows[0][0]);
        std::map<std::string_view, const StoredType*> types;
        // Records lie in tables named after their types, except for the four below, which have
        // short names.
        for (const StoredType& stored : Registered<StoredType>::All()) types[stored.type->name] = &stored;
        for (const auto& [table, type] :
             {std::pair{"server", "ServerState"}, {"user", "User"}, {"token", "UserToken"}, {"player", "Player"}})
            types[table] = types[type];
        for (const WorldFile::Row& row : Ask("SELECT tab, key, text FROM records")) {
            const StoredType* stored = types[row[0]];
            // Also catches a question that failed, as its text is no table. The check must end
            // here: the lookup has just added a null entry whose key is a view of this row.
            if (!stored) return Fail("no record type for the table " + row[0]);
            try {
                // Reads the text into a fresh record of its type, which is thrown away at once.
                // All that counts is whether reading throws.
                Corvane::ReadJson(row[2], *stored->type, stored->operations->make().get());
            } catch (const std::exception& error) {
                Fail(row[0] + "/" + row[1] + " can't be read: " + error.what());
            }
        }
        for (const std::string& dbid : deleted_)
            if (const auto rows = Ask("SELECT tab, key FROM records WHERE tab<>'Appointment' AND key='" + dbid + "'");
                !rows.empty())
                Fail("of a deleted player is left: " + rows[0][0] + "/" + rows[0][1]);
        for (const auto& [fault, question] : Wrongs)
            if (const auto rows = Ask(question); !rows.empty()) Fail(std::string(fault) + ": " + rows[0][0]);
    }

    // Whatever has happened, everybody can start his game, is free there, and gets a battle.
    void CheckPlayers() {
        // Both games end before the first starts again, so each must find its way from what the
        // file holds.
        for (Person& person : people_) person.phone->End();
        for (Person& person : people_) {
            person.phone->Start();
            person.state = "intro";
            // Reach has already noted the fault.
            if (!Reach(person, "lobby")) return;
            const std::string me = Json::parse(person.phone->Doc("/game/player/dbid"));
            // Of a battle that he has never entered he knows nothing, and the others soon don't count him either.
            if (!Ask("SELECT 1 FROM records, json_each(text->'contestants') WHERE tab='MatchRecord' AND "
                     "text->>'gains'='[]' AND value->>'hasCome' AND value->>'dbid'='" +
                     me + "'")
                     .empty())
                Fail(person.user + " is in the lobby, and counts as playing");
            // The other player isn't searching at this moment, so the battle must come about
            // without him. Both stay in their battles, and the storm goes on from there.
            NATIVE_CALL(*person.phone, PlayMatch);
            Reach(person, "match");
        }
    }

    // Goes on for up to 15 minutes, and plays nothing meanwhile.
    bool Reach(Person& person, const std::string& state) {
        for (int second = 0; second < 900 && person.state != state; second++) {
            // Once he is logged in, this call leaves the result of a battle that may still be open
            // from before. He logs in as himself here, so that both accounts are checked.
            if (!LogIn(person, person.user)) NATIVE_CALL(*person.phone, FinishMatchResult, 1u);
            standingClock += 1000;
            person.phone->Frame();
            Listen(person);
        }
        if (person.state != state) Fail(person.user + " stays in the state " + person.state + " instead of " + state);
        return person.state == state;
    }

    // What must not be in a world, and a question that finds it.
    static constexpr std::pair<const char*, const char*> Wrongs[] = {
        {"a user without a player",
         "SELECT key FROM records user WHERE tab='user' AND NOT EXISTS "
         "(SELECT 1 FROM records WHERE tab='player' AND key=user.text->>'player')"},
        {"a token without a user",
         "SELECT key FROM records token WHERE tab='token' AND NOT EXISTS "
         "(SELECT 1 FROM records WHERE tab='user' AND key=token.text->>'user')"},
        {"a member without a player",
         "SELECT clan.key || ' ' || (member.value->>'id') FROM records clan, "
         "json_each(clan.text->'members') member WHERE tab='Clan' AND NOT EXISTS "
         "(SELECT 1 FROM records WHERE tab='player' AND key=member.value->>'id' "
         "AND text->>'$.document.clan.id'=clan.key)"},
        {"a clan without an owner",
         "SELECT key FROM records WHERE tab='Clan' AND NOT EXISTS (SELECT 1 FROM "
         "json_each(text->'members') WHERE value->>'role'=0 AND value->>'state'=1)"},
        {"a player in a clan that doesn't have him",
         "SELECT key FROM records player WHERE tab='player' AND text->>'$.document.clan.id'<>'' AND NOT EXISTS (SELECT "
         "1 "
         "FROM records WHERE tab='Clan' AND key=player.text->>'$.document.clan.id' AND text LIKE '%' || player.key || "
         "'%')"},
        {"a seat without a battle",
         "SELECT key FROM records seat WHERE tab='MatchSeat' AND NOT EXISTS "
         "(SELECT 1 FROM records WHERE tab='MatchRecord' AND key=seat.text->>'match')"},
    };

    // Commands that bring about what random requests would rarely reach: battles that end by a
    // fallen hero, events, and both players in one clan in different roles.
    static constexpr std::array Luck = {"give HeroTokens 3000",
                                        "give Gems 900",
                                        "veteran",
                                        "match skip 60",
                                        "match health 0 hero 0",
                                        "match health 1 left 0",
                                        "event FrogRain",
                                        "event TwoBoats",
                                        "count WinMatch 9",
                                        "skulls 100",
                                        R"(clan "Willow Meadow" Owner)",
                                        R"(clan "Willow Meadow" Normal)"};

    std::ofstream course_;
    // Must stand before bodies_, which keeps a reference to it: members are made in the order of
    // their declaration.
    Chance chance_;
    Bodies bodies_{chance_};
    const std::vector<const Request*> requests_ = Request::All();
    std::vector<Person> people_;
    std::set<std::string> deleted_;  // players
    const double ending_;            // how readily players end what they have: an account, their place in a clan
    int step_ = 0;
    std::string fault_;
};

// A text that is no number counts as 0, so such a STORM_WORLDS runs no world at all.
int Number(const char* variable, int otherwise) {
    const char* text = std::getenv(variable);
    return text ? std::atoi(text) : otherwise;
}

// Keeps a window of the last lines and drops the oldest before it adds one. The count must be at
// least 1. A file that is missing gives an empty text.
std::string LastLines(const std::filesystem::path& file, std::size_t count) {
    std::deque<std::string> lines;
    std::ifstream text(file);
    for (std::string line; std::getline(text, line); lines.push_back(line))
        if (lines.size() == count) lines.pop_front();
    std::string all;
    for (const std::string& line : lines) all += line.substr(0, 300) + "\n";
    return all;
}

}  // namespace

// MIREVALE_SEED chooses the first world, STORM_WORLDS and STORM_STEPS their number and length.
TEST(Storm, LeavesTheWorldWhole) {
    const int steps = Number("STORM_STEPS", 1500), worlds = Number("STORM_WORLDS", 6);
    for (int world = 0; world < worlds; world++) {
        // With MIREVALE_SEED=7 the worlds have the seeds 7, 8, 9 and so on, so each can be
        // repeated alone by its own seed.
        const std::uint64_t seed = Corvane::FreshSeed() + static_cast<unsigned>(world);
        const std::filesystem::path folder =
            std::filesystem::temp_directory_path() / ("storm-" + std::to_string(seed) + "-" + std::to_string(getpid()));
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        const pid_t child = fork();  // so a crash ends this world only
        if (child == 0) {
            // Temporary folders made in the child then lie in this one and go away with it, even
            // after a crash.
            setenv("TMPDIR", folder.c_str(), 1);
            // _exit skips destructors and exit handlers, so the child doesn't go on as a second
            // copy of the test program.
            _exit(Storm(seed, folder / "course.txt").Blow(steps) ? 0 : 1);
        }
        int status = 0;
        waitpid(child, &status, 0);
        // The status isn't 0 after exit code 1, and neither after a signal, so one comparison
        // covers faults and crashes. The folder goes away right after, hence the end of the course
        // in the message.
        EXPECT_EQ(status, 0) << "Again: MIREVALE_SEED=" << seed << " STORM_WORLDS=1 STORM_STEPS=" << steps << "\n"
                             << LastLines(folder / "course.txt", 40);
        std::filesystem::remove_all(folder);
    }
}
