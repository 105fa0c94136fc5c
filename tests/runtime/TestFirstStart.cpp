/*
 * Follows a device without preferences from the intro through the consent and the tutorial to the
 * lobby, and checks the ways in which this can go wrong. Tests compare the states that the game
 * entered with the entries in services.log, where nothing may appear before the consent. End and
 * Start play a restart on the same files, so a test can damage a file in between.
 */
#include <gmock/gmock.h>

#include "Corvane.Runtime/foundation/DeviceKeys.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Engine/Platform.h"
#include "Tovrenn.Interop/BuildSettings.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Runtime/account/PrivacyPresenter.h"
#include "Tovrenn.Runtime/ui/popups/LoadingScreen.h"
#include "Tovrenn.Runtime/ui/popups/QueryPresenter.h"
#include "base/Files.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

using testing::HasSubstr;

// A test that can change the device's preferences before the intro reads them.
class FirstStart : public Journey {
protected:
    FirstStart() { Preferences::DeleteAll(); }

    void AcceptAndSkipTheTutorial() {
        // The consent has to come first, because the question about the tutorial follows it.
        Tap(&PopupPrivacy::acceptBtn);
        Tap(&PopupQueryMessage::yesButton);
    }

    static std::string Recorded() { return ReadFile("services.log").value_or(""); }
};

TEST_F(FirstStart, AsksForBothConsentsAndRecordsNothingBefore) {
    // One consent given earlier isn't enough: the popup still appears.
    DeviceKeys::PrivacyPolicy.Set(1);
    std::string opened;
    Platform::Actions().openUrl = [&](const std::string& url) { opened += url + " "; };
    Tap(&PopupPrivacy::privacyBtn);
    Tap(&PopupPrivacy::tosBtn);
    // None of these may reach the platform: another scheme, a missing host or a leading hyphen.
    // The text in opened therefore holds just the two pages behind the buttons.
    for (const char* other : {"file:///etc/passwd", "https", "https://", "http:///x", "-https://a"})
        System::OpenURL(other);
    EXPECT_EQ(opened, std::string(BuildSettings::PrivacyUrl) + " " + BuildSettings::TermsUrl + " ");
    // Loading stands at one half while the game waits for the answer.
    EXPECT_EQ(Scenes::FindComponent<LoadingScreen>()->Progression(), 0.5f);
    EXPECT_EQ(Recorded(), "");

    AcceptAndSkipTheTutorial();
    ASSERT_TRUE(Reach("lobby"));
    EXPECT_EQ(states, "intro tutorial login lobby ");
    for (const char* entry : {"LOGIN_ANONYMOUS", "login_new", "LOGIN_FIREBASE_GETTOKEN", "LOGIN_USERLOGIN"})
        EXPECT_THAT(Recorded(), HasSubstr(entry));

    // A player who is signed in skips the tutorial.
    End();
    Preferences::Reset();
    states.clear();
    Start();
    ASSERT_TRUE(Reach("lobby"));
    EXPECT_EQ(states, "intro login lobby ");
}

TEST_F(FirstStart, APlayerWithAnUnreadableIdentityIsTold) {
    End();
    // The text breaks off inside a string, so it can't be parsed as JSON.
    WriteFile("identity.json", R"({"id": "cut sh)");
    Start();
    EXPECT_EQ(Message(), Text("identity_lost"));
    EXPECT_TRUE(Opens<PopupPrivacy>());
}

TEST_F(FirstStart, NoErrorLeadsPastTheConsent) {
    ASSERT_TRUE(Opens<PopupPrivacy>());
    // Logging in before the consent fails, and the way on from the error leads through the intro
    // to the same popup again.
    LoginManager::AuthenticateWithFirebase();
    EXPECT_EQ(Message(), Text("RELOAD"));
    ASSERT_TRUE(Opens<PopupPrivacy>());
    AcceptAndSkipTheTutorial();
    ASSERT_TRUE(Reach("lobby"));
    EXPECT_EQ(states, "intro Error intro tutorial login lobby ");
}

TEST_F(FirstStart, InADamagedWorldThePlayerIsNotLeftWaiting) {
    End();
    // 4096 letters can't be read as a database. The login has to end with a message and a log
    // entry instead of waiting on.
    WriteFile("Data/world/world.db", std::string(4096, 'x'));
    Start();
    AcceptAndSkipTheTutorial();
    EXPECT_EQ(Message(), Text("FIREBASE_EXCEPTION_1"));
    EXPECT_THAT(Recorded(), HasSubstr("login_error"));
}

}  // namespace
}  // namespace Korrund
