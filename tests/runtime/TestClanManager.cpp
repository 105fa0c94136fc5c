/*
 * Checks the clan manager against the real library, through the messages that pass between them.
 * Some tests let the library answer, while others set a huge latency, so that requests stay
 * waiting and the test can read and answer them itself. Changes by the servers are simulated by
 * writing to the clan's node or by delivering a push. Callbacks write their outcome into one
 * shared list, whose order shows what was reported first.
 */
#include <gmock/gmock.h>

#include "Engine/Platform.h"
#include "Tovrenn.Contract/ClanPayloads.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/JsonDoc.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Runtime/core/IClanManager.h"
#include "Tovrenn.Runtime/core/PlayerProfilesCache.h"
#include "base/Files.h"
#include "base/Json.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::SizeIs;

// The player has founded a clan. The session uses the real library, without any screens that react to changes.
class ClanService : public Journey {
protected:
    void SetUp() override {
        ASSERT_TRUE(Reach("lobby"));
        PluginManager::TestState();
        World("quiet 1");
        World("give Experience 500");
        listening += Clans().CreateClan({"Reed Beds", "", 0, "Public", "DE", "round", "frog", "3A0"}, Note());
        Frame();
        // An empty error means success. The exchange also empties the list, so each test begins
        // with nothing heard.
        ASSERT_THAT(std::exchange(heard, {}), ElementsAre(""));
    }
    // The cache is static, and profiles from one test would save the next one the requests it
    // expects.
    void TearDown() override { PlayerProfilesCache::Reset(); }
    static IClanManager& Clans() { return *PluginManager::Instance()->CurrentSession()->clanManager(); }
    static void Frame() { Engine::Frame(0.02f); }
    static void World(const std::string& command) {
        ASSERT_TRUE(DllUtil::ExecDevConsoleCmd(command)) << command;
        Frame();
    }
    // Simulates a change of the clan's node by the servers.
    static void Told(const std::string& key, const std::string& json, bool existed = true) {
        // As the tests use it, a key ending in "-" with existed set to false adds an entry, a
        // number changes the one at that place, and the text "null" removes it.
        JsonDoc::OnDataChanged("/game/player", "/game/player/clan/data/" + key, json, existed);
    }
    // Responds to the waiting request of that name while the servers are slow, and returns the request's body.
    static std::string Answer(const std::string& request, const std::string& json) {
        std::string body = "none waits";
        // A second request of the same name makes the manager report the one that is already
        // waiting, and this is how its body is read. If none waits, the text "none waits" is
        // returned and the comparison fails.
        const auto watching = RPCManager::onRPCWait().Connect([&](const RPCRequest& waiting) { body = waiting.data; });
        RPCManager::SendRPC(request, "", [](const std::string&) {});
        RPCManager::OnReciveJsonRPC(request + "Result", json);
        return body;
    }
    IClanManager::Done Note() {
        // The callback refers to the fixture, so it must not be called after the test has ended.
        return [this](const std::string& error) { heard.push_back(error); };
    }

    std::vector<std::string> heard;
    Subscriptions listening;
};

