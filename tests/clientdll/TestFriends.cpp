// Invitations and duels between phones in one world, and what a profile tells.

#include <gmock/gmock.h>

#include "Tovrenn.Contract/PlayerDoc.h"
#include "Tovrenn.Contract/PlayerProfilData.h"
#include "Tovrenn.Contract/QuestRules.h"
#include "Tovrenn.Contract/Rpc.h"
#include "base/Json.h"
#include "clientdll/Refusal.h"
#include "clientdll/friends/Friendship.h"
#include "tests/clientdll/MatchPhone.h"
#include "tests/clientdll/OpenWorld.h"

namespace Korrund {
namespace {

using testing::HasSubstr;
using testing::Not;

// Theo has followed Mira's link.
class Friends : public testing::Test {
protected:
    void SetUp() override {
        mira.Command("quiet 1");
        invitation = Ask(mira, "CreateFriendsInviteId", "{}");
        ASSERT_THAT(Ask(theo, "InviteFriend", invitation), HasSubstr("SUCCEED"));
    }
    void Frames(int count) {
        while (count-- > 0) mira.Frame(), theo.Frame();
    }
    static std::string Ask(MatchPhone& phone, const std::string& name, const std::string& body) {
        phone.told.clear();
        phone.Send(name, body);
        phone.Frame();
        const std::string start = ResultNameOf(name) + " ";
        for (const std::string& line : phone.told)
            if (line.starts_with(start)) return line.substr(start.size());
        return "no answer";
    }
    PlayerDoc Seen(MatchPhone& phone) {
        Frames(8);
        return FromJson<PlayerDoc>(phone.Doc("/game/player"));
    }
    static std::string IdOf(MatchPhone& phone) { return phone.Doc("/game/player/dbid"); }
    std::string Challenge() {  // Mira challenges Theo; returns the token as a body
        EXPECT_THAT(Ask(mira, "RequestFriendDuel", IdOf(theo)), HasSubstr("True"));
        EXPECT_TRUE(mira.WasTold("proxy requestmatch"));
        const std::string token = Seen(theo).friends.at(0).recmatchtoken;
        EXPECT_EQ(Seen(mira).friends.at(0).reqmatchtoken, token);
        return ToJson(token);
    }
    std::vector<int> InvitationQuests() {
        std::vector<int> progress;
        for (const QuestList& list : Seen(mira).quests)
            if (list.id == InviteFriendsListId)
                for (const QuestData& quest : QuestsOf(list)) progress.push_back(quest.progress);
        return progress;
    }

