/*
 * Checks the rankings that a populated world publishes and what they bring a player: league lists,
 * halls of fame, tournaments, prize mails and a champion's profile. A test changes the world
 * through RankedWorld and lets time pass with Skip. It then reads the result as the text of a
 * community page or as Mira's document, and compares the two with each other or with an earlier
 * moment. Pages are mostly compared as whole strings, so a change of one field or of the row order
 * fails too.
 */
#include <gmock/gmock.h>

#include "Tovrenn.Contract/RankingRules.h"
#include "Tovrenn.Contract/requests/Rewards.h"
#include "base/Json.h"
#include "clientdll/Changes.h"
#include "clientdll/CommunityServer.h"
#include "clientdll/Request.h"
#include "clientdll/economy/Counting.h"
#include "clientdll/economy/Giving.h"
#include "clientdll/economy/WarPass.h"
#include "clientdll/population/Population.h"
#include "clientdll/rankings/Tournaments.h"
#include "tests/clientdll/OpenWorld.h"

using namespace Korrund;

namespace {

constexpr auto FoxLeague = "426", MoonLeague = "429";

// The inhabitants give the lists rows before a test acts. The helpers reach the world inside Do
// and carry their result out in a captured local.
struct RankedWorld : OpenWorld {
    explicit RankedWorld(int inhabitants = 300) {
        Do([&] { Populate(world, inhabitants); });
    }

