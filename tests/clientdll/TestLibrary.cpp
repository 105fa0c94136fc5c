/*
 * Drives the library as a front end would and compares what it reports back. Calls and requests go
 * in at once, but their effects come out during frames, as lines collected in told, so the tests
 * run a frame or wait with Until before they look. Doc gives a part of the player's document as
 * JSON text, which is why strings are compared together with their quotes. Console commands bring
 * about what a player can't, such as lost servers, a moved clock or slow answers.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <fstream>

#include "bench/Allocations.h"
#include "tests/clientdll/Phone.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

TEST(Library, LeadsFromTheStartToTheLobby) {
    Phone phone;
    phone.Start();
    EXPECT_THAT(phone.told, ElementsAre());  // reports are only sent inside AppTrigger
    phone.Frame();
    EXPECT_THAT(phone.told, ElementsAre("start intro", StartsWith(R"(setting server_status {"status":"online")")));
    EXPECT_FALSE(NATIVE_CALL(phone, UserIdLogin, "mira", "{}"));  // refused outside the login state

    ASSERT_TRUE(phone.Command("token mira"));
    // The prefix "console " has 8 characters, and the rest of the line is the token. Until also
    // uses up the lines before the one it returns, so "start login" stands alone in told after the
    // next frame.
    const std::string token = phone.Until("console ").substr(8);
    EXPECT_TRUE(NATIVE_CALL(phone, EnterLoginScreen));
    phone.Frame();
    EXPECT_THAT(phone.told, ElementsAre("start login"));
    EXPECT_TRUE(NATIVE_CALL(phone, UserTokenLogin, token.c_str(), "{}"));
    // A frame adds to told without clearing it, so "start login" is still in front of the new
    // line.
    phone.Frame();
    EXPECT_THAT(phone.told, ElementsAre("start login", "proxy lobby"));
    EXPECT_EQ(phone.Doc("/game/player/loginid"), "\"mira\"");
}

TEST(Library, RefusesAWrongToken) {
    Phone phone;
    phone.Start();
    NATIVE_CALL(phone, EnterLoginScreen);
    // An empty token is refused by the call itself. A wrong one is accepted at first and fails
    // later with an error line, and then GetErrorResult gives the reason. Entering the login
    // screen again leads out of the error.
    EXPECT_FALSE(NATIVE_CALL(phone, UserTokenLogin, "", "{}"));
    EXPECT_TRUE(NATIVE_CALL(phone, UserTokenLogin, "0123", "{}"));
    EXPECT_EQ(phone.Until("error"), "error Error");
    EXPECT_STREQ(NATIVE_CALL(phone, GetErrorResult), "LoginRefused");
    NATIVE_CALL(phone, EnterLoginScreen);
    EXPECT_EQ(phone.Until("start"), "start login");
}

TEST(Library, ForgetsALoginThatWasGivenUp) {
    Phone phone;
    phone.Start();
    // No frame runs between the two logins, so mira's is still under way when jorunn's begins. The
    // later one has to win.
    for (const char* user : {"mira", "jorunn"}) {
        NATIVE_CALL(phone, EnterLoginScreen);
        EXPECT_TRUE(NATIVE_CALL(phone, UserIdLogin, user, "{}"));
    }
    phone.Command("skip -60");  // setting the clock back must not block the login
    EXPECT_EQ(phone.Until("proxy"), "proxy lobby");
    EXPECT_EQ(phone.Doc("/game/player/loginid"), "\"jorunn\"");
}

TEST(Library, AnswersARequestAndTellsWhatChanged) {
    Phone phone;
    phone.LogIn("mira");
    phone.Listen("/game/player");
    phone.told.clear();
    EXPECT_TRUE(phone.Send("SetPlayerName", R"({"name": "Mira"})"));
    // True means that the request was taken, not that it succeeded: this name is too short, which
    // is told by the result line in the next frame.
    EXPECT_TRUE(phone.Send("SetPlayerName", R"({"name": "M"})"));
    EXPECT_THAT(phone.told, ElementsAre());
    phone.Frame();
    // Changes of the document come before the results, even before those of earlier requests, so
    // the front end already has the new values when it handles an answer.
    EXPECT_THAT(phone.told, ElementsAre(R"(/game/player/name = "Mira")", R"(SetPlayerNameResult {"result":""})",
                                        R"(SetPlayerNameResult {"result":"ERROR_NAME_SHORT"})"));
}

TEST(Library, RefusesWhatItDoesNotKnow) {
    Phone phone;
    phone.LogIn("mira");
    phone.told.clear();
    // Both requests are taken although one has an unknown name and the other broken JSON. Each
    // still gets a result, so that a front end waiting for the answer isn't left hanging.
    EXPECT_TRUE(phone.Send("BuildCastle", "{}"));
    EXPECT_TRUE(phone.Send("SetPlayerName", "[broken"));
    phone.Frame();
    EXPECT_THAT(phone.told,
                ElementsAre(StartsWith("fault BuildCastle"), StartsWith("warning SetPlayerName"),
                            R"(BuildCastleResult {"result":"FAILED"})", R"(SetPlayerNameResult {"result":"FAILED"})"));
}

TEST(Library, GivesANewPlayerWhatHeNeedsToPlay) {
    Phone phone;
    phone.LogIn("mira");
    EXPECT_EQ(phone.Doc("/game/player/cards/0/entity"), "791");  // the hero comes first
    EXPECT_EQ(phone.Doc("/game/player/decks/4/card1"), "0");
    EXPECT_EQ(phone.Doc("/game/player/decks/4/card9"), "8");  // all positions are filled
    EXPECT_EQ(phone.Doc("/game/player/leagueid"), "412");
    phone.Listen("/game/player");
    phone.told.clear();
    phone.Send("EditEmoteDeck", "[ 9002, 9001]");
    phone.Send("EditEmoteDeck", "[ 9005]");  // this emote isn't owned
    phone.Send("EditProfile", R"({"country": "DE", "avatar": "01"})");
    phone.Send("FtueComplete", R"({"name": "FtueBuyHero"})");
    phone.Frame();
    // The changes don't follow the order of the requests: the profile was sent after the emotes
    // but is told first, and avatar precedes country. The refused emote deck leaves no change
    // behind. FtueComplete changes an achievement but gets no result line, so four requests have
    // three results.
    EXPECT_THAT(phone.told,
                ElementsAre(R"(/game/player/profile/avatar = "01")", R"(/game/player/profile/country = "DE")",
                            "/game/player/emotedeck = [9002,9001]",
                            R"(/game/player/achievements/-/FtueBuyHero += {"progress":1})",
                            R"(EditEmoteDeckResult {"result":"Success"})", R"(EditEmoteDeckResult {"result":"FAILED"})",
                            R"(EditProfileResult {"result":"Success"})"));
}

TEST(Library, FindsSwearWords) {
    Phone phone;
    phone.LogIn("mira");
    // Neither capitals nor punctuation hide a swear word, but one that is merely a part of a
    // longer word, as in the name of this town, doesn't count.
    EXPECT_TRUE(NATIVE_CALL(phone, LocalJsonRPC, "IsInBlackList", R"("You IDIOT!")"));
    EXPECT_FALSE(NATIVE_CALL(phone, LocalJsonRPC, "IsInBlackList", R"("Greetings from Scunthorpe")"));
    phone.Send("SetPlayerName", R"({"name":"an idiot"})");
    EXPECT_EQ(phone.Until("SetPlayerName"), R"(SetPlayerNameResult {"result":"ERROR_NAME_FORBIDDEN"})");
}

TEST(Library, FindsThePlayerAgainAtTheNextStart) {
    Phone phone;
    phone.LogIn("mira");
    phone.Send("SetPlayerName", R"({"name": "Mira"})");
    // The new name has to be in the document before it is copied, or the comparison after the
    // restart would prove less.
    phone.Frame();
    const std::string player = phone.Doc("/game/player");
    phone.End();
    phone.LogIn("mira");
    EXPECT_EQ(phone.Doc("/game/player"), player);
}

TEST(Library, LetsTwoPhonesShareAWorld) {
    // This phone is never started and just lends its folder. It is declared first and therefore
    // destroyed last, after the two phones that work inside that folder.
    Phone home;
    const auto world = home.folder / "shared";
    Phone one(world), other(world);
    one.LogIn("mira");
    other.LogIn("mira");
    other.Listen("/game/player");
    one.Send("SetPlayerName", R"({"name": "Mira"})");
    one.Frame();
    EXPECT_EQ(other.Until("/game/player"), R"(/game/player/name = "Mira")");
    other.Send("SetPlayerName", R"({"name": "Jorunn"})");
    other.Frame();
    // The first phone hasn't run a frame since the other one renamed the player. If it wrote back
    // its own older copy of the record, the name would be "Mira" again.
    one.Send("SetTrackingData", "{}");  // writes the record of the same player
    one.Frame();
    EXPECT_EQ(one.Doc("/game/player/name"), "\"Jorunn\"");
}

TEST(Library, SaysWhenThereIsNoWorld) {
    Phone home;
    const auto world = home.folder / "world";
    // A file at the path of the world keeps a folder from being used there. The library still gets
    // to the intro, but it refuses logins and requests.
    std::ofstream(world) << "a file instead of a folder";
    Phone phone(world);
    phone.Start();
    EXPECT_THAT(phone.Until("fault"), HasSubstr("The world can't be used"));
    EXPECT_EQ(phone.Until("start"), "start intro");
    EXPECT_FALSE(NATIVE_CALL(phone, EnterLoginScreen));
    EXPECT_FALSE(phone.Send("SetPlayerName", "{}"));
    EXPECT_FALSE(NATIVE_CALL(phone, UserIdLogin, "mira", "{}"));
    // With the file out of the way, the next login succeeds without a new start of the library.
    std::filesystem::remove(world);
    EXPECT_TRUE(NATIVE_CALL(phone, UserIdLogin, "mira", "{}"));
    EXPECT_EQ(phone.Until("proxy"), "proxy lobby");
}

TEST(Library, ReportsWhenTheServersAreGoneAndBack) {
    const struct {
        const char* command;
        const char* error;
    } cases[] = {
        {"offline", "Disconnect"}, {"maintenance 10", "Unknown"}, {"error VersionMismatch", "VersionMismatch"}};
    for (const auto& [command, error] : cases) {
        SCOPED_TRACE(command);
        Phone phone;
        phone.LogIn("mira");
        // Frames of a second each let the time pass quickly after which a lost line counts as an
        // error.
        phone.Command("step 1");
        EXPECT_TRUE(phone.Command(command));
        EXPECT_EQ(phone.Until("error"), "error Error");
        EXPECT_STREQ(NATIVE_CALL(phone, GetErrorResult), error);
        EXPECT_TRUE(phone.Command("online"));
        EXPECT_TRUE(NATIVE_CALL(phone, EnterLoginScreen));
        EXPECT_TRUE(NATIVE_CALL(phone, UserIdLogin, "mira", "{}"));
        EXPECT_EQ(phone.Until("proxy"), "proxy lobby");
    }
}

TEST(Library, KeepsTheServersTime) {
    Phone phone;
    phone.LogIn("mira");
    DllFrameStats stats{};
    EXPECT_TRUE(phone.Command("skip 3600"));
    EXPECT_TRUE(NATIVE_CALL(phone, GetFrameStats, &stats));
    // The offset is in milliseconds: 3600 s skipped are 3,600,000. The tolerance of 30 s leaves
    // room for the time that the test itself takes.
    EXPECT_NEAR(static_cast<double>(stats.utcOffset), 3'600'000, 30'000);
    EXPECT_TRUE(phone.Command("step 60"));
    // 60 frames of 60 s make another 3600 s, so the offset grows to 7,200,000 ms. It has to
    // survive the end of the library and the next login.
    for (int i = 0; i < 60; i++) phone.Frame();
    phone.End();
    phone.LogIn("mira");
    EXPECT_TRUE(NATIVE_CALL(phone, GetFrameStats, &stats));
    EXPECT_NEAR(static_cast<double>(stats.utcOffset), 7'200'000, 30'000);
    EXPECT_FALSE(phone.Command("skip much"));
    EXPECT_THAT(phone.Until("console"), HasSubstr("not a number"));
}

TEST(Library, ChargesForEveryNameButTheFirst) {
    Phone phone;
    phone.LogIn("mira");
    ASSERT_TRUE(phone.Command(R"(player {"gems": 70})"));
    // The columns are the name, the expected error and the gems left. The first name is free, and
    // so is sending the same one again. Moss costs 50 of the 70 gems, and the 20 that remain don't
    // pay for Reed, so that name is refused and nothing is taken.
    const char* const rows[][3] = {
        {"Mira", "", "70"}, {"Mira", "", "70"}, {"Moss", "", "20"}, {"Reed", "ERROR_NAME_PRICE", "20"}};
    for (const auto& [name, error, gems] : rows) {
        phone.told.clear();
        phone.Send("SetPlayerName", std::string(R"({"name":")") + name + "\"}");
        EXPECT_EQ(phone.Until("SetPlayerName"), std::string(R"(SetPlayerNameResult {"result":")") + error + "\"}");
        EXPECT_EQ(phone.Doc("/game/player/gems"), gems) << name;
    }
    EXPECT_EQ(phone.Doc("/game/player/name"), R"("Moss")");
}

TEST(Library, RefusesNamesThatCannotBeReadAsTheyAre) {
    Phone phone;
    phone.LogIn("mira");
    // Zero width spaces, Hangul fillers and a mark that reverses the direction of writing would
    // make a name invisible or misleading, so they are forbidden. Plain spaces count as an empty
    // name. In the last row, the spaces, the delete character and the no-break space around the
    // name are cut off, and "Mira" is stored.
    const char* const rows[][2] = {{"\u200b\u200b\u200b", "ERROR_NAME_FORBIDDEN"},
                                   {"\u3164\u3164\u3164\u3164", "ERROR_NAME_FORBIDDEN"},
                                   {"Mi\u202era", "ERROR_NAME_FORBIDDEN"},
                                   {"   ", "ERROR_NAME_EMPTY"},
                                   {" \u007f Mira\u00a0 ", ""}};
    for (const auto& [name, error] : rows) {
        phone.Send("SetPlayerName", std::string(R"({"name":")") + name + "\"}");
        EXPECT_EQ(phone.Until("SetPlayerName"), std::string(R"(SetPlayerNameResult {"result":")") + error + "\"}");
    }
    EXPECT_EQ(phone.Doc("/game/player/name"), R"("Mira")");
}

TEST(Library, KeepsTheAccountOfAClansOnlyLeader) {
    Phone phone;
    phone.LogIn("mira");
    EXPECT_FALSE(phone.Command("joins OldPebble"));  // she has no clan yet
    // Once OldPebble and Sir Newt have left the clan, its leadership rests on mira alone, and
    // DeleteMe answers false.
    for (const char* line :
         {"quiet 1", R"(clan "Willow Meadow" Admin)", "as OldPebble LeaveClan", R"(as "Sir Newt" LeaveClan)"})
        ASSERT_TRUE(phone.Command(line)) << line;
    phone.Send("DeleteMe", "");
    EXPECT_EQ(phone.Until("DeleteMe"), R"(DeleteMeResult {"result":false})");
}

TEST(Library, ForgetsADeletedAccount) {
    Phone phone;
    phone.LogIn("mira");
    const std::string player = phone.Doc("/game/player/dbid");
    // The token is fetched while the account still exists. Later it must not open anything,
    // whereas a login by the same id creates a new player with another dbid.
    phone.Command("token mira");
    const std::string token = phone.Until("console ").substr(8);
    phone.Send("DeleteMe", "");
    EXPECT_EQ(phone.Until("DeleteMe"), R"(DeleteMeResult {"result":true})");
    NATIVE_CALL(phone, EnterLoginScreen);
    NATIVE_CALL(phone, UserTokenLogin, token.c_str(), "{}");
    EXPECT_EQ(phone.Until("error"), "error Error");
    NATIVE_CALL(phone, EnterLoginScreen);
    NATIVE_CALL(phone, UserIdLogin, "mira", "{}");
    phone.Until("proxy");
    EXPECT_NE(phone.Doc("/game/player/dbid"), player);
}

TEST(Library, AllocatesNothingWhenNothingHappens) {
    Phone phone;
    phone.LogIn("mira");
    // Gives the library a frame to finish what the login left over, before the counting begins.
    phone.Frame();
    const std::size_t before = Allocations();
    for (int i = 0; i < 100; i++) phone.Frame();
    EXPECT_EQ(Allocations(), before);
    phone.Send("EditEmoteDeck", "[]");
    phone.Frame();
    EXPECT_GT(Allocations(), before);  // allocations inside the library are counted, too
}

TEST(Library, RequestsTakeTheirLatencyOfTheGamesTimeAndCanBeRefused) {
    Phone phone;
    phone.LogIn("mira");
    const auto framesToAnswer = [&](const std::string& name) {
        phone.told.clear();
        phone.Send("SetPlayerName", R"({"name":")" + name + "\"}");
        int frames = 0;
        // Counts the frames until something is told, and gives up at 100 so that a lost answer
        // fails the test instead of blocking it.
        for (; phone.told.empty() && frames < 100; frames++) {
            // 1/64 is exact in binary, so 32 frames add up to precisely 0.5 s. With a step such as
            // 0.1, rounding could shift the answer by a frame.
            NATIVE_CALL(phone, AppPassTime, 1.0 / 64);
            phone.Frame();
        }
        return frames;
    };
    NATIVE_CALL(phone, AppPassTime, 0.0);
    ASSERT_TRUE(phone.Command("latency 0.5"));
    ASSERT_TRUE(phone.Command("refuse SetPlayerName"));
    // A refused request takes its latency like any other, and the name stays as it was.
    EXPECT_EQ(framesToAnswer("Jorunn"), 32);
    EXPECT_EQ(phone.told.back(), R"(SetPlayerNameResult {"result":"FAILED"})");
    EXPECT_NE(phone.Doc("/game/player/name"), R"("Jorunn")");

    ASSERT_TRUE(phone.Command("online"));
    ASSERT_TRUE(phone.Command("latency 0"));
    // Without latency the answer still needs one frame, because reports are sent in frames. The
    // earlier "online" has also lifted the refusal.
    EXPECT_EQ(framesToAnswer("Jorunn"), 1);
    EXPECT_EQ(phone.Doc("/game/player/name"), R"("Jorunn")");
    EXPECT_FALSE(phone.Command("refuse SetPlayerNaem"));
}

TEST(Library, ARequestUnderWayIsNotDoneForTheNextPlayer) {
    Phone phone;
    phone.LogIn("mira");
    NATIVE_CALL(phone, AppPassTime, 0.0);
    ASSERT_TRUE(phone.Command("latency 3"));
    phone.Send("SetPlayerName", R"({"name":"Jorunn"})");
    ASSERT_TRUE(phone.Command("error KICKED"));
    ASSERT_TRUE(NATIVE_CALL(phone, EnterLoginScreen));
    ASSERT_TRUE(NATIVE_CALL(phone, UserIdLogin, "odo", "{}"));
    ASSERT_EQ(phone.Until("proxy lobby"), "proxy lobby");
    // These 4 s exceed the latency of 3 s, so mira's request would be due by now. It must not
    // rename odo, who has logged in meanwhile.
    NATIVE_CALL(phone, AppPassTime, 4.0);
    phone.Frame();
    EXPECT_NE(phone.Doc("/game/player/name"), R"("Jorunn")");
}
