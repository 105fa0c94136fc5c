/*
 * Checks the managers of a session through what their callbacks and listeners report. World
 * changes the player's data by console commands and runs a frame, so the listeners have heard of
 * it when it returns. After HoldRequests the requests stay unanswered, and Answer or
 * OnReciveJsonRPC plays the servers' part. Most results are collected as text in heard, whose
 * order shows which callback ran first. The last test puts its own HTTP server in front of the
 * ranking service.
 */
#include <gmock/gmock.h>
#include <httplib.h>

#include <mutex>

#include "Corvane.Runtime/foundation/CoroutineHolder.h"
#include "Corvane.Runtime/foundation/System.h"
#include "Engine/Platform.h"
#include "Tovrenn.Contract/Country.h"
#include "Tovrenn.Contract/RewardResult.h"
#include "Tovrenn.Contract/Rpc.h"
#include "Tovrenn.Interop/DllUtil.h"
#include "Tovrenn.Interop/LoginManager.h"
#include "Tovrenn.Interop/RPCManager.h"
#include "Tovrenn.Runtime/core/ICardManager.h"
#include "Tovrenn.Runtime/core/ILeaderboardManager.h"
#include "Tovrenn.Runtime/core/IMailManager.h"
#include "Tovrenn.Runtime/core/IPlayerManager.h"
#include "Tovrenn.Runtime/core/IQuestManager.h"
#include "Tovrenn.Runtime/core/IRewardManager.h"
#include "Tovrenn.Runtime/core/MetaCards.h"
#include "Tovrenn.Runtime/core/MetaData.h"
#include "Tovrenn.Runtime/core/RequestedMatchType.h"
#include "Tovrenn.Runtime/core/ServiceUrls.h"
#include "Tovrenn.Runtime/lobby/managers/LinkRequests.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Error.h"
#include "base/Files.h"
#include "tests/StopServer.h"
#include "tests/runtime/Journey.h"

namespace Korrund {
namespace {

using testing::ElementsAre, testing::HasSubstr;

// A session with the real library, without any screens that react to changes.
class LobbyManagers : public Journey {
protected:
    void SetUp() override {
        // The session has to exist before the screens are put away, since it is made on the way to
        // the lobby.
        ASSERT_TRUE(Reach("lobby"));
        PluginManager::TestState();
    }
    static IPlayerManager& Me() { return *Session().playerManager(); }
    static IRewardManager& Rewards() { return *Session().rewardManager(); }

    static void World(const std::string& command) {
        ASSERT_TRUE(DllUtil::ExecDevConsoleCmd(command)) << command;
        Engine::Frame(0.02f);
    }
    // After this call, the test responds instead of the servers.
    static void HoldRequests() { World("latency 100000"); }
    // Responds to the waiting request of that name, and returns the request's body.
    static std::string Answer(const std::string& request, const std::string& json) {
        // Stays as it is if no request of this name is waiting, so a comparison with the expected
        // body fails with a readable text.
        std::string body = "none waits";
        const auto watching = RPCManager::onRPCWait().Connect([&](const RPCRequest& waiting) { body = waiting.data; });
        // Sent just to learn about the first request: while one of the same name is open,
        // onRPCWait reports the one that is waiting. The answer on the next line then goes to that
        // one.
        RPCManager::SendRPC(request, "", [](const std::string&) {});
        RPCManager::OnReciveJsonRPC(ResultNameOf(request), json);
        return body;
    }
    static void OpenLink(const std::string& query) {
        Platform::OpenLink("mirevale://open?deep_link_value=" + query);
        Engine::Frame(0.02f);
    }
    static std::string Analytics() { return ReadFile("services.log").value_or(""); }

    auto NoteText() {
        return [this](const std::string& text) { heard.push_back(text); };
    }
    auto NoteReward() {
        // Notes the id of the reward, or "nothing" when the request ended without one.
        return [this](const std::optional<RewardResult>& reward) {
            heard.push_back(reward ? "bundle " + std::to_string(reward->id) : "nothing");
        };
    }