    Player& Mira() { return PlayerOf("mira"); }
    std::string Page(const std::string& path, const WebQuery& query) {
        std::string text;
        Do([&] { text = AnswerCommunityRequest(world, path, query).text; });
        return text;
    }
    std::vector<HallOfFameEntry> Rows(const std::string& path, const WebQuery& query) {
        return Corvane::FromJson<std::vector<HallOfFameEntry>>(Page(path, query));
    }
    // Catches her up to the clock before her document is written, so after a Skip it holds the
    // mails and points of the time that passed. Reading thus changes her state: take the document
    // for a comparison before the action that is checked.
    Json Document() {
        std::string text;
        Do([&] {
            CatchUpPlayer(world, Mira());
            text = DocumentText(world, Mira());
        });
        return Json::parse(text);
    }
    // Puts her at the top of the highest league and both tournaments.
    void Lead() {
        Do([&] {
            SetMedals(Mira(), 20'000);
            CatchUpPlayer(world, Mira());
            // Written after the catch-up, because seasons is dereferenced here and must hold a
            // value by then.
            Mira().document.seasons->matches = 1;
            for (const auto type : {ETournamentType::Daily, ETournamentType::Weekly})
                SetTournamentPoints(world, Mira(), type, 5000);
        });
    }
};

TEST(Rankings, ListRealPlayersInTheirOrderAndNothingForWhatIsUnknown) {
    RankedWorld open(1500);
    const auto rows = open.Rows("/leaderboard/getplayer", {{"league", MoonLeague}, {"country", ""}});
    ASSERT_EQ(rows.size(), 100u);
    // Greater accepts equal neighbours, so rows with the same medals may stand in any order.
    EXPECT_TRUE(std::ranges::is_sorted(rows, std::ranges::greater(), &LeaderboardData::medals));
    for (const LeaderboardData& row : rows) EXPECT_EQ(open.world.players.Peek(row.id)->document.medals, row.medals);
    EXPECT_EQ(open.Rows("/season/gethof", {{"league", FoxLeague}}).size(), 6u);
    EXPECT_FALSE(open.Rows("/leaderboard/getplayertournament", {{"type", "weekly"}}).empty());
    EXPECT_NE(open.Page("/leaderboard/getclan", {{"league", FoxLeague}}), "[]");
    EXPECT_NE(open.Page("/season/getclanhof", {}), "[]");

    // A league, season, type or event that doesn't exist gives an empty JSON list, and so does a
    // missing league. The season is tried as a number out of range and as text that is no number.
    const std::pair<const char*, WebQuery> unknown[] = {
        {"/leaderboard/getplayer", {{"league", "51"}}},
        {"/leaderboard/getplayer", {{"league", FoxLeague}, {"season", "9999"}}},
        {"/leaderboard/getplayer", {{"league", FoxLeague}, {"season", "x"}}},
        {"/leaderboard/getplayertournament", {{"type", "season"}}},
        {"/leaderboard/getplayerevent", {{"id", "none"}}},
        {"/leaderboard/getclanevent", {{"id", "none"}}},
        {"/season/gethof", {}}};
    for (const auto& [path, query] : unknown) EXPECT_EQ(open.Page(path, query), "[]") << path;
}

TEST(Rankings, AChampionsProfileShowsHisSeason) {
    RankedWorld open;
    const auto champions = open.Rows("/season/gethof", {{"league", MoonLeague}});
    // The page can list several seasons, so the latest champion is found by the highest season and
    // not by his place in the list.
    const HallOfFameEntry last = std::ranges::max(champions, {}, &HallOfFameEntry::season);
    const Json stats = Json::parse(open.Page("/profile/getplayer", {{"id", last.id}}))["stats"];
    EXPECT_EQ(stats["medal_count_last"], last.medals);
    EXPECT_GE(stats["medal_count_max"], last.medals);
}

TEST(Rankings, ATournamentCountsItsActionAndMailsItsPrizeOnce) {
    RankedWorld open;
    open.Do([&] {
        // Each of the three actions is counted 900 times. The daily tournament must show 900 and
        // not 2700, so only one of them scores there.
        for (const Action action : {Action::DefeatTower, Action::WinStar, Action::PlayCardAir})
            Count(open.world, open.Mira(), action, 900);
    });
    const Json daily = open.Document()["tournaments"][0];
    EXPECT_EQ(daily["points"], 900);
    open.Skip(DaySeconds);
    // The nr is taken while the round runs, since the player's document moves on to a new round
    // with 0 points a day later.
    const WebQuery round{{"type", "daily"}, {"nr", daily["nr"].dump()}};
    const std::string final = open.Page("/leaderboard/getplayertournament", round);
    EXPECT_EQ(open.Rows("/leaderboard/getplayertournament", round).at(0).points, 900);
    EXPECT_EQ(open.Document()["tournaments"][0]["points"], 0);
    open.Skip(20 * DaySeconds);
    // The ended round must read the same 21 days after the points were scored as it did after one
    // day, whatever the others did meanwhile.
    EXPECT_EQ(open.Page("/leaderboard/getplayertournament", round), final);
    const Json mails = open.Document()["mails"];
    // Ranks count from 0, so this is the first place, the same row as at(0) above. She scored in
    // one round only, so the later rounds add no Daily mail.
    EXPECT_EQ(mails[0]["body"]["rank"], 0);
    EXPECT_EQ(std::ranges::count_if(mails, [](const Json& mail) { return mail["body"]["type"] == "Daily"; }), 1);

    // After three weeks the ranking is deleted. Her prize then comes without the popup that opens it.
    open.Skip(2 * DaySeconds);
    EXPECT_EQ(open.Page("/leaderboard/getplayertournament", round), "[]");
    const Json left = open.Document();
    // DeleteMail names a mail by its place in the list, so the index comes from the document just
    // read. With the mail in second place the body is {"idx":1}.
    const auto place = std::ranges::find(left["mails"], "ConsumeEntity", [](const Json& mail) { return mail["type"]; });
    open.Do([&] {
        ActAs(open.world, open.Mira().document.dbid, Requests::DeleteMail.name,
              R"({"idx":)" + std::to_string(place - left["mails"].begin()) + "}");
    });
    EXPECT_GT(open.Document()["gold"], left["gold"]);
}

TEST(Rankings, OnlyTheBoughtPassEarnsATournamentsHeroTokens) {
    for (const bool isBought : {false, true}) {
        RankedWorld open(60);
        open.Lead();
        // The pass counts as bought once it has a time of purchase. It is set before the day ends,
        // so that the prize mail is written with it.
        if (isBought) open.Do([&] { CurrentPass(open.world, open.Mira()).bought = {open.world.Now().Seconds()}; });
        open.Skip(DaySeconds);
        const auto body = Corvane::FromJson<TournamentRewardMail>(open.Document()["mails"][0]["body"].dump());
        EXPECT_EQ(body.IsPremium(), isBought);
        EXPECT_EQ(PrizeOf(*TournamentPrizes(ETournamentType::Daily), body.rank, body.IsPremium()).quilloncoins > 0,
                  isBought);
    }
}

TEST(Rankings, TheOthersPlayOnSoThatADayLaterTheOrderDiffers) {
    RankedWorld open;
    // Keeps only the ids, so a change of medals that leaves everybody in place doesn't count as a
    // new order.
    const auto order = [&] {
        std::vector<std::string> ids;
        for (const LeaderboardData& row : open.Rows("/leaderboard/getplayer", {{"league", MoonLeague}}))
            ids.push_back(row.id);
        return ids;
    };
    const std::vector<std::string> before = order();
    open.Skip(DaySeconds);
    EXPECT_NE(order(), before);
}

TEST(Rankings, AMonthAtOnceEndsAsAMonthDayByDay) {
    RankedWorld atOnce(60), dayByDay(60);
    // Both worlds get the same start, so a difference at the end can only come from the size of
    // the steps.
    atOnce.Lead();
    dayByDay.Lead();
    const int season = atOnce.Document()["season"];
    atOnce.Skip(30 * DaySeconds);
    for (int day = 0; day < 30; day++) dayByDay.Skip(DaySeconds);

    for (const char* league : {FoxLeague, MoonLeague})
        EXPECT_EQ(atOnce.Page("/season/gethof", {{"league", league}}),
                  dayByDay.Page("/season/gethof", {{"league", league}}));
    EXPECT_EQ(atOnce.Page("/season/getclanhof", {}), dayByDay.Page("/season/getclanhof", {}));
    // Six seasons are there from the start, as the first test shows for the other league, and the
    // one that ended within the 30 days is added.
    EXPECT_EQ(atOnce.Rows("/season/gethof", {{"league", MoonLeague}}).size(), 6u + 1u);
    const Json document = atOnce.Document();
    EXPECT_EQ(document["mails"], dayByDay.Document()["mails"]);
    EXPECT_EQ(document["mails"].size(), 3u);  // day and week, her only season, and a wallet greeting
    EXPECT_EQ(document["seasons"]["season"], season);
    EXPECT_EQ(document["seasons"]["medals"], 20'000);
    EXPECT_THAT(atOnce.faults, testing::IsEmpty());
}

}  // namespace
