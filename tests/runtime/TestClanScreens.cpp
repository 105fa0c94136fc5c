/*
 * Checks the rules behind the clan screens: the colour of a badge, the menu on a member, the order
 * of the roster, the badge count, the totals and the clan chest. Clans and members are built by
 * hand with Member and ClanWithChest, given to the function under test, and the answer is compared
 * with a literal value. The first five tests stand alone, while those named ClanChest run on the
 * lobby fixture. The moment to judge a chest at is passed in as an argument, so these results do
 * not depend on the real clock.
 */
#include <gmock/gmock.h>

#include "Tovrenn.Runtime/clans/badge/BadgeCatalogue.h"
#include "Tovrenn.Runtime/clans/levels/ClanChestInfo.h"
#include "Tovrenn.Runtime/clans/profile/ClanProfilPresenter.h"
#include "Tovrenn.Runtime/community/CommunityCounters.h"
#include "Tovrenn.Runtime/community/clan/ClanStanding.h"
#include "Tovrenn.Runtime/core/IMailManager.h"
#include "tests/runtime/Lobby.h"

namespace Korrund {
namespace {

using testing::ElementsAre;

// Both are in seconds. The start lies a hundred days after zero, so a case set five days before it
// still has a positive time.
constexpr double day = 86400, chestStart = 100 * day;

ClanMemberData Member(std::string id, std::string type = "Normal", std::string state = "Valid") {
    ClanMemberData member;
    // The assignment runs from right to left: id is moved into member.id, and the name is then
    // copied from there. Tests that need name and id to differ change the name afterwards.
    member.name = member.id = std::move(id);
    member.type = std::move(type), member.state = std::move(state);
    return member;
}

ClanProfilData ClanWithChest(std::vector<ClanSupplyContributor> contributors) {
    ClanProfilData clan;
    clan.supply = {"chest", std::move(contributors), {}, TimestampData{chestStart}, {}};
    return clan;
}

std::vector<std::string> IdsOf(const std::vector<ClanMemberData>& members) {
    std::vector<std::string> ids;
    for (const ClanMemberData& member : members) ids.push_back(member.id);
    return ids;
}

TEST(ClanBadge, TheSymbolIsLightOnADarkGround) {
    EXPECT_EQ(ContrastingColor(8, 2), 19);
    EXPECT_EQ(ContrastingColor(10, 0), 19);
    // The second argument does not decide alone: with 1, a first argument of 9 gives 0 and one of
    // 2 gives 13.
    EXPECT_EQ(ContrastingColor(9, 1), 0);
    EXPECT_EQ(ContrastingColor(2, 1), 13);
}

TEST(ClanMemberMenu, OffersWhatTheRoleAllows) {
    // Joins the words of the menu, the open entries before the folded ones, so one comparison
    // checks both what is offered and in which order. A space follows each word, which is why the
    // expected texts end in one.
    const auto words = [](const ClanMemberData* actor, const ClanMemberData& target) {
        const RowMenu menu = MemberMenu(actor, target);
        std::string all;
        for (const auto& entries : {menu.entries, menu.folded})
            for (const RowMenuEntry& entry : entries) all += entry.word + " ";
        return all;
    };
    const ClanMemberData owner = Member("a", "Owner"), admin = Member("b", "Admin"), master = Member("c", "Master");
    ClanMemberData playing = Member("d");
    // A running match is what adds "spectate"; the members without one are not offered it.
    playing.match = {7, "Ranking", "server"};
    // The role the target already has is left out of the offers: an Owner can be made Admin,
    // Master or Normal, and the Master below Owner, Admin or Normal.
    EXPECT_EQ(words(&owner, Member("e", "Owner")), "profile Admin Master Normal kick ");
    EXPECT_EQ(words(&owner, master), "profile Owner Admin Normal kick ban ");
    EXPECT_EQ(words(&admin, playing), "profile spectate Master kick ");
    EXPECT_EQ(words(&admin, owner), "profile ");
    // A pending member gets the two answers to his request in place of roles and kick.
    EXPECT_EQ(words(&master, Member("e", "Normal", "Pending")), "profile accept refuse ");
    // Without an actor, what remains is what needs no role in the clan.
    EXPECT_EQ(words(nullptr, playing), "profile spectate ");
}

TEST(ClanRoster, SortsByItsOrderThenByNameThenById) {
    ClanRoster roster;
    roster.valid = {Member("Bram"), Member("z"), Member("anna"), Member("y"), Member("Rich")};
    // The two members without a name tie on it too, so their ids decide: y comes before z although
    // z was added first. The indexes here refer to the order before the first Sort, which
    // rearranges the list in place.
    roster.valid[1].name = roster.valid[3].name = "";
    roster.valid[4].medals = 9;
    roster.valid[0].lastonline = {50};
    roster.valid[1].online = true;
    roster.Sort(ESortingType::medals);
    // Rich leads with 9 medals and the others tie at none. Empty names come first, and anna stands
    // before Bram, so capitals do not count; by plain character codes "B" would precede "a".
    EXPECT_THAT(IdsOf(roster.valid), ElementsAre("Rich", "y", "z", "anna", "Bram"));
    roster.Sort(roster.After(ESortingType::medals));  // without a chest, activity is the next order
    // z is online, Bram was last seen at 50, and the remaining three tie again and fall back to
    // name and id.
    EXPECT_THAT(IdsOf(roster.valid), ElementsAre("z", "Bram", "y", "anna", "Rich"));
}

TEST(CommunityCounters, CountWhatThePlayerCanSeeAndDecide) {
    std::vector<ClanMessage> chat(5);
    for (ClanMessage& message : chat) message.type = "Normal", message.text = "hi", message.time = {20};
    chat[0].time = {10};                          // already seen
    chat[1].text = "", chat[1].editor = "admin";  // deleted, which shows a notice
    chat[2].text = "", chat[2].type = "Encoded";  // a withdrawn request
    const ClanData clan{ClanProfilData(),
                        {Member("admin", "Admin"), Member("master", "Master"), Member("new", "Normal", "Pending"),
                         Member("newer", "Normal", "Pending")},
                        {}};
    const ClanStatusData status{"clan", "Linked", clan, {}};
    // Messages 1, 3 and 4 are unread, which makes 3. An Admin adds the two pending members and
    // gets 5, a Master sees the messages alone, and a pending member or a stranger gets nothing.
    for (const auto& [player, badge] : {std::pair{"admin", 5}, {"master", 3}, {"new", 0}, {"stranger", 0}}) {
        CommunityCounters counters;
        // The last argument is the time up to which the chat was read. It is inclusive: the
        // message sent at 10 no longer counts.
        counters.CountClan(&status, player, chat, 10);
        EXPECT_EQ(counters.ClanBadge(), badge) << player;
    }
}

TEST(ClanTotals, TakeThePlayersOwnMedalsByHisId) {
    ClanData clan{{}, {Member("me", "Owner"), Member("twin"), Member("new", "Normal", "Pending")}, {}};
    // Gives another member the name that equals the player's id, so a match by name would replace
    // the wrong medals.
    clan.members[1].name = "me";
    for (ClanMemberData& member : clan.members) member.medals = 100, member.online = true;
    const ClanTotals totals = TotalsOf(clan, clan.members[0], 130);
    // The player's 100 is replaced by the fresher 130, and the twin's 100 is added: 230. The
    // pending member has medals and is online, yet he enters neither those sums nor the total of
    // 2.
    EXPECT_EQ(std::tuple(totals.total, totals.online, totals.pending, totals.medals), std::tuple(2, 2, 1, 230));
    // Seen by a Normal member the same clan reports no pending requests.
    EXPECT_EQ(TotalsOf(clan, clan.members[1], 0).pending, 0);
}

using ClanChest = LobbyVisit;  // needs the game's data

TEST_F(ClanChest, ThePageShowsThePlayersStatus) {
    using enum EClanChestStatus;
    struct Case {
        double joined, now;  // days since the start of the chest
        int skulls;
        EClanChestStatus status;
        bool isEligible;
        const char* hint;
    };
    // The first two cases join half a day after the start: half a day later the chest is still
    // locked, and a day and a half later it is active, but even 50 skulls do not make the player
    // eligible. The last three differ in skulls alone and fix the limit: 3 are too few, 4 are
    // enough.
    const Case cases[] = {{0.5, 1, 0, locked, false, "community_supply_locked"},
                          {0.5, 2, 50, active, false, "community_supply_started_before_join"},
                          {-5, -1, 0, inactive, false, "community_supply_no_contribution"},
                          {-5, 1, 0, active, false, "community_supply_no_contribution"},
                          {-5, 1, 3, active, false, "community_supply_no_contribution"},
                          {-5, 1, 4, active, true, ""}};
    for (const Case& one : cases) {
        // Adds the index of the case to a failure message, as the three checks below do not name
        // it.
        SCOPED_TRACE(&one - cases);
        ClanMemberData player = Member("me");
        player.created = {chestStart + one.joined * day};
        const ClanProfilData clan = ClanWithChest({{one.skulls, "me"}});
        const Time now = Time::FromSeconds(chestStart + one.now * day);
        EXPECT_EQ(ChestStateOf(clan, player, now).status, one.status);
        EXPECT_EQ(ChestStateOf(clan, player, now).isEligible, one.isEligible);
        // A missing hint is read as a default one, so the eligible case can be compared in the
        // same way as the others.
        EXPECT_EQ(ChestHintFor(clan, player, now).value_or(ClanChestHint()).textId, one.hint);
    }
}

TEST_F(ClanChest, ItsBarSpansOneLevelAndHasNoEndAtTheLast) {
    const auto bar = [](int skulls) {
        const auto state =
            ChestStateOf(ClanWithChest({{skulls, "me"}}), Member("me"), Time::FromSeconds(chestStart + 1));
        return std::tuple(state.level, state.skullMin, state.skullMax);
    };
    // A level begins exactly at its lower bound: 99 skulls are still in level 0, and 100 open
    // level 1, whose bar runs from 100 to 250.
    EXPECT_EQ(bar(99), std::tuple(0, 0, 100));
    EXPECT_EQ(bar(100), std::tuple(1, 100, 250));
    // The last level begins at 450 and has no next bound, so its upper end is the greatest 32-bit
    // int.
    EXPECT_EQ(bar(9000), std::tuple(3, 450, 2147483647));
}

TEST_F(ClanChest, ANewMembersRowShowsHisLockUntilItEnds) {
    ClanData clan{ClanWithChest({}), {Member("old"), Member("late")}, {}};
    // Joins one day after the start, so the first and second calls below look at him half a day
    // and a day and a half after he joined.
    clan.members[1].created = {chestStart + day};
    const auto shown = [&](double days, bool isLinked) {
        const auto roster =
            ClanRoster::Of(clan, {"old", isLinked, isLinked, Time::FromSeconds(chestStart + days * day)});
        return std::pair(roster.valid[0].showSkulls, roster.valid[1].showSkulls);
    };
    EXPECT_EQ(shown(1.5, true), std::pair(true, true));
    EXPECT_EQ(shown(2.5, true), std::pair(true, false));
    // The same moment as in the first call, but unlinked: both rows then hide the column, lock or
    // not.
    EXPECT_EQ(shown(1.5, false), std::pair(false, false));
}

TEST_F(ClanChest, AnIncompleteMailShowsNothing) {
    const auto read = [](const char* body) { return ClanChestReward::Of({{{"body", body}}}); };
    // The skulls are the "dogtags" of the body. Level and clanXp are not in the text and have to
    // be derived.
    const auto reward = read(R"({"dogtags":260,"reward":7901,"medals":0})");
    ASSERT_TRUE(reward);
    EXPECT_EQ(std::tuple(reward->skulls, reward->level, reward->clanXp), std::tuple(260, 1, 45));
    // The bodies fail in different ways: one is no JSON, one lacks "dogtags", and one has all
    // three fields but a value that is not accepted.
    for (const char* body : {"words", R"({"reward":7901,"medals":0})", R"({"dogtags":1,"reward":5,"medals":0})"})
        EXPECT_FALSE(read(body)) << body;
    EXPECT_FALSE(ClanChestReward::Of({}));
}

}  // namespace
}  // namespace Korrund
