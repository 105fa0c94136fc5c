/*
 * Runs two or three phones in one process on one world folder and checks that they agree on
 * matches, results, medals and messages. The tests steer them with commands and native calls, let
 * them run frame by frame, and then look at the lines they were told, their documents and the
 * world's file. A phone's clock moves with its own frames, so a phone that was left out for a
 * while has to catch up with "skip". Old lines would satisfy a later wait, which is why many tests
 * forget them first.
 */
#include <gmock/gmock.h>
#include <sqlite3.h>

#include <random>

#include "Tovrenn.Match/model/InputSynchronizationMessage.h"
#include "Tovrenn.StaticData/StaticDataManager.h"
#include "base/Base64.h"
#include "base/Time.h"
#include "clientdll/match/Contestants.h"
#include "tests/clientdll/MatchPhone.h"

namespace {

using testing::Contains;
using testing::ElementsAre;

// Mira searches first, then Theo finds her. He is in team 0, she in team 1 or with him.
struct TwoPhones {
    // The step is the time of one frame in seconds. Theo gets a folder inside Mira's, so she must
    // be made first and go last, which the order of the members ensures.
    explicit TwoPhones(double step = 0.25) : mira(step), theo(step, "Theo", mira.folder / "world") {
        // Her clock has been standing still while he logged in.
        const std::string sameTime = "clock " + std::to_string(Corvane::Time::Now().milliseconds / 1000 + 10);
        // Both get the same value, as two clocks apart would disturb the match they share.
        mira.Command(sameTime), theo.Command(sameTime);
    }

    // Mira's frame always comes before Theo's, which makes the course repeatable.
    void Frames(int count) {
        while (count-- > 0) mira.Frame(), theo.Frame();
    }
    // Gives up after 2000 frames and marks the test as failed, but the test goes on.
    void UntilBothHear(const std::string& line) {
        for (int frame = 0; frame < 2000 && !(mira.WasTold(line) && theo.WasTold(line)); frame++) Frames(1);
        EXPECT_TRUE(mira.WasTold(line) && theo.WasTold(line)) << line;
    }
    // Forgets first, or "MatchState Combat" of an earlier match would end the wait at once.
    void Meet(const std::string& type = "Ranking") {
        Forget();
        mira.Command("match search " + type);
        theo.Command("match search " + type);
        UntilBothHear("MatchState Combat");
    }
    void Forget() { mira.told.clear(), theo.told.clear(); }

    // Reads a single number from the world's file, without the library.
    int Ask(const char* sql) const {
        // Gives the first column of the last row, or -1 if there is no row or the question fails.
        // The value must be a number, as std::stoi throws on other text and can't take NULL.
        sqlite3* file = nullptr;
        sqlite3_open((mira.folder / "world/world.db").c_str(), &file);
        int number = -1;
        const auto take = [](void* to, int, char** values, char**) {
            return *static_cast<int*>(to) = std::stoi(values[0]), 0;
        };
        sqlite3_exec(file, sql, take, &number, nullptr);
        sqlite3_close(file);
        return number;
    }
    // A seat ties a player to a match that isn't settled yet, so 0 means that nobody is held any
    // more.
    int SeatsKept() const { return Ask("SELECT count(*) FROM records WHERE tab='MatchSeat'"); }

