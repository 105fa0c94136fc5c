/*
 * Drives the whole game, from the start through login, lobby and match to errors and back, against
 * the real library and the files in the working directory. Journey notes the entered states in
 * states, and its observer writes into observed. Answers arrive while frames run, so Reach, Opens
 * and FramesUntil run frames until something holds or they give up. Console commands bring about
 * errors and the end of a match. The last state test replaces the application with one built from
 * its own parts.
 */
#include <gtest/gtest.h>

#include <sstream>

#include "Corvane.Social.Runtime/SocialPlatformManager.h"
#include "Engine/Engine.h"
#include "Engine/Platform.h"
#include "Engine/Preferences.h"
#include "Engine/Scenes.h"
#include "FirebaseWrapper.Runtime/AuthManager.h"
#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/JsonDoc.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Match/model/MatchResultData.h"
#include "Tovrenn.Runtime/account/social/IdentityChooser.h"
#include "Tovrenn.Runtime/app/PlayerSession.h"
#include "Tovrenn.Runtime/app/states/ErrorState.h"
#include "Tovrenn.Runtime/app/states/LoginState.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/MatchAnalytics.h"
#include "Tovrenn.Runtime/core/PlayerPrefsManager.h"
#include "Tovrenn.Runtime/core/PluginManager.h"
#include "base/DebugLogger.h"
#include "base/Error.h"
#include "base/Files.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

TEST_F(Journey, FromTheStartToTheLobbyAndBack) {
    ASSERT_TRUE(Reach("lobby"));
    EXPECT_EQ(states, "intro login lobby ");
    ASSERT_TRUE(PluginManager::IsPlayerLoggedIn());
    // Kept for the comparison after the restart at the end of this test.
    const std::string id = Player().dbid;
    EXPECT_FALSE(id.empty());
    EXPECT_FALSE(Player().cards.empty());
    EXPECT_EQ(PluginManager::GetUserId(), Player().loginid);

    // A request gets a response, and its change of the document reaches an observer.
    const Subscription observer =
        JsonDoc::Observe("/game/player/name", this, &Journey::OnName, EModificationType::Modified);
    std::string answer;
    ASSERT_TRUE(RPCManager::SendRPC("SetPlayerName", Params{{"name", "Jorunn"}},
                                    [&](const std::string& json) { answer = json; }));
    // Waits for both, since the response and the notice of the changed document take different
    // ways to the test.
    EXPECT_TRUE(FramesUntil([&] { return !answer.empty() && !observed.empty(); })) << answer;
    EXPECT_EQ(observed, "name=Jorunn");
    EXPECT_EQ(Player().name, "Jorunn");

    // An error ends the session. The login leads back into the game.
    states.clear();
    DllUtil::ExecDevConsoleCmd("error KICKED");
    ASSERT_TRUE(Reach("Error"));
    EXPECT_FALSE(PluginManager::IsPlayerLoggedIn());
    EXPECT_FALSE(PluginManager::Instance()->CurrentSession());
    // After KICKED the game doesn't log in by itself, so the test does what the player would do.
    LoginManager::EnterLoginScreen();
    ASSERT_TRUE(Reach("lobby"));
    EXPECT_EQ(states, "Error login lobby ");

    // Restarting with the same data continues with the same player.
    End();
    // The player's identity is in the files, which End leaves in place.
    Start();
    ASSERT_TRUE(Reach("lobby"));
    EXPECT_EQ(Player().dbid, id);
    EXPECT_EQ(Player().name, "Jorunn");
}

TEST_F(Journey, WithoutServicesTheGameSaysSoAndEnds) {
    End();
    // The fact has to be changed between End and Start, because the game looks at it when it
    // starts.
    Platform::Facts().hasServices = false;
    Start();
    ASSERT_TRUE(Opens<PopupMessage>());
    // The game doesn't quit while the message is open, as the player could not read it otherwise.
    // It asks to quit after Message has dealt with it.
    EXPECT_FALSE(Engine::QuitRequested());
    EXPECT_EQ(Message(), "Please update your phone’s system services.");
    EXPECT_TRUE(FramesUntil(Engine::QuitRequested));
}

TEST_F(Journey, AConnectionLostDuringAPauseIsNotReported) {
    ASSERT_TRUE(Reach("lobby"));
    Engine::Pause(true);
    // The error arrives while the game is paused. After the pause the game passes through Error
    // and logs in again on its own.
    DllUtil::ExecDevConsoleCmd("error Disconnect");
    Engine::Pause(false);
    ASSERT_TRUE(Reach("Error") && Reach("lobby"));  // no message needs to be closed here
    EXPECT_EQ(states, "intro login lobby Error login lobby ");

    Engine::Pause(true);
    // A pause excuses just a lost connection. After KICKED the game stays in Error, so waiting for
    // the lobby must fail.
    DllUtil::ExecDevConsoleCmd("error KICKED");
    Engine::Pause(false);
    ASSERT_TRUE(Reach("Error"));
    EXPECT_FALSE(Reach("lobby"));
}