TEST_F(ClanService, SendsEachRequestInItsFormatAndReportsTheOutcome) {
    EXPECT_THAT(ReadFile("services.log").value_or(""), HasSubstr("clan_create"));
    const std::string id = Clans().GetClan()->id;
    // The second id contains "&x=1". It must be looked up as a whole and not be split into the
    // right id and a further parameter, which would find the clan.
    for (const std::string& asked : {id, id + "&x=1"}) {
        listening += Clans().GetClanProfil(
            asked, [&](auto* clan, const std::string& error) { heard.push_back(clan ? clan->clan->name : error); });
        ASSERT_TRUE(FramesUntil([&, before = heard.size()] { return heard.size() > before; }));
    }
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("Reed Beds", "ClanNotFound"));

    // From here on the servers are too slow to answer, and each answer comes from the test.
    World("latency 100000");
    // This one fails without being sent: the first body that waits is that of the next message.
    listening += Clans().SendMessage("<color=red>hi</color>", Note());
    listening += Clans().SendMessage(" \"a\"\t<b>x</b> ", Note());
    listening += Clans().SendMessage("second", Note());
    // Outer spaces, the tab and the closing tag are gone, and the quotes are escaped.
    EXPECT_EQ(Answer("AddMsgClan", R"({"result":"SUCCESS"})"), R"("\"a\"<b>x")");
    // The messages are sent one after the other, so "second" can be answered only once the first
    // has its result.
    EXPECT_EQ(Answer("AddMsgClan", R"({"result":"MessageTooLong"})"), R"("second")");
    listening += Clans().ChangeMember("m", EClanMemberType::Admin, Note());
    // A call without a callback has to be accepted too. While the change of a member waits,
    // leaving reports FAILED_TO_CONNECT at once, so that comes before "succeeded" in the list.
    listening += Clans().LeaveClan({});
    listening += Clans().LeaveClan(Note());
    EXPECT_EQ(Answer("ClanAction", R"({"result":"succeeded"})"),
              R"({"clan": ")" + id + R"(", "member": "m", "action": "change-member", "data": "Admin"})");
    EXPECT_THAT(heard, ElementsAre("FAILED", "", "MessageTooLong", "FAILED_TO_CONNECT", "succeeded"));

    listening += Clans().RequestClanDuelMap(" go ", 501, Note());
    EXPECT_EQ(Answer("RequestClanDuel", R"({"result":"no"})"), R"({"text":"go", "mapid":501})");
    listening += Clans().GetClans("", 0, 1, 1, 500, "", EClanType::Public, [](const auto&) {});
    EXPECT_EQ(
        Answer("FindClans", R"({"result":"no"})"),
        R"({"type": "Public", "spaces": 1, "medals": 0, "country": "", "minmembers": 1, "maxmembers": 500, "name": ""})");
}

TEST_F(ClanService, LoadsHistoryFollowsPushesAndStartsAnewOnLowMemory) {
    for (int i = 0; i < 60; i++) {
        if (i % 20 == 0) World("skip 60");  // nobody may write more in a minute
        listening += Clans().SendMessage(std::to_string(i), {}), Frame();
    }
    // The 60 messages and one entry that was in the chat before them, which is why message "0" is
    // at place 1 below.
    EXPECT_THAT(Clans().GetChat(), SizeIs(61));
    const auto load = [&] {
        listening += Clans().LoadChatHistory([&](bool isLoaded) { heard.push_back(isLoaded ? "page" : "none"); });
        Frame();
    };
    for (int round = 0; round < 2; round++) {
        // Low memory makes the manager drop the chat and start with the newest 50. Older pages
        // must then be loadable again from the beginning, which the second round confirms.
        Platform::OnLowMemory()();
        EXPECT_THAT(Clans().GetChat(), SizeIs(50));
        load(), load(), load();
        EXPECT_THAT(std::exchange(heard, {}), ElementsAre("page", "page", "none"));
    }
    ASSERT_THAT(Clans().GetChat(), SizeIs(61));

    listening += Clans().ListenMessageUpdate([&](const ClanMessage& message) {
        heard.push_back(message.text + " " + std::to_string(message.reactions.size()));
    });
    // Place 1 came with an older page and place 60 is the newest message. Reactions and edits must
    // reach both, and an edit must keep the reaction, so the number stays 1.
    for (const std::size_t place : {1, 60}) {
        listening += Clans().AddReaction(Clans().GetChat()[place].id, "smile", {});
        Frame();
        listening += Clans().EditMessage(Clans().GetChat()[place].id, "new", {});
        Frame();
    }
    EXPECT_THAT(heard, ElementsAre("0 1", "new 1", "59 1", "new 1"));

    listening += Clans().LeaveClan({});
    Frame();
    EXPECT_THAT(Clans().GetChat(), IsEmpty());
}

TEST_F(ClanService, KeepsUpWithWhatChangesWhileProfilesAreFetched) {
    World("latency 100000");
    listening += Clans().LoadChatHistory([](bool) {});
    // The author isn't known yet, so the message waits for a profile before it enters the chat.
    Answer("GetMsgsClan", R"({"result":"Success","chats":[{"id":"old","member":"gone","type":"Normal","text":"a"}]})");
    // The reaction arrives during that wait. It must not be lost, although the chat doesn't
    // contain its message yet.
    RPCManager::OnReciveJsonRPC("updatechatreact", R"({"member":"m","msg":"old","id":"smile"})");
    // The answer has no profile in it, and the message must appear all the same.
    RPCManager::OnReciveJsonRPC("BasicProfileResult", R"({"result":"Success","id":"1","data":[]})");
    ASSERT_EQ(Clans().GetChat().front().id, "old");
    EXPECT_THAT(Clans().GetChat().front().reactions, SizeIs(1));
}