    MatchPhone mira{0.25}, theo{0.25, "Theo", mira.folder / "world"};
    std::string invitation;  // JSON text
};

TEST_F(Friends, OneLinkCanBeUsedByManyAndEachFriendCountsOnce) {
    EXPECT_EQ(Ask(mira, "CreateFriendsInviteId", "{}"), invitation);
    EXPECT_THAT(Ask(mira, "InviteFriend", invitation), HasSubstr("InviteOwn"));
    EXPECT_THAT(Ask(theo, "InviteFriend", invitation), HasSubstr("AlreadyFriends"));
    for (const std::string& wrong : {std::string(), std::string("nobody"), std::string(100'000, 'a')})
        EXPECT_THAT(Ask(theo, "InviteFriend", ToJson(wrong)), HasSubstr("InviteUnknown"));

    EXPECT_THAT(Ask(theo, "EreaseFriend", IdOf(mira)), HasSubstr("True"));
    EXPECT_TRUE(Seen(mira).friends.empty() && Seen(theo).friends.empty());
    EXPECT_THAT(Ask(theo, "RequestFriendDuel", IdOf(mira)), HasSubstr("FAILED"));
    EXPECT_THAT(Ask(theo, "InviteFriend", invitation), HasSubstr("SUCCEED"));
    mira.Command("befriend Zoe");
    EXPECT_THAT(InvitationQuests(), testing::ElementsAre(1, 2, 2, 2));

    Ask(theo, "DeleteMe", "{}");
    EXPECT_THAT(Seen(mira).friends, testing::ElementsAre(testing::Field(&FriendData::name, "Zoe")));
}

TEST_F(Friends, ADuelMovesNoMedalsAndBothLogsHoldIt) {
    mira.Command("medals 300");
    const std::string token = Challenge();
    EXPECT_THAT(Ask(mira, "RequestFriendDuel", IdOf(theo)), HasSubstr("FAILED"));
    EXPECT_THAT(Ask(mira, "AcceptFriendDuel", token), HasSubstr("FAILED"));
    EXPECT_THAT(Ask(theo, "RequestFriendDuel", IdOf(mira)), HasSubstr("FAILED"));
    for (int frame = 0; frame < 32; frame++) theo.Frame();  // Mira uses another app for eight seconds
    EXPECT_THAT(Ask(theo, "AcceptFriendDuel", token), HasSubstr("PlayerAway"));
    for (int frame = 0; frame < 40; frame++) mira.Frame();
    EXPECT_THAT(Ask(theo, "AcceptFriendDuel", token), HasSubstr("True"));
    const FriendData stranger = Seen(theo).friends.at(0);
    EXPECT_TRUE(mira.WasTold("instance FriendDuel") && theo.WasTold("instance FriendDuel"));
    EXPECT_EQ(stranger.recmatchtoken, "");
    EXPECT_EQ(stranger.medals, 300);

    ASSERT_TRUE(mira.Command(R"(clan "Dizzy Corner" Normal)"));
    EXPECT_FALSE(Seen(theo).friends.at(0).clanmember.value().IsInMatch());
    ASSERT_TRUE(theo.Command(R"(clan "Dizzy Corner" Normal)"));
    EXPECT_TRUE(Seen(theo).friends.at(0).clanmember.value().IsInMatch());

    Frames(30);
    mira.Fell(0);
    for (int frame = 0; frame < 200 && !theo.HasResult(); frame++) Frames(1);
    EXPECT_EQ(Seen(mira).medals, 300);
    EXPECT_EQ(Seen(theo).medals, 0);
    for (MatchPhone* phone : {&mira, &theo})
        EXPECT_THAT(Seen(*phone).battlelogs, testing::ElementsAre(testing::Field(&Battlelog::type, "FriendDuel")));

    const auto profile = FromJson<PlayerProfilData>(Ask(mira, "RequestProfile", "{}"));
    const Battlelog log = Seen(theo).battlelogs.at(0);
    std::vector<EntityId> played, shown;
    for (const BattlelogCard& card : log.players.at(0).cards) played.push_back(card.id);
    for (const PublicCard& card : profile.player.cards) shown.push_back(card.entity);
    EXPECT_THAT(played, testing::UnorderedElementsAreArray(shown));
}

TEST_F(Friends, AnInhabitantBeginsADuelWhenThePlayerIsBack) {
    mira.Command("befriend Zoe");
    const std::string zoe = Seen(mira).friends.back().id;
    mira.Command("presence " + zoe + " 1");
    EXPECT_THAT(Ask(mira, "RequestFriendDuel", ToJson(zoe)), HasSubstr("True"));
    for (int frame = 0; frame < 52; frame++) theo.Frame();  // Mira uses another app for 13 seconds
    for (int frame = 0; frame < 64; frame++) mira.Frame();
    EXPECT_TRUE(mira.WasTold("instance FriendDuel"));
}

TEST_F(Friends, ARequestThatEndsIsClearedOnBothSides) {
    const std::pair<const char*, std::function<void(const std::string& token)>> ends[] = {
        {"declined", [&](const std::string& token) { Ask(theo, "RejectFriendDuel", token); }},
        {"withdrawn", [&](const auto&) { NATIVE_CALL(mira, RequestQuitMatch); }},
        {"a minute", [&](const auto&) { Frames(60 * 4); }},
        {"away",
         [&](const auto&) {
             theo.Command("presence " + IdOf(theo) + " 0"), Frames(12), theo.Command("presence " + IdOf(theo));
         }},
        {"removed",
         [&](const auto&) { Ask(theo, "EreaseFriend", IdOf(mira)), Ask(theo, "InviteFriend", invitation); }}};
    for (const auto& [how, end] : ends) {
        SCOPED_TRACE(how);
        const std::string token = Challenge();
        ASSERT_FALSE(mira.WasTold("proxy lobby"));
        end(token);
        EXPECT_EQ(Seen(mira).friends.at(0).reqmatchtoken + Seen(theo).friends.at(0).recmatchtoken, "");
        EXPECT_TRUE(mira.WasTold("proxy lobby"));
        EXPECT_THAT(Ask(theo, "AcceptFriendDuel", token), HasSubstr("FAILED"));
    }
}

TEST(SimulatedFriends, ChallengeNowAndThenAndAcceptOnlyWhenOnline) {
    MatchPhone mira;
    mira.Command("befriend Zoe");
    mira.Command("presence Zoe 0");
    mira.Frame();
    const std::string zoe = mira.Doc("/game/player/friends/0/id");
    mira.Send("RequestFriendDuel", zoe);
    EXPECT_THAT(mira.Until("RequestFriendDuelResult"), HasSubstr("FAILED"));

    mira.Command("presence Zoe 1");
    mira.Command("step 10");
    const auto token = [&] { return mira.Doc("/game/player/friends/0/recmatchtoken"); };
    for (int frame = 0; frame < 125 && token() == "\"\""; frame++) mira.Frame();
    mira.Command("step 0.5");
    mira.Send("RejectFriendDuel", token());
    EXPECT_THAT(mira.Until("RejectFriendDuelResult"), HasSubstr("True"));

    mira.Send("RequestFriendDuel", zoe);
    for (int frame = 0; frame < 40; frame++) mira.Frame();
    EXPECT_TRUE(mira.WasTold("instance FriendDuel"));
}

TEST(Friendship, AFullListOfEitherPlayerPreventsAFriendship) {
    OpenWorld open;
    open.Do([&] {
        const auto player = [&](int number) { return open.PlayerOf("user" + std::to_string(number)).document.dbid; };
        const auto refusal = [&](int who, int inviter) {
            const std::string dbid = player(who), invitation = InvitationOf(open.world, player(inviter));
            try {
                open.world.Attempt([&] { AcceptInvitation(open.world, dbid, invitation); });
            } catch (const Refusal& refused) {
                return refused.identifier;
            }
            return std::string();
        };
        for (int number = 1; number <= 100; number++) ASSERT_EQ(refusal(number, 0), "");
        EXPECT_EQ(refusal(101, 0), "FriendListFull");
        EXPECT_EQ(refusal(0, 101), "FriendListFull");
        EXPECT_TRUE(FriendsOf(open.world, player(101)).empty());
    });
}

TEST_F(Friends, AProfileHoldsNothingPrivateAndACommunityPaysOnce) {
    MatchPhone ivy{0.25, "ivy-login", mira.folder / "world"};
    ivy.Command(R"(player {"name": "Ivy", "profile": {"avatar": "av_boar", "country": "SE"}})");
    ivy.Command(R"(clan "Lynx Corner" Normal)");
    const std::string text = Ask(ivy, "RequestProfile", "{}");
    EXPECT_THAT(text, Not(HasSubstr("ivy-login")));
    const auto profile = FromJson<PlayerProfilData>(text);
    EXPECT_EQ(profile.player.name + profile.player.country + profile.player.clan.value().name, "IvySELynx Corner");
    EXPECT_EQ(profile.player.clanmember.value().deviceid, "");
    EXPECT_EQ(profile.player.cards.size(), 9u);

    const PlayerDoc before = Seen(mira);
    for (const char* name : {"FacebookSubscribe", "DiscordSubscribe", "FacebookSubscribe", "DiscordSubscribe"})
        mira.Send("FtueComplete", R"({"name":")" + std::string(name) + "\"}");
    EXPECT_EQ(Seen(mira).gold - before.gold, 500);
    EXPECT_EQ(Seen(mira).gems - before.gems, 20);
}

}  // namespace
}  // namespace Korrund