TEST_F(Journey, TheIdentityDecidesWhoPlays) {
    ASSERT_TRUE(Reach("lobby"));
    const std::string first = AuthManager::UserID();
    EXPECT_EQ(first, Player().loginid);

    std::string told;
    // Callbacks append to told instead of replacing it. If both ran for one request, the joined
    // text would not match what tells expects.
    const auto succeeded = [&] { told += "signed in"; };
    const auto failed = [&](const Error& error) { told += error.what(); };
    const auto tells = [&](const std::string& expected) {
        const bool answered = FramesUntil([&] { return !told.empty(); });
        // Empties told after an answer, so that the next request starts from an empty text.
        return answered && std::exchange(told, {}) == expected;
    };
    AuthManager::SignInWithCustomToken("nobody's", succeeded, failed);
    EXPECT_TRUE(tells("UNKNOWN_TOKEN"));
    const auto token = std::make_shared<CancellationToken>();
    // The token is cancelled before a frame runs, so the answer can't have come yet. The caller
    // must hear of the cancelling even if the servers then accept the sign-in.
    AuthManager::SignInAnomymously(succeeded, failed, token);
    token->Cancel();
    EXPECT_TRUE(tells("Cancelled")) << "who gave up isn't told of a success";
    // Drops what is left of the cancelled request before the next step.
    RPCManager::ClearAllQueues();

    AuthManager::SignOut();
    EXPECT_EQ(AuthManager::UserID(), "");
    AuthManager::GetToken([&](const std::string&) { succeeded(); }, failed, true);
    EXPECT_TRUE(tells("Nobody is signed in"));
    std::filesystem::create_directory("identity.json");  // a folder of this name makes writing the file impossible
    AuthManager::SignInAnomymously(succeeded, failed);
    EXPECT_TRUE(tells("identity.json: can't be replaced: Is a directory"));
    // The folder has to go again, because the sign-ins that follow need to write the file.
    std::filesystem::remove("identity.json");
    AuthManager::SignInAnomymously(succeeded, failed);
    RPCManager::ClearAllQueues();  // a new login does this: the response has no receiver
    EXPECT_TRUE(tells("Cancelled"));
    AuthManager::SignInAnomymously(succeeded, failed);
    EXPECT_TRUE(tells("signed in"));
    // Signing in after SignOut makes a new user and doesn't bring the first one back.
    EXPECT_NE(AuthManager::UserID(), first);

    // A user who was deleted is signed out; otherwise every later login would be refused.
    LoginManager::EnterLoginScreen();
    ASSERT_TRUE(Reach("login") && Reach("lobby"));
    EXPECT_EQ(AuthManager::UserID(), Player().loginid);
    // The client still holds its user after this call. The next request for a token is refused,
    // and that refusal signs the user out, so UserID is empty at the end.
    RPCManager::SendRPC("DeleteMe", "{}", [&](const std::string&) { told = "deleted"; });
    EXPECT_TRUE(tells("deleted"));
    AuthManager::GetToken([&](const std::string&) { succeeded(); }, failed, true);
    EXPECT_TRUE(tells("UNKNOWN_TOKEN"));
    EXPECT_EQ(AuthManager::UserID(), "");
}