TEST_F(ClanService, ShowsRequestsForMatchesAsMessagesThatFollowTheirMembers) {
    // Builds a member's node. An empty token means that the member requests no match.
    const auto member = [](const std::string& id, const std::string& token, const std::string& type, int medals = 0) {
        return R"({"id":")" + id + R"(","state":"Valid","medals":)" + std::to_string(medals) +
               R"(,"matchrequest":{"token":")" + token + R"(","type":")" + type + R"(","team":1,"time":1000}})";
    };
    // The player is member 0, so these two become 1 and 2.
    for (const char* id : {"a", "b"}) Told("members/-", member(id, "", ""), false);
    Told("members/1", member("a", "duel", "ClanDuel"));
    // The same token with other medals is the same request and must not add a second message.
    Told("members/1", member("a", "duel", "ClanDuel", 30));
    Told("members/2", member("b", "teams", "ClanDuel2vs2"));
    // The chat is built anew and must contain each request once. Their time, 1000, puts both in
    // front of the entry that was there before.
    Platform::OnLowMemory()();
    EXPECT_THAT(Clans().GetMatchRequests(), SizeIs(2));
    ASSERT_THAT(Clans().GetChat(), SizeIs(3));
    EXPECT_EQ(Clans().GetChat()[0].text, R"({"type":"duel","message":""})");

    // The first member moves from the duel to the other's request. The message of the duel stays
    // at its place with an empty text, and the second team now has two members.
    Told("members/1", member("a", "teams", "ClanDuel2vs2"));
    EXPECT_EQ(Clans().GetChat()[0].text, "");
    EXPECT_THAT(FromJson<ClanTeamMatchRequest>(Clans().GetChat()[1].text).teamb.members, SizeIs(2));
    // One member leaves the clan and the other withdraws, which empties the second request as
    // well.
    Told("members/2", "null");
    Told("members/1", member("a", "", ""));
    EXPECT_EQ(Clans().GetChat()[1].text, "");
    EXPECT_THAT(Clans().GetMatchRequests(), IsEmpty());

    // A notice that can't be parsed is treated as a normal message.
    Told("chats/-", R"({"id":"x","type":"System","text":"{broken"})", false);
    EXPECT_EQ(Clans().GetChat().back().Type(), EClanMessageType::Normal);
}

TEST_F(ClanService, GathersProfilesIntoOneRequestAndOutlivesABadAnswer) {
    World("latency 100000");
    // The first id is sent at once and alone. The other two come while it waits and are gathered
    // into the next request.
    for (const char* id : {"p1", "p2", "p3"})
        listening +=
            PlayerProfilesCache::RequestBasicProfiles({id, ""}, [&](const PlayerProfilesCache::Profiles& found) {
                heard.push_back(found.empty() ? "unknown" : found[0].Name());
            });
    // The data is no list, so this callback gets no profiles. The next request must still go out
    // afterwards.
    EXPECT_THAT(Answer("BasicProfile", R"({"data":7})"), HasSubstr(R"({"ids":["p1"],)"));
    EXPECT_THAT(
        Answer("BasicProfile", R"({"data":[{"id":"p2","name":"Rude","violent":true},{"id":"p3","name":"Ivy"}]})"),
        testing::MatchesRegex(R"(\{"ids":\["p2","p3"\],"id":"[0-9]+","clan":true\})"));
    // A name that is marked as violent is replaced by stars.
    EXPECT_THAT(heard, ElementsAre("unknown", "******", "Ivy"));

    // A message that arrives while a rebuild waits for profiles must be in the chat afterwards, exactly once.
    Told("chats/-", R"({"id":"m1","member":"gone","type":"Normal","text":"one","time":{"epoch_time":9e9}})", false);
    // Starts the rebuild. The second message is pushed before its profiles are answered.
    Platform::OnLowMemory()();
    Told("chats/-", R"({"id":"m2","member":"p3","type":"Normal","text":"two","time":{"epoch_time":9.1e9}})", false);
    for (int answer = 0; answer < 2; answer++) Answer("BasicProfile", R"({"data":[]})");
    // The entry from before and the two messages. Their very late times put them at the end, so
    // the last one is "two".
    ASSERT_THAT(Clans().GetChat(), SizeIs(3));
    EXPECT_EQ(Clans().GetChat().back().text, "two");
}

}  // namespace
}  // namespace Korrund
