// Requests for matches, and reactions, with several phones in one clan.

#include <gmock/gmock.h>

#include "Tovrenn.Contract/ClanPayloads.h"
#include "Tovrenn.Contract/requests/Clans.h"
#include "base/Json.h"
#include "tests/clientdll/MatchPhone.h"

namespace Korrund {
namespace {

using testing::HasSubstr;

// Mira owns the clan; Theo and Ivy are members.
class ClanMatches : public testing::Test {
protected:
    void SetUp() override {
        mira.Command("quiet 1");
        mira.Command("give Experience 500");
        ASSERT_THAT(Ask(mira, "CreateClan", R"({"name":"Reed Beds","type":"Public","country":"DE",
            "badgeFrameId":"round","badgeSymbolId":"frog","badgeColor":"3A0"})"),
                    HasSubstr("Success"));
        for (MatchPhone* phone : {&theo, &ivy}) ASSERT_TRUE(phone->Command(R"(clan "Reed Beds" Normal)"));
        Frames(8);
    }
    void Frames(int count) {
        while (count-- > 0) mira.Frame(), theo.Frame(), ivy.Frame();
    }
    static std::string Ask(MatchPhone& phone, const std::string& name, const std::string& body) {
        phone.told.clear();
        phone.Send(name, body);
        phone.Frame();
        const auto answer =
            std::ranges::find_if(phone.told, [&](auto& line) { return line.starts_with(name + "Result"); });
        return answer == phone.told.end() ? "no answer" : *answer;
    }
    ClanData Seen() {
        Frames(8);
        return FromJson<ClanData>(theo.Doc("/game/player/clan/data"));
    }
    std::string PostDuel(MatchPhone& phone, std::size_t member) {
        EXPECT_THAT(Ask(phone, "RequestClanDuel", R"({"text":" Who dares? ", "mapid":501})"), HasSubstr("Success"));
        EXPECT_TRUE(phone.WasTold("proxy requestmatch"));
        return Seen().members.at(member).matchrequest.token;
    }

    MatchPhone mira{0.25}, theo{0.25, "Theo", mira.folder / "world"}, ivy{0.25, "Ivy", mira.folder / "world"};
};

TEST_F(ClanMatches, OnlyTheFirstWhoAcceptsPlaysAndTheChatShowsTheResult) {
    theo.Listen("/game/player");
    const std::string body = R"({"token":")" + PostDuel(mira, 0) + "\"}";
    EXPECT_TRUE(theo.WasTold("/game/player/clan/data/members/0 = {"));  // the whole record is sent, including the token
    EXPECT_THAT(Ask(mira, "AcceptClanDuel", body), HasSubstr("PlayerBusy"));
    EXPECT_THAT(Ask(ivy, "AcceptClanDuel", body), HasSubstr("Success"));
    EXPECT_THAT(Ask(theo, "AcceptClanDuel", body), HasSubstr("RequestGone"));
    EXPECT_FALSE(theo.WasTold("proxy"));

    const auto notice = [&] { return FromJson<MatchSystemMessage>(Seen().chats.back().text); };
    const ClanData playing = Seen();
    EXPECT_EQ(playing.members[0].matchrequest.token, "");
    EXPECT_TRUE(playing.members[0].IsInMatch() && !playing.members[1].IsInMatch() && playing.members[2].IsInMatch());
    EXPECT_EQ(notice().instance, playing.members[0].match.instance);
    EXPECT_EQ(notice().data->winner, -1);
    EXPECT_TRUE(mira.WasTold("instance ClanDuel") && ivy.WasTold("instance ClanDuel"));

    Frames(30);
    ivy.Fell(1);
    for (int frame = 0; frame < 200 && !mira.HasResult(); frame++) Frames(1);
    EXPECT_EQ(notice().data->winner, 0);
    EXPECT_FALSE(Seen().members[0].IsInMatch());
    EXPECT_EQ(Seen().clan->medals, 0);
}

TEST_F(ClanMatches, ADuelWithoutAResultLeavesTheChat) {
    const std::string body = R"({"token":")" + PostDuel(mira, 0) + "\"}";
    EXPECT_THAT(Ask(ivy, "AcceptClanDuel", body), HasSubstr("Success"));
    EXPECT_THAT(Seen().chats.back().text, HasSubstr("member_duel_clan"));
    mira.Sql(R"(UPDATE records SET text='{"tick":99999,"orders":99}' WHERE tab='seal')", "world/matches/world.db");
    Frames(8);
    EXPECT_EQ(Seen().chats.back().text, "");
}