TEST_F(Journey, ATestIdentitySignsInCancelsOrFails) {
    ASSERT_TRUE(Reach("lobby"));
    ISocialPlatform& client = *SocialPlatformManager::GetClient("google");
    std::string& told = observed;  // must outlive the test, because the last callback comes later
    // Starts a login and tells whether the popup with the identities opened. The outcome comes
    // later through told.
    const auto ask = [&] {
        client.Login([&] { told = "signed in"; }, [&](const std::string& word) { told = word; }, false);
        return Opens<PopupIdentities>();
    };
    const auto tells = [&](const std::string& expected) {
        return FramesUntil([&] { return !told.empty(); }) && std::exchange(told, {}) == expected;
    };
    ASSERT_TRUE(ask());
    Shown<PopupIdentities>()->Back();
    EXPECT_TRUE(tells("CANCELLED"));
    // Runs as the failure callback and starts another login from there, while the first one is
    // just ending.
    const auto askAgain = [&](const std::string&) {
        client.Login(
            {}, [&](const std::string& word) { told = word; }, false);
    };
    client.Login({}, askAgain, false);
    Tap(&PopupIdentities::failButton);
    // Waits until the first popup is gone. Otherwise Opens could find it and take it for the
    // second one.
    ASSERT_TRUE(FramesUntil([] { return !Shown<PopupIdentities>(); }) && Opens<PopupIdentities>());
    Shown<PopupIdentities>()->Back();
    EXPECT_TRUE(tells("CANCELLED")) << "who hears of a failure may ask again at once";
    ASSERT_TRUE(ask());
    Tap(&PopupIdentities::failButton);
    EXPECT_TRUE(tells("FAILURE"));
    ASSERT_TRUE(ask());
    Tap(&PopupIdentities::alder);
    EXPECT_TRUE(tells("signed in"));
    // The token names the platform and the chosen identity.
    client.GetToken([&](const std::string& token) { told = token; }, {});
    EXPECT_TRUE(tells("token-google-alder"));
    EXPECT_TRUE(ask()) << "the game may end while the player is being asked";
}

// The names of the events in services.log, without times and parameters.
std::string RecordedEvents() {
    // A missing log counts as one without events.
    std::istringstream log(ReadFile("services.log").value_or(""));
    std::string events, date, time, service, name;
    for (std::string line; std::getline(log, line);) {
        std::istringstream(line) >> date >> time >> service >> name;
        // The log also holds entries of other services, such as the login, which are left out
        // here.
        if (service == "analytics") events += name + " ";
    }
    return events;
}

TEST_F(Journey, ThroughAMatch) {
    ASSERT_TRUE(Reach("lobby"));
    // Must be declared before the subscription. Locals are destroyed in reverse order, so the
    // callback has its string for as long as it is connected.
    std::string moments;
    const Subscription listening = PluginManager::OnMatchMoment().Connect(
        [&](EMatchMoment moment) { moments += std::string(EnumName(moment)) + " "; });
    // Asks for the state of the library, which can differ from the game's: it is in requestmatch
    // while the game still shows the lobby.
    const auto reported = [&](const char* state) {
        return FramesUntil([&] { return PluginManager::DllState() == state; });
    };
    states.clear();
    DllUtil::ExecDevConsoleCmd("step 0.5");

    RPCManager::SendRPC("RequestTraining", "{}");
    ASSERT_TRUE(reported("requestmatch"));
    // Leaving here cancels the request, which appears below as the moment Cancel.
    EXPECT_TRUE(PluginManager::GoToLobbyClean());
    ASSERT_TRUE(reported("lobby"));
    EXPECT_EQ(states, "") << "the wait for a match is spent in the lobby";

    PluginManager::Instance()->CurrentSession()->playerManager()->PlayRankedMatch();
    ASSERT_TRUE(reported("match"));
    PlayerPrefsManager& preferences = *PluginManager::Instance()->CurrentSession()->prefsManager();
    // The match counts from its beginning, not from its result.
    EXPECT_EQ(preferences.MatchPlayedSinceLastAd(), 1);
    Engine::Pause(true);
    // A pause writes the preferences to the player's file, since a paused game may not get another
    // chance to save.
    EXPECT_NE(ReadFile("players/" + Player().dbid + ".json")->find("\"matchPlayedSinceLastAd\":1"), std::string::npos);
    Engine::Pause(false);
    // Ends the match by taking the health of a hero.
    DllUtil::ExecDevConsoleCmd("match health 0 hero 0");
    ASSERT_TRUE(reported("matchresult"));
    EXPECT_TRUE(PluginManager::GoToLobbyClean());
    ASSERT_TRUE(reported("lobby"));
    EXPECT_EQ(states, "match lobby ");
    EXPECT_EQ(moments, "Request Cancel Request Play Result ");
    // Found as one unbroken run, so no other analytics event may come between these.
    const char* expected = "match_request match_cancel match_request match_play match_result ";
    EXPECT_NE(RecordedEvents().find(expected), std::string::npos) << RecordedEvents();
}

TEST_F(Journey, TheServersGetTheTrackingDataInTheirFormat) {
    Platform::Facts().osVersion = "13";
    Platform::Facts().language = "fr";
    Platform::Facts().country = "FR";
    // The quote in the id has to be escaped, or it would end the JSON string too early. The whole
    // text is compared, including the order of the fields and the spaces.
    Platform::Facts().advertisingId = "a\"d";
    EXPECT_EQ(LoginState().GetTrackingParameters("ann"),
              R"({ "customer_user_id": "ann", "platform": "android", "os": "13", "locale": "fr", "country": "FR", )"
              R"("ip": "0.0.0.0", "advertising_id": "a\"d"})");
}

