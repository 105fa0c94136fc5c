/*
 * Checks how answers find their request by name, how pushes reach the handlers registered for them
 * and what the response times add up to. Tests send through RPCManager and then call
 * library.receive as the server would; it returns 1 if the message was dealt with and 0 if nobody
 * took it or the callback threw. Requests wait in queues shared by the whole program, so the
 * fixture restarts the library first.
 */
#include <gmock/gmock.h>

#include "Tovrenn.Contract/RPCResults.h"
#include "Tovrenn.Interop/RPCAttribute.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "base/Json.h"
#include "tests/Tovrenn.Interop/FakeLibrary.h"

namespace Korrund {
namespace {

using testing::ElementsAre;

std::string pushed;
// These register once, when the program starts. The pushes below arrive after RestartLibrary(), so
// RPCManager::Reset() has to leave them in place.
const RPCAttribute teamMessage("TeamMsg", [](const std::string& json) { pushed = json; });
const RPCAttribute unlockFailed("UnlockRewardFailed", [] { pushed = "unlock failed"; });

class RPCManagerTest : public testing::Test {
protected:
    RPCManagerTest() {
        RestartLibrary();
        notFound = RPCManager::onNotFoundRpcResult().Connect([this](const std::string& name) { unhandled += name; });
        waits = RPCManager::onRPCWait().Connect([this](const RPCRequest& pending) { heldUpBy += pending.data; });
    }
    // The callback holds `this` and must not be called after the test has ended.
    RPCManager::Callback Note(std::string who) {
        return [this, who](const std::string& json) { answers += who + json + " "; };
    }

