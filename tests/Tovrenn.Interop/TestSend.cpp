/*
 * Checks what a caller hears after sending a request to a fake library: one verdict, made from the
 * answer, from a failure to send or from the clearing of the queues. The fixture restarts the
 * library before each test, so no pending request carries over. A test sends with a recording
 * callback, feeds answers in under their result names and compares the recorded list. The last
 * test checks the exact JSON text of request bodies instead.
 */
#include <gmock/gmock.h>

#include "Tovrenn.Contract/requests/Account.h"
#include "Tovrenn.Contract/requests/Clans.h"
#include "Tovrenn.Contract/requests/Collection.h"
#include "Tovrenn.Contract/requests/Friends.h"
#include "Tovrenn.Contract/requests/Rewards.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Interop/Send.h"
#include "tests/Tovrenn.Interop/FakeLibrary.h"

namespace Korrund {
namespace {

using testing::ElementsAre;

class SendTest : public testing::Test {
protected:
    SendTest() { RestartLibrary(); }

    auto Note() {
        return [this](const Verdict& verdict) { heard.emplace_back(verdict.kind, verdict.error); };
    }
    // Clearing the record first makes the match demand exactly one verdict from this answer, not a
    // leftover from the previous call.
    template <class Request>
    void ExpectOutcome(const Request& request, const char* answer, Verdict::Kind kind, const std::string& error = {}) {
        heard.clear();
        waiting += Send(request, {}, Note());
        library.receive(ResultNameOf(request.name).c_str(), answer);
        EXPECT_THAT(heard, ElementsAre(std::pair(kind, error))) << request.name << " " << answer;
    }