TEST(MatchAnalytics, CountsTheTowersThatEachSideDestroyed) {
    MatchResultData::Player player, opponent;
    player.isHuman = true;
    player.towers = 2, opponent.towers = 1;
    // Returns the parameters up to hero_xp, which are the ones about towers.
    const auto told = [](std::vector<MatchResultData::Player> players, bool knockOut) {
        MatchResultData result;
        result.players = std::move(players);
        result.koWin = knockOut;
        Params parameters;
        MatchAnalytics::AddMatchResultParameters(parameters, result);
        const std::string json = ToJson(parameters);
        return json.substr(0, json.find("\"hero_xp\""));
    };
    // The field towers holds what a side has left of three, so a side's result is 3 minus the
    // other side's towers: the player gets 3 - 1 = 2 and the opponent 3 - 2 = 1. The order of the
    // output follows the order of the players.
    EXPECT_EQ(told({opponent, player}, false), R"({"result_player": 2, "result_opponant": 1, )");
    EXPECT_EQ(told({player}, false), R"({"result_opponant": 1, )");
    // A knock-out gives the player 3, even without an entry for the opponent.
    EXPECT_EQ(told({player}, true), R"({"result_opponant": 1, "result_player": 3, )");
    // With three players there is no single other side, so nothing is written.
    EXPECT_EQ(told({player, opponent, opponent}, true), "{");
}

// The number makes a separate type of each state, although the four differ just in their names.
template <int>
class QuietState : public PluginState {
public:
    using PluginState::PluginState;
};

// Stays an ErrorState, so it still receives the error, but shows nothing and doesn't lead on to
// another state.
class QuietError : public ErrorState {
public:
    void Begin() override {}
    void Update(float) override {}
    void End() override {}
};

TEST_F(Journey, NobodyEntersTheLobbyWithoutACompleteSession) {
    // Removes the application that the fixture started, so that the one built below is the only
    // one.
    Engine::Reset();
    const auto error = std::make_shared<QuietError>();
    PluginManager::Parts parts;
    parts.states = {std::make_shared<QuietState<0>>("configuration"), std::make_shared<QuietState<1>>("intro"),
                    std::make_shared<QuietState<2>>("login"), std::make_shared<QuietState<3>>("lobby"), error};
    // Stands for a session that can't be completed. The login itself succeeds, and the error
    // arises when the session is made after it.
    parts.session = [](SceneObject&) -> ISession& { throw Error("FAILED_LINK_PLAYERDOC"); };
    Scenes::Persistent().AddObject("application").Add<PluginManager>(parts).InitializeDll();
    ASSERT_TRUE(Reach("intro"));
    EXPECT_TRUE(LoginManager::EnterLoginScreen());
    ASSERT_TRUE(Reach("login"));
    EXPECT_TRUE(LoginManager::UserIdLogin("Mira", "{}"));
    ASSERT_TRUE(Reach("Error"));
    // The text of the exception has to arrive in the error state unchanged.
    EXPECT_EQ(error->Error, "FAILED_LINK_PLAYERDOC");
    EXPECT_EQ(states, "intro login Error ");
    EXPECT_FALSE(PluginManager::IsPlayerLoggedIn());
}

TEST_F(Journey, AnInvalidFileNameTouchesNoFile) {
    ASSERT_TRUE(Reach("lobby"));
    std::filesystem::create_directories("players/p1/inside");
    std::filesystem::create_directories("players/other");
    // As parts of a path, these would name the folder of all players, the one above it, and the
    // folder of another player.
    PluginManager::DeleteAccount("");
    PluginManager::DeleteAccount("..");
    PluginManager::DeleteAccount("p1/../other");
    EXPECT_TRUE(std::filesystem::exists("players/other"));
    // A plain name is accepted, and its folder goes with everything in it.
    PluginManager::DeleteAccount("p1");
    EXPECT_FALSE(std::filesystem::exists("players/p1"));
    EXPECT_EQ(PluginManager::MachineState(), "Error");

    const std::string preferences = "players/" + Player().dbid + ".json";
    EXPECT_TRUE(std::filesystem::exists(preferences));
    PluginManager::DeleteAccount(Player().dbid);
    // Waits for the end of the session, because that is the last moment at which the file could
    // come back.
    EXPECT_TRUE(FramesUntil([] { return !PluginManager::Instance()->CurrentSession(); }));
    EXPECT_FALSE(std::filesystem::exists(preferences)) << "the end of the session must not write it again";
}

}  // namespace
}  // namespace Korrund
