/*
 * Sends single changes of a JSON document to a linked record and its observers, then checks the
 * record, the notices and the reported exceptions. The fixture links a Player to /p, and Change()
 * plays the native library by invoking the callback that the fake has kept. Notices arrive during
 * that call, so results can be compared right after it.
 */
#include <gmock/gmock.h>

#include "Tovrenn.Interop/ClearableObject.h"
#include "Tovrenn.Interop/JsonDoc.h"
#include "base/Json.h"
#include "tests/Tovrenn.Interop/FakeLibrary.h"

namespace Korrund {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct Card {
    int level = 0;
    std::string name;
    FIELDS(Card, level, name)
};
RECORD(Card)

struct Member : ClearableObject {
    int score = 0;
    FIELDS_FROM(Member, ClearableObject, score)
};
RECORD(Member)

struct Clan {
    int id = 0;
    Member leader;
    FIELDS(Clan, id, leader)
};
RECORD(Clan)

struct Player {
    // Needs all 64 bits: a case below stores 18446744073709551615, the largest value, which a
    // signed type or a double would spoil.
    std::uint64_t tower = 0;
    std::string name;
    std::vector<Card> cards;
    std::vector<std::uint32_t> queue;
    // Its size is fixed, so replacing it whole, appending to it and removing an element are
    // errors.
    std::array<int, 2> pair{};
    // Null empties it, and that counts as a removal; for `name`, which can't be empty in this way,
    // null is an error.
    std::optional<Clan> clan;
    FIELDS(Player, tower, name, cards, queue, pair, clan)
};
RECORD(Player)

const char* const start =
    R"({"tower":1,"name":"Mira","cards":[{"level":1,"name":"a"},{"level":2,"name":"b"},)"
    R"({"level":1,"name":"a"}],"queue":[4,5],"pair":[6,7],"clan":{"id":8,"leader":{"clear":false,"score":9}}})";

std::string Text(const Card& card) {
    return card.name;
}
std::string Text(const std::vector<Card>& cards) {
    return std::to_string(cards.size()) + " cards";
}
// Serves all types but the two above, whose plain overloads win against this template.
std::string Text(const auto& value) {
    return ToJson(value);
}

// Records each notice as "kind pattern value".
template <class T>
struct Watcher {
    std::vector<std::string>& heard;
    std::string pattern;
    Subscriptions subscriptions{};

    // Observes each kind of change separately, so an entry in the log also proves which kind was
    // reported. The subscriptions hold `this`, so a watcher must stay where it was constructed,
    // and the log must outlive it.
    Watcher(std::vector<std::string>& log, std::string watched) : heard(log), pattern(std::move(watched)) {
        subscriptions += JsonDoc::Observe("/p" + pattern, this, &Watcher::OnModified, EModificationType::Modified);
        subscriptions += JsonDoc::Observe("/p" + pattern, this, &Watcher::OnAdded, EModificationType::Added);
        subscriptions += JsonDoc::Observe("/p" + pattern, this, &Watcher::OnRemoved, EModificationType::Removed);
    }
    void OnModified(const T& value) { heard.push_back("Modified " + pattern + " " + Text(value)); }
    void OnAdded(const T& value) { heard.push_back("Added " + pattern + " " + Text(value)); }
    void OnRemoved(const T& value) { heard.push_back("Removed " + pattern + " " + Text(value)); }
};

class JsonDocTest : public testing::Test {
protected:
    JsonDocTest() {
        RestartLibrary();
        // The node has to exist before linking, which fills the record from it.
        library.document["/p"] = start;
        EXPECT_TRUE(JsonDoc::LinkObjectToDoc("/p", player));
    }
    // `key` is relative to /p. `existed` tells a replaced value from a new one: in the queue
    // [4,5], 9 at index 1 with true gives [4,9], while 3 at index 0 with false gives [3,4,5].
    void Change(const char* key, const char* value, bool existed) {
        library.changed("/p", (std::string("/p") + key).c_str(), value, existed);
    }