    std::vector<std::pair<Verdict::Kind, std::string>> heard;
    // Declared after `heard` and therefore destroyed before it, while the list that the callbacks
    // write to still exists.
    Subscriptions waiting;
};

TEST_F(SendTest, EachAnswerIsOneOutcome) {
    using namespace Requests;
    ExpectOutcome(SetPlayerName, R"({"result":""})", Verdict::Accepted);
    ExpectOutcome(SetPlayerName, R"({"result":"ERROR_NAME_LONG"})", Verdict::Refused, "ERROR_NAME_LONG");
    ExpectOutcome(SetPlayerName, "{}", Verdict::Unreadable, "NOTAVAILABLE");
    ExpectOutcome(SetPlayerName, R"({"result":)", Verdict::Unreadable, "NOTAVAILABLE");
    // What counts as success depends on the request. An empty result is accepted for SetPlayerName
    // but refused for DeleteMail, where FAILED stands in for the missing reason. The string "true"
    // is refused for EreaseFriend, while ConsumeSeason accepts the boolean.
    ExpectOutcome(EditProfile, R"({"result":"SUCCESS"})", Verdict::Accepted);
    ExpectOutcome(EreaseFriend, R"({"result":"true"})", Verdict::Refused, "true");
    ExpectOutcome(DeleteMail, R"({"result":""})", Verdict::Refused, "FAILED");
    ExpectOutcome(ConsumeSeason, R"({"result":true,"items":[]})", Verdict::Accepted);
    // The result is true, yet one field of the wrong type makes the whole answer unreadable.
    ExpectOutcome(ConsumeSeason, R"({"result":true,"items":3})", Verdict::Unreadable, "NOTAVAILABLE");
    ExpectOutcome(ConsumeSeason, R"({"result":false,"error":"TOO_EARLY"})", Verdict::Refused, "TOO_EARLY");
    // Success is a bare JSON string here, so an object with a result is the refusal.
    ExpectOutcome(CreateFriendsInviteId, R"("a1")", Verdict::Accepted);
    ExpectOutcome(CreateFriendsInviteId, R"({"result":"FAILED"})", Verdict::Refused, "FAILED");
    EXPECT_THAT(exceptions, testing::Each(testing::StartsWith("The answer to ")));
    EXPECT_EQ(exceptions.size(), 3u);  // one for each response that can't be parsed
}

TEST_F(SendTest, ACallerWithoutAnAnswerLearnsTheReason) {
    waiting += Send(Requests::SetPlayerName, {"Mira"}, Note());
    // The first request is still unanswered, so this one is turned away at once with NotSent and
    // an empty subscription. Clearing the queues then tells the first caller Forgotten, and its
    // late answer adds no verdict.
    EXPECT_FALSE(Send(Requests::SetPlayerName, {"Mira"}, Note()));
    RPCManager::ClearAllQueues();
    library.receive("SetPlayerNameResult", R"({"result":""})");
    library.accepts = false;
    EXPECT_FALSE(Send(Requests::SetPlayerName, {"Mira"}, Note()));
    using testing::Key;
    EXPECT_THAT(heard, ElementsAre(Key(Verdict::NotSent), Key(Verdict::Forgotten), Key(Verdict::NotSent)));
}

TEST_F(SendTest, TheAnswerToADestroyedSenderReachesNoOtherRequest) {
    // Ending the subscription silences the caller but doesn't take the request back. Its answer
    // still arrives first and has to be used up, or FIRST would be taken for the answer to the
    // second request.
    Send(Requests::EditHeroSkin, {1, 0}, Note()).End();
    waiting += Send(Requests::EditHeroSkin, {2, 1}, Note());
    library.receive("EditHeroSkinResult", R"({"result":"FIRST"})");
    library.receive("EditHeroSkinResult", R"({"result":"SECOND"})");
    EXPECT_THAT(heard, ElementsAre(std::pair(Verdict::Refused, "SECOND")));
}

TEST_F(SendTest, ThePlayerIsToldOfRefusedRequests) {
    std::vector<std::string> told;
    waiting += RPCManager::onRefused().Connect(
        [&](const RefusedRequest& refused) { told.push_back(refused.request + " " + refused.result); });
    Send(Requests::ConsumeGoldMine, {}, Note()).End();  // its screen was closed before the answer
    library.receive("ConsumeGoldMineResult", R"({"result":"EMPTY"})");
    waiting += Send(Requests::SetPlayerName, {"Mira"}, Note());  // a quiet request: its screen reports refusals itself
    library.receive("SetPlayerNameResult", R"({"result":"ERROR_NAME_LONG"})");
    // The library can also report a refusal by itself, naming the request; it reaches the same
    // signal.
    library.receive("RequestRefused", R"({"request":"RequestEvent","result":"NoTickets"})");
    waiting += Send(Requests::ConsumeGoldMine, {}, Note());
    EXPECT_FALSE(Send(Requests::ConsumeGoldMine, {}, Note()));  // pending: the player is told to wait instead
    // A request that can't be sent is reported too, with NOTAVAILABLE in place of a server's
    // result.
    library.accepts = false;
    Send(Requests::FtueComplete, {"XPBooster"});
    EXPECT_THAT(told, ElementsAre("ConsumeGoldMine EMPTY", "RequestEvent NoTickets", "FtueComplete NOTAVAILABLE"));
}

TEST(BodyText, IsWrittenAsTheServersKnowIt) {
    // An unset member is left out, while one that is set to false is written, as the next case
    // shows.
    EXPECT_EQ(BodyText(DeleteMailBody{{}, 2}), R"({"idx": 2})");
    EXPECT_EQ(BodyText(DeleteMailBody{false, 0}), R"({"mint": false, "idx": 0})");
    EXPECT_EQ(BodyText(std::string("a\"b")), R"("a\"b")");
    // Blanks differ between requests, so each passes its own `blanks`: this one has a blank after
    // the opening bracket, AddCardsToDeck has none at all.
    EXPECT_EQ(BodyText(std::vector<EntityId>{5, 7}, Requests::EditEmoteDeck.blanks), "[ 5, 7]");
    EXPECT_EQ(BodyText(AppStateChangedBody{"Paused"}, Requests::AppStateChanged.blanks), R"({ "state":"Paused" })");
    EXPECT_EQ(BodyText(ReactMsgClanBody{"smile", "m1"}, Requests::ReactMsgClan.blanks),
              R"({ "id": "smile", "msg":"m1" })");
    EXPECT_EQ(BodyText(DataSetDeck{1, {{2, 0}}}, Requests::AddCardsToDeck.blanks),
              R"({"deckSlot":1,"cards":[{"cardSlot":2,"deckIndex":0}]})");
}

}  // namespace
}  // namespace Korrund
