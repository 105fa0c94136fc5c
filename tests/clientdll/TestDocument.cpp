#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/clientdll/Phone.h"

using testing::ElementsAre;
using testing::ElementsAreArray;

struct Difference {
    const char* what;
    const char* before;
    const char* after;
    std::vector<std::string> told;
};

static const Difference differences[] = {
    {"members one by one",
     R"({"gold":1,"clan":{"id":"a"}})",
     R"({"gold":2,"clan":{"id":"b"}})",
     {"/node/gold = 2", R"(/node/clan/id = "b")"}},
    {"a record comes", R"({"clan":null})", R"({"clan":{"id":"a"}})", {R"(/node/clan += {"id":"a"})"}},
    {"a record goes", R"({"clan":{"id":"a"}})", R"({"clan":null})", {"/node/clan = null"}},
    {"plain values as one list", R"({"queue":[1,2]})", R"({"queue":[2]})", {"/node/queue = [2]"}},
    {"an element whole",
     R"({"cards":[{"slot":0,"level":1},{"slot":1,"level":1}]})",
     R"({"cards":[{"slot":0,"level":1},{"slot":1,"level":2}]})",
     {R"(/node/cards/1 = {"slot":1,"level":2})"}},
    {"only the quest inside its list",
     R"({"quests":[{"id":1,"open":[{"guid":"a","done":0}]}]})",
     R"({"quests":[{"id":1,"open":[{"guid":"a","done":1}]}]})",
     {R"(/node/quests/0/open/0 = {"guid":"a","done":1})"}},
    {"the oldest goes as a new one comes",
     R"({"chat":[{"id":1},{"id":2},{"id":3}]})",
     R"({"chat":[{"id":2},{"id":3},{"id":4}]})",
     {"/node/chat/0 = null", R"(/node/chat/- += {"id":4})"}},
    {"one comes first", R"({"chat":[{"id":1}]})", R"({"chat":[{"id":2},{"id":1}]})", {R"(/node/chat/0 += {"id":2})"}},
    {"changed places",
     R"({"chat":[{"id":1},{"id":2}]})",
     R"({"chat":[{"id":2},{"id":1}]})",
     {R"(/node/chat = [{"id":2},{"id":1}])"}},
    {"elements without identity",
     R"({"mines":[{"a":1},{"a":2}]})",
     R"({"mines":[{"a":3}]})",
     {"/node/mines/1 = null", R"(/node/mines/0 = {"a":3})"}},
    {"named values",
     R"({"done":[]})",
     R"({"done":[{"First":{"progress":1}}]})",
     {R"(/node/done/-/First += {"progress":1})"}},
    {"nothing", R"({"a":[{"b":[1,{}]}]})", R"({"a":[{"b":[1,{}]}]})", {}},
};

TEST(Document, ReportsOnlyRealChanges) {
    Phone phone;
    phone.Start();
    for (const Difference& difference : differences) {
        SCOPED_TRACE(difference.what);
        std::uint32_t existed = 0;
        EXPECT_TRUE(NATIVE_CALL(phone, JsonDocSet, "/node", difference.before, &existed));
        phone.Frame();
        phone.told.clear();
        phone.Listen("/node");
        EXPECT_TRUE(NATIVE_CALL(phone, JsonDocSet, "/node", difference.after, &existed));
        EXPECT_EQ(existed, 1u);
        EXPECT_THAT(phone.told, ElementsAre());
        phone.Frame();
        EXPECT_THAT(phone.told, ElementsAreArray(difference.told));
        EXPECT_EQ(phone.Doc("/node"), difference.after);
        phone.Forget("/node");
    }
}

TEST(Document, FindsAndErasesByPath) {
    Phone phone;
    phone.Start();
    std::uint32_t existed = 1;
    EXPECT_TRUE(NATIVE_CALL(phone, JsonDocSet, "/a/b", R"([{"x":"é\n"},{"First":{"progress":2}}])", &existed));
    EXPECT_EQ(existed, 0u);
    EXPECT_EQ(phone.Doc("/a/b/0/x"), R"("é\n")");
    EXPECT_EQ(phone.Doc("/a/b/2"), "");
    EXPECT_EQ(phone.Doc("/a/b/0/x/y"), "");
    EXPECT_STREQ(NATIVE_CALL(phone, JsonDocFindInArray, "/a/b", "First"), R"({"progress":2})");
    EXPECT_STREQ(NATIVE_CALL(phone, JsonDocFindInArray, "/a/b", "Second"), "");
    EXPECT_FALSE(NATIVE_CALL(phone, JsonDocSet, "/a/b", "{broken", &existed));
    EXPECT_FALSE(NATIVE_CALL(phone, JsonDocSet, "/a/b/0/x/y", "1", &existed));
    phone.Frame();
    phone.told.clear();
    phone.Listen("/a/b/0");  // the listener is removed with its parent node
    EXPECT_TRUE(NATIVE_CALL(phone, JsonDocErease, "/a"));
    EXPECT_FALSE(NATIVE_CALL(phone, JsonDocErease, "/a"));
    phone.Frame();
    EXPECT_THAT(phone.told, ElementsAre("/a/b/0 = null"));
}