    std::shared_ptr<Player> player = std::make_shared<Player>();
    std::vector<std::string> heard;
};

TEST_F(JsonDocTest, ChangesReachTheRecordAndItsObserversFromTheRootDown) {
    const std::string emptyClan = R"({"id":0,"leader":{"clear":false,"score":0}})";
    const std::string leaderlessClan = R"({"id":8,"leader":{"clear":false,"score":0}})";
    const struct {
        // An empty object resets what it is assigned to, and a partial one keeps the rest:
        // {"leader":{}} leaves the clan's id at 8 but clears the leader's score, while {} sets the
        // id to 0 too. A key of "-" appends, and null removes a list element. A member such as
        // /tower is reported as modified even if it is new in the document. Unknown members and
        // the root itself change nothing and notify nobody.
        const char *key, *value;
        bool existed;
        std::string member;  // expected value afterwards
        std::vector<std::string> heard;
    } cases[] = {
        {"/cards/1/level",
         "7",
         true,
         R"({"level":7,"name":"b"})",
         {"Modified /cards* 3 cards", "Modified /cards/** b", "Modified /cards/*/level 7",
          "Modified /cards/*/level* 7"}},
        {"/cards/-/",
         R"({"level":3,"name":"c"})",
         false,
         R"({"level":3,"name":"c"}])",
         {"Modified /cards* 4 cards", "Added /cards/* c", "Added /cards/** c"}},
        {"/cards/2",
         "null",
         true,
         R"("cards":[{"level":1,"name":"a"},{"level":2,"name":"b"}])",
         {"Modified /cards* 2 cards", "Removed /cards/* a", "Removed /cards/** a"}},
        {"/cards", R"([{"name":"z"}])", true, R"("cards":[{"level":0,"name":"z"}])", {"Modified /cards* 1 cards"}},
        {"/tower",
         "18446744073709551615",
         false,
         R"("tower":18446744073709551615)",
         {"Modified /tower 18446744073709551615"}},
        {"/name", R"("a \"b\" \u00e9\n")", true, R"("name":"a \"b\" é\n")", {}},
        {"/queue/1", "9", true, R"("queue":[4,9])", {"Modified /queue/* 9"}},
        {"/queue/0", "3", false, R"("queue":[3,4,5])", {"Added /queue/* 3"}},
        {"/clan", R"({"leader":{}})", true, R"("clan":)" + leaderlessClan, {"Modified /clan " + leaderlessClan}},
        {"/clan", "{}", true, R"("clan":)" + emptyClan, {"Modified /clan " + emptyClan}},
        {"/clan", "null", true, R"("clan":null)", {"Removed /clan " + emptyClan}},
        {"/unknown/member", "1", true, start, {}},
        {"", "{}", true, start, {}},
    };
    // Each case starts over by assigning through the pointer, because the document is linked to
    // that very object. The assignment bypasses the document and notifies nobody.
    for (const auto& c : cases) {
        *player = FromJson<Player>(start);
        heard.clear();
        const Watcher<std::vector<Card>> cards(heard, "/cards*");
        const Watcher<Card> card(heard, "/cards/*"), belowCard(heard, "/cards/**");
        const Watcher<int> level(heard, "/cards/*/level"), belowLevel(heard, "/cards/*/level*");
        const Watcher<std::uint64_t> tower(heard, "/tower");
        const Watcher<std::uint32_t> queue(heard, "/queue/*");
        const Watcher<Clan> clan(heard, "/clan");
        Change(c.key, c.value, c.existed);
        EXPECT_THAT(ToJson(*player), HasSubstr(c.member)) << c.key;
        EXPECT_EQ(heard, c.heard) << c.key << " " << c.value;
    }
    EXPECT_THAT(exceptions, IsEmpty());
}

TEST_F(JsonDocTest, InvalidChangesAreReportedAndReachNoObserver) {
    const struct {
        // Index 3 is one past the last of the three cards. An index of -1 isn't taken for the
        // appending "-", and -1 for the unsigned tower is refused instead of wrapping round to a
        // huge number.
        const char *key, *value;
        bool existed;
        const char* error;
    } cases[] = {
        {"/", "{}", true, "Cannot deserialize a value in place"},
        {"/", "null", true, "Cannot set null value in place"},
        {"/name", "null", false, "Cannot set null value in place"},
        {"/pair", "[1,2]", true, "Cannot deserialze into an Array"},
        {"/pair/-", "1", false, "Cannot create value in array"},
        {"/pair/0", "null", true, "Array"},
        {"/cards/3", "null", true, "there is no element 3"},
        {"/cards/-1", R"({"level":1})", true, "-1"},
        {"/tower", "-1", true, "-1 is not a 64-bit integer"},
    };
    const Watcher<Player> all(heard, "*");
    for (const auto& c : cases) {
        exceptions.clear();
        Change(c.key, c.value, c.existed);
        EXPECT_THAT(exceptions, ElementsAre(HasSubstr(c.error))) << c.key;
    }
    // All cases work on the same record, so comparing it whole at the end reveals a partial change
    // by any of them.
    EXPECT_EQ(ToJson(*player), start);
    EXPECT_THAT(heard, IsEmpty());
}

TEST_F(JsonDocTest, ANodeThatTheRecordCanNotHoldIsNotLinked) {
    library.document["/q"] = R"({"tower":-1})";
    EXPECT_FALSE(JsonDoc::LinkObjectToDoc("/q", std::make_shared<Player>()));
    EXPECT_THAT(exceptions, ElementsAre("/q: tower: -1 is not a 64-bit integer"));
    // The listener is registered before the node is read, so a failed link has to take it back.
    EXPECT_THAT(library.calls, ElementsAre("listen /p", "listen /q", "leave /q"));
}

struct Session {
    std::shared_ptr<Player>& player;
    int calls = 0;
    // Ends the link during a notice, clears the fixture's own pointer through the reference and
    // then throws. The running delivery must cope with losing the record's owner.
    void OnLogout(const Player&) {
        calls++;
        JsonDoc::Unlink("/p");
        player = nullptr;
        throw std::runtime_error("logged out");
    }
    void OnWrongType(const Card&) {}
    void OnName(const std::string& name) { calls += name == "Mo"; }
};

TEST_F(JsonDocTest, AnObserverMayFailAndEndTheDocument) {
    Session session{player};
    const auto logout = JsonDoc::Observe("/p*", &session, &Session::OnLogout);
    const auto wrong = JsonDoc::Observe("/p/name", &session, &Session::OnWrongType);
    const auto name = JsonDoc::Observe("/p/name", &session, &Session::OnName);
    Change("/name", R"("Mo")", true);
    // One call is the logout and one is OnName, which still gets "Mo" although an observer before
    // it unlinked the document and threw. The observer of the wrong type is reported and skipped.
    EXPECT_EQ(session.calls, 2);
    EXPECT_THAT(exceptions, ElementsAre("JsonDocException path:/p* modificationType:Modified on Invoking Session, "
                                        "messagelogged out",
                                        HasSubstr("takes a Card, the document holds a text")));
    EXPECT_THAT(library.calls, ElementsAre("listen /p", "leave /p"));
    // With the document unlinked, a further change reaches nobody, so the count stays at 2.
    Change("/name", R"("Nobody")", true);
    EXPECT_EQ(session.calls, 2);
}

}  // namespace
}  // namespace Korrund
