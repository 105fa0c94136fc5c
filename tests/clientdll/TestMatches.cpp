/*
 * Plays matches through the library and checks what the front end is told about them. A match runs
 * from the search ("proxy requestmatch") to the field ("proxy match"), through the states Counter,
 * Combat and Result to "proxy matchresult", and back to the lobby when the result is left. The
 * tests move along this path by waiting for these lines with Until, and use console commands to
 * start a kind of match directly, to skip time or to bring a hero down. Afterwards they compare
 * the result data with the player's document, which holds the battle logs, gold and medals.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <limits>
#include <nlohmann/json.hpp>
#include <vector>

#include "tests/clientdll/MatchPhone.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

TEST(Matches, AreToldInOrder) {
    MatchPhone phone;
    EXPECT_TRUE(NATIVE_CALL(phone, PlayMatch));
    // A second search is refused while the first one is running.
    EXPECT_FALSE(NATIVE_CALL(phone, PlayMatch));
    EXPECT_EQ(phone.Until("proxy"), "proxy requestmatch");
    while (phone.told.empty()) phone.Frame();
    // The loop above stops at the first frame that tells something, so all these lines belong to a
    // single frame: the front end knows the players, heroes and towers before it is sent to the
    // match.
    EXPECT_THAT(phone.told,
                ElementsAre("instance Ranking", "tick", "player Mira", StartsWith("bot "), "entity Vevoriro",
                            StartsWith("entity "), "entity SideTower01", "entity SideTower01", "entity SideTower01",
                            "entity SideTower01", "proxy match"));
    for (const char* line : {"MatchState Counter", "MatchState Combat"}) EXPECT_EQ(phone.Until("Match"), line);
    // Mira plays no cards: with more health, her hero survives until the overtime.
    phone.Command("match health 0 hero 1000000");
    for (const char* line : {"MatchCombatMode Boost", "MatchState Result", "proxy matchresult"})
        EXPECT_EQ(phone.Until(line), line);

    DllMatchResultData result{};
    EXPECT_TRUE(NATIVE_CALL(phone, GetMatchResultData, &result));
    EXPECT_EQ(result.numPlayers, 2u);
    // The teams count from 0, and Mira is in team 0, so this is a defeat.
    EXPECT_EQ(result.winnerTeamId, 1u);
    // The log keeps the id of the match as a string, the result data as a number.
    EXPECT_THAT(phone.Doc("/game/player/battlelogs/0/id"), "\"" + std::to_string(result.matchId) + "\"");
    phone.told.clear();
    EXPECT_TRUE(NATIVE_CALL(phone, FinishMatchResult, 1u));
    phone.Frame();
    EXPECT_THAT(phone.told, ElementsAre("no instance", "proxy lobby"));
}

TEST(Matches, CanBeWithdrawnAndGivenUp) {
    MatchPhone phone;
    NATIVE_CALL(phone, PlayMatch);
    EXPECT_EQ(phone.Until("proxy"), "proxy requestmatch");
    // Quitting depends on the stage: a search can be withdrawn, practice can be given up, but
    // there is nothing to quit in the lobby, and a match in pairs has to be played to its end.
    EXPECT_TRUE(NATIVE_CALL(phone, RequestQuitMatch));
    EXPECT_EQ(phone.Until("proxy"), "proxy lobby");
    for (int i = 0; i < 20; i++) phone.Frame();
    EXPECT_THAT(phone.told, ElementsAre());  // no match starts after the search was cancelled

    phone.Send("RequestTraining", R"({"diff":2,"hero":1102})");
    EXPECT_EQ(phone.Until("RequestMatchResult"), R"(RequestMatchResult {"result":"SUCCEED"})");
    // The first entity told is the player's own hero, here the one that the request named: 1102 is
    // johnbow.
    EXPECT_EQ(phone.Until("entity"), "entity johnbow");
    EXPECT_EQ(phone.Until("proxy"), "proxy match");
    EXPECT_TRUE(NATIVE_CALL(phone, RequestQuitMatch));
    EXPECT_EQ(phone.Until("proxy"), "proxy lobby");  // practice has no loser
    EXPECT_FALSE(NATIVE_CALL(phone, RequestQuitMatch));

    phone.Command("match start Ranked2vs2");  // a partner would lose it, too
    EXPECT_EQ(phone.Until("MatchState Combat"), "MatchState Combat");
    EXPECT_FALSE(NATIVE_CALL(phone, RequestQuitMatch));
}

TEST(Matches, BeginOnlyWhenTheWorldCanKeepThat) {
    MatchPhone phone;
    // A search this long can't end by itself during the test, so it is the request for a bot that
    // begins the match.
    phone.Command("search 600");
    NATIVE_CALL(phone, PlayMatch);
    EXPECT_EQ(phone.Until("proxy"), "proxy requestmatch");
    phone.Command("skip 60");
    phone.Frame();  // handles everything that became due in that minute
    // From now on each insert into the records fails, as it would on a full disk, while reading
    // still works.
    phone.Sql("CREATE TRIGGER full BEFORE INSERT ON records BEGIN SELECT RAISE(ABORT, 'the disk is full'); END");
    phone.Send("OptInKiMatch", "");
    phone.Frame();
    // The warning is the sole line: no match was begun that the world knows nothing about.
    EXPECT_THAT(phone.told, ElementsAre(AllOf(StartsWith("warning OptInKiMatch"), HasSubstr("the disk is full"))));
    phone.Sql("DROP TRIGGER full");
    phone.Send("OptInKiMatch", "");  // the front end is still searching
    phone.Frame();
    EXPECT_THAT(phone.told, testing::Contains("proxy match"));
    EXPECT_EQ(phone.Until("MatchState"), "MatchState Counter");

    phone.Fell(0);
    // The same failure at the other end of a match. Neither a result nor a log entry may claim a
    // reward that was not stored.
    phone.Sql("CREATE TRIGGER full BEFORE INSERT ON records BEGIN SELECT RAISE(ABORT, 'the disk is full'); END");
    EXPECT_EQ(phone.Until("proxy"), "proxy lobby");  // the result isn't shown, because the reward couldn't be stored
    EXPECT_EQ(phone.Doc("/game/player/battlelogs"), "[]");
}

TEST(Matches, NeedAHero) {
    MatchPhone phone;
    // An unknown hero is noticed at the request, which fails at once. A missing deck shows up
    // later, when the match is about to begin, so the front end is already in the search and has
    // to be brought back to the lobby.
    phone.Send("RequestTraining", R"({"diff":2,"hero":77})");  // an unknown card
    EXPECT_EQ(phone.Until("RequestMatchResult"), R"(RequestMatchResult {"result":"FAILED"})");
    phone.Command(R"(player {"decks": []})");
    phone.Send("RequestTraining", R"({"diff":2})");
    EXPECT_EQ(phone.Until("proxy"), "proxy requestmatch");
    EXPECT_EQ(phone.Until("fault"), "fault Mira has no hero");
    EXPECT_EQ(phone.Until("proxy"), "proxy lobby");
}

// The search would end in this frame, but the request for a bot has ended it already.
TEST(Matches, BeginOnceAndOnlyForPlayersWhoStillWait) {
    MatchPhone phone(5);
    NATIVE_CALL(phone, PlayMatch);
    phone.Frame();
    phone.Send("OptInKiMatch", "");
    phone.Frame();
    // A second "player Mira" would mean that the end of the search had begun another match for
    // her.
    EXPECT_EQ(std::ranges::count(phone.told, "player Mira"), 1);
    EXPECT_TRUE(phone.isOptIn);
    EXPECT_EQ(phone.Until("proxy match"), "proxy match");

    phone.Fell(0);
    EXPECT_EQ(phone.Until("proxy"), "proxy matchresult");
    phone.told.clear();
    NATIVE_CALL(phone, FinishMatchResult, 1u);
    // No frame runs between leaving the result and the new search. The old match has to be cleared
    // away first, without taking the new search with it.
    NATIVE_CALL(phone, PlayMatch);
    EXPECT_EQ(phone.Until("no instance"), "no instance");  // the previous match
    EXPECT_EQ(phone.Until("instance"), "instance Ranking");
    EXPECT_EQ(phone.Until("MatchState"), "MatchState Counter");

    phone.Fell(0);
    phone.Until("proxy matchresult");
    NATIVE_CALL(phone, FinishMatchResult, 1u);
    NATIVE_CALL(phone, PlayMatch);
    // The account is deleted in the middle of a search, which must not keep a player who no longer
    // exists.
    phone.Send("DeleteMe", "");
    EXPECT_EQ(phone.Until("DeleteMe"), R"(DeleteMeResult {"result":true})");
}

TEST(Matches, TakeCardsOnlyForTheirEnergy) {
    MatchPhone phone;
    phone.Fight();
    // Plays each card as soon as possible.
    int played = 0;
    for (int frame = 0; frame < 100; frame++) {
        // Slot 4 is the next card, and slots 0 to 3 are the hand. Both cards are read before the
        // play, because a successful play puts the next card into slot 0 at once, even before the
        // frame that reports it.
        const DllCardData next = phone.Card(4);
        const DllCardData card = phone.Card(0);
        if (NATIVE_CALL(phone, MatchPlayCard, std::uint8_t{0}, 0.5f, 3.5f)) {
            EXPECT_EQ(phone.Card(0).staticId, next.staticId);
            phone.told.clear();
            phone.Frame();
            EXPECT_THAT(phone.told, testing::Contains("played " + std::to_string(card.staticId)));
            EXPECT_THAT(phone.told, testing::Contains("MatchPlayer CardDeckUpdate"));
            played += static_cast<int>(card.commandPoints);
        }
        phone.Frame();
    }
    // A turn of this loop runs one frame, or two when a card was played, which explains the range
    // of the time. The least energy is 5 + 25 = 30, and the lower bound of 25 allows for some that
    // is still unspent. The upper bound is 5 + 50 = 55.
    EXPECT_GE(played, 25);  // 5 at the start, and one every 2 s for about 50 to 100 s
    EXPECT_LE(played, 5 + 50);
    EXPECT_FALSE(
        NATIVE_CALL(phone, MatchPlayCard, std::uint8_t{4}, 0.0f, 5.0f));  // the next card isn't in the hand yet
    // NaN makes every ordering comparison false, so a check that only asks whether a position is
    // too small or too large would let it pass.
    EXPECT_FALSE(NATIVE_CALL(phone, MatchPlayCard, std::uint8_t{0}, std::numeric_limits<float>::quiet_NaN(), 5.0f));
}

TEST(Matches, OpenOnesOwnHalfForUnits) {
    MatchPhone phone;
    phone.Fight();
    // The grid has 32 rows of 18 cells, and the index is 18 * row + column: 18 * 10 + 9 is the
    // middle of row 10. The 7 areas are flags for larger parts of the field.
    std::vector<std::uint8_t> cells(32 * 18), areas(7);
    for (std::uint8_t slot = 0; slot < 5; slot++) {
        ASSERT_TRUE(NATIVE_CALL(phone, GetMatchSpawnGridData, slot, cells.data(), 32 * 18, areas.data(), 7));
        const bool isSpell = phone.Card(slot).staticId == 1008 || phone.Card(slot).staticId == 1014;
        // A spell may go to six of the areas, a unit to just the first one. The cells below say
        // the same in detail: what is closed to units beyond their own half is open to spells.
        EXPECT_THAT(areas, isSpell ? ElementsAre(1, 1, 1, 1, 1, 1, 0) : ElementsAre(1, 0, 0, 0, 0, 0, 0));
        EXPECT_EQ(cells[18 * 10 + 9], 1);        // in front of the own hero
        EXPECT_EQ(cells[18 * 25 + 9], isSpell);  // beside the opponent's hero
        EXPECT_EQ(cells[18 * 7 + 3], isSpell);   // on a side tower
        EXPECT_EQ(cells[0], 0);                  // a corner that no unit can enter
    }
}

TEST(Matches, BringATappedCardAsNearToTheHeroAsItMayCome) {
    MatchPhone phone;
    phone.Fight();
    phone.Command("match rest");
    phone.Command("match hand 1016");
    // With this much health, Mira's hero and the side towers that he comes near outlast the walk.
    for (const std::string who : {"0 hero", "1 left", "1 right"}) phone.Command("match health " + who + " 1000000");
    // The callback is a plain function pointer, so its lambda can't capture anything. Static
    // variables are reachable without a capture.
    static float x = 0, y = 0;
    NATIVE_CALL(phone, SetMatchTransformEntityFunction, [](std::uint64_t id, float px, float py, float, float) {
        if (id == 16) x = px, y = py;
    });
    // Sends the hero beyond the middle: y is positive in the own half and negative in the
    // opponent's.
    phone.Send("MatchRPC", R"({"rpc":1, "posx":0.5, "posy":-3.5})");
    for (int frame = 0; frame < 50; frame++) phone.Frame();
    ASSERT_LT(y, -2);
    // 2 beside the hero is no longer a tap on him, and a unit can't be placed over there. 0.3 from
    // him still counts as a tap.
    EXPECT_FALSE(phone.Play(0, x + 2, y));
    ASSERT_TRUE(phone.Play(0, x, y + 0.3f)) << x << " " << y;
    EXPECT_EQ(phone.Until("played"), "played 1016");
    // The tap was at a y below -2 + 0.3 = -1.7, but the unit appears at 0.5 or 1.5, in the own
    // half and on the centre of a cell, with an x between -1.5 and 1.5 near the hero.
    EXPECT_THAT(phone.Until("at"), testing::MatchesRegex("at -?[01].5 [01].5"));
}

TEST(Matches, LeadTheHero) {
    MatchPhone phone;
    phone.Send("MatchRPC", R"({"rpc":1, "posx":2, "posy":9.5})");
    EXPECT_EQ(phone.Until("MatchRPC"), R"(MatchRPCResult {"result":0})");  // refused without a match
    phone.Fight();
    // The first order is valid, the second is not, and the answers come in that order. The refused
    // one must not disturb the first, so the target is still y = 9.5 afterwards.
    phone.Send("MatchRPC", R"({"rpc":1, "posx":2, "posy":9.5})");
    phone.Send("MatchRPC", R"({"rpc":2, "id":1})");  // the target is the hero himself
    EXPECT_EQ(phone.Until("MatchRPC"), R"(MatchRPCResult {"result":1})");
    EXPECT_EQ(phone.Until("MatchRPC"), R"(MatchRPCResult {"result":0})");
    DllMatchTitanAttributes titan{};
    // The hero has two numbers: the requests call him 1, while this function and the transform
    // callback know him as 16.
    EXPECT_TRUE(NATIVE_CALL(phone, GetMatchTitanAttr, std::uint64_t{16}, &titan));
    EXPECT_EQ(titan.state, 1u);
    EXPECT_EQ(titan.targetPosY, 9.5f);

    // He turns towards the tower at once, wherever he was walking before.
    static float y = 0;
    NATIVE_CALL(phone, SetMatchTransformEntityFunction, [](std::uint64_t id, float, float py, float, float) {
        if (id == 16) y = py;
    });
    // y = 15.5 lies deep in the own half, so y would not fall on this walk. It falls towards the
    // opponent's tower once the new order has replaced the old one.
    phone.Send("MatchRPC", R"({"rpc":1, "posx":0, "posy":15.5})");
    phone.Frame();
    const float before = y;
    phone.Send("MatchRPC", R"({"rpc":2, "id":5})");
    phone.Frame();
    phone.Frame();
    EXPECT_LT(y, before);
}

TEST(Matches, CanBeWatchedOneAfterTheOther) {
    MatchPhone phone(5);
    // The last request asks for more medals than the players here have, and still finds a match.
    // Its limits are also so large that their sum, over 4 billion, doesn't fit into a 32-bit int.
    for (const char* request : {R"({"type":"Random","pvponly":true})", R"({"type":"Random","minmedals":1500})",
                                R"({"type":"Random","minmedals":2000000000,"maxmedals":2147483647})"}) {
        phone.Send("RequestSpectate", request);
        EXPECT_THAT(phone.Until("bot "), StartsWith("bot "));
        EXPECT_THAT(phone.Until("bot "), StartsWith("bot "));
        EXPECT_EQ(phone.Until("spectator"), "spectator Mira");
        // A spectator can leave the result like a player, but can't play cards, and a match that
        // was watched doesn't enter the battle logs.
        EXPECT_FALSE(NATIVE_CALL(phone, MatchPlayCard, std::uint8_t{0}, 0.0f, 5.0f));
        EXPECT_EQ(phone.Until("proxy matchresult"), "proxy matchresult");
        EXPECT_TRUE(NATIVE_CALL(phone, FinishMatchResult, 0u));
        EXPECT_EQ(phone.Until("no instance"), "no instance");
    }
    EXPECT_EQ(phone.Doc("/game/player/battlelogs"), "[]");
}

TEST(Matches, GoOnWithoutAPhoneThatSleeps) {
    MatchPhone phone;
    phone.Fight();
    phone.Command("match rest");
    phone.Frame();
    phone.Command("skip 100");
    // After the gap the front end is taken out of the old picture of the match and put into a
    // fresh one. It doesn't pass through the lobby, since the match itself has gone on.
    for (const char* line : {"no instance", "instance Ranking", "proxy match"}) EXPECT_EQ(phone.Until(line), line);
    EXPECT_THAT(phone.told, ElementsAre());  // the state is reported a frame later
    phone.Frame();
    EXPECT_THAT(phone.told, ElementsAre("MatchCombatMode Boost", "MatchState Combat", "tick"));
}

TEST(Matches, GoOnWhenTheLineWasGoneForAMoment) {
    MatchPhone phone;
    phone.Fight();
    phone.Command("offline");
    phone.told.clear();
    const long before = phone.Ticks();
    for (int frame = 0; frame < 4; frame++) phone.Frame();
    // While the line is gone, no ticks arrive and cards are refused, but the match isn't given up
    // yet.
    EXPECT_FALSE(phone.Play(0, 0, 3));
    EXPECT_EQ(phone.Ticks(), before);
    phone.Command("online");
    phone.Frame();
    // A frame covers 12 ticks, so the 4 lost frames amount to 48, and the first frame with a line
    // makes up for all of them.
    EXPECT_GE(phone.Ticks(), before + 4 * 12);
    EXPECT_FALSE(phone.WasTold("error") || phone.WasTold("proxy"));

    phone.Command("offline");
    // This time the line stays away, and the patience ends with an error.
    EXPECT_EQ(phone.Until("error"), "error Error");
}

TEST(Matches, OfferBotsOnlyInARankedOrEventSearchThatHasLastedLongEnough) {
    const struct {
        const char* type;
        int seconds;  // bots are offered after 4 + 3 s
        bool begins;
    } cases[] = {{"Ranking", 5, false},
                 {"Ranking", 7, true},
                 {"Ranked2vs2", 7, true},
                 {"FrogRain", 7, true},
                 {"FriendDuel", 60, false}};
    for (const auto& [type, seconds, begins] : cases) {
        MatchPhone phone;
        phone.Command("search 600");
        phone.Command(std::string("match search ") + type);
        phone.Frame();
        phone.Command("skip " + std::to_string(seconds));
        phone.Send("OptInKiMatch", "{}");
        phone.Frame();
        // The match alone isn't enough: the front end must also have been told that it was begun
        // by opting in.
        EXPECT_EQ(phone.WasTold("proxy match") && phone.isOptIn, begins) << type << " " << seconds;
    }
}

TEST(Matches, AreSometimesSearchedBeyondTheOfferOfBots) {
    MatchPhone phone;
    phone.Command("search");
    int beyond = 0;
    for (int search = 0; search < 30; search++) {
        phone.told.clear();
        NATIVE_CALL(phone, PlayMatch);
        int frames = 0;
        for (; frames < 100 && !phone.WasTold("proxy match"); frames++) phone.Frame();
        // Adds 1 when the search took over 8 s, which is the 7 s until bots are offered and 1 s
        // for the match to begin.
        beyond += frames * phone.step > 4 + 3 + 1;
        phone.Fell(0);
        phone.Until("proxy matchresult");
        phone.LeaveResult();
    }
    // The length of a search varies by chance, so the bounds are wide: 2 to 14 of the 30 searches
    // may go beyond the offer.
    EXPECT_THAT(beyond, AllOf(testing::Gt(1), testing::Lt(15)));
}

TEST(Matches, PayOnlyWhenRankedAndTheLastTenAreLogged) {
    MatchPhone phone;
    phone.Listen("/game/player/battlelogs");
    int count = 0;
    for (const std::string type : {"Ranking", "Training", "FTUE", "ClanDuel", "FriendDuel", "ClanDuel2vs2", "Event",
                                   "Event2vs2", "Ranked2vs2", "Training", "FriendDuel"}) {
        const std::string before = phone.Doc("/game/player/gold"), medals = phone.Doc("/game/player/medals");
        phone.told.clear();
        ASSERT_TRUE(phone.Command("match start " + type));
        // The hero of team 1 falls, so Mira wins each of these matches by knockout, and what she
        // gets differs by the type alone.
        phone.Fell(1);
        for (int frame = 0; frame < 5; frame++) phone.Frame();
        const bool isRanked = type.starts_with("Rank");
        const DllMatchResultData result = phone.Result();
        EXPECT_TRUE(result.koWin && result.winnerTeamId == 0 && result.matchType == type) << type;
        EXPECT_EQ(result.flawlessWin != 0, isRanked) << type;
        EXPECT_EQ(result.numRewards == 2, isRanked) << type;
        EXPECT_EQ(phone.Doc("/game/player/gold") != before, isRanked) << type;
        EXPECT_EQ(phone.Doc("/game/player/medals") != medals, isRanked) << type;
        // The newest entry is at the end. The first ten matches get the indices 0 to 9, and the
        // eleventh has 9 as well, because the oldest entry has made room for it.
        EXPECT_EQ(phone.Doc("/game/player/battlelogs/" + std::to_string(std::min(count++, 9)) + "/type"),
                  '"' + type + '"');
        // Keeps the changes of the document and drops the lines about the match, since the
        // comparison below is exact.
        std::erase_if(phone.told, [](const std::string& line) { return !line.starts_with("/game"); });
        if (count == 11) {
            // The full log changes in two steps, first the removal of the oldest entry and then
            // the new one at the end. In the other order it would hold eleven for a moment.
            EXPECT_THAT(phone.told,
                        ElementsAre("/game/player/battlelogs/0 = null", StartsWith("/game/player/battlelogs/- +=")));
        }
        phone.LeaveResult();
    }
}

TEST(Matches, LeaveTheLoserALittleGold) {
    MatchPhone phone;
    const int before = std::stoi(phone.Doc("/game/player/gold"));
    phone.Command("match start Ranking");
    phone.Command("match health 0 hero 0");
    phone.Until("proxy matchresult");
    EXPECT_EQ(phone.Result().winnerTeamId + 0, 1u);
    // The winner of a ranked match gets two rewards, the loser one, and that is gold.
    EXPECT_EQ(phone.Result().numRewards + 0, 1u);
    EXPECT_GT(std::stoi(phone.Doc("/game/player/gold")), before);
}

TEST(Matches, KeepTheRulesOfTheirEvent) {
    MatchPhone phone;
    phone.Command("medals 5000");  // opponents at this number of medals have cards of high levels
    // Plays one match of the event, checks the rules that hold in all four, and returns Mira's
    // deck so that the decks of different events can be compared.
    const auto result = [&](const char* event) {
        phone.told.clear();
        phone.Command(std::string("match start ") + event);
        EXPECT_EQ(phone.Until("MatchState"), "MatchState Counter");
        EXPECT_GT(phone.tick.matchTime, 9.5);
        for (std::uint8_t slot = 0; slot < 5; slot++) {
            EXPECT_LE(phone.Card(slot).commandPoints + 0, event == std::string("SmallOnes") ? 4u : 10u);
        }
        phone.Fell(0);
        phone.Until("proxy matchresult");
        const DllMatchResultData ended = phone.Result();
        std::vector<std::uint64_t> deck;
        for (int i = 0; i < 9; i++) deck.push_back(+ended.players[0].cards[i].staticId);
        EXPECT_EQ(+ended.players[0].level, +ended.players[1].level) << event;
        // With 5000 medals the opponent's cards would normally have high levels, so zeros show
        // that the event has evened them out.
        for (int i = 0; i < 9; i++) EXPECT_EQ(+ended.players[1].cards[i].level, 0u) << event;
        phone.LeaveResult();
        return deck;
    };
    // The first event serves as the measure: HoneyMoon has to leave the player's own deck alone,
    // BorrowedDecks has to replace it.
    const std::vector<std::uint64_t> own = result("FrogRain");
    EXPECT_EQ(result("HoneyMoon"), own);
    EXPECT_NE(result("BorrowedDecks"), own);
    result("SmallOnes");
}

TEST(Matches, ArePlayedAgainstInhabitantsWithTheirOwnDecksClansAndMedals) {
    MatchPhone phone;
    phone.Command("medals 700");
    phone.Command("quiet 1");
    // Asks the console for an inhabitant and parses the JSON that follows the 8 characters of
    // "console ".
    const auto lookUp = [&](const std::string& name) {
        phone.told.clear();
        phone.Command("who \"" + name + '"');
        return nlohmann::json::parse(phone.Until("console").substr(8));
    };
    std::vector<std::string> met;
    int inClans = 0;
    for (int match = 0; match < 10; match++) {
        phone.Fight();
        // Mira loses the matches with even numbers and wins the odd ones, which keeps her medals
        // near 700 and so the opponents comparable.
        phone.Command(match % 2 ? "match health 1 hero 0" : "match health 0 hero 0");
        ASSERT_EQ(phone.Until("proxy matchresult"), "proxy matchresult");
        const DllMatchResultPlayer other = phone.Result().players[1];
        const nlohmann::json shown = lookUp(other.name);
        // The result holds the medals from before the match, the look-up those after it: an
        // opponent with 710 has 740 after beating Mira, or 680 after losing to her.
        EXPECT_EQ(shown["medals"], other.baseMedals + (match % 2 ? -30 : 30));
        EXPECT_NEAR(other.baseMedals, 700, 300);
        for (std::size_t i = 0; i < 9; i++) EXPECT_EQ(shown["cards"][i]["entity"], +other.cards[i].staticId);
        EXPECT_EQ(other.clanName, shown.value("/clan/name"_json_pointer, ""));
        inClans += *other.clanName != 0;
        const std::string logged = "/game/player/battlelogs/" + std::to_string(match) + "/players/1/";
        // Two checks in one comparison: for the id 12 both sides read "12true". Inhabitants are
        // logged as humans, not as bots.
        EXPECT_EQ(phone.Doc(logged + "id") + phone.Doc(logged + "human"), shown["id"].dump() + "true");
        // Nobody may come back within five matches: in match 7 the names from 2 to 6 are searched.
        // The minimum keeps the range inside the list while fewer than five have been met.
        EXPECT_EQ(std::count(met.end() - std::min(match, 5), met.end(), other.name), 0);
        met.push_back(other.name);
        phone.LeaveResult();
    }
    EXPECT_GT(inClans, 0);
    // Her wins are the five odd matches, 1, 3, 5, 7 and 9.
    EXPECT_EQ(lookUp("Mira")["stats"]["match_won"], 5);
}
