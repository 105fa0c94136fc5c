/*
 * Checks how one phone watches the matches of others: by player, match, clan or at random. Two
 * simulated phones share a world folder, and their frames must be run in turn for news to pass
 * between them. A request clears the log of what the phone was told, so the expectations after it
 * see only its consequences. The tests follow a watcher from waiting through joining to leaving,
 * and the cases where there is nothing to watch.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "tests/clientdll/MatchPhone.h"

namespace {

// The document's text is JSON, so parsing removes the quotes around the id.
std::string IdOf(MatchPhone& phone) {
    return nlohmann::json::parse(phone.Doc("/game/player/dbid"));
}

void Spectate(MatchPhone& phone, const nlohmann::json& body) {
    phone.told.clear();
    phone.Send("RequestSpectate", body.dump());
}

// The record of the best simulated player who is in a clan.
nlohmann::json Clansman(MatchPhone& phone) {
    // Reads the ladder line by line and takes the name between the first quote and the text that
    // precedes a clan, so "Ann" of Foxes gives Ann. Lines without a clan are passed over. The
    // result is null if the lines end first.
    phone.Command("ladder 1000");
    for (std::string line; (line = phone.Until("console")).starts_with("console");) {
        const std::size_t name = line.find('"') + 1, end = line.find("\" of ");
        if (end == std::string::npos) continue;
        // Drops the rest of the ladder, so that the next console line is the answer to who.
        phone.told.clear();
        phone.Command("who " + line.substr(name, end - name));
        line = phone.Until("console");
        return nlohmann::json::parse(line.substr(line.find('{')));
    }
    return {};
}

// Mira plays, Theo watches.
struct Watching : testing::Test {
    void Frames(int count) {
        while (count-- > 0) mira.Frame(), theo.Frame();
    }
    void MiraPlays() {
        mira.Command("match start Ranking");
        mira.Command("match rest");
        Frames(40);
    }

    // Must be declared before theo, whose initializer reads mira.folder.
    MatchPhone mira{0.25};
    MatchPhone theo{0.25, "Theo", mira.folder / "world"};
};

TEST_F(Watching, WaitsForAPlayersMatchAndLeavesItUntouched) {
    Spectate(theo, {{"type", "Player"}, {"id", IdOf(mira)}});
    Frames(60);
    // Exactly one line: he waits and is neither refused nor sent to the lobby.
    EXPECT_THAT(theo.told, testing::ElementsAre("proxy requestmatch"));
    MiraPlays();
    // He joins without a second request, as soon as her match runs.
    EXPECT_TRUE(theo.WasTold("proxy match") && theo.WasTold("spectator Theo"));
    EXPECT_TRUE(mira.WasTold("spectator Theo"));
    DllCardData card{};
    // A watcher has no cards to read and can't chat.
    EXPECT_FALSE(NATIVE_CALL(theo, GetCardData, std::uint8_t{0}, &card));
    EXPECT_FALSE(theo.Say("match_chat_hello"));

    EXPECT_TRUE(NATIVE_CALL(theo, RequestQuitMatch));
    Frames(20);
    EXPECT_TRUE(theo.WasTold("proxy lobby"));
    EXPECT_TRUE(mira.WasTold("no spectator"));
    // Her match goes on after he has left.
    EXPECT_FALSE(mira.HasResult());
}

TEST_F(Watching, JoinsOneMatchWhileItRuns) {
    MiraPlays();
    const nlohmann::json link = {
        {"type", "Match"}, {"instance", std::to_string(mira.matchId)}, {"deep_link_value", "spectate"}};
    Spectate(theo, link);
    Frames(20);
    EXPECT_EQ(theo.matchId, mira.matchId);
    EXPECT_NEAR(theo.tick.mainTime, mira.tick.mainTime, 0.5);
    Spectate(mira, {{"type", "Random"}});  // refused, because she is in a match
    // With 1 health left the hero soon falls, which ends the match for both phones.
    mira.Command("match health 1 hero 0");
    Frames(20);
    EXPECT_FALSE(mira.WasTold("proxy requestmatch"));
    EXPECT_EQ(theo.Result().winnerTeamId, 0u);
    // He sees the result, but gets no reward and no entry in his battle log.
    EXPECT_EQ(theo.Result().numRewards, 0u);
    EXPECT_EQ(theo.Doc("/game/player/battlelogs"), "[]");
    theo.LeaveResult();

    // The link that worked before now names a match that is over. The others have an instance that
    // is no number, an id that isn't text, an unknown clan and an unknown type.
    for (const nlohmann::json& nothing : {link,
                                          {{"type", "Match"}, {"instance", "x"}},
                                          {{"type", "Player"}, {"id", 7}},
                                          {{"type", "Clan"}, {"id", "nobody"}},
                                          {{"type", "Ghost"}}}) {
        Spectate(theo, nothing);
        Frames(20);
        EXPECT_THAT(theo.told, testing::ElementsAre(testing::HasSubstr("RequestSpectate"))) << nothing;
    }
}

TEST_F(Watching, WhoeverSleptThroughTheEndIsToldOfIt) {
    MiraPlays();
    Spectate(theo, {{"type", "Player"}, {"id", IdOf(mira)}});
    Frames(20);
    mira.Command("match health 1 hero 0");
    EXPECT_EQ(mira.Until("proxy matchresult"), "proxy matchresult");
    mira.LeaveResult();
    // Theo's phone has run no frame since the end, so he must learn of it although the match
    // itself is gone.
    mira.Command("match start Training");  // deletes the match before
    theo.told.clear();
    theo.Command("skip 60");
    EXPECT_EQ(theo.Until("proxy"), "proxy lobby");
    EXPECT_THAT(theo.Until("RequestRefused"), testing::HasSubstr("MatchOver"));
}

TEST_F(Watching, EndsForAPlayerWhoseAccountAnotherPhoneDeletes) {
    // Tries the deletion at each frame from 4 to 11, all while he still waits. Both phones use the
    // same name and folder and so the same account.
    for (int before = 4; before < 12; before++) {  // he looks for a match after 12 frames
        MatchPhone one{0.25, "Ivy", mira.folder / "world"}, other{0.25, "Ivy", mira.folder / "world"};
        Spectate(one, {{"type", "Random"}});
        for (int frame = 0; frame < before; frame++) one.Frame();
        other.Send("DeleteMe", "");
        other.Frame();
        for (int frame = 0; frame < 20; frame++) one.Frame();
        EXPECT_TRUE(one.WasTold("error Error") && !one.WasTold("fault")) << before;
    }
}

TEST_F(Watching, APhoneWithinTheMedalsComesBeforeSimulatedPlayers) {
    MiraPlays();
    // These medals exclude Mira, so he gets a simulated match. It must look as if it had been
    // running: time has passed, no countdown is told and others watch too.
    Spectate(theo, {{"type", "Random"}, {"minmedals", "3000"}, {"pvponly", "true"}});
    Frames(20);
    EXPECT_NE(theo.matchId, mira.matchId);
    EXPECT_GT(theo.tick.mainTime, 20);
    EXPECT_FALSE(theo.WasTold("MatchState Counter"));
    EXPECT_GT(std::ranges::count_if(theo.told, [](const std::string& line) { return line.starts_with("spectator"); }),
              1);

    // He must leave first, because a request is refused during a match.
    NATIVE_CALL(theo, RequestQuitMatch);
    // Medals may come as a number as well as text.
    Spectate(theo, {{"type", "Random"}, {"maxmedals", 300}});
    Frames(20);
    EXPECT_EQ(theo.matchId, mira.matchId);
}

TEST_F(Watching, AnInhabitantBeginsAMatchWhenHeIsOnline) {
    const nlohmann::json him = Clansman(theo);
    const std::string id = him["id"], name = him["name"];
    // First he is offline, so the request ends in the lobby. Once he is online, a match is begun
    // for the watcher.
    theo.Command("presence " + id + " 0");
    Spectate(theo, {{"type", "Player"}, {"id", id}});
    Frames(20);
    EXPECT_THAT(theo.told, testing::ElementsAre("proxy requestmatch", "proxy lobby", testing::HasSubstr("NotPlaying")));
    theo.Command("presence " + id + " 1");
    Spectate(theo, {{"type", "Player"}, {"id", id}});
    Frames(40);
    EXPECT_TRUE(theo.WasTold("bot " + name));

    // Mira finds the same match through his clan, so it isn't begun a second time.
    Spectate(mira, {{"type", "Clan"}, {"id", him["clan"]["id"]}});
    Frames(20);
    EXPECT_EQ(mira.matchId, theo.matchId);
}

}  // namespace
