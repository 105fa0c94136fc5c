#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "tests/clientdll/Phone.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

TEST(Library, LeadsFromTheStartToTheLobby) {
    Phone phone;
    phone.Start();
    EXPECT_THAT(phone.told, ElementsAre());  // only inside AppTrigger
    phone.Frame();
    EXPECT_THAT(phone.told, ElementsAre("start intro"));
    EXPECT_FALSE(NATIVE_CALL(phone, UserIdLogin, "mira", "{}"));  // not in the login state

    ASSERT_TRUE(phone.Command("token mira"));
    const std::string token = phone.Until("console ").substr(8);
    EXPECT_TRUE(NATIVE_CALL(phone, EnterLoginScreen));
    phone.Frame();
    EXPECT_THAT(phone.told, ElementsAre("start login"));
    EXPECT_TRUE(NATIVE_CALL(phone, UserTokenLogin, token.c_str(), "{}"));
    phone.Frame();
    EXPECT_THAT(phone.told, ElementsAre("start login", "proxy lobby"));
    EXPECT_EQ(phone.Doc("/game/player/loginid"), "\"mira\"");
}

TEST(Library, RefusesAWrongToken) {
    Phone phone;
    phone.Start();
    NATIVE_CALL(phone, EnterLoginScreen);
    EXPECT_FALSE(NATIVE_CALL(phone, UserTokenLogin, "", "{}"));
    EXPECT_TRUE(NATIVE_CALL(phone, UserTokenLogin, "0123", "{}"));
    EXPECT_EQ(phone.Until("error"), "error Error");
    EXPECT_STREQ(NATIVE_CALL(phone, GetErrorResult), "LoginRefused");
    NATIVE_CALL(phone, EnterLoginScreen);
    EXPECT_EQ(phone.Until("start"), "start login");
}

TEST(Library, AnswersARequestAndTellsWhatChanged) {
    Phone phone;
    phone.LogIn("mira");
    phone.Listen("/game/player");
    phone.told.clear();
    EXPECT_TRUE(phone.Send("SetPlayerName", R"({"name": "Mira"})"));
    EXPECT_TRUE(phone.Send("SetPlayerName", R"({"name": "M"})"));
    EXPECT_THAT(phone.told, ElementsAre());
    phone.Frame();
    EXPECT_THAT(phone.told,
                ElementsAre(R"(SetPlayerNameResult {"result":""})",
                            R"(SetPlayerNameResult {"result":"ERROR_NAME_SHORT"})", R"(/game/player/name = "Mira")"));
}

TEST(Library, RefusesWhatItDoesNotKnow) {
    Phone phone;
    phone.LogIn("mira");
    phone.told.clear();
    EXPECT_TRUE(phone.Send("BuildCastle", "{}"));
    EXPECT_TRUE(phone.Send("SetPlayerName", "[broken"));
    phone.Frame();
    EXPECT_THAT(phone.told,
                ElementsAre(StartsWith("warning BuildCastle"), R"(BuildCastleResult {"result":"FAILED"})",
                            StartsWith("warning SetPlayerName"), R"(SetPlayerNameResult {"result":"FAILED"})"));
}

TEST(Library, FindsThePlayerAgainAtTheNextStart) {
    Phone phone;
    phone.LogIn("mira");
    phone.Send("SetPlayerName", R"({"name": "Mira"})");
    phone.Frame();
    const std::string player = phone.Doc("/game/player");
    phone.End();
    phone.LogIn("mira");
    EXPECT_EQ(phone.Doc("/game/player"), player);
}