TEST_F(ClanMatches, AReactionIsReportedOnceWhileItsMessageLeavesTheDocument) {
    ASSERT_TRUE(mira.Command("chatter Ivy 50"));
    Frames(8);
    const std::string react = R"({"id":"smile","msg":")" + Seen().chats.front().id + "\"}";
    const auto isPush = [](const std::string& line) { return line.starts_with("updatechatreact"); };

    // Ivy requests the chat while the message is in the document; Theo only after it has been removed.
    theo.told.clear(), ivy.told.clear();
    ASSERT_THAT(Ask(mira, "ReactMsgClan", react), HasSubstr("Success"));
    for (int frame = 0; frame < 8; frame++) ivy.Frame();
    Ask(mira, "AddMsgClan", R"("hi")");
    Frames(8);
    EXPECT_EQ(std::ranges::count_if(ivy.told, isPush), 0);
    EXPECT_EQ(std::ranges::count_if(theo.told, isPush), 1);

    // A page of history must arrive after the push about a change that the page contains.
    Ask(mira, "ReactMsgClan", react);
    const std::string page = Ask(theo, "GetMsgsClan", R"({"end":9000000000000, "start":0})");
    EXPECT_LT(std::ranges::find_if(theo.told, isPush), std::ranges::find(theo.told, page));
}

TEST_F(ClanMatches, ARequestEndsWhenItsMemberQuitsIsKickedOrIsGone) {
    ASSERT_NE(PostDuel(mira, 0), "");
    EXPECT_TRUE(NATIVE_CALL(mira, RequestQuitMatch));
    EXPECT_EQ(Seen().members[0].matchrequest.token, "");

    const std::string token = PostDuel(ivy, 2);
    const ClanData clan = Seen();
    Ask(mira, "ClanAction",
        R"({"action":"kick-member","clan":")" + clan.clan->id + R"(","member":")" + clan.members[2].id + "\"}");
    EXPECT_EQ(ivy.Until("proxy lobby"), "proxy lobby");
    EXPECT_THAT(Ask(theo, "AcceptClanDuel", R"({"token":")" + token + "\"}"), HasSubstr("RequestGone"));

    ASSERT_NE(PostDuel(mira, 0), "");
    for (int frame = 0; frame < 150; frame++) theo.Frame();  // her game was killed more than half a minute ago
    EXPECT_EQ(theo.Doc("/game/player/clan/data/members/0/matchrequest/token"), R"("")");
}

TEST_F(ClanMatches, ARequestStaysWhileItsMemberUsesAnotherApp) {
    const std::string body = R"({"token":")" + PostDuel(mira, 0) + "\"}";
    for (int frame = 0; frame < 40; frame++) theo.Frame();
    EXPECT_THAT(Ask(theo, "AcceptClanDuel", body), HasSubstr("PlayerAway"));
    EXPECT_FALSE(theo.WasTold("proxy"));
    for (int frame = 0; frame < 48; frame++) mira.Frame();
    EXPECT_FALSE(mira.WasTold("proxy lobby"));
    EXPECT_THAT(Ask(theo, "AcceptClanDuel", body), HasSubstr("Success"));
    Frames(8);
    EXPECT_TRUE(mira.WasTold("instance ClanDuel") && theo.WasTold("instance ClanDuel"));
}

TEST(ClanMatchesWithInhabitants, TheyFillTeamsWithin20SecondsAndAnEventCostsATicket) {
    MatchPhone mira(0.25);
    mira.Command("quiet 1");
    const auto ask = [&](const std::string& name, const std::string& body) {
        mira.told.clear();
        mira.Send(name, body);
        return mira.Until(name + "Result").substr(name.size() + std::size("Result"));
    };
    const auto found = FromJson<FindClansResult>(ask("FindClans", R"({"spaces":1,"minmembers":5})"));
    ASSERT_TRUE(mira.Command("clan \"" + found.clans.at(0).name + "\" Normal"));
    mira.Frame();
    for (const ClanMemberData& member : FromJson<ClanData>(mira.Doc("/game/player/clan/data")).members)
        mira.Command("presence " + member.id + " 1");
    const auto playsWithin20Seconds = [&](const std::string& type) {
        for (int frame = 0; frame < 80; frame++) mira.Frame();
        return mira.WasTold("instance " + type);
    };
    EXPECT_THAT(ask("RequestClanDuel2v2", R"({"text":"", "eventid":9975})"), HasSubstr("FAILED"));
    EXPECT_THAT(ask("RequestClanDuel2v2", R"({"text":"", "eventid":9978})"), HasSubstr("Success"));
    EXPECT_TRUE(playsWithin20Seconds("ClanDuel2vs2"));

    const std::string event = R"({"uuid":"event_twoboats_20270107"})";
    const double inTheEvent = 1799400000, joined = std::stod(mira.Doc("/game/player/clan/usr/clanjoin/epoch_time"));
    mira.Command("skip " + std::to_string(inTheEvent - joined));
    ASSERT_EQ(mira.Until("proxy matchresult"), "proxy matchresult");
    mira.LeaveResult();
    EXPECT_THAT(ask("RequestClanEvent", event), HasSubstr("NoTickets"));
    ASSERT_TRUE(mira.Command("medals 500"));  // unlocks the event for her
    EXPECT_THAT(ask("RequestClanEvent", event), HasSubstr("Success"));
    EXPECT_TRUE(playsWithin20Seconds("Event2vs2"));
    EXPECT_EQ(mira.Doc("/game/player/events/data/0/tickets"), "4");
}

}  // namespace
}  // namespace Korrund