    std::string answers, unhandled, heldUpBy;
    Subscription notFound, waits;
};

TEST_F(RPCManagerTest, AnswersBelongToTheOldestRequestOfTheirName) {
    EXPECT_EQ(library.receive("MatchRPCResult", "0"), 0);  // there was no such request
    EXPECT_TRUE(RPCManager::SendRPC("MatchRPC", "1", Note("first:"), true));
    EXPECT_TRUE(RPCManager::SendRPC("MatchRPC", "2", Note("second:"), true));
    EXPECT_TRUE(RPCManager::SendRPC("DeleteMail", "3", Note("mail:")));
    EXPECT_TRUE(RPCManager::SendRPC("BrandNew", "{}", Note("new:")));
    EXPECT_EQ(library.receive("BrandNewResult", "!"), 1);
    // The refused request must not keep its callback: "b" and "c" go to the first two, and "d"
    // adds nothing to the answers.
    library.accepts = false;
    EXPECT_FALSE(RPCManager::SendRPC("MatchRPC", "4", Note("refused:"), true));
    // An answer's name isn't always the request's name plus "Result": DelMailResult belongs to
    // DeleteMail. BrandNew shows that plain rule.
    EXPECT_EQ(library.receive("DelMailResult", "a"), 1);
    EXPECT_EQ(library.receive("MatchRPCResult", "b"), 1);
    EXPECT_EQ(library.receive("MatchRPCResult", "c"), 1);
    EXPECT_EQ(library.receive("MatchRPCResult", "d"), 1);
    EXPECT_EQ(answers, "new:! mail:a first:b second:c ");
    EXPECT_EQ(unhandled, "");
    EXPECT_EQ(TrackedRequest::GetLaggingRequestName(), "");
}

TEST_F(RPCManagerTest, ASecondRequestOfTheSameNameIsRefused) {
    EXPECT_TRUE(RPCManager::SendRPC("ConsumeQuest", "1", Note("1")));
    // Without the final `true`, a request with a callback is refused while another of its name
    // waits. It never reaches the library, and onRPCWait reports the waiting one, whose data is
    // "1".
    EXPECT_FALSE(RPCManager::SendRPC("ConsumeQuest", "2", Note("2")));
    EXPECT_EQ(heldUpBy, "1");
    EXPECT_TRUE(RPCManager::SendRPC("ConsumeQuest", "3"));  // sent without a callback
    EXPECT_THAT(library.calls, ElementsAre("ConsumeQuest 1", "ConsumeQuest 3"));
    EXPECT_EQ(TrackedRequest::GetLaggingRequestName(), "ConsumeQuest");
    RPCManager::ClearAllQueues();
    EXPECT_EQ(TrackedRequest::GetLaggingRequestName(), "");
    EXPECT_EQ(library.receive("ConsumeQuestResult", ""), 0);
    EXPECT_EQ(answers, "");
}

TEST_F(RPCManagerTest, PushesGoToTheirHandler) {
    EXPECT_EQ(library.receive("TeamMsg", "{}"), 1);
    EXPECT_EQ(pushed, "{}");
    EXPECT_EQ(library.receive("UnlockRewardFailed", "{}"), 1);
    EXPECT_EQ(pushed, "unlock failed");
    // With neither a request nor a handler, the name goes to onNotFoundRpcResult.
    EXPECT_EQ(library.receive("Web3MintGoldMineResult", "{}"), 0);
    EXPECT_EQ(unhandled, "Web3MintGoldMineResult");
}

TEST_F(RPCManagerTest, AFailingCallbackIsReportedAndItsRequestIsOver) {
    RPCManager::SendRPC("EditClan", "{}", [](const std::string&) { throw std::runtime_error("bad answer"); });
    EXPECT_EQ(library.receive("EditClanResult", "{}"), 0);
    EXPECT_THAT(exceptions, ElementsAre("bad answer"));
    // Accepted only because the failed request has left the queue; otherwise it would be refused
    // as a second one of its name.
    EXPECT_TRUE(RPCManager::SendRPC("EditClan", "{}", Note("")));
}

TEST_F(RPCManagerTest, BodiesAreJson) {
    RPCManager::SendRPC("A", Params{});
    // 1 << 63 is one more than a signed 64-bit integer holds, so it has to be written as unsigned.
    // An empty value becomes null.
    RPCManager::SendRPC("B", Params{{"id", std::uint64_t{1} << 63}, {"text", "a\"\\\n"}, {"on", true}, {"x", {}}});
    EXPECT_THAT(library.calls,
                ElementsAre("A {}", R"(B {"id": 9223372036854775808, "text": "a\"\\\n", "on": true, "x": null})"));
    EXPECT_TRUE(FromJson<RPCErrorResult>(R"({"result":true})").Succeeded());
    // Only a result of true is a success; a text or an absent result is a failure, with or without
    // an error.
    for (const char* refusal : {R"({"result":false,"error":"TOO_LATE"})", R"({"result":"FAILED"})", "{}"})
        EXPECT_FALSE(FromJson<RPCErrorResult>(refusal).Succeeded()) << refusal;
    EXPECT_EQ(RPCManager::EscapeString("a\\b\"c\x01 é\t"), R"(a\\b\"c\u0001 é\t)");
}

TEST(TrackedRequest, StatisticsCoverTheLastFiftyAnswers) {
    TrackedRequest::Reset();
    for (const float seconds : {0.2f, 0.4f, 0.6f}) TrackedRequest::TrackDuration(seconds);
    TrackedRequest::TrackRequest("cancelled")->Cancel();
    EXPECT_FLOAT_EQ(TrackedRequest::GetAverageResponseTime(), 0.4f);
    EXPECT_FLOAT_EQ(TrackedRequest::GetMaxResponseTime(), 0.6f);
    // Fifty answers push out the first three. If those still counted, the maximum would be 0.6 and
    // the average 6.2 / 53, about 0.117. The cancelled request never counted.
    for (int i = 0; i < 50; i++) TrackedRequest::TrackDuration(0.1f);
    EXPECT_NEAR(TrackedRequest::GetAverageResponseTime(), 0.1f, 1e-5);
    EXPECT_FLOAT_EQ(TrackedRequest::GetMaxResponseTime(), 0.1f);
}

}  // namespace
}  // namespace Korrund