    // The declaration order matters: Theo's world lies in Mira's folder.
    MatchPhone mira, theo;
};

// Sends a random order, valid or not.
void GiveRandomOrder(MatchPhone& phone, std::mt19937& random) {
    // Goes in thousandths of the range and doesn't reach its end: between(-9, 9) gives -9 to
    // 8.982.
    const auto between = [&](int from, int to) {
        return static_cast<float>(from + static_cast<int>(random() % 1000) * (to - from) / 1000.0);
    };
    const float x = between(-9, 9), y = between(-2, 16);
    // 8 of 12 orders play a card, the other four cases get one each. Many cards can't be paid or
    // lie outside, and both phones must treat those alike.
    switch (random() % 12) {
        case 0:
            phone.Send("MatchRPC", R"({"rpc":1,"posx":)" + std::to_string(x) + R"(,"posy":)" + std::to_string(y) + "}");
            break;
        case 1:
            phone.Send("MatchRPC", R"({"rpc":2,"id":)" + std::to_string(random() % 200) + "}");
            break;
        case 2:
            phone.Say("#smile");
            break;
        case 3:  // the largest numbers
            phone.Send("MatchRPC", R"({"rpc":1,"posx":3.4028234e38,"posy":-3.4028234e38})");
            break;
        default:
            phone.Play(static_cast<std::uint8_t>(random() % 5), x, y);
    }
}

TEST(TwoPhones, ComputeTheSameMatchAlsoWhenOneStallsOrIsKilled) {
    // One second per frame, so that twenty matches don't take long.
    TwoPhones phones(1);
    auto& [mira, theo] = phones;
    std::mt19937 random(5);
    std::string last;
    for (int match = 0; match < 20; match++) {
        // The type goes by 4 and the kind of absence by 3, so twelve matches in a row cover each
        // pair of them once.
        phones.Meet(std::array{"Ranking", "Ranked2vs2", "FrogRain", "FriendDuel"}[match % 4]);
        const auto play = [&](int frames, std::vector<MatchPhone*> present) {
            // Ends when all who are present have a result, or when the frames are used up.
            while (frames-- > 0 && !std::ranges::all_of(present, &MatchPhone::HasResult))
                for (MatchPhone* phone : present) GiveRandomOrder(*phone, random), phone->Frame();
        };
        play(static_cast<int>(random() % 40), {&theo, &mira});
        // 0 leaves her in, 1 merely stops her frames, 2 ends her game and starts it again.
        if (const bool isKilled = match % 3 == 2; match % 3 > 0 && !mira.HasResult()) {
            const int away = 1 + static_cast<int>(random() % 60);
            if (isKilled) mira.End();
            for (int frame = 0; frame < away; frame++) GiveRandomOrder(theo, random), theo.Frame();
            if (isKilled) mira.Restart();
            // A frame is a second here, so this is just the time that she has missed.
            mira.Command("skip " + std::to_string(away));
        }
        play(400, {&theo, &mira});
        ASSERT_TRUE(mira.HasResult() && theo.HasResult()) << "match " << match;
        EXPECT_EQ(mira.Hash(), theo.Hash()) << "match " << match;
        // Compares with the hash of the match before. If two matches in a row had the same, equal
        // hashes on both phones would prove little.
        EXPECT_NE(std::exchange(last, mira.Hash()), theo.Hash());
        // The + 0 hands over a copy of the value instead of a reference to the member.
        EXPECT_EQ(mira.Result().winnerTeamId + 0, theo.Result().winnerTeamId + 0);
        mira.LeaveResult();
        theo.LeaveResult();
    }
    EXPECT_EQ(phones.SeatsKept(), 0);
}

TEST(TwoPhones, BothPlayFromBelow) {
    TwoPhones phones;
    auto& [mira, theo] = phones;
    phones.Meet();
    EXPECT_THAT(mira.told, testing::IsSupersetOf({"player Mira", "bot Theo"}));
    // On each phone membersA is its own team, so her first member is the first of his opponents.
    EXPECT_EQ(mira.tick.membersA[0].owner + 0, theo.tick.membersB[0].owner + 0);

    theo.Command("match health 0 left 0");  // she sees this tower on her right
    for (MatchPhone* phone : {&mira, &theo}) phone->Command("match hand 1036 1016"), phone->Command("match energy 10");
    phones.Frames(3);
    std::vector<std::uint8_t> cells(32 * 18), areas(7);
    ASSERT_TRUE(NATIVE_CALL(mira, GetMatchSpawnGridData, std::uint8_t{1}, cells.data(), 32 * 18, areas.data(), 7));
    // The second comparison takes cells as row times 18 plus column. In row 20 column 14 is open
    // to her and column 3 isn't, because just one tower has fallen.
    EXPECT_THAT(areas, ElementsAre(1, 0, 1, 0, 0, 0, 0));
    EXPECT_THAT((std::array{cells[18 * 10 + 9], cells[18 * 20 + 3], cells[18 * 20 + 14]}), ElementsAre(1, 0, 1));

    phones.Forget();
    // A position x y belongs to column 9 - x and row 16 - y. 5.5 -4.5 is column 3 in row 20, which
    // is closed, and -5.5 -4.5 is column 14, which is open.
    EXPECT_FALSE(mira.Play(1, 5.5f, -4.5f));
    EXPECT_TRUE(mira.Play(1, -5.5f, -4.5f));
    mira.Send("MatchRPC", R"({"rpc":1, "posx":2, "posy":9.5})");
    phones.Frames(3);
    EXPECT_THAT(mira.told, Contains("at -5.5 -4.5"));
    // His view is turned by half a circle, so both signs change.
    EXPECT_THAT(theo.told, Contains("at 5.5 4.5"));
    // The titan's target is turned in the same way: her 9.5 is his -9.5.
    for (const auto& [phone, y] : {std::pair{&mira, 9.5f}, {&theo, -9.5f}}) {
        DllMatchTitanAttributes titan{};
        EXPECT_TRUE(NATIVE_CALL(*phone, GetMatchTitanAttr, std::uint64_t{17}, &titan));
        EXPECT_EQ(titan.targetPosY + 0, y);
    }
}

TEST(TwoPhones, ACardLandsWithinFiveTicksAndAgainstBotsWithinOne) {
    for (const auto& [type, limit] : {std::pair{"Ranking", 5}, {"Training", 1}}) {
        TwoPhones phones(0.02);
        MatchPhone& mira = phones.mira;
        // Against bots she plays alone, while Theo's frames run on in the lobby.
        if (limit == 1)
            mira.Command("match start Training"), mira.Command("match rest"), mira.Until("MatchState Combat");
        else
            phones.Meet(type);
        for (int card = 0; card < 9; card++) {
            mira.Command("match energy 10");
            // 14 to 22 frames of 20 ms, so each card comes 20 ms later than the one before.
            phones.Frames(14 + card);  // at different moments between two seals of the match
            phones.Forget();
            // Counted in ticks of the match from the order to the moment when her own phone plays
            // the card.
            const long before = mira.Ticks();
            ASSERT_TRUE(mira.Play(0, static_cast<float>(card * 2 - 8), 3.5f));
            for (int frame = 0; frame < 50 && !mira.WasTold("played"); frame++) phones.theo.Frame(), mira.Frame();
            EXPECT_LE(mira.Ticks() - before, limit) << type;
        }
    }
}

TEST(TwoPhones, SealingLeavesTheWorldAlone) {
    TwoPhones phones;
    phones.Meet();
    // From now on a write of match records, seals or orders to this file fails. Seals and orders
    // have a file of their own under world/matches. The trigger must come after Meet, which still
    // has to write the match here.
    phones.mira.Sql(
        "CREATE TRIGGER still BEFORE INSERT ON records WHEN NEW.tab LIKE 'Match%' OR NEW.tab IN ('seal','order') BEGIN "
        "SELECT RAISE(ABORT, 'written'); END");
    phones.Forget();
    phones.mira.Command("match hand 1016");
    phones.Frames(8);
    EXPECT_TRUE(phones.mira.Play(0, 0.5f, 3.5f));
    phones.Frames(8);
    EXPECT_TRUE(phones.theo.WasTold("played 1016"));
}

TEST(TwoPhones, APhoneThatWasAwayForAMinuteGetsThePresentState) {
    for (const char* type : {"Ranking", "Ranked2vs2"}) {
        TwoPhones phones;
        auto& [mira, theo] = phones;
        phones.Meet(type);
        theo.Command("match rest");
        mira.End();
        // One of the four side towers falls while she is away, so she must find three when she
        // comes back.
        theo.Command("match health 1 right 0");
        theo.Command("match skip 30");
        // In a 2vs2 she is his partner and stands in his own team, otherwise she is the first
        // opponent.
        const auto isSheOnline = [&, isPartner = type == std::string("Ranked2vs2")] {
            return (isPartner ? theo.tick.membersA[0].online && theo.tick.membersA[1].online
                              : theo.tick.membersB[0].online) != 0;
        };
        // 240 frames of 0.25 s are a minute, on top of the 30 seconds skipped.
        for (int frame = 0; frame < 240; frame++) theo.Frame();
        EXPECT_FALSE(isSheOnline());
        mira.Restart();
        mira.Frame();
        // After a single frame the towers are already there, before any state of the match or a
        // lobby has been told.
        EXPECT_EQ(std::ranges::count(mira.told, "entity SideTower01"), 3);
        EXPECT_FALSE(mira.WasTold("MatchState") || mira.WasTold("proxy lobby"));
        EXPECT_EQ(mira.Until("proxy"), "proxy match");
        EXPECT_EQ(mira.Until("MatchCombatMode"), "MatchCombatMode Boost");
        EXPECT_EQ(mira.Until("MatchState"), "MatchState Combat");
        // The time left may differ by a little more than two frames.
        EXPECT_NEAR(mira.tick.mainTime, theo.tick.mainTime, 0.6);
        phones.Forget();
        EXPECT_TRUE(mira.Play(0, 0.5f, 3.5f));
        phones.UntilBothHear("played");
        mira.Command("skip 60");  // her clock has been standing still meanwhile
        phones.Frames(10);
        EXPECT_TRUE(isSheOnline());
    }
}

// Taken from the static data, so that the tests follow a change of the leagues.
int LostMedals() {
    return Korrund::LostMedalsIn(Korrund::StaticDataManager::GetLeagueForMedals(100));
}

TEST(TwoPhones, AMatchIsSettledOnceAlsoForAbsentPlayers) {
    TwoPhones phones;
    auto& [mira, theo] = phones;
    // She needs medals to lose, and LostMedals reckons with 100.
    for (MatchPhone* phone : {&mira, &theo}) phone->Command("medals 100");
    phones.Meet();
    mira.End();
    theo.Command("match health 1 hero 0");
    EXPECT_EQ(theo.Until("proxy matchresult"), "proxy matchresult");
    EXPECT_TRUE(theo.Result().flawlessWin);
    EXPECT_EQ(theo.Result().numRewards + 0, 2u);  // gold and a chest
    // The file already holds her loss while her game isn't running: his phone has settled the
    // match for her.
    EXPECT_EQ(phones.Ask("SELECT text->>'$.document.medals' FROM records WHERE text->>'$.document.name'='Mira'"),
              100 - LostMedals());

    mira.Restart();
    EXPECT_EQ(mira.Until("proxy matchresult"), "proxy matchresult");
    const DllMatchResultData result = mira.Result();
    // On her phone she alone counts as human, Theo doesn't, though he is a real player.
    EXPECT_TRUE(result.players[1].isHuman && !result.players[0].isHuman);
    EXPECT_EQ(result.players[1].medals + 0, -LostMedals());
    EXPECT_EQ(result.numRewards + 0, 1u);
    // Gives a second settlement the time to show. Her medals must still have gone down just once,
    // and there must be no second battle log.
    phones.Frames(10);
    EXPECT_EQ(mira.Doc("/game/player/medals"), std::to_string(100 - LostMedals()));
    EXPECT_EQ(theo.Doc("/game/player/medals"), "130");
    EXPECT_EQ(mira.Doc("/game/player/battlelogs"), theo.Doc("/game/player/battlelogs"));
    EXPECT_EQ(mira.Doc("/game/player/battlelogs/0/players/0/id"), theo.Doc("/game/player/dbid"));
    EXPECT_EQ(mira.Doc("/game/player/battlelogs/1"), "");
    EXPECT_EQ(phones.SeatsKept(), 0);
}

TEST(TwoPhones, OfOnePlayerShowTheSameRewards) {
    // Both are in Mira's account, in the same world.
    MatchPhone one(0.25), other(0.25, "Mira", one.folder / "world");
    one.Command("match start Ranking");
    for (int frame = 0; frame < 60; frame++) {
        // The hero falls after 10 seconds, which leaves both phones 5 seconds to get the result.
        if (frame == 40) one.Command("match health 1 hero 0");
        one.Frame(), other.Frame();
    }
    EXPECT_EQ(one.Result().numRewards + 0, 2u);  // gold and a chest
    EXPECT_EQ(other.Result().numRewards + 0, 2u);
}

TEST(TwoPhones, AMatchThatAllHaveLeftIsSettledByTheNextPhone) {
    TwoPhones phones;
    auto& [mira, theo] = phones;
    mira.Command("medals 100");
    mira.Fight();
    // She plays in team 0 here, so it is her own tower that falls, and she loses when the time
    // runs out.
    mira.Command("match health 0 left 0");
    mira.Frame();
    mira.End();
    // Theo has no part in the match. A single frame after its time is up, his phone has settled
    // it.
    theo.Command("skip 400");
    theo.Frame();
    EXPECT_EQ(phones.Ask("SELECT text->>'$.document.medals' FROM records WHERE text->>'$.document.name'='Mira'"),
              100 - LostMedals());
}

TEST(TwoPhones, AMatchThatCantBeComputedEndsWithoutAResult) {
    // Once with both phones in the match, once with both starting into it.
    for (const bool isAway : {false, true}) {
        TwoPhones phones;
        auto& [mira, theo] = phones;
        phones.Meet();
        if (isAway) mira.End(), theo.End();
        // Claims a tick and a number of orders that the match doesn't have, so neither phone can
        // compute it up to there.
        mira.Sql(R"(UPDATE records SET text='{"tick":99999,"orders":99}' WHERE tab='seal')", "world/matches/world.db");
        if (isAway) mira.Restart(), theo.Restart();
        phones.UntilBothHear("proxy lobby");
        phones.Frames(2);
        EXPECT_EQ(phones.SeatsKept(), 0);
        EXPECT_EQ(phones.Ask("SELECT count(*) FROM records WHERE tab='MatchRecord'"), 0);
        EXPECT_EQ(mira.Doc("/game/player/battlelogs"), "[]");
        // Both must be free to play again.
        phones.Meet();
    }
}

TEST(TwoPhones, AClockThatIsAheadEndsNobodysMatch) {
    MatchPhone mira;
    mira.Command("step 0");  // her clock is that of her device
    mira.Command("match start Ranking");
    mira.Command("match skip 10");
    mira.Until("MatchState Combat");
    const std::string shift = std::getenv("MIREVALE_CLOCK_SHIFT") ? std::getenv("MIREVALE_CLOCK_SHIFT") : "0";
    // Theo's game starts while this shift is set, and it is taken back right after, so that the
    // later frames of Mira's phone have the old one.
    setenv("MIREVALE_CLOCK_SHIFT", std::to_string(std::stoll(shift) + 400).c_str(), 1);
    const MatchPhone theo(0.5, "Theo", mira.folder / "world");
    setenv("MIREVALE_CLOCK_SHIFT", shift.c_str(), 1);
    const long before = mira.Ticks();
    for (int frame = 0; frame < 20; frame++) mira.Frame();
    EXPECT_FALSE(mira.HasResult());
    // She must not have leapt ahead to the time of his clock.
    EXPECT_LT(mira.Ticks() - before, 100 * 24);
}

TEST(TwoPhones, MeetOnlyWhileBothSearchTheSame) {
    TwoPhones phones;
    auto& [mira, theo] = phones;
    NATIVE_CALL(mira, PlayMatch);
    phones.Frames(1);
    // Takes back her search before he begins his. Then she searches for another type, so each must
    // get bots.
    NATIVE_CALL(mira, RequestQuitMatch);
    phones.Frames(1);
    NATIVE_CALL(theo, PlayMatch);
    phones.Frames(1);
    mira.Send("Request2Vs2", "{}");
    phones.UntilBothHear("proxy match");
    EXPECT_TRUE(mira.WasTold("instance Ranked2vs2") && theo.WasTold("instance Ranking"));
    EXPECT_FALSE(mira.WasTold("bot Theo") || theo.WasTold("bot Mira"));
}

TEST(TwoPhones, ASearchDoesNotOutliveItsGame) {
    for (const bool isKilled : {false, true}) {
        TwoPhones phones;
        auto& [mira, theo] = phones;
        NATIVE_CALL(mira, PlayMatch);
        phones.Frames(1);
        if (!isKilled) mira.End();
        // Four seconds without a frame of hers stand for a killed game. End comes after Theo has
        // found somebody else, as it could otherwise withdraw the search itself.
        for (int frame = 0; isKilled && frame < 4 * 4; frame++) theo.Frame();
        NATIVE_CALL(theo, PlayMatch);
        EXPECT_NE(theo.Until("bot "), "bot Mira");
        if (isKilled) mira.End();
        mira.Restart();
        EXPECT_EQ(mira.Until("proxy"), "proxy lobby");
        phones.Frames(10);
        EXPECT_FALSE(mira.WasTold("proxy match"));
    }
}

TEST(TwoPhones, AMatchThatAPlayerHasNeverSeenCostsHimNothing) {
    TwoPhones phones;
    auto& [mira, theo] = phones;
    mira.Command("medals 100");
    NATIVE_CALL(mira, PlayMatch);
    phones.Frames(1);
    NATIVE_CALL(theo, PlayMatch);  // her game has just been killed, and he can't know that yet
    EXPECT_EQ(theo.Until("bot "), "bot Mira");
    // Twenty seconds in which she doesn't show up in the match.
    for (int frame = 0; frame < 20 * 4; frame++) theo.Frame();
    mira.Command("skip 20");  // her clock has been standing still meanwhile
    mira.End();
    mira.Restart();
    EXPECT_EQ(mira.Until("proxy"), "proxy lobby");
    theo.Command("match health 1 hero 0");
    EXPECT_EQ(theo.Until("proxy matchresult"), "proxy matchresult");
    phones.Frames(10);
    // The match was lost for her side, and yet she keeps all medals and gets no battle log.
    EXPECT_EQ(mira.Doc("/game/player/medals"), "100");
    EXPECT_EQ(mira.Doc("/game/player/battlelogs"), "[]");
    EXPECT_EQ(phones.SeatsKept(), 0);
}

TEST(TwoPhones, TeamMessagesReachThePartnerAlone) {
    for (const auto& [type, arrives] : {std::pair{"Ranked2vs2", true}, {"Ranking", false}}) {
        TwoPhones phones;
        phones.Meet(type);
        EXPECT_EQ(phones.mira.tick.numMembersA + 0, arrives ? 2u : 1u);
        phones.mira.Send("TeamRPC", R"({"rpc":3, "msg":"kgH/AA=="})");
        // This text isn't base 64 and must not reach anybody, so one message at most is expected
        // below.
        phones.mira.Send("TeamRPC", R"({"rpc":3, "msg":"no base 64"})");
        phones.Frames(40);  // meanwhile the bots of the other team aim and play
        std::erase_if(phones.theo.told, [](const std::string& line) { return !line.starts_with("TeamMsg"); });
        // The bool serves as the count: one line for the partner, none for an opponent.
        EXPECT_EQ(phones.theo.told, std::vector<std::string>(arrives, "TeamMsg kgH/AA=="));
        EXPECT_FALSE(phones.mira.WasTold("TeamMsg"));
    }
}

TEST(TwoPhones, ChatPassesOwnedEmotesAndPresetsAtItsRate) {
    TwoPhones phones;
    MatchPhone& mira = phones.mira;
    phones.Meet();
    // Nothing, no name, an emote that she doesn't own, a path, and two texts that are no presets.
    for (const char* text : {"", "#", "#volt_taunt", "#../smile", "hello", "smile"})
        EXPECT_FALSE(mira.Say(text)) << text;
    EXPECT_TRUE(mira.Say("#smile"));
    phones.Frames(1);
    EXPECT_FALSE(mira.Say("#shock"));  // too early, after 0.25 s
    phones.Frames(3);
    // The first message was four frames ago, which is one second.
    EXPECT_TRUE(mira.Say("match_chat_goodluck"));
    phones.Frames(15);
    // 19 frames after the first message, at 4.75 s, it is still among the last 5 seconds. Two
    // frames later, at 5.25 s, the next one passes.
    EXPECT_FALSE(mira.Say("#shock"));  // the third message in 5 s
    phones.Frames(2);
    EXPECT_TRUE(mira.Say("#cheer"));
    phones.Frames(3);
    std::erase_if(phones.theo.told, [](const std::string& line) { return !line.starts_with("says"); });
    EXPECT_THAT(phones.theo.told, ElementsAre("says #smile", "says match_chat_goodluck", "says #cheer"));
    EXPECT_FALSE(mira.WasTold("says"));
}

// Positions are relative to the phone's own team, which is at the bottom.
void ExpectBotPartnerAimsBeforeItPlays(MatchPhone& phone) {
    const std::string line = phone.Until("TeamMsg");
    // The first 8 characters are "TeamMsg " with its blank. The rest is decoded for a field of 18
    // by 32 cells.
    const auto aim = Korrund::InputSynchronizationMessage::Decode(*Corvane::DecodeBase64(line.substr(8)), 18, 32);
    ASSERT_TRUE(aim && aim->selectedSlot >= 0);
    const auto slot = static_cast<std::size_t>(aim->selectedSlot);
    // The card is read from the partner's hand now, as the slot may hold another one after the
    // play.
    const std::string played = "played " + std::to_string(phone.tick.membersA[1].cards[slot]);
    const long aimed = phone.Ticks();
    phone.Until("TeamMsg");  // the bot stops aiming
    EXPECT_EQ(phone.Until(played), played);
    // At least 12 ticks lie between aiming and playing, so that the partner can see the aim in
    // time.
    EXPECT_GE(phone.Ticks() - aimed, 12);
    float x = 0, y = 0;
    ASSERT_EQ(std::sscanf(phone.Until("at").c_str(), "at %f %f", &x, &y), 2);
    // Cells count from the corner, positions from the middle with the sign turned: x = 5.5 is 9 -
    // 5.5 = 3.5, the middle of cell 3. Half a cell is allowed, and a little for rounding.
    EXPECT_NEAR(aim->placers[slot].x + 0.5, 9 - x, 0.51);
    EXPECT_NEAR(aim->placers[slot].y + 0.5, 16 - y, 0.51);
}

TEST(Partners, ABotShowsWhereItAimsBeforeItPlays) {
    MatchPhone phone(0.1);
    phone.Command("match start TwoBoats");
    ExpectBotPartnerAimsBeforeItPlays(phone);
}

TEST(Partners, TheThirdPhoneGetsABotInTheOtherTeam) {
    TwoPhones phones(0.1);
    MatchPhone ida(0.1, "Ida", phones.mira.folder / "world");
    const std::array all{&phones.mira, &phones.theo, &ida};
    for (MatchPhone* phone : all) phone->Send("Request2Vs2", "{}");
    // All three run side by side for 6 seconds, long enough for the search to give up on a fourth.
    for (int frame = 0; frame < 60; frame++) phones.Frames(1), ida.Frame();
    int alone = 0;
    for (MatchPhone* phone : all) {
        ASSERT_TRUE(phone->WasTold("proxy match"));
        // The ids of simulated players are far larger than those of real ones.
        if (phone->tick.membersA[1].owner < 1000) continue;
        alone++;
        ExpectBotPartnerAimsBeforeItPlays(*phone);
    }
    // Two of them have each other as partners, and the third has a bot.
    EXPECT_EQ(alone, 1);
}

}  // namespace