    std::vector<std::string> heard;
    // Declared after heard and so destroyed before it, which ends the subscriptions while their
    // callbacks can still write.
    Subscriptions listening;
};

TEST_F(LobbyManagers, FollowWhatThePlayerIsGiven) {
    ICardManager& cards = *Session().cardManager();
    const std::uint32_t gold = Me().GetPlayerData()->gold;
    // Notes the difference to the gold at the start, so the test doesn't depend on the player's
    // first amount.
    listening += Me().ListenPlayerChanges([&] { heard.push_back(std::to_string(Me().GetPlayerData()->gold - gold)); });
    World("give Gold 70");
    EXPECT_THAT(heard, ElementsAre("70"));

    // The notice of a new card contains its index, and the card must be in the collection by then.
    const auto owned = static_cast<std::uint32_t>(cards.GetCardsData()->cards.size());
    // Picks a card the player doesn't have yet. The starting collection must lack at least one.
    const EntityId card =
        *std::ranges::find_if(StaticDataManager::Cards(), [&](EntityId id) { return !cards.GetCardData(id); });
    heard.clear();
    listening += cards.ListenCardChanges([&](const std::string& path, const std::string&) {
        // Noted just when the card can already be looked up, which tests the order of storing and
        // telling.
        if (cards.GetCardData(card)) heard.push_back(path);
    });
    World("give " + std::to_string(card));
    // The gold listener is still connected and may write to heard as well, so other entries are
    // allowed.
    EXPECT_THAT(heard, testing::Contains("/game/player/cards/" + std::to_string(owned)));
    EXPECT_FALSE(cards.IsCardInActiveDeck(card));
    const MetaCard hero = cards.GetActiveDeck().at(0);
    EXPECT_EQ(hero.type, CardType::Hero);
    EXPECT_TRUE(cards.IsCardInActiveDeck(hero.staticId));

    // The deck names its hero by slot, not by static id, and skin1 belongs to card1.
    World(R"(player {"decks": [{"card1": )" + std::to_string(hero.slot) + R"(, "skin1": 3}], "herotoken": 4})");
    EXPECT_EQ(cards.GetActiveSkin(hero.staticId), 3u);
    EXPECT_TRUE(cards.IsCardActiveSkin(card, ICardManager::NoSkin));
    EXPECT_EQ(Me().GetPlayerData()->heroTokens, 4u);
}

TEST_F(LobbyManagers, ASeasonCountsItsOwnMedalsAndItsRewardIsToldOnce) {
    int changes = 0;
    listening += Session().leaderboardManager()->ListenSeasonChange([&] { changes++; });
    // Several fields change at once, but the listener must be called a single time. The medals are
    // then those of the season record.
    World(R"(player {"season": 5000, "seasons": {"medals": 1200, "league": 0, "season": 4, "matches": 1}})");
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(Me().GetPlayerData()->medals, 1200u);
    EXPECT_TRUE(Me().IsSeasonOver());
    ASSERT_FALSE(Me().GetSeasonData());  // the season's league is unknown

    HoldRequests();
    // An accepted request tells the first of its items. A refusal and broken JSON both end as
    // "nothing", so the caller isn't left waiting.
    for (const char* answer : {R"({"result":true,"items":[{"id":7},{"id":8}]})", R"({"result":false})", "{"}) {
        Me().ConsumeSeason(NoteReward());
        Answer("ConsumeSeason", answer);
    }
    EXPECT_THAT(heard, ElementsAre("bundle 7", "nothing", "nothing"));
}

TEST_F(LobbyManagers, AHerosBoughtLevelTellsItsFirstRewardAndItsPrice) {
    ICardManager& cards = *Session().cardManager();
    const EntityId hero = cards.GetActiveDeck().at(0).staticId;
    // Leaves the hero short of level 1 by the XP of one gem plus 1. The price is rounded up to
    // whole gems: if a gem gave 10 XP, 11 would be missing and cost 2.
    World("mastery " + std::to_string(hero) + " 0 " +
          std::to_string(StaticDataManager::GetRequieredXpForMasterLevel(1) - StaticDataManager::GetXpPerGems() - 1));
    HoldRequests();
    for (const char* answer : {R"({"result":false})", R"({"result":true,"items":[{"id":7},{"id":8}]})"}) {
        // Checked before each answer, so the second round shows that the refusal was not logged as
        // a purchase.
        EXPECT_THAT(Analytics(), testing::Not(HasSubstr("herolevel_")));
        cards.UpgradeHeroLevel(hero, true, [&](bool, const auto& reward) { NoteReward()(reward); });
        Answer("IncMasteryLevel", answer);
    }
    EXPECT_THAT(heard, ElementsAre("nothing", "bundle 7"));
    EXPECT_THAT(Analytics(), testing::ContainsRegex(R"(herolevel_skip .*"level": 1, .*"price": 2,)"));
}

TEST_F(LobbyManagers, ABoosterCoolsDownAfterItsEnd) {
    // Without a booster the time is the default one.
    EXPECT_EQ(Me().GetXpBoostResetTime(), Time());
    World(R"(player {"mastery": {"xpboost": {"epoch_time": 1000}}})");
    // A booster started at 1000 runs for an hour, until 4600, and can be used again two hours
    // after that, at 11800.
    EXPECT_EQ(Me().GetXpBoostEndTime(), Time::FromSeconds(1000 + 3600));
    EXPECT_EQ(Me().GetXpBoostResetTime(), Time::FromSeconds(1000 + 3600 + 7200));
}

TEST_F(LobbyManagers, AProfileIsCachedForTwoSeconds) {
    HoldRequests();
    Me().GetPlayerProfil(NoteText());
    Answer("RequestProfile", R"({"wins":1})");
    // Comes from the cache: the callback gets the first answer although no request is answered
    // here.
    Me().GetPlayerProfil(NoteText());
    // Three seconds outlast the cache, so the next call asks the servers again.
    for (int second = 0; second < 3; second++) Engine::Frame(1);
    Me().GetPlayerProfil(NoteText());
    Answer("RequestProfile", R"({"wins":2})");
    EXPECT_THAT(heard, ElementsAre(R"({"wins":1})", R"({"wins":1})", R"({"wins":2})"));

    std::vector<bool> verdicts;
    // The result is a text and not a boolean, and just the spelling with a capital T means
    // success.
    for (const char* answer : {R"({"result":"true"})", R"({"result":"True"})"}) {
        Me().RequestFriendDuel("a\"b", [&](bool succeeded) { verdicts.push_back(succeeded); });
        // The id is sent as a JSON string, so its quote has to be escaped.
        EXPECT_EQ(Answer("RequestFriendDuel", answer), R"("a\"b")");
    }
    EXPECT_THAT(verdicts, ElementsAre(false, true));
    EXPECT_EQ(RequestedMatchType(), ERequestedMatchType::FriendlyDuel);
}

TEST_F(LobbyManagers, TheGoldMinesYieldIsLoggedAsItsOwn) {
    HoldRequests();
    Me().CollectGoldMine([&] { heard.push_back("collected"); });
    Answer("ConsumeGoldMine", "{}");
    RPCManager::OnReciveJsonRPC("ConsumeRewardFailed", "{}");  // belongs to the opening of a chest
    // The items arrive separately from the answer. They must still be logged with the gold mine as
    // their source, although the failure of another opening came in between.
    RPCManager::OnReciveJsonRPC("ItemsResult", R"([{"id":1,"items":[{"id":51,"amount":9}]}])");
    EXPECT_THAT(heard, ElementsAre("collected"));
    EXPECT_THAT(Analytics(), HasSubstr(R"("quantity": 9, "source": "goldmine")"));
}

TEST_F(LobbyManagers, AMailsRewardIsPaidWhenItIsOpened) {
    IMailManager& mails = *Session().mailManager();
    int changes = 0;
    listening += mails.ListenMailsChanges([&] { changes++; });
    World(R"(mail {"type": "BasicText", "rewards": [{"id": 51, "amount": 100}]})");
    EXPECT_TRUE(mails.MailExist("BasicText"));
    // One mail makes one notice.
    EXPECT_EQ(changes, 1);

    std::optional<RewardResult> paid;
    // The requests aren't held here, so the reward comes from the servers themselves.
    Rewards().OpenMailReward([&](const std::optional<RewardResult>& reward) { paid = reward; });
    ASSERT_TRUE(FramesUntil([&] { return paid.has_value(); }));
    EXPECT_EQ(paid->items.at(0).amount, 100u);
    EXPECT_TRUE(mails.GetMails().empty());
    EXPECT_THAT(Analytics(), HasSubstr(R"(reward {"item_id": "51", "quantity": 100, "source": "reward")"));

    // No mail is left, and the callback must still be called.
    Rewards().OpenMailReward(NoteReward());
    ASSERT_TRUE(FramesUntil([&] { return !heard.empty(); }));
    EXPECT_THAT(heard, ElementsAre("nothing"));
}

TEST_F(LobbyManagers, EachOpeningEndsOnce) {
    HoldRequests();
    // Each case has the name of the message, its content and what the caller should hear.
    const std::tuple<const char*, const char*, const char*> cases[] = {
        {"ItemsResult", R"([{"id":1},{"id":2}])", "bundle 1"},
        {"ItemsResult", "[]", "nothing"},
        {"ItemsResult", "[{", "nothing"},
        {"PayRewardConsumeFailed", "{}", "nothing"},
        {"ConsumeRewardFailed", "{}", "nothing"}};
    for (const auto& [push, payload, told] : cases) {
        heard.clear();
        Rewards().UnlockAndOpenMetaReward(0, NoteReward());
        RPCManager::OnReciveJsonRPC(push, payload);
        // A second result has no receiver any more, so heard must keep its single entry.
        RPCManager::OnReciveJsonRPC("ItemsResult", R"([{"id":3}])");
        EXPECT_THAT(heard, ElementsAre(told)) << push << payload;
    }

    // A request that is started by the previous reward's callback stays the waiter until another one replaces it.
    heard.clear();
    Rewards().UnlockAndOpenMetaReward(0, [&](const auto&) { Rewards().UnlockAndOpenMetaReward(1, NoteReward()); });
    // The second bundle in this result belongs to the first opening too. It must not go to the
    // request that the callback has just started.
    RPCManager::OnReciveJsonRPC("ItemsResult", R"([{"id":1},{"id":2}])");
    EXPECT_THAT(heard, testing::IsEmpty());
    // Replaces the waiting request, whose callback then hears "nothing".
    Rewards().UnlockAndOpenMetaReward(2, {});
    EXPECT_THAT(heard, ElementsAre("nothing"));
}

TEST_F(LobbyManagers, TheUnlockQueueIsSentInItsOrder) {
    HoldRequests();
    Rewards().EnqueueReward(2, {});
    // Has a place for each slot up to the one that was queued. Slot 2 comes first and gets 1, and
    // 4294967295, the largest 32-bit number, marks a slot that isn't queued.
    EXPECT_EQ(Answer("EditRewardQueue", "{}"), "[4294967295, 4294967295, 1]");

    World(R"(player {"rewardqueue": [5, 4294967295, 2, 9]})");
    std::vector<int> order;
    for (const MetaReward& chest : Rewards().GetRewards().ChestSlots()) order.push_back(chest.queueOrder);
    // The numbers of the servers may have gaps, so they become ranks: 2 is rank 0, 5 is rank 1 and
    // 9 is rank 2. The slot that isn't queued gets -1.
    EXPECT_THAT(order, ElementsAre(1, -1, 0, 2));
    Rewards().EnqueueReward(1, {});
    // Slot 1 joins at the end with 4, and the others are numbered anew without gaps.
    EXPECT_EQ(Answer("EditRewardQueue", "{}"), "[2, 4, 1, 3]");
    Rewards().DequeueReward(0, {});
    // Starts again from 5, none, 2, 9, because the answer above didn't change the player's data.
    // Without slot 0, slots 2 and 3 become 1 and 2.
    EXPECT_EQ(Answer("EditRewardQueue", "{}"), "[4294967295, 4294967295, 1, 2]");
}

TEST_F(LobbyManagers, InvitationsAreAcceptedOneAfterAnother) {
    HoldRequests();
    // The second "a" must not lead to a second request.
    for (const char* id : {"a", "b", "a"}) OpenLink(std::string("addfriend&inviteId=") + id);
    Me().AcceptAllFriendPendingInvites(NoteText());
    EXPECT_FALSE(Me().HasPendingFriendInvites());
    // Arrives while the first invitations are still being sent and waits behind them.
    OpenLink("addfriend&inviteId=c");
    Me().AcceptAllFriendPendingInvites(NoteText());
    // One request is open at a time, so b is sent after the answer for a.
    EXPECT_EQ(Answer("InviteFriend", R"({"result":"FULL"})"), R"("a")");
    EXPECT_EQ(Answer("InviteFriend", R"({"result":"SUCCEED"})"), R"("b")");
    EXPECT_EQ(Answer("InviteFriend", R"({"result":"SUCCEED"})"), R"("c")");
    // The first call hears the failure among its invitations, the second an empty text, which
    // means success.
    EXPECT_THAT(heard, ElementsAre("FULL", ""));

    // One that the servers haven't answered stays pending, also at the next start.
    OpenLink("addfriend&inviteId=d");
    Me().AcceptAllFriendPendingInvites({});
    EXPECT_FALSE(Me().HasPendingFriendInvites());
    // A new LinkRequests reads what is stored, as the next start would.
    EXPECT_THAT(LinkRequests().PendingInvites(), ElementsAre("d"));
    // Drops the open request, after which the unanswered invitation counts as pending again.
    RPCManager::ClearAllQueues();
    EXPECT_TRUE(Me().HasPendingFriendInvites());

    // The player's own invitation id: a refusal must not be stored as the id.
    heard.clear();
    for (const char* answer : {R"({"result":"FAILED"})", R"("")", R"("x1")"}) {
        Me().GetInviteLink(NoteText());
        Answer("CreateFriendsInviteId", answer);
    }
    // No answer is given here, so the id must come from what the last response left behind.
    Me().GetInviteId(NoteText());
    EXPECT_THAT(heard, ElementsAre("", "", LINK_URL() + "/addfriend?deep_link_value=addfriend&inviteId=x1", "x1"));
}

TEST_F(LobbyManagers, ASecondNameRequestFailsAndLinksSurviveTheSession) {
    // A later deck replaces an earlier one, and %3B stands for a semicolon. The promo link without
    // a code must not erase the code X.
    for (const char* link : {"deck&deck=1", "deck&deck=2%3B3", "clan&id=c", "player&id=p", "promo&code=X", "promo"})
        OpenLink(link);
    HoldRequests();
    Me().SetPlayerName("Jorunn", NoteText());
    Me().SetPlayerName("Jorunn", NoteText());
    EXPECT_THAT(heard, ElementsAre("NOTAVAILABLE"));

    World("error KICKED");
    ASSERT_TRUE(Reach("Error"));
    // Lets the servers answer again. With the long latency the login would not finish in time.
    World("latency 0");
    LoginManager::EnterLoginScreen();
    ASSERT_TRUE(FramesUntil([] { return PluginManager::IsPlayerLoggedIn(); }));
    EXPECT_THAT(heard, ElementsAre("NOTAVAILABLE"));  // the first request was dropped with its session
    EXPECT_THAT(
        (std::vector{Me().GetDeckToShow(), Me().GetClanToShow(), Me().GetPlayerToShow(), Me().GetPromoCodeToShow()}),
        ElementsAre("2;3", "c", "p", "X"));
    Me().ClearDeckToShow();
    // Made anew to see what was stored: the cleared deck is empty and the clan is still there, so
    // the joined text is "c".
    const LinkRequests atTheNextStart;
    EXPECT_EQ(atTheNextStart.deck.Target() + atTheNextStart.clanProfil.Target(), "c");
}

TEST_F(LobbyManagers, MatchesAreAskedForAsTheServersKnowIt) {
    OpenLink("spectate&type=Random");
    ASSERT_TRUE(FramesUntil([] { return PluginManager::DllState() == "requestmatch"; }));
    // A match opened by a link isn't followed by another one, unlike SpectateMatches below.
    EXPECT_FALSE(Me().ShouldContinueSpectate());

    HoldRequests();
    Me().SpectateMatches(1500, 0);
    EXPECT_EQ(ToJson(*Me().LastSpectateData()), R"({"type": "Random", "minmedals": 1500, "pvponly": true})");
    EXPECT_TRUE(Me().ShouldContinueSpectate());
    // Asking for one particular match ends the series.
    Me().SpectateMatch(7, "s");
    EXPECT_FALSE(Me().ShouldContinueSpectate());
    EXPECT_EQ(RequestedMatchType(), ERequestedMatchType::Spectate);
    Me().StartTraining(0, 0, 2, {});
    // The two arguments that are 0 are left out, and just the difficulty is sent.
    EXPECT_EQ(Answer("RequestTraining", "{}"), R"({"diff": 2})");
    EXPECT_EQ(RequestedMatchType(), ERequestedMatchType::Training);
}

TEST_F(LobbyManagers, AnAchievementIsToldWhenTheServersHaveIt) {
    IQuestManager& quests = *Session().questManager();
    EXPECT_TRUE(quests.IsTrainingCompleted());
    listening += quests.ListenAchievementsChanged([&] { heard.push_back("changed"); });
    quests.SetAchievementCompleted("FacebookSubscribe", [&] { heard.push_back("noted"); });
    // The call alone changes nothing. The achievement counts once the document has it, so the
    // callback's "noted" comes before the listeners' "changed".
    EXPECT_FALSE(quests.IsAchievementCompleted("FacebookSubscribe"));
    ASSERT_TRUE(FramesUntil([&] { return quests.IsAchievementCompleted("FacebookSubscribe"); }));
    EXPECT_THAT(heard, ElementsAre("noted", "changed"));
}

TEST_F(LobbyManagers, ServicesAreFoundByTheLoginAddress) {
    EXPECT_THAT(GetServiceURL(), testing::MatchesRegex("http://127.0.0.1:[0-9]+/game-community"));
    // Success and failure write to the same list, so a failed request ends the wait as well and
    // its text then fails the comparison.
    CoroutineHolder::ExecuteOperation(System::GetURL(NewsUrl(), NoteText(), NoteText()));
    ASSERT_TRUE(FramesUntil([&] { return !heard.empty(); }));
    EXPECT_THAT(heard[0], testing::ContainsRegex("main_style.css\\?[0-9]{10}"));

    SettingsManager::SetValue("gameclient", "loginurl", "https://a.example/login/");
    // The service name takes the place of the last part of the login address.
    EXPECT_EQ(GetServiceURL(), "https://a.example/game-community");
    // None of these has a path after the host that could be replaced.
    for (const char* login : {"https://a.example", "http://a.example/", "ftp://a.example:1/"}) {
        SettingsManager::SetValue("gameclient", "loginurl", login);
        EXPECT_THROW(GetServiceURL(), Error) << login;
    }
}

TEST_F(LobbyManagers, ARankingIsKeptForItsWholeQuery) {
    // The service has its own port, so this server acts as a proxy for it.
    httplib::Server service;
    // Guards asked and says, which the server's thread uses as well.
    std::mutex mutex;
    std::vector<std::string> asked;
    std::string says = R"([{"id":"S9"},{"id":"S10"},{"id":"S8"}])";
    // Closes a connection after one request, so no idle one is left when the server has to stop.
    service.set_keep_alive_max_count(1);
    service.Get(".*", [&](const httplib::Request& request, httplib::Response& answer) {
        const std::lock_guard lock(mutex);
        asked.push_back(request.target);
        answer.set_content(says, "application/json");
    });
    // Sends requests for other hosts to this port, so a.example doesn't have to exist and the
    // server sees the full address as the target.
    const auto proxy = [](int port) { setenv("http_proxy", ("http://127.0.0.1:" + std::to_string(port)).c_str(), 1); };
    proxy(service.bind_to_any_port("127.0.0.1"));
    // Declared after the server and the data it uses, so the thread is stopped and joined before
    // these are destroyed.
    const std::jthread serving([&](std::stop_token ended) {
        const std::stop_callback stop(ended, [&] { StopServer(service); });
        service.listen_after_bind();
    });
    SettingsManager::SetValue("gameclient", "loginurl", "http://a.example:80/");

    ILeaderboardManager& boards = *Session().leaderboardManager();
    const auto note = [&](const auto& rows) {
        heard.emplace_back();
        for (const auto& row : rows) heard.back() += row.id;
    };
    const auto answer = [&] {
        EXPECT_TRUE(FramesUntil([&] { return !heard.empty(); }));
        // Takes the answer out, so that the next call waits for a new one.
        return std::exchange(heard, {}).at(0);
    };
    const auto ranking = [&](Country country, int season) {
        boards.GetPlayerLeaderboard(
            country, 7, [&](const auto& rows) { rows ? note(*rows) : heard.push_back("none"); }, season);
        return answer();
    };
    EXPECT_EQ(ranking(Country::Any, -1), "S9S10S8");
    boards.GetHallOfFame(7, note);
    // The hall of fame is sorted by id as text, from high to low, which puts S10 after S8. The
    // ranking above keeps the order of the service.
    EXPECT_EQ(answer(), "S9S8S10");
    {
        const std::lock_guard lock(mutex);
        // From here on the service sends something that isn't JSON, so rows in later answers can't
        // come from it.
        says = "<html>";
    }
    EXPECT_EQ(ranking(Country::Any, -1), "S9S10S8");  // from the cache, without a request
    // Another country and season make another query, for which nothing is kept.
    EXPECT_EQ(ranking(Country::DE, 3), "none");
    Engine::Frame(61);
    EXPECT_EQ(ranking(Country::Any, -1), "S9S10S8");  // an outdated ranking is better than none
    const std::string base = "http://a.example:8919", all = base + "/leaderboard/getplayer?league=7&country=";
    {
        const std::lock_guard lock(mutex);
        // The second ranking is missing, as it came from the cache. The last entry is the attempt
        // after 61 seconds, which failed and fell back on the old rows.
        EXPECT_THAT(asked, ElementsAre(all, base + "/season/gethof?league=7", all + "DE&season=3", all));
    }

    // Has a port but nobody serves it, so a request gets no answer. The caller must hear "none"
    // within 20 seconds of game time.
    httplib::Server silent;
    proxy(silent.bind_to_any_port("127.0.0.1"));
    boards.GetEventClanLeaderboard("e", [&](const auto& rows) { heard.push_back(rows ? "a list" : "none"); });
    for (int second = 0; second < 20; second++) Engine::Frame(1);
    EXPECT_THAT(heard, ElementsAre("none"));
    // The variable belongs to the whole process and would redirect the requests of later tests.
    unsetenv("http_proxy");
}

}  // namespace
}  // namespace Korrund
